/*
 * Switches the background canvas between lying over everything and being drawn by PanelCamera,
 * with the player's camera then limited to the characters. What is changed on that camera is
 * undone by ShowWorldAgain, on the way back or on destruction.
 */
#include "game/ui/panels/UIBackground.h"

#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "game/app/MainBase.h"
#include "game/app/services/MenuService.h"
#include "game/config/GameConstants.h"

namespace game {

namespace {
constexpr float Distance = 10;  // from the camera
}

void UIBackground::ChangeToScreenSpaceCamera() {
    if (!PanelCamera) return;
    PanelCamera->SetParent(nullptr);
    PanelCamera->SetActive(true);
    Get<Canvas>()->DrawBy(PanelCamera->Get<Camera>(), Distance);
    // A second call keeps the camera already borrowed, so ShowWorldAgain restores the right one.
    if (worldCamera || !MainBase::ActiveCamera) return;
    worldCamera = MainBase::ActiveCamera;
    worldCamera->clearMode = ClearMode::Depth;
    OnUpdate();
}

void UIBackground::OnUpdate() {
    if (worldCamera) worldCamera->only = {MenuService::Get().GetCharacters(), GameConstants::PlayerTransform};
}

void UIBackground::ChangeToOverlayCamera() {
    Get<Canvas>()->DrawOverAll();
    if (PanelCamera) PanelCamera->SetActive(false);
    ShowWorldAgain();
}

void UIBackground::ShowWorldAgain() {
    if (!worldCamera) return;
    worldCamera->only = std::nullopt;
    worldCamera->clearMode = ClearMode::ColorAndDepth;
    worldCamera = {};
}

void UIBackground::OnDestroy() {
    ShowWorldAgain();
    // Once detached, it no longer goes with this node.
    if (PanelCamera && !World::IsQuitting()) Destroy(PanelCamera.Get());
}

}  // namespace game
