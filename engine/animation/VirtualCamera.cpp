/*
 * Keeps the list of active cameras and numbers their activations in order.
 */
#include "engine/animation/VirtualCamera.h"

#include "engine/core/Time.h"

namespace engine {

std::vector<VirtualCamera*> VirtualCamera::active;
int64_t VirtualCamera::lastActivation = 0;

void VirtualCamera::OnEnable() {
    active.push_back(this);
    activation = ++lastActivation;
    wantsCut = offFrame == Time::FrameCount();
}

void VirtualCamera::OnDisable() {
    std::erase(active, this);
    // Still enabled means that its node went off, which asks for no cut.
    offFrame = IsEnabled() ? -1 : Time::FrameCount();
}

}  // namespace engine
