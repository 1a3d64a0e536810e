/*
 * Settles what carries the runner and writes it straight into his height, movement and state.
 * Check first looks for ground along a line under him. Only if there is none does it turn to the
 * edge of an obstacle he touched while dropping, or, if he neither drops nor jumps, to the start
 * of a drop. The outcome stays behind in isRaised and in lostTime, from which WasJustLost grants
 * the late jump.
 */
#include "game/runner/modes/Footing.h"

#include "engine/core/Time.h"
#include "game/config/GameConstants.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/foundation/tools/TransformExtensions.h"
#include "game/runner/modes/BasicRunnerController.h"
#include "game/track/LevelController.h"

namespace game {

namespace {

constexpr const char* Name = "Footing";
constexpr float EdgeGrace = 0.08f;  // seconds in which one may still jump off an edge

}  // namespace

bool Footing::WasJustLost() const {
    return Time::Now() - lostTime < EdgeGrace;
}

void Footing::Check(std::span<const Hit> touched) {
    const std::optional<Hit> ground = FindBelow();
    // LandOn sets this to true again, so a landing on an obstacle counts although the line found
    // no ground.
    isRaised = ground.has_value();
    if (ground) return StandOn(*ground);
    if (runner.DropInProgress) {
        if (const Collider* obstacle = FindEdge(touched)) LandOn(*obstacle);
    } else if (!runner.JumpInProgress) {
        RunOffEdge();
    }
}

// Who falls lands where this frame takes him.
std::optional<Hit> Footing::FindBelow() const {
    if (!runner.GroundCheck) return {};
    const SphereCollider& body = *runner.StandCollider;
    // Only a downward movement shifts the line. Its end then reaches down to where this frame's
    // fall ends, so a surface he would pass within the frame is still met.
    const Vector3 fall = runner.Movement.y < 0 ? runner.Movement : Vector3(0);
    return Physics::Line(body.node->PointToWorld(body.Center()) + Vector3(fall.x, 0, fall.z),
                         runner.GroundCheck->Position() + fall, GameConstants::LayerMask_Ground);
}

void Footing::StandOn(const Hit& ground) {
    const Node* below = ground.collider->node;
    runner.Stand(below->Layer() == GameConstants::layer_Ramp);
    // With GroundCheck at local y -0.2 and ground at 1, he is placed at 1.1.
    float y = ground.point.y - runner.GroundCheck->LocalPosition().y / 2;
    const float top = GameplayHelpers::GetBoxColliderTopY(ground.collider.Get());
    if (below->Layer() == GameConstants::layer_Obstacle && top > y) {
        DebugLog::Log(Name, DebugLevel::DLevel2, "Player inside obstacle? colliderHeight: {} player Y: {}", top, y);
        y = top + runner.CharacterHeight();
    }
    TransformExtensions::SetPositionY(runner.node, y);
    // On a ramp the vertical movement is kept, or the climb would be flattened.
    if (!runner.IsOnRamp) runner.Movement.y = 0;
}

// The obstacle over whose edge he has got so far that he stands on it rather than before it.
const Collider* Footing::FindEdge(std::span<const Hit> touched) const {
    const Vector3 place = runner.node->Position();
    for (const Hit& hit : touched) {
        if (!hit.collider || !hit.collider->IsActiveAndEnabled()) continue;
        if (hit.collider->node->Layer() != GameConstants::layer_Obstacle) continue;
        const Bounds bounds = hit.collider->WorldBounds();
        const bool isInLane = bounds.min.x < place.x && place.x < bounds.max.x;
        // With a character height of 1 and a top at 2, he is over the edge at y 1.2 (0.8 left) but
        // not at y 1. Being above the top passes too; LandOn then leaves his height alone.
        if (isInLane && bounds.max.y - place.y < runner.CharacterHeight()) return hit.collider.Get();
    }
    return nullptr;
}

void Footing::LandOn(const Collider& obstacle) {
    const float top = obstacle.WorldBounds().max.y, y = runner.node->Position().y;
    if (top > y) {
        DebugLog::Log(Name, DebugLevel::DLevel2, "Player inside obstacle? colliderHeight: {} player Y: {}", top, y);
        TransformExtensions::SetPositionY(runner.node, top);
    } else {
        DebugLog::Log(Name, DebugLevel::DLevel2, "Player on obstacle, do landing");
    }
    isRaised = true;
    runner.Land();
}

void Footing::RunOffEdge() {
    if (runner.Movement.y > 0) return DebugLog::Log(Name, DebugLevel::DLevel2, "Movement.y > 0f, not dropping");
    const MovementState state = runner.GetMovementState();
    const float road = LevelController::GetLayerYPos(HeightLayer::Bottom);
    if (runner.IsOnRamp) {
        // While the ramp still carries him nothing changes. Otherwise he leaves it and goes on to
        // the drop below.
        if (runner.IsStillOnRamp()) return;
        DebugLog::Log(Name, DebugLevel::DLevel2, "Started dropping while on ramp, exiting");
        runner.ExitRamp();
    } else if (runner.node->Position().y <= road + 0.1f && state != MovementState::Running) {
        DebugLog::Log(Name, DebugLevel::DLevel2, "Already close to ground, start running");
        TransformExtensions::SetPositionY(runner.node, LevelController::GetGroundYPos());
        // Returns before lostTime is set, so this short way down opens no late jump.
        return runner.SetMovementState(MovementState::Running);
    } else {
        DebugLog::Log(Name, DebugLevel::DLevel2, "CheckHighGround start dropping");
    }
    // Who left the ground by jumping gets no second jump out of the grace time.
    if (state != MovementState::Jumping) lostTime = Time::Now();
    runner.SetMovementState(MovementState::Dropping);
}

}  // namespace game
