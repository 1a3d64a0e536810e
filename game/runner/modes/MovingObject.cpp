/*
 * Carries an object along the track, frame by frame. OnUpdate sets Movement afresh from speed and
 * time, and more may be added to it until OnLateUpdate. That sweeps the colliders along Movement,
 * reports the hits, lets the mode take its step, holds him at the end of the track, and only then
 * moves the node. The way that is left feeds the level, the run's statistics and the mission
 * meters. The order matters, as these steps share Movement, hits and CollidedOnThisFrame.
 */
#include "game/runner/modes/MovingObject.h"

#include "engine/core/Time.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/SphereCollider.h"
#include "game/app/LoadingScreen.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GameConstants.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/runner/GameplayCanvas.h"
#include "game/runner/energy/EnergyController.h"
#include "game/track/LevelController.h"

namespace game {

namespace {

constexpr float LongestStep = 5;  // units in a frame, however long that was

bool IsTrigger(const Hit& hit) {
    return GameConstants::IsBitInMask(hit.collider->node->Layer(), GameConstants::LayerMask_TriggerStunt);
}

bool IsCollectable(const Hit& hit) {
    return GameConstants::IsBitInMask(hit.collider->node->Layer(), GameConstants::LayerMask_Collectable);
}

}  // namespace

// ---------------------------------------------------------------------------------------------------- speeds

float MovingObject::SpeedIncreased() const {
    int steps = Configs().SpeedIncreaseSteps;
    if (steps <= 0) return 0;
    // From 10 to 20 in 5 steps makes 2 a step; after 3 increases the result is 6.
    float step = (ModeSettings->MaxMovementSpeed - ModeSettings->MovementSpeed) / static_cast<float>(steps);
    return step * static_cast<float>(Main::instance->RuntimeStatisticsValues->GetStat(StatValueKey::SpeedIncreaseCount));
}

float MovingObject::BaseMovementSpeed() const {
    return ModeSettings->MovementSpeed + SpeedIncreased();
}

float MovingObject::TargetMovementSpeed() const {
    return BaseMovementSpeed() * SpeedUpModifier;
}

float MovingObject::CurrentMovementSpeed() const {
    return Time::Delta() > 0 ? Movement.z / Time::Delta() : 0;
}

float MovingObject::SpeedModifiedMult() const {
    // The gain over the starting speed, without SpeedUpModifier: 16 against 10 gives 1.6. Where
    // there is no starting speed, 1 changes nothing.
    return ModeSettings->MovementSpeed > 0 ? BaseMovementSpeed() / ModeSettings->MovementSpeed : 1;
}

float MovingObject::SteadyMovementZ() const {
    return CurrentMovementSpeed() / 60;
}

// ---------------------------------------------------------------------------------------------------- his shape

float MovingObject::CharacterWidth() const {
    if (auto* sphere = dynamic_cast<SphereCollider*>(activeCollider.Get())) return sphere->Radius();
    if (auto* capsule = dynamic_cast<CapsuleCollider*>(activeCollider.Get())) return capsule->Height();
    if (auto* box = dynamic_cast<BoxCollider*>(activeCollider.Get())) return box->Size().x / 2;
    return 0;
}

float MovingObject::CharacterHeight() const {
    if (auto* sphere = dynamic_cast<SphereCollider*>(activeCollider.Get())) return sphere->Radius();
    if (auto* capsule = dynamic_cast<CapsuleCollider*>(activeCollider.Get())) return capsule->Radius();
    if (auto* box = dynamic_cast<BoxCollider*>(activeCollider.Get())) return box->Size().y;
    return 0;
}

Vector3 MovingObject::GetCenterInWorld(float distance) const {
    Vector3 center = activeCollider ? activeCollider->node->PointToWorld(activeCollider->Center()) : node->Position();
    // Movement gives only the direction: (0, 0, 2) and a distance of 3 lead to a point 3 ahead.
    // Standing still has no direction, and would divide by zero.
    float length = glm::length(Movement);
    return length > 0 ? center + Movement * (distance / length) : center;
}

// ---------------------------------------------------------------------------------------------------- the frame

void MovingObject::OnUpdate() {
    float way = Time::Delta() * TargetMovementSpeed() * slideSpeedFactor;
    // Without the cap one long frame would throw him far ahead: half a second at 20 units a second
    // makes 10, of which 5 remain.
    Movement = {0, 0, ControlState.Has(ControlStateFlags::MovementControl) ? std::min(way, LongestStep) : 0};
}

void MovingObject::OnLateUpdate() {
    if (Time::Delta() > 0) {
        // Counted down before the hits are reported: a 2 set in this frame skips solid hits for
        // the rest of it and in the next one, and is 0 in the frame after.
        CollidedOnThisFrame = std::max(CollidedOnThisFrame - 1, 0);
        SweepAhead();
        ReportHits();
        if (!IsEnabled()) return;  // a trigger has put another mode in charge
        MoveStep();
    }
    // After MoveStep, so that no way it adds leads past the end, and before CountWay, or a held
    // runner would go on gaining distance.
    HoldAtEndOfTrack();
    node->SetPosition(node->Position() + Movement);
    CountWay();
}

void MovingObject::ResetState() {
    hits.clear();
    touchedBefore.clear();
}

void MovingObject::SweepAhead() {
    constexpr int Collectables = GameConstants::LayerMask_Collectable;
    hits.clear();
    // The two masks share no bit: reach alone finds collectables, the active collider the rest. A
    // body that is missing finds nothing.
    SweepWith(activeCollider.Get(), SweepMask & ~Collectables);
    SweepWith(reach.Get(), SweepMask & Collectables);
}

void MovingObject::SweepWith(const Collider* body, int mask) {
    std::array<Hit, 32> found;
    int count = body ? Physics::Sweep(*body, Movement, mask, found) : 0;
    // Two passes put this sweep's triggers first and keep the order within each group. So a
    // trigger can end the mode before a solid hit of the same sweep is reported.
    for (bool triggers : {true, false})
        for (const Hit& hit : std::span(found).first(count))
            if (IsTrigger(hit) == triggers) hits.push_back(hit);
}

void MovingObject::ReportHits() {
    std::vector<Ref<Collider>> touched;
    for (const Hit& hit : hits) touched.push_back(hit.collider);
    // Now touched holds the last frame's colliders, and touchedBefore this frame's. Those that the
    // loop skips are remembered too, so if they are still touched in the next frame, they count as
    // stayed, not as entered.
    std::swap(touched, touchedBefore);
    // What one of them leads to may end another, or all.
    for (size_t i = 0; i < hits.size() && IsEnabled(); i++) {
        // A copy, because a callback that leads to ResetState empties hits, and a reference would
        // dangle.
        const Hit hit = hits[i];
        if (!hit.collider || !hit.collider->IsActiveAndEnabled()) continue;
        if (CollidedOnThisFrame >= 1 && !IsTrigger(hit) && !(CollectsAnyway && IsCollectable(hit))) continue;
        bool isNew = std::ranges::find(touched, hit.collider) == touched.end();
        isNew ? OnRaycastEnter(hit) : OnRaycastStay(hit);
    }
}

void MovingObject::HoldAtEndOfTrack() {
    LevelController& level = *LevelController::instance;
    bool isShort = ControlState.Has(ControlStateFlags::MovementControl) && !level.WaitingToEnterJunction() &&
                   level.LastActiveBlockPosZ() - node->Position().z < LevelBlocks::MinimumDistanceAvailable;
    if (isShort) Movement.z = std::min(Movement.z, 0.0f);
    // The loading screen hears only of a change, not of each frame.
    if (isShort == isHeld) return;
    isHeld = isShort;
    if (LoadingScreenBase::_instance)
        LoadingScreenBase::_instance->SetTransparentLoadingScreenVisible(isHeld, LoadingScreenReason::NotEnoughDistanceAvailable);
}

// ---------------------------------------------------------------------------------------------------- counting

void MovingObject::CountWay() {
    if (Movement.z <= 0) return;
    unitsToCount += Movement.z;
    // Whole units are counted and the rest is kept: 0.7 left over and 0.6 new make 1.3, so 1 is
    // counted and 0.3 stays. Dropping the rest would lose short steps altogether.
    if (int units = static_cast<int>(unitsToCount)) {
        unitsToCount -= static_cast<float>(units);
        CountUnits(units);
    }
    secondsToCount += Time::Delta();
    if (secondsToCount >= 1) {
        // At most one second is counted in a frame, and what is over waits for the next: 2.5
        // counts 1 and leaves 1.5.
        secondsToCount -= 1;
        CountSecond();
    }
}

void MovingObject::CountUnits(int units) {
    LevelController& level = *LevelController::instance;
    RunSession& run = *Main::instance->RuntimeStatisticsValues;
    level.PlayerMovedForward(units);
    if (run.PlayMode == RunKind::free_run) {
        run.AddStat(StatValueKey::FreeRunDistanceRunned, units);
        GameplayCanvas::Get().UpdateFreeRunTarget(run.GetStat(StatValueKey::FreeRunDistanceRunned));
    }
    if (run.PlayMode != RunKind::mission) return;
    run.AddStat(StatValueKey::MissionDistanceRan, units);
    if (run.MissionType == MissionType::Run) ShowProgress(EnergyType::Mission_Run);
}

void MovingObject::CountSecond() {
    RunSession& run = *Main::instance->RuntimeStatisticsValues;
    run.AddStat(StatValueKey::SecondsRunned, 1);
    if (run.MissionType != MissionType::Refill_Timed) return;
    GameplayCanvas::Get().UpdateRefillTimeLeftText(run.GetMissionTarget(-1, false) - run.GetMissionProgress(-1));
    ShowProgress(EnergyType::Mission_Refill_Timed_Radial);
}

// Infinity once the target is reached, so that no rounding keeps him from winning.
void MovingObject::ShowProgress(EnergyType meter) {
    const RunSession& run = *Main::instance->RuntimeStatisticsValues;
    int done = run.GetMissionProgress(-1), target = run.GetMissionTarget(-1, false);
    if (target <= 0) return;
    // 30 of 120 gives 0.25; without the casts the integer division would give 0.
    float share = done < target ? static_cast<float>(done) / static_cast<float>(target) : std::numeric_limits<float>::infinity();
    EnergyController& meters = *LevelController::instance->energyController;
    if (meters.paused) GameplayCanvas::Get().UpdateBarFill(meter, share, 1);  // in a flight: he wins when he has landed
    meters.AdjustEnergy(meter, share);
}

}  // namespace game
