/*
 * Turns what the runner touches into changes of his Movement: obstacles cut it short, ramps bend
 * it along their slope, and collectables are picked up on the way. CollidedOnThisFrame is shared
 * by these handlers and lets one collision count, so their order decides which one wins. Around
 * this stand lane and camera changes, punches with their shockwave, and deaths from lack of
 * energy. What takes time runs as routines owned by the controller; the wait after a death and the
 * hop to an end position each have one slot, and a new start kills the former routine.
 */
#include "game/runner/modes/MovementController.h"

#include "engine/core/Time.h"
#include "engine/physics/BoxCollider.h"
#include "game/app/AudioSystem.h"
#include "game/app/Settings.h"
#include "game/app/services/ResourceService.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/GameConstants.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/foundation/tools/TransformExtensions.h"
#include "game/foundation/tools/VectorDebugFormat.h"
#include "game/render/camera/CameraController.h"
#include "game/resources/ResLoad.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/energy/EnergyController.h"
#include "game/runner/modes/BasicRunnerController.h"
#include "game/skills/FirstPersonSkill.h"
#include "game/skills/SuperPowersSkill.h"
#include "game/track/LevelController.h"
#include "game/track/objects/Collectable.h"
#include "game/track/objects/LaneObject.h"
#include "game/ui/UIController.h"

