// UiCanvas_GameOver: the end of each run: what it has brought, and where to go from here. Its own parts appear behind a flash,
// which hides how the screen of the run goes.
#pragma once

#include "engine/animation/Director.h"
#include "engine/graphics/Material.h"
#include "engine/routine/Routine.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/app/RunSession.h"
#include "game/data/Reasons.h"
#include "game/ui/panels/GUIPanel.h"
#include "game/ui/run/ForcedAds.h"
#include "game/ui/run/MissionStars.h"
#include "game/ui/run/MissionWay.h"
#include "game/ui/run/RunGains.h"

namespace game {

class UiCanvas_GameOver final : public GUIPanel {
public:
    std::shared_ptr<Material> Grayscale;  // worn by a button that has done its work
    Ref<Image> FlashPanel;
    Ref<Node> PanelActivatedRect;   // all but the flash; off at first, like each of the three results
    Ref<Node> ClickToContinueRect;  // beside the buttons of a won mission; off until he has seen what it has brought
    Ref<RunGains> MissionCompletedRect, TryAgainRect, FreeRunRect;

    // ---- a mission
    Ref<Label> MissionCompleted_TitleText, MissionCompleted_RestartissionButtonText, MissionCompleted_NextMissionButtonText;
    Ref<Node> MissionCompleted_JournalIcon;  // where no mission is left
    Ref<MissionStars> MissionCompleted_Stars;
    Ref<Director> MissionCompleteDirector;  // how the won stars land, with their sounds; not played where those are off
    Ref<Label> TryAgainRect_TitleText;
    Ref<MissionWay> TryAgainRect_Way;

    // ---- a free run, for energy or for the distance
    Ref<Node> FreeRunEnergyLayout, FreeRunLeaderboardLayout;
    Ref<Node> FreeRunRect_Way;  // how far he has come, above what else a run for energy has brought
    Ref<Label> FreeRunRect_WayText;
    Ref<Label> FreeRunRect_EnergyGainedText, FreeRunRect_DistanceTravelledText, FreeRunRect_FreeRunRankText;
    Ref<Label> FreeRunRect_NextMissionButtonText;
    Ref<InputListener> FreeRunRect_DoubleEnergyButton;
    Ref<Node> FreeRunRect_DoubleEnergyButtonAdImage;           // tells that it costs a video
    Ref<Node> FreeRunRect_Buttons, FreeRunRect_RestartButton;  // again or on to a mission; alone after a run for the distance

    FIELDS_OF(GUIPanel, Grayscale, FlashPanel, PanelActivatedRect, ClickToContinueRect, MissionCompletedRect, TryAgainRect,
              FreeRunRect, MissionCompleted_TitleText, MissionCompleted_RestartissionButtonText,
              MissionCompleted_NextMissionButtonText, MissionCompleted_JournalIcon, MissionCompleted_Stars,
              MissionCompleteDirector, TryAgainRect_TitleText, TryAgainRect_Way, FreeRunEnergyLayout, FreeRunLeaderboardLayout,
              FreeRunRect_Way, FreeRunRect_WayText, FreeRunRect_EnergyGainedText, FreeRunRect_DistanceTravelledText,
              FreeRunRect_FreeRunRankText, FreeRunRect_NextMissionButtonText, FreeRunRect_Buttons, FreeRunRect_RestartButton,
              FreeRunRect_DoubleEnergyButton, FreeRunRect_DoubleEnergyButtonAdImage)
    OPERATIONS(RunClicked, RestartRunClicked, CloseClicked, DoubleCoinsWithAd_Clicked, DoubleEnergyWithAd_Clicked,
               RewardClaimedPopupClosed)

    // ---- its buttons
    void RunClicked();  // on to the next mission, or once more after a lost one
    void RestartRunClicked();
    void CloseClicked();
    void DoubleCoinsWithAd_Clicked();
    void DoubleEnergyWithAd_Clicked();
    void RewardClaimedPopupClosed();
    void ForcedAdClosed(AdPlacement placement);  // and on he goes
    // He has watched one for twice the coins or the energy of the run.
    void AdWatched(AdPlacement placement);
    // Nor does who has paid for a game without advertisements.
    void NoAdsUsed(EnergyRestoreReason reason);
    // Takes the energy for a mission. Where there is none it says so, and he stays.
    static bool TryRestartMission();

    void init(const PanelArgs& args, const PanelLoads& linkedLoads) override;
    void show() override;
    void OnClosing() override;

private:
    void Leave(AdPlacement placement);
    void ContinueAfterMissionWon();
    RunGains& Gains() const;
    void GiveRunBonus();
    void ShowMissionWon();
    void ShowMissionLost();
    void ShowFreeRun();
    void ShowFreeRunRank();
    Routine ReportLevelEnd();
    Routine RunEndFlashRoutine();
    void DisableButton(InputListener& button);
    int ExtraCoins() const;
    static void GiveExtraCoins(int coins);
    void DoubleEnergy(EnergyRestoreReason reason);

    RunKind runKind = RunKind::None;
    bool isWon = false;
    int runBonusCoins = 0;
    bool areCoinsDoubled = false, isVideoPending = false;
    RoutineScheduler ownRoutines;
};

}  // namespace game
