/*
 * Stops or slows the run to teach something, and lets it go on when the player has answered. There
 * are two kinds of waiting, both driven by OnUpdate: waitForSwipe for a move, which goes first,
 * and waitForTutorialPanel for an explanation that must be closed. Both end in InputReceived,
 * which gives back time, animation and, after a swipe, control. The routines for stunt, glide and
 * delayed hints only set these two states and wait until they are cleared. Whichever lesson ends
 * last calls Done, which removes the system.
 */
#include "game/ui/tutorial/TutorialSystem.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/app/services/PanelService.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/ResLoadBase.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/modes/BasicRunnerController.h"
#include "game/track/LevelController.h"
#include "game/track/blocks/Block.h"
#include "game/track/objects/Collectable.h"
#include "game/track/objects/LaneObject.h"
#include "game/ui/panels/GUIPanels.h"
#include "game/ui/tutorial/TutorialAsset.h"
#include "game/ui/tutorial/UiCanvas_Tutorial.h"

namespace game {

using enum GlobalType;

namespace {

constexpr const char* Name = "TutorialSystem";
constexpr int FirstMoves = 1;  // the number of the tutorial

// Below 0.7 the runner is held in his lane; from there on he is asked to swipe up.
constexpr float TimeToJump = 0.7f;       // on the ramp, from 0 to 1
constexpr float StuntInfoTime = 3;       // real seconds
constexpr float StuntCoinSight = 6;      // units
constexpr float StuntCoinPause = 0.05f;  // seconds between two looks for coins

constexpr float LetterSight = 500, LetterStep = 5;  // units ahead

SwipeType SwipeFor(GlobalType trigger) {
    switch (trigger) {
        case WaitForSwipeUpTrigger:
            return SwipeType::Up;
        case WaitForSwipeDownTrigger:
            return SwipeType::Down;
        case WaitForSwipeLeftTrigger:
            return SwipeType::Left;
        case WaitForSwipeRightTrigger:
            return SwipeType::Right;
        case WaitForHoldTrigger:
            return SwipeType::Hold;
        default:
            return SwipeType::None;
    }
}

// An earlier jump or slide doesn't help him now.
bool IsStillAt(SwipeType swipe, const MainCharacterController& runner) {
    // For left and right the last swipe alone decides. After a swipe up from which he has already
    // landed, the state is no longer Jumping and the answer is false.
    const MovementState state = runner.ActiveController->GetMovementState();
    if (swipe == SwipeType::Up && state != MovementState::Jumping) return false;
    if (swipe == SwipeType::Down && state != MovementState::Sliding) return false;
    return runner.lastSwipeType == swipe;
}

// A panel that is still loading counts too. Otherwise the waiting would end in the frames between
// the request and the moment the hint appears.
bool IsHintThere() {
    return ScreenTools::Panels().isPanelActiveOrLoading(PanelId::UiCanvas_Tutorial);
}

void CloseHint() {
    if (IsHintThere()) ScreenTools::Panels().CloseGUIPanel(PanelId::UiCanvas_Tutorial, false, false);
}

std::string FindNextLetter() {
    const LevelController& level = *LevelController::instance;
    const float start = GameConstants::PlayerTransform->Position().z;
    const Block* last = nullptr;
    // Looks ahead in steps of 5 units, so at 0, 5, 10 and so on up to 495. Several steps may fall
    // into one block, which is searched just once; places without a block are passed over. The
    // first block with a letter decides.
    for (float way = 0; way < LetterSight; way += LetterStep) {
        const Block* block = level.GetBlockFromPositionZ(start + way, false);
        if (!block || block == last) continue;
        last = block;
        for (const auto* collectable : block->node->GetAllBelow<Collectable>()) {
            if (collectable->CollectableType != LaneObjectType::Collectable_Letter) continue;
            DebugLog::Log(Name, "Letter found: {}", collectable->letter);
            return {collectable->letter};
        }
    }
    // With no letter in sight the hint still needs one to show.
    return "I";
}

}  // namespace

TutorialSystem& TutorialSystem::GetOrCreateInstance() {
    if (!instance) {
        Main::instance->node->Add<TutorialSystem>();
        DebugLog::Log(Name, DebugLevel::DLevel2, "TutorialSystem was not active when requested, added component");
    }
    return *instance;
}

void TutorialSystem::OnCreate() {
    instance = this;
    tutorialAsset = ResLoadBase::LoadBundleAsset<TutorialAsset>("XFiles/TutorialAsset", ".asset", 0);
    // With an empty asset the other methods need no null check: counting finds no state, and no
    // trigger completes the tutorial.
    if (!tutorialAsset) tutorialAsset = std::make_shared<TutorialAsset>();
    tutorialAsset->ResetCounts();
    DebugLog::Log(Name, DebugLevel::DLevel2, "TutorialSystem Started");
}

// The instance is cleared at once, so that GetOrCreateInstance makes a new system and doesn't hand
// out this one. As it destroys the system, it stands last wherever it is called.
void TutorialSystem::Done() {
    instance = {};
    Destroy(this);
}

// The routines go first, so that none of them goes on with a wait that has been cleared. The last
// swipe is forgotten too, or a later wait could accept it. The time scale and an open hint stay as
// they are.
void TutorialSystem::CancelAllTutorials() {
    ownRoutines.KillAll();
    waitForSwipe = SwipeType::None;
    triggerType = None;
    nextInfo = TutorialType::None;
    waitForTutorialPanel = false;
    if (MainCharacterController* runner = FindRunner()) runner->lastSwipeType = SwipeType::None;
}

MainCharacterController* TutorialSystem::FindRunner() {
    return LevelController::instance ? LevelController::instance->MainCharacterController.Get() : nullptr;
}

// Only for callers that know there is a runner: the routines are started after FindRunner has
// found one.
BasicRunnerController& TutorialSystem::BasicRunner() {
    return *FindRunner()->BasicRunner;
}

void TutorialSystem::FreezeRunner(BasicRunnerController& runner) {
    runner.ControlState = ControlStateFlags::MovementControl;
    runner.ForceStopAllMovement();
    // When time practically stands still all movement is taken from him. In slow motion only the
    // sideways part is, so he still moves forward along the ramp.
    if (Time::Scale() <= 0.01f)
        runner.Movement = Vector3(0);
    else
        runner.Movement.x = 0;
}

// ---------------------------------------------------------------------------------------------------- a swipe

void TutorialSystem::StartWaitingForInput(GlobalType trigger, bool acceptLastSwipe) {
    // One wait at a time: a second trigger is dropped, not queued.
    if (waitForSwipe != SwipeType::None) return;
    const SwipeType swipe = SwipeFor(trigger);
    MainCharacterController* runner = FindRunner();
    // A trigger without a swipe, such as None, ends here. The stunt routine relies on it when no
    // coin calls for a move.
    if (swipe == SwipeType::None || !runner) return;
    if (acceptLastSwipe && IsStillAt(swipe, *runner)) {
        DebugLog::Log(Name, DebugLevel::DLevel2, "Last swipe same as tutorial trigger {} triggerType {}", NameOf(swipe),
                      NameOf(trigger));
        return tutorialAsset->CountTrigger(FirstMoves, trigger);
    }
    DebugLog::Log(Name, "Tutorial start wait for {}", NameOf(trigger));
    // Must be set before the panel is opened, since the hint reads it to choose which swipe to
    // show.
    waitForSwipe = swipe;
    triggerType = trigger;
    // InputReceived switches the animation on again, so every wait has to end there.
    if (StateMachine* model = runner->GetMyAnimator()) model->SetEnabled(false);
    Main::SetTimescale(0, true);
    minimumDisplayTimeLeft = Configs().uiSettings.TutorialInputDisableTime;
    Panels().ShowGuiPanelAsync(PanelId::UiCanvas_Tutorial, UiCanvas_Tutorial::GetArgs(TutorialType::Movement));
}

void TutorialSystem::OnUpdate() {
    if (waitForSwipe != SwipeType::None)
        WaitForSwipe();
    else if (waitForTutorialPanel)
        WaitForTutorialPanel();
}

void TutorialSystem::WaitForSwipe() {
    MainCharacterController* runner = FindRunner();
    // The hint was closed or the runner is gone, so no answer can come. Without this the game
    // would stand still for good.
    if (!runner || !IsHintThere()) return InputReceived(true);
    // Set anew in each frame, so that nothing else that changes the time scale sets the run going
    // during the wait.
    Main::SetTimescale(0, false);
    MovementController& mode = *runner->ActiveController;
    if (Panels().isPanelActive(PanelId::UiCanvas_Tutorial)) {
        // In this time input is off, so that a swipe meant for the run doesn't close a hint he
        // hasn't seen. It is counted in unscaled time because scaled time stands still.
        if (minimumDisplayTimeLeft > 0) {
            mode.ControlState = ControlStateFlags::MovementControl;
            minimumDisplayTimeLeft -= Time::UnscaledDelta();
        } else if (runner->lastSwipeType == waitForSwipe) {
            if (waitForSwipe == SwipeType::Down) mode.Slide();  // out of the air the first swipe only landed him
            InputReceived(false);
            // Accepted: leave before the lines below stop the very move that the swipe has
            // started. If InputReceived was blocked, the wait is still on and the swipe is thrown
            // away.
            if (waitForSwipe == SwipeType::None) return;
        } else {
            mode.ControlState = ControlStateFlags::FullControl;
        }
    }
    mode.ForceStopAllMovement();
    // Forgotten in each frame, so only a swipe made since the last one can be the answer.
    runner->lastSwipeType = SwipeType::None;
}

// A forced end gives everything back but counts nothing, since the player hasn't made the move.
void TutorialSystem::InputReceived(bool force) {
    MainCharacterController* runner = FindRunner();
    if (!force && runner && !runner->ActiveController->ControlState.Has(ControlStateFlags::InputControl))
        return DebugLog::Log(Name, "InputReceived blocked");
    if (triggerType != None && !force) {
        DebugLog::Log(Name, "Tutorial input received for {}", NameOf(triggerType));
        tutorialAsset->CountTrigger(FirstMoves, triggerType);
    }
    CloseHint();
    // Tells a wait for a swipe from the end of an explanation, which also comes through here but
    // has no trigger. Only the first hands back full control.
    const bool waited = std::exchange(triggerType, None) != None;
    waitForSwipe = SwipeType::None;
    if (runner) {
        runner->lastSwipeType = SwipeType::None;
        if (waited) runner->ActiveController->ControlState = ControlStateFlags::FullControl;
        if (StateMachine* model = runner->GetMyAnimator()) model->SetEnabled(true);
    }
    Main::SetTimescale(1, true);
}

UiCanvas_Tutorial* TutorialSystem::GetTutorialPanel() {
    if (!IsHintThere()) Panels().ShowGUIPanel(PanelId::UiCanvas_Tutorial);
    return Panels().GetInstance<UiCanvas_Tutorial>();
}

void TutorialSystem::TriggerTutorialDone(GlobalType trigger) {
    tutorialAsset->CountTrigger(FirstMoves, trigger);
    // A trigger that hasn't come often enough leaves the tutorial open. After that the first state
    // with this trigger tells whether it is the last step.
    if (tutorialAsset->CountCompletedStates(FirstMoves, trigger) == 0) return;
    if (!tutorialAsset->GetState(FirstMoves, trigger).tutorialEnd) return;
    Data().userData.SetFlag(FlagValueKey::TutorialDone, true);
    Done();
}

// ---------------------------------------------------------------------------------------------------- something new

void TutorialSystem::ShowCollectableInfo(TutorialType type) {
    waitForTutorialPanel = true;
    if (IsHintThere()) {
        // There is room for one: a further request replaces the one that waits.
        nextInfo = type;
        return;
    }
    Panels().ShowGuiPanelAsync(PanelId::UiCanvas_Tutorial, UiCanvas_Tutorial::GetArgs(type));
    if (Time::Scale() > 0) GameplayHelpers::SlowMotion(0.3f, 0.5f, 0);
}

void TutorialSystem::WaitForTutorialPanel() {
    if (IsHintThere()) return Main::SetTimescale(0, false);
    // nextInfo is emptied before the call, so the same explanation doesn't come twice. The flag
    // stays set and the waiting goes on with the new hint.
    if (nextInfo != TutorialType::None) return ShowCollectableInfo(std::exchange(nextInfo, TutorialType::None));
    waitForTutorialPanel = false;
    InputReceived(true);
    GameplayHelpers::SlowMotion(0.6f, 0.1f, 1);
    // A delayed hint or a stunt lesson that still runs would be killed with the system, so the end
    // is left to them.
    if (Data().CheckTutorial() && !collectableInfoHandle.IsRunning() && !stuntTutorialHandle.IsRunning()) Done();
}

void TutorialSystem::ShowCollectableInfoDelay(float delay, TutorialType type) {
    // Only the latest request counts; its delay starts from the beginning.
    collectableInfoHandle.Kill();
    collectableInfoHandle = ownRoutines.Start(CollectableInfoRoutine(delay, type));
}

Routine TutorialSystem::CollectableInfoRoutine(float delay, TutorialType type) {
    co_await Seconds(delay);
    co_await Until([] { return !IsHintThere(); });
    if (!FindRunner()) co_return;
    ShowCollectableInfo(type);
    if (type != TutorialType::CollectLetter) co_return;
    // The letter can be written only into a panel that is there, and its setup hides the letter
    // box. If the hint is closed before it has opened, the wait ends as well.
    co_await Until([] { return Panels().isPanelActive(PanelId::UiCanvas_Tutorial) || !IsHintThere(); });
    if (auto* hint = Panels().GetInstance<UiCanvas_Tutorial>()) hint->ShowLetterInfo(FindNextLetter());
}

// ---------------------------------------------------------------------------------------------------- stunts

void TutorialSystem::StartStuntTutorial() {
    if (!stuntTutorialHandle.IsRunning() && FindRunner())
        stuntTutorialHandle = ownRoutines.Start(StuntTutorialRoutine(), {.owner = &BasicRunner()});
}

Routine TutorialSystem::StuntTutorialRoutine() {
    DebugLog::Log(Name, "StartStuntTutorial");
    BasicRunnerController& runner = BasicRunner();
    const Lane lane = LevelController::GetClosestLane(runner.node->Position().x);
    runner.WarpToLane(lane, 0);
    runner.AdjustCameraToLane(lane);
    auto isOnRamp = [&] { return runner.InStuntArea == StuntAreaState::Yes && !runner.StuntInProgress(); };
    // A pause keeps the loop going even past 0.7, so the swipe isn't asked for behind the pause
    // panel.
    while (isOnRamp() && (runner.GetCurrentStuntTiming() < TimeToJump || PanelService::Get().IsRunPaused())) {
        FreezeRunner(runner);
        co_await NextFrame();
    }
    runner.ControlState = ControlStateFlags::FullControl;
    if (isOnRamp()) StartWaitingForInput(WaitForSwipeUpTrigger, false);
    co_await Until([&] { return waitForSwipe == SwipeType::None && runner.StuntState != StuntState::OnStuntRamp; });
    if (!runner.StuntInProgress()) co_return;  // he learns it on the next ramp

    ShowCollectableInfo(TutorialType::Stunt);
    DebugLog::Log(Name, "Display panel for {} seconds", StuntInfoTime);
    // Three real seconds, without those spent in a pause. Closing the hint ends them early.
    for (float left = StuntInfoTime; left > 0 && IsHintThere(); co_await NextFrame()) {
        FreezeRunner(runner);
        if (!PanelService::Get().IsRunPaused()) left -= Time::UnscaledDelta();
    }
    CloseHint();
    // OnUpdate notices that the hint is gone, sets time going and clears the flag. Control is
    // given back only after that.
    co_await Until([this] { return !waitForTutorialPanel; });
    runner.ControlState = ControlStateFlags::FullControl;

    while (runner.StuntInProgress()) {
        // With None nothing is waited for, and the next look comes after 0.05 seconds.
        if (!runner.LaneChangeInProgress) StartWaitingForInput(FindWayToStuntCoin(runner), false);
        co_await Until([&] { return waitForSwipe == SwipeType::None || !runner.StuntInProgress(); });
        if (waitForSwipe != SwipeType::None) InputReceived(true);  // a swipe down has ended the stunt
        co_await Seconds(StuntCoinPause);
    }
    DebugLog::Log(Name, "StuntTutorial ended");
    Data().SetStuntTutorialDone(true);
    Done();
}

// Only active coins from his own place to 6 units ahead count: at z 100, those from 100 to 106.
// The nearest decides alone. If it lies in his lane the answer is None, even if others lie beside
// him.
GlobalType TutorialSystem::FindWayToStuntCoin(const BasicRunnerController& runner) {
    const Vector3 place = runner.node->Position();
    const LaneObject* nearest = nullptr;
    for (const StuntCoin& coin : runner.stuntCoins) {
        const LaneObject* object = coin.laneObj.Get();
        if (!object || !object->node->IsActiveInTree() || object->ObjectType != LaneObjectType::Collectable_Coin) continue;
        const Vector3 its = object->node->Position();
        if (coin.originalPos.z < place.z || its.z < place.z || its.z > place.z + StuntCoinSight) continue;
        if (!nearest || glm::distance(its, place) < glm::distance(nearest->node->Position(), place)) nearest = object;
    }
    if (!nearest) return None;
    const float x = nearest->node->Position().x;
    if (LevelController::GetClosestLane(x) == runner.CurrentLane) return None;
    return x < place.x ? WaitForSwipeLeftTrigger : WaitForSwipeRightTrigger;
}

// ---------------------------------------------------------------------------------------------------- the glide

void TutorialSystem::StartGlideTutorial() {
    if (!glideTutorialHandle.IsRunning() && FindRunner())
        glideTutorialHandle = ownRoutines.Start(GlideTutorialRoutine(), {.owner = &BasicRunner()});
}

Routine TutorialSystem::GlideTutorialRoutine() {
    BasicRunnerController& runner = BasicRunner();
    co_await Until([] { return LevelController::instance && LevelController::instance->InitializeDone(); });
    co_await Seconds(0.5);
    Panels().CloseGUIPanel(PanelId::UiCanvas_MissionTargetInfo, false, false);
    StartWaitingForInput(WaitForSwipeUpTrigger, false);
    co_await Until([this] { return waitForSwipe == SwipeType::None; });

    runner.JumpAngle = 90;
    // The rise of the jump is played without input; gliding is switched on anew in each frame
    // until the angle is down to 0.
    while (runner.JumpAngle > 0) {
        runner.ControlState = ControlStateFlags::MovementControl;
        runner.SetGlidingEnabled(true);
        co_await NextFrame();
    }
    // The finger that made the swipe doesn't count.
    while (!Input::Touches().empty() || PanelService::Get().IsRunPaused()) {
        Main::SetTimescale(0, true);
        co_await NextFrame();
    }
    runner.SetMovementState(MovementState::Dropping);  // out of a jump a swipe down would land him
    StartWaitingForInput(WaitForHoldTrigger, false);
    while (waitForSwipe == SwipeType::Hold) {
        runner.SetGlidingEnabled(true);
        co_await NextFrame();
    }
    MainCharacterController& character = *FindRunner();
    character.SetTrigger(RunnerParameters::GlideID);
    character.SetCapeTrigger(RunnerParameters::GlideID);
    Data().SetGlideTutorialDone(true);
    // An open or delayed explanation keeps the system alive; when it is closed,
    // WaitForTutorialPanel makes the same check and ends it.
    if (Data().CheckTutorial() && !waitForTutorialPanel && !collectableInfoHandle.IsRunning()) Done();
}

}  // namespace game
