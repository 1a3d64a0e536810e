/*
 * Checks three parts of the mission menu: the house whose repairs cost resources, the map on which
 * a place is chosen, and the daily tasks with their chest. Each of the two fixtures fills the
 * configuration and builds its screen by hand. A test then writes saved values, opens the screen
 * and presses buttons through Do. RowsOf turns the rows that are shown into one string, so a
 * single comparison covers amounts, prices and marks.
 */
#include "game/config/CurrenciesAsset.h"
#include "game/data/MissionFixes.h"
#include "game/foundation/tools/TimeTools.h"
#include "game/ui/menu/missions/MapController.h"
#include "game/ui/menu/missions/UiCanvas_DailyMissions.h"
#include "game/ui/menu/missions/UiCanvas_MissionArea.h"
#include "game/ui/menu/missions/UiCanvas_MissionAreaOld.h"
#include "tests/game/ui/menu/MenuTest.h"

namespace game {
namespace {

using enum Vantor::Input::ID;

template <class T>
T* Part(Node* parent) {
    Node* made = Node::Make("Part", parent);
    made->GetOrAdd<Rectangle>();
    return made->GetOrAdd<T>();
}

// ---------------------------------------------------------------------------------------------------- the house

// Two repairs: 2 planks and a bolt after mission 2, then paint after mission 5. A missing piece costs 100 coins.
class MissionArea : public MenuTest {
protected:
    MissionArea() {
        missions->Missions.resize(10);
        fixes->RepairableLevels = {
            {.missionsRequired = 2, .Costs = {{GlobalType::Resource_Planks, 2}, {GlobalType::Resource_Bolts, 1}}},
            {.missionsRequired = 5, .Costs = {{GlobalType::Resource_Paint, 1}}},
        };
        configs->ResourceBaseCost = 100;
        LetResourcesLoad();
        AddPanel(PanelId::UiCanvas_Popup, true);
        auto& made = AddScreen<UiCanvas_MissionArea>(PanelId::UiCanvas_MissionArea);
        Node* block = Node::Make("Block", made.node);
        made.ResourcesHolder = Part<Rectangle>(block);
        made.ResourceTemplate = Node::Make("Resource", made.ResourcesHolder->node);
        // The order of these children counts, as RowsOf reads them by position: 0 the picture, 1
        // the amount, 2 the sign that there is enough, 3 the buy button with the price as its
        // child 0.
        Part<Image>(made.ResourceTemplate.Get());
        Part<Label>(made.ResourceTemplate.Get());
        Node::Make("Enough", made.ResourceTemplate.Get());
        Part<Label>(Part<InputListener>(made.ResourceTemplate.Get())->node);
        made.FixButton = Part<InputListener>(made.node);
        made.CollectMoreButton = Part<InputListener>(made.node);
        Part<Label>(made.CollectMoreButton->node);
        made.MissionCheckmark = Node::Make("Done", made.node);
        made.ProgressBar = Part<Image>(made.node);
        Node::Make("House")->Add<MissionFixes>();
        Hold(0, 0, 0);
    }

