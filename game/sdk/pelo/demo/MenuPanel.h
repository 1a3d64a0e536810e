// MenuPanel: the first page of the demo, which leads to the others.
#pragma once

#include "game/sdk/pelo/demo/DemoPanel.h"

namespace game::PeloSDK {

// Hides the four panels when it is created and shows one at the touch of its button. It never
// hides a panel again: each DemoPanel does that itself through its Btn_Back. Btn_Back is left out
// of FIELDS here and the base's OnStart isn't called.
class MenuPanel final : public DemoPanel {
public:
    Ref<Node> ObjLoginPanel, ObjAdsPanel, ObjIosPanel, ObjOthersPanel;
    Ref<Button> Btn_Login, Btn_Ads, Btn_Ios, Btn_Others;
    FIELDS(ObjLoginPanel, ObjAdsPanel, ObjIosPanel, ObjOthersPanel, Btn_Login, Btn_Ads, Btn_Ios, Btn_Others)

    void OnCreate() override {
        for (const Ref<Node>& panel : {ObjLoginPanel, ObjAdsPanel, ObjIosPanel, ObjOthersPanel}) panel->SetActive(false);
    }
    void OnStart() override {
        OnClick(Btn_Login, [this] { ObjLoginPanel->SetActive(true); });
        OnClick(Btn_Ads, [this] { ObjAdsPanel->SetActive(true); });
        OnClick(Btn_Ios, [this] { ObjIosPanel->SetActive(true); });
        OnClick(Btn_Others, [this] { ObjOthersPanel->SetActive(true); });
    }
};

}  // namespace game::PeloSDK
