// Toggle: a switch that changes with each click.
#pragma once

#include "engine/ui/BoundCall.h"
#include "engine/ui/Listeners.h"
#include "engine/ui/Pointer.h"

namespace engine {

class Toggle final : public Component, public ClickTaker {
public:
    Ref<Node> mark;  // active while it is on
    std::vector<BoundCall> calls;
    Listeners<bool> onChange;  // each change, also one by code
    FIELDS(mark, calls, on)
    OPERATIONS(SetOn)

    bool IsOn() const { return on; }
    void SetOn(bool value);

    void OnEnable() override;
    void OnPointerClick(const PointerEvent&) override { SetOn(!on); }

private:
    bool on = false;
};

}  // namespace engine