namespace game {

namespace {

constexpr const char* Name = "MovementController";
constexpr float ContactSkin = 0.1f;                             // that is kept free ahead of what he touches
// Moves that take no longer than this set the position directly instead of starting a tween.
constexpr float AtOnce = 0.01f;                                 // seconds
constexpr float FallDeathSpeed = 2, FallDeathAcceleration = 4;  // units a second, and a second later

std::string TextOf(const Vector3& place) {
    std::string builder;
    return VectorDebugFormat::Format(place, builder);
}

}  // namespace

// ---------------------------------------------------------------------------------------------------- life cycle

void MovementController::OnCreate() {
    SetActiveCollider(StandCollider.Get());
    SetReach(StandCollider.Get());
    SweepMask = GameConstants::LayerMask_Obstacle | GameConstants::LayerMask_TriggerStunt | GameConstants::LayerMask_Collectable |
                GameConstants::LayerMask_Ramp;
    MainController = Get<MainCharacterController>();
}

void MovementController::OnStart() {
    AdjustCameraToLane(CurrentLane);
}

void MovementController::OnLateUpdate() {
    // Runs before the base update, so he leaves the ramp one frame after reaching its top. With a
    // RampHeight of 3, a frame that ends at 3.2 is set back to 3 below, and the next one finds 3
    // >= 3 and exits. A frame without elapsed time does not count.
    if (IsOnRamp && Time::Delta() > 0 && node->Position().y >= RampHeight) ExitRamp();
    MovingObject::OnLateUpdate();
    // A long frame would carry him over its end, into the air.
    if (IsOnRamp && state != MovementState::Jumping && node->Position().y > RampHeight)
        TransformExtensions::SetPositionY(node, RampHeight);
}

void MovementController::EnableController(float startDistance) {
    SetEnabled(true);
    ActivateController(startDistance);
}

void MovementController::DisableController() {
    // A hop holds ControlState at MovementControl; stopping it first gives full control back
    // before the controller goes idle.
    StopHopping();
    SetEnabled(false);
}

// The start distance is not used here.
void MovementController::ActivateController(float) {
    StopHopping();
    Runner().OverrideHit();
    SetForwardRotation();
    Runner().SetBool(OnGroundId, true);
    ResetState();
}

MainCharacterController& MovementController::Runner() const {
    return *MainController;
}

void MovementController::Continue() {
    SetMovementState(MovementState::Running);
    ControlState = ControlStateFlags::FullControl;
}

void MovementController::SetForwardRotation() {
    if (StateMachine* model = Runner().GetMyAnimator())
        model->node->SetLocalAngles({ModeSettings->CharacterForwardRotation, 0, 0});
}

void MovementController::SetHighJumpStatus(bool on) {
    Runner().SetBool(HasHighJumpId, on);
}

// ---------------------------------------------------------------------------------------------------- lanes

HeightLayer MovementController::CurrentLayer() const {
    return LevelController::GetLayer(node->Position().y);
}

// Does nothing without a camera controller, and leaves a camera alone that is already active.
void MovementController::AdjustCameraToLane(Lane lane) {
    CameraController* cameras = CameraController::instance.Get();
    if (!cameras) return;
    const auto& camera = lane == Lane::Left ? cameras->Left : lane == Lane::Right ? cameras->Right : cameras->Middle;
    if (cameras->ActiveCamera != camera) cameras->SetCameraActive(camera.Get());
}

// In first person the lane cameras must not take over, so the change of lane is ignored here.
void MovementController::FollowToLane(Lane lane) {
    if (!FirstPersonSkill::FirstPersonActive) AdjustCameraToLane(lane);
}

void MovementController::WarpToLane(Lane lane, float duration) {
    float x = LevelController::GetLaneXPos(lane);
    // Both must agree: CurrentLane may already name the target while his x is still on its way
    // there.
    if (lane == CurrentLane && AboutEqual(node->Position().x, x))
        return DebugLog::Log(Name, DebugLevel::DLevel2, "Already in target lane");
    ForceStopAllMovement();
    // All three are set together, so no lane change is left open between them, even while the
    // tween still runs.
    PreviousLane = CurrentLane = RequestedLane = lane;
    if (duration > AtOnce)
        warp = Tweens::MoveX(node, x, duration);
    else
        TransformExtensions::SetPositionX(node, x);
}

// Keeps the field and the animator's flag equal; setting just one would let the animation and the
// jump logic disagree.
void MovementController::SetOnGround(bool on) {
    isOnGround = on;
    Runner().SetBool(OnGroundId, on);
}

void MovementController::CancelJump(float duration, bool resetState) {
    // Whoever is on the ground has no jump to cancel, and his state stays as it is even if a reset
    // was asked for.
    if (isOnGround) return;
    ForceStopAllMovement();
    // Set before he has come down. A second call during the tween therefore returns at the check
    // above.
    SetOnGround(true);
    Vector3 from = GetCenterInWorld() + Vector3(0, 0, -0.3f);
    std::optional<Hit> below = Physics::Line(from, from - Up * 20.0f, GameConstants::LayerMask_Ground);
    // CurrentGroundY is both the fallback when the line finds nothing and the lowest result: with
    // it at 0, a hit at 1.5 gives 1.5 and a hit at -1 gives 0.
    float ground = std::max(below ? below->point.y : LevelController::CurrentGroundY, LevelController::CurrentGroundY);
    if (duration > AtOnce)
        Tweens::MoveY(node, ground, duration);
    else
        TransformExtensions::SetPositionY(node, ground);
    if (resetState) SetMovementState(MovementState::Running);
}

// ---------------------------------------------------------------------------------------------------- contacts

void MovementController::HandleContact(const Hit& hit) {
    switch (hit.collider->node->Layer()) {
        case GameConstants::layer_Obstacle:
            return HandleObstacleContact(hit);
        case GameConstants::layer_Ramp:
            // The side must be judged first. If it counts as a collision it uses up the frame's
            // one, and HandleRampContact then does not let him enter the ramp. If the step is
            // small enough, the collision is still free and he enters.
            if (!IsOnRamp) HandleRampSide(hit);
            return HandleRampContact(hit);
        case GameConstants::layer_Collectable:
            if (auto* collectable = hit.collider->node->GetAbove<Collectable>()) collectable->CollectedByPlayer();
    }
}

// Claims the frame's single collision. A caller that gets false must leave the hit without effect.
bool MovementController::TakeCollision() {
    if (CollidedOnThisFrame >= 1) {
        DebugLog::Log(Name, DebugLevel::DLevel2, "Collided second time");
        return false;
    }
    CollidedOnThisFrame = 1;
    return true;
}

void MovementController::StopAtContact(const Hit& hit) {
    float length = glm::length(Movement);
    // The share of the movement that fits before the contact: for a length of 0.5 and a hit at
    // 0.3, (0.3 - 0.1) / 0.5 = 0.4. From 0.1 downwards nothing is left, and a zero length is not
    // divided by.
    float left = length > 0 ? std::max(0.0f, hit.distance - ContactSkin) / length : 0;
    // Movement.z is left as it is; only the way sideways and up or down is cut.
    Movement.x *= left;
    Movement.y *= left;
}

void MovementController::HandleObstacleContact(const Hit& hit) {
    if (IsOnRamp && CollidedOnThisFrame < 1) {
        const Node* above = hit.collider->node->Parent();
        // At road height he can't really be on the ramp any more, so he leaves it and the hit
        // counts as usual. Higher up, an obstacle that hangs under a ramp with a box collider is
        // that ramp's own wall and is ignored without using up the collision.
        if (node->Position().y <= LevelController::GetLayerYPos(HeightLayer::Bottom)) {
            if (state == MovementState::Running) {
                DebugLog::Log(Name, DebugLevel::DLevel2, "Running on ground while on ramp, exiting");
                ExitRamp();
            }
        } else if (above && above->Layer() == GameConstants::layer_Ramp && above->Get<BoxCollider>()) {
            return DebugLog::Log(Name, DebugLevel::DLevel2, "Blocked collision with RampWall while on ramp");
        }
    }
    // Who goes on along a corner that he has hit is partly in it. He gets out again.
    const bool leaves = hit.distance <= 0 && (hit.point.x - node->Position().x) * Movement.x < 0;
    // Getting out is tested first, so that it does not use up the frame's collision. With the hit
    // point 0.3 to his right and Movement.x at -0.1, the product is negative and he may go on.
    if (leaves || !TakeCollision()) return;
    // The obstacle is told before the movement is cut, so it still finds the movement that led to
    // the hit.
    if (auto* obstacle = GameplayHelpers::GetLaneObject(hit.collider.Get())) obstacle->ProcessHit(*this, hit);
    StopAtContact(hit);
}

void MovementController::HandleRampSide(const Hit& hit) {
    Vector3 place = node->Position();
    // Only a movement towards the side of the hit counts; a drift of up to 0.001 does not.
    bool goesThere = hit.point.x < place.x ? Movement.x < -0.001f : hit.point.x > place.x && Movement.x > 0.001f;
    auto* ramp = GameplayHelpers::GetLaneObject(hit.collider.Get());
    if (!goesThere || !ramp || CollidedOnThisFrame >= 1) return;

    Vector3 next = place + Movement;
    // Measured at the ramp's own x and at the z he is about to reach, since beside the ramp a ray
    // at his x could miss it.
    std::optional<float> top = HeightOf(*hit.collider, {hit.collider->node->Position().x, next.y, next.z});
    float step = top ? *top - next.y : 0;
    // The step is taken from his next height but added to the present one, as Movement.y still
    // follows. At y 0.1 with Movement.y 0.1 and a top of 0.5, the step is 0.3: he is put at 0.4
    // and the movement brings him to 0.5. If no height was found, the step is 0.
    if (step < Configs().RampSideHitMaxStep) {
        node->SetPosition(place + Up * step);
        return DebugLog::Log(Name, DebugLevel::DLevel2, "Ignoring ramp side collision and the small step");
    }
    CollidedOnThisFrame = 1;
    SideCollision(*ramp);
    StopAtContact(hit);
    DebugLog::Log(Name, DebugLevel::DLevel2, "side col to ramp {} colPos {} stepHeight {}", hit.collider->node->Path(),
                  TextOf(hit.collider->node->Position()), step);
}

void MovementController::HandleRampContact(const Hit& hit) {
    // Comes before TakeCollision, because an obstacle beside the ramp has to be noticed even when
    // the frame's collision is already used.
    if (IsOnRamp) CheckObstacleBesideRamp(hit);
    if (!TakeCollision()) return;
    if (state == MovementState::FreeFalling) {
        DebugLog::Log(Name, DebugLevel::DLevel2, "Entered ramp while free falling, forcing ramp enter");
        ClimbOntoRamp(hit);
    }
    if (!IsOnRamp && !IsDead()) {
        // Must be known before he counts as being on the ramp: OnLateUpdate and IsStillOnRamp
        // compare his height with it.
        RampHeight = GameplayHelpers::GetBoxColliderTopY(hit.collider.Get());
        rampEnterPosZ = node->Position().z;
        EnterRamp(hit);
    }
    if (RampHeight < node->Position().y)
        DebugLog::Log(Name, DebugLevel::DLevel2, "Player is above ramp, rampHeight {}, MyTransform.position.y {}", RampHeight,
                      node->Position().y);
    // Needed at each accepted contact, not just on entering, to turn that frame's movement along
    // the surface.
    FollowRampSlope(hit);
}

// Looks for the first obstacle that is neither a ramp's wall nor below his centre and lies to his
// side by at least a tenth of a lane, which is 0.3 for lanes 3 wide. It ends the search, but
// becomes a side collision only during a lane change.
void MovementController::CheckObstacleBesideRamp(const Hit& ramp) {
    Vector3 place = node->Position();
    for (const Hit& other : SortedHits()) {
        if (!other.collider || other.collider == ramp.collider) continue;
        const Node* thing = other.collider->node;
        if (thing->Layer() != GameConstants::layer_Obstacle) continue;
        if (thing->Parent() && thing->Parent()->Layer() == GameConstants::layer_Ramp) continue;
        auto* obstacle = GameplayHelpers::GetLaneObject(other.collider.Get());
        bool isBelowCenter = other.point.y < GetCenterInWorld().y;
        bool isSamePosX = std::abs(place.x - other.point.x) < LevelController::LaneWidth() / 10;
        if (!obstacle || isBelowCenter || isSamePosX || other.collider == CurrentRampCollider) continue;
        const bool changesLane = Runner().BasicRunner->LaneChangeInProgress;
        DebugLog::Log(Name, DebugLevel::DLevel2,
                      "{} collision on another object while on ramp, isBelowCenter: False isSamePosX: False isCurrentRamp: False",
                      changesLane ? "Side" : "Blocked side");
        if (changesLane) SideCollision(*obstacle);
        return;
    }
}

// ---------------------------------------------------------------------------------------------------- ramps

void MovementController::FollowRampSlope(const Hit& hit) {
    CurrentRampCollider = hit.collider;
    // A vector of length 1, so its y is directly comparable with Movement.y / length.
    const Vector3 slope = hit.collider->node->LocalRotation() * Forward;
    float length = glm::length(Movement);
    // Who already rises more steeply than the ramp, as in a jump, keeps his movement. A zero
    // length has to leave here before the division below.
    if (length <= 0 || Movement.y / length > slope.y) return;

    // Splits the movement at the contact. With 1 straight ahead and a hit at 0.6, 0.5 stays as it
    // was and 0.5 is turned. On a slope of (0, 0.5, 0.87) that rest becomes about 0.25 up and 0.43
    // ahead, while its sideways part is kept.
    Vector3 untilContact = Movement * (std::max(0.0f, hit.distance - ContactSkin) / length), rest = Movement - untilContact;
    Vector3 upwards = slope * rest.z;
    Movement = Vector3(rest.x, upwards.y, upwards.z) + untilContact;
}

void MovementController::ClimbOntoRamp(const Hit&) {
    SetMovementState(MovementState::ClimbingRamp);
    Runner().Rescue();
    // Cleared so that HandleRampContact, which goes on after this call, enters the ramp anew and
    // takes its height.
    IsOnRamp = false;
    ControlState = ControlStateFlags::FullControl;
    if (UIController::instance)
        UIController::instance->UpdatePowerCountText(LevelController::instance->energyController->GetPower());
}

void MovementController::EnterRamp(const Hit& hit) {
    IsOnRamp = true;
    SetMovementState(MovementState::ClimbingRamp);
    DebugLog::Log(Name, DebugLevel::DLevel2, "Enter ramp, ramp height {}, MyTransform.position {}", RampHeight,
                  TextOf(node->Position()));
    std::optional<float> surface = HeightOf(*hit.collider, node->Position());
    // Only lifts him out of the ramp; who is above the surface is not pulled down.
    if (surface && *surface > node->Position().y) TransformExtensions::SetPositionY(node, *surface);
}

bool MovementController::IsStillOnRamp() const {
    const Collider* ramp = CurrentRampCollider.Get();
    const Vector3 place = node->Position();
    // Counts only below four fifths of the ramp's height: under 2.4 for a height of 3. After
    // ExitRamp the height is 0 and the answer is false.
    if (!ramp || std::abs(place.y) >= std::abs(RampHeight * 0.8f)) return false;
    return place.z <= ramp->WorldBounds().max.z && std::abs(place.x - ramp->node->Position().x) < 0.01f;
}

// Clears the ramp but not the movement state; a caller that wants him to fall has to set that, as
// Footing::RunOffEdge does.
void MovementController::ExitRamp() {
    IsOnRamp = false;
    CurrentRampCollider = {};
    DebugLog::Log(Name, DebugLevel::DLevel2, "Exit ramp, ramp height {}, MyTransform.position {}", RampHeight,
                  TextOf(node->Position()));
    RampHeight = 0;
}

std::optional<float> MovementController::HeightOf(Collider& collider, const Vector3& place) {
    // Tests this collider alone, from 10 above the place to 10 below it: for y 1, from 11 down to
    // -9.
    std::optional<Hit> hit = Physics::Ray(collider, place + Up * 10.0f, -Up, 20);
    return hit ? std::optional(hit->point.y) : std::nullopt;
}

// ---------------------------------------------------------------------------------------------------- punches

bool MovementController::PerformPunch(LaneObject& obstacle) {
    std::string refusal;
    if (!SuperPowersSkill::SuperPowersActive && !LevelController::instance->energyController->HasEnergyLeft(EnergyType::Power))
        refusal = "No energy left";
    else if (obstacle.destroyType > DestroyType::FlyOff)
        refusal = "Not a punchable obstacle " + NameOf(obstacle.destroyType);
    else if (obstacle.RampCollider)
        refusal = "Cannot punch ramp";
    else if (obstacle.ObjectType == LaneObjectType::Obstacle_Trigger)
        refusal = "Cannot punch trigger";
    if (!refusal.empty()) {
        DebugLog::Log(Name, DebugLevel::DLevel2, "{}", refusal);
        return false;
    }

    MainCharacterController& runner = Runner();
    // Clears triggers still waiting, so that none of them competes with the punch.
    runner.ResetTriggers();
    runner.SetTrigger(HitID);
    CharacterType character = ResLoad::instance->GetCharacterOriginalType(runner.currentCharacter);
    if (Node* weapon = runner.CharacterWeapon.Get()) {
        weapon->SetActive(true);
        auto clip = ResLoad::instance->characterInfoAsset->GetAnimationClip(character, CharacterAnimation::Hit);
        // The weapon is hidden 0.2 seconds after its clip ends: after 1 second for a clip of 0.8,
        // or after 0.2 if there is no clip. One character keeps his in view.
        if (character != CharacterType::Wumbel) GameplayHelpers::DeactivateAfter(weapon, (clip ? clip->length : 0) + 0.2f);
    }
    DataHandler::instance->TryAddDailyMissionProgress(DailyMissionKind::Punch_LaneObject, obstacle.ObjectType, 1);

    const GeneralConfigsAsset& configs = Configs();
    const auto& ranges = configs.destructionRange.destructionRanges;
    // Character value 1 uses entry 0. A value of 0 wraps round to the largest size_t, fails the
    // bound below and gets range 0.
    size_t index = static_cast<size_t>(character) - 1;
    float range = index < ranges.size() ? ranges[index].range : 0;
    // The punch itself has succeeded by now, so a missing shockwave still gives true.
    if (range <= 0.1f || !configs.HasFlag(GeneralFlag::EnableDestructionRange)) return true;
    DebugLog::Log(Name, DebugLevel::DLevel2, "Starting shockwave for {} destruction range: {}", NameOf(character), range);
    ownRoutines.Start(ShockwaveClearRoutine(range), {.owner = this});
    return true;
}

// One obstacle a frame, the nearest first.
Routine MovementController::ShockwaveClearRoutine(float range) {
    LevelController& level = *LevelController::instance;
    Vector3 from = node->Position();
    level.PlayEffect(EffectId::Effect_ObstacleDestroy_Shockwave, from, node);
    Vector3 across(1.5f * LevelController::LaneWidth(), 2 * LevelController::LayerHeight(), 0.1f);
    std::array<Hit, 20> hits;
    // Cast once, from where he stood at the start, and limited to 20 hits. What comes into range
    // later is not cleared, and five hits take five frames.
    int count = Physics::BoxCast(from, across, Forward, range, GameConstants::LayerMask_Obstacle, hits);
    for (int i = 0; i < count; i++) {
        if (auto* obstacle = GameplayHelpers::GetLaneObject(hits[i].collider.Get())) DestroyObjectAndSpawnCoins(*obstacle);
        co_await NextFrame();
    }
}

void MovementController::DestroyObjectAndSpawnCoins(LaneObject& obstacle) {
    DebugLog::Log(Name, DebugLevel::DLevel3, "DestroyObjectAndSpawnCoins {}", obstacle.node->Path());
    // An obstacle already flying off is left alone, or a second hit would launch it and move its
    // coins again.
    if (!obstacle.CanBeDestroyed() || obstacle.IsFlyingOff()) return;
    const Collider* collider = obstacle.MyCollider.Get();
    // Place and depth are read before FlyOff sets the obstacle in motion.
    Vector3 above = obstacle.node->Position() + Up * std::max(GameplayHelpers::GetBoxColliderTopY(collider), 0.0f);
    float depth = std::max(GameplayHelpers::GetBoxColliderProjectedDepth(collider), 0.1f);
    obstacle.FlyOff(true);

    float lane = LevelController::LaneWidth(), ground = LevelController::GetGroundYPos();
    std::array<Hit, 20> hits;
    int count = Physics::BoxCast(above, {lane * 0.4f, lane * 8, depth * 0.9f}, Up, 1, GameConstants::LayerMask_Collectable, hits);
    if (count == 0) return DebugLog::Log(Name, DebugLevel::DLevel2, "No collectables above LaneObject");
    float distance = Configs().destructionCoinSettings.CoinSpawnDistance;
    for (int i = 0; i < count; i++) {
        auto* coin = GameplayHelpers::GetLaneObject(hits[i].collider.Get());
        if (!coin || coin->node->Position().y <= ground) continue;
        DebugLog::Log(Name, DebugLevel::DLevel2, "Collectable in air, making it drop to the ground {}", coin->node->Path());
        // Each hit lies 3 further on than the one before: with a distance of 10, a coin at 50 with
        // index 2 goes to 66. Skipped hits keep their index and leave a gap.
        float z = coin->node->Position().z + distance + 3 * static_cast<float>(i);
        LevelController::instance->FlyCoinToPosition(*coin,
                                                     {LevelController::GetLaneXPos(LevelController::GetRandomLane()), ground, z});
    }
}

// ---------------------------------------------------------------------------------------------------- death

void MovementController::PlayDeathAnim() {
    // Has to come first: stopping a hop gives full control back, which would undo the NoControl
    // below.
    StopHopping();
    ControlState = ControlStateFlags::NoControl;
    Movement = Vector3(0);
    Runner().ResetTriggers();
    Runner().SetTrigger(DeathId);
}

void MovementController::PlayFallSound() {
    const SoundEffectId fall = ResLoad::instance->characterInfoAsset->GetFallAudio(Runner().currentCharacter);
    if (fall != SoundEffectId::None) AudioSystem::Play(fall, true);
}

Routine MovementController::FallDeathRoutine() {
    Runner().DisableShadow();
    float speed = FallDeathSpeed;
    // The pull starts at 2 and grows by 4 a second, to about 14 when the routine ends after three
    // seconds.
    for (float seconds = 0; seconds < 3; seconds += Time::Delta()) {
        Movement.y -= speed * Time::Delta();
        speed += FallDeathAcceleration * Time::Delta();
        co_await NextFrame();
    }
}

// Gives true if he died of this hit. With power left nothing is changed, and the caller goes on
// with the collision.
bool MovementController::CheckCollisionEnergyDeath() {
    EnergyController& energy = *LevelController::instance->energyController;
    if (energy.HasEnergyLeft(EnergyType::Power)) return false;
    SetMovementState(MovementState::Dead);
    AudioSystem::Play(SoundEffectId::Brock);
    Runner().ZeroEnergy(RunEndCause::Collision);
    AdjustCameraToLane(LevelController::GetClosestLane(node->Position().x));
    energy.paused = true;
    return true;
}

// Where death has to wait, this simply returns and remembers nothing; it takes a later call to
// find the energy still missing. Being in the air delays it only above a hole.
void MovementController::CheckMissionEnergyDeath() {
    EnergyController& energy = *LevelController::instance->energyController;
    if (energy.HasEnergyLeft(EnergyType::Mission_Refill_Timed) || Settings::features().Immortal) return;
    // He comes down, or gets there, first. A stunt may bring him a bottle.
    const BasicRunnerController& basic = *Runner().BasicRunner;
    const bool isStunt = basic.InStuntArea == StuntAreaState::Yes || basic.AwaitsStuntCoins();
    if (isStunt || (!isOnGround && Runner().IsAboveHole(node->Position()))) return;
    if (Runner().IsLaneHeightChangeOngoing() || LevelController::instance->RotatingWithJunction || Runner().IsOffRoad()) return;
    SetMovementState(MovementState::Dead);
    Runner().ZeroEnergy(RunEndCause::MissionOutOfEnergy);
    AdjustCameraToLane(LevelController::GetClosestLane(node->Position().x));
    energy.paused = true;
}

// The run goes on after a second, and only if he is still alive by then.
void MovementController::RunContinued() {
    Runner().SetTrigger(ContinueId);
    After(1, CharacterLifeState::Alive, &MovementController::ResumeRun);
}

void MovementController::ResumeRun() {
    LevelController& level = *LevelController::instance;
    SpeedUpModifier = 1;
    Runner().Continue();
    float cutOff = Configs().ResumeRunCutOffDistance;
    level.DisableLaneObjectsInCurrentBlockAsync(node->Position().z + cutOff, true);
    // Lifts the pause that the energy deaths set; without this the energy would stand still for
    // the rest of the run.
    level.energyController->paused = false;
    if (FirstPersonSkill::FirstPersonActive) CameraController::instance->ActivateFirstPersonRunningCamera();
    Runner().SetInvulnerable(1);
}

void MovementController::RunEnded() {
    Runner().SetTrigger(EndId);
    const StateMachine* model = Runner().GetMyAnimator();
    // Waits for the length of the death clip, or not at all without a model. If he is no longer
    // dead by then, EndRun is dropped.
    After(model ? model->ClipLength("Super_Zuz_Death_Phase_3_End") : 0, CharacterLifeState::Dead, &MovementController::EndRun);
    AudioSystem::Play(SoundEffectId::Fail, true);
}

void MovementController::EndRun() {
    LevelController::instance->RunEnded(RunEndReason::death);
    LevelController::instance->ShowResult();
}

// One slot serves both resuming and ending, so a newer wait replaces the older and the two can't
// both come about.
void MovementController::After(float seconds, CharacterLifeState expected, void (MovementController::*next)()) {
    pending.Kill();
    pending = ownRoutines.Start(WaitFor(seconds, expected, next), {.owner = this});
}

Routine MovementController::WaitFor(float seconds, CharacterLifeState expected, void (MovementController::*next)()) {
    co_await Seconds(seconds);
    // Tested after the wait, as his state may have changed meanwhile.
    if (Runner().State() == expected) (this->*next)();
}

// ---------------------------------------------------------------------------------------------------- ways of their own

void MovementController::CheckStartingBlockSpeedup() {
    // A reference, so the count goes down in the level itself. At 2, the next two calls speed him
    // up and the third only checks the minimum speed.
    int& steps = LevelController::instance->nextStartBlockIncreasesSpeedPlayer;
    if (steps < 1) {
        Runner().CheckMinSpeedReached();
        return;
    }
    steps--;
    Runner().IncreaseSpeed(true);
}

void MovementController::StartMoveToEndPosition(const Vector3& end) {
    hopToEnd.Kill();
    hopToEnd = ownRoutines.Start(MoveToEndPositionRoutine(end), {.owner = this});
}

void MovementController::StopHopping() {
    // Without a hop nothing may be touched: control taken away for another reason, such as death,
    // must not come back here. A killed routine doesn't reach its own last lines, so they are
    // repeated below, without Arrive.
    if (!isHopping) return;
    hopToEnd.Kill();
    isHopping = false;
    ControlState = ControlStateFlags::FullControl;
}

// The way ahead is that of each frame; what is missing to the sides and upwards is added to it.
Routine MovementController::MoveToEndPositionRoutine(Vector3 end) {
    const Vector3 start = node->Position();
    ControlState = ControlStateFlags::MovementControl;
    isHopping = true;
    for (float share = 0; share < 1;) {
        Vector3 place = node->Position();
        // Measured where this frame will take him: from 100 to 110, at 104 with Movement.z 1, the
        // share is 0.5. The lower bound of 0.01 keeps an end that is not ahead from dividing by
        // zero.
        share = std::clamp((place.z + Movement.z - start.z) / std::max(end.z - start.z, 0.01f), 0.0f, 1.0f);
        float hop = ModeSettings->TransitionJumpCurve.At(share) * ModeSettings->TransitionJumpCurveHeight;
        // The difference to his present place, not to the last target, so an error of one frame is
        // made good in the next.
        Movement.x = Lerp(start.x, end.x, share) - place.x;
        Movement.y = Lerp(start.y, end.y, share) + hop - place.y;
        // The last step does not wait: the movement onto the end is set in the same frame in which
        // Arrive is called.
        if (share < 1) co_await NextFrame();
    }
    isHopping = false;
    ControlState = ControlStateFlags::FullControl;
    Arrive();
}

}  // namespace game
