// RunnerTriggers: what the boxes on the track make the running runner do: turn at a junction, fall into a hole, take off ... Part
// of BasicRunnerController.
#pragma once

#include "engine/physics/Physics.h"
#include "game/foundation/Namespace.h"

namespace game {

class BasicRunnerController;
class Block;
class LevelTrigger;

class RunnerTriggers {
protected:
    void HandleTrigger(LevelTrigger& trigger, const Hit& hit);
    // Whether he chooses it by his lane: as long as he is in it, he may still come back.
    static bool IsChoice(const LevelTrigger& trigger);

private:
    BasicRunnerController& Controller();
    void EnterJunction(Block& junction);
    // `farEdge`: how far its end is away. The last bit of a hole only makes him stumble.
    void EnterHole(LevelTrigger& trigger, float farEdge);
};

}  // namespace game
