#include "game/ui/UIBackground.h"

#include "engine/graphics/Camera.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"

namespace game {

namespace {
constexpr float Distance = 10;  // from the camera
}

void UIBackground::ChangeToScreenSpaceCamera() {
    if (!PanelCamera) return;
    PanelCamera->SetParent(nullptr);
    PanelCamera->SetActive(true);
    Get<Canvas>()->DrawBy(PanelCamera->Get<Camera>(), Distance);
}

void UIBackground::ChangeToOverlayCamera() {
    Get<Canvas>()->DrawOverAll();
    if (PanelCamera) PanelCamera->SetActive(false);
}

void UIBackground::OnDestroy() {
    if (PanelCamera && !World::IsQuitting()) Destroy(PanelCamera.Get());
}

}  // namespace game
