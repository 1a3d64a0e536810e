// UiCanvas_DailyMissions: the three small tasks of today. When all are done, the best chest is the player's.
#pragma once

#include <string>
#include <vector>

#include "game/ui/menu/missions/DailyMissionTemplate.h"
#include "game/ui/panels/GUIPanel.h"

namespace game {

class UiCanvas_DailyMissions final : public GUIPanel {
public:
    Ref<game::DailyMissionTemplate> DailyMissionTemplate;
    Ref<Rectangle> DailyMissionsLayout;
    Ref<Label> NewChallengesText;
    Ref<Image> ChallengesChestImage;
    Ref<Node> ChallengesDoneMarkImage;
    std::vector<Ref<Node>> Balloons;  // one for each task that is done; together they lift the chest
    Ref<InputListener> OpenChestsPanelInputListener;
    std::shared_ptr<Sprite> BlueButton, GrayButton;  // of the chests, and while there is none
    FIELDS_OF(GUIPanel, DailyMissionTemplate, DailyMissionsLayout, NewChallengesText, ChallengesChestImage,
              ChallengesDoneMarkImage, Balloons, OpenChestsPanelInputListener, BlueButton, GrayButton)
    OPERATIONS(SkipDailyMission)

    // By its slot.
    void SkipDailyMission(int slot);

    void init(const PanelArgs& args, const PanelLoads& linkedLoads) override;
    void updateUI(UiUpdateKind kind) override;
    void OnUpdate() override;

private:
    void RefreshDailyMissions();
    void ShowMission(game::DailyMissionTemplate& row, int slot);
    void ShowWayToChests();
    void ShowTimes();

    std::vector<Ref<game::DailyMissionTemplate>> rows;  // by slot
    float refreshCountdown = 1;                         // seconds
    Vector2 chestPlace{0};                              // on the ground
};

}  // namespace game
