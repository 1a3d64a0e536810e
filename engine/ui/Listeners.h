// Listeners: those who want to hear of an event of a widget.
#pragma once

#include <functional>
#include <utility>
#include <vector>

#include "engine/core/Log.h"

namespace engine {

template <class... Values>
class Listeners {
public:
    using Listener = std::function<void(Values...)>;

    void Add(Listener listener) { all.push_back(std::move(listener)); }
    void Clear() { all.clear(); }

    // One that throws is logged, and the others are called.
    void Call(Values... values) const {
        std::vector<Listener> called = all;  // they may add, clear, or end the widget
        for (const Listener& listener : called) {
            try {
                listener(values...);
            } catch (...) {
                Log::CurrentException("a listener of the user interface");
            }
        }
    }

private:
    std::vector<Listener> all;
};

}  // namespace engine
