// InGameNotifications: news for the player that wait in the menu until he has seen them. Main keeps them; so far nobody has any.
#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Enum.h"
#include "engine/core/Math.h"
#include "engine/core/Object.h"
#include "game/config/enums/GlobalType.h"
#include "game/foundation/Namespace.h"

namespace engine {
class Node;
}

namespace game {

ENGINE_ENUM(InGameNotificationType, int32_t, None, BaseAttacked, ServerNotification, DailyEvent, FriendRequest, ClanRequest,
            ClaimResource, ClaimUpgrade)

struct InGameNotification {
    InGameNotificationType type = InGameNotificationType::None;
    std::string title, fullText;
    bool readed = false;
    std::string arg1;
    float val1 = 0, val2 = 0;
    int id = 0;
    Ref<Node> instance;  // that shows it
    Vector3 pos{0};
    GlobalType globalType = GlobalType::None, productType = GlobalType::None;
};

struct InGameNotifications {
    std::vector<std::shared_ptr<InGameNotification>> listNotifications;
    std::vector<std::shared_ptr<InGameNotification>> unClaimedItems;
    std::shared_ptr<InGameNotification> activeNotification;  // the one on the screen
    int counter = 0;
    // Who they come from, where nobody is named.
    std::array<std::string, 13> randomNames{"Nimbo", "Fizz",  "Tuli",   "Breezy", "Popo",   "Dew",  "Sunny",
                                            "Koko",  "Misty", "Rumble", "Wink",   "Flurry", "Zephy"};
};

}  // namespace game
