/*
 * Brings notes to the listeners whose event and arg both match, and keeps the others until such a
 * listener registers. A new note is offered to the listeners at hand first and waits only if none
 * takes it. A waiting note for a single listener leaves the queue when it is taken; one for
 * several stays for those that come later.
 */
#include "game/ui/notifications/NotificationSystem.h"

#include "game/ui/notifications/NotificationListener.h"

namespace game {

void NotificationSystem::registerNotificationEvent(Vantor::Input::ID event, bool canHaveMultipleListeners, const std::string& arg,
                                                   const std::string& arg2, bool replaceExisting) {
    auto record = std::make_shared<NotificationRecord>(
        NotificationRecord{++notificationCounter, event, canHaveMultipleListeners, arg, arg2});
    if (Deliver(record)) return;
    if (replaceExisting)
        for (Record& pending : pendingNotifications)
            if (pending->notificationEvent == event && pending->arg == arg) {
                // Takes the slot of the oldest match, so the order of the queue stays as it was.
                pending = record;
                return;
            }
    pendingNotifications.push_back(record);
}

// False when nobody has taken it.
bool NotificationSystem::Deliver(const Record& record) const {
    bool delivered = false;
    // Walks a copy, since a listener that registers or leaves during the loop would invalidate its
    // iterators.
    for (const Ref<NotificationListener>& listener : std::vector(listeners)) {
        if (!listener || !listener->ListensTo(record->notificationEvent, record->arg)) continue;
        listener->ReceiveNotification(record);
        delivered = true;
        if (!record->canHaveMultipleListeners) break;
    }
    return delivered;
}

void NotificationSystem::registerNotificationListener(NotificationListener& listener) {
    if (std::ranges::find(listeners, Ref(&listener)) != listeners.end()) return;
    listeners.push_back(&listener);
    DeliverPendingTo(listener);
}

void NotificationSystem::removeNotificationListener(const NotificationListener& listener) {
    // Entries whose listener is gone are swept out along the way.
    std::erase_if(listeners, [&](const Ref<NotificationListener>& entry) { return !entry || entry == &listener; });
}

void NotificationSystem::DeliverPendingTo(NotificationListener& listener) {
    // Goes from the newest to the oldest. With "2" and then "5" waiting for a single listener, the
    // newcomer gets "5" and "2" waits on.
    for (size_t i = pendingNotifications.size(); i-- > 0;) {
        Record record = pendingNotifications[i];
        if (!listener.ListensTo(record->notificationEvent, record->arg)) continue;
        listener.ReceiveNotification(record);
        if (record->canHaveMultipleListeners) continue;
        pendingNotifications.erase(pendingNotifications.begin() + static_cast<std::ptrdiff_t>(i));
        return;
    }
}

void NotificationSystem::destroyNotificationObjectWithEvent(Vantor::Input::ID event, const std::string& arg, bool removePending,
                                                            bool removeAll) {
    std::vector<Ref<NotificationListener>> all = listeners;
    for (size_t i = all.size(); i-- > 0;) {
        // A listener that matches counts even when it wears no badge, and without removeAll the
        // loop ends at it.
        if (!all[i] || !all[i]->ListensTo(event, arg)) continue;
        all[i]->removeNotificationObject();
        if (!removeAll) break;
    }
    if (!removePending) return;
    for (size_t i = pendingNotifications.size(); i-- > 0;) {
        if (pendingNotifications[i]->notificationEvent != event || pendingNotifications[i]->arg != arg) continue;
        pendingNotifications.erase(pendingNotifications.begin() + static_cast<std::ptrdiff_t>(i));
        if (!removeAll) return;
    }
}

}  // namespace game
