/*
 * Checks the conditions for an interstitial and shows one, reporting it under the placement's
 * name.
 */
#include "game/ui/run/ForcedAds.h"

#include "game/app/services/AnalyticsService.h"
#include "game/app/services/ResourceService.h"
#include "game/app/services/SdkService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"

namespace game {

bool ForcedAds::IsDue() {
    return SdkService::Get().GetIntersFlag() && Configs().IsForcedAdsEnabled() &&
           DataHandler::instance->ShouldInterstitialBeShown();
}

void ForcedAds::Show(AdPlacement placement) {
    DataHandler& data = *DataHandler::instance;
    // The run count is stored before the ad is asked for, so the mark stands whatever becomes of
    // the ad.
    data.SetInt(IntValueKey::AdWatchedOnRunNumber, static_cast<int>(data.GetStat(StatValueKey::CountRuns)));
    SdkService::Get().ShowInters(NameOf(placement));
    AnalyticsService::Get().AdWatched(placement, AdType::interstitial, false);
}

}  // namespace game
