// Slider: a value that is dragged along the width of its node.
#pragma once

#include "engine/ui/BoundCall.h"
#include "engine/ui/Listeners.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Rectangle.h"

namespace engine {

class Slider final : public Component, public PressTaker, public DragTaker {
public:
    float minimum = 0, maximum = 1;
    bool wholeNumbers = false;
    Ref<Rectangle> fill;    // its right anchor follows the value
    Ref<Rectangle> handle;  // both its anchors do
    std::vector<BoundCall> calls;
    Listeners<float> onChange;  // each change, also one by code
    FIELDS(minimum, maximum, wholeNumbers, fill, handle, calls, value)
    OPERATIONS(SetValue)

    float Value() const { return value; }
    void SetValue(float value);

    void OnEnable() override { Show(); }
    void OnPointerDown(const PointerEvent& event) override { Follow(event); }
    void OnPointerUp(const PointerEvent&) override {}
    void OnDragBegin(const PointerEvent&) override {}
    void OnDrag(const PointerEvent& event) override { Follow(event); }
    void OnDragEnd(const PointerEvent&) override {}

private:
    void Follow(const PointerEvent& event);
    void Show() const;

    float value = 0;
};

}  // namespace engine
