/*
 * Answers for the configuration as long as no other service has taken the place. Each getter
 * builds one default asset at its first call and keeps it until the program ends, so the
 * references stay valid.
 */
#include "game/app/services/ResourceService.h"
#include "game/config/DailyMissionsAsset.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/config/MissionsAsset.h"

namespace game {

const GeneralConfigsAsset& ResourceService::GetGeneralConfigs() const {
    static const GeneralConfigsAsset defaults;
    return defaults;
}

const MissionsAsset& ResourceService::GetMissions() const {
    static const MissionsAsset none;
    return none;
}

const DailyMissionsAsset& ResourceService::GetDailyMissions() const {
    static const DailyMissionsAsset none;
    return none;
}

const GeneralConfigsAsset& Configs() {
    return ResourceService::Get().GetGeneralConfigs();
}

}  // namespace game
