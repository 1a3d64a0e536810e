/*
 * Carries the runner through a scooter stunt: from touching the trigger box of a ramp, over the
 * ride up it, to the jump, the flight and the landing. EnterStuntArea records the ramp's place and
 * starts StuntRampRoutine, which sets his height frame by frame, first along the ramp and then
 * along the flight. StartStuntJump plans that flight and starts PerformStuntRoutine, which moves
 * StuntState on as he passes planned points. EndStunt stops both routines and resets what they
 * share: InStuntArea, StuntState, the vehicle, the speed and the view. Coins lifted at take-off
 * are pulled to him afterwards.
 */
#include "game/runner/modes/RunnerStunts.h"

#include "engine/core/Random.h"
#include "engine/physics/BoxCollider.h"
#include "game/app/AudioSystem.h"
#include "game/app/InputId.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/app/services/AnalyticsService.h"
#include "game/app/services/ResourceService.h"
#include "game/app/services/UiEventService.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/GameConstants.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/tools/SceneTools.h"
#include "game/render/EffectPlayer.h"
#include "game/render/camera/CameraController.h"
#include "game/resources/ResLoad.h"
#include "game/runner/GameplayCanvas.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/modes/BasicRunnerController.h"
#include "game/track/LevelController.h"
#include "game/track/blocks/Block.h"
#include "game/track/blocks/PlacedBlock.h"
#include "game/track/objects/LaneAsset.h"
#include "game/track/objects/LaneObject.h"
#include "game/track/objects/LaneObjectMover.h"
#include "game/track/objects/LevelTrigger.h"

