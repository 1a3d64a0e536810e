/*
 * Sorts a controller's parameters by kind once and answers later questions from that. The other
 * methods go through GetParameterSet, which fills two static lists on demand: a key and its set
 * share one index, so the lists must grow and empty together. They have no lock.
 */
#include "game/render/cutscene/AnimatorParameterCache.h"

#include <algorithm>

namespace game {

AnimatorParameterSet::AnimatorParameterSet(const std::vector<AnimationController::Parameter>& parameters) {
    for (const AnimationController::Parameter& parameter : parameters) {
        const ParameterId id = parameter.name;
        switch (parameter.kind) {
            // A trigger keeps only its id, as it has no default to go back to.
            case ParameterKind::Trigger:
                triggers.push_back(id);
                break;
            case ParameterKind::Bool:
                boolParams.push_back({id, parameter.value != 0});
                break;
            case ParameterKind::Int:
                intParams.push_back({id, static_cast<int>(parameter.value)});
                break;
            case ParameterKind::Float:
                floatParams.push_back({id, static_cast<float>(parameter.value)});
        }
    }
}

const AnimatorParameterSet& AnimatorParameterCache::GetParameterSet(const StateMachine& animator) {
    constexpr size_t Most = 40;

    const AnimationController* controller = animator.Controller().get();
    // State machines with the same controller share a set, and those without one share the empty
    // set under 0. A controller whose parameters change under the same id keeps its old set until
    // ClearCache.
    const int key = controller ? controller->Id() : 0;
    auto found = std::ranges::find(ListAnimatorKeys, key);
    if (found != ListAnimatorKeys.end()) return ListAnimatorDatas[static_cast<size_t>(found - ListAnimatorKeys.begin())];

    // Looks before adding, so the lists hold up to 41 sets; the next new controller empties them
    // and starts again at one. This, or growth of the list, ends references given out earlier.
    if (ListAnimatorKeys.size() > Most) ClearCache();
    ListAnimatorKeys.push_back(key);
    return ListAnimatorDatas.emplace_back(controller ? controller->Base().parameters
                                                     : std::vector<AnimationController::Parameter>());
}

void AnimatorParameterCache::ClearCache() {
    ListAnimatorKeys.clear();
    ListAnimatorDatas.clear();
}

void AnimatorParameterCache::ResetTriggers(StateMachine& animator) {
    for (ParameterId trigger : GetParameterSet(animator).triggers) animator.ResetTrigger(trigger);
}

void AnimatorParameterCache::ResetToDefaults(StateMachine& animator) {
    const AnimatorParameterSet& set = GetParameterSet(animator);
    for (const auto& parameter : set.intParams) animator.SetInt(parameter.id, parameter.defaultValue);
    for (const auto& parameter : set.floatParams) animator.SetFloat(parameter.id, parameter.defaultValue);
    for (const auto& parameter : set.boolParams) animator.SetBool(parameter.id, parameter.defaultValue);
    // Looks the same controller up again, which finds the set just used and leaves the lists
    // alone.
    ResetTriggers(animator);
}

bool AnimatorParameterCache::HasTrigger(const StateMachine& animator, ParameterId trigger) {
    const std::vector<ParameterId>& triggers = GetParameterSet(animator).triggers;
    return std::ranges::find(triggers, trigger.hash, &ParameterId::hash) != triggers.end();
}

bool AnimatorParameterCache::HasParameter(const StateMachine& animator, ParameterId parameter) {
    const AnimatorParameterSet& set = GetParameterSet(animator);
    auto has = [&](const auto& list) {
        return std::ranges::any_of(list, [&](const auto& entry) { return entry.id.hash == parameter.hash; });
    };
    // The set stays valid through HasTrigger, which asks for the same controller.
    return has(set.intParams) || has(set.floatParams) || has(set.boolParams) || HasTrigger(animator, parameter);
}

}  // namespace game
