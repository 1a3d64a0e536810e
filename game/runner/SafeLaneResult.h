// SafeLaneResult: which lane is the safest for the runner, and what he must do when he has to stay in his own.
//
//     SafeLaneResult next = SafeLaneResult::GetSafestLane(runner, runner.ActiveController->CurrentLane, 20);
//     if (next.needToJump) ...
#pragma once

#include "game/foundation/Namespace.h"
#include "game/track/Lane.h"

namespace game {

class MainCharacterController;

struct SafeLaneResult {
    Lane lane = Lane::Middle;
    bool needToJump = false, needToSlide = false;
    bool isBad = false;  // neither helps

    // His own or one beside it: the one that stays free for the longest way, or has a ramp within twice the distance.
    static SafeLaneResult GetSafestLane(const MainCharacterController& runner, Lane current, float distance);
    // By what he would touch with his next step if that were so much longer. It needs no look-ahead grid.
    static SafeLaneResult GetSafeLaneBoxCast(const MainCharacterController& runner, float extraLength);
};

}  // namespace game