namespace game {

namespace {

// Ways of the flight, in track units.
constexpr float ShortestRise = 16, RiseBehindRamp = 8;
// Has to stay below RiseBehindRamp: PerformStuntRoutine waits for this point first and then for
// topZ, which is at least 8 behind the ramp.
constexpr float ClearOfRamp = 4;  // behind it, so that neither he nor the view falls into it
constexpr float FallWay = 12;     // as steep as his jumps
constexpr float LandingWay = 3;   // that is free in front of the next block

constexpr float TrickShare = 0.8f, SlowestTrick = 0.7f;  // of the time in the air, and of its usual speed
constexpr int FirstStuntJump = 10;                       // the JumpType of a character's first stunt
constexpr float SafeAfterStunt = 0.5f;                   // seconds

const StuntVehicleSettings& StuntSettings() {
    return Configs().stuntVehicleSettings;
}

// The way done between the two bounds, from 0 to 1. Where the stretch is empty or reversed it
// gives 0 or 1 at once instead of dividing by zero.
float Share(float value, float from, float to) {
    return to > from ? std::clamp((value - from) / (to - from), 0.0f, 1.0f) : value >= to;
}

}  // namespace

// The cast holds only for an object that is the RunnerStunts part of a BasicRunnerController; on
// one created by itself it would be undefined behaviour.
BasicRunnerController& RunnerStunts::Controller() {
    return static_cast<BasicRunnerController&>(*this);
}

const BasicRunnerController& RunnerStunts::Controller() const {
    return static_cast<const BasicRunnerController&>(*this);
}

// ---------------------------------------------------------------------------------------------------- the stunt area

void RunnerStunts::EnterStuntArea(const LevelTrigger& trigger) {
    BasicRunnerController& mode = Controller();
    const auto* box = trigger.Get<BoxCollider>();
    if (!box || InStuntArea != StuntAreaState::No) return;
    const Bounds bounds = box->WorldBounds();
    if (bounds.max.z < mode.node->Position().z) return;
    // He turns away, and may still come back.
    if (LevelController::GetClosestLane(bounds.Center().x) != mode.WantedLane()) return;
    // From here on the trigger is used up, even if no vehicle is found below. The returns above
    // leave the colliders on, so that it can still be hit when he comes back to its lane.
    for (BoxCollider* collider : trigger.node->GetAllBelow<BoxCollider>()) collider->SetEnabled(false);

    const Node* stand = trigger.node->Child(1) ? trigger.node->Child(1)->Child(0) : nullptr;
    Node* holder = stand ? stand->Child(0) : nullptr;
    Node* vehicle = holder ? CharacterAppearance::GetVehicleFromHolder(*holder) : nullptr;
    if (!vehicle || vehicle->Layer() != GameConstants::layer_MainCharacter) return;

    StuntAreaStart = bounds.min.z;
    StuntAreaEnd = bounds.max.z;
    // As far behind the end as the start is before it: 100 to 110 gives 120. If he rides past the
    // end without jumping, TrackStuntArea marks the lane as used only from here on.
    StuntAreaEndLate = 2 * StuntAreaEnd - StuntAreaStart;
    StuntAreaX = bounds.Center().x;
    groundY = trigger.node->Position().y;
    StuntLaneAsset = trigger.Get<LaneAsset>();
    const Block* block = trigger.node->GetAbove<Block>();
    // PlanFlight tries to have him down by here: 3 units before the end of the block, or before
    // StuntAreaEndLate if there is no block.
    freeUntil = (block ? block->MyBlockPromise->EndZ() : StuntAreaEndLate) - LandingWay;

    InStuntArea = StuntAreaState::Yes;
    mode.ForgetJump();
    mode.Runner().EquipVehicle(*vehicle, VehicleType::Scooter);
    SceneTools::Destroy(holder);
    GameplayCanvas::Get().StuntAreaEntered();
    if (!DataHandler::instance->IsStuntTutorialDone())
        UiEventService::Get().DefaultBehaviour(Vantor::Input::ID::Event_Mission_StuntTutorial, "", nullptr);
    // A second routine beside a running one would write Movement.y twice a frame and begin the
    // ride again, with another effect and icon.
    if (!StuntRampHandle.IsRunning() && !PerformStuntHandle.IsRunning()) StuntRampHandle = routines.Start(StuntRampRoutine());
}

float RunnerStunts::GetCurrentStuntTiming() const {
    return Share(Controller().node->Position().z, StuntAreaStart, StuntAreaEnd);
}

bool RunnerStunts::IsAtStuntRamp() const {
    const float z = Controller().node->Position().z;
    // Goes by the bounds alone. They stay as they are when the area has ended, so this can be true
    // while InStuntArea is No.
    return StuntAreaEnd > StuntAreaStart && z >= StuntAreaStart && z < StuntAreaEnd + ViewWay;
}

int RunnerStunts::GetStuntAreaIndex() const {
    const std::vector<float> thresholds = GameplayCanvas::Get().GetStuntThresholds();
    // The thresholds have to be in ascending order. With 0, 0.4 and 0.8 a timing of 0.5 finds 0.8
    // as the next one, at index 2, and the result is 1. Before the first threshold it is 0 as
    // well.
    const auto next = std::ranges::upper_bound(thresholds, GetCurrentStuntTiming());
    return std::max(static_cast<int>(next - thresholds.begin()) - 1, 0);
}

bool RunnerStunts::IsInFinalStuntThreshold() const {
    return GetStuntAreaIndex() >= static_cast<int>(GameplayCanvas::Get().GetStuntThresholds().size()) - 1;
}

void RunnerStunts::TrackStuntArea() {
    if (InStuntArea == StuntAreaState::No) return;
    const BasicRunnerController& mode = Controller();
    const Vector3 place = mode.node->Position();
    const bool isFree = !PerformStuntHandle.IsRunning() && !mode.JumpInProgress;
    if (InStuntArea == StuntAreaState::WaitingForLateAnalytics) {
        if (isFree && place.z >= StuntAreaEndLate) StuntAreaExpired(false, true);
    } else if (isFree && std::abs(place.x - StuntAreaX) > 2) {
        StuntAreaExpired(false, true);
    } else if (isFree && place.z >= StuntAreaEnd) {
        StuntAreaExpired(false, false);
        // StuntAreaExpired returns early while StuntRampRoutine still runs, and the state stays
        // Yes. He goes on to the waiting state only if it went through; otherwise the next call
        // tries again.
        if (InStuntArea == StuntAreaState::No) InStuntArea = StuntAreaState::WaitingForLateAnalytics;
    } else {
        GameplayCanvas::Get().UpdateStuntView(GetCurrentStuntTiming());
    }
}

void RunnerStunts::StuntAreaExpired(bool abandoned, bool markUsed) {
    const bool leavesRun = Main::instance->menuIsLoading;
    // A running routine keeps the area, as it tidies up itself when it ends. Only the way to the
    // menu kills both, whatever they are doing, and then the canvas is told nothing.
    const bool isBusy = PerformStuntHandle.IsRunning() || StuntRampHandle.IsRunning();
    if (!leavesRun && (InStuntArea == StuntAreaState::No || isBusy)) return;
    if (StuntInProgress()) Controller().view.FollowRun();
    if (leavesRun) {
        PerformStuntHandle.Kill();
        StuntRampHandle.Kill();
    } else {
        // Both -1 and 2 lie outside the 0 to 1 of GetCurrentStuntTiming, so neither can be taken
        // for the moment of a jump.
        GameplayCanvas::Get().StuntStarted(abandoned ? -1 : 2, StuntType::None);
        if (markUsed && StuntLaneAsset) StuntLaneAsset->used = true;
    }
    InStuntArea = StuntAreaState::No;
    StuntState = StuntState::None;
    MainCharacterController& runner = Controller().Runner();
    runner.DestroyVehicle();
    const ParameterId fall = Controller().IsGliding ? RunnerParameters::GlideID : RunnerParameters::DropId;
    if (Controller().DropInProgress) runner.SetTrigger(fall);  // the scooter had it
}

void RunnerStunts::PauseStuntRoutines() {
    PerformStuntHandle.Pause();
    StuntRampHandle.Pause();
}

void RunnerStunts::ResumeStuntRoutines() {
    PerformStuntHandle.Resume();
    StuntRampHandle.Resume();
}

// ---------------------------------------------------------------------------------------------------- the ride

void RunnerStunts::BeginRide() {
    BasicRunnerController& mode = Controller();
    mode.SpeedUpModifier = StuntSettings().stuntRampSpeedIncrease;
    ScooterFireEffect = LevelController::instance->PlayEffect(EffectId::Effect_Scooter_Fire, mode.node->Position(), mode.node);
    StuntRampIndicator = GameplayCanvas::Get().AddPowerUpIndicator(SpriteId::Icon_Huaban);
}

// May run twice, from StuntRampRoutine and again from ResetStunt: the emptied references keep the
// effect and the icon from being ended a second time.
void RunnerStunts::EndRide() {
    Controller().SpeedUpModifier = 1;
    if (ScooterFireEffect) ScooterFireEffect->Stop();
    ScooterFireEffect = {};
    if (StuntRampIndicator) SceneTools::Destroy(StuntRampIndicator.Get());
    StuntRampIndicator = {};
}

float RunnerStunts::GetRampHeight(float z) const {
    const StuntVehicleSettings& settings = StuntSettings();
    return settings.stuntRampCurve.At(Share(z, StuntAreaStart, StuntAreaStart + settings.stuntRampLength)) *
           settings.stuntRampHeight;
}

// Plays the jump curve in two halves: 0 to 0.5 from takeOffZ to topZ, a wait at 0.5 until fallZ,
// then 0.5 to 1 over FallWay. With take-off at 100, the top at 118 and the fall from 158, z = 109
// reads the curve at 0.25 and z = 164 at 0.75.
float RunnerStunts::GetFlightHeight(float z) const {
    const StuntVehicleSettings& settings = StuntSettings();
    // A jump whose second half waits.
    if (z > fallZ) return settings.stuntFlyHeight * settings.stuntJumpCurve.At(0.5f + Share(z, fallZ, fallZ + FallWay) / 2);
    return Lerp(takeOffHeight, settings.stuntFlyHeight, settings.stuntJumpCurve.At(Share(z, takeOffZ, topZ) / 2));
}

// He may come down on it from a jump.
bool RunnerStunts::MeetsRamp(float height) const {
    const BasicRunnerController& mode = Controller();
    const bool isInAir = mode.JumpInProgress || mode.DropInProgress;
    // Looks at where this step would bring him: 2.5 above groundY with a Movement.y of -0.6, he
    // meets a ramp that is 2 high, as 1.9 is below it.
    return !isInAir || mode.node->Position().y + mode.Movement.y <= groundY + height;
}

// Upwards only, so that he comes down upright.
void RunnerStunts::Lean(float slope) {
    const StuntVehicleSettings& settings = StuntSettings();
    // Twice the average slope counts as the steepest: a ramp 4 high and 10 long gives 0.8, so on a
    // slope of 0.4 he leans by half of stuntRampCharXRotation.
    const float steepest = 2 * settings.stuntRampHeight / settings.stuntRampLength;
    if (Node* visuals = Controller().Runner().Visuals.Get())
        visuals->SetLocalAngles({settings.stuntRampCharXRotation * std::clamp(slope / steepest, 0.0f, 1.0f), 0, 0});
}

Routine RunnerStunts::StuntRampRoutine() {
    BasicRunnerController& mode = Controller();
    BeginRide();
    while (!mode.IsDead()) {
        // Where he will be after this step, so that the height found for it fits the place he
        // reaches.
        const float z = mode.node->Position().z + mode.Movement.z;
        if (!StuntInProgress() && z >= StuntAreaEnd) break;
        const float height = StuntInProgress() ? GetFlightHeight(z) : GetRampHeight(z);
        if (StuntInProgress() || MeetsRamp(height)) {
            if (!StuntInProgress() && mode.GetMovementState() != MovementState::ClimbingRamp) {
                mode.SetMovementState(MovementState::ClimbingRamp);
                mode.Runner().SetCapeTrigger(RunnerParameters::StartSuperHeroFlyId);  // over the flames
            }
            // The way from his present height to the curve, not a speed. It replaces the
            // Movement.y set before, so gravity or a jump can't add up with it.
            mode.Movement.y = groundY + height - mode.node->Position().y;
            mode.LaneChangeHopActive = true;
            if (mode.Movement.z > 0) Lean(mode.Movement.y / mode.Movement.z);
        }
        GameplayCanvas::Get().SetPowerUpLeft(StuntRampIndicator.Get(), 1 - GetCurrentStuntTiming());
        co_await NextFrame();
    }
    // Still in a stunt here means that he died, since the break above needs the stunt to be over.
    // EndStunt does the rest then, including EndRide.
    if (StuntInProgress()) co_return EndStunt(false);
    EndRide();
    mode.SetForwardRotation();
}

// ---------------------------------------------------------------------------------------------------- the stunt

void RunnerStunts::StartStuntJump() {
    StuntState = StuntState::OnStuntRamp;
    landsBehindRamp = false;
    PlanFlight();
    PerformStuntHandle = routines.Start(PerformStuntRoutine());
}

void RunnerStunts::PlanFlight() {
    const BasicRunnerController& mode = Controller();
    const Vector3 place = mode.node->Position();
    takeOffZ = place.z;
    takeOffHeight = place.y - groundY;
    // Taking off at 100 from a ramp that ends at 110, he is at the top at 118, the greater of 116
    // and 118. Taking off late, at 108, he gets there at 124 and still has his 16 units to rise.
    topZ = std::max(takeOffZ + ShortestRise, StuntAreaEnd + RiseBehindRamp);
    // He stays up as long as the way is free, but for stuntFlyDuration at most. With topZ 118, 2
    // seconds at 20 units a second and freeUntil 197, the smaller of 185 and 158 counts: he falls
    // from 158 and is down at 170. On a block that is too short topZ wins, and he falls right from
    // the top, even beyond freeUntil.
    fallZ = std::clamp(freeUntil - FallWay, topZ, topZ + StuntSettings().stuntFlyDuration * mode.TargetMovementSpeed());
}

int RunnerStunts::PickStunt() const {
    const DataHandler& player = *DataHandler::instance;
    const CharacterType character = player.GetSelectedCharacter();
    const std::vector<Stunt>& stunts = ResLoad::instance->characterInfoAsset->GetStunts(character);
    // One index stands for the clip, the JumpType and the entry in this list, so it has to be
    // valid for the clips and the list alike.
    const int count = std::min(StuntClipCount, static_cast<int>(stunts.size()));
    std::vector<int> learned;
    for (int i = 0; i < count; i++)
        if (player.GetCharacterStuntLevel(character, stunts[i].StuntType) >= 1) learned.push_back(i);
    // If he has learned none, any of them may come. With no stunts at all the result is 0, which
    // PerformStuntRoutine checks against the list before it reads the type.
    if (!learned.empty()) return learned[Random::Int(0, static_cast<int>(learned.size()))];
    return count > 0 ? Random::Int(0, count) : 0;
}

void RunnerStunts::ShowStunt(int stunt) {
    BasicRunnerController& mode = Controller();
    MainCharacterController& runner = mode.Runner();
    const CharacterInfo& character = ResLoad::instance->GetCharacterInfo(runner.currentCharacter);
    if (StateMachine* model = runner.GetMyAnimator()) {
        const float seconds = (fallZ + FallWay - takeOffZ) / std::max(mode.TargetMovementSpeed(), 1.0f);
        // Fits the clip into 80 % of the flight: 40 units at 20 a second take 2 seconds, so a clip
        // of 2.4 seconds runs at 2.4 / 1.6 = 1.5. One of 0.8 seconds would run at 0.5 and is held
        // at 0.7, so it ends earlier.
        model->SetFloat(RunnerParameters::StuntPaceId,
                        std::max(model->ClipLength("Stunt" + std::to_string(stunt)) / (TrickShare * seconds), SlowestTrick));
        // Set before the JumpId trigger, so that the jump finds its stunt when it starts: stunt 2
        // is JumpType 12.
        model->SetInt(RunnerParameters::JumpTypeID, FirstStuntJump + stunt);
    }
    runner.ResetTriggers();
    runner.SetTrigger(RunnerParameters::JumpId);
    runner.SetCapeTrigger(RunnerParameters::StartSuperHeroFlyId);  // some stunts he does lying flat in the air
    const std::string trigger = character.characterModelAsset->GetStuntClipName(VehicleType::Scooter, stunt);
    if (runner.VehicleAnimator && !trigger.empty()) runner.VehicleAnimator->SetTrigger(trigger);
    if (AudioSystem::instance) AudioSystem::instance->CreateLoopingEffectSound(LoopingSound::JumpJ, 1, 1, false, 0);
}

Routine RunnerStunts::PerformStuntRoutine() {
    BasicRunnerController& mode = Controller();
    const int stunt = PickStunt();
    ShowStunt(stunt);
    mode.view.FollowStunt();
    CollectStuntCoins(StuntSettings().coinCheckRange, StuntSettings().stuntFlyHeight);
    Main::instance->RuntimeStatisticsValues->AddStat(StatValueKey::StuntsPerformed, 1);
    if (StuntLaneAsset) StuntLaneAsset->used = true;
    mode.Runner().stuntLaneMissed = false;  // he needs no tip any more
    const std::vector<Stunt>& stunts =
        ResLoad::instance->characterInfoAsset->GetStunts(DataHandler::instance->GetSelectedCharacter());
    const bool isKnown = stunt < static_cast<int>(stunts.size());
    const StuntType type = isKnown ? stunts[stunt].StuntType : StuntType::None;
    GameplayCanvas::Get().StuntStarted(GetCurrentStuntTiming(), type);
    AnalyticsService::Get().Stunt(LevelController::instance->currentBlock.Get(), static_cast<int>(type), mode.node->Position());

    // Each pair is the state to enter and the z where it begins. With the ramp's end at 110, topZ
    // 118 and fallZ 158 these are 114, 118 and 170.
    for (auto [next, from] : {std::pair{StuntState::PerformingStunt, StuntAreaEnd + ClearOfRamp},
                              {StuntState::StuntFly, topZ},
                              {StuntState::None, fallZ + FallWay}}) {
        while (mode.node->Position().z < from) co_await NextFrame();
        if (landsBehindRamp) co_return EndStunt(true);
        // None is left to EndStunt, which would otherwise see no stunt in progress and skip the
        // invulnerability.
        if (next != StuntState::None) StuntState = next;
    }
    // This kills the handle of the very routine that is running, so what follows has to get by
    // without another co_await.
    EndStunt(false);
    mode.DropInProgress = true;  // until now
    mode.Land();
    mode.DropInProgress = false;  // also when he ran already
    mode.JumpIfWanted();
}

// On the ramp the landing is put off: PerformStuntRoutine sees the flag once he is 4 units behind
// it. Later the stunt ends at once.
void RunnerStunts::LandEarly() {
    if (StuntState == StuntState::OnStuntRamp)
        landsBehindRamp = true;
    else
        EndStunt(true);
}

void RunnerStunts::EndStunt(bool powerBoom) {
    BasicRunnerController& mode = Controller();
    // Has to come before ResetStunt, which clears the StuntState.
    if (StuntInProgress()) {
        if (mode.IsInAir()) PowerBoomOnLanding = powerBoom;
        mode.Runner().SetInvulnerable(SafeAfterStunt);
    }
    if (AudioSystem::instance) AudioSystem::instance->ClearLoopingEffectSound();
    ResetStunt();
    DebugLog::Log("BasicRunnerController", "EndStunt");
    // Left running, PerformStuntRoutine would set StuntState again at its next point, and
    // StuntRampRoutine could lift him once more.
    StuntRampHandle.Kill();
    PerformStuntHandle.Kill();
    if (mode.IsInAir() && !mode.IsDead()) mode.RequestQuickLanding();
}

void RunnerStunts::ResetStunt() {
    BasicRunnerController& mode = Controller();
    const RunSession& run = *Main::instance->RuntimeStatisticsValues;
    if (run.MissionType == MissionType::Get_StuntPoints) GameplayCanvas::Get().UpdateStuntPointsValueAndUi(true);
    EndRide();
    mode.IsGliding = false;
    if (mode.IsOnRamp) mode.ExitRamp();
    TryReleasingStuntCoins();
    StuntState = StuntState::None;
    InStuntArea = StuntAreaState::No;
    mode.Runner().DestroyVehicle();
    mode.SetForwardRotation();
    // Only after StuntState is cleared, as RunnerView::FollowRun does nothing while it is
    // OnStuntRamp.
    mode.view.FollowRun();
}

void RunnerStunts::ClearWayAhead() {
    BasicRunnerController& mode = Controller();
    LevelController& level = *LevelController::instance;
    const Vector3 place = mode.node->Position();
    mode.view.FollowRun();
    level.PlayEffect(EffectId::Effect_Character_Power_Boom, place, mode.node);
    level.DisableLaneObjectsInCurrentBlockAsync(place.z + Configs().ResumeRunCutOffDistance, false);
    if (CameraController::instance)
        CameraController::instance->ShakeCamera(CameraShakeType::Character_Power_Boom_Shake, 1.25f, 1.5f);
}

void RunnerStunts::OverrideStuntClips(const std::vector<std::shared_ptr<AnimationClip>>& clips) {
    // PickStunt stays below this count, and ShowStunt looks up the clip lengths by the same names,
    // counted from Stunt0.
    StuntClipCount = static_cast<int>(clips.size());
    for (int i = 0; i < StuntClipCount; i++) Controller().Runner().OverrideAnim("Stunt" + std::to_string(i), clips[i]);
}

// ---------------------------------------------------------------------------------------------------- coins

// The nearest is the fastest.
void RunnerStunts::CollectStuntCoins(float range, float flyHeight) {
    const MainCharacterController& runner = Controller().Runner();
    std::vector<LaneObject*> coins = runner.GetCollectablesInFront(range);
    std::ranges::sort(coins, {}, [](const LaneObject* coin) { return coin->node->Position().z; });
    const float height = groundY + flyHeight;
    const float speed = runner.GetDefaultModeBaseMovementSpeed() + Configs().MagnetPullSpeedMoreThanPlayerSpeed;
    for (size_t i = 0; i < coins.size(); i++) {
        LaneObject& coin = *coins[i];
        const Vector3 place = coin.node->Position();
        if (place.y >= height || coin.Mover().IsMoving()) continue;
        // Of 10 coins the first gets 0.8 and the eighth 0.1; the last two would get 0 and -0.1 and
        // are raised to 0.1, as are all if there are only one or two.
        const float share = 1 - static_cast<float>(i + 2) / static_cast<float>(coins.size());
        coin.Mover().JumpToPosition({place.x, height + 0.1f, place.z}, speed * 0.2f * std::max(share, 0.1f), 0.1f);
        // The handle lets the pull notice later that a coin has gone back to its pool in the
        // meantime.
        stuntCoins.push_back({&coin, place, coin.MyPoolItem ? coin.MyPoolItem->GetHandle() : PooledObjectHandle()});
    }
}

void RunnerStunts::TryReleasingStuntCoins() {
    if (!stuntCoins.empty()) StuntCoinPullHandle = routines.Start(StuntCoinPullRoutine());
}

// Those that he hasn't passed, as soon as they are up. They come as fast when he has won and stands still.
Routine RunnerStunts::StuntCoinPullRoutine() {
    std::vector<StuntCoin> coins = std::exchange(stuntCoins, {});
    std::vector<Ref<LaneObject>> coming;
    auto isMoving = [](const Ref<LaneObject>& coin) { return coin && coin->Mover().IsMoving(); };
    const BasicRunnerController& mode = Controller();
    const float slowest = Controller().Runner().GetDefaultModeBaseMovementSpeed();
    while (!coins.empty() || std::ranges::any_of(coming, isMoving)) {
        // True takes a coin off the waiting list: because it is gone, because he has passed it, or
        // because it has just been sent to him. One that is still rising stays for the next frame.
        std::erase_if(coins, [&](const StuntCoin& coin) {
            // A coin without a pool item has an empty handle, so for it the reference alone
            // decides.
            const bool isGone = !coin.laneObj || (!coin.itemReference.IsEmpty() && !coin.itemReference.IsValid());
            if (isGone || coin.laneObj->node->Position().z < mode.node->Position().z) return true;
            if (coin.laneObj->Mover().IsMoving()) return false;
            const float speed = std::max(mode.TargetMovementSpeed(), slowest);
            coin.laneObj->Mover().MoveToTransform(mode.node, speed + Configs().MagnetPullSpeedMoreThanPlayerSpeed);
            coming.push_back(coin.laneObj);
            return true;
        });
        co_await NextFrame();
    }
    co_await NextFrame();  // in which he touches the last one
}

}  // namespace game
