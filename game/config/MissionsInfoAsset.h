// MissionsInfoAsset: what each mission goal is about.
#pragma once

#include <string>
#include <vector>

#include "engine/core/FieldTypes.h"
#include "game/config/enums/LaneObjectType.h"
#include "game/config/enums/MissionType.h"
#include "game/config/enums/SiteId.h"
#include "game/config/enums/SpriteId.h"
#include "game/config/enums/ThemeType.h"
#include "game/foundation/Namespace.h"

namespace game {

struct MissionInfo {
    game::MissionGoal MissionGoal = game::MissionGoal::None;
    game::MissionType MissionType = game::MissionType::None;
    LaneObjectType TargetLaneObject = LaneObjectType::None;
    SpriteId MissionIcon = SpriteId::None;
    ThemeType TargetTheme = ThemeType::None;
    SiteId TargetSite = SiteId::None;
    FIELDS(MissionGoal, MissionType, TargetLaneObject, MissionIcon, TargetTheme, TargetSite)
};

// A goal without an entry has no type, target, icon or text.
class MissionsInfoAsset final : public Asset {
public:
    std::vector<MissionInfo> infos;  // by goal
    FIELDS(infos)

    std::string KindName() const override { return "MissionsInfoAsset"; }

    MissionType GetMissionType(MissionGoal goal) const { return InfoOf(goal).MissionType; }
    SpriteId GetMissionIcon(MissionGoal goal) const { return InfoOf(goal).MissionIcon; }
    LaneObjectType GetTargetLaneObject(MissionGoal goal) const { return InfoOf(goal).TargetLaneObject; }
    // Such as "Reach distance", in the player's language.
    std::string GetMissionTypeText(MissionGoal goal) const;

private:
    MissionInfo InfoOf(MissionGoal goal) const;
};

}  // namespace game
