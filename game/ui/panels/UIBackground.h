// UIBackground: the picture behind the panels of the menu. It lies over everything else, or is drawn by a camera of its own:
// then the characters stand between it and the panel.
#pragma once

#include "engine/graphics/Camera.h"
#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class UIBackground final : public Component {
public:
    Ref<Node> PanelCamera;  // off at first; below this node in the template
    FIELDS(PanelCamera)

    void ChangeToScreenSpaceCamera();
    void ChangeToOverlayCamera();

    void OnUpdate() override;
    void OnDestroy() override;

private:
    void ShowWorldAgain();

    Ref<Camera> worldCamera;  // the player's, while it shows only the characters
};

}  // namespace game
