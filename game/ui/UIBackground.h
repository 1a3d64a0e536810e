// UIBackground: the picture behind the panels of the menu. It lies over everything else, or is drawn by a camera of its own:
// then things of the world can stand between it and the panel.
#pragma once

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class UIBackground final : public Component {
public:
    Ref<Node> PanelCamera;  // off at first; below this node in the template
    FIELDS(PanelCamera)

    void ChangeToScreenSpaceCamera();
    void ChangeToOverlayCamera();

    void OnDestroy() override;
};

}  // namespace game
