/*
 * Runs a group of particle systems as one effect that can follow a node. Play sets the target and
 * end time and starts the systems; OnLateUpdate moves the effect and calls Stop when its time is
 * up or its target is lost. Stop clears the state of the run, then returns the node to its pool or
 * destroys it.
 */
#include "game/render/EffectPlayer.h"

#include "engine/core/Time.h"
#include "game/app/services/LevelService.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/tools/SceneTools.h"
#include "game/render/MainCharacterControllerBase.h"

namespace game {

namespace {

float RunnerSpeed() {
    const Node* runner = LevelService::Get().GetRunner();
    const auto* controller = runner ? runner->Get<MainCharacterControllerBase>() : nullptr;
    return controller ? controller->GetMovementSpeed() : 0;
}

}  // namespace

void EffectPlayer::OnCreate() {
    for (const Ref<ParticleSystem>& system : ParticleSystems)
        if (system) Duration = std::max(Duration, system->duration);
}

void EffectPlayer::Play(Node* target, Component* laneObject, float duration) {
    // Duration only grows: with systems of 2 seconds, asking for 1 keeps 2, while asking for 5
    // gives 5, also for later plays.
    Duration = std::max(Duration, duration);
    if (target) {
        FollowTarget = target;
        HadFollowTarget = true;
        node->SetLocalScale(target->LocalScale());
    }
    TargetLaneObject = laneObject;
    EndTime = Time::Now() + Duration;
    isPlaying = true;
    for (const Ref<ParticleSystem>& system : ParticleSystems) {
        if (!system) continue;
        system->Clear();
        // Runs the system ahead by that many frames of the present length, so it doesn't begin
        // empty.
        if (PrePlayFrames > 0) system->Simulate(static_cast<float>(PrePlayFrames) * Time::Delta());
    }
    // Not before all are ready: a simulation holds those on nodes below too.
    for (const Ref<ParticleSystem>& system : ParticleSystems)
        if (system) system->Play();
}

void EffectPlayer::Stop() {
    isPlaying = false;
    // Cleared before the return to the pool, so the next user doesn't inherit this target or
    // offset.
    FollowTarget = nullptr;
    HadFollowTarget = false;
    tempOffset = Vector3(0);
    bool isLogged = DebugLog::IsLevelEnabled(DebugLevel::DLevel3);
    if (MyPoolItem.IsValid()) {
        if (isLogged)
            DebugLog::Log("EffectPlayer", DebugLevel::DLevel3, "Returning effect to pool {}, duration {} {}", NodeName(),
                          Duration, SceneTools::getFullPath(node));
        MyPoolItem.Get()->ReturnToPool();
    } else if (MyPoolItem.IsEmpty()) {
        if (isLogged)
            DebugLog::Log("EffectPlayer", DebugLevel::DLevel3, "Destroying unpooled effect {}, duration {} {}", NodeName(),
                          Duration, SceneTools::getFullPath(node));
        SceneTools::Destroy(node);
    }  // else somebody has returned it already, and it may belong to the next one
}

void EffectPlayer::OnLateUpdate() {
    if (!isPlaying) return;
    if (FollowTarget) Follow();
    // HadFollowTarget tells a lost target from one that was never given; without a target an
    // effect simply plays where it stands.
    const bool targetIsGone = HadFollowTarget && !FollowTarget;
    // An indefinite effect ignores EndTime and lasts as long as its target is active, so without a
    // target it stops at its first late update.
    const bool isOver = Indefinite ? !FollowTarget || !FollowTarget->IsActiveInTree() : Time::Now() > EndTime;
    if (targetIsGone || isOver) Stop();
}

void EffectPlayer::Follow() {
    // The last offset grows with the runner's speed.
    Vector3 place = FollowTarget->Position() + PositionOffset + tempOffset + playerMoveSpeedOffset * RunnerSpeed();
    if (followOnlyZ) place = {node->Position().x, node->Position().y, place.z};
    node->SetPosition(place);
}

}  // namespace game
