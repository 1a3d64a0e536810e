/*
 * Runs the obstacles, groups and collectables that stand on a block, from their placing to their
 * return to the pool. Setup ties a pooled object to a block or a group, Init then records or
 * restores its place, and OnUpdate moves it and triggers its reactions while the block is active.
 * ProcessHit sorts a collision into none, side or full, and a full hit may send the object flying.
 * MyBlock is the state that the others depend on: it is taken away during FlyOff and given back by
 * FlyOffEnd, and AboutToReturnToPool needs it to clear the block's slot.
 */
#include "game/track/objects/LaneObject.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics/BoxCollider.h"
#include "game/app/AudioSystem.h"
#include "game/app/services/ResourceService.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/CharacterModelAsset.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/foundation/tools/TransformExtensions.h"
#include "game/render/CurveController.h"
#include "game/render/EffectPlayer.h"
#include "game/resources/ResLoad.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/energy/EnergyController.h"
#include "game/runner/modes/MovementController.h"
#include "game/skills/DoubleCoinsSkill.h"
#include "game/track/LevelController.h"
#include "game/track/blocks/Block.h"
#include "game/track/objects/LaneObjectMover.h"

namespace game {

namespace {

float RunnerZ() {
    return GameConstants::PlayerTransform->Position().z;
}

// Nothing is checked here: the level, its runner and an active mode must exist before this is
// called.
MovementController& ActiveMode() {
    return *LevelController::instance->MainCharacterController->ActiveController;
}

Vector3 WayOf(TrackDirection direction) {
    switch (direction) {
        case TrackDirection::Towards:
            return -Forward;
        case TrackDirection::Right:
            return Right;
        case TrackDirection::Left:
            return -Right;
        case TrackDirection::Up:
            return Up;
        case TrackDirection::Down:
            return -Up;
        default:
            return Vector3(0);
    }
}

}  // namespace

// ------------------------------------------------------------------------------------------ to whom it belongs

void LaneObject::OnCreate() {
    // A full hit can change destroyType for the rest of a use, so Setup needs the original to
    // restore it.
    templateDestroyType = destroyType;
    // LowerShadow measures from this place.
    if (Shadow) shadowPlace = Shadow->LocalPosition();
    FitCollider();
    SetEnabled(NeedsUpdate());
}

// Prepares a pooled object for its new use, so whatever the last use changed has to be set again
// here. Init must follow, once the object stands where it belongs, because it records the place.
void LaneObject::Setup(Block& block, int index, const BlockTemplate::LaneObject& entry, LaneObject* parent) {
    MyBlock = &block;
    MySiblingIndex = index;
    MyParentObject = parent;
    // Tells the next Init to take the present position as the initial one, instead of going back
    // to that of the last use.
    Detached = true;
    destroyType = templateDestroyType;
    MovementSpeed = entry.MovementSpeed;
    MovementDirection = entry.MovementDirection;
    StoppingDistance = entry.StoppingDistance;
    // TriggerEffect may have overwritten this distance with that of the second reaction.
    ReactToPlayerDist = std::max(entry.ReactToPlayedDist, MinimumReactDist);
    groupCurve = entry.GroupCurve;
    GroupParent = !parent && entry.GroupType != LaneObjectGroupType::SingleObject;
    // The slots start empty and SetChild fills them. A negative count becomes 0, and a single
    // object or a member gets none.
    Children.assign(GroupParent ? std::max(entry.ChildObjectCount, 0) : 0, {});
    // A member isn't listed in the block or placed here; it is found through its group's Children.
    if (!parent) {
        block.MyLaneObjects.at(index) = this;
        Place(block, entry);
    }
    EnableColliders(!entry.CannotCollide);
    if (Shadow) Shadow->SetActive(!entry.DisableShadow);
    LowerShadow(0);
    if (RandomizeColorRenderer) RandomizeColor(*RandomizeColorRenderer);
    if (MyShaderValueSetter)
        if (auto* renderer = MyShaderValueSetter->Get<Renderer>()) {
            Material& material = *renderer->OwnMaterial();
            material.SetKeyword("ANIMATED_OBJECT", true);
            material.SetVector("_ShakeStrength", MyShaderValueSetter->ShakeStrength);
            material.SetVector("_ShakeFrequency", MyShaderValueSetter->ShakeFrequency);
            material.SetVector("_AnimatedLights", MyShaderValueSetter->AnimatedLights);
        }
    // NeedsUpdate looks at the parent and the movement, so it has to be asked after they are set.
    SetEnabled(NeedsUpdate());
}

void LaneObject::LowerShadow(float height) {
    // It counts from the place saved in OnCreate, so repeated calls don't add up, and a height of
    // 0 puts the shadow back.
    if (Shadow) Shadow->SetLocalPosition(shadowPlace - Vector3(0, height, 0));
}

void LaneObject::Place(const Block& block, const BlockTemplate::LaneObject& entry) {
    // Without a custom position the lane and the layer give x and y, and only z comes from the
    // template.
    if (!entry.CustomPosition) {
        Vector3 place{LevelController::GetLaneXPos(entry.Lane, entry.Width), LevelController::GetObjectYPos(entry.Layer),
                      entry.Position.z};
        node->SetLocalPosition(block.ModifyLaneobjectPosition(place));
        node->SetLocalRotation(NoRotation);
        return;
    }
    // Groups and collectables look the same in mirrored blocks.
    bool isMirrored = !MyPoolItem && entry.GroupType != LaneObjectGroupType::Group;
    node->SetLocalPosition(block.ModifyLaneobjectPosition(entry.Position));
    node->SetLocalAngles(isMirrored ? block.ModifyLaneobjectRotationEuler(entry.Rotation) : entry.Rotation);
    node->SetLocalScale(entry.Scale);
}

void LaneObject::SetChild(int index, LaneObject* child) {
    // Setup has sized the list for the group; an index outside it throws.
    Children.at(index) = child;
}

// Starts the object's behaviour afresh. With resetPosition it also returns to its initial place,
// takes its target from there and catches up on a reaction that is already due; without it, the
// reaction state and the animator alone are reset.
void LaneObject::Init(bool resetPosition) {
    if (!MyBlock) return;
    Reacted = false;
    NextEffectStage = ObstacleEffect::None;
    ReactionTimer = ReactionSpeed;
    // The first call after Setup records the place. With InitialLocalPosition known, later calls
    // put the object back there if asked.
    if (Detached)
        InitialLocalPosition = node->LocalPosition();
    else if (resetPosition)
        node->SetLocalPosition(InitialLocalPosition);
    Detached = false;

    bool moves = MovementDirection != TrackDirection::None;
    if (EffectAnimator) {
        EffectAnimator->SetTrigger("Reset");
        // An object that neither moves nor reacts has no use for a running animator.
        if (!moves && ObstacleEffectType == ObstacleEffect::None) EffectAnimator->SetEnabled(false);
        if (moves && ObstacleEffectType == ObstacleEffect::AnimationIdle) EffectAnimator->SetBool("Moving", true);
        if (moves && ObstacleEffectType == ObstacleEffect::AnimationIdleAndParticleEffect) {
            EffectAnimator->SetBool("Moving", true);
            TriggerEffect(ObstacleEffect::ParticleEffect, false);
        }
    }
    if (!resetPosition) return;

    // MoveTowardsRunner and IsRunnerWithin measure from this point, so it is read after the place
    // has been restored.
    TargetWorldPosition = node->Position();
    bool mayHaveReacted = ObstacleEffectType == ObstacleEffect::Animation ||
                          ObstacleEffectType == ObstacleEffect::AnimationAndInteractAnimation ||
                          ObstacleEffectType == ObstacleEffect::InteractAnimation;
    // If the runner is near already, the animation jumps to its end, so that he meets the obstacle
    // in its final pose.
    if (mayHaveReacted && LevelController::instance->CurrentGameMode != GameMode::SuperHero &&
        IsRunnerWithin(ReactToPlayerDist)) {
        Reacted = true;
        TriggerEffect(ObstacleEffectType, true);
    }
    // A negative StoppingDistance marks what keeps going past its target; what stops there keeps
    // its length.
    if (IsMovingObject() && StoppingDistance < 0) ShortenForMovement();
}

// Cuts the ties to block and group before the object goes back to the pool. Flights end first:
// FlyOffEnd gives MyBlock back, and without it the slot in the block couldn't be found and
// cleared.
void LaneObject::AboutToReturnToPool() {
    ClearMoveTowards();
    if (IsFlyingOff()) FlyOffEnd();
    ShowShadowUnlessGroupParent();
    LowerShadow(0);
    isExtraCollectable = 0;
    std::vector<Ref<LaneObject>>* places = MyParentObject ? &MyParentObject->Children
                                           : MyBlock      ? &MyBlock->MyLaneObjects
                                                          : nullptr;
    // The slot is emptied only if it still holds this object, so that a successor in the same
    // place isn't lost.
    if (places && MySiblingIndex >= 0 && MySiblingIndex < std::ssize(*places) && (*places)[MySiblingIndex] == this)
        (*places)[MySiblingIndex] = nullptr;
    MyParentObject = nullptr;
    MyBlock = nullptr;
    Detached = true;
}

std::string LaneObject::GetBlockDebugString() const {
    return MyBlock ? MyBlock->NodeName() : "null";
}

void LaneObject::RandomizeColor(Renderer& renderer) {
    const std::vector<Color>& palette = Configs().ObjectRandomizeColorPalette;
    // An empty palette leaves the colour as it is.
    if (!palette.empty())
        renderer.OwnMaterial()->SetColor(Material::ColorId, palette[Random::Int(0, static_cast<int>(palette.size()))]);
}

// ------------------------------------------------------------------------------------------ what it can do

bool LaneObject::IsCollectable() const {
    return node->Layer() == GameConstants::layer_Collectable || GameConstants::IsCollectableType(ObjectType);
}

bool LaneObject::IsMovingObject() const {
    // A member counts as moving as soon as its group has a direction, whatever its own values are.
    if (MyParentObject && MyParentObject->MovementDirection != TrackDirection::None) return true;
    return MovementDirection != TrackDirection::None && MovementSpeed >= GameConstants::MinimumMovementSpeed;
}

bool LaneObject::CanBeDestroyed() const {
    // The comparison depends on the order of DestroyType: a value placed after FlyOff can't be
    // destroyed.
    return destroyType <= DestroyType::FlyOff && !RampCollider && ObjectType != LaneObjectType::Obstacle_Trigger &&
           ObjectType != LaneObjectType::Collectable_SuperHero;
}

void LaneObject::EnableColliders(bool on) {
    // If the holder is the object's own node it stays active, since switching it off would hide
    // the whole object.
    if (MyColliderHolder && MyColliderHolder != node) MyColliderHolder->SetActive(on);
    if (RampCollider) RampCollider->SetActive(on);
    if (MyCollider) MyCollider->SetEnabled(on);
}

void LaneObject::ShowShadowUnlessGroupParent() {
    // A group's own shadow stays hidden.
    if (Shadow) Shadow->SetActive(!GroupParent);
}

// ------------------------------------------------------------------------------------------ shape and place

// The box reaches from the free space below it to the object's height, and is a little narrower than its lanes.
void LaneObject::FitCollider() {
    auto* box = MyCollider ? As<BoxCollider>(MyCollider.Get()) : nullptr;
    if (!box || CustomShape || LaneObjectHeight == LaneObjectHeightType::Ignore) return;
    float layer = LevelController::LayerHeight();
    float top = layer * static_cast<float>(GetTopLayer());
    // HoleSize counts in half layers. With a layer height of 1, a top layer of 2 and a HoleSize of
    // 1, the box reaches from 0.5 to 2: its centre is at 1.25 and its height is 1.5.
    float bottom = layer * static_cast<float>(HoleSize) / 2;
    box->SetCenter({0, (top + bottom) / 2, box->Center().z});
    // One lane of width 2 gives a box 1.8 wide. The depth and the z of the centre are left as they
    // were.
    box->SetSize({LevelController::LaneWidth() * static_cast<float>(LaneObjectWidth) * 0.9f, top - bottom, box->Size().z});
}

// An obstacle that comes towards the runner passes him sooner than one that stands: it counts as shorter by as much. So does the
// ramp that leads up to it, which keeps its height.
void LaneObject::ShortenForMovement() {
    float speed = LevelController::instance->MainCharacterController->GetDefaultModeBaseMovementSpeed();
    // Without a base speed the factor would shrink the length to almost nothing, or divide by 0.
    if (speed <= 0.01f) return;
    // A runner at 10 and an obstacle at 5 give 10 / 15, so two thirds of the length remain.
    const Vector3 factor{1, 1, speed / (speed + MovementSpeed)};
    Node* holder = MyColliderHolder ? MyColliderHolder.Get() : node;
    if (auto* ramp = RampCollider ? RampCollider->Get<BoxCollider>() : nullptr) {
        // The ramp's length is taken as a vector, so that z alone shrinks. A slope of (0, 3, 4)
        // with factor 0.5 becomes (0, 3, 2): the length falls from 5 to about 3.6 and the ramp
        // gets steeper, so its rotation has to be set anew.
        Vector3 slope = RampCollider->LocalRotation() * Forward * ramp->Size().z * factor;
        ramp->SetSize({ramp->Size().x, ramp->Size().y, glm::length(slope)});
        // The ramp moves closer to the holder by the same factor, which keeps it joined to the
        // shortened obstacle.
        RampCollider->SetPosition(holder->Position() + (RampCollider->Position() - holder->Position()) * factor);
        RampCollider->SetLocalRotation(LookRotation(slope));
    }
    // The object's own node isn't scaled, as that would shrink everything below it.
    if (MovementDirection == TrackDirection::Towards && holder != node) holder->SetLocalScale(holder->LocalScale() * factor);
}

Bounds LaneObject::ColliderBounds() const {
    // Without a collider this is a box of no size at the node, so the position methods below all
    // give the node's place.
    return MyCollider ? MyCollider->WorldBounds() : Bounds{node->Position(), node->Position()};
}

Vector3 LaneObject::GetCenterPosition() const {
    return ColliderBounds().Center();
}

Vector3 LaneObject::GetTopPosition() const {
    Bounds bounds = ColliderBounds();
    return {bounds.Center().x, bounds.max.y, bounds.Center().z};
}

Vector3 LaneObject::GetBottomPosition() const {
    Bounds bounds = ColliderBounds();
    return {bounds.Center().x, bounds.min.y, bounds.Center().z};
}

Vector3 LaneObject::GetFrontPosition() const {
    Vector3 front = GetCenterPosition();
    front.z = ColliderBounds().min.z;
    // The runner comes from smaller z, so the front is the lowest z, and a ramp before the
    // obstacle may reach further towards him.
    if (auto* ramp = RampCollider ? RampCollider->Get<Collider>() : nullptr)
        front.z = std::min(front.z, ramp->WorldBounds().min.z);
    return front;
}

Vector3 LaneObject::GetBackPosition() const {
    Vector3 back = GetCenterPosition();
    back.z = ColliderBounds().max.z;
    return back;
}

// Gives a member's place relative to its group: spacing along the road by its index, and a
// deviation sideways or upwards from the curve. An object that isn't a group, or a curve without
// an entry, gives no offset.
Vector3 LaneObject::GetCurvedChildOffset(int childIndex, int speedLevel) const {
    const auto& curves = CurveController::Instance->GroupCurves2;
    auto curve = static_cast<size_t>(groupCurve);
    if (!GroupParent || groupCurve == LaneObjectGroupCurve::None || curve >= curves.size()) return Vector3(0);
    const GeneralConfigsAsset& configs = Configs();
    const BasicRunnerSettings& runner = *configs.BasicRunnerSettings;
    Vector3 offset{0, 0, curves[curve].ChildSpacing * static_cast<float>(childIndex)};
    // Spacing grows with the speed level. With speeds from 10 to 20 in 4 steps, level 2 gives 1 +
    // 1 * 2 / 4, so the members stand 1.5 times as far apart. Both divisors are checked first.
    if (configs.HasFlag(GeneralFlag::CollectableCurvesScaleWithSpeed) && configs.SpeedIncreaseSteps > 0 &&
        runner.MovementSpeed > 0)
        offset.z *= 1 + (runner.MaxMovementSpeed / runner.MovementSpeed - 1) * static_cast<float>(speedLevel) /
                            static_cast<float>(configs.SpeedIncreaseSteps);
    // The curve is read at the member's index, not at its distance, so wider spacing stretches the
    // shape without changing it.
    float deviation = curves[curve].curve.At(static_cast<float>(childIndex));
    switch (groupCurve) {
        case LaneObjectGroupCurve::LeftOneLane:
        case LaneObjectGroupCurve::LeftTwoLanes:
            // Sideways curves are measured in lanes: a deviation of 1 shifts the member by a whole
            // lane.
            offset.x = -deviation * configs.LaneWidth;
            break;
        case LaneObjectGroupCurve::RightOneLane:
        case LaneObjectGroupCurve::RightTwoLanes:
            offset.x = deviation * configs.LaneWidth;
            break;
        default:
            // The remaining curves rise instead, where a deviation of 1 equals the runner's
            // JumpHeight.
            offset.y = deviation * runner.JumpHeight;
    }
    return offset;
}

// ------------------------------------------------------------------------------------------ movement and reactions

// What is collected never moves or reacts by itself.
bool LaneObject::NeedsUpdate() const {
    // A member gets no update of its own; as its graphics stand with those of the group, the
    // group's movement carries them.
    if (MyParentObject || (IsCollectable() && ObjectType != LaneObjectType::Collectable_SuperHero)) return false;
    return ObstacleEffectType != ObstacleEffect::None || IsMovingObject();
}

void LaneObject::OnUpdate() {
    if (!MyBlock || !LevelController::instance) return;  // it stands outside a run
    const LevelController& level = *LevelController::instance;
    MainCharacterController* runner = level.MainCharacterController.Get();
    // Nothing moves or reacts before its block is active, on a route he didn't take, or once the
    // run is ending.
    if (MyBlock->MyStatus != BlockStatus::Active || MyBlock->AlternativeRoute || level.RunEnding || !runner) return;
    if (IsMovingObject() && LaneObjectGraphics && runner->GetMovementSpeed() > 0.01f) {
        CharacterLifeState life = runner->RunnerLife::State();
        if (life == CharacterLifeState::Alive && !level.RotatingWithJunction) MoveTowardsRunner(*runner);
        // A dead runner no longer sets the pace, so the object goes on at its own speed from where
        // it is.
        if (life == CharacterLifeState::Dead)
            LaneObjectGraphics->SetPosition(LaneObjectGraphics->Position() +
                                            WayOf(MovementDirection) * MovementSpeed * Time::Delta());
    }
    // AnimationIdle is started in Init and has nothing to wait for here.
    bool reacts = ObstacleEffectType != ObstacleEffect::None && ObstacleEffectType != ObstacleEffect::AnimationIdle;
    // Objects that react to a touch are triggered from ProcessHit instead of by distance.
    if (reacts && !EffectTriggeredByCol && level.CurrentGameMode != GameMode::SuperHero) CheckReaction();
}

// It arrives at its place at the same time as he, and goes on from there unless it has a distance at which it stops.
void LaneObject::MoveTowardsRunner(const MainCharacterController& runner) {
    // This is the way the runner still has to go until they meet, less what he covers in this
    // frame.
    float left = (MyColliderHolder ? MyColliderHolder->Position().z : TargetWorldPosition.z) - RunnerZ() -
                 runner.ActiveController->Movement.z - 0.52f;
    // What crosses the road has to be there earlier: with a lane width of 2 and a StoppingDistance
    // of 1, the way left shrinks by 1.8.
    if (MovementDirection == TrackDirection::Right || MovementDirection == TrackDirection::Left)
        left -= LevelController::LaneWidth() * 0.4f + StoppingDistance;
    // With 30 left, a runner at 10 and an object at 5, they meet in 3 seconds and the object
    // stands 15 before its target. Working back from the target in each frame keeps the meeting
    // point fixed when his speed changes.
    float distance = left / runner.GetMovementSpeed() * MovementSpeed;
    // Held at 0, the object stops at its target; with a negative StoppingDistance the distance may
    // fall below 0, which carries it beyond.
    if (StoppingDistance >= 0) distance = std::max(distance, 0.0f);
    Vector3 way = WayOf(MovementDirection), place = LaneObjectGraphics->Position();
    // What leaves the road has stood in its outer lane.
    const float outerLane = LevelController::GetLaneXPos(LevelController::GetClosestLane(TargetWorldPosition.x));
    const float outside = TargetWorldPosition.x - outerLane;
    // If the target lies more than a lane outside in the direction of movement, the object waits
    // in the outer lane. With that lane at x 2 and the target at x 8, the distance is held to 6,
    // so it stands at 2 until less than 6 is left.
    if (way.x * outside > LevelController::LaneWidth()) distance = std::min(distance, std::abs(outside));
    // Axes without movement keep their present value, such as a height given by the graphics.
    for (int axis = 0; axis < 3; axis++)
        if (way[axis] != 0) place[axis] = TargetWorldPosition[axis] - way[axis] * distance;
    LaneObjectGraphics->SetPosition(place);
}

bool LaneObject::IsRunnerWithin(float distance) const {
    float holderOffset = MyColliderHolder ? MyColliderHolder->Position().z - node->Position().z : 0;
    // Measured from the target place and not from where the object is now. A runner who has passed
    // it counts as within, since the difference is then negative.
    return TargetWorldPosition.z - RunnerZ() - holderOffset <= distance * ActiveMode().SpeedModifiedMult();
}

void LaneObject::CheckReaction() {
    // Between checks the timer saves work; after an effect it also holds back the next stage,
    // because TriggerEffect adds the effect's duration to it.
    ReactionTimer = std::max(ReactionTimer - Time::Delta(), 0.0f);
    if (ReactionTimer > 0) return;
    // What follows comes in time, and so is looked for in each frame.
    if (NextEffectStage != ObstacleEffect::None) {
        // The next stage waits until he is closer: with a reaction distance of 20 and 5 between
        // effects, it starts at 15, before the speed factor.
        if (IsRunnerWithin(ReactToPlayerDist - DistanceBetweenEffects)) TriggerEffect(NextEffectStage, false);
        return;
    }
    ReactionTimer = ReactionSpeed;
    if (Reacted || !IsRunnerWithin(ReactToPlayerDist)) return;
    Reacted = true;
    TriggerEffect(ObstacleEffectType, false);
}

// Plays one stage of a reaction and notes which one follows; CheckReaction calls again for that
// one. AnimationParticleAnimation, for example, runs as "Play", then particles, then "Play_2".
void LaneObject::TriggerEffect(ObstacleEffect stage, bool skipToEnd) {
    ObstacleEffect next = ObstacleEffect::None;
    switch (stage) {
        case ObstacleEffect::ParticleEffect:
            ReactionTimer += PlayParticles(LaneObjectGraphics.Get());
            break;
        case ObstacleEffect::ParticleEffectAndAnimation:
            ReactionTimer += PlayParticles(nullptr);
            next = ObstacleEffect::Animation;
            break;
        case ObstacleEffect::Animation:
            // NextEffectStage still holds the plan made by the stage before, as it is overwritten
            // further down. None therefore means that the animation opens the reaction, and
            // anything else that it is a follow-up, which gets the second trigger and no sound.
            ReactionTimer += PlayAnimation(NextEffectStage == ObstacleEffect::None ? "Play" : "Play_2", skipToEnd);
            if (NextEffectStage == ObstacleEffect::None && !skipToEnd && SoundEffectOnReact != SoundEffectId::None)
                AudioSystem::Play(SoundEffectOnReact, true);
            break;
        case ObstacleEffect::AnimationAndParticleEffect:
            ReactionTimer += PlayAnimation("Play", false);
            next = ObstacleEffect::ParticleEffect;
            break;
        case ObstacleEffect::AnimationParticleAnimation:
            ReactionTimer += PlayAnimation("Play", false);
            next = ObstacleEffect::ParticleEffectAndAnimation;
            break;
        case ObstacleEffect::AnimationAndInteractAnimation:
            ReactionTimer += PlayAnimation("Play", skipToEnd);
            next = ObstacleEffect::InteractAnimation;
            // From here on the distance is that of the second reaction; Setup restores the first
            // one for the next use.
            ReactToPlayerDist =
                InteractReactExtraDistance + (MyColliderHolder ? std::abs(MyColliderHolder->LocalPosition().z) : 0);
            break;
        case ObstacleEffect::InteractAnimation:
            ReactionTimer += PlayAnimation("Play2", skipToEnd);
            break;
        default:
            // An effect without a stage leaves the timer, the plan and Reacted untouched.
            return;
    }
    DebugLog::Log(node, "LaneObject", DebugLevel::DLevel3, "TriggerEffect {} m_ReactionSpeed {}", NameOf(stage), ReactionTimer);
    NextEffectStage = next;
    bool mayRepeat = stage == ObstacleEffect::ParticleEffect || stage == ObstacleEffect::Animation;
    // When a reaction ends in one of these two stages it may start again from its beginning,
    // unless TriggeredOnce forbids it.
    if (mayRepeat && !TriggeredOnce) Reacted = false;
}

float LaneObject::PlayAnimation(const char* trigger, bool skipToEnd) {
    // A duration of 0 lets a missing animator pass without holding up the stages that follow.
    if (!EffectAnimator) return 0;
    EffectAnimator->SetTrigger(trigger);
    float duration = EffectAnimator->CurrentState().length;
    if (skipToEnd) {
        EffectAnimator->SetFloat("AnimStateTime", 1);
        for (int i = 0; i < 3; i++) EffectAnimator->Advance(duration);
    }
    return duration;
}

float LaneObject::PlayParticles(Node* target) {
    EffectPlayer* effect = LevelController::instance->PlayEffect(ParticleEffect, node->Position(), target, this, 0, true);
    // As in PlayAnimation, 0 means that the next stage needn't wait.
    if (!effect) return 0;
    effect->node->SetPlace(node->Position(), node->LocalRotation());
    return effect->GetDuration();
}

// ------------------------------------------------------------------------------------------ hits

void LaneObject::ProcessHit(MovementController& controller, const Hit& hit) {
    // The effect starts on any touch, even on one that Classify then counts as no hit.
    if (EffectTriggeredByCol) TriggerEffect(ObstacleEffectType, false);
    switch (Classify(controller, hit)) {
        case HitKind::None:
            break;
        case HitKind::Side:
            DebugLog::Log(node, "LaneObject", DebugLevel::DLevel2, "Partial Hit");
            controller.SideCollision(*this);
            break;
        case HitKind::Full:
            TakeFullHit(controller, hit);
    }
}

auto LaneObject::Classify(const MovementController& controller, const Hit& hit) const -> HitKind {
    if (hit.normal.z > 0) return HitKind::None;  // he leaves it
    // How far off the middle of him it touches him, from 0 to 1.
    auto deviation = [](float distance, float size) { return size > 0 ? std::abs(distance) / size : 0; };
    // The centre is taken for the moment of contact, which hit.distance gives, and not for the
    // start of the movement.
    const Vector3 centre = controller.GetCenterInWorld(hit.distance);
    const float beside = centre.x - hit.point.x, above = centre.y - hit.point.y;
    const float sideways = deviation(beside, controller.CharacterWidth());
    // With a height of 2 and a contact 0.4 from the middle, the deviation is 0.2. Values below
    // FullHitThreshold count as central.
    const float upwards = deviation(above, controller.CharacterHeight());
    const float threshold = Configs().FullHitThreshold;
    const bool isAtHisHeight = upwards < threshold;
    // The contact lies well below his middle, so he clears the obstacle and isn't stopped by it.
    if (!isAtHisHeight && above > 0) {
        DebugLog::Log("LaneObject", DebugLevel::DLevel2, "yDif {:.3f}, player above obstacle, no hit", above);
        return HitKind::None;
    }
    // With contacts far below his middle returned above, what remains here is well over it. From
    // 0.999 on, it can't count as a hit from the front.
    const bool isFarBelow = !isAtHisHeight && upwards >= 0.999f;
    if (isFarBelow)
        DebugLog::Log("LaneObject", DebugLevel::DLevel2, "yDif {:.3f}, player completely below obstacle, register as side hit",
                      above);
    const bool isInFront = !isFarBelow && sideways < threshold;
    DebugLog::Log("LaneObject", DebugLevel::DLevel2,
                  "xDif {:.3f} yDif {:.3f} hDeviation {:.3f} vDeviation {:.3f} hFullHit {} vFullHit {} Threshold {}", beside,
                  above, sideways, upwards, isInFront, isAtHisHeight, threshold);
    // A full hit needs both directions to be central. If the height isn't, it still counts when he
    // runs into it dead centre, since there is no side to be pushed to.
    return isInFront && (isAtHisHeight || sideways < 0.0001f) ? HitKind::Full : HitKind::Side;
}

void LaneObject::TakeFullHit(MovementController& controller, const Hit& hit) {
    if (MyCollider && !MyCollider->IsActiveAndEnabled()) return;  // it has flown off already
    // During the first 10 units after entering a ramp a full hit is ignored; later he leaves the
    // ramp and the hit counts.
    if (controller.IsOnRamp) {
        if (controller.node->Position().z - controller.rampEnterPosZ <= 10)
            return DebugLog::Log(node, "LaneObject", DebugLevel::DLevel2, "Block full hit while on ramp");
        controller.ExitRamp();
    }
    controller.HeadOnCollision(*this);
    DebugLog::Log(node, "LaneObject", DebugLevel::DLevel2, "Full Hit {}", NameOf(ObjectType));

    LevelController& level = *LevelController::instance;
    // Without power left he is stopped: his collider is set against the contact and he is pushed
    // back. With the contact at z 100 and a radius of 0.5, he goes to 99.5 and then to 98 within a
    // quarter of a second.
    if (!level.energyController->HasEnergyLeft(EnergyType::Power)) {
        TransformExtensions::SetPositionZ(controller.node, hit.point.z - controller.StandCollider->Radius());
        return GameplayHelpers::TweenPosition(controller.node, controller.node->Position() - Vector3(0, 0, 1.5f), 0.25f);
    }
    // An object without a block is treated like one on an active block.
    bool isFinished = !MyBlock || MyBlock->MyStatus == BlockStatus::Active;
    if (isFinished && CanBeDestroyed()) {
        // Coins and effect take their place from the node, so they come before it flies off.
        if (Configs().HasFlag(GeneralFlag::EnableDestructionRange)) SpawnCoinsFromThisObject();
        PlayDestroyEffect();
        return FlyOff(false);
    }
    // What withstood the hit stays indestructible until Setup restores the type from the template.
    if (isFinished) destroyType = DestroyType::Indestructible;
    level.MainCharacterController->MoveToSafeLane(false, false);
}

void LaneObject::SpawnCoinsFromThisObject() {
    // Double coins apply to the extra coins too: 5 from the settings and 1 extra give 12.
    int amount = Configs().destructionCoinSettings.CoinsFromDestroyedObstacles + ExtraCoinsOnDestroy;
    LevelController::instance->SpawnCoinsFromObject(DoubleCoinsSkill::DoubleCoinsActive ? 2 * amount : amount, *node);
}

void LaneObject::PlayDestroyEffect() const {
    LevelController& level = *LevelController::instance;
    const MainCharacterController& runner = *level.MainCharacterController;
    level.PlayEffect(EffectId::Effect_Character_Obstacle_Collision_01, node->Position(),
                     runner.CharacterWeapon ? runner.CharacterWeapon.Get() : runner.RightHand.Get());
}

void LaneObject::FlyOff(bool playBoomEffect) {
    // A second call must not start another routine, nor overwrite originalBlock with the null that
    // the first one left in MyBlock.
    if (IsFlyingOff()) return;
    DebugLog::Log(node, "LaneObject", DebugLevel::DLevel3, "FlyOff isExtra {}", isExtraCollectable);
    LevelController& level = *LevelController::instance;
    if (playBoomEffect) level.PlayEffect(EffectId::Effect_Character_Power_Boom, GetFrontPosition());
    if (Shadow) Shadow->SetActive(false);
    // With the colliders off, TakeFullHit ignores a contact that is still reported for this
    // object.
    EnableColliders(false);
    // The graphics of a member stand with those of its group.
    if (LaneObjectGraphics && !LaneObjectGraphics->IsBelow(node)) LaneObjectGraphics->SetParent(node);
    level.laneObjectsFlyingOff.push_back(this);
    // Without MyBlock, OnUpdate and Init return at once and leave the flying object alone. The
    // block is kept aside for FlyOffEnd.
    originalBlock = std::exchange(MyBlock, nullptr);
    flyOffRoutineHandle = Routines().Start(FlyOffRoutine(), {.owner = this});
}

Routine LaneObject::FlyOffRoutine() {
    const CharacterInfo& character = ResLoad::instance->GetCharacterInfo(DataHandler::instance->GetSelectedCharacter());
    // The force grows with his speed, so that the object still gets away from a fast runner.
    float force = Time::MaximumDelta() + 20 + 10 * ActiveMode().SteadyMovementZ();
    auto random = [force](float from, float to) { return Random::Float(from * force, to * force); };
    // These are units per second: a force of 100 gives a rise of 150 to 200 and a drift of at most
    // 50 to either side.
    Vector3 movement{random(-0.5f, 0.5f), random(1.5f, 2), character.characterModelAsset->hitZModifier * random(0.75f, 1)};
    Vector3 turn = Vector3(random(-0.5f, 0.5f), random(-1, 1), random(-1, 1)) * Random::Float(2, 10);
    // The flight lasts two seconds, or less if the node is switched off meanwhile. The movement
    // stays constant, without any fall.
    for (float left = 2; left > 0 && node->IsActiveInTree(); left -= Time::Delta()) {
        node->SetPosition(node->Position() + movement * Time::Delta());
        node->SetLocalRotation(node->LocalRotation() * FromAngles(turn * Time::Delta()));
        co_await NextFrame();
    }
    FlyOffEnd();
}

// Ends a flight, whether its time is up or the object goes back to the pool early. It undoes what
// FlyOff took away, namely the colliders, the entry in the level's list and the block.
void LaneObject::FlyOffEnd() {
    flyOffRoutineHandle.Kill();
    // The object is put far behind the runner before its colliders come back, so that he can't run
    // into it again.
    TransformExtensions::SetPositionZ(node, RunnerZ() - 100);
    EnableColliders(true);
    // References to objects that no longer exist are dropped along with this one.
    std::erase_if(LevelController::instance->laneObjectsFlyingOff,
                  [this](const Ref<LaneObject>& object) { return !object || object == this; });
    MyBlock = std::exchange(originalBlock, nullptr);
}

// ------------------------------------------------------------------------------------------ flights to a place

LaneObjectMover& LaneObject::Mover() {
    // The mover is made on first use and then kept, so an object that never flies to a place
    // doesn't carry one.
    if (!moveTowardsTarget) moveTowardsTarget = std::make_shared<LaneObjectMover>(*this);
    return *moveTowardsTarget;
}

void LaneObject::ClearMoveTowards() {
    // Ends the flight but keeps the mover for the next one.
    if (moveTowardsTarget) moveTowardsTarget->End();
}

}  // namespace game
