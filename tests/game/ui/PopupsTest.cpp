/*
 * Checks popups from the request to their closing, and at the end the countdown label. The fixture
 * registers the popup screen and the panels that may lie below it. A test first makes a content
 * template for a popup kind, then shows that kind, and works on the instance that is there some
 * frames later. What the screens were told is read from a shared record, which tests empty after
 * showing, so that it holds just the effects of the clicks that follow.
 */
#include "game/ui/TimerUpdater.h"
#include "game/ui/panels/PopupAddon.h"
#include "game/ui/panels/UiCanvas_Popup.h"
#include "tests/game/ui/GameUiTest.h"

namespace game {
namespace {

using testing::HasSubstr;
using PopupPanel = game::UiCanvas_Popup;

class Popups : public GameUiTest {
protected:
    // AddonHolder is set here because the popup screen is built by hand; the content templates are
    // separate and come with AddContent. The state begins as the main menu, and tests of a run
    // switch to Game themselves.
    Popups() {
        auto& popup = AddScreen<PopupPanel>(PanelId::UiCanvas_Popup, true);
        popup.AddonHolder = Node::Make("Holder", popup.node)->Add<Rectangle>();
        for (PanelId id : {PanelId::UiCanvas_Home, PanelId::UiCanvas_ContinueRun, PanelId::UiCanvas_LoginCalendar})
            AddPanel(id, id != PanelId::UiCanvas_Home);
        main->SetGameState(GameState::MainMenu);
    }
    // The template's path is built from the kind's name, which ties it to that kind. The returned
    // addon belongs to the template, not to a popup on screen: set it up before Show, and look at
    // the shown one through ContentOf.
    PopupAddon& AddContent(PopupType type) {
        Node* root = AddTemplate("Prefabs/Menu/PopupAddons/" + NameOf(type))->root;
        auto* addon = root->Add<PopupAddon>();
        Node* text = Node::Make("Text", root);
        text->Add<Rectangle>();
        addon->BottomText = text->Add<Label>();
        Node* picture = Node::Make("Picture", root);
        picture->Add<Rectangle>();
        addon->PopupImage = picture->Add<Image>();
        Node::Make("Ad_Claim", root);
        return *addon;
    }
    // The picture is handed over as a load that is already done, so no bundle is needed; without a
    // picture its asset is null. An id above 0 only says that the request was taken. The content
    // comes in the frames after it, and the result can still be null.
    PopupPanel* Show(PopupType type, const std::string& text, const std::shared_ptr<Sprite>& picture = nullptr) {
        auto load = std::make_shared<BundleAssetLoad>("picture", uint8_t{1}, BundleAssetLoad::Done);
        load->asset = picture;
        EXPECT_GT(panels->ShowGUIPopupAsync(type, "header", "", text, {load}, false), 0);
        RunFrames(10);
        return panels->GetInstance<PopupPanel>();
    }
    static std::shared_ptr<Sprite> MakePicture(const std::string& name) {
        auto sprite = std::make_shared<Sprite>();
        sprite->name = name;
        return sprite;
    }
    static PopupAddon* ContentOf(const PopupPanel* popup) { return popup->node->GetBelow<PopupAddon>(); }
};

TEST_F(Popups, TellTheScreenBelowOnce) {
    // Neither of these two is a real kind, so both ways to show a popup refuse them with 0.
    for (PopupType none : {PopupType::None, PopupType::COUNT}) {
        EXPECT_EQ(panels->ShowGUIPopupAsync(none, "", "", "", {}, false), 0);
        EXPECT_EQ(panels->ShowGUIPopup(none, "", "", "", false), 0);
    }
    AddContent(PopupType::ClaimReward);
    Open(PanelId::UiCanvas_LoginCalendar);
    // With OK pressed first, the click to close is a second request to end the same popup. The
    // screen below must still hear of the reward once, just as when the popup is closed without
    // OK.
    for (bool pressesOk : {true, false}) {
        PopupPanel* popup = Show(PopupType::ClaimReward, "x150");
        Screen::Take();
        if (pressesOk) popup->PopupOkClicked(false);
        popup->ClosePopupClicked();
        EXPECT_EQ(Screen::Take(), "UiCanvas_LoginCalendar.rewarded ");
        EXPECT_FALSE(panels->isPanelActive(PanelId::UiCanvas_Popup));
        RunFrames();
    }
}

TEST_F(Popups, DoubleOnlyCoins) {
    Videos videos;
    AddContent(PopupType::ClaimReward);
    // The double is offered when the picture is of coins and the text is a plain positive amount.
    // "x1" fails by its chest; "x2 Magnet" and "2 Extra" have a number and a coin picture but more
    // words; an empty text and "x-5" give no amount to double.
    struct {
        const char *text, *picture;
        bool isOffered;
    } cases[] = {
        {"x150", "Icon_Coins_02", true},         {"x1", "Chest_Best", false}, {"x2 Magnet\nDuration", "Icon_Coin", false},
        {"2 Extra\nSwords", "Icon_Coin", false}, {"", "Icon_Coins", false},   {"x-5", "Icon_Coins", false}};
    for (auto& [text, picture, isOffered] : cases) {
        PopupPanel* popup = Show(PopupType::ClaimReward, text, MakePicture(picture));
        EXPECT_EQ(ContentOf(popup)->node->Find("Ad_Claim")->IsActive(), isOffered) << text;
        EXPECT_EQ(ContentOf(popup)->PopupImage->sprite->name, picture);
        popup->Close(true, false);
        RunFrames();
    }
    // The label goes from x150 to x300, while the wallet gets only the 150 that the video adds.
    // The popup closes by itself once the video is watched.
    PopupAddon* content = ContentOf(Show(PopupType::ClaimReward, "x150", MakePicture("Icon_Coins")));
    content->DoubleCoin();
    videos.watched();
    EXPECT_EQ(content->BottomText->text, "x300");
    EXPECT_EQ(player->CurrentCoinAmount(), 150);  // the first half was given by who has shown the popup
    EXPECT_FALSE(panels->isPanelActive(PanelId::UiCanvas_Popup));
}

TEST_F(Popups, CloseInARunAsTheirKindAsks) {
    // OutOfEnergy has to stay the last row: it leaves the menu loading and the popup open, so a
    // row after it would not start from a running game with no popup.
    struct {
        PopupType type;
        const char* told;
        bool leavesRun;
    } cases[] = {{PopupType::OutOfCoins, "UiCanvas_ContinueRun.PopupClosedOutOfCoins ", false},
                 {PopupType::SaveBonus, "UiCanvas_ContinueRun.clicked ", false},
                 {PopupType::OutOfEnergy, "", true}};
    Open(PanelId::UiCanvas_ContinueRun);
    main->SetGameState(GameState::Game);
    for (auto& [type, told, leavesRun] : cases) {
        AddContent(type);
        PopupPanel* popup = Show(type, "");
        Screen::Take();
        popup->ClosePopupClicked();
        EXPECT_EQ(Screen::Take(), told);
        EXPECT_EQ(main->menuIsLoading, leavesRun);
        EXPECT_EQ(panels->isPanelActive(PanelId::UiCanvas_Popup), leavesRun);  // the menu closes it
    }
}

TEST_F(Popups, WithoutContentJustClose) {
    // No template was added for RewardInfo. The request is still accepted, and the lack shows only
    // later, in the log and as a missing popup. Even in a run this must not lead to the menu.
    main->SetGameState(GameState::Game);
    EXPECT_EQ(Show(PopupType::RewardInfo, ""), nullptr);
    EXPECT_THAT(log.Text(), HasSubstr("there is no popup RewardInfo"));
    EXPECT_FALSE(main->menuIsLoading);
}

TEST_F(Popups, ForAForcedUpdateStay) {
    std::vector<std::string> links;
    Application::RecordLinks(&links);
    AddContent(PopupType::UpdateAvailable);
    Settings::instance->generalAssetsSettings->androidStoreUrl = "https://example.org/hoppla";
    configs->BooleanFlags.Set(GeneralFlag::ForcedUpdate);
    // While the update is forced, neither click closes the popup, and the two together open one
    // link. The flag is read at the click, so clearing it frees the popup that is already open.
    PopupPanel* popup = Show(PopupType::UpdateAvailable, "");
    popup->ClosePopupClicked();
    popup->PopupOkClicked(true);
    EXPECT_EQ(links.size(), 1u);
    EXPECT_TRUE(panels->isPanelActive(PanelId::UiCanvas_Popup));
    configs->BooleanFlags.Set(GeneralFlag::ForcedUpdate, false);
    popup->ClosePopupClicked();
    EXPECT_FALSE(panels->isPanelActive(PanelId::UiCanvas_Popup));
    // The recorder holds the address of a local vector and must let go of it before the test ends.
    Application::RecordLinks(nullptr);
}

TEST_F(Popups, ShowThePictureOfASite) {
    LocalizationTexts::Create("key\tEnglish\nname\tEnglish\nloc_none\t\ntxt_chests\tSweet place").LoadLang(1);
    // The list is indexed by the site's id, so it needs its full length before an entry is named.
    sites->SiteInfos.resize(static_cast<size_t>(SiteId::COUNT));
    sites->SiteInfos[static_cast<size_t>(SiteId::MiniScene_SweetTown)].SiteName = TextId::txt_chests;
    PopupAddon& content = AddContent(PopupType::SiteUnlockInfo);
    content.PopupImage->sprite = MakePicture("any");
    // A sprite is found by its name within the site's text, as "plant" for "Plante". "Mini town"
    // fits none of the four and keeps the template's "any". The "other" given to Show must not
    // appear in any row.
    for (const char* name : {"sweet", "fossil", "park", "plant"}) content.SiteSprite.push_back(MakePicture(name));
    for (auto [text, shown] : {std::pair{"Fossil museum", "fossil"},
                               {"Sweet town", "sweet"},
                               {"Sweet place", "sweet"},
                               {"Plante", "plant"},
                               {"Mini town", "any"}}) {
        PopupPanel* popup = Show(PopupType::SiteUnlockInfo, text, MakePicture("other"));
        EXPECT_EQ(ContentOf(popup)->PopupImage->sprite->name, shown);
        popup->Close(true, false);
        RunFrames();
    }
}

// ------------------------------------------------------------------------------------------ countdowns

TEST_F(Popups, CountDown) {
    Node* node = Node::Make("Countdown");
    node->Add<Rectangle>();
    auto* label = node->Add<Label>();
    auto* countdown = node->Add<TimerUpdater>();
    countdown->textToUpdate = label;
    countdown->timerSaveValue = IntValueKey::Shop_FreeItemTimer;
    label->text = "soon";
    // The label is rewritten at intervals, not in each frame: the old text outlives 50 frames and
    // is gone by 70.
    RunFrames(50);
    EXPECT_EQ(label->text, "soon");
    RunFrames(20);
    EXPECT_EQ(label->text, "0m 0s");  // a time that has passed

    // Smaller units are cut off, not rounded: 3599 seconds are 59m 59s and read "59m", and 90000
    // are 86400 + 3600, so "1d 1h". Time below zero reads as "0s". Setting the source rewrites the
    // label at once, so no frame is run here.
    struct {
        TimerDisplayFormat format;
        int seconds;
        const char* text;
    } cases[] = {{TimerDisplayFormat::MinutesSecondsFormat, 125, "2m 5s"},
                 {TimerDisplayFormat::HoursMinutesSecondsFormat, 3900, "1h 5m"},
                 {TimerDisplayFormat::HoursMinutesSecondsFormat, 3599, "59m"},
                 {TimerDisplayFormat::HoursMinutesSecondsFormat, -4, "0s"},
                 {TimerDisplayFormat::DaysHoursMinutesFormat, 90000, "1d 1h"}};
    for (auto& [format, seconds, text] : cases) {
        countdown->timeDisplayFormat = format;
        countdown->SetExternalTimerPasser([seconds] { return seconds; });
        EXPECT_EQ(label->text, text);
    }
    // Without a source the last text stays, though 70 frames are enough for another rewrite.
    countdown->SetExternalTimerPasser(nullptr);
    RunFrames(70);
    EXPECT_EQ(label->text, "1d 1h");
}

}  // namespace
}  // namespace game
