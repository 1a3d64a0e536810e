// UiCanvas_MissionRewards: a chest that opens with a touch, and what was in it. The next touch closes the panel.
//
// What an extra chest holds is the player's already. The chest of the slot is taken out only when its lid is up: whoever leaves
// before finds it there again.
#pragma once

#include <string>
#include <vector>

#include "engine/routine/Routine.h"
#include "engine/ui/Image.h"
#include "game/config/Value.h"
#include "game/ui/menu/RewardTemplate.h"
#include "game/ui/panels/GUIPanel.h"

namespace game {

ENGINE_ENUM(MissionRewardsSource, int32_t, None, CompletedMission, SlotChest, ExtraChest)

class UiCanvas_MissionRewards final : public GUIPanel {
public:
    Ref<Node> PanelCamera, ChestCamera;  // what stands behind the chest, and the chest; they leave the panel's canvas
    Ref<game::RewardTemplate> RewardTemplate;
    Ref<Rectangle> Rewards, Rewards_2;  // have five each
    Ref<Image> ChestImage;              // where there is no model of the chest
    Ref<Node> OKButton, ClosedView;     // seen once it is open, and before
    Ref<Node> ChestHolder;
    FIELDS_OF(GUIPanel, PanelCamera, ChestCamera, RewardTemplate, Rewards, Rewards_2, ChestImage, OKButton, ClosedView,
              ChestHolder)
    OPERATIONS(PanelClicked)

    static PanelArgs GetArgs(MissionRewardsSource source, GlobalType chestType, std::vector<Value> rewards);
    // For whoever has opened it at once. The chest of the slot needs neither type nor rewards.
    void Setup(MissionRewardsSource source, GlobalType chestType, const std::vector<Value>& rewards);

    void PanelClicked();

    void init(const PanelArgs& args, const PanelLoads& linkedLoads) override;
    void OnClosing() override;
    void OnPanelDestroyed() override;
    void OnUpdate() override;

private:
    Routine ChestPrefabLoadRoutine(GlobalType chestType);
    Routine ChestOpenRoutine();
    Routine ShowRewardsRoutine(std::vector<Value> shown);
    std::vector<Value> ClaimRewards();
    std::vector<Value> ClaimMission();

    MissionRewardsSource source = MissionRewardsSource::None;
    std::vector<Value> rewards;
    RoutineHandle loadRoutine, openRoutine;
    bool opening = false, opened = false, chestLoaded = false;
    Ref<Node> chestInstance;
    RoutineScheduler ownRoutines;
};

}  // namespace game
