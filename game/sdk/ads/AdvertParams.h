// AdvertParams: which advertisements the second publisher wants, how often and how large. Its names are those of the JSON.
#pragma once

#include <string>

#include "engine/core/FieldTypes.h"
#include "game/foundation/Namespace.h"

namespace game {

// For whom a part of the configuration holds.
struct AdConfigScope {
    // A part that holds for a particular scope derives from this struct and names it first in
    // FIELDS_OF. Parts without a scope use plain FIELDS.
    std::string id;
    int channelId = 0, configType = 0;
    std::string configTypeValue;
    // A new member has to be declared and also entered in this list. The spelling is the JSON key,
    // so renaming a member in code alone breaks the match with the configuration.
    FIELDS(id, channelId, configType, configTypeValue)
};

// The scope comes from the base; the three numbers stay 0 until a configuration fills them.
struct AdIntersControl : AdConfigScope {
    int startNum = 0, intervalNum = 0, intervalTime = 0;
    FIELDS_OF(AdConfigScope, startNum, intervalNum, intervalTime)
};

// Stands outside AdConfigScope: it has a channelId of its own, but no id, configType or
// configTypeValue.
struct AdInoutControlEntity {
    int channelId = 0;
    bool enableSwitch = false;
    std::string popupType;
    int intervalNum = 0, intervalTime = 0;
    // Four independent whole numbers. The struct keeps no rule about their sum, so code that picks
    // by them can't count on a fixed total.
    int intersRatio = 0, nativeIntersRatio = 0, nativeSplashRatio = 0, splashAdvertRatio = 0;
    FIELDS(channelId, enableSwitch, popupType, intervalNum, intervalTime, intersRatio, nativeIntersRatio, nativeSplashRatio,
           splashAdvertRatio)
};

// Four groups of settings lie side by side here, told apart by prefix: nativePaster, nativeInters,
// nativeLucency and nativeSplash. Each has its own switch, start number, upper limit, interval
// time and interval number, so a change to one group leaves the others alone.
struct AdDynamicNativeInters : AdConfigScope {
    bool nativePasterSwitch = false;
    // This group spells its upper limit MostNumber where the other three say MaxNumber. The
    // difference belongs to the JSON key and must stay.
    int nativePasterMostNumber = 0;
    std::string nativePasterBigPicStyle;
    bool nativeIntersSwitch = false;
    int nativeIntersStartNumber = 0, nativeIntersIntervalTime = 0, nativeIntersMaxNumber = 0;
    bool nativePasterMaskSwitch = false;
    int nativePasterHeightRatio = 0, nativePasterStartNumber = 0, nativePasterIntervalTime = 0;
    bool nativeIntersRandomStyleSwitch = false;
    int nativeIntersIntervalNumber = 0, nativePasterIntervalNumber = 0;
    bool nativeLucencySwitch = false, nativeLucencyMaskSwitch = false;
    int nativeLucencyStartNumber = 0, nativeLucencyMaxNumber = 0, nativeLucencyIntervalTime = 0;
    int nativeLucencyIntervalNumber = 0, nativeLucencyHeightRatio = 0;
    bool nativeSplashSwitch = false;
    int nativeSplashStartNumber = 0, nativeSplashMaxNumber = 0, nativeSplashIntervalTime = 0, nativeSplashIntervalNumber = 0;
    FIELDS_OF(AdConfigScope, nativePasterSwitch, nativePasterMostNumber, nativePasterBigPicStyle, nativeIntersSwitch,
              nativeIntersStartNumber, nativeIntersIntervalTime, nativeIntersMaxNumber, nativePasterMaskSwitch,
              nativePasterHeightRatio, nativePasterStartNumber, nativePasterIntervalTime, nativeIntersRandomStyleSwitch,
              nativeIntersIntervalNumber, nativePasterIntervalNumber, nativeLucencySwitch, nativeLucencyMaskSwitch,
              nativeLucencyStartNumber, nativeLucencyMaxNumber, nativeLucencyIntervalTime, nativeLucencyIntervalNumber,
              nativeLucencyHeightRatio, nativeSplashSwitch, nativeSplashStartNumber, nativeSplashMaxNumber,
              nativeSplashIntervalTime, nativeSplashIntervalNumber)
};

// Shares three ratio names with AdInoutControlEntity, but the values are separate: setting
// intersRatio in one doesn't touch the other.
struct AdCombineControl : AdConfigScope {
    bool enableSwitch = false;
    int intersRatio = 0, nativeIntersRatio = 0, intersVideoRatio = 0, splashAdvertRatio = 0, incentiveVideoRatio = 0;
    FIELDS_OF(AdConfigScope, enableSwitch, intersRatio, nativeIntersRatio, intersVideoRatio, splashAdvertRatio,
              incentiveVideoRatio)
};

// With delayedSwitch at its default of false, the three times are 0 as well.
struct AdCombineDelayed : AdConfigScope {
    bool delayedSwitch = false;
    int ejectionTime = 0, ejectionInterval = 0, ejectionEndTime = 0;
    FIELDS_OF(AdConfigScope, delayedSwitch, ejectionTime, ejectionInterval, ejectionEndTime)
};

struct AdVirtualKeyControl {
    // virtualProbability is a bool, unlike returnProbability in AdReturnKeyControl, which is a
    // whole number. The two can't be handled by the same code.
    bool virtualKeySwitch = false, virtualProbability = false;
    FIELDS(virtualKeySwitch, virtualProbability)
};

// One flag for each kind of advertisement, all off by default. nativeIntersSwitch and
// nativeSplashSwitch also exist in AdDynamicNativeInters as separate members, so a reader has to
// be clear about which of the two it asks.
struct AdSwitch : AdConfigScope {
    bool bannerSwitch = false, intersSwitch = false, splashSwitch = false, videoSwitch = false, nativeBannerSwitch = false,
         nativeIntersSwitch = false, nativeBigSwitch = false, intersVideoSwitch = false, floatSwitch = false,
         disableRealnameSwitch = false, jumpRealnameSwitch = false, rebootSkipLoginSwitch = false,
         nativeLucencyAdvertSwitch = false, nativeSplashSwitch = false, customSwitch = false;
    FIELDS_OF(AdConfigScope, bannerSwitch, intersSwitch, splashSwitch, videoSwitch, nativeBannerSwitch, nativeIntersSwitch,
              nativeBigSwitch, intersVideoSwitch, floatSwitch, disableRealnameSwitch, jumpRealnameSwitch, rebootSkipLoginSwitch,
              nativeLucencyAdvertSwitch, nativeSplashSwitch, customSwitch)
};

// priority is text while the other settings are numbers, so it can't be compared by size.
struct AdBannerControl : AdConfigScope {
    int refreshRate = 0, loadIntervalTime = 0;
    std::string priority;
    int maxCloseNum = 0;
    FIELDS_OF(AdConfigScope, refreshRate, loadIntervalTime, priority, maxCloseNum)
};

// Has a limit and a start number like the native groups, but under the shorter names limitNum and
// startNum.
struct AdIncentiveVideoControl : AdConfigScope {
    bool enableSwitch = false;
    int startNum = 0, intervalTime = 0, limitNum = 0;
    FIELDS_OF(AdConfigScope, enableSwitch, startNum, intervalTime, limitNum)
};

struct AdReturnKeyControl {
    bool returnKeySwitch = false;
    int returnProbability = 0;
    std::string popupType;
    FIELDS(returnKeySwitch, returnProbability, popupType)
};

// One identifier for each kind of advertisement, as text. An identifier that was not filled in is
// an empty string, so test for that as well as enableSwitch before using one.
struct AdvertIdMini {
    int channelId = 0;
    bool enableSwitch = false;
    std::string bannerAdvertId, intersAdvertId, incentiveVideoAdvertId, nativeBannerAdvertId, nativeIntersAdvertId,
        nativeBigPictureAdvertId, floatIconAdvertId;
    FIELDS(channelId, enableSwitch, bannerAdvertId, intersAdvertId, incentiveVideoAdvertId, nativeBannerAdvertId,
           nativeIntersAdvertId, nativeBigPictureAdvertId, floatIconAdvertId)
};

// The whole configuration. Its parts are held by value, so a default AdvertParams is already
// complete, with each switch false and each number 0, and no part needs a null check.
struct AdvertParams {
    AdIntersControl adIntersControl;
    AdInoutControlEntity adInoutControlEntity;
    // Stands beside the switches inside the parts and doesn't alter them; nothing in these structs
    // combines the two levels.
    bool advertSwitch = false;
    AdDynamicNativeInters adDynamicNativeInters;
    AdCombineControl adCombineControl;
    AdCombineDelayed adCombineDelayed;
    AdVirtualKeyControl adVirtualKeyControl;
    AdSwitch adSwitch;
    std::string ip;
    AdBannerControl adBannerControl;
    AdIncentiveVideoControl adIncentiveVideoControl;
    AdReturnKeyControl adReturnKeyControl;
    AdvertIdMini advertIdMini;
    FIELDS(adIntersControl, adInoutControlEntity, advertSwitch, adDynamicNativeInters, adCombineControl, adCombineDelayed,
           adVirtualKeyControl, adSwitch, ip, adBannerControl, adIncentiveVideoControl, adReturnKeyControl, advertIdMini)
};

}  // namespace game
