// AdsPanel: the demo's advertisements, of each kind.
#pragma once

#include "game/sdk/pelo/demo/DemoPanel.h"

namespace game::PeloSDK {

// Declares the buttons of the advertisement page. Banner, big native and icon have one button to
// show and one to hide. Each button stands as a Ref and again in FIELDS_OF, so keep the two lists
// alike.
class AdsPanel final : public DemoPanel {
public:
    Ref<Button> Btn_ShowSplash, Btn_ShowInters, Btn_ShowBanner, Btn_HiddenBanner, Btn_ShowBigNative, Btn_HiddenBigNative,
        Btn_ShowRewardVideo, Btn_ShowHiddenRewardVideo, Btn_ShowIcon, Btn_HiddenIcon;
    FIELDS_OF(DemoPanel, Btn_ShowSplash, Btn_ShowInters, Btn_ShowBanner, Btn_HiddenBanner, Btn_ShowBigNative, Btn_HiddenBigNative,
              Btn_ShowRewardVideo, Btn_ShowHiddenRewardVideo, Btn_ShowIcon, Btn_HiddenIcon)

    void OnStart() override;
};

}  // namespace game::PeloSDK
