// UIPanelAnimatorHelper: plays how a panel opens and closes, and tells the panel when it is gone.
//
// The animator has two integers that choose the animations, and the trigger "CloseTrigger". A closing one ends with a call of
// AnimationFinished, or in a state with the behaviour UiPanelAnimatorStateCallback. It must run in a frozen game.
#pragma once

#include <string>
#include <vector>

#include "engine/animation/Director.h"
#include "engine/animation/StateMachine.h"
#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class UIPanelAnimatorHelper final : public Component {
public:
    Ref<StateMachine> animator;
    Ref<Director> TimelineClip;  // the closing animation instead of the animator's, if there is one
    std::string parameterName = "PanelAnimation";
    int panelAnimation = 0;  // value of that parameter
    std::string closeParameterName = "CloseAnimation";
    std::vector<int> closeAnimations;  // values of that parameter; 0 is no animation
    int closePanelAnimation = 0;       // the one that is used, as index
    bool randCloseAnimation = false;   // any of them instead
    FIELDS(animator, TimelineClip, parameterName, panelAnimation, closeParameterName, closeAnimations, closePanelAnimation,
           randCloseAnimation)
    OPERATIONS(AnimationFinished)

    // Another opening animation. Only the first call before the first frame counts.
    void SetCustomInt(int value);

    // False when there is nothing to wait for: no animation, or nobody could see it.
    bool PlayCloseAnimation();
    void AnimationFinished();

    void OnStart() override;
    void OnUpdate() override;
    // Hidden, nothing reaches its end.
    void OnDisable() override { AnimationFinished(); }

private:
    int ChooseCloseAnimation() const;

    bool panelAnimationSet = false;
    bool closes = false;          // and the panel waits for the end
    float timelineRemaining = 0;  // seconds of real time; 0 while it doesn't play
};

}  // namespace game
