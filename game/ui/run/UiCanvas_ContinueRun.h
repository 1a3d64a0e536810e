// UiCanvas_ContinueRun: the runner lies there, and the player may go on for a video or for coins, as long as the ring isn't
// empty.
//
// Whoever would lose a bonus of this run is asked once more; then his time doesn't run any longer. A run that goes on does so
// after a countdown.
#pragma once

#include <string>

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/ui/panels/GUIPanel.h"
#include "game/ui/run/RunCountdown.h"

namespace game {

class UiCanvas_ContinueRun final : public GUIPanel {
public:
    float TimerDuration = 6;  // seconds
    Ref<Rectangle> Ring;      // the time that is left; it lies round the runner
    Ref<Image> TimerFillImage;
    Ref<Image> FallenRunner;  // his picture, off; seen when he has fallen too deep to be seen himself
    Ref<Node> ContinueLayout, ContinueRun_AdButton, ContinueWithCoinsButton, ContinueRunWithCoinsButtonImage;
    Ref<Label> ContinueWithCoinsButtonText;
    Ref<RunCountdown> Countdown;  // a touch on it is one on the close button
    FIELDS_OF(GUIPanel, TimerDuration, Ring, TimerFillImage, FallenRunner, ContinueLayout, ContinueRun_AdButton,
              ContinueWithCoinsButton, ContinueRunWithCoinsButtonImage, ContinueWithCoinsButtonText, Countdown)
    OPERATIONS(SaveMeClicked, ContinueRunClicked, CloseClicked, AdWatched, AdClosedButNotWatched, EnablePanel)

    // "0" asks for a video, anything else pays.
    void SaveMeClicked(const std::string& argument);
    // He is up again, at once.
    void ContinueRunClicked();
    // The player doesn't want to go on; during the countdown he can't wait for it.
    void CloseClicked();
    // Also by the popup about the bonus.
    void AdWatched();
    void AdClosedButNotWatched() { videoPending = false; }
    void PopupClosed(PanelId closedPanel, PopupType type, bool taken) override;
    // Off while an offer lies over it.
    void EnablePanel(bool visible) { node->SetActive(visible); }

    void init(const PanelArgs& args, const PanelLoads& linkedLoads) override;
    void show() override;
    void OnClosing() override;
    void OnUpdate() override;

private:
    void ShowFallenRunner();
    void PlaceRing();
    void ShowPrice();
    void ShowButtons();
    void AskForVideo();
    void BeginCountdown();
    void PayWithCoins();
    bool IsHeld() const;
    bool IsWarningLoading() const;
    void EndRun();

    int continueCost = 0;
    bool paidWithCoins = false;
    float offerElapsed = 0;  // seconds
    bool timedOut = false, videoPending = false, bonusWarningShown = false, coinsMissing = false;
};

}  // namespace game
