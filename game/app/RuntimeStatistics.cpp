/*
 * Adds each counter that isn't 0 to the player's data; without a reset, a second call adds the
 * same amounts again.
 */
#include "game/app/RuntimeStatistics.h"

#include "game/app/services/PlayerDataService.h"

namespace game {

void RuntimeStatistics::CommitToUserData(bool reset, bool subtract) {
    for (size_t i = 1; i < counters.size(); i++)
        if (counters[i] != 0)
            PlayerDataService::Get().AddStat(static_cast<StatValueKey>(i), subtract ? -counters[i] : counters[i]);
    if (reset) counters.fill(0);
}

}  // namespace game
