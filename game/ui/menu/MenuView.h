// MenuView: a view of the menu's scene that is looked through while its panel is open. However narrow the window is, the stand
// fits in.
#pragma once

#include "engine/animation/VirtualCamera.h"
#include "game/app/PanelId.h"
#include "game/foundation/Namespace.h"

namespace game {

class MenuView final : public Component {
public:
    PanelId panel = PanelId::None;  // None: while there is no other
    float narrowest = 33;           // degrees from side to side
    FIELDS(panel, narrowest)

    void OnStart() override { fieldOfView = Get<VirtualCamera>()->fieldOfView; }
    void OnUpdate() override;

private:
    float fieldOfView = 0;  // from top to bottom, as the scene has it
};

}  // namespace game
