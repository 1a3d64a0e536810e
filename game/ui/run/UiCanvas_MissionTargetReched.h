// UiCanvas_MissionTargetReched: the runner has won a star. The first two bring the next target; with the third the mission is
// won.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/ui/panels/GUIPanel.h"
#include "game/ui/run/MissionStars.h"

namespace game {

class UiCanvas_MissionTargetReched final : public GUIPanel {
public:
    float VisibleDuration = 2;  // seconds
    Ref<Node> LevelUp, MissionInfoHolder;
    Ref<Node> YouWin;
    Ref<MissionStars> Stars;
    Ref<Node> Reward;
    Ref<Image> RewardImage;
    Ref<Label> RewardText;
    FIELDS_OF(GUIPanel, VisibleDuration, LevelUp, MissionInfoHolder, YouWin, Stars, Reward, RewardImage, RewardText)

    // `keepOpen`: until the end of the run. The header is that of the next target: see MissionTargetInfo.
    static PanelArgs GetArgs(bool keepOpen, bool showMissionCompleteHeader) {
        return PanelArgs(keepOpen, showMissionCompleteHeader);
    }
    // The third star came while the second one was still shown.
    void MissionCompleted();

    void init(const PanelArgs& args, const PanelLoads& linkedLoads) override;
    void OnUpdate() override;

private:
    void ShowStars();
    void ShowReward();

    bool keepOpen = false;
    float visibleSeconds = 0;
};

}  // namespace game
