// FigurePanel: a screen on which a character stands in the flesh, on a stand that a finger can turn.
//
// The stage is a little world of its own: its camera fills one part of the screen, over the background, and the town isn't drawn
// meanwhile. Whoever stands there is a guest of the panel. The player's own figure stays in the menu.
#pragma once

#include "engine/graphics/Camera.h"
#include "game/config/enums/CharacterType.h"
#include "game/runner/MainCharacterController.h"
#include "game/ui/panels/GUIPanel.h"

namespace game {

class FigurePanel : public GUIPanel {
public:
    Ref<Node> Stage;  // with the camera and the stand; off in the template
    Ref<Camera> ModelCamera;
    Ref<Rectangle> ModelView;  // the part of the screen that it fills
    Ref<Node> ModelHolder;     // where the character stands; its clip is how he arrives
    FIELDS_OF(GUIPanel, Stage, ModelCamera, ModelView, ModelHolder)

    // Whoever overrides these calls them too.
    void OnEnable() override;
    void OnDisable() override;
    void OnUpdate() override;
    void OnDestroy() override;

protected:
    // Also takes the place of the one who stood there. The stage opens with the first.
    void ShowFigure(CharacterType character);
    // From now on the world is seen again.
    void CloseStage();

    Ref<MainCharacterController> figure;

private:
    void ShowWorld(bool visible);

    // Where one follows the other, both are there until the end of the frame.
    static inline Ref<FigurePanel> latest;
    Ref<Camera> world;  // the player's, while it rests
};

}  // namespace game
