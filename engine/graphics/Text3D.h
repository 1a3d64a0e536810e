// Text3D: a text in the world that is shown as it stands.
#pragma once

#include "engine/graphics/WorldText.h"

namespace engine {

class Text3D final : public WorldText {};

}  // namespace engine
