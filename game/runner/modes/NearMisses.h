// NearMisses: notices what the runner avoids in the last moment, and counts it when he came near enough.
#pragma once

#include "engine/core/Math.h"
#include "engine/routine/Routine.h"
#include "game/foundation/Namespace.h"

namespace game {

class MovementController;

class NearMisses {
public:
    explicit NearMisses(const MovementController& runner) : runner(runner) {}

    void Watch();   // what he is about to avoid, if there is anything
    void Forget();  // it has hit him
    void Pause() const { watching.Pause(); }
    void Resume() const { watching.Resume(); }

private:
    Routine WatchRoutine(Vector3 point);

    const MovementController& runner;  // whose part it is
    RoutineHandle watching;
    RoutineScheduler routines;
};

}  // namespace game
