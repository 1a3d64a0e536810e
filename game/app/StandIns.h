// Stand-ins: they let the game run before its parts are there, and go when these come.
#pragma once

#include "engine/routine/Routine.h"
#include "engine/scene/Component.h"
#include "game/foundation/Namespace.h"

namespace game {

// For the level controller: a run that is over after three seconds.
class RunStandIn final : public Component {
public:
    void OnStart() override;

private:
    Routine Run();

    RoutineScheduler ownRoutines;
};

}  // namespace game
