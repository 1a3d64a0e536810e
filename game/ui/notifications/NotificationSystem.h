// NotificationSystem: what waits for the player behind the buttons. It brings each note to the buttons that listen for it, and
// keeps those for which there is no button yet.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Node.h"
#include "game/app/InputId.h"
#include "game/foundation/Namespace.h"

namespace game {

class NotificationListener;

struct NotificationRecord {
    int notificationID = 0;
    Vantor::Input::ID notificationEvent = Vantor::Input::ID::None;  // that the button raises
    bool canHaveMultipleListeners = false;
    std::string arg;   // which of the buttons with that event
    std::string arg2;  // "!" or a number
};

class NotificationSystem final : public Component {
public:
    static inline Ref<NotificationSystem> instance;

    // With `replaceExisting` it takes the place of one that waits for the same buttons.
    void registerNotificationEvent(Vantor::Input::ID event, bool canHaveMultipleListeners, const std::string& arg,
                                   const std::string& arg2, bool replaceExisting);
    // Takes the badge from the button that came last, or from all. With `removePending` also what still waits for a button.
    void destroyNotificationObjectWithEvent(Vantor::Input::ID event, const std::string& arg, bool removePending, bool removeAll);

    // ---- for the buttons
    void registerNotificationListener(NotificationListener& listener);
    void removeNotificationListener(const NotificationListener& listener);

    void OnCreate() override { instance = this; }

private:
    using Record = std::shared_ptr<NotificationRecord>;
    bool Deliver(const Record& record) const;
    void DeliverPendingTo(NotificationListener& listener);

    std::vector<Record> pendingNotifications;
    std::vector<Ref<NotificationListener>> listeners;  // each once
    int notificationCounter = 0;
};

}  // namespace game
