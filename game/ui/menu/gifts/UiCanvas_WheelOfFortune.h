// UiCanvas_WheelOfFortune: a wheel that always wins something. Some turns are free and come back after a while; when there are
// none left, a video brings more.
//
// The prize belongs to the player as soon as the wheel turns, whether he waits for it or not.
#pragma once

#include "engine/animation/StateMachine.h"
#include "engine/routine/Routine.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/ui/menu/gifts/WheelPrize.h"
#include "game/ui/panels/GUIPanel.h"

namespace game {

class UiCanvas_WheelOfFortune final : public GUIPanel {
public:
    Ref<Node> wheelToSpin;
    // "Play" leads it to the field "SpinID", or back to where it begins for -1.
    Ref<StateMachine> wheelAnimator;
    Ref<Node> WheelTextsHolder;  // has a child with a WheelPrize for each field, clockwise from the top
    Ref<InputListener> spinButton;
    Ref<Node> freeSpin, adSpin, noSpin;  // what the button says: free, for a video, or not now
    Ref<Label> freeSpinTimerText;
    Ref<Node> freeSpinTimerTextBg;
    Ref<Node> ProbabilityPanel;  // how likely each prize is; off
    Ref<WheelPrize> ProbabilityTemplate;
    FIELDS_OF(GUIPanel, wheelToSpin, wheelAnimator, WheelTextsHolder, spinButton, freeSpin, adSpin, noSpin, freeSpinTimerText,
              freeSpinTimerTextBg, ProbabilityPanel, ProbabilityTemplate)
    OPERATIONS(SpinWheelButtonClicked, RewardPopupClosed, ShowProbabilityPanel)

    // It needs to know nothing.
    static PanelArgs GetArgs(int first, int second) { return PanelArgs(first, second); }

    void SpinWheelButtonClicked();  // nothing while it turns
    void RewardPopupClosed() {}
    void ShowProbabilityPanel();
    void closeButton_Clicked() override;  // the odds first
    // For a template whose prizes keep their proportions with an AspectFitter: they fill its content as far as its shape allows.
    void SetWheelSizeByAspectRatio();

    void init(const PanelArgs& args, const PanelLoads& linkedLoads) override;
    void show() override;
    void updateUI(UiUpdateKind) override { CheckSpinAvailability(); }
    void OnUpdate() override;
    void OnClosing() override;

private:
    void CheckSpinAvailability();
    void StartSpin();
    static void VideoSpinGranted(const Ref<UiCanvas_WheelOfFortune>& wheel);
    Routine SpinWheelRoutine(int field);
    void ShowPrize();
    void StopSound();

    RoutineHandle spinRoutine;
    WheelOfFortuneReward prize;  // of the latest turn
    bool spinLoopSoundActive = false;
    float refreshTimer = 0;  // seconds
    RoutineScheduler ownRoutines;
};

}  // namespace game
