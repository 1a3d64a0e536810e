/*
 * Shows a character's figure on a separate stage with its own camera, and switches the world's
 * camera off meanwhile. The first ShowFigure sets up the stage, later ones swap the figure.
 * Disabling the panel brings the world back, enabling it returns to the stage, and destroying it
 * ends both.
 */
#include "game/ui/menu/characters/FigurePanel.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Canvas.h"
#include "game/app/MainBase.h"
#include "game/foundation/tools/TransformExtensions.h"
#include "game/render/camera/ViewPoint.h"
#include "game/track/LevelController.h"

namespace game {

void FigurePanel::ShowFigure(CharacterType character) {
    if (!Stage) return;
    if (!Stage->IsActive()) {
        // Once out from under the panel, the stage no longer follows it, so OnEnable, OnDisable
        // and CloseStage must switch or destroy it themselves.
        Stage->SetParent(nullptr, Keep::LocalPlace);
        Stage->SetActive(true);
        ModelCamera->only = {Stage};
        ShowWorld(false);
    }
    if (figure) DestroyNow(figure->node);
    Node* made = LevelController::InstantiatePlayer(character, AccessoryType::COUNT, false);
    if (!made) return;
    figure = made->Get<MainCharacterController>();
    if (auto* viewPoint = made->Get<ViewPoint>()) viewPoint->SetEnabled(false);  // the world bends for the player's own
    made->SetParent(ModelHolder.Get(), Keep::LocalPlace);
    TransformExtensions::ResetLocal(made);
    if (auto* arrival = ModelHolder->Get<ClipPlayer>()) arrival->Play();
}

void FigurePanel::CloseStage() {
    ShowWorld(true);
    if (Stage) DestroyNow(Stage.Get());
}

void FigurePanel::ShowWorld(bool visible) {
    if (!visible) world = MainBase::ActiveCamera, latest = this;
    // The camera is touched only while this panel is the latest to have hidden the world.
    if (world && latest == this) world->SetEnabled(visible);
    if (visible) world = {};
}

void FigurePanel::OnEnable() {
    if (!figure) return;
    Stage->SetActive(true);
    ShowWorld(false);
}

void FigurePanel::OnDisable() {
    if (!figure) return;
    Stage->SetActive(false);
    ShowWorld(true);
}

void FigurePanel::OnUpdate() {
    if (!ModelView || !ModelCamera) return;
    const Rect area = ModelView->Area();
    const Node& view = *ModelView->node;
    const Vector2 screen = Canvas::ScreenSize();
    // The viewport is in fractions of the screen: an edge at 480 of 1920 gives 0.25. Set on each
    // update, it follows the view when that moves or the window changes size.
    ModelCamera->viewport = {Vector2(view.PointToWorld({area.min, 0})) / screen,
                             Vector2(view.PointToWorld({area.max, 0})) / screen};
}

void FigurePanel::OnDestroy() {
    CloseStage();
    GUIPanel::OnDestroy();
}

}  // namespace game
