/*
 * Flies a node to a target and destroys it there. show fixes the target and the top speed, and
 * OnUpdate then closes in on it until less than one unit is left. An enlarging item grows on the
 * way, while a plain one shrinks towards nothing.
 */
#include "game/ui/notifications/NotificationItem.h"

#include "engine/core/Time.h"
#include "engine/scene/World.h"

namespace game {

void NotificationItem::show(NotificationShowType showType, const Rectangle& target) {
    bool enlarges = showType == NotificationShowType::ENLARGEMOVEITEM;
    targetPosition = target.node->Position();
    // A rate of approach, not units per second: 1000 units of way give 50, or 80 when enlarging.
    maxSpeed = glm::distance(node->Position(), targetPosition) * (enlarges ? 0.08f : 0.05f);
    targetScale = node->LocalScale() * 3.0f;
    myNotificationShowType = showType;
}

void NotificationItem::OnUpdate() {
    if (myNotificationShowType == NotificationShowType::NONE) return;
    const float seconds = Time::Delta();
    speed = Lerp(speed, maxSpeed, seconds * 6);
    node->SetPosition(Lerp(node->Position(), targetPosition, seconds * speed));

    bool enlarges = myNotificationShowType == NotificationShowType::ENLARGEMOVEITEM;
    node->SetLocalScale(enlarges ? Lerp(node->LocalScale(), targetScale, seconds * 5)
                                 : Lerp(node->LocalScale(), Vector3(0), seconds * speed * 0.85f));
    if (arrived || glm::distance(node->Position(), targetPosition) >= 1) return;
    arrived = true;
    Destroy(node, enlarges ? 4 : 0);
}

}  // namespace game
