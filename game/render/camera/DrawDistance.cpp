#include "game/render/camera/DrawDistance.h"

#include "game/render/Background.h"

namespace game {

void DrawDistance::OnBeforeCull(Camera& camera) {
    constexpr float fromRunnerToCamera = 12;  // at most, and what the sky's hills need
    const Background* background = Background::Shown.Get();
    if (!background) return camera.cullingView.reset();
    const float far = camera.far;
    camera.far = background->backgroundZPos + fromRunnerToCamera;
    camera.cullingView = camera.Projection() * camera.WorldToCamera();
    camera.far = far;
}

}  // namespace game
