// RefusingShake: a button that is switched off shakes its head when it is clicked. It stands behind the button's listener.
#pragma once

#include "engine/ui/Pointer.h"
#include "game/ui/NodeOffset.h"

namespace game {

class RefusingShake final : public Component, public ClickTaker {
public:
    void OnPointerClick(const PointerEvent&) override { left = 1; }
    void OnUpdate() override;
    void OnDisable() override;

private:
    float left = 0;  // of the shake, from 1 to 0
    NodeOffset offset;
};

}  // namespace game
