// RunnerTriggers: what the boxes on the track make the running runner do: turn at a junction, fall into a hole, take off ...
#pragma once

#include "engine/physics/Physics.h"
#include "game/foundation/Namespace.h"

namespace game {

class BasicRunnerController;
class LevelTrigger;

class RunnerTriggers {
public:
    static void Handle(BasicRunnerController& mode, LevelTrigger& trigger, const Hit& hit);
    // Whether he chooses it by his lane: as long as he is in it, he may still come back.
    static bool IsChoice(const LevelTrigger& trigger);
};

}  // namespace game
