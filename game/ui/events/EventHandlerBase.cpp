/*
 * Events enter through EventReceivedTarget, wait in eventQueue and are run by OnLateUpdate through
 * DefaultBehaviour, which finds the handler by id. eventHandledThisFrame joins the two ways in: a
 * direct call of DefaultBehaviour that runs a handler during the updates uses up the frame's turn,
 * and the queue is then cleared unrun.
 */
#include "game/ui/events/EventHandlerBase.h"

#include "game/app/MainBase.h"
#include "game/app/services/InputService.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/tools/SceneTools.h"
#include "game/foundation/tools/StringSplitTools.h"

namespace game {

void EventHandlerBase::OnCreate() {
    _instance = this;
    Use(this);
}

void EventHandlerBase::OnStart() {
    RegisterHandlers();
    // Comes second, so the defaults replace whatever RegisterHandlers set for None and
    // Button_Back.
    RegisterDefaultHandlers();
}

void EventHandlerBase::RegisterDefaultHandlers() {
    SetHandler(ID::None, [](ID, const std::string&, Node*) {});
    SetHandler(ID::Button_Back, [](ID, const std::string&, Node*) {
        if (MainBase::_instance) MainBase::_instance->HandleEscapeButton();
    });
}

void EventHandlerBase::LogEvent(std::string_view what, ID id, const std::string& arg, const Node* instance) const {
    if (!DebugLog::IsLevelEnabled(DebugLevel::DInputs)) return;
    DebugLog::Log("EventHandler", DebugLevel::DInputs, "{} id {} arg {} instance {} eventHandledThisFrame {}", what, NameOf(id),
                  StringSplitTools::QuoteOrNull(arg), SceneTools::getFullPath(instance), eventHandledThisFrame);
}

std::string_view EventHandlerBase::GetInputBlockReason() const {
    return inputPressDelay > 0 ? "inputPressDelay > 0" : !inputBlockers.empty() ? "inputBlockers" : "";
}

void EventHandlerBase::EventReceivedTarget(ID id, const std::string& arg, Node* instance) {
    if (!GetInputBlockReason().empty()) return;
    LogEvent("eventReceived", id, arg, instance);
    eventQueue.push_back({id, arg, instance});
}

void EventHandlerBase::OnUpdate() {
    inputPressDelay -= MainBase::unscaledDeltaTime;
}

void EventHandlerBase::OnLateUpdate() {
    // A handler may add events.
    for (size_t i = 0; i < eventQueue.size() && eventHandledThisFrame < MaxEventsPerFrame; i++) {
        // Copied, since a handler that adds events may make the vector move its elements.
        QueuedInputEvent event = eventQueue[i];
        DefaultBehaviour(event.id, event.arg, event.instance.Get());
    }
    eventQueue.clear();
    eventHandledThisFrame = 0;
}

void EventHandlerBase::DefaultBehaviour(ID id, const std::string& arg, Node* instance) {
    if (!IsEvent(id)) return;
    if (const EventHandlerCallback& handler = handlerTable[static_cast<size_t>(id)]) {
        LogEvent("handle event", id, arg, instance);
        // Blocked is 255, the largest uint8_t: one more would wrap to 0 and let queued events run.
        if (eventHandledThisFrame != Blocked) eventHandledThisFrame++;
        handler(id, arg, instance);
    }
    // Input counts as used even when the id has no handler.
    if (!InputService::Get().WasInputUsed()) InputService::Get().UseInput();
}

}  // namespace game
