// AudioListener: marks the node at which the scene is heard. All sources sound the same from everywhere.
#pragma once

#include "engine/scene/Component.h"

namespace engine {

class AudioListener final : public Component {};

}  // namespace engine
