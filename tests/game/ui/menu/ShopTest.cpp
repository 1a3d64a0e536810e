/*
 * Drives the shop, its offers and the age gate through panels and input events, then checks coins,
 * flags and which panels are open. ShopTest wires a small shop whose cards, gift and chest have
 * known contents, and OfferTest adds the offer view on top of it. A fake store keeps the callbacks
 * of the last purchase or video, so a test decides when success or failure arrives, and how often.
 * Time matters in two ways: frames have to pass before a repeated click counts, and gifts and
 * timed offers follow a clock that tests shift and must set back.
 */
#include "engine/core/Time.h"
#include "engine/ui/PressEffect.h"
#include "game/ui/menu/ScreensForRewards.h"
#include "game/ui/menu/shop/OfferLayout.h"
#include "game/ui/menu/shop/ShelfLayout.h"
#include "game/ui/menu/shop/ShopItemTemplate.h"
#include "game/ui/menu/shop/UICanvas_SpecialOffer.h"
#include "game/ui/menu/shop/UiCanvas_AgeGate.h"
#include "game/ui/menu/shop/UiCanvas_OfferView.h"
#include "game/ui/menu/shop/UiCanvas_Shop.h"
#include "tests/game/ui/menu/MenuTest.h"

namespace game {
namespace {

using enum Vantor::Input::ID;
using testing::ElementsAre;

// A store and videos that answer when the test says so, and as often.
struct Store final : SdkService {
    // Makes this store the one in use as soon as it exists. The fixture holds it as a member, so
    // it is in place before the fixture's constructor builds the shop.
    Store() { Use(this); }
    // While this is false, a click on a gift that isn't due yet leads nowhere. When it is true,
    // the same click asks for a video.
    bool hasVideo = false;
    // Holds shop IDs for purchases and "video" for videos, in the order asked. Tests empty it with
    // std::exchange, so that the next check sees just the new requests.
    std::vector<std::string> asked;  // for what
    // Both stay set after a call, so a test can answer twice, or with a failure and then a
    // success. The next Buy or ShowVideo replaces them, and before the first one they are empty
    // and must not be called.
    std::function<void()> succeed, fail;

    bool CanBuy(const std::string& shopID) const override { return !shopID.empty(); }
    std::string GetPrice(const std::string&) const override { return "€4.99"; }
    void Buy(const std::string& shopID, std::function<void()> onSuccess, std::function<void()> onFailure) override {
        asked.push_back(shopID);
        succeed = std::move(onSuccess), fail = std::move(onFailure);
    }
    // Answers within the call and with the ID that the fixture gives to its offer, so a restore is
    // complete when Do returns.
    void RestorePurchases(std::function<void(const std::string&)> onFound) override { onFound("bundle"); }
    bool GetVideoFlag() const override { return hasVideo; }
    void ShowVideo(const std::string&, std::function<void()> onSuccess, std::function<void()> onFailure) override {
        asked.emplace_back("video");
        succeed = std::move(onSuccess), fail = std::move(onFailure);
    }
};

// Has neither a shop ID nor a price in coins. That suits a gift; a test that sells it for money
// adds the shop ID itself.
ShopItem Coins(int amount) {
    return {.itemValues = {{GlobalType::Currency_Coins, amount}}, .itemImages = {SpriteId::Icon_Coins}};
}

class ShopTest : public MenuTest {
protected:
    ShopTest() {
        UseNamesAsTexts(TextId::txt_opens_in);
        // Loads started at the end of one frame are completed in the input phase of the next. What
        // a panel loads is therefore there only after some frames, and tests run a few before they
        // look.
        Frame::Join(Phase::Input, [] { ResLoadBase::mainmenuRes->CompleteLoads(); });
        Frame::Join(Phase::End, [] { ResLoadBase::mainmenuRes->StartLoads(); });
        panels->node->Add<ScreensForRewards>();
        features->showAdsEnabled = true;
        characters->Characters.resize(5);
        // The offer below gives character 3, and buying it is expected to set the flag that stands
        // here at index 2.
        characters->Characters[2].UnlockSaveValue = FlagValueKey::Brova_Unlocked;
        ResLoad::instance->characterInfoAsset = characters;
        auto currencies = std::make_shared<CurrenciesAsset>();
        // A fixed content makes the balance after opening a chest predictable: it adds 7 coins.
        currencies->Chests = {{.ChestType = GlobalType::Chest_Good, .ChestPredefinedRewards = {{GlobalType::Currency_Coins, 7}}}};
        ResLoad::instance->currenciesAsset = currencies;
        ResLoad::instance->globalTypeInfoAsset = std::make_shared<GlobalTypeInfoAsset>();
        configs->shop.PossibleFreeItems = {Coins(100)};
        // After a gift is taken the next one is due in 4 * 3600 = 14400 seconds, which
        // GivesTheGiftOnceWhenItsTimeHasCome checks.
        configs->shop.PossibleFreeItems[0].availabilityInHours = 4;
        // Has to match the ID that Store::RestorePurchases reports, or the restore would find
        // nothing to give back.
        offered.shopID = "bundle";
        offered.nonConsumableSaveValue = FlagValueKey::Offer_RizoZazBundle_Bought;
        offered.availability = IAPAvailability::Available;
        // The order and the amounts matter to the tests: the card shows x3000, the amount of the
        // coins, and not the 3 that names the character.
        offered.itemValues = {{GlobalType::Reward_UnlockCharacter, 3}, {GlobalType::Currency_Coins, 3000}};
        offered.itemImages = {SpriteId::Character_Brova, SpriteId::Icon_Coins_03};

        auto& shop = AddScreen<UiCanvas_Shop>(PanelId::UiCanvas_Shop);
        shop.ShopItemsLayout = Node::Make("Things", shop.node)->Add<Rectangle>();
        shop.RestoreButton = Node::Make("Restore", shop.node);
        for (auto* card : {&shop.ShopTemplate, &shop.FreeItemTemplate, &shop.ShopOfferTemplate}) *card = MakeCard();
        AddPanel(PanelId::UiCanvas_Home);
        // With true, a panel opens over the one below instead of taking its place: the tests find
        // the shop and the popup active together.
        AddPanel(PanelId::UiCanvas_Popup, true);
        RunFrames();
        // Throws away what was recorded while the fixture was built, so that a later Take returns
        // just what the test itself caused.
        Screen::Take();
    }

