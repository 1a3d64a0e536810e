/*
 * Joins the fixed list of missions with the player's saved values: a slot only names the values
 * that hold its mission's index, its active flag and the time of its skip. Description and icon
 * fall back to empty ones without a mission, while the cooldown and the refresh throw for a slot
 * out of range.
 */
#include "game/config/DailyMissionsAsset.h"

#include "game/app/Main.h"
#include "game/app/services/PlayerDataService.h"
#include "game/texts/LocalizationTexts.h"

namespace game {

const DailyMission* DailyMissionsAsset::GetCurrentDailyMission(int slot) const {
    if (slot < 0 || slot >= static_cast<int>(CurrentDailyMissions.size())) return nullptr;
    const int index = PlayerDataService::Get().GetInt(CurrentDailyMissions[slot].MissionIndexSaveValue);
    return index >= 0 && index < static_cast<int>(Missions.size()) ? &Missions[index] : nullptr;
}

std::string DailyMissionsAsset::GetDailyMissionDescription(int slot) const {
    const DailyMission* mission = GetCurrentDailyMission(slot);
    return mission ? LocalizationTexts::GetText(mission->Description, mission->Target) : "";
}

SpriteId DailyMissionsAsset::GetDailyMissionIcon(int slot) const {
    const DailyMission* mission = GetCurrentDailyMission(slot);
    return mission ? mission->Icon : SpriteId::None;
}

int DailyMissionsAsset::GetSkipCooldownSecondsLeft(int slot) const {
    const int skipped = PlayerDataService::Get().GetInt(CurrentDailyMissions.at(slot).SkipTimeSaveValue);
    // Skipped at 1000 with a cooldown of 10 minutes, this gives 300 at 1300 and -100 at 1700.
    return skipped + SkipCooldownInMinutes * 60 - Main::SecondsSinceEpochNow();
}

bool DailyMissionsAsset::RefreshDailyMission(int slot) const {
    const FlagValueKey active = CurrentDailyMissions.at(slot).ActiveSaveValue;
    if (!PlayerDataService::Get().GetFlag(active) && GetSkipCooldownSecondsLeft(slot) <= 0)
        PlayerDataService::Get().RandomizeNewDailyMissions(slot);
    // Read again, because the draw above may have changed the flag.
    return PlayerDataService::Get().GetFlag(active);
}

}  // namespace game
