// Events of pointers: fingers and the mouse.
//
// A component takes them by deriving from what it takes. An event goes to the topmost graphic under the pointer, there
// to the first enabled component on its node or an ancestor that takes that kind. What lies behind gets nothing.
#pragma once

#include "engine/core/Math.h"

namespace engine {

struct PointerEvent {
    int pointer = 0;      // the touch's id
    Vector2 position{0};  // pixels of the window from its lower left corner
    Vector2 start{0};     // where it went down
};

class PressTaker {
public:
    virtual ~PressTaker() = default;
    virtual void OnPointerDown(const PointerEvent& event) = 0;
    // Follows each down once, wherever the pointer is by then: when it goes up, is cancelled, or begins to drag
    // something else.
    virtual void OnPointerUp(const PointerEvent& event) = 0;
};

// The mouse came to lie over it, or left it. Fingers do neither.
class HoverTaker {
public:
    virtual ~HoverTaker() = default;
    virtual void OnHover(bool over) = 0;
};

// Down and up on the same taker, without a drag between them.
class ClickTaker {
public:
    virtual ~ClickTaker() = default;
    virtual void OnPointerClick(const PointerEvent& event) = 0;
};

// A drag begins when the pointer leaves the event system's threshold.
class DragTaker {
public:
    virtual ~DragTaker() = default;
    // It still moves after a drag: a press only stops it, and nobody else hears of it.
    virtual bool IsGliding() const { return false; }
    // The pointer went down: a drag may follow.
    virtual void OnDragPossible(const PointerEvent&) {}
    virtual void OnDragBegin(const PointerEvent& event) = 0;
    virtual void OnDrag(const PointerEvent& event) = 0;
    virtual void OnDragEnd(const PointerEvent& event) = 0;
};

class WheelTaker {
public:
    virtual ~WheelTaker() = default;
    virtual void OnWheel(float turned) = 0;  // up is positive
};

}  // namespace engine
