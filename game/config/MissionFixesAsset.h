// MissionFixesAsset: the house of the mission area, which the player repairs level by level.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Node.h"
#include "engine/scene/Template.h"
#include "game/config/Value.h"
#include "game/config/enums/RepairableType.h"
#include "game/foundation/Namespace.h"

namespace game {

enum class TextId : int32_t;

// An object that stands there from so many repairs on and up to so many others.
struct Fixable {
    std::string AssetName;
    std::shared_ptr<Template> FixableAsset;
    int minFixesDoneCount = 0;
    int maxFixedDoneCount = 0;  // below 0: for ever
    FIELDS(AssetName, FixableAsset, minFixesDoneCount, maxFixedDoneCount)

    Ref<Node> AddedTransform;  // made at run time

    bool StandsAfter(int fixesDone) const;
};

ENGINE_ENUM(RepairAction, uint8_t, None, Show, Hide, AnimateAppear, AnimateDisappear)

struct RepairTarget {
    game::RepairableType RepairableType = game::RepairableType::None;
    game::RepairAction RepairAction = game::RepairAction::None;
    FIELDS(RepairableType, RepairAction)
};

struct RepairableLevel {
    TextId description{};
    int missionsRequired = 0;  // completed ones
    std::vector<Value> Costs;  // the screen shows five
    std::vector<RepairTarget> LevelActions;
    FIELDS(description, missionsRequired, Costs, LevelActions)
};

class MissionFixesAsset final : public Asset {
public:
    std::vector<Fixable> FixablesFirstPos, FixablesSecondPos, FixablesThirdPos;
    std::vector<RepairableLevel> RepairableLevels;
    FIELDS(FixablesFirstPos, FixablesSecondPos, FixablesThirdPos, RepairableLevels)

    std::string KindName() const override { return "MissionFixesAsset"; }
};

}  // namespace game
