// CustomTimeoutList: the answers that the server owes us, and the time that each has left.
#pragma once

#include <vector>

#include "engine/core/Enum.h"
#include "game/foundation/Namespace.h"

namespace game {

ENGINE_ENUM(NetworkWaitReason, int32_t, None = 0, WaitNetworkVersionReply, RequestPuzzle, TryLogin, TryRegister,
            RequestClientConfigs, PromoCode, MAX)

struct NetworkWaitTimer {
    float originalTime = 0, timeLeft = 0;  // seconds
    NetworkWaitReason reason = NetworkWaitReason::None;
};

class CustomTimeoutList {
public:
    // Several may wait for the same. Without a reason, or time, nobody waits.
    void Add(float seconds, NetworkWaitReason reason);
    // Both concern all that wait for it.
    void Remove(NetworkWaitReason reason);
    void Restart(NetworkWaitReason reason);
    void Clear() { timers.clear(); }

    // What has run out of time; nobody waits for it any more.
    std::vector<NetworkWaitReason> Tick(float seconds);

private:
    std::vector<NetworkWaitTimer> timers;
};

}  // namespace game
