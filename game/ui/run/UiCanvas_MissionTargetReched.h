// UiCanvas_MissionTargetReched: the runner has won a star. The first two bring the next target; with the third the mission is
// won. With a first argument other than 0 it stays open until the end of the run.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/ui/GUIPanel.h"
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

    void init(const PanelArgs& args, const PanelLoads& linkedLoads) override;
    void OnUpdate() override;

private:
    void ShowReward();

    bool keepOpen = false;
    float visibleSeconds = 0;
};

}  // namespace game
