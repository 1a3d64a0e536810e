/*
 * Carries out the calls of a timeline on state machines and on the parents of nodes, starting from
 * the component's own node.
 */
#include "game/render/cutscene/TimelineEvents.h"

#include "game/render/cutscene/AnimatorParameterCache.h"

namespace game {

namespace {

void SetOnly(StateMachine& animator, const std::string& trigger) {
    // The reset has to come first; after SetTrigger it would clear the new trigger too.
    AnimatorParameterCache::ResetTriggers(animator);
    animator.SetTrigger(trigger);
}

}  // namespace

void TimelineEvents::SetTrigger(const std::string& name) {
    if (auto* animator = Get<StateMachine>()) SetOnly(*animator, name);
}

void TimelineEvents::SetTriggerForChildren(const std::string& name) {
    for (StateMachine* animator : node->GetAllBelow<StateMachine>(true)) SetOnly(*animator, name);
}

void TimelineEvents::SetTriggerForAllAnimators(const std::string& name) {
    for (StateMachine* animator : node->Root()->GetAllBelow<StateMachine>())
        if (AnimatorParameterCache::HasTrigger(*animator, name)) animator->SetTrigger(name);
}

void TimelineEvents::SetParentToTarget() {
    node->SetParent(target.Get());
}

void TimelineEvents::SetParentToRoot() {
    // The root cannot become its own parent.
    if (node->Root() != node) node->SetParent(node->Root());
}

void TimelineEvents::SetObjectToTarget() {
    // The fallback is stored, so later calls go on moving the same node.
    if (!childObject) childObject = node;
    childObject->SetParent(target.Get());
}

}  // namespace game
