/*
 * Plays the mission journal against a list of a hundred missions and checks rewards, keyboard
 * focus, popups, the start of a mission and the building of chapters. The fixture makes the
 * assets, the panels and the journal's node tree by hand. A test writes progress with SetProgress
 * first, then opens the journal, then lets frames pass, because claiming goes on over many frames.
 * RunFrames leaves a popup standing, while Watch also closes popups so that the next reward can
 * come.
 */
#include "engine/ui/ListLayout.h"
#include "engine/ui/SizeFitter.h"
#include "game/config/CurrenciesAsset.h"
#include "game/ui/events/KeyboardFocus.h"
#include "game/ui/menu/ScreensForRewards.h"
#include "game/ui/menu/missions/ChapterTemplate.h"
#include "game/ui/menu/missions/UiCanvas_MissionJournal.h"
#include "tests/game/ui/menu/MenuTest.h"

namespace game {
namespace {

using enum Vantor::Input::ID;

// A hundred missions. Reaching the second one brings 1 coin, the next one 2, and so on.
class Journal : public MenuTest {
protected:
    Journal() {
        missions->Missions.resize(100);
        for (int i = 0; i < 100; i++) {
            // The save keys are counted up from Mission_01, so a hundred enum values in a row are
            // needed. Index 0 brings 0 coins and index 4 brings 4, which lets a sum tell which
            // rewards were paid.
            missions->Missions[i].SaveValueInt = static_cast<IntValueKey>(static_cast<int>(IntValueKey::Mission_01) + i);
            missions->Missions[i].MissionReachedRewards = {{{{GlobalType::Currency_Coins, i}}}};
        }
        ResLoad::instance->missionsInfoAsset = std::make_shared<MissionsInfoAsset>();
        ResLoad::instance->currenciesAsset = std::make_shared<CurrenciesAsset>();
        // Loads start at the end of a frame and complete in the input phase, so a picture that is
        // asked for arrives only after frames have run.
        LetResourcesLoad();
        for (PanelId id : {PanelId::UiCanvas_Home, PanelId::UiCanvas_GamePlay}) AddPanel(id);
        AddPanel(PanelId::UiCanvas_Popup, true);
        AddJournal();
        main->SetGameState(GameState::MainMenu);
        GameConstants::PlayerTransform = Node::Make("Player");
        panels->ShowGUIPanel(PanelId::UiCanvas_Home);
    }

    template <class T>
    static T* Part(Node* parent, Vector2 size = {100, 100}) {
        Node* made = Node::Make("Part", parent);
        auto* rectangle = made->GetOrAdd<Rectangle>();
        rectangle->SetSize(size);
        if constexpr (std::is_same_v<T, Rectangle>)
            return rectangle;
        else
            return made->Add<T>();
    }

    void AddJournal() {
        auto& journal = AddScreen<UiCanvas_MissionJournal>(PanelId::UiCanvas_MissionJournal);
        journal.ScrollRect = Part<ScrollView>(journal.node, {1000, 1600});
        journal.MissionsLayout = journal.ScrollRect->content = Part<Rectangle>(journal.ScrollRect->node, {1000, 0});
        journal.MissionsLayout->SetPivot({0.5f, 1});
        journal.MissionsLayout->node->Add<ListLayout>();
        journal.MissionsLayout->node->Add<SizeFitter>()->height = true;

        Node* chapter = AddTemplate("Prefabs/Menu/Templates/ChapterTemplate")->root;
        chapter->Add<Rectangle>();
        chapter->Add<ListLayout>();
        chapter->Add<SizeFitter>()->height = true;
        auto* parts = chapter->Add<ChapterTemplate>();
        parts->Sign = Node::Make("Sign", chapter);
        parts->MissionElementsLayout = chapter->Get<Rectangle>();

        journal.MissionElementDefault = std::make_shared<Template>("Mission");
        Node* root = journal.MissionElementDefault->root;
        root->Add<Rectangle>();
        auto* cell = root->Add<MissionElementTemplate>();
        cell->CurrentElementAnimation = root->Add<ClipPlayer>();
        cell->MissionButton = root->Add<InputListener>();
        for (Ref<Image>* image :
             {&cell->SelectedGlow, &cell->BGImage, &cell->MissionBan, &cell->Friend, &cell->MissionClaimedImage})
            *image = Part<Image>(root);
        for (Ref<Label>* label : {&cell->StationText, &cell->MissionNumberText, &cell->MissionDescText})
            *label = Part<Label>(root);
        cell->Station = Part<Rectangle>(root);
        cell->Card = Part<CanvasGroup>(root);
        cell->StarsLayout = Part<Rectangle>(root)->node;
        for (int i = 0; i < 3; i++) Part<Image>(cell->StarsLayout.Get());
    }

