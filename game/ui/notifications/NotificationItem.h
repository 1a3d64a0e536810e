// NotificationItem: something that flies to a place of the user interface and is gone there.
#pragma once

#include "engine/core/Enum.h"
#include "engine/ui/Rectangle.h"
#include "game/app/InGameNotifications.h"
#include "game/foundation/Namespace.h"

namespace game {

ENGINE_ENUM(NotificationShowType, int32_t, NONE, MOVEITEM, ENLARGEMOVEITEM)

class NotificationItem final : public Component {
public:
    std::shared_ptr<InGameNotification> myNotification;  // which it shows

    void show(NotificationShowType showType, const Rectangle& target);

    void OnUpdate() override;

private:
    NotificationShowType myNotificationShowType = NotificationShowType::NONE;
    Vector3 targetPosition{0}, targetScale{1};
    float speed = 0, maxSpeed = 10;
    bool arrived = false;
};

}  // namespace game
