#include "game/ui/run/ForcedAds.h"

#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"
#include "game/resources/ResLoad.h"

namespace game {

bool ForcedAds::IsDue() {
    return show && ResLoad::instance->GeneralConfigs->IsForcedAdsEnabled() && DataHandler::instance->ShouldInterstitialBeShown();
}

}  // namespace game
