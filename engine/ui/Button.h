// Button: calls its listeners when it is clicked.
#pragma once

#include "engine/ui/BoundCall.h"
#include "engine/ui/Listeners.h"
#include "engine/ui/Pointer.h"

namespace engine {

class Button final : public Component, public ClickTaker {
public:
    std::vector<BoundCall> calls;  // those from the template
    Listeners<> onClick;
    FIELDS(calls)

    void OnPointerClick(const PointerEvent& event) override;
};

}  // namespace engine
