/*
 * Gives the rules their shared access to the player's data, the chest check and the clocks.
 * DataHandler::instance has to be set before Data or Values is called.
 */
#include "game/data/PlayerRules.h"

#include <limits>

#include "game/app/Main.h"
#include "game/config/CurrenciesAsset.h"
#include "game/data/DataHandler.h"
#include "game/resources/ResLoad.h"

namespace game {

DataHandler& PlayerRules::Data() {
    return *DataHandler::instance;
}

UserData& PlayerRules::Values() {
    return DataHandler::instance->userData;
}

bool PlayerRules::IsChest(GlobalType type) {
    return ResLoad::instance && ResLoad::instance->currenciesAsset && ResLoad::instance->currenciesAsset->IsChest(type);
}

int PlayerRules::NowUtc() {
    return Main::SecondsSinceEpoch();
}

int PlayerRules::NowLocal() {
    return Main::SecondsSinceEpochNow();
}

int PlayerRules::TodayLocal() {
    int now = NowLocal();
    // At 200000 seconds, 27200 have passed since midnight, which gives 172800.
    return now - now % Day;
}

int PlayerRules::After(int time, int64_t seconds) {
    // The sum is made in 64 bits and then cut to the largest int, so a long wait doesn't wrap into
    // the past.
    return static_cast<int>(std::min<int64_t>(time + seconds, std::numeric_limits<int>::max()));
}

}  // namespace game
