// SdkEvent: who wants to hear of something. Listeners may come and go from any thread, also while others are called.
#pragma once

#include <functional>
#include <memory>
#include <mutex>
#include <utility>
#include <vector>

namespace game {

template <class... Values>
class SdkEvent {
public:
    using Listener = std::function<void(Values...)>;

    // The result is for Unsubscribe.
    int Subscribe(Listener listener) {
        const std::lock_guard guard(lock);
        auto changed = std::make_shared<List>(*listeners);
        changed->emplace_back(++lastId, std::move(listener));
        listeners = std::move(changed);
        return lastId;
    }
    void Unsubscribe(int id) {
        const std::lock_guard guard(lock);
        auto changed = std::make_shared<List>(*listeners);
        std::erase_if(*changed, [id](const auto& entry) { return entry.first == id; });
        listeners = std::move(changed);
    }
    void Invoke(Values... values) const {
        for (const auto& [id, listener] : *Current()) listener(values...);
    }

private:
    using List = std::vector<std::pair<int, Listener>>;

    std::shared_ptr<const List> Current() const {
        const std::lock_guard guard(lock);
        return listeners;
    }

    mutable std::mutex lock;
    std::shared_ptr<const List> listeners = std::make_shared<List>();  // replaced by each change
    int lastId = 0;
};

}  // namespace game