    // Gives a card the parts that the shop writes to. It is static and takes any card, because the
    // special offer's screen needs the same parts on a card that doesn't come from a template.
    static void FillCard(ShopItemTemplate& card) {
        Node* button = Node::Make("Buy", card.node);
        button->Add<Image>();
        card.BuyButton = button->Add<InputListener>();
        for (Ref<Label>* text : {&card.ItemNameText, &card.AmountText, &card.BuyButtonText, &card.TimerLayoutText})
            *text = Node::Make("Text", card.node)->Add<Label>();
    }
    std::shared_ptr<Template> MakeCard() {
        auto made = std::make_shared<Template>("Card");
        made->root->Add<Rectangle>();
        FillCard(*made->root->Add<ShopItemTemplate>());
        return made;
    }

    // The cards that are there, from above.
    std::vector<ShopItemTemplate*> OpenShop() {
        // Showing the shop again builds its list from the present state, so a test calls this anew
        // to see whether something bought has gone.
        auto* shop = static_cast<UiCanvas_Shop*>(panels->ShowGUIPanel(PanelId::UiCanvas_Shop));
        return shop->ShopItemsLayout->node->GetAllBelow<ShopItemTemplate>();
    }
    // The timer holds the moment when the gift is due and not the time left. With 0 it is due at
    // once, with 3600 in an hour. Index 0 picks the single gift that the fixture configures.
    void SetGift(int secondsLeft) {
        player->SetInt(IntValueKey::Shop_FreeItemIndex, 0);
        player->SetInt(IntValueKey::Shop_FreeItemTimer, Main::SecondsSinceEpochNow() + secondsLeft);
    }
    // Needs a shop that has been opened before, since the instance is followed without a check.
    bool OffersToRestore() const { return panels->GetInstance<UiCanvas_Shop>()->RestoreButton->IsActive(); }
    int Balance() const { return player->CurrentCoinAmount(); }
    // Eleven frames of 0.1 make 1.1 seconds, a little more than one, so rounding can't leave it
    // short. Clicks that follow each other without this pause count as one.
    void WaitASecond() { RunFrames(11, 0.1f); }

