/*
 * Keeps a list of enabled lights and, once a frame, writes the newest one's direction and colours
 * into the global shader values.
 */
#include "engine/graphics/Light.h"

#include <vector>

#include "engine/graphics/ShaderValues.h"
#include "engine/scene/Node.h"

namespace engine {

namespace {
std::vector<Light*> active;
}

Light* Light::Current() {
    return active.empty() ? nullptr : active.back();
}

void Light::OnEnable() {
    active.push_back(this);
}

void Light::OnDisable() {
    // Taken out wherever it stands, so lights may go in any order; the newest of the rest takes
    // over.
    std::erase(active, this);
}

void Light::Update() {
    if (const Light* light = Current()) light->GiveTo(ShaderValues::Global());
}

void Light::GiveTo(ShaderValues& values) const {
    static const PropertyId direction = "_LightDirection", sun = "_LightColor", around = "_LightAmbient";
    auto shining = [](const Color& from, float strength) { return Vector4(from.r, from.g, from.b, from.a) * strength; };
    // Forward is where the light travels, shaders want the way back.
    values.SetVector(direction, Vector4(-node->Forward(), 0));
    values.SetVector(sun, shining(color, intensity));
    values.SetVector(around, shining(ambientColor, ambientIntensity));
}

}  // namespace engine
