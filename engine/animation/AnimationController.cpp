/*
 * Resolves the names and condition texts of a state machine into indices and parsed tests. OnRead
 * hashes the parameters first, because speed factors and conditions find theirs by hash. It then
 * goes through the layers, collects each clip once and prepares the transitions of the states and
 * of the layer. A name that leads nowhere is logged and leaves its index at -1, while the rest is
 * still prepared.
 */
#include "engine/animation/AnimationController.h"

#include <algorithm>
#include <charconv>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/core/Text.h"

namespace engine {

void AnimationController::OnRead() {
    for (Parameter& parameter : parameters) {
        parameter.hash = ParameterId(parameter.name).hash;
        // IndexOf gives the first match, so a later parameter with an equal hash can't be reached,
        // not even by its own name.
        if (IndexOf(parameter.hash) != &parameter - parameters.data())
            Log::Error("{}: {} has the same name or hash as another parameter", Path(), parameter.name);
    }
    for (Layer& layer : layers) {
        // Gives every layer a state to begin with, even one that was written without any.
        if (layer.states.empty()) layer.states.emplace_back();
        for (State& state : layer.states) Prepare(state, layer);
        for (Transition& transition : layer.transitions) Prepare(transition, layer);
    }
}

void AnimationController::Prepare(State& state, const Layer& layer) {
    if (state.clip) {
        // States with the same clip share one pair, so a change of its `used` clip reaches them
        // all. The index is taken before push_back, when the end of the list is the place the new
        // pair will get.
        auto found = std::ranges::find(clips, state.clip, &ClipPair::original);
        state.clipIndex = static_cast<int>(found - clips.begin());
        if (found == clips.end()) clips.push_back({state.clip, state.clip});
    }
    if (!state.speedParameter.empty()) {
        state.speedIndex = IndexOf(state.speedParameter);
        if (state.speedIndex < 0) Log::Error("{}: there is no parameter {}", Path(), state.speedParameter);
    }
    for (Transition& transition : state.transitions) Prepare(transition, layer);
}

void AnimationController::Prepare(Transition& transition, const Layer& layer) {
    try {
        // Empty parts are dropped, so an empty text gives no conditions.
        for (std::string_view text : Split(transition.when, ','))
            if (!Trim(text).empty()) transition.conditions.push_back(ParseCondition(Trim(text)));
        transition.usesTrigger = std::ranges::any_of(transition.conditions, [this](const Condition& condition) {
            return parameters[condition.parameter].kind == ParameterKind::Trigger;
        });
        if (transition.after < 0) transition.after = transition.conditions.empty() ? 1 : 0;
        auto found = std::ranges::find(layer.states, transition.to, &State::name);
        if (found == layer.states.end()) throw std::runtime_error("there is no such state");
        // Set last, so a transition that failed above keeps target -1.
        transition.target = static_cast<int>(found - layer.states.begin());
    } catch (const std::exception& exception) {
        Log::Error("{}: transition to {}: {}", Path(), transition.to, exception.what());
    }
}

AnimationController::Condition AnimationController::ParseCondition(std::string_view text) const {
    using Test = Condition::Test;
    // Signs of two characters come first. Otherwise "Speed <= 1" would be split at "=" and leave
    // "Speed <" as the name.
    constexpr std::pair<std::string_view, Test> signs[] = {{"!=", Test::Unequal}, {"<=", Test::AtMost}, {">=", Test::AtLeast},
                                                           {"=", Test::Equal},    {"<", Test::Less},    {">", Test::Greater}};
    // A bare name tests for unequal to 0 and a leading "!" for equal to 0; `value` stays 0 in both
    // cases.
    Condition condition{.test = Test::Unequal};
    std::string_view parameter = text;
    // Needs a text that isn't empty, which the caller ensures.
    if (text[0] == '!') {
        condition.test = Test::Equal;
        parameter = text.substr(1);
    } else {
        for (auto [sign, test] : signs) {
            size_t at = text.find(sign);
            if (at == std::string_view::npos) continue;
            std::string_view number = Trim(text.substr(at + sign.size()));
            auto [end, error] = std::from_chars(number.data(), number.data() + number.size(), condition.value);
            // The number must reach to the end of the text: "GoalType = 2" passes, "GoalType = 2x"
            // is refused.
            if (number.empty() || end != number.data() + number.size())
                throw std::runtime_error(fmt::format("\"{}\" ends in no number", text));
            condition.test = test;
            parameter = Trim(text.substr(0, at));
            break;
        }
    }
    condition.parameter = IndexOf(parameter);
    if (condition.parameter < 0) throw std::runtime_error(fmt::format("there is no parameter {}", parameter));
    // Floats are kept as such, and 0.1 is another number as a double.
    if (parameters[condition.parameter].kind == ParameterKind::Float) condition.value = static_cast<float>(condition.value);
    return condition;
}

// Compares hashes alone, so a name and its number find the same parameter.
int AnimationController::IndexOf(ParameterId id) const {
    for (size_t i = 0; i < parameters.size(); i++)
        if (parameters[i].hash == id.hash) return static_cast<int>(i);
    return -1;
}

float AnimationController::ClipLength(std::string_view clipName) const {
    // Either name of a pair fits, and the first pair that fits decides.
    for (const ClipPair& pair : clips)
        if (pair.original->name == clipName || pair.used->name == clipName) return pair.used->length;
    return 0;
}

}  // namespace engine
