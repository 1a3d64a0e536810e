/*
 * Sends the autopilot through 22 rows of random obstacles, which may not cost him any power, then
 * switches it off and checks that the next crate in his lane costs one.
 */
#include "engine/core/Random.h"
#include "tests/game/runner/RunnerScene.h"

namespace game {
namespace {

class Autopilot : public RunnerScene {};

// One lane is always free, or he gets on by a jump or a slide.
TEST_F(Autopilot, GetsAlongByItself) {
    engine::Random::SetSeed(3);
    constexpr float First = 40, Last = 900;
    for (float z = First; z < Last; z += 40) {
        // Kind 0 leaves the lane `free` open between walls, 1 fills all three lanes with low
        // blocks to jump over, 2 with gates to slide under.
        const int kind = engine::Random::Int(0, 3), free = engine::Random::Int(0, 3);
        for (int lane = 0; lane < 3; lane++) {
            if (kind == 0 && lane == free) continue;
            Shape shape{.height = LaneObjectHeightType::TwoLayers, .destroys = DestroyType::Indestructible};
            if (kind == 1) shape.height = LaneObjectHeightType::OneLayer;
            if (kind == 2) shape.hole = HoleSizeType::OneLayer;
            AddObstacle(static_cast<Lane>(lane - 1), z, shape);
        }
    }
    controller->StartAutopilot();
    // At 18 units a second 900 units take 50 seconds, so the limit of 90 only ends a run in which
    // he is stuck.
    for (int frame = 0; frame < 60 * 90 && Place().z < Last; frame++) {
        level->zPosFarActivated = Place().z + 180;
        RunFrames();
    }
    EXPECT_GE(Place().z, Last);
    EXPECT_EQ(level->energyController->GetPower(), 3);

    // Now nobody plays.
    controller->StopAutopilot();
    AddObstacle(mode->CurrentLane, Place().z + 20, {});
    for (int frame = 0; frame < 60 * 3; frame++) RunFrames();
    EXPECT_EQ(level->energyController->GetPower(), 2);
}

}  // namespace
}  // namespace game
