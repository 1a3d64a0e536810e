// AnimationController: the states of a state machine, what leads from one to the next, and the parameters that decide.
// Many machines share one.
//
//     { "type": "AnimationController",
//       "parameters": [ { "name": "Jump" }, { "name": "JumpType", "kind": "Int", "value": 1 } ],
//       "layers": [ {
//         "states": [
//           { "name": "Run", "clip": "Models/runner.glb#Run", "loop": true },
//           { "name": "Jump", "clip": "Models/runner.glb#Jump", "transitions": [ { "to": "Run" } ] } ],
//         "transitions": [ { "to": "Jump", "when": "Jump, JumpType = 1", "blend": 0.05 } ] } ] }
#pragma once

#include <concepts>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/AnimationClip.h"

namespace engine {

// Names a parameter, of any controller: by its name, or by the number that stands for the name.
struct ParameterId {
    int hash;

    constexpr ParameterId(int hash) : hash(hash) {}
    template <std::convertible_to<std::string_view> Name>
    constexpr ParameterId(const Name& name) : hash(HashOf(name)) {}

    static constexpr int HashOf(std::string_view name) {
        uint32_t hash = 2166136261;
        for (char letter : name) hash = (hash ^ static_cast<uint8_t>(letter)) * 16777619;
        return static_cast<int>(hash);
    }
};

ENGINE_ENUM(ParameterKind, uint8_t, Trigger, Bool, Int, Float)

class AnimationController : public Asset {
public:
    struct Parameter {
        std::string name;
        ParameterKind kind = ParameterKind::Trigger;
        double value = 0;  // at first
        FIELDS(name, kind, value)

        int hash = 0;
    };

    struct Condition {
        enum class Test : uint8_t { Equal, Unequal, Less, AtMost, Greater, AtLeast } test;
        int parameter = -1;  // index
        double value = 0;
    };

    struct Transition {
        std::string to;
        // All must hold, parted by commas: "Jump" (the trigger or flag is set), "!OnGround", "GoalType = 2", "Speed >= 0.5".
        std::string when;
        float after = -1;    // normalised time that the state must have reached; if not given, 0 with "when" and 1 without
        float blend = 0.1f;  // seconds, from the picture of that moment
        FIELDS(to, when, after, blend)

        std::vector<Condition> conditions;
        int target = -1;  // index of the state
        bool usesTrigger = false;
    };

    struct State {
        std::string name;
        std::shared_ptr<AnimationClip> clip;  // may be none
        bool loop = false;                    // also when the clip itself doesn't
        float speed = 1;
        std::string speedParameter;  // a float that the speed is multiplied with
        std::string behaviour;       // name of a StateBehaviour
        std::vector<Transition> transitions;
        FIELDS(name, clip, loop, speed, speedParameter, behaviour, transitions)

        int clipIndex = -1, speedIndex = -1;
    };

    struct Layer {
        std::string name;
        std::vector<State> states;            // begins with the first
        std::vector<Transition> transitions;  // from any state, tried after its own
        FIELDS(name, states, transitions)
    };

    std::vector<Parameter> parameters;
    std::vector<Layer> layers;  // a later one writes over those before it
    FIELDS(parameters, layers)

    std::string KindName() const override { return "AnimationController"; }
    // Makes the layers ready for use. Call it for controllers that are made by code.
    void OnRead() override;

    // The controller that holds the states and parameters: this one, or the one that this one lies over.
    virtual const AnimationController& Base() const { return *this; }

    // A clip of the states and the one that is played in its place, by default the same.
    struct ClipPair {
        std::shared_ptr<AnimationClip> original, used;
        FIELDS(original, used)
    };
    // Each clip once, in the order of the states.
    const std::vector<ClipPair>& Clips() const { return clips; }
    // The length in seconds of the first clip of that name; 0 when there is none. A replaced clip answers with the one
    // that is played.
    float ClipLength(std::string_view clipName) const;

    // -1 when there is no such parameter.
    int IndexOf(ParameterId id) const;

protected:
    std::vector<ClipPair> clips;

private:
    void Prepare(State& state, const Layer& layer);
    void Prepare(Transition& transition, const Layer& layer);
    Condition ParseCondition(std::string_view text) const;
};

}  // namespace engine
