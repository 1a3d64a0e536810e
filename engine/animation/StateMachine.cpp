/*
 * Runs the layers of a controller, each in one state with its own clock, and poses the nodes from
 * their clips. Advance moves the layers, with at most one transition in each, poses them in order
 * if one has changed, and makes the collected calls last. Parameters live in `values`, in the
 * order of the base controller's list; transitions test them and use up triggers. Until Begin
 * fills them, `values` and `layers` may be empty, which methods that only read must allow for.
 */
#include "engine/animation/StateMachine.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/scene/Node.h"

namespace engine {

void StateMachine::SetController(const std::shared_ptr<AnimationController>& value) {
    // Indices and the state addresses in `behaviours` refer to the base controller, so they can
    // stay when that is the same one.
    bool sameStates = controller && value && &controller->Base() == &value->Base();
    controller = value;
    if (sameStates) return;
    values.clear();
    layers.clear();
    behaviours.clear();
    AskForPose();
}

void StateMachine::OnDisable() {
    Animated::OnDisable();
    if (!IsEnabled()) return;  // only this component is switched off
    posed = false;
    AskForPose();
    for (Layer& layer : layers) layer.pose.Unbind();
    if (keepState) return;
    layers.clear();
    // Other values stay for the next start, but a trigger from before must not fire then.
    for (size_t i = 0; i < values.size(); i++)
        if (controller->Base().parameters[i].kind == ParameterKind::Trigger) values[i] = 0;
}

// ---------------------------------------------------------------------------------------------------- parameters

void StateMachine::SetValue(ParameterId id, ParameterKind kind, double value) {
    if (!controller) return;
    Begin();
    int index = controller->Base().IndexOf(id);
    if (index >= 0 && controller->Base().parameters[index].kind == kind) values[index] = value;
}

double StateMachine::ValueOf(ParameterId id, ParameterKind kind) const {
    if (!controller) return 0;
    const std::vector<AnimationController::Parameter>& parameters = controller->Base().parameters;
    int index = controller->Base().IndexOf(id);
    if (index < 0 || parameters[index].kind != kind) return 0;
    return values.empty() ? parameters[index].value : values[index];
}

bool StateMachine::Holds(const Transition& transition) const {
    using Test = AnimationController::Condition::Test;
    // Without conditions the result is true, so such a transition waits for its time alone.
    return std::ranges::all_of(transition.conditions, [this](const AnimationController::Condition& condition) {
        double value = values[condition.parameter];
        switch (condition.test) {
            case Test::Equal:
                return value == condition.value;
            case Test::Unequal:
                return value != condition.value;
            case Test::Less:
                return value < condition.value;
            case Test::AtMost:
                return value <= condition.value;
            case Test::Greater:
                return value > condition.value;
            case Test::AtLeast:
                return value >= condition.value;
        }
        return false;
    });
}

// ---------------------------------------------------------------------------------------------------- states

const StateMachine::State& StateMachine::StateOf(int layer) const {
    return controller->Base().layers[layer].states[layers.empty() ? 0 : layers[layer].state];
}

const std::shared_ptr<AnimationClip>& StateMachine::ClipOf(const State& state) const {
    static const std::shared_ptr<AnimationClip> none;
    // Looked up through the controller each time, so a clip exchanged in an override takes effect
    // at once.
    return state.clipIndex < 0 ? none : controller->Clips()[state.clipIndex].used;
}

double StateMachine::SpeedOf(const State& state) const {
    // Not below 0, so clocks don't run backwards: speed 2 with a parameter of 1.5 gives 3, with -1
    // it gives 0.
    return std::max(0.0, state.speed * (state.speedIndex < 0 || values.empty() ? 1 : values[state.speedIndex]));
}

AnimationState StateMachine::CurrentState(int layer) const {
    if (!controller || layer < 0 || layer >= static_cast<int>(controller->Base().layers.size())) return {};
    const State& state = StateOf(layer);
    const std::shared_ptr<AnimationClip>& clip = ClipOf(state);
    // Without a clip the state counts as finished, so a wait for its end is over at once.
    if (!clip || clip->length <= 0) return {.name = state.name, .normalizedTime = 1};
    double speed = SpeedOf(state);
    // A clip of 2 seconds at speed 2 has length 1, and a clock at 3 gives 1.5. At speed 0 the
    // plain length stands in.
    return {.name = state.name,
            .length = static_cast<float>(clip->length / (speed > 0 ? speed : 1)),
            .normalizedTime = layers.empty() ? 0 : static_cast<float>(layers[layer].time / clip->length)};
}

bool StateMachine::IsInTransition(int layer) const {
    return layer >= 0 && layer < static_cast<int>(layers.size()) && layers[layer].blended < layers[layer].blend;
}

bool StateMachine::Play(std::string_view name, int layer, float normalizedTime) {
    if (!controller || layer < 0 || layer >= static_cast<int>(controller->Base().layers.size())) return false;
    const std::vector<State>& states = controller->Base().layers[layer].states;
    auto found = std::ranges::find(states, name, &State::name);
    if (found == states.end()) return false;
    Begin();
    const std::shared_ptr<AnimationClip>& clip = ClipOf(*found);
    Enter(layer, static_cast<int>(found - states.begin()), clip ? normalizedTime * clip->length : 0, 0);
    AskForPose();
    return true;
}

void StateMachine::Begin() {
    const AnimationController& base = controller->Base();
    // Filled apart from the layers, since OnDisable may drop those and keep the values. They come
    // first because Enter may tell a behaviour the state's length, which can depend on a speed
    // parameter.
    if (values.empty())
        for (const AnimationController::Parameter& parameter : base.parameters) values.push_back(parameter.value);
    if (!layers.empty()) return;
    layers.resize(base.layers.size());
    for (size_t i = 0; i < layers.size(); i++) Enter(static_cast<int>(i), 0, 0, 0);
}

void StateMachine::Enter(int index, int state, double time, float blend) {
    Layer& layer = layers[index];
    layer.state = state;
    layer.time = time;
    // An event at the entry time itself is still to be called.
    layer.calledUntil = AnimationClip::JustBefore(time);
    layer.blend = posed ? blend : 0;  // there is no picture yet to blend from
    layer.blended = 0;
    layer.awaitsPose = true;
    if (!StateOf(index).behaviour.empty()) TellBehaviour(index);
}

void StateMachine::TellBehaviour(int layer) {
    const State& state = StateOf(layer);
    auto known = std::ranges::find(behaviours, &state, &std::pair<const State*, std::shared_ptr<StateBehaviour>>::first);
    // A failed Make is kept as an empty entry, so its error is logged once and not at each entry
    // into the state.
    if (known == behaviours.end()) known = behaviours.insert(known, {&state, StateBehaviour::Make(state.behaviour)});
    if (!known->second) return;
    // The state is captured as it is on entry, since the layer may have moved on when the call is
    // made. Its name is only a view, so `nameOwner` keeps the controller alive for it.
    calls.push_back([machine = Ref<StateMachine>(this), behaviour = known->second, entered = CurrentState(layer), layer,
                     nameOwner = controller] {
        if (!machine) return;
        try {
            behaviour->OnStateEntered(*machine, entered, layer);
        } catch (...) {
            Log::CurrentException(fmt::format("state {} of {}", entered.name, machine->node->Path()));
        }
    });
}

// ---------------------------------------------------------------------------------------------------- time

void StateMachine::Advance(float seconds) {
    if (!controller) return;
    Begin();
    bool moved = false;
    for (size_t i = 0; i < layers.size(); i++)
        if (Advance(static_cast<int>(i), seconds)) moved = true;
    if (moved) {
        // When one layer moved, all write: later layers lie over earlier ones and would be covered
        // on shared nodes if they were left out.
        for (size_t i = 0; i < layers.size(); i++) Pose(layers[i], StateOf(static_cast<int>(i)));
        posed = true;
    }
    // Last, because a call may change the controller or the layers that the loops above go
    // through.
    MakeCalls();
}

// Gives whether the layer's pose may have changed.
bool StateMachine::Advance(int index, float seconds) {
    Layer& layer = layers[index];
    if (const Transition* transition = FindTransition(index, seconds)) {
        const State& left = StateOf(index);
        const std::shared_ptr<AnimationClip>& clip = ClipOf(left);
        // The old state runs up to where the transition is due, and the new one gets the rest.
        // With `after` 0.9 on a clip of 2 seconds that is 1.8: from 1.7, a step of 0.3 at speed 1
        // gives 0.1 to the old state and 0.2 to the new.
        double end = clip ? transition->after * static_cast<double>(clip->length) : 0;
        if (end > layer.time) {
            // The speed isn't 0 here: `end` lies ahead only if this step could reach it.
            seconds -= static_cast<float>((end - layer.time) / SpeedOf(left));
            GoTo(layer, left, end);
        }
        // Nobody else would write where it ends.
        const State& next = controller->Base().layers[index].states[transition->target];
        if (clip && !ClipOf(next) && layer.pose.Clip() == clip)
            layer.pose.Write(clip->Wrap(layer.time, left.loop || clip->loop), 1, calls);
        for (const AnimationController::Condition& condition : transition->conditions)
            if (controller->Base().parameters[condition.parameter].kind == ParameterKind::Trigger)
                values[condition.parameter] = 0;
        Enter(index, transition->target, 0, transition->blend);
    }

    const State& state = StateOf(index);
    const std::shared_ptr<AnimationClip>& clip = ClipOf(state);
    double way = std::max(0.0f, seconds) * SpeedOf(state);
    // Read before the time is added, so that the step that completes a blend is still posed, with
    // a share of 1.
    bool blends = layer.blended < layer.blend;
    bool moves = clip && way > 0 && (state.loop || clip->loop || layer.time < clip->length);
    GoTo(layer, state, layer.time + way);
    layer.blended += seconds;
    return layer.awaitsPose || blends || moves || (clip && layer.pose.Clip() != clip);
}

const StateMachine::Transition* StateMachine::FindTransition(int index, float seconds) const {
    const State& state = StateOf(index);
    const std::shared_ptr<AnimationClip>& clip = ClipOf(state);
    double length = clip ? clip->length : 0;
    double reached = layers[index].time + seconds * SpeedOf(state);
    auto isOpen = [&](const Transition& transition) {
        // `after` counts in clip lengths on a clock that isn't wrapped, so in a loop it stays
        // reached after the first time. Without a clip the length is 0 and it holds nothing back.
        return transition.target >= 0 && transition.after * length <= reached && Holds(transition);
    };
    // The state's own transitions go before those of the layer, and the first open one in the list
    // wins.
    for (const Transition& transition : state.transitions)
        if (isOpen(transition)) return &transition;
    for (const Transition& transition : controller->Base().layers[index].transitions) {
        // Without a trigger to use up it would enter the same state again in each frame.
        bool isCircle = transition.target == layers[index].state && !transition.usesTrigger;
        if (!isCircle && isOpen(transition)) return &transition;
    }
    return nullptr;
}

void StateMachine::GoTo(Layer& layer, const State& state, double time) {
    layer.time = time;
    const std::shared_ptr<AnimationClip>& clip = ClipOf(state);
    if (clip) clip->Pass(layer.calledUntil, time, state.loop || clip->loop, node, calls);
    layer.calledUntil = time;
}

void StateMachine::Pose(Layer& layer, const State& state) {
    const std::shared_ptr<AnimationClip>& clip = ClipOf(state);
    if (clip) {
        // A state just entered binds again even with the same clip, so that Remember takes the
        // nodes as they are now for the blend.
        if (layer.awaitsPose || layer.pose.Clip() != clip) {
            layer.pose.Bind(clip, *node);
            layer.pose.Remember();
        }
        // 0.1 of 0.25 seconds gives 0.4; a blend of 0 gives 1 without a division.
        float share = layer.blended < layer.blend ? layer.blended / layer.blend : 1;
        layer.pose.Write(clip->Wrap(layer.time, state.loop || clip->loop), share, calls);
    }
    layer.awaitsPose = false;
}

}  // namespace engine
