// Raycaster: lets pointers reach what lies on its node's canvas. Switched off, a whole panel takes no more touches.
//
// A graphic asks the nearest canvas above it that has one. Where none has, nothing is reached.
#pragma once

#include "engine/scene/Node.h"

namespace engine {

class Raycaster final : public Component {};

}  // namespace engine
