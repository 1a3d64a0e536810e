/*
 * Follows a chest from the slot, where it waits or is paid for, to the panel that lifts its lid
 * and gives the contents. A test puts a chest into the slot with some time left, presses the
 * buttons through events and lets frames pass for the lid. Opening the reward panel gives nothing
 * yet: the coins come with the lid, and the chest leaves the slot with them. Contents that are
 * handed to the panel as arguments are shown and not given.
 */
#include "game/config/CurrenciesAsset.h"
#include "game/foundation/tools/TimeTools.h"
#include "game/ui/menu/missions/UiCanvas_AvailableChests.h"
#include "game/ui/menu/missions/UiCanvas_MissionRewards.h"
#include "tests/game/ui/menu/MenuTest.h"

namespace game {
namespace {

using enum Vantor::Input::ID;

// A good chest holds 10 coins, the best one 30. Opening one at once costs 150.
class Chests : public MenuTest {
protected:
    Chests() {
        auto currencies = std::make_shared<CurrenciesAsset>();
        currencies->Chests = {
            {.ChestType = GlobalType::Chest_Good, .ChestPredefinedRewards = {{GlobalType::Currency_Coins, 10}}},
            {.ChestType = GlobalType::Chest_Best, .ChestPredefinedRewards = {{GlobalType::Currency_Coins, 30}}},
        };
        ResLoad::instance->currenciesAsset = currencies;
        LetResourcesLoad();
        configs->OpenChestInstantlyCost = 150;
        configs->ChestTimerInHours = 3;
        features->showAdsEnabled = true;
        AddPanel(PanelId::UiCanvas_Home);
        AddPanel(PanelId::UiCanvas_Popup, true);

        auto& chests = AddScreen<UiCanvas_AvailableChests>(PanelId::UiCanvas_AvailableChests, true);
        // The lists hold addresses of the panel's fields, so the new components go straight into
        // its references.
        for (Ref<InputListener>* button : {&chests.FreeOpenButton, &chests.BuyOpenButton, &chests.OpenNowButton})
            *button = Node::Make("Button", chests.node)->Add<InputListener>();
        for (Ref<Image>* image : {&chests.TimeRing, &chests.GoodChestImage, &chests.BetterChestImage, &chests.BestChestImage,
                                  &chests.ChestToOpenImage})
            *image = Node::Make("Image", chests.node)->Add<Image>();
        chests.ChestOpeningTimerText = Node::Make("Text", chests.node)->Add<Label>();

        auto& rewards = AddScreen<UiCanvas_MissionRewards>(PanelId::UiCanvas_MissionRewards, true);
        rewards.PanelCamera = Node::Make("Behind", rewards.node);
        rewards.ChestCamera = Node::Make("Chest", rewards.node);
        rewards.ChestHolder = Node::Make("Holder", rewards.ChestCamera.Get());
        rewards.RewardTemplate = Node::Make("Reward", rewards.node)->Add<RewardTemplate>();
        rewards.Rewards = Node::Make("Rewards", rewards.node)->Add<Rectangle>();
        rewards.Rewards_2 = Node::Make("More", rewards.node)->Add<Rectangle>();
        main->SetGameState(GameState::MainMenu);
        panels->ShowGUIPanel(PanelId::UiCanvas_Home);
    }

