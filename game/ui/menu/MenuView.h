// MenuView: a view of the menu's scene that is looked through while its panel is open.
#pragma once

#include <vector>

#include "engine/animation/VirtualCamera.h"
#include "game/foundation/Namespace.h"
#include "game/ui/panels/GUIPanels.h"

namespace game {

class MenuView final : public Component {
public:
    PanelId panel = PanelId::None;
    std::vector<Ref<Node>> hidden;  // what would stand in the way
    FIELDS(panel, hidden)

    void OnUpdate() override {
        constexpr int front = 2, back = -1;  // the scene's usual view has 1
        bool isOpen = GUIPanels::instance && GUIPanels::instance->isPanelActive(panel);
        Get<VirtualCamera>()->priority = isOpen ? front : back;
        for (const Ref<Node>& thing : hidden) thing->SetActive(!isOpen);
    }
};

}  // namespace game
