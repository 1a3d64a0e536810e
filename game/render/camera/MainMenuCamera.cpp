#include "game/render/camera/MainMenuCamera.h"

#include "game/app/MainBase.h"
#include "game/app/services/MenuService.h"
#include "game/config/GameConstants.h"
#include "game/render/MainCharacterControllerBase.h"
#include "game/render/camera/CameraController.h"

namespace game {

namespace {

Color Shining(const Color& color, float intensity) {
    return {color.r * intensity, color.g * intensity, color.b * intensity, color.a * intensity};
}

}  // namespace

void MainMenuCamera::OnCreate() {
    instance = this;
    ZuzBaseWorldPosFarZ = ZuzBaseZDepth;
}

void MainMenuCamera::OnStart() {
    constexpr int Dollies = 2;  // the first children of the main object

    for (int i = 0; MainBase::_instance && i < Dollies; i++)
        if (Node* dolly = MainBase::_instance->node->Child(i)) dolly->SetPosition({0, 0, 0});
    CaptureMenuLighting();
    if (!GameConstants::PlayerTransform) return;
    if (auto* player = GameConstants::PlayerTransform->Get<MainCharacterControllerBase>()) player->SetLightingValuesMenu();
}

void MainMenuCamera::CaptureMenuLighting() {
    if (!MainMenuDirectionalLight) return;
    const Light& light = *MainMenuDirectionalLight;
    MainMenuLightDir = Vector4(light.node->Forward(), 0);
    MainMenuLightColor = Shining(light.color, light.intensity);
    MainMenuAmbient = Shining(light.ambientColor, light.ambientIntensity);
}

void MainMenuCamera::ShowMenuCharacter(bool show) {
    CameraController& rig = *CameraController::instance;
    rig.ActivateMainMenuCamera();
    // Switched off and on again, the view is there without a blend.
    rig.menuCameras->MainMenuCamera->SetEnabled(false);
    rig.menuCameras->MainMenuCamera->SetEnabled(true);
    MainBase::SetActiveCamera(rig.mainCamera.Get(), *this);
    if (!MenuCharacterController) return;
    if (auto* characters = MenuCharacterController->Get<MenuService>()) characters->LoadMenuCharacter();
    MenuCharacterController->SetActive(show);
}

}  // namespace game
