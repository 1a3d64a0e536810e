// ShaderValuesSetter: how the scenery on its node shakes and how its lights change. Lane objects hand it to the material
// when they are set up.
#pragma once

#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "game/foundation/Namespace.h"

namespace game {

class ShaderValuesSetter final : public Component {
public:
    Vector4 ShakeStrength{0}, ShakeFrequency{0}, AnimatedLights{0};
    FIELDS(ShakeStrength, ShakeFrequency, AnimatedLights)
};

}  // namespace game