    // Writes the saved counts and then has the player load them, so the order matters. The
    // selected index is set to the completed count, which for 100 is one past the last mission,
    // index 99.
    void SetProgress(int completed, int claimed) {
        player->userData.SetInt(IntValueKey::MissionsCompletedCount, completed);
        player->userData.SetInt(IntValueKey::MissionsClaimedCount, claimed);
        player->userData.SetInt(IntValueKey::SelectedMissionIndex, completed);
        player->loadMissions();
    }
    UiCanvas_MissionJournal* OpenJournal() {
        return static_cast<UiCanvas_MissionJournal*>(Open(PanelId::UiCanvas_MissionJournal));
    }
    // The popups are closed one after the other, as they come.
    void Watch(int frames) {
        // Closing is tried at steps 0, 10, 20 and so on, after the frames of that step. Watch(1)
        // thus tries once, Watch(20) twice and Watch(400) forty times.
        for (int i = 0; i < frames; i++) {
            RunFrames();
            if (i % 10 == 0) panels->CloseGUIPanel(PanelId::UiCanvas_Popup, true, false);
        }
    }
    int Coins() const { return player->CurrentCoinAmount(); }
    static int CountCells(const UiCanvas_MissionJournal& journal) {
        return static_cast<int>(journal.node->GetAllBelow<MissionElementTemplate>(true).size());
    }
};

TEST_F(Journal, GivesEachRewardOnce) {
    struct Case {
        const char* name;
        std::function<void()> act;
    };
    const Case cases[] = {
        {"watched to the end", [] {}},
        {"a click in the middle", [&] { Do(Button_Joural_MissionClicked, "2"); }},
        {"two clicks in the middle", [&] { Do(Button_Joural_MissionClicked, "2"), Do(Button_Joural_MissionClicked, "x"); }},
        {"closed in the middle", [&] { Do(Button_CloseJournal); }},
        {"another panel in its place", [&] { panels->ShowGUIPanel(PanelId::UiCanvas_GamePlay); }},
    };
    for (const Case& each : cases) {
        for (int frames : {1, 20, 60}) {
            SCOPED_TRACE(fmt::format("{} after {} frames", each.name, frames));
            // All runs share one world, so the state in memory and the saved values are both wiped
            // before progress is set to four completed and none claimed.
            for (Mission& mission : missions->Missions) mission.completion = mission.claim = 0;
            for (int i = 0; i < 100; i++) player->userData.SetInt(missions->Missions[i].SaveValueInt, 0);
            player->userData.SetInt(IntValueKey::Coins, 0);
            SetProgress(4, 0);
            OpenJournal();
            Watch(frames);
            each.act();
            panels->CloseAllGUIPanels(PanelId::None, true);
            OpenJournal();
            Watch(400);
            EXPECT_EQ(player->GetClaimedMissionsCount(), 4);
            // Claiming a mission pays the reward of the one after it, so indexes 1 to 4 give 10.
            // If index 3 were paid twice the sum would be 13, and if it were lost, 7.
            EXPECT_EQ(Coins(), 1 + 2 + 3 + 4);
            EXPECT_EQ(player->GetSelectedMissionIndex(), 4);
        }
    }
}

TEST_F(Journal, ClaimsTheLastMissionOfAll) {
    // Index 99 is completed and unclaimed. Claiming it would reach index 100, which the list
    // doesn't have, so no coins and no popup come, and the selection ends at 99 though SetProgress
    // wrote 100.
    SetProgress(100, 99);
    OpenJournal();
    Watch(200);
    EXPECT_EQ(player->GetClaimedMissionsCount(), 100);
    EXPECT_EQ(Coins(), 0);
    EXPECT_EQ(player->GetSelectedMissionIndex(), 99);
    EXPECT_FALSE(panels->isPanelActive(PanelId::UiCanvas_Popup));
}

TEST_F(Journal, LeadsTheKeyboardToTheNextMission) {
    auto* keyboard = panels->node->Add<KeyboardFocus>();
    SetProgress(3, 0);
    OpenJournal();
    Input::FeedKey(Key::Down, true);
    std::string way;
    for (int i = 0; i < 40; i++) {
        Watch(10);
        const Node* at = keyboard->Focused();  // none on a popup
        const std::string mission = at ? std::to_string(at->Get<MissionElementTemplate>()->missionIndex) : "";
        // A number is added only when it differs from the last one, so 0, 0, 1 gives "01". On a
        // popup the text is empty, and since every string ends with the empty one, nothing is
        // added.
        if (!way.ends_with(mission)) way += mission;
    }
    EXPECT_EQ(way, "0123");
}

TEST_F(Journal, OpensTheChestThatCameWithAMission) {
    ResLoad::instance->currenciesAsset->Chests = {
        {.ChestType = GlobalType::Chest_Good, .ChestPredefinedRewards = {{GlobalType::Currency_Coins, 30}}}};
    missions->Missions[1].MissionReachedRewards = {{{{GlobalType::Chest_Good, 1}}}};
    AddPanel(PanelId::UiCanvas_MissionRewards, true);
    panels->node->Add<ScreensForRewards>();
    SetProgress(1, 0);
    OpenJournal();
    // RunFrames and not Watch, as the popup has to stay open. The 30 coins in the chest are
    // already paid at this point, before the chest is shown.
    RunFrames(60);
    EXPECT_EQ(Coins(), 30);
    for (int i = 0; i < 2; i++) panels->CallPanel(PanelId::UiCanvas_MissionJournal, "ClaimRewardPopupClosed");
    panels->CloseGUIPanel(PanelId::UiCanvas_Popup, true, false);
    RunFrames(5);
    EXPECT_EQ(panels->ActivePanelsDebug(), "UiCanvas_MissionJournal, UiCanvas_MissionRewards");
    EXPECT_EQ(Screen::lastArgs.Get<GlobalType>(1), GlobalType::Chest_Good);
    EXPECT_EQ(Screen::lastArgs.Get<std::vector<Value>>(2).at(0).Amount, 30);
    EXPECT_EQ(Coins(), 30);
}

TEST_F(Journal, TellsOfAnOutfitUnlessItIsThereAlready) {
    ResLoad::instance->accessoriesAsset = std::make_shared<AccessoriesAsset>();
    ResLoad::instance->accessoriesAsset->Accessories = {
        {.AccessoryType = AccessoryType::Cape, .UnlockSaveValue = FlagValueKey::Cape_Unlocked}};
    // Both missions offer the same cape. The first claim unlocks it, so the second popup has only
    // the coins to tell of, with "x30" as its amount.
    for (int mission : {1, 2})
        missions->Missions[mission].MissionReachedRewards = {
            {{{GlobalType::Currency_Coins, 30}, {GlobalType::Reward_UnlockAccessory, static_cast<int>(AccessoryType::Cape)}}}};
    for (const char* amount : {"", "x30"}) {
        // Leaves just one mission to claim in each pass: first 1 completed and 0 claimed, then 2
        // and 1. Both passes pay their 30 coins, which makes 60.
        SetProgress(player->GetClaimedMissionsCount() + 1, player->GetClaimedMissionsCount());
        OpenJournal();
        RunFrames(60);
        EXPECT_EQ(panels->ActivePanelsDebug(), "UiCanvas_MissionJournal, UiCanvas_Popup");
        EXPECT_EQ(Screen::lastArgs.Get<std::string>(4), amount);
        panels->CloseAllGUIPanels(PanelId::None, true);
    }
    EXPECT_EQ(Coins(), 60);
}

TEST_F(Journal, BeginsAMissionThatIsReached) {
    SetProgress(5, 5);
    OpenJournal();
    RunFrames(20);
    for (const char* nothing : {"-1", "100", "", "3x"}) Do(Button_Joural_MissionClicked, nothing);
    EXPECT_EQ(panels->ActivePanelsDebug(), "UiCanvas_MissionJournal");
    Do(Button_Joural_MissionClicked, "8");  // tells what waits there
    RunFrames(5);
    EXPECT_EQ(panels->ActivePanelsDebug(), "UiCanvas_MissionJournal, UiCanvas_Popup");
    panels->CloseGUIPanel(PanelId::UiCanvas_Popup, true, false);

    // Nobody is there yet who could run.
    GameConstants::PlayerTransform->SetActive(false);
    // The same click is made twice. Without an active player it leaves the journal open and the
    // game in the main menu. With one it starts mission 2, though the selection stood at 5.
    Do(Button_Joural_MissionClicked, "2");
    EXPECT_TRUE(panels->isPanelActive(PanelId::UiCanvas_MissionJournal));
    EXPECT_EQ(main->GetGameState(), GameState::MainMenu);
    GameConstants::PlayerTransform->SetActive(true);
    Do(Button_Joural_MissionClicked, "2");
    EXPECT_EQ(main->GetGameState(), GameState::LoadingScreen);
    EXPECT_EQ(player->GetSelectedMissionIndex(), 2);
    EXPECT_FALSE(panels->isPanelActive(PanelId::UiCanvas_MissionJournal));
}

// What is seen doesn't jump when chapters come in above or below it.
TEST_F(Journal, BuildsChaptersAsThePlayerScrolls) {
    SetProgress(55, 55);
    UiCanvas_MissionJournal* journal = OpenJournal();
    RunFrames(20);
    // The counts fit chapters of ten: 50 to 59 with mission 55, and one on either side, so 40 to
    // 69.
    EXPECT_EQ(CountCells(*journal), 30);
    const auto heightOf = [&](int mission) {
        for (auto* cell : journal->node->GetAllBelow<MissionElementTemplate>())
            if (cell->missionIndex == mission) return cell->node->Position().y;
        return 0.0f;
    };
    for (auto [end, kept] : {std::pair(1.0f, 69), {0.0f, 40}}) {
        // Scrolling to an end brings in a chapter next to the outermost cell, 69 or 40. The cell's
        // height is taken right after the scroll and may differ by at most 1 once the chapter is
        // in.
        journal->ScrollRect->SetPosition({0, end});
        const float before = heightOf(kept);
        RunFrames(4);
        EXPECT_NEAR(heightOf(kept), before, 1) << kept;
    }
    EXPECT_EQ(CountCells(*journal), 50);
    // Missions 30 to 79 are built by now. Three chapters are left at one end and two at the other,
    // and six visits to each end are enough for them.
    for (int i = 0; i < 12; i++) {
        journal->ScrollRect->SetPosition({0, i % 2 ? 1.0f : 0.0f});
        RunFrames(4);
    }
    EXPECT_EQ(CountCells(*journal), 100);
}

}  // namespace
}  // namespace game
