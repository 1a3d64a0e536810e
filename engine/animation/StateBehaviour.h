// StateBehaviour: code that a state of a controller carries. Each machine has its own one for each such state.
#pragma once

#include <memory>
#include <string_view>

namespace engine {

class StateMachine;

// What a layer of a state machine does.
struct AnimationState {
    std::string_view name;
    float length = 0;          // seconds, at the present speed; 0 without a clip
    float normalizedTime = 0;  // 1 after one length; goes on, also when the clip doesn't loop
};

class StateBehaviour {
public:
    virtual ~StateBehaviour() = default;
    virtual void OnStateEntered(StateMachine& machine, const AnimationState& state, int layer) = 0;

    // Makes a class known to controllers.
    template <class T>
    static void Register(std::string_view name) {
        Register(name, []() -> std::shared_ptr<StateBehaviour> { return std::make_shared<T>(); });
    }
    // None when there is no such class.
    static std::shared_ptr<StateBehaviour> Make(std::string_view name);

private:
    static void Register(std::string_view name, std::shared_ptr<StateBehaviour> (*make)());
};

}  // namespace engine
