/*
 * Moves a lane object over several frames: after a target that may itself move, in a hop to a
 * fixed place, or along an arc. The three public calls do nothing while a move is running;
 * otherwise Start switches the colliders off and launches a routine that shifts the node once per
 * frame. Whether a routine arrives, runs out of time or finds its object inactive, it finishes
 * through End, which restores scale and colliders. The ground height is shared state: FindGround
 * records it and Put holds the shadow at it.
 */
#include "game/track/objects/LaneObjectMover.h"

#include "engine/core/Time.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GameConstants.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/foundation/DebugLog.h"
#include "game/runner/MainCharacterController.h"
#include "game/skills/MagnetSkill.h"
#include "game/track/LevelController.h"
#include "game/track/objects/LaneObject.h"

namespace game {

namespace {

// How a jump of the runner rises and falls, in other measures.
class Hop {
public:
    Hop(float height, float duration) : height(height), duration(duration) {}

    // The change of this frame.
    float Step(float seconds) {
        if (progress >= 1) return 0;
        float before = std::exchange(now, height * settings->JumpCurve.At(progress));
        progress += duration > 0 ? seconds / duration : 1;
        return now - before;
    }
    float Progress() const { return progress; }

    static std::shared_ptr<const BasicRunnerSettings> Settings() { return Configs().BasicRunnerSettings; }

private:
    std::shared_ptr<const BasicRunnerSettings> settings = Settings();
    float height, duration, progress = 0, now = 0;
};

}  // namespace

void LaneObjectMover::MoveToTransform(Node* target, float speed) {
    // A target with a greater z than the object is not followed.
    if (!IsMoving() && target->Position().z <= object.node->Position().z) Start(FollowTargetRoutine(target, speed));
}

void LaneObjectMover::JumpToPosition(const Vector3& target, float speed, float jumpHeightModifier) {
    if (!IsMoving()) Start(JumpToPositionRoutine(target, speed, jumpHeightModifier));
}

void LaneObjectMover::FlyToPosition(const Vector3& target, float speed, float arcHeight) {
    if (!IsMoving()) Start(FlyToPositionRoutine(target, speed, arcHeight));
}

void LaneObjectMover::Start(Routine routine) {
    // Must read the shadow's height before the first step moves the object.
    FindGround();
    object.EnableColliders(false);
    routineHandle = Routines().Start(std::move(routine), {.owner = &object});
}

void LaneObjectMover::FindGround() {
    if (object.Shadow) ground = object.Shadow->Position().y;
}

void LaneObjectMover::Put(const Vector3& place) {
    object.node->SetPosition(place);
    if (!object.Shadow) return;
    const Vector3 shadow = object.Shadow->Position();
    // The shadow follows in x and z only, so it stays on the ground while the object hops.
    object.Shadow->SetPosition({shadow.x, ground, shadow.z});
}

void LaneObjectMover::End() {
    if (!IsMoving()) return;
    if (DebugLog::IsLevelEnabled(DebugLevel::DLevel3))
        DebugLog::Log(object.node, "LaneObjectMover", DebugLevel::DLevel3, "HandleDestroyComponent block {} isExtra {}",
                      object.GetBlockDebugString(), object.isExtraCollectable);
    routineHandle.Kill();
    object.node->SetLocalScale(Vector3(1));
    object.EnableColliders(true);
}

Routine LaneObjectMover::FollowTargetRoutine(Ref<Node> target, float speed) {
    Hop hop(Hop::Settings()->JumpHeight * 1.5f, Hop::Settings()->JumpDistance / 10);
    co_await NextFrame();
    // The target is held by a Ref and tested each frame. If it goes away, the loop ends and End
    // leaves the object where it is, without the final placement that Arrive does.
    for (float elapsed = Time::Delta(); target && object.node->IsActiveInTree(); elapsed += Time::Delta()) {
        Vector3 place = object.node->Position() + Vector3(0, hop.Step(Time::Delta()), 0);
        Put(MoveTowards(place, target->Position(), speed * Time::Delta()));
        if (IsNear(target->Position()) || elapsed >= LongestMove) co_return Arrive(target->Position());
        co_await NextFrame();
    }
    End();
}

Routine LaneObjectMover::JumpToPositionRoutine(Vector3 target, float speed, float jumpHeightModifier) {
    float distance = glm::distance(object.node->Position(), target);
    // The hop is timed to the trip at its starting speed: a distance of 6 at speed 12 gives 0.5
    // seconds.
    Hop hop(Hop::Settings()->JumpHeight * 1.5f * jumpHeightModifier, speed > 0 ? distance / speed : 0);
    co_await NextFrame();
    for (float elapsed = Time::Delta(); object.node->IsActiveInTree(); elapsed += Time::Delta()) {
        Vector3 place = object.node->Position();
        bool mayHop = hop.Progress() < 0.25f || place.y >= target.y;  // else it would fall through its target
        // Step is called even when its result is dropped, so the hop's progress keeps pace with
        // time.
        float rise = hop.Step(Time::Delta());
        Put(MoveTowards(place, target, speed * Time::Delta()) + Vector3(0, mayHop ? rise : 0, 0));
        if (IsNear(target) || elapsed >= LongestMove) co_return ArriveOnTrack(target);
        float frames = Time::Delta() * 60;
        // The growth is scaled to the frame time. From speed 10, one frame of 1/60 second gives
        // (10 + 1) * 1.01 = 11.11 and a second one about 12.23; a single frame of 1/30 second
        // gives about 12.24.
        speed = (speed + frames) * std::pow(1.01f, frames);
        co_await NextFrame();
    }
    End();
}

Routine LaneObjectMover::FlyToPositionRoutine(Vector3 target, float speed, float arcHeight) {
    Vector3 start = object.node->Position();
    float duration = speed > 0 ? glm::distance(start, target) / speed : 0;
    co_await NextFrame();
    for (float elapsed = Time::Delta(); object.node->IsActiveInTree(); elapsed += Time::Delta()) {
        float t = duration > 0 ? std::min(elapsed / duration, 1.0f) : 1;
        // The parabola adds nothing at either end and peaks at arcHeight halfway: t = 0.25 adds
        // three quarters of it, t = 0.5 all of it. The position is computed from the start each
        // frame, so no error builds up.
        object.node->SetPosition(Lerp(start, target, t) + Vector3(0, 4 * arcHeight * t * (1 - t), 0));
        // It comes out small.
        if (object.node->LocalScale().x < 1) object.node->SetLocalScale(Vector3(std::min(t + 0.3f, 1.0f)));
        if (t >= 1 || IsNear(target) || elapsed >= LongestMove) {
            object.node->SetPosition(target);
            // The object may land at another height than it left, so the ground is read again
            // here. Otherwise the Put in Arrive would set the shadow to the height recorded by
            // Start.
            FindGround();
            co_return ArriveOnTrack(target);
        }
        co_await NextFrame();
    }
    End();
}

bool LaneObjectMover::IsNear(const Vector3& place) const {
    return glm::distance(object.node->Position(), place) <= NearEnough;
}

void LaneObjectMover::Arrive(const Vector3& place) {
    Put(place);
    Vector3 runner = GameConstants::PlayerTransform->Position();
    // A collectable that ends up near the runner is put exactly on the runner before End turns its
    // colliders back on.
    if (object.IsCollectable() && IsNear(runner)) object.node->SetPosition(runner);
    End();
}

void LaneObjectMover::ArriveOnTrack(const Vector3& place) {
    if (!MagnetSkill::MagnetActive || object.ObjectType != LaneObjectType::Collectable_Coin) return Arrive(place);
    // End has to come first, since MoveToTransform refuses to start while a move is running. If
    // the runner's z is already greater than the coin's, no new move starts and the coin stays
    // where it landed.
    End();
    MoveToTransform(GameConstants::PlayerTransform.Get(),
                    LevelController::instance->MainCharacterController->GetBaseMovementSpeed() +
                        Configs().MagnetPullSpeedMoreThanPlayerSpeed);
}

}  // namespace game
