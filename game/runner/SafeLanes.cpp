/*
 * Finds a free place for the runner and puts him there. Distances come from the look-ahead grid of
 * rows, columns and slices, where a negative value means that a place can't be used.
 * MoveToSafeLane searches around him, then higher up, then behind him; MoveToSafeContinueSpot
 * searches ahead on the ground. Both end in WarpToSafeSpot, which moves him, tells the level how
 * far he went and, if he would hang over a hole, calls MoveToSafeContinueSpot again. The retries
 * handed back and forth fall with each step, which is what ends that circle.
 */
#include "game/runner/SafeLanes.h"

#include "game/config/GameConstants.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/foundation/tools/VectorDebugFormat.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/modes/BasicRunnerController.h"
#include "game/runner/modes/WallRunController.h"
#include "game/track/LevelController.h"
#include "game/track/grid/PathSliceBuilder.h"
#include "game/track/objects/LaneObject.h"
#include "game/track/objects/LevelTrigger.h"

namespace game {

namespace {

constexpr const char* Name = "SafeLanes";
constexpr float Safe = 20;         // units that stay free
constexpr float HeadRoom = 0.66f;  // above his feet: the height by which his row is found
// Two are used up for each hole: one on the way into the new search and one on the way out.
constexpr int Retries = 100;

// The road breaks off there.
bool LeadsToWall(const LevelTrigger& trigger) {
    return trigger.GlobalType == GlobalType::GameModeChanger && trigger.TargetGameMode == GameMode::WallRun;
}

}  // namespace

// Valid only while this object is part of a MainCharacterController; the cast isn't checked.
MainCharacterController& SafeLanes::Controller() {
    return static_cast<MainCharacterController&>(*this);
}

SafeLanes::SliceLeft SafeLanes::GetSliceDistanceLeft(int row, int col, float z) {
    if (!PathSliceBuilder::IsInside(row, col)) return {};
    const PathSlice* slice = PathSliceBuilder::Instance->Cell(row, col).SliceAt(z);
    if (!slice) return {};
    // A slice that ends at 130 leaves 12 units at z 118. If the slice doesn't reach z, the
    // distance keeps its default, but the type and the forced move are still those of the slice.
    return {slice->Covers(z) ? slice->EndZ() - z : SliceLeft().distance, slice->MyFieldType, slice->ForceChange};
}

// Returns the free units from z on, or -1 outside the grid and where the slice isn't good. Callers
// may therefore pass columns beyond the edge without checking them.
float SafeLanes::LaneSafeDistanceLeft(int row, int col, float z, bool checkBelow, float atTriggers) {
    if (!PathSliceBuilder::IsInside(row, col)) return -1;
    auto freeFrom = [&](int inRow) {
        const SliceLeft slice = GetSliceDistanceLeft(inRow, col, z);
        if (slice.MyFieldType != SliceFieldType::Good || slice.distance < 0) return -1.0f;
        // A slice that forces a move through a trigger counts for at least atTriggers: 0.3 units
        // left become 1 if that is asked for.
        return slice.ForceChange == ForcedMove::Trigger ? std::max(slice.distance, atTriggers) : slice.distance;
    };
    const float own = freeFrom(row);
    if (own < 0) {
        if (const PathSlice* slice = PathSliceBuilder::Instance->Cell(row, col).SliceAt(z))
            DebugLog::Log(Name, DebugLevel::DLevel3,
                          "Slice bad or not in range? row {} col {} {} startPos {} distance {} posZ {}", row, col,
                          NameOf(slice->MyFieldType), slice->StartZ, slice->Distance, z);
        return own;
    }
    // Row 0 matters only under rows 1 and 2, and only where it has a slice at all.
    const bool looksBelow = checkBelow && (row == 1 || row == 2) && PathSliceBuilder::Instance->Cell(0, col).SliceAt(z);
    // A bad row 0 gives 0 rather than -1: the place exists but isn't free. With 15 units of its
    // own and 6 below, the lane counts as 6.
    const float below = looksBelow ? std::max(freeFrom(0), 0.0f) : own;
    DebugLog::Log(Name, DebugLevel::DLevel3, "lane ok row {} col {} distanceLeft {} distanceBelow {}", row, col, own, below);
    return std::min(own, below);
}

// The first place with 20 free units wins; otherwise the best of those that are free at all. With
// upwardsFirst he doesn't settle for a short stretch nearby before the higher rows have been
// tried. If nothing is found, he stays where he is.
void SafeLanes::MoveToSafeLane(bool upwardsFirst, bool twoLanesAway) {
    MainCharacterController& runner = Controller();
    GameMode gameMode = LevelController::instance->CurrentGameMode;
    if (gameMode == GameMode::WallRun || gameMode == GameMode::WallRunMidWall || runner.IsLaneHeightChangeOngoing()) return;
    const Vector3 place = runner.node->Position();
    const auto [row, col] = PathSliceBuilder::Instance->GetRowColFromWorldPos(place + Up * HeadRoom);
    DebugLog::Log(Name, DebugLevel::DLevel3, "move to safe lane from row {} col {}", row, col);
    // Measured from just in front of his body.
    const float ahead = place.z + BodyReach(1) + 0.4f;
    auto distance = [&](int up, int aside, bool checkBelow = true, float atTriggers = 0) {
        return LaneSafeDistanceLeft(row + up, col + aside, ahead, checkBelow, atTriggers);
    };
    auto warp = [&, row = row, col = col](const Spot& spot, float z, std::string_view where = "row") {
        DebugLog::Log(Name, "Warp to {} {} col {} distLeft {} from row {} col {}", where, spot.row, spot.col, spot.distance, row,
                      col);
        WarpToSafeSpot(PathSliceBuilder::WorldPositionFromRowCol(spot.row, spot.col, z) + Up * spot.lift, spot.col, Retries);
    };

    // ---- where it stays free: here, beside, above
    const float left = distance(0, -1, true, 1), right = distance(0, 1, true, 1), above = distance(1, 0), here = distance(0, 0);
    if (here >= Safe) return warp({row, col, here, 1}, place.z);
    // Both sides come before the row above, and the right one wins a tie.
    if (std::max(left, right) >= Safe) return warp({row, col + (right >= left ? 1 : -1), std::max(left, right), 0}, place.z);
    if (above >= Safe) return warp({row + 1, col, above, 1}, place.z);

    // ---- where it is free for a while
    Spot best;
    auto consider = [&](int up, int aside, float free, float lift) {
        // Only a longer stretch replaces the best one, so on a tie the order of the calls decides.
        // His own place comes last and has to beat the others.
        if (free > best.distance) best = {row + up, col + aside, free, lift};
    };
    consider(0, -1, left, 0);
    consider(0, 1, right, 0);
    if (twoLanesAway) {
        consider(0, -2, distance(0, -2), 0);
        consider(0, 2, distance(0, 2), 0);
    }
    consider(1, 0, above, 1);
    consider(0, 0, here, 1);
    if (best.distance > 0 && !upwardsFirst) return warp(best, place.z, "least worst row");

    // ---- higher up
    DebugLog::Log(Name, "No safe lane found. Looking up until we find one");
    const float upLeft = distance(1, -1, false), upRight = distance(1, 1, false);
    const float twoUp = distance(2, 0, false), threeUp = distance(3, 0, false);
    if (std::max(upLeft, upRight) >= Safe)
        return warp({row + 1, col + (upRight >= upLeft ? 1 : -1), std::max(upLeft, upRight), 1}, place.z);
    if (twoUp >= Safe) return warp({row + 2, col, twoUp, 1}, place.z);
    if (threeUp >= Safe) return warp({row + 3, col, threeUp, 1}, place.z);
    // What was found nearby stays in the contest: 6 units beside him lose to 9 two rows up, but
    // win against 4.
    consider(1, -1, upLeft, 1);
    consider(1, 1, upRight, 1);
    consider(2, 0, twoUp, 1);
    consider(3, 0, threeUp, 1);
    if (best.distance > 0) return warp(best, place.z, "least worst row upwards");

    // ---- where he has come from
    for (float z = place.z; z > place.z - 20; z--) {
        for (int aside : {-1, -2, 1, 2}) {
            float free = LaneSafeDistanceLeft(1, col + aside, z, true, 1);
            if (free > best.distance) best = {1, col + aside, free, 0};
        }
        if (best.distance > 0) return warp(best, z);
    }
}

// Looks ahead for a place on the ground with 20 free units, in any lane. It does nothing on a wall
// or while his height in the lane is changing.
void SafeLanes::MoveToSafeContinueSpot(int retries) {
    MainCharacterController& runner = Controller();
    if (runner.ActiveController == runner.WallRunner.Get())
        return DebugLog::Log(Name, DebugLevel::DLevel2, "Controller not supported");
    if (runner.IsLaneHeightChangeOngoing()) return;
    const Vector3 place = runner.node->Position();
    // Doesn't start beyond zPosForNextBlock, even if he is already past it.
    const float start = std::min(place.z, LevelController::instance->zPosForNextBlock);
    Spot spot;
    float z = start + BodyReach(1.2f);
    // Forty steps of 2 units, so the last one looks 78 units beyond the first.
    for (int i = 0; i < 40 && spot.distance < Safe; i++, z += 2) spot = BestLaneOnTheGround(z, true);
    if (spot.distance < Safe) {
        auto [row, col] = PathSliceBuilder::Instance->GetRowColFromWorldPos({place.x, place.y + HeadRoom, start});
        // Nothing was long enough, so he goes back to the start in his own column, 3 units higher.
        return WarpToSafeSpot(PathSliceBuilder::WorldPositionFromRowCol(row, col, start) + Up * 3.0f, col, retries - 1);
    }
    // The loop adds 2 once more after the step that found the place; this takes it back.
    z -= 2;
    // It is free from there on: his back must be clear of what stands before it.
    Vector3 target = PathSliceBuilder::WorldPositionFromRowCol(spot.row, spot.col, z + BodyReach(1.2f));
    // What waits there must still happen to him.
    std::optional<Hit> trigger =
        Physics::Line({place.x, target.y, start}, {place.x, target.y, z + 1}, GameConstants::LayerMask_Trigger);
    if (trigger) {
        // With a trigger at 150, the lane is chosen at 145 and he lands at 146, 4 units before it.
        // Here the best lane is taken however short it is.
        z = trigger->point.z - 5;
        spot = BestLaneOnTheGround(z, false);
        target = PathSliceBuilder::WorldPositionFromRowCol(spot.row, spot.col, z + 1);
    }
    WarpToSafeSpot(target, spot.col, retries - 1);
}

SafeLanes::Spot SafeLanes::BestLaneOnTheGround(float z, bool checkBelow) {
    // Starting at minus infinity makes sure that a real column comes back even when all of them
    // are -1; on a tie the lowest column wins.
    Spot best{.row = 1, .distance = -std::numeric_limits<float>::infinity()};
    for (int col = 0; col < PathSliceBuilder::CountCols; col++)
        if (float free = LaneSafeDistanceLeft(1, col, z, checkBelow, 0); free > best.distance) best = {1, col, free, 0};
    return best;
}

bool SafeLanes::IsAboveHole(const Vector3& place, float way) {
    // The box is centred halfway along the way and made longer by his reach, so that it takes in
    // his body as well as the path.
    const Vector3 across(0.1f, 0.1f, BodyReach(1.2f) + way / 2);
    const float height = place.y - LevelController::GetGroundYPos() + 1;
    std::array<Hit, 8> hits;
    const int count = Physics::BoxCast(place + Forward * (way / 2), across, -Up, height, GameConstants::LayerMask_Trigger, hits);
    return std::ranges::any_of(std::span(hits).first(count), [](const Hit& hit) {
        const auto* trigger = hit.collider->Get<LevelTrigger>();
        return trigger && (trigger->GlobalType == GlobalType::Hole || LeadsToWall(*trigger));
    });
}

// How far his body sphere extends ahead of his position, in radii: with its centre at 0 and a
// radius of 0.5, 1.2 gives 0.6.
float SafeLanes::BodyReach(float radii) {
    const SphereCollider& body = *Controller().ActiveController->StandCollider;
    return body.Center().z + radii * body.Radius();
}

void SafeLanes::WarpToSafeSpot(const Vector3& position, int col, int retries) {
    MainCharacterController& runner = Controller();
    LevelController& level = *LevelController::instance;
    std::string builder;
    DebugLog::Log(Name, DebugLevel::DLevel3, "warp to pos {} row {} col {}", VectorDebugFormat::Format(position, builder),
                  PathSliceBuilder::Instance->GetRowColFromWorldPos(position).row, col);
    // In the other game modes he isn't moved at all.
    if (level.CurrentGameMode != GameMode::Default && level.CurrentGameMode != GameMode::RailSlide) return;

    // What lies below him there: a floor on which he will stand, or a hole beyond which he must get.
    const float ground = LevelController::GetGroundYPos();
    // Never below the ground, or the cast downwards would have no height to cover.
    Vector3 target(position.x, std::max(position.y, ground), position.z);
    const Vector3 across(0.4f * LevelController::LaneWidth(), 0.1f, 3);
    std::array<Hit, 4> hits;
    // The box is centred 3 units ahead of the target, so a hole that begins shortly after it is
    // noticed too.
    int count = Physics::BoxCast(target + Forward * across.z, across, -Up, target.y - ground + 1,
                                 GameConstants::LayerMask_Ground | GameConstants::LayerMask_Trigger, hits);
    bool isHole = false;
    for (const Hit& hit : std::span(hits).first(count)) {
        const Node* below = hit.collider->node;
        auto* trigger = below->Get<LevelTrigger>();
        // Set anew for each hit, so it ends up true only if the loop stopped at a hole.
        isHole = trigger && trigger->GlobalType == GlobalType::Hole;
        if (isHole) {
            target.z += 2;
            break;
        }
        // Other triggers are no floor; the next hit decides.
        if (trigger || below->Layer() == GameConstants::layer_Trigger) continue;
        // He stands on top of what was hit, raised by his own height. If nothing is hit, the
        // height asked for remains.
        target.y = std::max(hit.collider->WorldBounds().max.y, ground) + runner.ActiveController->CharacterHeight();
        break;
    }

    runner.ActiveController->WarpToLane(static_cast<Lane>(col - 1), 0);
    // Otherwise the speed from before the warp would carry him on from the new place.
    runner.ActiveController->Movement = Vector3(0);
    // Must be read before the position is set, because the level needs the difference. It is
    // rounded up: 12.3 units count as 13.
    const float before = runner.node->Position().z;
    runner.node->SetPosition(target);
    level.PlayerMovedForward(static_cast<int>(std::ceil(target.z - before)));
    if (!isHole) return;
    // He already stands 2 units further on, and the next search reads that position. When the
    // retries run out, he is lifted 10 units above the hole instead.
    if (retries > 1)
        MoveToSafeContinueSpot(retries - 1);
    else
        runner.node->SetPosition(target + Up * 10.0f);
}

}  // namespace game
