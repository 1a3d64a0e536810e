/*
 * Keeps calls by operation name until the frame asks for them. Delayed calls wait in a list
 * without a lock, messages from any thread in another under a mutex. Both end in CallByName, which
 * logs a failure instead of passing it on, so that the rest still run.
 */
#include "engine/scene/Calls.h"

#include <algorithm>
#include <mutex>
#include <string>
#include <vector>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"

namespace engine {

namespace {

struct DelayedCall {
    Ref<Component> component;
    std::string operation;
    double due;
    int64_t frame;  // in which it was asked for
};
std::vector<DelayedCall> delayed;

struct Message {
    std::string node, operation, text;
};
std::mutex messageLock;
std::vector<Message> messages;

}  // namespace

void CallAfter(Component* component, std::string_view operation, float seconds) {
    delayed.push_back({component, std::string(operation), Time::Now() + seconds, Time::FrameCount()});
}

void CancelCalls(Component* component, std::string_view operation) {
    std::erase_if(delayed, [&](const DelayedCall& call) { return call.component == component && call.operation == operation; });
}

void CallByName(Component* component, std::string_view operation, const CallArguments& arguments) {
    if (!component) return Log::Error("there is no component to call {} of", operation);
    try {
        // False means that the type has no such operation.
        if (component->Type().Call(*component, operation, arguments)) return;
        Log::Error("{} on {} has no operation {}", component->Type().Name(), component->node->Path(), operation);
    } catch (...) {
        Log::CurrentException(fmt::format("{}.{} on {}", component->Type().Name(), operation, component->node->Path()));
    }
}

void SendMessage(std::string_view node, std::string_view operation, std::string_view text) {
    std::lock_guard guard(messageLock);
    messages.push_back({std::string(node), std::string(operation), std::string(text)});
}

void RunDelayedCalls() {
    std::erase_if(delayed, [](const DelayedCall& call) { return !call.component; });
    double now = Time::Now();
    // The frame test holds back a call with 0 seconds: asked for in frame 12, it is due at once
    // but runs in frame 13.
    auto isDue = [&](const DelayedCall& call) { return call.due <= now && call.frame < Time::FrameCount(); };
    // One at a time, the one that is due first: a call may ask for others and cancel those that wait.
    while (true) {
        auto next = delayed.end();
        for (auto call = delayed.begin(); call != delayed.end(); ++call)
            if (isDue(*call) && (next == delayed.end() || call->due < next->due)) next = call;
        if (next == delayed.end()) return;
        // Taken out before it runs, since the operation may change `delayed` and make `next`
        // invalid.
        DelayedCall call = std::move(*next);
        delayed.erase(next);
        // Tested again, as an earlier call in this loop may have destroyed the component.
        if (call.component) CallByName(call.component.Get(), call.operation);
    }
}

void DeliverMessages() {
    std::vector<Message> arrived;
    {
        std::lock_guard guard(messageLock);
        // Operations run without the lock, so they may send messages themselves; those wait for
        // the next delivery.
        arrived.swap(messages);
    }
    for (const Message& message : arrived) {
        // Looked up for each message, because the one before may have changed the scene.
        Node* node = World::Find(message.node);
        Component* taker = nullptr;
        if (node) {
            auto found = std::ranges::find_if(node->Components(), [&](const Component* component) {
                return component->Type().HasOperation(message.operation);
            });
            if (found != node->Components().end()) taker = *found;
        }
        if (taker)
            CallByName(taker, message.operation, {.text = message.text});
        else
            Log::Error("nobody takes the message {} to {}", message.operation, message.node);
    }
}

}  // namespace engine
