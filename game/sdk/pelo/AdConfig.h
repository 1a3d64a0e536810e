// AdConfig: how often and where the second publisher's advertisements may come in a container for small games.
#pragma once

#include <string>
#include <vector>

#include "game/foundation/tools/LazySingleton.h"
#include "game/sdk/ads/AdvertParams.h"

namespace game {

// The places that advertisements are loaded for, by the ids of the network.
struct PeloAdUnits {
    std::vector<std::string> bannerAdvertId, intersAdvertId, incentiveVideoAdvertId, nativeBannerAdvertId, nativeIntersAdvertId,
        nativeBigPictureAdvertId, floatIconAdvertId;
};

class AdConfig final : public LazySingleton<AdConfig>, public PeloAdUnits {
public:
    static constexpr const char* TAG = "PELOSDK-Mini-Mgg:";  // its name in logs
    AdvertParams advertParams;
    bool isAdSwitch = false, splashSwitch = false, nativeSplashSwitch = false, bannerSwitch = false, nativeBannerSwitch = false;
    int refreshRate = 30, loadIntervalTime = 0;  // seconds
    std::string priority;
    int bannermaxCloseNum = 0;
    bool intersSwitch = false, intersVideoSwitch = false, nativeIntersSwitch = false, nativeBigSwitch = false;
    int interstStartNum = 0, interstIntervalNum = 0, interstIntervalTime = 0;
    bool interstEnableSwitch = false;
    int intersRatio = 0, nativeIntersRatio = 0, intersVideoRatio = 0, incentiveVideoRatio = 0, splashAdvertRatio = 0;
    bool delayedSwitch = false;
    int ejectionTime = 0, ejectionEndTime = 0, ejectionInterval = 0;
    bool videoSwitch = false, videoEnableSwitch = false;
    int videoStartNum = 0, videolimitNum = 0, videoIntervalTime = 0;
    bool floatSwitch = false, nativeLucencySwitch = false;
    bool customSwitch = false;
    int bannerCloseNum = 0;  // how many banners the player has closed
};

}  // namespace game
