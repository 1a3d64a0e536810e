/*
 * Moves a runner who changes lanes, jumps, slides and drops. The methods for the player's wishes
 * mostly set request and interrupt flags, and four endless routines wait for these, three of them
 * adding their part to Movement frame by frame. A new wish withdraws others that are still
 * waiting, so the latest one wins. SetMovementState ties each state to its triggers, sounds and
 * ground contact. MoveStep and OnLateUpdate find out where he stands, and collisions and deaths
 * stop the routines through the same flags.
 */
#include "game/runner/modes/BasicRunnerController.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "game/app/AudioSystem.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/app/services/ResourceService.h"
#include "game/config/AccessoriesAsset.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/tools/TransformExtensions.h"
#include "game/render/camera/CameraController.h"
#include "game/resources/ResLoad.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/input/InputHandler.h"
#include "game/runner/modes/RunnerTriggers.h"
#include "game/skills/FirstPersonSkill.h"
#include "game/skills/PogostickSkill.h"
#include "game/track/LevelController.h"
#include "game/track/objects/LaneObject.h"
#include "game/track/objects/LevelTrigger.h"
#include "game/ui/UIController.h"

namespace game {

namespace {

constexpr const char* Name = "BasicRunnerController";
constexpr float LateWish = 0.15f;      // seconds before the end of a jump from which on the next one may be asked for
constexpr double WayDown = 0.4;        // seconds at most, from a wall
constexpr float SpecialJumps = 0.1f;   // share of all
constexpr float SlideSlowDown = 0.8f;  // of his speed
constexpr float GroundTolerance = 0.01f;

void Count(StatValueKey what) {
    Main::instance->RuntimeStatisticsValues->AddStat(what, 1);
}

}  // namespace

// ---------------------------------------------------------------------------------------------------- life cycle

void BasicRunnerController::OnCreate() {
    MovementController::OnCreate();
    InitSettings(Configs());
}

void BasicRunnerController::InitSettings(const GeneralConfigsAsset& configs) {
    ModeSettings = MySettings = configs.BasicRunnerSettings;
}

void BasicRunnerController::OnEnable() {
    // RequestLane compares with it, so it must fit his place before the first request.
    PreviousLane = LevelController::GetClosestLane(node->Position().x);
}

void BasicRunnerController::OnStart() {
    MovementController::OnStart();
    // Started once and kept by their handles, since the loops don't end by themselves; later they
    // are only paused and resumed.
    for (auto [handle, routine] : {std::pair{&LaneChangeHandle, &BasicRunnerController::LaneChangeRoutine},
                                   {&JumpHandle, &BasicRunnerController::JumpRoutine},
                                   {&SlideHandle, &BasicRunnerController::SlideRoutine},
                                   {&DropHandle, &BasicRunnerController::DropRoutine}})
        *handle = ownRoutines.Start((this->*routine)(), {.owner = this});
}

void BasicRunnerController::OnDisable() {
    PauseRoutines();
    view.Leave();
}

void BasicRunnerController::OnDestroy() {
    view.Reset();
}

void BasicRunnerController::DisableController() {
    MovementController::DisableController();
    // Whatever was still asked for must not begin when the mode is used again.
    ForceStopAllMovement();
}

// Takes him over where he is and puts him on a lane. With a startDistance above 0.01 he hops ahead
// to it, otherwise he stands there at once. Remains of jumps, slides and stunts are cleared before
// the routines go on.
void BasicRunnerController::ActivateController(float startDistance) {
    MovementController::ActivateController(startDistance);
    const bool hops = startDistance > 0.01f;
    const float x = node->Position().x;
    // A negative product means that he is on the other side of the middle than his lane: an x of 2
    // with a lane at -3 gives -6. Such a hop ends in the middle.
    const bool changesWalls = hops && x * LevelController::GetLaneXPos(CurrentLane) < 0;
    // With lanes 3 wide, an x from -1.5 to 1.5 belongs to the middle, and -2 to the left.
    const bool isBetween = changesWalls || std::abs(x) <= LevelController::LaneWidth() / 2;
    CurrentLane = isBetween ? Lane::Middle : x < 0 ? Lane::Left : Lane::Right;
    Vector3 target(LevelController::GetLaneXPos(CurrentLane), LevelController::GetGroundYPos(),
                   node->Position().z + startDistance);
    if (hops) {
        SetOnGround(true);
        StartMoveToEndPosition(target);
    } else {
        node->SetPosition(target);
    }

    // A jump begun or asked for earlier would otherwise go on as soon as its routine is resumed.
    if (JumpInProgress || JumpRequestPending || !IsOnGround() || state == MovementState::Jumping) {
        ForceStopAllMovement();
        CancelJump(0, true);
    }
    // Cleared before the state is set below, so that SetMovementState takes him for a runner and
    // not for one who lands or slides.
    JumpInProgress = DropInProgress = SlideInProgress = false;
    if (FirstPersonSkill::FirstPersonActive)
        CameraController::instance->ActivateFirstPersonRunningCamera();
    else
        AdjustCameraToLane(CurrentLane);
    if (StuntInProgress())
        EndStunt(false);
    else
        view.FollowRun();
    if (IsOnRamp) ExitRamp();
    state = MovementState::Dead;  // so that he begins to run, whatever he did
    SetMovementState(MovementState::Running);
    if (hops) {
        // The change to Running has just set its own trigger, which must not compete with the hop.
        Runner().ResetTriggers();
        Runner().SetTrigger(JumpId);
    }
    if (CheckEnableProcessHolds()) DataHandler::instance->CheckGlideTutorial();
    Runner().EnableShadow(target);
    // Comes last, when the flags that the routines read are settled.
    ResumeRoutines();
}

void BasicRunnerController::Arrive() {
    Runner().SetTrigger(LandId);
    Runner().Continue(WayDown);  // with what was asked for in the air
}

void BasicRunnerController::PauseRoutines() {
    // The routines keep their place, so a lane change may go on in its middle after
    // ResumeRoutines.
    for (const RoutineHandle& handle : OwnHandles()) handle.Pause();
    nearMisses.Pause();
    PauseStuntRoutines();
}

void BasicRunnerController::ResumeRoutines() {
    for (const RoutineHandle& handle : OwnHandles()) handle.Resume();
    nearMisses.Resume();
    ResumeStuntRoutines();
}

// Does more than check: with a gliding accessory it switches holds on, also those after a swipe.
// Whether a swipe may interrupt a hold is written in both cases.
bool BasicRunnerController::CheckEnableProcessHolds() {
    const DataHandler& player = *DataHandler::instance;
    AccessoryType worn = player.GetCharactersEquippedAccessory(player.GetSelectedCharacter());
    bool glides =
        worn != AccessoryType::None && ResLoad::instance->accessoriesAsset->HasMechanics(worn, AccessoryMechanics::Glide);
    if (glides && InputHandler::instance)
        InputHandler::instance->actions.ProcessHolds = InputHandler::instance->actions.ProcessHoldAfterSwipe = true;
    ResLoad::instance->GeneralConfigs->swipeSettings.SwipeCanInterruptHold = glides;
    return glides;
}

// ---------------------------------------------------------------------------------------------------- how he moves now

void BasicRunnerController::SetMovementState(MovementState next) {
    // The same state again does nothing. BeginSlide and Hold therefore set their triggers
    // themselves, and ActivateController goes through Dead.
    if (next == state || !IsEnabled()) return;
    MainCharacterController& runner = Runner();
    // Triggers that wait from the last state would play after the new one.
    runner.ResetTriggers();
    // Must be read before isFalling overwrites DropInProgress.
    bool wasInAir = DropInProgress || JumpInProgress;
    bool pogostick = PogostickSkill::PogostickActive;
    auto isFalling = [&](bool falls) {
        DropInProgress = falls;
        SetOnGround(!falls);
        if (!falls) runner.HandleTapEnd();  // a glide ends with the fall
    };
    switch (next) {
        case MovementState::Running:
        case MovementState::ClimbingRamp:
            isFalling(false);
            if (wasInAir) {
                runner.SetTrigger(LandId);
                if (pogostick) runner.SetItemHighJumpAnimTrigger(LandId);
            } else if (!SlideInProgress) {
                // While a slide is marked as in progress, no trigger is set here: a lane change
                // that breaks it off sets its own. SlideRoutine clears the mark first, and so gets
                // this one.
                runner.SetTrigger(RunId);
            }
            break;
        case MovementState::Jumping: {
            isFalling(false);
            // isFalling has just put him on the ground, and a jump leaves it.
            SetOnGround(false);
            SoundEffectId special = ResLoad::instance->characterInfoAsset->GetSpecialJumpAudio(runner.currentCharacter);
            // A draw of 0.05 gives the special jump with type 2, one of 0.5 the plain one with
            // type 1. A character without a special sound jumps silently then.
            bool isSpecial = Random::Float() <= SpecialJumps;
            runner.MyAnimator->SetInt(JumpTypeID, isSpecial ? 2 : 1);
            if (!isSpecial)
                AudioSystem::Play(SoundEffectId::Jump);
            else if (special != SoundEffectId::None)
                AudioSystem::Play(special, true);
            runner.SetTrigger(JumpId);
            if (pogostick) runner.SetItemHighJumpAnimTrigger(JumpId);
            break;
        }
        case MovementState::Dropping:
            isFalling(true);
            // Whoever wants a glide sets IsGliding before the change, as Hold does.
            runner.SetTrigger(IsGliding ? GlideID : DropId);
            if (pogostick) runner.SetItemHighJumpAnimTrigger(DropId);
            break;
        case MovementState::Sliding:
            isFalling(false);
            AudioSystem::Play(SoundEffectId::FastLanding);
            runner.SetTrigger(SlideId);
            break;
        case MovementState::QuickLanding:
            // A quick landing is a fall too; DropRoutine gives it a speed of its own.
            isFalling(true);
            AudioSystem::Play(SoundEffectId::FastLanding);
            runner.SetTrigger(LandQuicklyId);
            break;
        case MovementState::Rolling:
            isFalling(false);
            runner.SetTrigger(RollId);
            break;
        case MovementState::FreeFalling:
            isFalling(true);
            runner.SetTrigger(DropId);
            // From here on DropRoutine leaves him alone, and the ground no longer holds him in
            // OnLateUpdate.
            PlayFallSound();
            break;
        case MovementState::Dead:
            if (IsInAir()) {
                SetOnGround(false);  // also when nobody has looked below him yet
                CancelJump(Configs().MovementTransitionDuration, false);
            }
            DropInProgress = false;
            // Withdraws what was asked for, so that no routine begins a new move for a dead
            // runner.
            ForceStopAllMovement();
            PlayDeathAnim();
            PlayFallSound();
            break;
    }
    DebugLog::Log(Name, DebugLevel::DLevel2, "ChangeMovementState nextState {} prevState {}", NameOf(next), NameOf(state));
    // Set last, so that the calls above still see the state he leaves.
    state = next;
}

bool BasicRunnerController::IsInAir() const {
    if (JumpInProgress || DropInProgress) return true;
    // Height alone doesn't tell: on something raised he is above the ground and yet not in the
    // air.
    return !footing.IsRaised() && node->Position().y > LevelController::GetGroundYPos();
}

// ---------------------------------------------------------------------------------------------------- what the player wants

bool BasicRunnerController::ObeysSideways() const {
    // Inside a stunt area, sideways swipes are obeyed only once a stunt is in progress.
    bool obeys = ControlState.Has(ControlStateFlags::InputControl) && (InStuntArea != StuntAreaState::Yes || StuntInProgress());
    if (!obeys)
        DebugLog::Log(Name, DebugLevel::DLevel2, "Movement blocked ControlState {} InStuntArea {} StuntInProgress {}",
                      ControlState.bits, NameOf(InStuntArea), StuntInProgress());
    return obeys;
}

void BasicRunnerController::MoveRight(float) {
    if (!ObeysSideways() || CurrentLane == Lane::Right) return;
    Count(StatValueKey::CountSwipeRight);
    // CurrentLane is already the goal of a change that has begun. A second swipe in the middle of
    // the way from left to middle therefore leads on to the right.
    RequestLane(CurrentLane == Lane::Left ? Lane::Middle : Lane::Right);
}

void BasicRunnerController::MoveLeft(float) {
    if (!ObeysSideways() || CurrentLane == Lane::Left) return;
    Count(StatValueKey::CountSwipeLeft);
    RequestLane(CurrentLane == Lane::Right ? Lane::Middle : Lane::Left);
}

// Unlike the swipes, this needs no input control and isn't counted.
void BasicRunnerController::ChangeLane(Lane lane) {
    if (lane != CurrentLane) RequestLane(lane);
}

void BasicRunnerController::RequestLane(Lane lane) {
    RequestedLane = lane;
    LaneChangeRequestPending = true;
    // Turning back to the lane he came from also breaks off the change under way. A pending
    // request alone ends that loop too, and BeginLaneChange clears both flags.
    LaneChangeAbortRequested = lane == PreviousLane;
    // A jump already under way isn't interrupted; just the waiting wishes go.
    JumpRequestPending = SlideRequestPending = QuickLandingRequested = false;
    SlideInterruptRequested = true;
}

void BasicRunnerController::Jump() {
    // Noted before the checks, so a jump that is refused now can still be made good by
    // JumpIfWanted.
    jumpWishTime = Time::Now();  // he may be about to land
    if (!ControlState.Has(ControlStateFlags::InputControl) || StuntInProgress())
        return DebugLog::Log(Name, DebugLevel::DLevel2, "Jump blocked, ControlState: {} StuntInProgress: {}", ControlState.bits,
                             StuntInProgress());
    Count(StatValueKey::CountJump);
    if (JumpRequestPending) return DebugLog::Log(Name, DebugLevel::DLevel2, "Jump request already pending");
    RequestJump();
}

void BasicRunnerController::JumpIfWanted() {
    // A wish 0.1 seconds old is repeated, one 0.2 seconds old has lapsed.
    if (Time::Now() - jumpWishTime <= LateWish) Jump();
}

void BasicRunnerController::RequestJump() {
    // An area that only waits for its analytics is closed first, so that the test below sees the
    // state after that.
    if (InStuntArea == StuntAreaState::WaitingForLateAnalytics) StuntAreaExpired(false, true);
    if (InStuntArea == StuntAreaState::Yes && !IsStuntRunning()) {
        // The stunt takes over from an ordinary jump, whose loop must not go on lifting him.
        JumpInterruptRequested = true;
        StartStuntJump();
    } else {
        // Nothing moves yet: JumpRoutine begins when CanJump allows it, and until then another
        // wish can withdraw this one.
        JumpRequestPending = true;
    }
    LaneChangeRequestPending = SlideRequestPending = QuickLandingRequested = false;
    SlideInterruptRequested = true;
    if (GlidingEnabled) Runner().HandleTapEnd();
}

// The same swipe does different things: it ends a stunt early, turns a jump into a quick landing,
// and otherwise asks for a slide. If he is dropping, that request waits until he runs.
void BasicRunnerController::Slide() {
    if (!ControlState.Has(ControlStateFlags::InputControl)) return;
    if (StuntInProgress()) return LandEarly();
    if (SlideRequestPending) return;
    if (state == MovementState::Jumping) {
        RequestQuickLanding();
    } else {
        LaneChangeRequestPending = JumpRequestPending = false;
        SlideRequestPending = JumpInterruptRequested = true;
    }
    Count(StatValueKey::CountSlide);
}

void BasicRunnerController::RequestQuickLanding() {
    LaneChangeRequestPending = JumpRequestPending = false;
    // QuickLandingRequested outlives the landing: SlideRoutine finds it when he runs again and
    // turns it into a roll.
    JumpInterruptRequested = QuickLandingRequested = true;
    SetMovementState(MovementState::QuickLanding);
}

// Then he doesn't glide, though the finger that has swiped may rest on the screen.
bool BasicRunnerController::WantsToLand() const {
    if (SlideRequestPending) return true;
    // While dropping, a waiting jump counts however old it is; in other states it must have been
    // asked for within LateWish.
    return JumpRequestPending && (state == MovementState::Dropping || Time::Now() - jumpWishTime <= LateWish);
}

// Returns true only if he glides now. That takes a fall, gliding not barred by a collision, and no
// wish to land.
bool BasicRunnerController::Hold() {
    if (!ControlState.Has(ControlStateFlags::InputControl) || !InputHandler::instance->actions.ProcessHolds) return false;
    // JumpAngle comes from the last step of the jump, so at 0 or below he is past the top.
    bool falls = state == MovementState::Dropping || (state == MovementState::Jumping && JumpAngle <= 0);
    if (!falls || !GlidingEnabled || WantsToLand()) {
        // Once he no longer jumps or drops, the glide is over; in the air the mark is left as it
        // is.
        if (state != MovementState::Dropping && state != MovementState::Jumping) IsGliding = false;
        return false;
    }
    // Must come before IsGliding is set, because it also ends the tap, and with it a glide.
    if (state == MovementState::Jumping) CancelJumpRequest();
    IsGliding = true;  // so that he lies on the air from the beginning
    SetMovementState(MovementState::Dropping);
    if (StateMachine* model = Runner().GetMyAnimator()) model->ResetTrigger(DropId);  // he has just run off an edge
    // Needed although the state was just set: if he was dropping already, SetMovementState did
    // nothing.
    Runner().SetTrigger(GlideID);
    Runner().lastSwipeType = SwipeType::Hold;
    return true;
}

void BasicRunnerController::CancelJumpRequest() {
    JumpRequestPending = false;
    // Also breaks off a jump under way. The flag stays up until JumpRoutine begins the next one.
    JumpInterruptRequested = true;
    Runner().HandleTapEnd();
}

// Only sets flags: the routines see them when they run next, and the state stays as it is. Callers
// that want a new move must ask for it afterwards, as SideCollision does.
void BasicRunnerController::ForceStopAllMovement() {
    LaneChangeRequestPending = false;
    LaneChangeAbortRequested = true;
    CancelJumpRequest();
    SlideRequestPending = false;
    SlideInterruptRequested = true;
}

// ---------------------------------------------------------------------------------------------------- the four loops

void BasicRunnerController::BeginLaneChange() {
    float x = node->Position().x;
    LaneChangeRequestPending = LaneChangeAbortRequested = false;
    LaneChangeInProgress = true;
    // Taken from his place and not from CurrentLane, as he may be halfway. After a side collision
    // he returns to this lane.
    PreviousLane = LevelController::GetClosestLane(x);
    CurrentLane = RequestedLane;
    // SlideRoutine notices the changed state and ends the slide by itself.
    if (SlideInProgress) SetMovementState(MovementState::Running);
    Runner().SetTrigger(LevelController::GetLaneXPos(CurrentLane) < x ? ChangeLaneLeftId : ChangeLaneRightId);
    FollowToLane(CurrentLane);
}

// Each way begins where he is, so that he may turn around in the middle of it, or go on to the next lane.
Routine BasicRunnerController::LaneChangeRoutine() {
    while (true) {
        if (!LaneChangeRequestPending) {
            co_await NextFrame();
            continue;
        }
        BeginLaneChange();
        const float start = node->Position().x, end = LevelController::GetLaneXPos(CurrentLane);
        // A shorter way takes less time: with 0.2 seconds for a lane 3 wide, 1.5 take 0.1 seconds.
        // Two lanes at once take no longer than one.
        const float duration =
            MySettings->LaneChangeDuration * std::min(std::abs(end - start) / LevelController::LaneWidth(), 1.0f);
        // In the air the hop would be added to the height of the jump.
        const float hopHeight = IsInAir() ? 0 : MySettings->LaneChangeJumpHeight;
        nearMisses.Watch();
        float hop = 0;
        for (float share = 0; share < 1 && !LaneChangeRequestPending && !LaneChangeAbortRequested;) {
            share = std::min(share + Time::Delta() / std::max(duration, 0.001f), 1.0f);
            // Measured from where he is now to where the curve wants him, so that small deviations
            // don't add up.
            Movement.x = Lerp(start, end, MySettings->LaneChangeMovementCurve.At(share)) - node->Position().x;
            float height = MySettings->LaneChangeJumpCurve.At(share) * hopHeight;
            // Jump and drop add to Movement.y too, so just the growth of the hop is added: heights
            // of 0.1 and then 0.25 give 0.1 and 0.15.
            Movement.y += height - hop;
            hop = height;
            LaneChangeHopActive = hopHeight > 0;
            // After the last step it doesn't wait, so the change is marked as finished in the same
            // frame.
            if (share < 1) co_await NextFrame();
        }
        Movement.y -= hop;  // it was cut short
        PreviousLane = CurrentLane;
        LaneChangeInProgress = false;
        const bool glidesOn = IsGliding && state == MovementState::Dropping && !LaneChangeRequestPending;
        if (glidesOn) Runner().SetTrigger(GlideID);  // he lies on the air again
    }
}

bool BasicRunnerController::CanJump() const {
    if (Time::Delta() == 0) return false;  // in a frozen game he would land at once
    // The request isn't lost by this; it waits until the lane is reached or there is room above
    // him.
    if (LaneChangeInProgress || (isLow && !HasRoomToStand())) return false;
    // Just after he has run off an edge he may still jump.
    if (state == MovementState::Dropping) return footing.WasJustLost();
    return RunsOrSlides();
}

bool BasicRunnerController::RunsOrSlides() const {
    // SlideInProgress covers both sliding and rolling.
    return state == MovementState::Running || state == MovementState::ClimbingRamp || SlideInProgress;
}

Routine BasicRunnerController::JumpRoutine() {
    while (true) {
        if (!JumpRequestPending || !CanJump()) {
            co_await NextFrame();
            continue;
        }
        const std::shared_ptr<BasicRunnerSettings> settings = MySettings;  // they may be replaced meanwhile
        const bool pogostick = PogostickSkill::PogostickActive;
        const Curve& curve = pogostick ? settings->PogostickJumpCurve : settings->JumpCurve;
        const float height = pogostick ? settings->PogostickJumpHeight : settings->JumpHeight;
        const float distance = pogostick ? settings->PogostickJumpDistance : settings->JumpDistance;
        // The length of a jump stays the same at every speed above 1: a distance of 10 takes 0.5
        // seconds at 20, and 1 second at 10. The lower bound keeps a standing runner from a
        // division by 0.
        const float duration = distance / std::max(TargetMovementSpeed(), 1.0f);
        JumpRequestPending = JumpInterruptRequested = false;
        JumpInProgress = true;
        // The loop below runs only in this state, so it must be set before.
        SetMovementState(MovementState::Jumping);
        nearMisses.Watch();
        float reached = 0;
        for (float share = 0; share < 1 && !JumpInterruptRequested && state == MovementState::Jumping; co_await NextFrame()) {
            share = std::min(share + Time::Delta() / duration, 1.0f);
            // Adds what the curve has risen since the last frame: with a height of 2, curve values
            // of 0.5 and 0.8 give 1 and then 0.6.
            float rise = curve.At(share) * height - reached;
            reached += rise;
            Movement.y += rise;
            // Negative on the way down, which is how Hold knows that he may glide.
            JumpAngle = glm::degrees(std::atan2(rise, Movement.z));
        }
        JumpInProgress = false;
        // A jump asked for 0.1 seconds before the end follows at once when he lands; one asked for
        // 0.3 seconds before is forgotten.
        if (Time::Now() - jumpWishTime > LateWish) JumpRequestPending = false;
    }
}

void BasicRunnerController::SetLow(bool low) {
    // Always goes with the collider chosen below, so the rest of the code can ask isLow instead.
    isLow = low;
    if (low)
        SetActiveCollider(SlideCollider.Get());
    else
        SetActiveCollider(StandCollider.Get());
    if (!FirstPersonSkill::FirstPersonActive || IsDead()) return;
    if (low)
        CameraController::instance->ActivateFirstPersonSlidingCamera();
    else
        CameraController::instance->ActivateFirstPersonRunningCamera();
}

bool BasicRunnerController::HasRoomToStand() const {
    std::array<Hit, 1> above;
    // Tries the standing collider where he is, though the low one is in use. One hit is enough to
    // know.
    return Physics::Overlap(*StandCollider, GameConstants::LayerMask_Obstacle, above) == 0;
}

void BasicRunnerController::BeginSlide(MovementState move, float duration) {
    // The wish itself has raised the interrupt flag, which would end the new slide at once.
    SlideRequestPending = SlideInterruptRequested = QuickLandingRequested = false;
    SlideInProgress = true;
    if (StateMachine* model = Runner().GetMyAnimator()) {
        const char* clip = move == MovementState::Sliding ? "Super_Zuz_Slide" : "Super_Zuz_Quick_Roll";
        // Fits the clip to the slide: 1.2 seconds of animation for 0.6 seconds of sliding play at
        // a pace of 2.
        model->SetFloat(SlidePaceId, model->ClipLength(clip) / duration);
    }
    if (state == move) Runner().SetTrigger(SlideId);  // once more
    SetMovementState(move);
    SetLow(true);
}

// He gets up when there is room above him.
Routine BasicRunnerController::SlideRoutine() {
    while (true) {
        if (!RunsOrSlides() || !(SlideRequestPending || QuickLandingRequested)) {
            // A slide that was broken off may have left him low under an obstacle; he gets up here
            // as soon as he can.
            if (isLow && HasRoomToStand()) SetLow(false);
            co_await NextFrame();
            continue;
        }
        // A slide asked for by the player goes before the roll left over from a quick landing.
        const MovementState move = SlideRequestPending ? MovementState::Sliding : MovementState::Rolling;
        const float distance = SlideRequestPending ? MySettings->SlideDistance : MySettings->QuickLandingRollDistance;
        const float duration = distance / std::max(TargetMovementSpeed(), 1.0f);
        // He gets up before the end. With 0.8 seconds for a distance of 8 and a
        // SlideChangeDistance of 2, he stays low for 0.6 seconds.
        const float low = duration * (1 - MySettings->SlideChangeDistance / distance);
        BeginSlide(move, duration);
        auto goesOn = [&] { return state == move && !SlideInterruptRequested && !SlideRequestPending; };
        // Goes on beyond its duration while he is low, so he doesn't run upright into what is
        // above him.
        for (float seconds = 0; goesOn() && (seconds < duration || isLow); seconds += Time::Delta()) {
            if (seconds >= low && isLow && HasRoomToStand()) SetLow(false);
            slideSpeedFactor = UseSlideSlowDown ? SlideSlowDown : 1;
            co_await NextFrame();
        }
        slideSpeedFactor = 1;
        // SlideInProgress stays set, so the next slide begins at once, without running in between.
        if (SlideRequestPending && state == move) continue;
        SlideInProgress = false;
        // If another state has ended the slide, that one must stand.
        if (state == move) SetMovementState(MovementState::Running);
    }
}

Routine BasicRunnerController::DropRoutine() {
    for (;; co_await NextFrame()) {
        if ((!DropInProgress && !IsGliding) || state == MovementState::FreeFalling) continue;
        // A quick landing goes before a glide. The speed is constant, so the fall doesn't
        // accelerate.
        float speed = state == MovementState::QuickLanding ? MySettings->QuickLandingSpeed
                      : IsGliding                          ? MySettings->GlideSpeed
                                                           : MySettings->DropSpeed;
        Movement.y -= speed * Time::Delta();
    }
}

Routine BasicRunnerController::QuickStopRoutine() {
    const float from = SpeedUpModifier;
    for (float seconds = 0; SpeedUpModifier > 0; co_await NextFrame()) {
        seconds += Time::Delta();
        // He stops within a tenth of a second whatever his speed: from 1 he is at 0.5 after 0.05
        // seconds.
        SpeedUpModifier = Lerp(from, 0, seconds / 0.1f);
    }
}

// ---------------------------------------------------------------------------------------------------- the frame

void BasicRunnerController::OnUpdate() {
    MovementController::OnUpdate();
    if (StateMachine* model = Runner().GetMyAnimator()) model->SetFloat(PaceId, SpeedModifiedMult());
    // LaneChangeRoutine sets it anew in each frame of a hop, so it can't outlast one that was cut
    // short.
    LaneChangeHopActive = false;
    if (ControlState.Has(ControlStateFlags::InputControl) && !LaneChangeInProgress && !warp.IsRunning()) SnapToLane();
}

// Whatever has stopped him between two lanes, he gets to one as fast as by a change.
void BasicRunnerController::SnapToLane() {
    float x = node->Position().x;
    PreviousLane = CurrentLane = LevelController::GetClosestLane(x);
    float speed = LevelController::LaneWidth() / std::max(MySettings->LaneChangeDuration, 0.001f);
    // MoveTowards doesn't go past the lane. With a width of 3 and a duration of 0.2 seconds he
    // moves at 15, which is 0.3 in a frame of 0.02 seconds.
    Movement.x = MoveTowards(x, LevelController::GetLaneXPos(CurrentLane), speed * Time::Delta()) - x;
    FollowToLane(CurrentLane);
}

void BasicRunnerController::OnLateUpdate() {
    MovementController::OnLateUpdate();
    if (!IsEnabled()) return;
    float ground = LevelController::GetLayerYPos(HeightLayer::Bottom);
    // Keeps him from sinking below the lowest layer when a step was too long. In a free fall he is
    // meant to go through it.
    if (ControlState.Has(ControlStateFlags::MovementControl) && state != MovementState::FreeFalling &&
        node->Position().y <= ground + GroundTolerance) {
        TransformExtensions::SetPositionY(node, ground);
        if (DropInProgress || JumpInProgress) Land();
    }
    // Comes after the correction above, with his final height.
    TrackStuntArea();
    view.GoAlong();
}

// Decides whether something carries him; the order of the tests matters. A stunt is in the air,
// while the hop of a lane change counts as ground so that it isn't taken for a fall. Only when
// none of the simple cases holds is the footing looked at.
void BasicRunnerController::MoveStep() {
    if (IsDead()) return;
    if (StuntInProgress()) return SetOnGround(false);
    if (!ControlState.Has(ControlStateFlags::MovementControl) || LaneChangeHopActive || isHopping) return SetOnGround(true);
    // While he rises, what is close below must not count as a landing.
    if (state == MovementState::Jumping && Movement.y > 0) return SetOnGround(false);
    if (node->Position().y < LevelController::GetLayerYPos(HeightLayer::Bottom) + GroundTolerance) {
        if (DropInProgress || JumpInProgress) Land();
        return;
    }
    footing.Check(SortedHits());
}

void BasicRunnerController::Stand(bool onRamp) {
    PowerBoomOnLanding = false;
    SetOnGround(true);
    GlidingEnabled = true;
    // Ground under him doesn't end a slide or a roll; SlideRoutine does that.
    if (state == MovementState::Sliding || state == MovementState::Rolling) return;
    SetMovementState(IsOnRamp || onRamp ? MovementState::ClimbingRamp : MovementState::Running);
}

void BasicRunnerController::Land() {
    if (state == MovementState::Dead || LevelController::instance->RunEnding) return;
    // Takes back the type of a special jump.
    Runner().MyAnimator->SetInt(JumpTypeID, 1);
    SetMovementState(MovementState::Running);
    GlidingEnabled = true;
    // The mark is used up by this landing in any case, but the way is cleared only if he lands on
    // the ground itself.
    if (std::exchange(PowerBoomOnLanding, false) && !footing.IsRaised()) ClearWayAhead();
}

// ---------------------------------------------------------------------------------------------------- contacts

void BasicRunnerController::OnRaycastEnter(const Hit& hit) {
    if (GameConstants::IsBitInMask(hit.collider->node->Layer(), GameConstants::LayerMask_TriggerStunt)) {
        if (auto* trigger = hit.collider->node->Get<LevelTrigger>()) RunnerTriggers::Handle(*this, *trigger, hit);
        // Hits on the stunt layer end here, also those without a trigger, and don't reach the
        // general handling.
        return;
    }
    MovementController::OnRaycastEnter(hit);
}

void BasicRunnerController::OnRaycastStay(const Hit& hit) {
    auto* trigger = hit.collider->node->Get<LevelTrigger>();
    // A choice is handled as long as he touches it, not just on entering.
    if (trigger && RunnerTriggers::IsChoice(*trigger)) return RunnerTriggers::Handle(*this, *trigger, hit);
    MovementController::OnRaycastStay(hit);
}

void BasicRunnerController::EnterRamp(const Hit& hit) {
    if (StuntInProgress()) return DebugLog::Log(Name, DebugLevel::DLevel2, "Tried to enter ramp during stunt");
    if (LaneChangeInProgress) {
        float x = hit.collider->node->Position().x;
        // A ramp grazed on the way to another lane must not catch him; one in the lane he is
        // heading for may.
        if (LevelController::GetClosestLane(x) != RequestedLane)
            return DebugLog::Log(Name, DebugLevel::DLevel2, "Trying to enter ramp while changing lane away (not valid)");
        DebugLog::Log(Name, DebugLevel::DLevel2, "Entered ramp while changing lane to it (valid)");
        ForceStopAllMovement();
        PutOntoRamp(hit, 0.1f);
    }
    MovementController::EnterRamp(hit);
}

void BasicRunnerController::ClimbOntoRamp(const Hit& hit) {
    MovementController::ClimbOntoRamp(hit);
    QuickStopHandle.Kill();
    // He has been caught by a ramp, so the end of the fall must not follow any more. The routines
    // are ended before the speed is restored, or QuickStopRoutine would lower it again.
    FallDeathHandle.Kill();
    SpeedUpModifier = 1;
    PutOntoRamp(hit, 1);
}

void BasicRunnerController::PutOntoRamp(const Hit& hit, float riseShare) {
    Vector3 place = node->Position();
    float back = Movement.z + 0.4f;
    // Sets him in the ramp's lane, a little back and higher. With a Movement.z of 0.2 he goes back
    // 0.6, and up by 0.6 for a share of 1 or 0.06 for 0.1.
    node->SetPosition({hit.collider->node->Position().x, place.y + back * riseShare, place.z - back});
    // He is in the lane already; what is left of a sideways step would take him out again.
    Movement.x = 0;
}

void BasicRunnerController::HeadOnCollision(LaneObject& obstacle) {
    if (IsDead()) return DestroyObjectAndSpawnCoins(obstacle);  // he comes down on it, and stays there
    // No gliding away from a hit: it stays barred until Stand or Land allows it again.
    if (IsInAir()) GlidingEnabled = false;
    nearMisses.Forget();
    ForceStopAllMovement();
    Runner().HeadOnCollision(obstacle);
}

void BasicRunnerController::SideCollision(LaneObject& obstacle) {
    if (IsInAir()) GlidingEnabled = false;
    nearMisses.Forget();
    ForceStopAllMovement();
    SetMovementState(IsOnRamp ? MovementState::ClimbingRamp : MovementState::Running);
    // Sends him back where he came from. It must follow ForceStopAllMovement, which would delete
    // the request.
    if (PreviousLane != CurrentLane) RequestLane(PreviousLane);
    Runner().SideCollision();
    // The animation depends on which side the obstacle is on, not on the way he was moving.
    Runner().SetTrigger(obstacle.node->Position().x < node->Position().x ? SideCollisionLeftId : SideCollisionRightId);
}

// ---------------------------------------------------------------------------------------------------- death

void BasicRunnerController::CollisionDeath() {
    ForceStopAllMovement();
    // Replaces the whole set: he loses input control but still moves, so that he can come down.
    ControlState = ControlStateFlags::MovementControl;
    // Stops at once, while the other endings slow down through QuickStopRoutine.
    SpeedUpModifier = 0;
}

void BasicRunnerController::DropDownDeath() {
    nearMisses.Forget();
    ForceStopAllMovement();
    ControlState = ControlStateFlags::MovementControl;
    if (FirstPersonSkill::FirstPersonActive) AdjustCameraToLane(CurrentLane);
    if (UIController::instance) UIController::instance->UpdatePowerCountText(0);
    // Set before the routines start, so that DropRoutine and the ground check already let him
    // fall.
    SetMovementState(MovementState::FreeFalling);
    QuickStopHandle = ownRoutines.Start(QuickStopRoutine(), {.owner = this});
    FallDeathHandle = ownRoutines.Start(FallDeathRoutine(), {.owner = this});
}

void BasicRunnerController::TargetReached() {
    ForceStopAllMovement();
    ControlState = ControlStateFlags::MovementControl;
    // Brings him to a halt without changing his state.
    QuickStopHandle = ownRoutines.Start(QuickStopRoutine(), {.owner = this});
}

void BasicRunnerController::RunContinued() {
    MovementController::RunContinued();
    // A leftover of it would pull SpeedUpModifier down to 0 again.
    QuickStopHandle.Kill();
    FallDeathHandle.Kill();
    DropInProgress = false;
    if (state == MovementState::FreeFalling) {  // he gets up where he will run on
        // Comes before the move, so that nothing at the new place can hurt him.
        Runner().SetInvulnerable(true, 0);
        Runner().MoveToSafeContinueSpot();
        CancelJump(0, false);
        AdjustCameraToLane(CurrentLane);
    }
    Runner().EnableShadow(node->Position());
}

void BasicRunnerController::ResumeRun() {
    MovementController::ResumeRun();
    Runner().EnableShadow(node->Position());
}

}  // namespace game