    void Hold(int completed, int coins, int planks) {
        player->userData.SetInt(IntValueKey::MissionsCompletedCount, completed);
        player->userData.SetInt(IntValueKey::Coins, coins);
        player->userData.SetInt(IntValueKey::Planks, planks);
    }
    UiCanvas_MissionArea* OpenArea() {
        return static_cast<UiCanvas_MissionArea*>(panels->ShowGUIPanel(PanelId::UiCanvas_MissionArea));
    }
    // Of each row that is shown: its text, "ok" or the price of what is missing.
    static std::string RowsOf(const UiCanvas_MissionArea& area) {
        std::string all;
        for (const Node* row : area.ResourcesHolder->node->Children()) {
            // The template is a child of the same holder. It has to be inactive, or it would be
            // read as a row of its own.
            if (!row->IsActive()) continue;
            all += row->Child(1)->Get<Label>()->text + " ";
            all += row->Child(2)->IsActive() ? "ok " : row->Child(3)->Child(0)->Get<Label>()->text + " ";
        }
        return all;
    }
    void Buy(GlobalType resource) { Do(Button_BuyResources, std::to_string(static_cast<int>(resource))); }
};

TEST_F(MissionArea, SellsWhatIsMissingAndMendsOnce) {
    // Mission 2 is done, so the first repair is due. One plank of two and the bolt are missing, at
    // 100 coins each, and 250 coins pay for both.
    Hold(2, 250, 1);
    UiCanvas_MissionArea* area = OpenArea();
    EXPECT_EQ(RowsOf(*area), "<color=#FF0000>1</color>/2 100 <color=#FF0000>0</color>/1 100 ");
    EXPECT_FALSE(area->FixButton->node->IsActive());
    EXPECT_TRUE(area->MissionCheckmark->IsActive());
    Do(Button_TryToDoRepairs);
    EXPECT_EQ(player->GetMissionFixedDoneCount(), 0);

    for (int i = 0; i < 2; i++) Buy(GlobalType::Resource_Planks);  // the second time there is enough
    EXPECT_EQ(player->CurrentCoinAmount(), 150);
    // None of these names a resource of the current repair. Paint belongs to the second one, so it
    // can't be bought yet and the coins stay at 150.
    for (const char* nothing : {"", "x", "0"}) Do(Button_BuyResources, nothing);
    Buy(GlobalType::Resource_Paint);
    EXPECT_EQ(player->CurrentCoinAmount(), 150);
    Buy(GlobalType::Resource_Bolts);
    EXPECT_EQ(RowsOf(*area), "2/2 ok 1/1 ok ");
    EXPECT_TRUE(area->FixButton->node->IsActive());

    // The second press meets the next repair, which needs mission 5 and a paint. Neither is there,
    // so the count stays at 1.
    for (int i = 0; i < 2; i++) Do(Button_TryToDoRepairs);
    EXPECT_EQ(player->GetMissionFixedDoneCount(), 1);
    EXPECT_EQ(player->GetResourceAmount(GlobalType::Resource_Planks), 0);
    // The price is red as well, because 250 less two purchases leaves 50 coins and the paint costs
    // 100.
    EXPECT_EQ(RowsOf(*area), "<color=#FF0000>0</color>/1 <color=#FF0000>100</color> ");
    EXPECT_FALSE(area->MissionCheckmark->IsActive());
    Buy(GlobalType::Resource_Paint);  // too dear
    EXPECT_EQ(player->CurrentCoinAmount(), 50);
    EXPECT_EQ(player->GetResourceAmount(GlobalType::Resource_Paint), 0);
}

TEST_F(MissionArea, TakesTheLastAmountOfWhatIsNamedTwice) {
    // Planks stand here with 2 and then 5, and the 5 counts. With 2 in hand 3 are missing, which
    // takes all 300 coins. A sum of 7 would cost 500 and be too dear, and the first amount alone
    // would leave nothing to buy.
    fixes->RepairableLevels[0].Costs = {{GlobalType::Resource_Planks, 2}, {GlobalType::Resource_Planks, 5}};
    Hold(2, 300, 2);
    OpenArea();
    Buy(GlobalType::Resource_Planks);
    EXPECT_EQ(player->CurrentCoinAmount(), 0);
    Do(Button_TryToDoRepairs);
    EXPECT_EQ(player->GetMissionFixedDoneCount(), 1);
    EXPECT_EQ(player->GetResourceAmount(GlobalType::Resource_Planks), 0);
}

TEST_F(MissionArea, HasNothingMoreToMendInTheEnd) {
    // Both repairs are done, so there is no next one: the block around the resources and the
    // button are hidden and the bar is full.
    player->userData.SetInt(IntValueKey::MissionFixesDoneCount, 2);
    UiCanvas_MissionArea* area = OpenArea();
    EXPECT_FALSE(area->ResourcesHolder->node->Parent()->IsActive());
    EXPECT_FALSE(area->FixButton->node->IsActive());
    EXPECT_FLOAT_EQ(area->ProgressBar->fillAmount, 1);
}

// Once, when the house asks for it. Whoever puts it away mends the house.
TEST_F(MissionArea, ShowsTheCardOnAScreenOfItsOwn) {
    Hold(2, 0, 2);
    // With the 2 planks from Hold this bolt is just what the first repair costs, so the mending at
    // the end can succeed.
    player->userData.SetInt(IntValueKey::Bolts, 1);
    player->userData.SetInt(IntValueKey::Mission_Energy, 1);
    auto* screen = Node::Make("Screen")->Add<UiCanvas_MissionAreaOld>();
    screen->StampCardIcon = Node::Make("Icon", screen->node);
    screen->NextMissionButton = Node::Make("Next", screen->node);
    auto* card = Part<StampCard>(screen->node);
    screen->StampCard = card;
    card->StampsHolder = Part<Rectangle>(card->node);
    card->NewStampPositioner = Node::Make("Places", card->node);
    for (int i = 0; i < 5; i++) Node::Make("Place", card->NewStampPositioner.Get());
    // The stamps expected below are as many as the places above, five. This template lies outside
    // StampsHolder, so it isn't part of that ChildCount.
    auto* stamp = Part<StampTemplate>(card->node);
    stamp->StampNumberText = Part<Label>(stamp->node);
    stamp->BGNormal = Node::Make("Normal", stamp->node);
    stamp->BGFixes = Node::Make("Fixes", stamp->node);
    stamp->StampAnimation = Part<ClipPlayer>(stamp->node);
    card->StampTemplate = stamp;
    card->node->SetActive(false);

    auto* house = World::First<MissionFixes>();
    for (bool isAsked : {false, true}) {
        house->ShowCard = isAsked;
        // The first show uses up the request and clears ShowCard. The second has to leave the card
        // as it is: still hidden with no stamps, or still open with 5 and not 10.
        for (int i = 0; i < 2; i++) screen->show();
        EXPECT_EQ(card->node->IsActive(), isAsked);
        EXPECT_EQ(card->StampsHolder->node->ChildCount(), isAsked ? 5 : 0);
        EXPECT_FALSE(house->ShowCard);
    }
    EXPECT_FALSE(screen->NextMissionButton->IsActive() || screen->StampCardIcon->IsActive());
    // An open card has not mended anything yet. Putting it away does so, and brings back the
    // button and the icon.
    EXPECT_EQ(player->GetMissionFixedDoneCount(), 0);
    screen->StampCardVisible(false, false);
    EXPECT_TRUE(screen->NextMissionButton->IsActive() && screen->StampCardIcon->IsActive());
    EXPECT_EQ(player->GetMissionFixedDoneCount(), 1);
}

TEST_F(MissionArea, ChoosesOnAMapUnlessTheFingerWanders) {
    using enum MapInputState;
    auto* map = Node::Make("Map")->Add<MapController>();
    map->DragThreshold = 10;
    Node *tower = Node::Make("Tower"), *mill = Node::Make("Mill");
    auto press = [&](Node* thing, float way) {
        map->MapInputGiven(InputDown, {5, 5, 0}, thing);
        map->MapInputGiven(InputMoving, {5, 5 + way, 0}, thing);
        map->MapInputGiven(InputUp, {5, 5 + way, 0}, thing);
        return map->PreviouslyPressedObject.Get();
    };
    // A way of 10 is still a press, as it doesn't exceed the threshold. One of -11 counts as a
    // drag, whatever its direction, and keeps the tower. So does a press on nothing.
    EXPECT_EQ(press(tower, 10), tower);
    EXPECT_EQ(press(mill, -11), tower);
    EXPECT_EQ(press(nullptr, 0), tower);
    EXPECT_EQ(press(mill, 0), mill);
}

// ---------------------------------------------------------------------------------------------------- small tasks

// One of each difficulty, and a second easy one.
class DailyTasks : public MenuTest {
protected:
    DailyTasks() {
        using enum DailyMissionDifficulty;
        daily->SkipCooldownInMinutes = 10;
        daily->Missions = {{.Target = 5, .Difficulty = Easy, .SaveValueInt = IntValueKey::DailyMission_01},
                           {.Target = 5, .Difficulty = Medium, .SaveValueInt = IntValueKey::DailyMission_02},
                           {.Target = 5, .Difficulty = Hard, .SaveValueInt = IntValueKey::DailyMission_03},
                           {.Target = 7, .Difficulty = Easy, .SaveValueInt = IntValueKey::DailyMission_04}};
        using enum IntValueKey;
        daily->CurrentDailyMissions = {
            {DailyMission_Easy, FlagValueKey::DailyMission_Easy_Active, DailyMission_Easy_SkipTime},
            {DailyMission_Medium, FlagValueKey::DailyMission_Medium_Active, DailyMission_Medium_SkipTime},
            {DailyMission_Hard, FlagValueKey::DailyMission_Hard_Active, DailyMission_Hard_SkipTime}};
        for (int slot = 0; slot < 3; slot++) {
            // The slot number is also the task's index here, so the easy, medium and hard slots
            // begin with tasks 0, 1 and 2. Task 3 is left over to replace the easy one.
            player->userData.SetInt(daily->CurrentDailyMissions[slot].MissionIndexSaveValue, slot);
            player->userData.SetFlag(daily->CurrentDailyMissions[slot].ActiveSaveValue, true);
        }
        LetResourcesLoad();
        auto& made = AddScreen<UiCanvas_DailyMissions>(PanelId::UiCanvas_DailyMissions, true);
        made.DailyMissionsLayout = Part<Rectangle>(made.node);
        made.OpenChestsPanelInputListener = Part<InputListener>(made.node);
        // Lies beside the layout and not in it, so RowsOf, which looks below DailyMissionsLayout,
        // doesn't count the template as a row.
        auto* row = Part<DailyMissionTemplate>(made.node);
        made.DailyMissionTemplate = row;
        row->MissionIcon = Part<Image>(row->node);
        row->MissionProgressFillImage = Part<Image>(row->node);
        row->MissionProgressText = Part<Label>(row->node);
        row->CancelMissionImage = Part<InputListener>(row->node);
        row->MissionDoneImage = Node::Make("Done", row->node);
        row->WaitingImage = Node::Make("Waiting", row->node);
    }

