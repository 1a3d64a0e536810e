/*
 * Keeps the menu's light in static values and turns the view to the menu. At the start the light
 * is captured before the player is told to use the menu's lighting. ShowMenuCharacter works
 * through the camera rig, which has to exist by then with its menu cameras.
 */
#include "game/render/camera/MainMenuCamera.h"

#include "game/app/MainBase.h"
#include "game/app/services/MenuService.h"
#include "game/config/GameConstants.h"
#include "game/render/MainCharacterControllerBase.h"
#include "game/render/camera/CameraController.h"

namespace game {

namespace {

// Alpha is scaled too, and nothing is clamped: 0.8 at intensity 2 becomes 1.6.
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
    // Without a light the static values stay as they were.
    if (!MainMenuDirectionalLight) return;
    const Light& light = *MainMenuDirectionalLight;
    // The w of 0 marks a direction, which no translation can move.
    MainMenuLightDir = Vector4(light.node->Forward(), 0);
    MainMenuLightColor = Shining(light.color, light.intensity);
    MainMenuAmbient = Shining(light.ambientColor, light.ambientIntensity);
}

void MainMenuCamera::ShowMenuCharacter(bool show) {
    CameraController& rig = *CameraController::instance;
    rig.ActivateMainMenuCamera();
    // Switched off and on again, a view is there without a blend. Those of the scene go before the rig's.
    std::vector<VirtualCamera*> views = node->GetAllBelow<VirtualCamera>();
    views.push_back(rig.menuCameras->MainMenuCamera.Get());
    for (VirtualCamera* view : views) {
        view->SetEnabled(false);
        view->SetEnabled(true);
    }
    MainBase::SetActiveCamera(rig.mainCamera.Get(), *this);
    if (!MenuCharacterController) return;
    // Loading comes before the switch and happens for a hidden menu too, so `show` decides only
    // whether the node is on.
    if (auto* characters = MenuCharacterController->Get<MenuService>()) characters->LoadMenuCharacter();
    MenuCharacterController->SetActive(show);
}

}  // namespace game
