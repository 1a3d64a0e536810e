/*
 * Puts the node on the ground below the runner when enabled, then sizes and fades it in each frame
 * by the target's height above it. Size and alpha noted on creation are the full values.
 */
#include "game/render/ShadowController.h"

#include "engine/graphics/MeshRenderer.h"
#include "game/app/services/LevelService.h"

namespace game {

void ShadowController::OnCreate() {
    baseScale = node->LocalScale();
    auto* renderer = node->GetBelow<MeshRenderer>(true);
    // Without a renderer the size still changes; only the fading is left out.
    if (!renderer) return;
    shadowMaterial = renderer->OwnMaterial();
    baseAlpha = shadowMaterial->MainColor().a;
}

void ShadowController::OnEnable() {
    const Node* runner = LevelService::Get().GetRunner();
    if (!runner) return;
    Vector3 place = runner->Position();
    node->SetPosition({place.x, LevelService::Get().GetGroundYPos(), place.z});
}

void ShadowController::OnLateUpdate() {
    if (!Target) return;
    float height = std::abs(node->Position().y - Target->Position().y);
    // At 5 of 20 units, 0.75 of size and alpha remain. A limit of 0 or less gives 0 and avoids the
    // division.
    float share = ZeroScaleHeight > 0 ? std::clamp(1 - height / ZeroScaleHeight, 0.0f, 1.0f) : 0;
    node->SetLocalScale(customScale == Vector3{0} ? baseScale * share : customScale);
    if (!shadowMaterial) return;
    Color color = shadowMaterial->MainColor();
    color.a = baseAlpha * share;
    shadowMaterial->SetColor(Material::ColorId, color);
}

}  // namespace game
