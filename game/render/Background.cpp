/*
 * Swaps the sky's mesh and fades the former one out on a second renderer.
 */
#include "game/render/Background.h"

#include "engine/core/Time.h"

namespace game {

void Background::ShowSky(const std::shared_ptr<Mesh>& mesh) {
    if (!sky || !mesh || mesh == sky->mesh) return;
    if (leavingSky && sky->mesh) {
        // The old mesh must be handed over before `sky` takes the new one, or the fade would show
        // the new sky twice.
        for (MeshRenderer* each : leavingSky->node->GetAll<MeshRenderer>()) each->mesh = sky->mesh;
        leavingSky->node->SetActive(true);
        leaving = 1;
    }
    sky->mesh = mesh;
}

void Background::OnEnable() {
    Shown = this;
}

void Background::OnDisable() {
    Shown = nullptr;
}

void Background::OnUpdate() {
    if (leaving <= 0) return;
    leaving -= Time::Delta();
    // The last step can overshoot below zero, hence the clamp.
    leavingSky->OwnMaterial()->SetColor(Material::ColorId, {1, 1, 1, std::max(leaving, 0.0f)});
    leavingSky->node->SetActive(leaving > 0);
}

}  // namespace game
