// TutorialSystem: teaches while a run goes on. It stands on the main object as long as there is something to teach.
//
// For a swipe the game stands still until the player makes it, for something new until he has read about it. Both are shown by
// UiCanvas_Tutorial. What he has learned is noted in his flags.
#pragma once

#include <memory>

#include "engine/routine/Routine.h"
#include "game/config/enums/GlobalType.h"
#include "game/runner/input/InputActions.h"
#include "game/ui/panels/ScreenTools.h"
#include "game/ui/tutorial/TutorialType.h"

namespace game {

class BasicRunnerController;
class MainCharacterController;
class TutorialAsset;
class UiCanvas_Tutorial;

class TutorialSystem final : public Component, ScreenTools {
public:
    static inline Ref<TutorialSystem> instance;
    static TutorialSystem& GetOrCreateInstance();

    // ---- a swipe
    // The runner has come to a trigger that waits for one. With `acceptLastSwipe` the game doesn't stop for a move that he is
    // making.
    void StartWaitingForInput(GlobalType trigger, bool acceptLastSwipe);
    SwipeType waitForSwipe = SwipeType::None;
    // The player has done it, and the game goes on. Forced: or nobody waits for him any more.
    void InputReceived(bool force);
    // Counts the trigger. The tutorial is done with the step that ends it.
    void TriggerTutorialDone(GlobalType trigger);

    // ---- something new. One after the other.
    void ShowCollectableInfo(TutorialType type);
    // After so many seconds of the run.
    void ShowCollectableInfoDelay(float delay, TutorialType type);
    void StartStuntTutorial();
    void StartGlideTutorial();

    // The open hint. Without one an empty one opens; none while it is being loaded.
    static UiCanvas_Tutorial* GetTutorialPanel();

    // The run is over.
    void CancelAllTutorials();
    void Done();

    void OnCreate() override;
    void OnUpdate() override;
    void OnDestroy() override { CancelAllTutorials(); }

private:
    static MainCharacterController* FindRunner();
    static BasicRunnerController& BasicRunner();
    static void FreezeRunner(BasicRunnerController& runner);

    void WaitForSwipe();
    void WaitForTutorialPanel();

    Routine CollectableInfoRoutine(float delay, TutorialType type);
    Routine GlideTutorialRoutine();
    Routine StuntTutorialRoutine();
    // The swipe that leads to the next coin in the air, or None.
    static GlobalType FindWayToStuntCoin(const BasicRunnerController& runner);

    std::shared_ptr<TutorialAsset> tutorialAsset;
    GlobalType triggerType = GlobalType::None;   // that is waited for
    float minimumDisplayTimeLeft = 0;            // real seconds; before that the hint can't be answered
    bool waitForTutorialPanel = false;           // until it is closed
    TutorialType nextInfo = TutorialType::None;  // comes as soon as the open hint is closed
    RoutineScheduler ownRoutines;
    RoutineHandle collectableInfoHandle, glideTutorialHandle, stuntTutorialHandle;
};

}  // namespace game
