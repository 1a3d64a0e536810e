/*
 * Readies an animation for a run with a fresh id, drops what its user attached, and by default
 * cleans up by destroying the target.
 */
#include "game/render/motion/ObjectAnimation.h"

#include "engine/core/Time.h"
#include "engine/scene/World.h"

namespace game {

void ObjectAnimation::ResetState() {
    static int lastId = 0;

    id = ++lastId;
    creationTime = Time::Now();
    done = canClean = onDoneCalled = false;
}

void ObjectAnimation::Forget() {
    customAction = customDone = customClean = {};
    data.reset();
}

void ObjectAnimation::Clean() {
    Destroy(target.Get());
}

}  // namespace game
