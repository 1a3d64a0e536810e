// UiPanelAnimatorStateCallback: stands in the state that follows a panel's closing animation, and ends the panel.
#pragma once

#include "engine/animation/StateMachine.h"
#include "game/foundation/Namespace.h"
#include "game/ui/panels/UIPanelAnimatorHelper.h"

namespace game {

class UiPanelAnimatorStateCallback final : public StateBehaviour {
public:
    void OnStateEntered(StateMachine& machine, const AnimationState&, int) override {
        if (!animatorHelper) animatorHelper = machine.Get<UIPanelAnimatorHelper>();
        if (animatorHelper) animatorHelper->AnimationFinished();
    }

private:
    Ref<UIPanelAnimatorHelper> animatorHelper;
};

}  // namespace game
