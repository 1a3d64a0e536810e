// AnimatorParameterCache: sets state machines back. It remembers the parameters of each controller, by kind.
//
//     AnimatorParameterCache::ResetTriggers(animator);  // nothing that was asked for before still happens
//     animator.SetTrigger("Jump");
#pragma once

#include <string_view>
#include <vector>

#include "engine/animation/StateMachine.h"
#include "game/foundation/Namespace.h"

namespace game {

template <class T>
struct AnimatorParameter {
    ParameterId id;
    T defaultValue;
};

// In the order in which the controller lists them.
struct AnimatorParameterSet {
    std::vector<AnimatorParameter<int>> intParams;
    std::vector<AnimatorParameter<float>> floatParams;
    std::vector<AnimatorParameter<bool>> boolParams;
    std::vector<ParameterId> triggers;

    explicit AnimatorParameterSet(const std::vector<AnimationController::Parameter>& parameters);
};

class AnimatorParameterCache {
public:
    // Holds until the next one is asked for.
    static const AnimatorParameterSet& GetParameterSet(const StateMachine& animator);
    static void ResetTriggers(StateMachine& animator);
    static void ResetToDefaults(StateMachine& animator);
    static bool HasTrigger(const StateMachine& animator, ParameterId trigger);
    static bool HasParameter(const StateMachine& animator, ParameterId parameter);  // of any kind
    // When controllers have changed.
    static void ClearCache();
    static size_t Count() { return ListAnimatorKeys.size(); }

    // Seconds; 0 when there is no such clip.
    static float GetClipLength(const StateMachine& animator, std::string_view clip) { return animator.ClipLength(clip); }
    static float GetCurrentStateLength(const StateMachine& animator, int layer) { return animator.CurrentState(layer).length; }

private:
    static inline std::vector<int> ListAnimatorKeys;                    // the controllers' ids, 0 for none
    static inline std::vector<AnimatorParameterSet> ListAnimatorDatas;  // in the same order
};

}  // namespace game
