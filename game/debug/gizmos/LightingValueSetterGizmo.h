// LightingValueSetterGizmo: gives the light of the scene to the materials of its node, which keep it where another light shines.
#pragma once

#include "engine/graphics/Light.h"
#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class LightingValueSetterGizmo final : public Component {
public:
    FIELDS()

    Ref<Light> myLight;  // the first one of the scene

    void OnEnable() override;
    void OnLateUpdate() override;
};

}  // namespace game
