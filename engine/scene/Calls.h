// Calls by name: operations that components registered, called later, by data or from another thread.
#pragma once

#include <string_view>

#include "engine/scene/ComponentType.h"

namespace engine {

// Calls an operation in scaled time, never within this call; 0 seconds: in the next frame. It also fires while the
// component is disabled, and is dropped when that is destroyed.
void CallAfter(Component* component, std::string_view operation, float seconds);
// Drops all waiting calls of that name.
void CancelCalls(Component* component, std::string_view operation);

// Calls an operation now. One that is unknown or throws is logged, and the caller goes on.
void CallByName(Component* component, std::string_view operation, const CallArguments& arguments = {});

// Sends one text to an operation of the live node of that name, from any thread. Messages are delivered one at a
// time, in order, on the main thread at the start of a frame; one that finds no taker is logged and dropped.
void SendMessage(std::string_view node, std::string_view operation, std::string_view text);

// Called by the frame.
void RunDelayedCalls();
void DeliverMessages();

}  // namespace engine
