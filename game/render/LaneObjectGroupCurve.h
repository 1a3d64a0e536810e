// Along which curve the members of a group of lane objects lie.
#pragma once

#include "engine/core/Enum.h"
#include "game/foundation/Namespace.h"

namespace game {

ENGINE_ENUM(LaneObjectGroupCurve, uint8_t, None, LeftOneLane, LeftTwoLanes, RightOneLane, RightTwoLanes, FullJump, JumpFirstHalf,
            JumpLastHalf, JumpDownFromH2)

}  // namespace game