    void PutInSlot(GlobalType chest, int secondsLeft) {
        player->userData.SetInt(IntValueKey::Chest_Slot_1, static_cast<int>(chest));
        // The timer is stored as the moment when it ends. -1 puts that moment in the past, so the
        // chest is ready, and 600 leaves ten minutes.
        player->userData.SetInt(IntValueKey::Chest_Timer_Seconds, TimeTools::getSecondsSinceEpoch() + secondsLeft);
    }
    UiCanvas_AvailableChests* OpenChests() {
        // The cast isn't checked, so this id has to belong to this class, as the constructor sees
        // to.
        return static_cast<UiCanvas_AvailableChests*>(Open(PanelId::UiCanvas_AvailableChests));
    }
    void SetCoins(int coins) { player->userData.SetInt(IntValueKey::Coins, coins); }
    int Coins() const { return player->CurrentCoinAmount(); }
};

TEST_F(Chests, OpenOnce) {
    PutInSlot(GlobalType::Chest_Best, -1);
    // A good chest is waiting and has to move up into the slot once the best one is open.
    player->userData.SetInt(IntValueKey::Good_Chest_Count, 1);
    SetCoins(0);
    OpenChests();
    Do(Button_OpenNowChest);
    Do(Button_OpenNowChest);
    RunFrames(5);
    EXPECT_EQ(panels->ActivePanelsDebug(), "UiCanvas_Home, UiCanvas_MissionRewards");
    EXPECT_EQ(Coins(), 0);
    for (int i = 0; i < 2; i++) Do(Button_Chests);  // the lid goes up once
    // Long enough for the lid. 30 coins and not 60 show that the second press gave nothing.
    RunFrames(90);
    EXPECT_EQ(Coins(), 30);
    EXPECT_EQ(player->GetSlotChestType(0), GlobalType::Chest_Good);
    Do(Button_Chests);
    RunFrames();
    EXPECT_EQ(panels->ActivePanelsDebug(), "UiCanvas_Home");

    // The next one takes its time.
    UiCanvas_AvailableChests* chests = OpenChests();
    EXPECT_FALSE(chests->OpenNowButton->node->IsActive());
    EXPECT_TRUE(chests->BuyOpenButton->node->IsActive());
    // The next chest starts with its full three hours. The tolerance of 0.01 is 108 seconds of
    // them, so the time the test itself takes doesn't matter.
    EXPECT_NEAR(chests->TimeRing->fillAmount, 1, 0.01f);
    // Called directly, past the hidden button: the time that is left must hold the chest shut by
    // itself.
    chests->OpenSlotChest();
    EXPECT_FALSE(panels->isPanelActive(PanelId::UiCanvas_MissionRewards));
}

TEST_F(Chests, StayWhereTheyAreWhenThePlayerLeavesBeforeTheLidIsUp) {
    PutInSlot(GlobalType::Chest_Best, -1);
    SetCoins(0);
    Node* chest = AddTemplate("Prefabs/Misc/Chests/Chest_Best")->root;
    chest->Add<StateMachine>();
    OpenChests();
    Do(Button_OpenNowChest);
    RunFrames(3);
    Do(Button_Chests);
    // The lid is still on its way here. Closing the panels now must call off the reward, and the
    // 90 frames after it, enough in OpenOnce, would show coins that come late. The chest stays in
    // the slot for another try.
    RunFrames(30);
    panels->CloseAllGUIPanels(PanelId::None, true);
    RunFrames(90);
    EXPECT_EQ(Coins(), 0);
    EXPECT_EQ(player->GetSlotChestType(0), GlobalType::Chest_Best);
}

TEST_F(Chests, TakeCoinsForTheTimeThatIsLeft) {
    struct Case {
        GlobalType chest;
        int secondsLeft, coins, coinsAfter;
        bool opens;
    };
    // 149 coins are one too few and stay, and 150 are just enough and all go. A chest whose time
    // is up opens without payment, and an empty slot takes nothing.
    for (const Case& each : {Case{GlobalType::Chest_Good, 600, 149, 149, false},
                             {GlobalType::Chest_Good, 600, 150, 0, true},
                             {GlobalType::Chest_Good, 0, 150, 150, true},
                             {GlobalType::None, 600, 150, 150, false}}) {
        SCOPED_TRACE(fmt::format("{} coins, {} s", each.coins, each.secondsLeft));
        // Starts each round from home, so that a reward panel from the round before can't pass for
        // a new one.
        panels->ShowGUIPanel(PanelId::UiCanvas_Home);
        PutInSlot(each.chest, each.secondsLeft);
        SetCoins(each.coins);
        OpenChests();
        Do(Button_BuyChest);
        // The second press must neither pay nor open anything more.
        Do(Button_BuyChest);
        EXPECT_EQ(Coins(), each.coinsAfter);
        EXPECT_EQ(panels->isPanelActive(PanelId::UiCanvas_MissionRewards), each.opens);
        RunFrames(5);
    }
}

TEST_F(Chests, ShowWhatTheyHoldWithoutGivingItAgain) {
    SetCoins(5);
    // One coin reward and one of another kind, so two items are expected in the list. The 5 coins
    // must stay 5, since the panel takes these contents as given already.
    const std::vector<Value> contents{{GlobalType::Currency_Coins, 30}, {GlobalType::Resource_Paint, 1}};
    auto* panel = static_cast<UiCanvas_MissionRewards*>(
        Open(PanelId::UiCanvas_MissionRewards,
             UiCanvas_MissionRewards::GetArgs(MissionRewardsSource::ExtraChest, GlobalType::Chest_Best, contents)));
    Do(Button_Chests);
    RunFrames(60);
    EXPECT_EQ(panel->Rewards->node->ChildCount(), 2);
    EXPECT_EQ(Coins(), 5);
    Do(Button_Chests);
    EXPECT_FALSE(panels->isPanelActive(PanelId::UiCanvas_MissionRewards));

    // One that was opened for nothing can be left.
    Open(PanelId::UiCanvas_MissionRewards);
    // Opened without arguments and with no chest in the slot, the panel has no lid to wait for, so
    // the first press closes it.
    Do(Button_Chests);
    EXPECT_FALSE(panels->isPanelActive(PanelId::UiCanvas_MissionRewards));
}

}  // namespace
}  // namespace game
