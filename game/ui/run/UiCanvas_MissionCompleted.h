// UiCanvas_MissionCompleted: what a won mission has brought, on a picture of its own that slowly covers the world. A touch before
// that is over shows all at once, the next one leads to the journal.
#pragma once

#include <cmath>

#include "engine/graphics/Camera.h"
#include "engine/routine/Routine.h"
#include "engine/ui/Label.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Raycaster.h"
#include "game/config/Value.h"
#include "game/ui/menu/RewardTemplate.h"
#include "game/ui/panels/GUIPanel.h"

namespace game {

class UiCanvas_MissionCompleted final : public GUIPanel {
public:
    Ref<Raycaster> GraphicRaycaster;           // off at first
    Ref<Camera> PanelCamera, CharacterCamera;  // see the world as it was when the panel opened
    Ref<RawImage> BGImage;
    Ref<Node> GoodJobHolder, RewardsText;  // off at first, as UnlocksRect is
    Ref<Node> StuntScoresRect;             // points, and the coins that they are worth
    Ref<Label> StuntScoreAmountText, StuntCoinsText;
    Ref<Node> RewardsLayout;               // of which the rewards become children
    Ref<Node> UnlocksRect, UnlocksLayout;  // the same for all that is new
    Ref<RewardTemplate> RewardTemplate;    // off
    Ref<Node> NewStamp;                    // off; all that is new wears one
    FIELDS_OF(GUIPanel, GraphicRaycaster, PanelCamera, CharacterCamera, BGImage, GoodJobHolder, RewardsText, StuntScoresRect,
              StuntScoreAmountText, StuntCoinsText, RewardsLayout, UnlocksRect, UnlocksLayout, RewardTemplate, NewStamp)
    OPERATIONS(ButtonMissionCompleted, PanelClicked)

    void ButtonMissionCompleted();
    void PanelClicked() {}  // its button does all
    void closeButton_Clicked() override { ButtonMissionCompleted(); }

    void init(const PanelArgs& args, const PanelLoads& linkedLoads) override;
    void OnClosing() override;

private:
    Routine MissionCompletedRevealRoutine();
    void LookAtRunner();
    void Reveal();
    void ShowRewards();
    bool AddReward(const Value& reward);  // true for something new

    static inline float missionCompleteCameraHeight = NAN;  // above the dolly; known since the first time
    Color backgroundColor;
    bool revealDone = false;
    RoutineScheduler ownRoutines;
};

}  // namespace game
