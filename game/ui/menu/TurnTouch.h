// TurnTouch: whoever drags over it turns a stand, and the figure on it.
#pragma once

#include "engine/ui/Pointer.h"
#include "game/ui/menu/Turntable.h"

namespace game {

class TurnTouch : public Component, public DragTaker {
public:
    Ref<Turntable> table;  // none: the first in the scene
    FIELDS(table)

    void OnDragBegin(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnDragEnd(const PointerEvent&) override { LetGo(); }
    void OnDisable() override { LetGo(); }  // the screen may close under the finger

private:
    void LetGo();

    float last = 0;  // where the finger was, along x
    Ref<Turntable> held;
};

}  // namespace game
