/*
 * Decides which movement controller moves the character, and hands it the player's input, the
 * changes of speed and the events of the run. Swipes and queued keys meet in Do, while holds pass
 * through HandleHold and HandleTapEnd, which share holdActive. A change of mode goes through
 * ChangeActiveController, which ends the old controller before it starts the new one. The input
 * methods use ActiveController without a check, so OnCreate sets it first. The speed step is kept
 * in the statistics of the run and not here.
 */
#include "game/runner/MainCharacterController.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/app/Settings.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GameConstants.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/config/Mission.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/render/CurveController.h"
#include "game/runner/AutopilotController.h"
#include "game/runner/input/InputHandler.h"
#include "game/runner/modes/BasicRunnerController.h"
#include "game/runner/modes/SuperHeroController.h"
#include "game/runner/modes/WallRunController.h"
#include "game/track/LevelController.h"
#include "game/track/objects/LaneObject.h"

namespace game {

namespace {

constexpr const char* Name = "MainCharacterController";
constexpr float LengthOfKeys = 1000;  // as of a swipe

RunSession& Run() {
    return *Main::instance->RuntimeStatisticsValues;
}

// The modifier can raise the speed but not lower it: at a base of 10, a modifier of 0.5 still
// gives 10, and one of 1.5 gives 15.
float SpeedOf(const MovementController& mode) {
    return mode.BaseMovementSpeed() * std::max(1.0f, mode.SpeedUpModifier);
}

}  // namespace

// ---------------------------------------------------------------------------------------------------- life cycle

void MainCharacterController::OnCreate() {
    DisableAllControllers();
    // Only the pointer is set. The controller stays disabled, so that ChangeActiveController later
    // gets past its IsEnabled check and really starts it.
    ActiveController = BasicRunner.Get();
}

void MainCharacterController::OnStart() {
    SetLifeState(CharacterLifeState::Alive);
    SetItemHighJumpEnabled(false);
    SetCharacterScale(Configs().CharacterScale);
}

void MainCharacterController::OnDestroy() {
    EndAppearance();
}

void MainCharacterController::GeneralConfigsReload() {
    const GeneralConfigsAsset& configs = Configs();
    SetCharacterScale(configs.CharacterScale);
    for (MovementController* mode : AllControllers()) mode->InitSettings(configs);
}

// ---------------------------------------------------------------------------------------------------- who moves him

std::vector<MovementController*> MainCharacterController::AllControllers() const {
    return node->GetAll<MovementController>();
}

void MainCharacterController::DisableAllControllers() {
    for (MovementController* mode : AllControllers()) mode->SetEnabled(false);
}

void MainCharacterController::EnableCharacter() {
    SetEnabled(true);
    ActiveController = BasicRunner.Get();
    PreviousController = {};
    SetInvulnerable(false, 0);
    // A hold or keys left from before would otherwise act on the controller that CheckGameMode is
    // about to start.
    holdActive = false;
    pressedKeys.clear();
    CheckGameMode(0);
}

void MainCharacterController::DisableCharacter() {
    DisableAllControllers();
    SetEnabled(false);
    if (StateMachine* model = GetMyAnimator()) model->node->SetLocalRotation(NoRotation);
}

void MainCharacterController::CheckGameMode(float startDistance) {
    // Holds are switched off for whatever mode comes; only the Default branch then lets
    // BasicRunner check whether it wants them.
    if (InputHandler::instance) {
        InputHandler::instance->actions.ProcessHolds = false;
        InputHandler::instance->actions.ProcessHoldAfterSwipe = false;
    }
    switch (LevelController::instance->CurrentGameMode) {
        case GameMode::SuperHero:
            ChangeActiveController(*SuperHeroRunner, startDistance, false);
            return DisableShadow();
        case GameMode::WallRun:
            ChangeActiveController(*WallRunner, startDistance, true);
            WallRunner->allowTwoSides = false;
            return DisableShadow();
        case GameMode::Default:
            ChangeActiveController(*BasicRunner, startDistance, true);
            EnableShadow(node->Position());
            BasicRunner->CheckEnableProcessHolds();
            return;
        default:
            return;
    }
}

void MainCharacterController::ChangeActiveController(MovementController& mode, float startDistance, bool applyCurveSettings) {
    // The old controller is ended before the new one starts, so the two do not move him at the
    // same time. Passing the active mode itself ends nothing.
    if (ActiveController && ActiveController != &mode) ActiveController->DisableController();
    DebugLog::Log(Name, DebugLevel::DLevel2, "ChangeActiveController from {} to {}",
                  ActiveController ? ActiveController->Type().Name() : "none", mode.Type().Name());
    PreviousController = ActiveController;
    ActiveController = &mode;
    // The lane is handed over before EnableController runs, so the new mode starts in the lane
    // where the old one left him.
    if (PreviousController) mode.CurrentLane = PreviousController->CurrentLane;
    // A mode that already runs is not started afresh, and its curve settings are not applied
    // again.
    if (mode.IsEnabled()) return;
    mode.EnableController(startDistance);
    if (applyCurveSettings && CurveController::Instance) CurveController::Instance->ChangeCurveSettings(mode.GetCurveSettings());
}

// ---------------------------------------------------------------------------------------------------- what the player wants

SwipeType MainCharacterController::HandleSwipeInput(float dx, float dy) {
    DebugLog::Log(Name, DebugLevel::DInputs, "swipe X {} Y {}", dx, dy);
    // The longer axis decides, and a tie goes to the side: (-30, 30) is Left with length 30. Up is
    // a positive dy.
    if (std::abs(dx) >= std::abs(dy)) return Do(dx > 0 ? SwipeType::Right : SwipeType::Left, std::abs(dx));
    return Do(dy > 0 ? SwipeType::Up : SwipeType::Down, std::abs(dy));
}

SwipeType MainCharacterController::Do(SwipeType move, float swipeLength) {
    MovementController& mode = *ActiveController;
    // Only the time is noted; the move is still passed on to the mode. Continue uses this time to
    // repeat a swipe that came a little too early.
    if (!mode.ControlState.Has(ControlStateFlags::InputControl)) refusedTime = Time::Now();
    if (move == SwipeType::Right) mode.MoveRight(swipeLength);
    if (move == SwipeType::Left) mode.MoveLeft(swipeLength);
    if (move == SwipeType::Up) mode.Jump();
    if (move == SwipeType::Down) {
        mode.Slide();
        // A slide also ends a hold that is going on, so the mode gets its Release and holdActive
        // does not stay set.
        HandleTapEnd();
    }
    return lastSwipeType = move;
}

bool MainCharacterController::HandleHold() {
    if (holdActive) return false;
    // True only for the call that begins the hold. If the mode refuses, holdActive stays false and
    // the next call asks again, as happens on each frame while Space is down.
    return holdActive = ActiveController->Hold();
}

void MainCharacterController::HandleTapEnd() {
    if (!holdActive) return;
    // Cleared before the call, so one hold gives one Release even if that leads back here.
    holdActive = false;
    ActiveController->Release();
}

void MainCharacterController::CheckKeyboardInput() {
    // In this order, so that he jumps to the side, or slides there.
    for (auto [key, move] : {std::pair{Key::Up, SwipeType::Up},
                             {Key::Right, SwipeType::Right},
                             {Key::Left, SwipeType::Left},
                             {Key::Down, SwipeType::Down}})
        if (Input::WentDown(key)) pressedKeys.push_back(move);
    // One move per call, the oldest first. Up and Right pressed in the same frame give the jump
    // now and the lane change on the next call, and nothing is lost.
    if (!pressedKeys.empty()) {
        Do(pressedKeys.front(), LengthOfKeys);
        pressedKeys.erase(pressedKeys.begin());
    }
    if (Input::IsDown(Key::Space)) HandleHold();
    if (Input::WentUp(Key::Space)) HandleTapEnd();
    if (!Settings::features().debug_window) return;
    // Digits 1 to 5 ask for steps 0 to 4; SetSpeed cuts off what the configuration does not have.
    for (int step = 0; step < 5; step++)
        if (Input::WentUp(static_cast<Key>(static_cast<int>(Key::Digit1) + step))) SetSpeed(step);
}

void MainCharacterController::StartAutopilot() {
    if (!Get<AutopilotController>()) node->Add<AutopilotController>();
}

void MainCharacterController::StopAutopilot() {
    Destroy(Get<AutopilotController>());
}

// ---------------------------------------------------------------------------------------------------- speed

void MainCharacterController::SetSpeed(int step) {
    // With 4 steps the range is 0 to 3, so 7 becomes 3. The inner max keeps the upper bound at 0
    // when no steps are configured, since std::clamp needs a lower bound that is not above the
    // upper.
    step = std::clamp(step, 0, std::max(Configs().SpeedIncreaseSteps - 1, 0));
    Run().SetStat(StatValueKey::SpeedIncreaseCount, step);
    // Block generation counts one higher than the statistic: step 2 sets 3 here.
    LevelController::instance->BlockGenSpeedIncrease = static_cast<uint8_t>(step + 1);
    DebugLog::Log(Name, DebugLevel::DLevel2, "Speed set to {}", ActiveController->BaseMovementSpeed());
}

void MainCharacterController::IncreaseSpeed(bool checkMinimum) {
    int steps = Run().GetStat(StatValueKey::SpeedIncreaseCount);
    // The count stops one below the number of steps: with 4 steps it goes from 2 to 3 and then
    // stays there.
    if (steps < Configs().SpeedIncreaseSteps - 1) Run().AddStat(StatValueKey::SpeedIncreaseCount, 1);
    if (checkMinimum) CheckMinSpeedReached();
}

// Raises the speed step to the least one the mission asks for. False means that it has just been
// raised; true means that it was high enough, or that there is no mission or no such rule.
bool MainCharacterController::CheckMinSpeedReached() {
    const GeneralConfigsAsset& configs = Configs();
    const Mission* mission = GameplayHelpers::GetCurrentMission();
    if (!configs.HasFlag(GeneralFlag::SpeedPerStar) || !mission) return true;
    // The configured speeds count from 1 and the statistic from 0, so a least speed of 3 means
    // step 2. A value of 0 gives -1, which means that the mission sets none and the default is
    // taken.
    int minimum = mission->GetMinSpeed(mission->completion) - 1;
    if (minimum < 0) minimum = configs.missionSettings.GetDefaultMinSpeed(mission->completion) - 1;
    if (Run().GetStat(StatValueKey::SpeedIncreaseCount) >= minimum) return true;
    Run().SetStat(StatValueKey::SpeedIncreaseCount, minimum);
    LevelController& level = *LevelController::instance;
    level.speedUpDistanceCounter = level.nextStartBlockIncreasesSpeedPlayer = 0;
    return false;
}

float MainCharacterController::GetMovementSpeed() const {
    return ActiveController ? ActiveController->CurrentMovementSpeed() : 0;
}

float MainCharacterController::GetBaseMovementSpeed() const {
    return SpeedOf(*ActiveController);
}

float MainCharacterController::GetDefaultModeBaseMovementSpeed() const {
    return SpeedOf(*BasicRunner);
}

float MainCharacterController::GetDefaultModeMovementSpeed() const {
    // Gives 0 while another mode moves him, unlike the base speed above, which is given in either
    // case.
    return BasicRunner->IsEnabled() ? BasicRunner->CurrentMovementSpeed() : 0;
}

// ---------------------------------------------------------------------------------------------------- for others

bool MainCharacterController::IsLaneHeightChangeOngoing() const {
    return BasicRunner && BasicRunner->IsLaneHeightChangeInProgress();
}

bool MainCharacterController::IsOffRoad() const {
    return ActiveController->IsHopping() || ActiveController == WallRunner.Get();
}

void MainCharacterController::EndRun() {
    LevelController::instance->RunEnding = true;
    ActiveController->RunEnded();
}

void MainCharacterController::Continue(double earlyWish) {
    ActiveController->Continue();
    // The mode goes on first, so that it can take the move. With earlyWish 0.3, a swipe refused
    // 0.2 seconds ago is done now, and one refused 0.5 seconds ago is dropped.
    if (Time::Now() - refusedTime < earlyWish) Do(lastSwipeType, LengthOfKeys);
}

// Sweeps a box of no travel over the lanes ahead and gives each active object once, in the order
// of the hits and not by distance. At most 30 hits are taken, and several colliders of one object
// use up several of them.
std::vector<LaneObject*> MainCharacterController::GetCollectablesInFront(float distance) const {
    const float lane = LevelController::LaneWidth(), near = node->Position().z;
    const Vector3 center = ActiveController->StandCollider->WorldBounds().Center();
    // The centre lies half the distance ahead and the box reaches half the distance both ways, so
    // for 20 it covers 0 to 20 in front of his collider's centre.
    const Vector3 from(LevelController::GetLaneXPos(Lane::Middle), center.y, center.z + distance / 2);
    std::array<Hit, 30> hits;
    int count =
        Physics::BoxCast(from, {4 * lane, 8 * lane, distance / 2}, Forward, 0, GameConstants::LayerMask_Collectable, hits);
    std::vector<LaneObject*> found;
    for (const Hit& hit : std::span(hits).first(count)) {
        auto* object = GameplayHelpers::GetLaneObject(hit.collider.Get());
        if (!object || !object->node->IsActiveInTree() || std::ranges::find(found, object) != found.end()) continue;
        float z = object->node->Position().z;
        // The object's own position counts, not its collider: at z 100 with distance 20, one
        // standing at 121 is left out even if its collider reaches into the box.
        if (z >= near && z <= near + distance) found.push_back(object);
    }
    return found;
}

}  // namespace game
