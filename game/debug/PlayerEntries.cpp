/*
 * Draws the rows of the debug window that change the player's values, missions, unlocked things
 * and scores. A button is drawn and asked for its press in the same call, so each change is made
 * in the middle of drawing. The mission methods work on two counts, completed and claimed, and
 * each count is also the index of the next mission to complete or to claim. After a change of the
 * completed count SelectNextMission has to run, so that the selected mission fits it again.
 */
#include "game/debug/PlayerEntries.h"

#include "engine/platform/Preferences.h"
#include "game/app/Main.h"
#include "game/app/services/MenuService.h"
#include "game/app/services/PanelService.h"
#include "game/config/AccessoriesAsset.h"
#include "game/config/MissionsAsset.h"
#include "game/data/DataHandler.h"
#include "game/data/storage/Database.h"
#include "game/debug/DebugRow.h"
#include "game/resources/ResLoad.h"
#include "game/runner/GameplayCanvas.h"
#include "game/runner/energy/EnergyController.h"
#include "game/track/LevelController.h"
#include "game/ui/UIController.h"

namespace game {

namespace {

// The values of a kind, each in a row with its number, its name and a field.
template <class Key, class Get, class Set>
void ShowValues(float& y, Get&& get, Set&& set) {
    // Starts at 1, so the key with the number 0 gets no row. The caller's y moves on with each
    // row, which lets the next kind of values go on right below.
    for (int i = 1; i < static_cast<int>(Key::COUNT); i++, y += DebugWindow::rowHeight) {
        const Key key = static_cast<Key>(i);
        const std::string name = NameOf(key);
        Gui::Label({0, y, 30, DebugWindow::rowHeight}, std::to_string(i));
        Gui::Label({30, y, 190, DebugWindow::rowHeight}, name);
        const auto value = get(key);
        const std::string text = Gui::TextField({220, y, 80, DebugWindow::rowHeight}, name, fmt::format("{}", value));
        // Text that is no number of the value's type changes nothing, and an untouched field
        // writes nothing. The decay takes the const off, so that Parse is asked for a plain int or
        // int64_t.
        if (const auto typed = DebugRow::Parse<std::decay_t<decltype(value)>>(text); typed && *typed != value) set(key, *typed);
    }
}

}  // namespace

void PlayerEntries::RefreshTopBar() {
    // The values can be changed while there is no UI, and then there is nothing to bring up to
    // date.
    if (!UIController::instance) return;
    UIController::instance->UpdateCoinsText(true);
    UIController::instance->UpdateEnergyText();
}

void PlayerEntries::customGui_saveData(DebugButton& entry) {
    constexpr float Size = 300;
    DebugRow row;
    // The button is drawn before DataHandler is asked for, so it is there without it, but a press
    // then does nothing.
    if (row.Button(entry.size.x + 10, entry.text) && DataHandler::instance) entry.Expanded = !entry.Expanded;
    if (!entry.Expanded || !DataHandler::instance) return;
    // Holds the scroll position from one frame to the next. It has to stay a Vector2, as the cast
    // below throws on another type.
    if (!entry.customData.has_value()) entry.customData = Vector2(0);
    UserData& values = DataHandler::instance->userData;
    DebugWindow& window = *DebugWindow::instance;
    const int count =
        static_cast<int>(IntValueKey::COUNT) + static_cast<int>(LongValueKey::COUNT) + static_cast<int>(StatValueKey::COUNT);
    {
        const GuiArea view{window.pos.x, window.pos.y + DebugWindow::rowHeight + 5, Size + 20, Size};
        // The content is as high as all rows together, while the view stays at Size. The rows
        // inside count their y from 0.
        const GuiScroll scroll(view, {Size, DebugWindow::rowHeight * static_cast<float>(count)},
                               std::any_cast<Vector2&>(entry.customData));
        float y = 0;
        ShowValues<IntValueKey>(
            y, [&](auto key) { return values.GetInt(key); }, [&](auto key, int value) { values.SetInt(key, value); });
        ShowValues<LongValueKey>(
            y, [&](auto key) { return values.GetLong(key); }, [&](auto key, int64_t value) { values.SetLong(key, value); });
        ShowValues<StatValueKey>(
            y, [&](auto key) { return values.GetStat(key); }, [&](auto key, int64_t value) { values.SetStat(key, value); });
    }
    // The list is placed by hand and not by the DebugRow, so the window's position has to be moved
    // on by hand, or the next entry would be drawn over it.
    window.pos.y += Size + DebugWindow::rowSpacing;
}

void PlayerEntries::customGui_Resources(DebugButton&) {
    if (!DataHandler::instance) return;
    DataHandler& data = *DataHandler::instance;
    DebugRow row;
    if (row.Button(75, "Give Coins")) data.CoinsGiven(10000, CurrencyGainReason::debug_window, true);
    if (row.Button(75, "Give Spins")) data.AddSpins(3, false);
    if (row.Button(75, "Reset both")) {
        // Both values are written directly, so the top bar is brought up to date here.
        data.SetInt(IntValueKey::Coins, 0);
        data.SetInt(IntValueKey::WheelOfFortune_Spins_Left, 0);
        RefreshTopBar();
    }
    if (row.Button(75, "Energy +1")) data.EnergyGiven(1, EnergyRestoreReason::debug_window, true);
}

// ---------------------------------------------------------------------------------------------------- missions

void PlayerEntries::customGui_SkipMission(DebugButton&) {
    if (!DataHandler::instance) return;
    DebugRow row;
    if (row.Button(110, "Skip Mission")) SkipMission(true);
    if (row.Button(110, "Rollback Mission")) RollbackMission();
}

void PlayerEntries::SelectNextMission() {
    // Is -1 for an empty list, and then -1 is what gets selected.
    const int last = static_cast<int>(ResLoad::instance->missionsAsset->Missions.size()) - 1;
    // The count of completed missions is the index of the first one still open: with 3 completed,
    // index 3 is selected. When all 20 of 20 are completed it stays at 19, the last.
    DataHandler::instance->SelectMission(std::min(DataHandler::instance->GetCompletedMissionsCount(), last));
}

void PlayerEntries::SkipMission(bool refreshHome) {
    // DataHandler and ResLoad must both be there before this is called, which matters to callers
    // other than the row above.
    DataHandler& data = *DataHandler::instance;
    data.TryCompleteMission(data.GetCompletedMissionsCount());
    SelectNextMission();
    // Claims at most one mission in a call and leaves the newest unclaimed. With 4 completed and 2
    // claimed the mission with index 2 is claimed, and index 3 waits. With 3 claimed the
    // difference is 1 and nothing is claimed.
    if (data.GetCompletedMissionsCount() - data.GetClaimedMissionsCount() > 1)
        data.TryClaimMission(data.GetClaimedMissionsCount(), true);  // gives all that it brings
    RefreshTopBar();
    // The home panel is closed and shown again only when the first mission of all has been
    // completed and the panel is open.
    if (!refreshHome || data.GetCompletedMissionsCount() != 1 || !PanelService::Get().isPanelActive(PanelId::UiCanvas_Home))
        return;
    PanelService::Get().CloseGUIPanel(PanelId::UiCanvas_Home, true, false);
    PanelService::Get().ShowHomeAsync(PanelId::None);
}

void PlayerEntries::RollbackMission() {
    DataHandler& data = *DataHandler::instance;
    // Is both the new count and the index of the mission that is taken back: with 3 completed it
    // is 2, the third mission. With none completed it is -1 and nothing changes.
    const int count = data.GetCompletedMissionsCount() - 1;
    if (count < 0) return;
    data.SetInt(IntValueKey::MissionsCompletedCount, count);
    // The count may lie beyond the list. Then it is still lowered, but there is no mission whose
    // progress could be cleared.
    if (auto& missions = ResLoad::instance->missionsAsset->Missions; count < static_cast<int>(missions.size())) {
        // The progress is held twice, in the saved value and in the loaded mission, and both have
        // to go back to 0 to agree.
        data.SetInt(missions[count].SaveValueInt, 0);
        missions[count].LoadProgress(0);
    }
    // Keeps the claimed count from passing the completed one. From 3 completed and 3 claimed it
    // goes to 2 and 2, while from 3 and 2 the claimed count stays at 2.
    if (count < data.GetClaimedMissionsCount())
        data.SetInt(IntValueKey::MissionsClaimedCount, data.GetClaimedMissionsCount() - 1);
    SelectNextMission();
}

void PlayerEntries::customGui_RerollDailyMissions(DebugButton&) {
    if (!DataHandler::instance) return;
    DebugRow row;
    if (row.Button(130, "NewDailyMissions")) {
        DataHandler::instance->RandomizeNewDailyMissions(-1);
        // The panel is opened anew only if it was open, so the button doesn't bring it up by
        // itself.
        if (PanelService::Get().isPanelActive(PanelId::UiCanvas_DailyMissions)) {
            PanelService::Get().CloseGUIPanel(PanelId::UiCanvas_DailyMissions, true, false);
            PanelService::Get().ShowGuiPanelAsync(PanelId::UiCanvas_DailyMissions);
        }
    }
    if (row.Button(110, "Finish mission")) FinishMission();
}

// Of the run: what its next star asks for is done.
void PlayerEntries::FinishMission() {
    RunSession* run = Main::instance ? Main::instance->RuntimeStatisticsValues : nullptr;
    // Outside a run, or in a level without an energy controller, the press does nothing.
    if (!run || !LevelController::instance || !LevelController::instance->energyController) return;
    EnergyController& energy = *LevelController::instance->energyController;
    // One more than is asked for: a target of 500 makes 501.
    const int target = run->GetMissionTarget(-1, false) + 1;
    switch (run->MissionType) {
        case MissionType::Run:
            run->SetStat(StatValueKey::MissionDistanceRan, target);
            break;
        case MissionType::Refill_Timed:
            run->SetStat(StatValueKey::SecondsRunned, target);
            break;
        case MissionType::Collect_Letters:
            // Letters are held as text, so the whole target text is set instead of a number. A
            // negative index stands for no entry in the list, and at() would throw on it.
            if (const auto& missions = ResLoad::instance->missionsAsset->Missions; run->MissionIndex >= 0)
                energy.lettersCollected = missions.at(run->MissionIndex).GetCurrentTargetString();
            break;
        case MissionType::Get_StuntPoints:
            // Adds to what was already earned, where the other kinds overwrite. It also returns,
            // so the check at the end isn't made for this kind.
            run->AddStat(StatValueKey::StuntsPerformed, target);
            GameplayCanvas::Get().UpdateStuntPointsValueAndUi(true);
            return;
        case MissionType::Collect:
        case MissionType::Grind:
            run->SetStat(StatValueKey::CountMissionItemCollected, target);
            break;
        default:
            break;
    }
    // Has to come after the switch, as it judges the values that were set there.
    energy.CheckMissionWinLose(EnergyController::MissionTypeToEnergyType(run->MissionType));
}

// ---------------------------------------------------------------------------------------------------- all that he has

// It takes three presses more. After the last one 0 are left.
void PlayerEntries::customGui_clearSave(DebugButton& entry) {
    DebugRow row;
    if (row.Button(100, "Clear save data")) {
        entry.Expanded = !entry.Expanded;
        // Set at each press of the button, on closing as well, so a countdown that was broken off
        // starts at 3 again.
        entry.customInt = 3;
    }
    if (!entry.Expanded) return;
    const bool isPressed = row.Button(75, fmt::format("Confirm {}", entry.customInt));
    // The order of the conditions matters: the count goes down only after a press, above 0 and
    // with a database. It runs 3, 2, 1, 0 and the deletion happens once, at 0. Further presses
    // then stop at the second condition.
    if (isPressed && entry.customInt > 0 && Database::instance && --entry.customInt == 0) {
        Database::instance->CleanDatabase();
        // The preferences are a store of their own, so cleaning the database alone would leave
        // them, among them the choice of on-screen texts.
        Preferences::DeleteAll();
        Preferences::Save();
    }
    if (row.Button(60, "Cancel")) entry.Expanded = false;
}

void PlayerEntries::customGui_unlockProgress(DebugButton&) {
    if (!DataHandler::instance) return;
    DebugRow row;
    if (row.Button(90, "Unlock Sites")) DataHandler::instance->UnlockSites();
    if (row.Button(90, "Characters")) DataHandler::instance->UnlockAllCharacters();
    if (row.Button(90, "PowerUps")) DataHandler::instance->UnlockPowerUps();
}

void PlayerEntries::customGui_accessories(DebugButton&) {
    if (!ResLoad::instance || !DataHandler::instance) return;
    DebugRow row;
    if (row.Button(130, "Unlock Accessories")) {
        // Entries of type None are passed over, and no flag is set for them.
        for (const Accessory& accessory : ResLoad::instance->accessoriesAsset->Accessories)
            if (accessory.AccessoryType != AccessoryType::None)
                DataHandler::instance->userData.SetFlag(accessory.UnlockSaveValue, true);
    }
    if (!row.Button(110, "Reroll BGChars")) return;
    const PanelService& panels = PanelService::Get();
    // The characters are reset only when home is the one open panel and the game is in the main
    // menu. In other states the press is dropped.
    const bool isHome = panels.activePanelCount() == 1 && panels.isPanelActive(PanelId::UiCanvas_Home);
    if (isHome && Main::instance && Main::instance->GetGameState() == GameState::MainMenu) MenuService::Get().ResetCharacters();
}

void PlayerEntries::customGui_AddOpponentScores(DebugButton&) {
    if (!DataHandler::instance) return;
    DataHandler& data = *DataHandler::instance;
    DebugRow row;
    // Each opponent's score is kept among the player's own int values, under a key that the
    // opponent carries.
    if (row.Button(100, "OppScore+100"))
        for (const LeaderboardOpponent& rival : data.opponents()) data.userData.AddInt(rival.scoreSaveValue, 100);
    if (row.Button(90, "Player+150")) data.Leaderboard_AddUserScore(150);
    if (row.Button(60, "P+10k")) data.Leaderboard_AddUserScore(10000);
}

void PlayerEntries::customGui_AddFreeRunDistance(DebugButton&) {
    if (!DataHandler::instance) return;
    DebugRow row;
    if (row.Button(180, "FreeRun high score +1000"))
        DataHandler::instance->userData.AddInt(IntValueKey::FreeRunLeaderboardScore, 1000);
}

void PlayerEntries::customGui_RerollSingleRunBonuses(DebugButton&) {
    if (!Main::instance || !DataHandler::instance) return;
    DebugRow row;
    if (!row.Button(180, "RerollSingleRunBonuses")) return;
    // Both are emptied before the checks below, which are asked first for no mission type and then
    // for that of the selected mission.
    Main::instance->CurrentFreeRunBonusCharacters.reset();
    Main::instance->CurrentMissionBonusCharacters.reset();
    Main::instance->CheckBonusCharacters(MissionType::None);
    const auto& missions = ResLoad::instance->missionsAsset->Missions;
    // A negative index becomes a very large number in the cast, so the one comparison below keeps
    // out both ends.
    const auto index = static_cast<size_t>(DataHandler::instance->GetSelectedMissionIndex());
    if (index < missions.size())
        Main::instance->CheckBonusCharacters(ResLoad::instance->GetMissionType(missions[index].MissionGoal));
}

void PlayerEntries::customGui_RerollFreeShopItem(DebugButton&) {
    if (!Main::instance || !DataHandler::instance) return;
    DebugRow row;
    if (!row.Button(150, "RerollFreeShopItem")) return;
    // Index and timer go back to 0 together, as they describe the same free item.
    DataHandler::instance->SetInt(IntValueKey::Shop_FreeItemIndex, 0);
    DataHandler::instance->SetInt(IntValueKey::Shop_FreeItemTimer, 0);
}

}  // namespace game
