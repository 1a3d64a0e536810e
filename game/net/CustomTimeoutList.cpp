/*
 * Counts down a list of timers, one for each answer awaited, and reports the reasons of those that
 * have run out.
 */
#include "game/net/CustomTimeoutList.h"

#include <algorithm>

namespace game {

void CustomTimeoutList::Add(float seconds, NetworkWaitReason reason) {
    const bool isReason = reason > NetworkWaitReason::None && reason < NetworkWaitReason::MAX;
    if (isReason && seconds > 0) timers.push_back({seconds, seconds, reason});
}

void CustomTimeoutList::Remove(NetworkWaitReason reason) {
    std::erase_if(timers, [&](const NetworkWaitTimer& timer) { return timer.reason == reason; });
}

void CustomTimeoutList::Restart(NetworkWaitReason reason) {
    for (NetworkWaitTimer& timer : timers)
        if (timer.reason == reason) timer.timeLeft = timer.originalTime;
}

std::vector<NetworkWaitReason> CustomTimeoutList::Tick(float seconds) {
    std::vector<NetworkWaitReason> expired;
    std::erase_if(timers, [&](NetworkWaitTimer& timer) {
        timer.timeLeft -= seconds;
        // Zero counts as expired: a wait of 5 seconds with ticks of 2 has 3, 1 and then -1 left,
        // and goes on the third. Two timers with one reason can report it twice.
        if (timer.timeLeft > 0) return false;
        expired.push_back(timer.reason);
        return true;
    });
    return expired;
}

}  // namespace game
