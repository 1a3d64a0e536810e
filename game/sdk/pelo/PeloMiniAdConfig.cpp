/*
 * Keeps one advertisement of one kind loaded by walking through its list of place ids. Init copies
 * the configured places, loads at once and starts a repeating timer; each LoadNext picks the next
 * id and calls the subclass's Load, which has to report through OnLoadResult. A success sets
 * loaded, which holds back the timer's further loads until Reload clears it. ReportAdEvent stands
 * apart: it is static and spreads a status to the game and the analytics.
 */
#include "game/sdk/pelo/PeloMiniAdConfig.h"

#include "game/sdk/pelo/HttpRequest.h"
#include "game/sdk/pelo/PeloAnalyticsManager.h"
#include "game/sdk/pelo/PeloSDKManager.h"

namespace game {

void PeloMiniAdConfig::Init(int adType) {
    adtype = adType;
    static_cast<PeloAdUnits&>(*this) = AdConfig::Instance();
    LoadNext();
    // The timer can outlive this object; the lambda holds only a weak_ptr to life, so it finds
    // that expired instead of touching a destroyed object.
    HttpRequest::Instance()->setDelayTime(LoadInterval, -1, [this, alive = std::weak_ptr(life)] {
        if (!alive.expired()) LoadNext();
    });
}

void PeloMiniAdConfig::ReportAdEvent(const std::string& adCode, int status, int adType) {
    const AdResult result{"weixin", adCode, std::to_string(adType), adType, status, ""};
    if (adType == AdResult::AD_TYPE_BANNER && status == AdResult::AD_CLOSE) AdConfig::Instance().bannerCloseNum++;
    PeloSDKInterface& sdk = PeloSDKManager::_peloSDKInterface();
    const PeloCallback<const AdResult&>* callbacks[] = {&sdk.OnSplashResult,       &sdk.OnBannerResult, &sdk.OnIntersResult,
                                                        &sdk.OnVideoResult,        &sdk.OnNativeResult, &sdk.OnFloatIconResult,
                                                        &sdk.OnNativeLucencyResult};
    // The index is the type less one: type 4 takes entry 3, OnVideoResult. Types outside the range
    // reach only the analytics.
    if (adType >= AdResult::AD_TYPE_SPLASH && adType <= AdResult::AD_TYPE_NATIVE_LUCENCY) callbacks[adType - 1]->Invoke(result);
    PeloAnalyticsManager::Instance().AdEvent(result);
}

void PeloMiniAdConfig::OnLoadResult(bool isLoaded, const std::string&) {
    loaded = isLoaded;
    failures = isLoaded ? 0 : failures + 1;
}

void PeloMiniAdConfig::OnStateResult(bool flag, const std::string&) {
    state = flag;
    failures = 0;
}

void PeloMiniAdConfig::Reload() {
    failures = 0;
    loaded = state = false;
    LoadNext();
}

const std::vector<std::string>* PeloMiniAdConfig::Places() const {
    switch (static_cast<AdUnitTypeIds>(adtype)) {
        case AdUnitTypeIds::Banner:
            return &bannerAdvertId;
        case AdUnitTypeIds::Interst:
            return &intersAdvertId;
        case AdUnitTypeIds::Reward:
        case AdUnitTypeIds::HiddenVideo:
            return &incentiveVideoAdvertId;
        case AdUnitTypeIds::NativeBig:
            return &nativeBigPictureAdvertId;
        case AdUnitTypeIds::FloatIcon:
            return &floatIconAdvertId;
        case AdUnitTypeIds::NativeBanner:
            return &nativeBannerAdvertId;
        case AdUnitTypeIds::NativeInterst:
            return &nativeIntersAdvertId;
        default:
            return nullptr;
    }
}

void PeloMiniAdConfig::LoadNext() {
    if (loaded || failures > MostFailures) return;
    // Hidden videos share the places of the others, and begin with the second one.
    const size_t index = next++ + (adtype == static_cast<int>(AdUnitTypeIds::HiddenVideo));
    const auto* places = Places();
    if (!places || places->empty()) return;
    // Wraps around: with three places the indexes run 0, 1, 2, 0, and for hidden videos 1, 2, 0.
    adid = (*places)[index % places->size()];
    Load(adid);
}

}  // namespace game
