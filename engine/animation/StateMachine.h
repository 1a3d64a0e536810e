// StateMachine: plays the clips of a controller's states on the nodes below its own, as its parameters tell.
//
//     machine->SetTrigger("Jump");
//     machine->CurrentState().length;  // still that of the old state: only advancing leads to another
//
// Switched off, it keeps state, parameters and pose, and goes on from there. When its node is switched off and on, it
// starts anew: at the first state, with no trigger set, with nodes looked up again. Flags and numbers stay.
#pragma once

#include <memory>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/animation/Animated.h"
#include "engine/animation/AnimationController.h"
#include "engine/animation/ClipPose.h"
#include "engine/animation/StateBehaviour.h"

namespace engine {

class StateMachine final : public Animated {
public:
    StateMachine() { AskForPose(); }

    bool keepState = false;  // also while its node is off
    FIELDS_OF(Animated, keepState, controller)

    // Another one starts with its first states and the values of its parameters. A layer over the present one, or the
    // one below, keeps all that.
    void SetController(const std::shared_ptr<AnimationController>& value);
    const std::shared_ptr<AnimationController>& Controller() const { return controller; }

    // A parameter that the controller lacks, or has as another kind, is ignored and reads as 0.
    void SetTrigger(ParameterId id) { SetValue(id, ParameterKind::Trigger, 1); }  // stays set until a transition uses it
    void ResetTrigger(ParameterId id) { SetValue(id, ParameterKind::Trigger, 0); }
    void SetBool(ParameterId id, bool value) { SetValue(id, ParameterKind::Bool, value); }
    void SetInt(ParameterId id, int value) { SetValue(id, ParameterKind::Int, value); }
    void SetFloat(ParameterId id, float value) { SetValue(id, ParameterKind::Float, value); }
    bool GetBool(ParameterId id) const { return ValueOf(id, ParameterKind::Bool) != 0; }
    int GetInt(ParameterId id) const { return static_cast<int>(ValueOf(id, ParameterKind::Int)); }
    float GetFloat(ParameterId id) const { return static_cast<float>(ValueOf(id, ParameterKind::Float)); }

    AnimationState CurrentState(int layer = 0) const;
    // Whether the picture still blends into that state.
    bool IsInTransition(int layer = 0) const;
    // At once, without a blend; the nodes follow in this frame. False when there is no such state.
    bool Play(std::string_view state, int layer = 0, float normalizedTime = 0);
    // Also by hand. Takes at most one transition a layer, then poses the nodes.
    void Advance(float seconds) override;
    // As AnimationController::ClipLength.
    float ClipLength(std::string_view clip) const { return controller ? controller->ClipLength(clip) : 0; }

    void OnDisable() override;

private:
    using State = AnimationController::State;
    using Transition = AnimationController::Transition;

    struct Layer {
        int state = 0;
        double time = 0;         // seconds into the state's clip
        double calledUntil = 0;  // events up to this time have been called
        float blend = 0;         // seconds that the change to this state takes
        float blended = 0;       // of them have passed
        bool awaitsPose = true;  // the state is new
        ClipPose pose;
    };

    void SetValue(ParameterId id, ParameterKind kind, double value);
    double ValueOf(ParameterId id, ParameterKind kind) const;
    void Begin();
    void Enter(int layer, int state, double time, float blend);
    void TellBehaviour(int layer);
    bool Advance(int layer, float seconds);
    const Transition* FindTransition(int layer, float seconds) const;
    bool Holds(const Transition& transition) const;
    void GoTo(Layer& layer, const State& state, double time);
    void Pose(Layer& layer, const State& state);

    const State& StateOf(int layer) const;
    const std::shared_ptr<AnimationClip>& ClipOf(const State& state) const;
    double SpeedOf(const State& state) const;

    std::shared_ptr<AnimationController> controller;
    std::vector<double> values;  // by parameter
    std::vector<Layer> layers;   // empty until the first states are entered
    std::vector<std::pair<const State*, std::shared_ptr<StateBehaviour>>> behaviours;
    bool posed = false;
};

}  // namespace engine
