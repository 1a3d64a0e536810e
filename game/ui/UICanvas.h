// UICanvas: the canvas of the top bar, and where things fly to that the runner collects.
#pragma once

#include "engine/ui/Rectangle.h"
#include "game/foundation/Namespace.h"

namespace game {

class UICanvas final : public Component {
public:
    Ref<Rectangle> CanvasPanel;  // all of it; stays within the safe area
    Ref<Rectangle> FlyTarget_Currency, FlyTarget_Power, FlyTarget_Energy, FlyTarget_MissionItem;
    FIELDS(CanvasPanel, FlyTarget_Currency, FlyTarget_Power, FlyTarget_Energy, FlyTarget_MissionItem)
};

}  // namespace game
