// ScrollView: a window onto content that is larger. The content is dragged, glides on and stops at its ends; shorter
// content stays at the top.
//
// The content moves within its parent's rectangle: that is the view's own node, or one in between. Where the content has
// gaps, only a graphic on the view's node takes the drag.
#pragma once

#include "engine/core/Enum.h"
#include "engine/ui/Listeners.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Rectangle.h"

namespace engine {

ENGINE_ENUM(ScrollMovement, int32_t, Clamped, Elastic)

class ScrollView final : public Mask, public DragTaker, public WheelTaker {
public:
    Ref<Rectangle> content;
    bool horizontal = false, vertical = true;
    ScrollMovement movement = ScrollMovement::Elastic;
    Vector2 velocity{0};          // of the content, in its units a second
    Listeners<Vector2> onScroll;  // the position has changed; once a frame
    FIELDS(content, horizontal, vertical, movement)

    // From (0, 0), where the lower left end of the content is seen, to (1, 1).
    Vector2 Position() const;
    void SetPosition(Vector2 value);
    // Moves the content up or down until this part of it begins so far below the view's upper edge, if it reaches that far.
    void ScrollTo(const Rectangle& part, float below);
    void Stop() { velocity = Vector2(0); }
    // Moves the content by code, also while it is dragged or glides: for one that has grown above what is seen.
    void Shift(Vector2 way);

    bool Cuts() const override { return true; }  // also while it is disabled
    void OnEnable() override { known = Position(); }
    void OnLateUpdate() override;
    bool IsGliding() const override;
    void OnDragPossible(const PointerEvent&) override { Stop(); }
    void OnDragBegin(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnDragEnd(const PointerEvent&) override { dragged = false; }
    void OnWheel(float turned) override;

private:
    struct Span {  // along one axis of the view
        float viewMin, viewMax, min, max;
        float Room() const { return (max - min) - (viewMax - viewMin); }  // by which the content is larger
        float WayBack(int axis) const;                                    // to the nearest place that is no overshoot
    };
    Span SpanOf(int axis) const;
    const Rectangle* View() const;
    bool Moves(int axis) const { return axis == 0 ? horizontal : vertical; }
    void Move(int axis, float way);
    void Glide(int axis, float seconds, float& position);

    Vector2 known{0};  // the position that the listeners know
    bool dragged = false;
    Vector2 grip{0};       // from the pointer to the content, as if there were no ends
    Vector2 lastPlace{0};  // of the content, in the frame before
};

}  // namespace engine
