// IOSPanel: the demo's achievements, which only iOS has.
#pragma once

#include "game/sdk/pelo/demo/DemoPanel.h"

namespace game::PeloSDK {

// Wires two achievement buttons, one to open the list and one to report progress 1 for a fixed id.
class IOSPanel final : public DemoPanel {
public:
    Ref<Button> Btn_ShowAchievementUI, Btn_SetAchievementProgress;
    FIELDS_OF(DemoPanel, Btn_ShowAchievementUI, Btn_SetAchievementProgress)

    void OnStart() override {
        // The base wires Btn_Back; without this call that button would do nothing here.
        DemoPanel::OnStart();
        OnClick(Btn_ShowAchievementUI, [] { Manager().ShowAchievementUI(); });
        OnClick(Btn_SetAchievementProgress, [] { Manager().SetAchievementProgress("achievementId", 1); });
    }
};

}  // namespace game::PeloSDK
