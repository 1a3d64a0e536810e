// EventHandlerBase: carries out the events of the user interface: buttons, the back key and the game raise them.
//
// An event is an id with an argument and the node it comes from. Those that are offered wait until all updates of the frame are
// over; then the first one runs, and the others are dropped. For a moment after a panel has opened, none are taken.
#pragma once

#include <array>
#include <functional>
#include <string>
#include <vector>

#include "engine/scene/Node.h"
#include "game/app/services/UiEventService.h"

namespace game {

class EventHandlerBase : public Component, public UiEventService {
public:
    using ID = Vantor::Input::ID;
    using EventHandlerCallback = std::function<void(ID id, const std::string& arg, Node* instance)>;

    static inline Ref<EventHandlerBase> _instance;
    OPERATIONS(eventReceivedTarget, eventReceived)

    // ---- offering an event
    void EventReceivedTarget(ID id, const std::string& arg, Node* instance) override;
    // The same, for buttons.
    void eventReceivedTarget(ID id, const std::string& arg, Node* instance) { EventReceivedTarget(id, arg, instance); }
    void eventReceived(ID id, const std::string& arg) { EventReceivedTarget(id, arg, nullptr); }
    // Why one would be refused; empty when it would be taken.
    std::string_view GetInputBlockReason() const;
    float inputPressDelay = 0.75f;   // seconds of real time until events are taken again; may be infinite
    std::vector<int> inputBlockers;  // while there are any, events are refused

    // ---- carrying it out
    // At once, whatever waits or is blocked.
    void DefaultBehaviour(ID id, const std::string& arg, Node* instance) override;
    bool HaveHandler(ID id) const { return IsEvent(id) && handlerTable[static_cast<size_t>(id)]; }

    // ---- for the application core
    void BlockFrameEvents() override { eventHandledThisFrame = Blocked; }
    void SetInputPressDelay(float seconds) override { inputPressDelay = seconds; }

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnLateUpdate() override;

protected:
    virtual void RegisterHandlers() = 0;
    void SetHandler(ID id, EventHandlerCallback handler) { handlerTable.at(static_cast<size_t>(id)) = std::move(handler); }

private:
    struct QueuedInputEvent {
        ID id;
        std::string arg;
        Ref<Node> instance;
    };
    static constexpr uint8_t MaxEventsPerFrame = 1, Blocked = 255;
    static bool IsEvent(ID id) { return id >= ID::None && id < ID::LAST; }
    void RegisterDefaultHandlers();
    void LogEvent(std::string_view what, ID id, const std::string& arg, const Node* instance) const;

    std::array<EventHandlerCallback, static_cast<size_t>(ID::LAST)> handlerTable;
    std::vector<QueuedInputEvent> eventQueue;
    uint8_t eventHandledThisFrame = 0;
};

}  // namespace game
