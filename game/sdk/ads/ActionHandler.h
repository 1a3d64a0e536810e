// ActionHandler: keeps a callback until its answer comes, so that a second answer finds none.
//
//     ActionHandler<int> handler([](int coins) { Pay(coins); });
//     handler.Invoke(5, true);  // pays
//     handler.Invoke(5, true);  // does nothing
#pragma once

#include <functional>
#include <utility>

namespace game {

template <class... Value>
class ActionHandler {
public:
    explicit ActionHandler(std::function<void(Value...)> complete) : Complete(std::move(complete)) {}

    std::function<void(Value...)> Complete;

    // `clear` lets go of the callback before it runs: what it sets in motion may answer at once, or set the next one.
    void Invoke(Value... value, bool clear) {
        const auto complete = clear ? std::exchange(Complete, nullptr) : Complete;
        if (complete) complete(value...);
    }
    void Clear() { Complete = nullptr; }
};

}  // namespace game
