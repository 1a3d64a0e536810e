// UiCanvas_GamePlay: what the player reads while he runs. The meter of his mission hangs in the top middle, with its stars; in a
// free run it is the way to the next energy. What helps the runner for a while stands at the left edge.
//
// The run tells it what has changed: see GameplayCanvas.h.
#pragma once

#include <string>

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/config/Value.h"
#include "game/runner/GameplayCanvas.h"
#include "game/ui/panels/GUIPanel.h"
#include "game/ui/run/HudFlights.h"
#include "game/ui/run/LetterBoxes.h"
#include "game/ui/run/MissionStars.h"
#include "game/ui/run/RewardQueue.h"
#include "game/ui/run/StuntMeter.h"
#include "game/ui/run/WayBar.h"

namespace game {

class UiCanvas_GamePlay final : public GUIPanel, public GameplayCanvas {
public:
    Ref<Node> PowerUpIndicatorsHolder;
    Ref<Image> FlashImage;  // over all of the screen
    Ref<RewardQueue> Rewards;
    Ref<HudFlights> Flights;
    Ref<StuntMeter> Stunts;  // off at first

    // ---- a mission, each type with its meter; all are off at first
    Ref<MissionStars> Stars;
    Ref<WayBar> MissionRunBar;
    Ref<Node> MissionRadialFillHolder, MissionCollectBarHolder;
    Ref<Image> MissionRefillTimedBar, MissionCollectBarImage, MissionCollectTargetIcon;
    Ref<Label> MissionRefillTimeLeftText, MissionCollectTargetText;  // things and stunts are counted in one place
    Ref<LetterBoxes> MissionLettersHolder;

    // ---- a free run, for the distance or for energy
    Ref<Node> FreeRunTargetHolder;
    Ref<WayBar> FreeRunTargetHolder_Energy;
    Ref<Label> FreeRunTargetText, EnergyMaxedText, FreeRunTargetsReachedText;

    FIELDS_OF(GUIPanel, PowerUpIndicatorsHolder, FlashImage, Rewards, Flights, Stunts, Stars, MissionRunBar,
              MissionRadialFillHolder, MissionCollectBarHolder, MissionRefillTimedBar, MissionCollectBarImage,
              MissionCollectTargetIcon, MissionRefillTimeLeftText, MissionCollectTargetText, MissionLettersHolder,
              FreeRunTargetHolder, FreeRunTargetHolder_Energy, FreeRunTargetText, EnergyMaxedText, FreeRunTargetsReachedText)

    OPERATIONS(ShowDailyMissionCompleted, ShowDailyMissionRewards)

    // The player has seen what the mission asks for, or has won a star: it lands here, and the next target counts.
    void InitStar();
    void MissionComplete();  // all three are there
    // Its picture with a mark, then what it has brought.
    void ShowDailyMissionCompleted(int dailyMission);
    void ShowDailyMissionRewards(int dailyMission);

    void UpdateBarFill(EnergyType type, float value, float max) override;
    void UpdateTargetText(int value, int max) override;
    void UpdateStuntPointsText(int value, int max) { UpdateTargetText(value, max); }
    void UpdateRefillTimeLeftText(int seconds) override;
    void SetupLetters() override;
    void UpdateCollectedLetters(const std::string& collected) override;

    void UpdateFreeRunTarget(int64_t distance) override;
    int64_t FreeRunCheckpointDistance() const override;
    void FreeRunCheckpointSpawned() override;
    void FreeRunCheckpointReached() override;

    float StuntArrowPlace() const override { return Stunts->ArrowPlace(); }
    void StuntAreaEntered() override { Stunts->Enter(); }
    void UpdateStuntView(float timing) override { Stunts->Move(timing); }
    std::vector<float> GetStuntThresholds() const override;
    void StuntStarted(float timing, StuntType stunt) override;
    void UpdateStuntPointsValueAndUi(bool updateUi) override;
    void ShowNearMissScore(int points) override;

    Node* FlyTargetOf(LaneObjectType type) const override;
    void FlyObjectToPosition(Node* object, Node* target, const Flight& flight) override;

    Node* AddPowerUpIndicator(SpriteId icon) override;
    void SetPowerUpLeft(Node* indicator, float share) override;

    void SetFlashColor(const Color& color) override;
    void ShowStar(bool isLast, const PanelLoads& loads) override;

    void init(const PanelArgs& args, const PanelLoads& linkedLoads) override;
    void show() override;
    void OnClosing() override;
    void OnUpdate() override;

private:
    void SetupMissionBar();
    void SetupFreeRun();
    void AdvanceFreeRunCheckpoint();
    void ShowStuntFailed(const StuntThreshold& band);
    void ShowReward(const Value& reward);

    // Distances of the run, in track units.
    int64_t checkpointStart = 0, checkpointSpan = 0;  // where the way to the next energy began, and how long it is
    int64_t lastFreeRunDistance = 0, lastShownDistance = 0;
    bool energyMaxed = true;  // or of no use: there are no checkpoints
};

}  // namespace game
