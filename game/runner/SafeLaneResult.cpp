/*
 * Chooses a lane for the runner among his own and those directly beside it, and tells whether he
 * must jump or slide if he stays. GetSafestLane measures how far each lane stays free, using the
 * slices of the look-ahead grid together with physics casts, and thinks of jumping or sliding only
 * when no lane is good enough. GetSafeLaneBoxCast uses a single cast and judges each lane by the
 * obstacles it touched. Both only read the runner and leave the move to the caller. In both a
 * neighbour must be strictly better, so he doesn't change lanes for nothing.
 */
#include "game/runner/SafeLaneResult.h"

#include "engine/physics/Physics.h"
#include "game/config/GameConstants.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/modes/MovementController.h"
#include "game/track/LevelController.h"
#include "game/track/grid/PathSliceBuilder.h"
#include "game/track/objects/LaneObject.h"

namespace game {

namespace {

constexpr const char* Name = "SafeLaneResult";
constexpr float Shortest = 2;      // units that a lane must stay free
constexpr float Safe = 20;         // what stays free for longer is no better
constexpr float HeadRoom = 0.66f;  // above his feet: the height by which his row is found
constexpr float RampIsWorth = 100;

// Looks forward along the middle of the lane at the height of the top of his body sphere, so it
// meets what is tall or hangs there, and passes over what is low.
std::optional<Hit> RaycastObjectInLane(const MainCharacterController& runner, Lane lane, float length) {
    const SphereCollider& body = *runner.ActiveController->StandCollider;
    const Vector3 center = body.WorldBounds().Center();
    const Vector3 from(LevelController::GetLaneXPos(lane), center.y + body.Radius(), center.z);
    return Physics::Line(from, from + Forward * length, GameConstants::LayerMask_Ground);
}

bool IsRamp(const std::optional<Hit>& hit) {
    return hit && hit->collider->node->Layer() == GameConstants::layer_Ramp;
}

}  // namespace

SafeLaneResult SafeLaneResult::GetSafestLane(const MainCharacterController& runner, Lane current, float distance) {
    const MovementController& mode = *runner.ActiveController;
    const SphereCollider& body = *mode.StandCollider;
    const Vector3 place = runner.node->Position();
    const int row = PathSliceBuilder::Instance->GetRowColFromWorldPos(place + Up * HeadRoom).row;
    // Starts just beyond the front of his body, so that the ground he already covers doesn't
    // count.
    const float ahead = place.z + body.Center().z + body.Radius() + 0.4f;
    auto freeFor = [&](int inRow, Lane lane, bool checkBelow) {
        // Columns are the lane's number plus one: lane 0 is column 1.
        return SafeLanes::LaneSafeDistanceLeft(inRow, static_cast<int>(lane) + 1, ahead, checkBelow, 0);
    };

    // What he is about to touch beside him closes that lane.
    const float radius = body.Radius();
    // Room for two hits, which are looked up by lane below.
    std::array<Hit, 2> beside;
    const int count =
        Physics::BoxCast(body.WorldBounds().Center(), {2 * radius + LevelController::LaneWidth(), 4 * radius, 2 * radius},
                         Forward, glm::length(mode.Movement), GameConstants::LayerMask_Obstacle, beside);
    auto isClosed = [&](Lane lane) {
        return std::any_of(beside.begin(), beside.begin() + count, [&](const Hit& hit) {
            // His own lane is never closed by this; what stands in it shows in the free distance
            // instead.
            return lane != current && LevelController::GetClosestLane(hit.collider->WorldBounds().Center().x) == lane;
        });
    };

    // What hangs there closes it too.
    auto worth = [&](Lane lane) {
        const std::optional<Hit> atHead = RaycastObjectInLane(runner, lane, 2 * distance);
        // Cut at 20, so two lanes that are free for 30 and 50 units are worth the same and he
        // stays.
        const float free = std::min(freeFor(row, lane, true), Safe);
        if (isClosed(lane)) return -1.0f;
        // The bonus lifts a ramp above every lane without one: with 5 units free it is worth 105,
        // against 20 at best elsewhere.
        if (IsRamp(atHead)) return free + RampIsWorth;
        return atHead ? std::min(free, atHead->distance) : free;
    };
    // He stays where another lane is no better, and rather goes to the right.
    SafeLaneResult best{.lane = current};
    // A neighbour has to beat both his own lane and the minimum. If his own is worth 1 and both
    // sides 8, the right one wins because it is tried first and the left isn't better.
    float most = std::max(worth(current), Shortest);
    for (Lane lane : {Lane::Right, Lane::Middle, Lane::Left}) {
        // Only lanes next to his own; from an outer lane the far side is out of reach.
        if (std::abs(static_cast<int>(lane) - static_cast<int>(current)) != 1) continue;
        if (const float value = worth(lane); value > most) {
            best.lane = lane;
            most = value;
        }
    }
    // From here on no lane offers more than 2 units, and best still holds his own lane.
    if (most > Shortest) return best;

    // The row above is measured by itself, without regard to what lies below it.
    const float above = freeFor(row + 1, current, false);
    DebugLog::Log(Name, DebugLevel::DLevel2, "All lanes bad, leftOk: {} rightOk: {} middleOk: {} upOk: {} downOk: {} minDist: {}",
                  freeFor(row, Lane::Left, true), freeFor(row, Lane::Right, true), freeFor(row, Lane::Middle, true), above,
                  freeFor(row - 1, current, false), Shortest);
    const std::optional<Hit> inWay = RaycastObjectInLane(runner, current, 2 * distance);
    const LaneObject* object = inWay ? GameplayHelpers::GetLaneObject(inWay->collider.Get()) : nullptr;
    // Sets the one flag that is asked for and returns a copy of the answer, so exactly one of jump
    // and slide is set.
    auto decide = [&](bool SafeLaneResult::*need, const char* why) {
        DebugLog::Log(Name, DebugLevel::DLevel2, "{}", why);
        best.*need = true;
        return best;
    };
    // The obstacle itself decides before the grid does: one with a hole is slid through, even if
    // the row above is free.
    if (object && object->HoleSize != HoleSizeType::NoHole) return decide(&SafeLaneResult::needToSlide, "NoHole Slide");
    if (object && object->ObjectType == LaneObjectType::Obstacle_H1) return decide(&SafeLaneResult::needToJump, "H1 Jump");
    // With no telling obstacle he jumps if there is room above, and slides otherwise.
    return above > Shortest ? decide(&SafeLaneResult::needToJump, "upOk Jump")
                            : decide(&SafeLaneResult::needToSlide, "upOk slide");
}

SafeLaneResult SafeLaneResult::GetSafeLaneBoxCast(const MainCharacterController& runner, float extraLength) {
    const MovementController& mode = *runner.ActiveController;
    const SphereCollider& body = *mode.StandCollider;
    const float radius = body.Radius(), feet = runner.node->Position().y;
    std::array<Hit, 10> hits;
    // The box is wide enough for the lanes beside him, and reaches as far as his present step plus
    // the extra length.
    const int count =
        Physics::BoxCast(body.WorldBounds().Center(), {2 * radius + LevelController::LaneWidth(), radius, radius}, Forward,
                         glm::length(mode.Movement) + extraLength, GameConstants::LayerMask_Obstacle, hits);
    auto whatHelps = [&](Lane lane) {
        SafeLaneResult answer{.lane = lane};
        for (const Hit& hit : std::span(hits).first(count)) {
            const Bounds bounds = hit.collider->WorldBounds();
            const auto* object = GameplayHelpers::GetLaneObject(hit.collider.Get());
            const float x = LevelController::GetLaneXPos(lane);
            // An obstacle counts for each lane whose middle lies within its width, so a wide one
            // can block several at once.
            if (!object || x < bounds.min.x || x > bounds.max.x) continue;
            // Raised means that its lower edge is higher than his feet plus one radius, or that it
            // has a hole. With feet at 0 and a radius of 0.5, an edge at 0.6 is slid under.
            const bool isRaised = bounds.min.y > feet + radius || object->HoleSize != HoleSizeType::NoHole;
            if (isRaised)
                answer.needToSlide = true;
            else if (object->ObjectType == LaneObjectType::Obstacle_H1)
                answer.needToJump = true;
            else
                answer.isBad = true;
        }
        // He can't do both at once, so a low and a raised obstacle in the same lane make it bad.
        answer.isBad |= answer.needToJump && answer.needToSlide;
        return answer;
    };

    // Free is better than what he has to jump over, and that is better than a wall. If it is all the same, he stays.
    auto effort = [](const SafeLaneResult& answer) { return answer.isBad ? 2 : answer.needToJump || answer.needToSlide ? 1 : 0; };
    // Starts with his own lane, and only less effort replaces it: a wall ahead (2) gives way to a
    // jump beside it (1), but a jump doesn't give way to a slide.
    SafeLaneResult best = whatHelps(mode.CurrentLane);
    for (Lane lane : {Lane::Right, Lane::Middle, Lane::Left}) {
        if (std::abs(static_cast<int>(lane) - static_cast<int>(mode.CurrentLane)) != 1) continue;
        if (const SafeLaneResult answer = whatHelps(lane); effort(answer) < effort(best)) best = answer;
    }
    return best;
}

}  // namespace game
