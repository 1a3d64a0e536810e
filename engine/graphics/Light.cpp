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
    std::erase(active, this);
}

void Light::Update() {
    static const PropertyId direction = "_LightDirection", sun = "_LightColor", around = "_LightAmbient";
    Light* light = Current();
    if (!light) return;
    auto shining = [](const Color& color, float intensity) { return Vector4(color.r, color.g, color.b, color.a) * intensity; };
    ShaderValues& global = ShaderValues::Global();
    global.SetVector(direction, Vector4(-light->node->Forward(), 0));
    global.SetVector(sun, shining(light->color, light->intensity));
    global.SetVector(around, shining(light->ambientColor, light->ambientIntensity));
}

}  // namespace engine
