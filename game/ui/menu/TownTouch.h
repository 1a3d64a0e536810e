// TownTouch: hands the touches that no button wants on to the town behind the menu. A tap reaches the toy under the finger, and
// whoever drags turns the stand with the figure.
#pragma once

#include "game/ui/menu/TurnTouch.h"

namespace game {

class TownTouch final : public TurnTouch, public PressTaker {
public:
    void OnPointerDown(const PointerEvent&) override { dragged = false; }
    void OnPointerUp(const PointerEvent& event) override;
    void OnDragBegin(const PointerEvent& event) override;

private:
    bool dragged = false;
};

}  // namespace game
