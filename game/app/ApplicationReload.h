// ApplicationReload: starts the game anew within the running program.
//
// It says goodbye to the server, lets the database finish, ends all other objects and opens the first scene. A second one
// ends itself.
#pragma once

#include "engine/routine/Routine.h"
#include "engine/scene/Component.h"
#include "game/foundation/Namespace.h"

namespace game {

class ApplicationReload final : public Component {
public:
    static inline Ref<ApplicationReload> instance;

    void OnCreate() override;

private:
    Routine Reload();
    Routine SayGoodbye();

    RoutineScheduler ownRoutines;
    int64_t pendingPingTicks = 0;  // of the ping that is awaited, 0 for none
};

}  // namespace game
