// AdResult: what the second publisher tells about an advertisement.
#pragma once

#include <string>

#include "engine/core/FieldTypes.h"
#include "game/foundation/Namespace.h"

namespace game {

struct AdResult {
    static constexpr int AD_TYPE_UNKNOW = 0, AD_TYPE_SPLASH = 1, AD_TYPE_BANNER = 2, AD_TYPE_INTERSTITIAL = 3, AD_TYPE_VIDEO = 4,
                         AD_TYPE_NATIVEBIG = 5, AD_TYPE_FLOAT_ICON = 6, AD_TYPE_NATIVE_LUCENCY = 7;
    static constexpr int AD_LOAD_SUCCESS = 501, AD_LOAD_FAILED = 502, AD_SHOW_SUCCESS = 504, AD_SHOW_FAILED = 505, AD_CLICK = 506,
                         AD_CLOSE = 507;

    std::string platform, adCode, adSource;
    int adType = 0, adStatus = 0;
    std::string error;
    FIELDS(platform, adCode, adSource, adType, adStatus, error)
};

// The places for advertisements that are loaded ahead. Their numbers are others than those of the types above.
ENGINE_ENUM(AdUnitTypeIds, int32_t, Splash, Banner, Interst, Reward, HiddenVideo, NativeBig, FloatIcon, NativeLucency,
            NativeBanner, NativeInterst, NativeSplash, InterstVideo)

}  // namespace game
