/*
 * Starts the opening animation, and for closing lets a timeline or the animator run and reports
 * the end to the panel above. PlayCloseAnimation sets closes when the panel has to wait;
 * AnimationFinished clears it and makes the report.
 */
#include "game/ui/panels/UIPanelAnimatorHelper.h"

#include "game/app/MainBase.h"
#include "game/ui/panels/GUIPanelBase.h"

namespace game {

void UIPanelAnimatorHelper::OnStart() {
    // Has no effect if SetCustomInt was called earlier.
    SetCustomInt(panelAnimation);
    if (animator) animator->keepState = true;
}

void UIPanelAnimatorHelper::SetCustomInt(int value) {
    if (panelAnimationSet) return;
    panelAnimationSet = true;
    if (animator) animator->SetInt(parameterName, value);
}

bool UIPanelAnimatorHelper::PlayCloseAnimation() {
    if (!IsActiveAndEnabled()) return false;
    if (TimelineClip) {
        timelineRemaining = static_cast<float>(TimelineClip->Duration());
        closes = timelineRemaining > 0;
        if (closes) TimelineClip->Play();
        return closes;
    }
    int value = ChooseCloseAnimation();
    if (animator) {
        animator->SetInt(closeParameterName, value);
        animator->SetTrigger("CloseTrigger");
    }
    // Value 0 still fires the trigger, but the panel doesn't wait.
    closes = value != 0 && animator;
    return closes;
}

int UIPanelAnimatorHelper::ChooseCloseAnimation() const {
    if (closeAnimations.empty()) return 0;
    auto last = static_cast<int>(closeAnimations.size()) - 1;
    return closeAnimations.at(randCloseAnimation ? MainBase::RandomGenerator.Range(0, last) : closePanelAnimation);
}

void UIPanelAnimatorHelper::OnUpdate() {
    if (timelineRemaining <= 0) return;
    timelineRemaining -= MainBase::unscaledDeltaTime;
    if (timelineRemaining <= 0) AnimationFinished();
}

// A clip and the state behind it may both report the end.
void UIPanelAnimatorHelper::AnimationFinished() {
    if (!closes) return;
    // Cleared first: if the panel hides this node in answer, OnDisable comes here again and must
    // find nothing to report.
    closes = false;
    if (auto* panel = node->GetAbove<GUIPanelBase>(true)) panel->AnimatorEventCall();
}

}  // namespace game
