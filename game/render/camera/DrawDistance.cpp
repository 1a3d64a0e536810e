#include "game/render/camera/DrawDistance.h"

#include <algorithm>

#include "game/render/Background.h"

namespace game {

void DrawDistance::OnBeforeCull(Camera& camera) {
    const Background* background = Background::Shown.Get();
    if (!background) return camera.cullingView.reset();
    // It reaches a little further than its place, and may not have followed yet.
    const float behindSky = background->node->Position().z - camera.node->Position().z + 1;
    const float far = camera.far;
    camera.far = std::max(behindSky, background->backgroundZPos);
    camera.cullingView = camera.Projection() * camera.WorldToCamera();
    camera.far = far;
}

}  // namespace game
