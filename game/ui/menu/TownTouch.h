// TownTouch: hands the touches that no button wants on to the town behind the menu. A tap reaches the toy under the finger, and
// whoever drags turns the stand with the figure.
#pragma once

#include "engine/ui/Pointer.h"
#include "game/ui/menu/Turntable.h"

namespace game {

class TownTouch final : public Component, public PressTaker, public DragTaker {
public:
    void OnPointerDown(const PointerEvent&) override { dragged = false; }
    void OnPointerUp(const PointerEvent& event) override;
    void OnDragBegin(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnDragEnd(const PointerEvent&) override { LetGo(); }
    void OnDisable() override { LetGo(); }  // the menu may close under the finger

private:
    void LetGo();

    bool dragged = false;
    float last = 0;  // where the finger was, along x
    Ref<Turntable> table;
};

}  // namespace game
