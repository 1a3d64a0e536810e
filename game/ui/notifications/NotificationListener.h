// NotificationListener: puts a badge on a button when something waits behind it.
#pragma once

#include <memory>
#include <string>

#include "engine/core/FieldTypes.h"
#include "engine/ui/Rectangle.h"
#include "game/config/enums/LoadedImageId.h"
#include "game/ui/notifications/NotificationSystem.h"

namespace game {

// Only the first two make a badge.
ENGINE_ENUM(NotificationType, uint8_t, NONE, EXCLAMATION_MARK, AVAILABLE_COUNT, POINT_TO_CLICK, POINT_ONLY, HIGHLIGHT_ONLY)

class NotificationListener final : public Component {
public:
    Vantor::Input::ID notificationEventToListen = Vantor::Input::ID::None;
    NotificationType notificationType = NotificationType::NONE;
    LoadedImageId notificationImage = LoadedImageId::GreenIndicator;
    Vector3 notificationScaleDiff{0};  // by which a badge with a number is larger
    std::string arg;
    Ref<Rectangle> targetObject;  // wears the badge; none: the own one
    bool destroyNotificationOnClick = false, destroyNotificationOnDisable = false;
    FIELDS(notificationEventToListen, notificationType, notificationImage, notificationScaleDiff, arg, targetObject,
           destroyNotificationOnClick, destroyNotificationOnDisable)
    OPERATIONS(parentObjectClicked)

    void hideNotification() { ShowBadge(false); }
    void setNotificationVisible() { ShowBadge(true); }
    // The button was clicked.
    void parentObjectClicked();
    void removeNotificationObject();
    // What its badge says, or nothing.
    std::string Content() const { return currentNotification ? currentNotification->arg2 : ""; }

    // ---- for the notification system
    bool ListensTo(Vantor::Input::ID event, const std::string& argument) const {
        return notificationEventToListen == event && arg == argument;
    }
    void ReceiveNotification(const std::shared_ptr<NotificationRecord>& record);

    void OnCreate() override;
    void OnEnable() override { Register(); }
    void OnStart() override { Register(); }
    void OnDisable() override;

private:
    void Register();
    void CreateNotificationObject();
    void MakeBadge(LoadedImageId image, const std::string& text);
    void ShowBadge(bool visible) const;

    std::shared_ptr<NotificationRecord> currentNotification;
    Ref<Node> notificationObject;
};

}  // namespace game
