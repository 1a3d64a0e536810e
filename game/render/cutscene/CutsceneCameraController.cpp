/*
 * Runs a cutscene with two virtual cameras that follow the runner. ActivateSuperHeroCutScene
 * prepares both, ChangeCamera switches the second on, and EndSuperHeroCutScene switches it off,
 * which allows the next start.
 */
#include "game/render/cutscene/CutsceneCameraController.h"

#include "engine/scene/Calls.h"
#include "game/app/MainBase.h"
#include "game/app/services/LevelService.h"

namespace game {

void CutsceneCameraController::OnCreate() {
    if (BGEffectRenderer) BGEffectMat = BGEffectRenderer->OwnMaterial();
}

void CutsceneCameraController::Follow(const Ref<VirtualCamera>& camera) {
    // A camera without framing is left as it is.
    if (auto* framing = camera->Component::Get<CameraFraming>()) framing->target = LevelService::Get().GetRunner();
}

void CutsceneCameraController::SetScreenY(float value) const {
    if (auto* framing = virtualCamTwo->Component::Get<CameraFraming>()) framing->screenY = value;
}

void CutsceneCameraController::ActivateSuperHeroCutScene() {
    constexpr Vector3 FromActiveCamera{0, 30, -5};

    // Does nothing while the second camera is on, so a repeated call does not move it.
    if (virtualCamTwo->node->IsActiveInTree()) return;
    Follow(virtualCamOne);
    Follow(virtualCamTwo);
    if (MainBase::ActiveCamera) virtualCamTwo->node->SetPosition(MainBase::ActiveCamera->node->Position() + FromActiveCamera);
    node->SetActive(true);
}

void CutsceneCameraController::ChangeCamera() {
    constexpr float FollowDelay = 2;  // seconds

    SetScreenY(1);
    virtualCamTwo->node->SetActive(true);
    // Found by its name, so the text must change along with the method.
    CallAfter(this, "CameraTwoFollow", FollowDelay);
    MainBase::SetActiveCamera(cutsceneCamera->Get<Camera>(), *this);
}

void CutsceneCameraController::CameraTwoFollow() {
    Follow(virtualCamTwo);
    MainBase::SetActiveCamera(cutsceneCamera->Get<Camera>(), *this);
}

void CutsceneCameraController::FlipCamera() {
    SetScreenY(0.2f);
}

void CutsceneCameraController::ChangeBGImage() {
    if (!BGEffectMat || BGImages.empty()) return;
    // Steps on before showing: with three images, index 2 is followed by 0.
    bgImageIndex = (bgImageIndex + 1) % BGImages.size();
    BGEffectMat->SetMainTexture(BGImages[bgImageIndex]);
}

void CutsceneCameraController::EndSuperHeroCutScene() {
    node->SetActive(false);
    virtualCamTwo->node->SetActive(false);
}

}  // namespace game
