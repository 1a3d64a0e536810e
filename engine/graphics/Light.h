// Light: the sun of a scene, which shines along its node's forward axis, and the light from all around.
//
// While one is active, shaders read it as "_LightDirection" (towards the light), "_LightColor" and "_LightAmbient".
#pragma once

#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace engine {

class ShaderValues;

class Light final : public Component {
public:
    Color color{0.66f, 0.56f, 0.40f};
    float intensity = 1;
    Color ambientColor;
    float ambientIntensity = 1;
    FIELDS(color, intensity, ambientColor, ambientIntensity)

    // The active one; of several the last that became active.
    static Light* Current();
    // Called by the frame before the cameras draw: gives the current one to the shaders.
    static void Update();
    void GiveTo(ShaderValues& values) const;

    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace engine
