// UiEventService: the event handler, which acts on the events of the user interface.
#pragma once

#include <string>

#include "engine/scene/Node.h"
#include "game/app/InputId.h"
#include "game/app/services/Service.h"
#include "game/foundation/Namespace.h"

namespace game {

class UiEventService : public Service<UiEventService> {
public:
    virtual ~UiEventService() = default;

    // Later in this frame, unless input is blocked.
    virtual void EventReceivedTarget(Vantor::Input::ID, const std::string& /*argument*/, Node* /*from*/) {}
    // At once.
    virtual void DefaultBehaviour(Vantor::Input::ID, const std::string& /*argument*/, Node* /*from*/) {}
    // Drops all that waits in this frame.
    virtual void BlockFrameEvents() {}
    // Seconds until the next press counts.
    virtual void SetInputPressDelay(float) {}
};

}  // namespace game