    UiCanvas_DailyMissions* OpenTasks() {
        return static_cast<UiCanvas_DailyMissions*>(panels->ShowGUIPanel(PanelId::UiCanvas_DailyMissions));
    }
    // Of each row what stands at its right end, and how far the task is.
    static std::string RowsOf(const UiCanvas_DailyMissions& tasks) {
        std::string all;
        for (auto* row : tasks.DailyMissionsLayout->node->GetAllBelow<DailyMissionTemplate>()) {
            if (row->WaitingImage->IsActive())
                all += "waits ";
            else
                all += row->MissionProgressText->text + (row->MissionDoneImage->IsActive() ? " done " : " ");
        }
        return all;
    }
};

TEST_F(DailyTasks, AreReplacedAfterAWhile) {
    player->userData.SetInt(IntValueKey::DailyMission_02, 5);
    UiCanvas_DailyMissions* tasks = OpenTasks();
    EXPECT_EQ(RowsOf(*tasks), "0/5 5/5 done 0/5 ");
    // Just slot 0 gives way: 3 and -1 are outside the slots 0 to 2, and "x" is no number.
    for (const char* slot : {"0", "1", "3", "-1", "x"}) Do(Button_CancelDailyMission, slot);  // a done one stays
    RunFrames();
    EXPECT_EQ(RowsOf(*tasks), "waits 5/5 done 0/5 ");

    // By the clock on the wall. The panel sees by itself when the time has come.
    player->userData.SetInt(IntValueKey::DailyMission_Easy_SkipTime, TimeTools::getSecondsSinceEpochNow() - 601);
    // The cooldown is 10 minutes, 600 seconds, and the saved time lies 601 seconds back. No button
    // is pressed and the panel isn't opened again, yet its first row then shows task 3, the other
    // easy one, with the target 7.
    RunFrames(70);
    EXPECT_EQ(RowsOf(*tasks), "0/7 5/5 done 0/5 ");
}

TEST_F(DailyTasks, BringOneChestADay) {
    EXPECT_FALSE(OpenTasks()->OpenChestsPanelInputListener->IsEnabled());
    for (IntValueKey progress : {IntValueKey::DailyMission_01, IntValueKey::DailyMission_02, IntValueKey::DailyMission_03})
        player->userData.SetInt(progress, 6);
    // Opening and updating again must not bring a second chest. The one for all three tasks lies
    // in slot 0, and GetChestCount stays at 0.
    for (int i = 0; i < 2; i++) {
        UiCanvas_DailyMissions* tasks = OpenTasks();
        tasks->updateUI(UiUpdateKind::Everything);
        EXPECT_TRUE(tasks->OpenChestsPanelInputListener->IsEnabled());
        EXPECT_EQ(player->GetSlotChestType(0), GlobalType::Chest_Best);
        EXPECT_EQ(player->GetChestCount(GlobalType::Chest_Best), 0);
    }
}

}  // namespace
}  // namespace game
