// DailyMissionsAsset: small tasks, three of them each day: an easy one, a medium one and a hard one.
#pragma once

#include <string>
#include <vector>

#include "engine/core/FieldTypes.h"
#include "game/config/Mission.h"
#include "game/config/enums/FlagValueKey.h"
#include "game/config/enums/IntValueKey.h"
#include "game/config/enums/LaneObjectType.h"
#include "game/config/enums/SpriteId.h"
#include "game/foundation/Namespace.h"

namespace game {

enum class TextId : int32_t;

ENGINE_ENUM(DailyMissionKind, int32_t, None, Collect_Collectable, Collect_PowerUp, Punch_LaneObject)

ENGINE_ENUM(DailyMissionDifficulty, int32_t, Easy, Medium, Hard)

struct DailyMission {
    DailyMissionKind Kind = DailyMissionKind::None;
    LaneObjectType TargetLaneObject = LaneObjectType::None;  // None: any of that kind
    int Target = 1;                                          // how many, above 0
    DailyMissionDifficulty Difficulty = DailyMissionDifficulty::Easy;
    IntValueKey SaveValueInt = IntValueKey::None;  // its progress
    SpriteId Icon = SpriteId::None;
    TextId Description{};  // {0} is the target
    std::vector<MissionReward> MissionRewards;
    FIELDS(Kind, TargetLaneObject, Target, Difficulty, SaveValueInt, Icon, Description, MissionRewards)
};

struct DailyMissionSlot {
    IntValueKey MissionIndexSaveValue = IntValueKey::None;
    FlagValueKey ActiveSaveValue = FlagValueKey::None;
    IntValueKey SkipTimeSaveValue = IntValueKey::None;  // seconds since the epoch
    FIELDS(MissionIndexSaveValue, ActiveSaveValue, SkipTimeSaveValue)
};

// All that concerns the player's progress is in his saved values.
class DailyMissionsAsset final : public Asset {
public:
    std::vector<DailyMission> Missions;
    std::vector<DailyMissionSlot> CurrentDailyMissions;  // by difficulty
    int SkipCooldownInMinutes = 0;                       // before a skipped one is replaced
    FIELDS(Missions, CurrentDailyMissions, SkipCooldownInMinutes)

    std::string KindName() const override { return "DailyMissionsAsset"; }

    // ---- the ones of today, by slot
    // None for a slot that there isn't, and for one whose mission has left the list.
    const DailyMission* GetCurrentDailyMission(int slot) const;
    std::string GetDailyMissionDescription(int slot) const;
    SpriteId GetDailyMissionIcon(int slot) const;
    int GetSkipCooldownSecondsLeft(int slot) const;
    // Replaces a skipped one whose time has come. False while that is still to come.
    bool RefreshDailyMission(int slot) const;
};

}  // namespace game