    Store store;
    ShopItem offered;
    // Made before the constructor's body runs, which resizes the list and hands the same object to
    // ResLoad.
    std::shared_ptr<CharacterInfoAsset> characters = std::make_shared<CharacterInfoAsset>();
};

// ------------------------------------------------------------------------------------------ the gift

TEST_F(ShopTest, GivesTheGiftOnceWhenItsTimeHasCome) {
    // Due now: two quick clicks give 100, and a third a second later gives nothing, as the next
    // gift is hours away. An hour left with ads but no video: the button is off and the balance
    // stays 0. An hour left without ads: the button is on, and the click after the pause brings a
    // second gift, 200 in all.
    struct {
        int left;
        bool hasAds, isOpen;
        int twoClicks, aSecondLater;                                                              // coins
    } cases[] = {{0, true, true, 100, 100}, {1, true, false, 0, 0}, {1, false, true, 100, 200}};  // without ads nobody waits
    for (auto& [left, hasAds, isOpen, twoClicks, later] : cases) {
        features->showAdsEnabled = hasAds;
        // The cases share one player, so the coins of the case before have to go first.
        player->SetInt(IntValueKey::Coins, 0);
        SetGift(left * 3600);
        const auto cards = OpenShop();
        ASSERT_EQ(cards.size(), 1u);
        EXPECT_EQ(cards[0]->BuyButton->IsEnabled(), isOpen) << left;
        Do(Button_Shop_FreeItemClicked);
        Do(Button_Shop_FreeItemClicked);
        EXPECT_EQ(Balance(), twoClicks) << left;
        WaitASecond();
        Do(Button_Shop_FreeItemClicked);
        EXPECT_EQ(Balance(), later) << left;
        // The timer moves only when a gift is given. The 5 seconds of tolerance cover the time
        // that passes between the click and this line.
        if (twoClicks > 0)
            EXPECT_NEAR(player->GetInt(IntValueKey::Shop_FreeItemTimer), Main::SecondsSinceEpochNow() + 4 * 3600, 5);
    }
}

// 7150 seconds are 1 hour, 59 minutes and 10 seconds. The ten seconds are slack: the clock may run
// on a little before the minute changes, and the checks leave the seconds out. An hour later 00:59
// is left, and with an offset of 7200 the gift has been due for 50 seconds.
TEST_F(ShopTest, CountsDownAndLooksAtTheClockAgain) {
    SetGift(7150);
    auto* card = OpenShop()[0];
    EXPECT_THAT(card->TimerLayoutText->text, testing::StartsWith("txt_opens_in 01:59:"));
    // The offset is counted in ticks. The factor is 64 bits wide so that the product doesn't
    // overflow an int.
    Clock::SetOffset(int64_t{3600} * Clock::TicksPerSecond);
    WaitASecond();
    EXPECT_THAT(card->TimerLayoutText->text, testing::StartsWith("txt_opens_in 00:59:"));
    Clock::SetOffset(int64_t{7200} * Clock::TicksPerSecond);
    WaitASecond();
    Do(Button_Shop_FreeItemClicked);
    // Whoever sets the clock back has had his gift.
    Clock::SetOffset(0);
    // The next due time was reckoned from the shifted clock, 7200 + 14400 = 21600 seconds ahead of
    // the clock as it is now. The click below therefore finds a gift that isn't due, and the
    // balance stays at 100.
    WaitASecond();
    Do(Button_Shop_FreeItemClicked);
    EXPECT_EQ(Balance(), 100);
}

TEST_F(ShopTest, GivesOneGiftForOneVideo) {
    store.hasVideo = true;
    // Brings the shop to the point where one video has been asked for and not answered. The hour
    // left makes the click ask for a video instead of giving the gift, and the second click must
    // not ask again.
    auto watch = [&] {
        SetGift(3600);
        player->SetInt(IntValueKey::Coins, 0);
        OpenShop();
        Do(Button_Shop_FreeItemClicked);
        Do(Button_Shop_FreeItemClicked);
        EXPECT_THAT(std::exchange(store.asked, {}), ElementsAre("video"));
    };
    watch();
    // A failure gives nothing but doesn't end the matter: a success that comes after it still
    // pays. The second success does not, so 100 is the whole sum.
    store.fail();
    EXPECT_EQ(Balance(), 0);
    store.succeed();
    store.succeed();
    EXPECT_EQ(Balance(), 100);

    watch();
    // Leaves the shop while the video is still running. The reward must not depend on the panel
    // that asked for it.
    Do(Button_Panel_CloseButton_Clicked, "27");
    RunFrames(10);
    EXPECT_TRUE(panels->isPanelActive(PanelId::UiCanvas_Home));
    store.succeed();
    EXPECT_EQ(Balance(), 100);

    // Its time came before the end of the video, and he has taken it.
    watch();
    SetGift(0);
    OpenShop();
    Do(Button_Shop_FreeItemClicked);
    // The video was meant for the same gift that the click has just given, so its success adds
    // nothing: 100 and not 200.
    store.succeed();
    EXPECT_EQ(Balance(), 100);
}

// ------------------------------------------------------------------------------------------ what is sold

TEST_F(ShopTest, OpensAChestAtOnce) {
    // Must be there before the purchase, since the opened chest shows its contents on this panel.
    AddPanel(PanelId::UiCanvas_MissionRewards, true);
    configs->shop.PossibleFreeItems.clear();
    configs->shop.ShopItems = {
        {.itemValues = {{GlobalType::Chest_Good, 1}}, .itemImages = {SpriteId::Chest_Good}, .priceInCoins = 20}};
    player->SetInt(IntValueKey::Coins, 20);
    OpenShop();
    Do(Button_Shop_ShopItemClicked, "0");
    // The chest is opened as part of the purchase: 20 - 20 + 7 = 7 coins.
    EXPECT_EQ(Balance(), 7);
    RunFrames(10);
    EXPECT_EQ(panels->ActivePanelsDebug(), "UiCanvas_Shop, UiCanvas_MissionRewards");
    WaitASecond();
    // The pause before it makes this click count, so it is the price that stops it: 7 coins
    // against 20. The popup opens and nothing is taken.
    Do(Button_Shop_ShopItemClicked, "0");
    RunFrames(10);
    EXPECT_EQ(Balance(), 7);
    EXPECT_TRUE(panels->isPanelActive(PanelId::UiCanvas_Popup));  // there are too few
}

TEST_F(ShopTest, SellsOnceForEachClick) {
    // Without a gift, the cards that OpenShop returns are those of the things sold.
    configs->shop.PossibleFreeItems.clear();
    ShopItem energy{.itemValues = {{GlobalType::Currency_Energy, 1}}, .itemImages = {SpriteId::Icon_Energy}, .priceInCoins = 50};
    // An item without images gets no card, which is why two items make one card below. It stands
    // first in the list, so the test reads the argument for the click off the card instead of
    // writing a number.
    ShopItem broken = energy;
    broken.itemImages.clear();
    configs->shop.ShopItems = {broken, energy};
    // With 3 of 5 there is room for two purchases, and 120 coins pay for two at 50.
    configs->MissionEnergyMax = 5;
    player->SetInt(IntValueKey::Mission_Energy, 3);
    player->SetInt(IntValueKey::Coins, 120);
    const auto cards = OpenShop();
    ASSERT_EQ(cards.size(), 1u);
    EXPECT_EQ(cards[0]->BuyButtonText->text, "50");
    // Nothing here is sold for money, so there is nothing to restore. The test with a bag for
    // money expects the opposite.
    EXPECT_FALSE(OffersToRestore());
    auto click = [&] { Do(Button_Shop_ShopItemClicked, cards[0]->BuyButton->arg1); };
    // Empty, negative, beyond the single card and not a number. After these and the two clicks
    // that follow, one price has gone: 120 - 50 = 70.
    for (const char* wrong : {"", "-1", "1", "x"}) Do(Button_Shop_ShopItemClicked, wrong);
    click();
    click();
    EXPECT_EQ(Balance(), 70);
    WaitASecond();
    click();
    EXPECT_EQ(Balance(), 20);
    EXPECT_EQ(player->GetEnergyAmount(), 5);
    EXPECT_FALSE(cards[0]->BuyButton->IsEnabled());  // there is no room for more
    WaitASecond();
    click();
    EXPECT_EQ(Balance(), 20);
}

TEST_F(ShopTest, GivesWhatWasPaidForHoweverTheStoreAnswers) {
    ShopItem bag = Coins(900);
    bag.shopID = "bag";
    configs->shop.ShopItems = {bag};
    configs->shop.PossibleFreeItems.clear();
    // Opens the shop anew and clicks the first card, so it also works after the panels have been
    // closed.
    auto buy = [&] {
        EXPECT_EQ(OpenShop()[0]->BuyButtonText->text, "€4.99");
        EXPECT_TRUE(OffersToRestore());
        Do(Button_Shop_ShopItemClicked, "0");
    };
    buy();
    buy();  // it hasn't answered yet
    // Two purchases were started and one request went out: as long as the store owes an answer,
    // the same thing isn't asked for again.
    EXPECT_THAT(std::exchange(store.asked, {}), ElementsAre("bag"));
    // The answer comes when the shop is no longer open. What was paid for is given all the same,
    // and a repeated success adds nothing to the 900.
    panels->CloseAllGUIPanels(PanelId::None, true);
    store.succeed();
    store.succeed();
    EXPECT_EQ(Balance(), 900);

    buy();
    store.fail();
    EXPECT_EQ(Balance(), 900);
    WaitASecond();
    Do(Button_Shop_ShopItemClicked, "0");
    // The failure has freed the item, so after the pause a new click reaches the store again.
    EXPECT_THAT(store.asked, ElementsAre("bag", "bag"));
    store.fail();
    store.succeed();  // he has paid all the same
    // The success counts although a failure came first: 900 + 900 = 1800.
    EXPECT_EQ(Balance(), 1800);

    // Without a store there is nothing to be had for money.
    SdkService::Use(nullptr);
    // The bag has a price in money alone, so its card goes away with the store.
    EXPECT_TRUE(OpenShop().empty());
}

TEST_F(ShopTest, BringsACharacterToTheMenu) {
    offered.placements = {IAPPlacement::ShopOnly};
    configs->shop.SpecialOffers = {offered};
    configs->shop.PossibleFreeItems.clear();
    // Uses at, so a shop without cards ends in an exception and not in a read past the end.
    EXPECT_EQ(OpenShop().at(0)->AmountText->text, "x3000");
    Do(Button_Shop_SpecialOfferClicked);
    store.succeed();
    EXPECT_TRUE(player->IsCharacterUnlocked(CharacterType::Brova));
    EXPECT_EQ(player->GetSelectedCharacter(), CharacterType::Dovrin);
    RunFrames(10);
    EXPECT_EQ(panels->ActivePanelsDebug(), "UiCanvas_Shop, UiCanvas_Popup");
    // Buying has set the flag named by nonConsumableSaveValue, and an offer with that flag set
    // isn't shown again.
    EXPECT_TRUE(OpenShop().empty());

    // On a new device.
    player->userData.SetFlag(FlagValueKey::Brova_Unlocked, false);
    // Both flags have to be cleared: one says that the character is there, the other that the
    // bundle was bought.
    player->userData.SetFlag(FlagValueKey::Offer_RizoZazBundle_Bought, false);
    Do(Button_RestorePurchases);
    EXPECT_TRUE(player->IsCharacterUnlocked(CharacterType::Brova));
    // The 3000 are from the purchase above. A restore brings back the character but not the coins,
    // else there would be 6000.
    EXPECT_EQ(Balance(), 3000);
}

// Things are set in rows as wide as the layout allows, and the room left in a row is split evenly
// before, between and after them. At 1080 two things of 480 leave 120, so gaps of 40 and centres
// at 40 + 240 = 280 and 280 + 520 = 800. At 1440 three of them fill the row exactly, with centres
// at 240, 720 and 1200.
TEST_F(ShopTest, PutsThingsOnShelves) {
    Canvas::SetScreenSize({1440, 1920});
    Node* root = Node::Make("Canvas");
    root->Add<Rectangle>();
    root->Add<Canvas>();
    auto make = [](Node* parent, Vector2 size) {
        auto* made = Node::Make("Thing", parent)->Add<Rectangle>();
        made->SetSize(size);
        return made;
    };
    Node* things = make(root, {1080, 0})->node;
    auto* layout = things->Add<ShelfLayout>();
    layout->Wall = make(root, {0, 0});
    layout->Boards = make(root, {0, 0});
    // More boards than there are rows, to see where the spare ones go.
    for (int i = 0; i < 4; i++) make(layout->Boards->node, {10, 10});
    make(things, {1040, 800});
    for (int i = 0; i < 3; i++) make(things, {480, 510});
    // Lists the centres of the things, rounded to whole numbers, with y falling downwards. It
    // rebuilds the layout itself because no frame runs in this test.
    auto places = [&] {
        Layout::Rebuild(things);
        std::string all;
        for (const Node* child : things->Children()) {
            Vector2 place = child->Get<Rectangle>()->AnchoredPosition();
            all += fmt::format("{:.0f},{:.0f} ", place.x, place.y);
        }
        return all;
    };
    // The rows touch: 800 / 2 = 400, then 800 + 255 = 1055, then 1055 + 510 = 1565. The last thing
    // is alone in its row and keeps to the first column instead of the middle.
    EXPECT_EQ(places(), "540,-400 280,-1055 800,-1055 280,-1565 ");
    // The wall reaches down to the end of the last row: 800 + 510 + 510 = 1820.
    EXPECT_EQ(layout->Wall->Height(), 1820);
    things->Get<Rectangle>()->SetWidth(1440);
    EXPECT_EQ(places(), "720,-400 240,-1055 720,-1055 1200,-1055 ");
    std::vector<float> boards;
    for (const Node* board : layout->Boards->node->Children()) boards.push_back(board->Get<Rectangle>()->AnchoredPosition().y);
    // The boards are 510 apart, as high as the small things. There are just two rows at this
    // width, and the boards beyond them go on with the same step.
    EXPECT_THAT(boards, ElementsAre(-524, -1034, -1544, -2054));
}

// ------------------------------------------------------------------------------------------ offers

class OfferTest : public ShopTest {
protected:
    OfferTest() {
        auto& view = AddScreen<UiCanvas_OfferView>(PanelId::UiCanvas_OfferView, true);
        view.offerLayoutHolder = Node::Make("Holder", view.node)->Add<Rectangle>();
        view.OfferTimerRect = Node::Make("Time", view.node);
        view.OfferTimerText = view.OfferTimerRect->Add<Label>();
        AddPanel(PanelId::UiCanvas_ContinueRun, true);
    }
    // Returns null as long as no view has been made. A view that was opened earlier may be
    // returned though it is closed now, so whoever opens several offers has to ask isPanelActive
    // as well.
    UiCanvas_OfferView* OpenOffer(const ShopItem& offer) {
        panels->ShowGUIPanel(PanelId::UiCanvas_OfferView, UiCanvas_OfferView::GetArgs(offer, false, PanelId::UiCanvas_Home));
        return panels->GetInstance<UiCanvas_OfferView>();
    }
};

TEST_F(OfferTest, EndWithTheirHours) {
    // Stands first, while no view exists yet: an offer without contents must not even make one.
    EXPECT_EQ(OpenOffer({}), nullptr);
    offered.availability = IAPAvailability::AvailableForHours;
    offered.availabilityInHours = 2;
    offered.availabilityHoursSaveValue = IntValueKey::Offer_RizoZazBundle_ShownAt;
    auto* view = OpenOffer(offered);
    ASSERT_TRUE(view);
    // The first showing is written down as the start of the two hours.
    EXPECT_NEAR(player->GetInt(IntValueKey::Offer_RizoZazBundle_ShownAt), Main::SecondsSinceEpoch(), 2);
    // A second may or may not have passed since the offer was opened, so 02:00:00 and 01:59:59 are
    // both right. The second digit of the hours decides which beginning is expected.
    EXPECT_EQ(view->OfferTimerText->text.substr(0, 3), view->OfferTimerText->text[1] == '2' ? "02:" : "01:");
    // One second more than 2 * 3600. The next frame has to notice it and close the view without a
    // click.
    Clock::SetOffset(int64_t{7201} * Clock::TicksPerSecond);
    RunFrames();
    EXPECT_FALSE(panels->isPanelActive(PanelId::UiCanvas_OfferView));
    // The offset belongs to Clock and not to the fixture, so it is taken back here.
    Clock::SetOffset(0);
}

TEST_F(OfferTest, LetTheScreenBelowGoOn) {
    // The view finds its layout by this path, whose last part is the name of the layout type. It
    // has to be there before the offer opens.
    AddTemplate("Prefabs/Menu/Templates/Offers/OfferLayout_Lawkeeper")->root->Add<OfferLayout>();
    offered.layoutType = OfferLayoutType::OfferLayout_Lawkeeper;
    panels->ShowGUIPanel(PanelId::UiCanvas_ContinueRun);
    offered.runtimePlacement = IAPPlacement::ContinueRun_Autom;
    OpenOffer(offered);
    Screen::Take();
    Do(Event_ClosePanel, "31");
    // The offer was closed without a purchase, and the screen that waited below is told so once.
    EXPECT_EQ(Screen::Take(), "UiCanvas_ContinueRun.PopupClosedNone ");

    // It stays until the player has seen what he got.
    OpenOffer(offered);
    Do(Button_OfferBuyClicked);
    Do(Button_OfferBuyClicked);
    // The second click came while the store still owed its answer, so there is one request.
    EXPECT_THAT(store.asked, ElementsAre("bundle"));
    store.succeed();
    RunFrames(10);
    EXPECT_EQ(Balance(), 3000);
    EXPECT_TRUE(panels->isPanelActive(PanelId::UiCanvas_OfferView));
    EXPECT_TRUE(panels->isPanelActive(PanelId::UiCanvas_Popup));
}

TEST_F(OfferTest, ShowTheirRewards) {
    // Makes the template for one layout type with a number of rows already in it. The row to copy
    // and the plus sign hang beside the reward layout and not below it, so the search for rows
    // further down doesn't count them.
    auto add = [&](OfferLayoutType type, int rows) {
        Node* root = AddTemplate("Prefabs/Menu/Templates/Offers/" + NameOf(type))->root;
        auto* layout = root->Add<OfferLayout>();
        layout->rewardLayout = Node::Make("Rewards", root);
        auto row = [](Node* parent) {
            auto* made = Node::Make("Row", parent)->Add<RewardTemplate>();
            made->RewardAmountText = made->node->Add<Label>();
            return made;
        };
        for (int i = 0; i < rows; i++) row(layout->rewardLayout.Get());
        layout->rewardTemplate = row(root);
        layout->plusSign = Node::Make("Plus", root);
    };
    using enum OfferLayoutType;
    add(OfferLayout_Default, 0);
    add(OfferLayout_KeepRunning, 2);
    add(OfferLayout_Lawkeeper, 3);
    // Three different amounts, so that the text of a row tells which value it came from.
    const Value a{GlobalType::Chest_Good, 1}, b{GlobalType::Currency_Coins, 2}, c{GlobalType::Chest_Best, 3};
    struct {
        OfferLayoutType type;
        std::vector<Value> values;
        std::string rows;
        bool hasPlus;
    } cases[] = {{OfferLayout_Default, {a, b, c}, "x2 x3 ", true},
                 {OfferLayout_Default, {a, b}, "x2 ", false},
                 {OfferLayout_Default, {a, b, c, a}, "none", false},
                 {OfferLayout_KeepRunning, {a, b}, "x2 ", false},
                 {OfferLayout_Lawkeeper, {a, b}, "txt_caped_Dovrin x2 ", true}};
    for (auto& [type, values, rows, hasPlus] : cases) {
        offered.layoutType = type;
        offered.itemValues = values;
        // Keeps the images as many as the values, whatever the case before had.
        offered.itemImages.assign(values.size(), SpriteId::Icon_Coins);
        offered.itemNames.clear();
        if (type == OfferLayout_Lawkeeper) offered.itemNames = {TextId::txt_caped_Dovrin};
        auto* view = OpenOffer(offered);
        // The layout arrives through the loads that the fixture starts and completes in different
        // phases, which takes some frames.
        RunFrames(4);
        std::string shown;
        bool plus = false;
        const bool isOpen = panels->isPanelActive(PanelId::UiCanvas_OfferView);
        // A closed view isn't followed, as its pointer may be null or hold the layout of an
        // earlier case.
        for (const OfferLayout* layout : isOpen ? view->node->GetAllBelow<OfferLayout>() : std::vector<OfferLayout*>()) {
            // A blank follows each text, so a row that was left over would lengthen the string and
            // fail the comparison.
            for (const RewardTemplate* row : layout->rewardLayout->GetAllBelow<RewardTemplate>())
                shown += row->RewardAmountText->text + " ";
            plus = layout->plusSign->IsActive();
        }
        EXPECT_EQ(isOpen ? shown : "none", rows);
        EXPECT_EQ(plus, hasPlus);
        panels->CloseGUIPanel(PanelId::UiCanvas_OfferView, true, false);
        RunFrames();
    }
}

TEST_F(OfferTest, AreSpecialWhileTheFriendIsNew) {
    auto& made = AddScreen<UICanvas_SpecialOffer>(PanelId::UICanvas_SpecialOffer, true);
    made.Offer = Node::Make("Card", made.node)->Add<ShopItemTemplate>();
    FillCard(*made.Offer);
    // Two equal offers, so that nothing but the index can decide which one opens.
    configs->shop.SpecialOffers = {offered, offered};
    // Closes what it opened before it returns, so the calls don't influence each other.
    auto opens = [&](int index) {
        panels->ShowGUIPanel(PanelId::UICanvas_SpecialOffer, UICanvas_SpecialOffer::GetArgs(index, true, PanelId::UiCanvas_Home));
        const bool isOpen = panels->isPanelActive(PanelId::UICanvas_SpecialOffer);
        panels->CloseAllGUIPanels(PanelId::None, true);
        return isOpen;
    };
    // One offer has been dealt with, so index 0 is past and index 1 is next. Index 2 lies beyond
    // the list of two.
    player->SetInt(IntValueKey::Shop_OffersMissedOrBought, 1);
    EXPECT_FALSE(opens(-1) || opens(0) || opens(2));
    EXPECT_TRUE(opens(1));
    // The offer's character is unlocked now, and the same index that opened before is refused.
    player->userData.SetFlag(FlagValueKey::Brova_Unlocked, true);
    EXPECT_FALSE(opens(1));
}

// ------------------------------------------------------------------------------------------ the age gate

TEST_F(ShopTest, AsksOnlyWhoIsOldEnough) {
    // At 15 the gate closes without a question and both consents are off. From 16 on it asks, and
    // the answer sets both of them.
    auto& made = AddScreen<UiCanvas_AgeGate>(PanelId::UiCanvas_AgeGate, true);
    made.AgeView = Node::Make("Age", made.node);
    made.UserDataView = Node::Make("Data", made.node);
    made.ageText = made.AgeView->Add<Label>();
    made.ageSlider = Node::Make("Slider", made.node)->Add<Slider>();
    // The top of the slider stands for everyone of that age or older, hence the text 18+.
    made.ageSlider->minimum = 1, made.ageSlider->maximum = 18, made.ageSlider->wholeNumbers = true;
    made.PlayButton = Node::Make("Play", made.node)->Add<InputListener>();
    made.PlayButton->node->Add<Image>();
    made.PlayButton->node->Add<PressEffect>();
    auto isOpen = [&] { return panels->isPanelActive(PanelId::UiCanvas_AgeGate); };
    MainBase::DummyEventSystemInstance = World::First<EventSystem>();
    // The reference is bound to the member itself, so it shows later changes. The gate sets the
    // threshold to 1 while it is open and has to bring back the 30 when it closes.
    int& dragThreshold = MainBase::DummyEventSystemInstance->dragThreshold = 30;
    struct {
        int age;
        const char* text;
        Vantor::Input::ID answer;
        bool isAsked, agrees;
    } cases[] = {{15, "15", Button_AgeGate_Accept, false, false},
                 {16, "16", Button_AgeGate_Deny, true, false},
                 {18, "18+", Button_AgeGate_Accept, true, true}};
    for (auto& [age, text, answer, isAsked, agrees] : cases) {
        // Starts with a consent given, so the cases that end without one prove that it is taken
        // away and not merely left unset.
        player->userData.SetFlag(FlagValueKey::ConsentGiven_Analytics, true);
        auto* gate = static_cast<UiCanvas_AgeGate*>(panels->ShowGUIPanel(PanelId::UiCanvas_AgeGate));
        EXPECT_EQ(dragThreshold, 1);
        Do(Button_AgeGate_Play);
        // Play does nothing until the slider has been moved. This holds for each opening, though
        // the case before has already saved an age.
        EXPECT_TRUE(gate->AgeView->IsActive());  // he hasn't said yet
        gate->ageSlider->SetValue(static_cast<float>(age));
        EXPECT_EQ(gate->ageText->text, text);
        Do(Button_AgeGate_Play);
        EXPECT_EQ(player->GetInt(IntValueKey::UserAge), age);
        EXPECT_EQ(isOpen(), isAsked) << age;
        // At 15 the gate is closed by now, so this acceptance must have no effect on the consents.
        Do(answer);
        EXPECT_FALSE(isOpen());
        EXPECT_EQ(dragThreshold, 30);
        for (FlagValueKey consent : {FlagValueKey::ConsentGiven_Analytics, FlagValueKey::ConsentGiven_PersonalizedAds})
            EXPECT_EQ(player->GetFlag(consent), agrees) << age;
    }
}

}  // namespace
}  // namespace game
