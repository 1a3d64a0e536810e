/*
 * Keeps a list of listeners for each event id and calls them from newest to oldest. It stores
 * plain pointers and owns none of them.
 */
#include "game/sdk/pelo/ClientEventDispatcher.h"

#include <algorithm>
#include <ranges>

#include "engine/core/Log.h"

namespace game {

namespace {

std::string TextOf(IClientEventListener* listener) {
    auto* component = dynamic_cast<Component*>(listener);
    return component ? fmt::format("{} ({})", component->node->Name(), component->Type().FullName()) : "no component";
}

}  // namespace

void ClientEventDispatcher::AddListener(ClientEventId id, IClientEventListener* listener) {
    auto& list = listeners[id];
    if (std::ranges::find(list, listener) == list.end())
        list.push_back(listener);
    else
        engine::Log::Info("The listener({0}) has been registered for Client Event({1}).", TextOf(listener), NameOf(id));
}

void ClientEventDispatcher::RemoveListener(ClientEventId id, IClientEventListener* listener) {
    std::erase(listeners[id], listener);
}

void ClientEventDispatcher::DispatchEvent(ClientEventId id, const JsonList& args) {
    const auto& current = listeners[id];
    // The loop runs over a copy, while the reference shows the list as it is now. With A, B, C
    // registered, C is called first; if it removes B, only A follows. One added meanwhile waits
    // for the next dispatch.
    const auto called = current;
    for (IClientEventListener* listener : called | std::views::reverse)
        if (std::ranges::find(current, listener) != current.end()) listener->OnClientEventHandler(id, args);
}

}  // namespace game
