// SkillExecuterBase: runs skills. The main object has two, and says on which scheduler their routines run.
#pragma once

#include "engine/routine/Routine.h"
#include "engine/scene/Component.h"
#include "game/foundation/Namespace.h"

namespace game {

class SkillExecuterBase : public Component {
public:
    RoutineScheduler* routineScheduler = nullptr;

    virtual void KillAllSkills() = 0;
};

}  // namespace game
