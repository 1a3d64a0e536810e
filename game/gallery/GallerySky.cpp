/*
 * Moves the sky with the camera and hands the frame's values to the shaders. It works in
 * OnLateUpdate because it needs the view's final place.
 */
#include "game/gallery/GallerySky.h"

#include "engine/core/Time.h"
#include "game/config/GameConstants.h"

namespace game {

void GallerySky::OnStart() {
    offset = node->Position() - view->Position();
}

void GallerySky::OnLateUpdate() {
    static const PropertyId viewPoint = "_ViewPoint", sideways = "_ConstantHCurveStrength", downwards = "_ConstantVCurveStrength",
                            coinTurn = "_AnimationElapsed";
    Vector3 eye = view->Position();
    node->SetPosition({eye.x + offset.x, node->Position().y, eye.z + offset.z});
    // The share depends on the frame's length, so the bend eases equally fast at any frame rate.
    bend += (wind - bend) * (1 - std::exp(-3 * Time::Delta()));

    ShaderValues& values = ShaderValues::Global();
    values.SetVector(viewPoint, Vector4(eye, 0));
    values.SetFloat(sideways, 0.0044f * bend);
    values.SetFloat(downwards, -0.0011f);
    // Wrapped before it becomes a float, which would lose precision as time grows.
    values.SetFloat(GameConstants::shader_id_customTime, static_cast<float>(std::fmod(Time::Now(), 100)));
    coins->SetFloat(coinTurn, static_cast<float>(std::fmod(Time::Now(), 1.075)));
}

}  // namespace game
