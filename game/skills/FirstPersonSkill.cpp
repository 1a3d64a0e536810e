#include "game/skills/FirstPersonSkill.h"

#include "game/render/camera/CameraController.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/modes/MovementController.h"
#include "game/track/LevelController.h"

namespace game {

namespace {

MainCharacterController* Runner() {
    return LevelController::instance ? LevelController::instance->MainCharacterController.Get() : nullptr;
}

}  // namespace

void FirstPersonSkill::OnSkillStarted() {
    FirstPersonActive = true;
    CameraController& cameras = *CameraController::instance;
    OnSkillStep();
    cameras.ActivateFirstPersonRunningCamera();
    clearMode = cameras.mainCamera->clearMode;
    cameras.SetMainCameraClearFlags(ClearMode::ColorAndDepth);
    Show(false);
}

// The views stand where his eyes are.
void FirstPersonSkill::OnSkillStep() {
    const MainCharacterController* runner = Runner();
    if (!runner) return;
    const CameraController& cameras = *CameraController::instance;
    const Vector3 feet = runner->node->Position();
    cameras.FirstPersonRunning->node->SetPosition(feet + cameras.FirstPersonRunningPos);
    cameras.FirstPersonSliding->node->SetPosition(feet + cameras.FirstPersonSlidingPos);
}

void FirstPersonSkill::OnSkillStopped() {
    FirstPersonActive = false;
    if (CameraController::instance) CameraController::instance->SetMainCameraClearFlags(clearMode);
    MainCharacterController* runner = Runner();
    if (!runner) return;
    Show(true);
    if (MovementController* mode = runner->ActiveController.Get()) mode->AdjustCameraToLane(mode->CurrentLane);
}

void FirstPersonSkill::Show(bool runnerVisible) {
    const LevelController& level = *LevelController::instance;
    if (Node* visuals = level.MainCharacterController->Visuals.Get()) visuals->SetActive(runnerVisible);
    if (level.CoinMaterial)
        level.CoinMaterial->SetMainTexture(runnerVisible ? level.DefaultCoinTex : level.FirstPersonCoinTexture);
}

}  // namespace game
