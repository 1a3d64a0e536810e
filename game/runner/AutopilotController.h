// AutopilotController: plays in the place of the player: it takes the runner to the lane that stays free for the longest way, and
// lets him jump or slide where none does. It stands beside his controller; see StartAutopilot there.
#pragma once

#include "engine/routine/Routine.h"
#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class AutopilotController final : public Component {
public:
    // After a hit: it decides anew.
    void DestroyCurrentSequence() { sequence.Kill(); }

    void OnUpdate() override;

private:
    Routine SequenceRoutine();  // a move, until it is done

    RoutineHandle sequence;
    RoutineScheduler ownRoutines;
};

}  // namespace game
