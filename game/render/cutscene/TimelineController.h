// TimelineController: plays the scripted end of a mission on the track, with the runner in it.
#pragma once

#include "engine/animation/Director.h"
#include "engine/animation/StateMachine.h"
#include "engine/routine/Routine.h"
#include "engine/scene/Template.h"
#include "game/config/enums/TimelineType.h"

namespace game {

class TimelineController {
public:
    // The template has a director at its root; else there is nothing to play, and the answer is none. The runner plays the part
    // of the first actor in it that is marked by an ObjectGlobalInfoBase.
    static Director* PlayTimeline(TimelineType type, const std::shared_ptr<Template>& timeline);

private:
    // Gives the runner's state machine, or none.
    static StateMachine* TakeRunner(const Node& scene);
    static Routine TimelineEndRoutine(Ref<Director> director, double delay);
};

}  // namespace game
