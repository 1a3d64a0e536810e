/*
 * Ties the buttons of a demo page to PeloSDKManager, one call for each, so that every kind of
 * advertisement here can be tried by hand.
 */
#include "game/sdk/pelo/demo/AdsPanel.h"

#include "engine/core/Log.h"

namespace game::PeloSDK {

void AdsPanel::OnStart() {
    DemoPanel::OnStart();
    const auto showBanner = [] { Manager().ShowBanner("0", {}); };
    const auto rewarded = [] { engine::Log::Info("激励视频播放成功"); };
    OnClick(Btn_ShowSplash, [] { Manager().ShowSplash({}); });
    // Once the interstitial has appeared, the banner is asked for as well, which tries the two
    // together.
    OnClick(Btn_ShowInters, [showBanner] { Manager().ShowInters({.onShowSuccess = showBanner}); });
    OnClick(Btn_ShowBanner, showBanner);
    OnClick(Btn_HiddenBanner, [] { Manager().HidenBanner(); });
    OnClick(Btn_ShowBigNative, [] { Manager().ShowBigNative({}); });
    OnClick(Btn_HiddenBigNative, [] { Manager().HidenBigNative(); });
    // The failure action is empty, so a video that earns nothing leaves no message from this
    // panel.
    OnClick(Btn_ShowRewardVideo, [rewarded] { Manager().ShowReward(rewarded, {}, {}); });
    OnClick(Btn_ShowHiddenRewardVideo, [rewarded] { Manager().ShowHidenVideo(rewarded, {}, {}); });
    OnClick(Btn_ShowIcon, [] { Manager().ShowFloatIcon(0.7f, 0.3f, {}); });
    OnClick(Btn_HiddenIcon, [] { Manager().HidenFloatIcon(); });
}

}  // namespace game::PeloSDK
