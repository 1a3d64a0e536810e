/*
 * Asks two ways of finding the safest lane about the same rows of obstacles and expects the same
 * answer from both. Each case puts a row far ahead, runs him up to it with the grid looking ahead,
 * asks, and clears the row away before he gets there. He is in the middle lane each time, as no
 * key is pressed.
 */
#include "game/runner/SafeLaneResult.h"

#include "tests/game/runner/RunnerScene.h"

namespace game {
namespace {

using enum LaneObjectHeightType;

class SafeLane : public RunnerScene {};

// What stands in the three lanes: a wall, a crate, a gate or nothing.
TEST_F(SafeLane, IsTheOneThatStaysFree) {
    constexpr float distance = 10;
    struct Case {
        const char* lanes;
        float before;  // units in front of them
        Lane lane;
        bool jumps, slides;
    };
    for (const Case& test : {Case{"   ", 10, Lane::Middle, false, false},
                             {" W ", 10, Lane::Right, false, false},
                             {" WW", 10, Lane::Left, false, false},
                             {"W W", 10, Lane::Middle, false, false},
                             {"WCW", 2, Lane::Middle, true, false},
                             {"WGW", 2, Lane::Middle, false, true}}) {
        SCOPED_TRACE(test.lanes);
        const float z = Place().z + 200;  // beyond what the grid has seen
        std::vector<LaneObject*> things;
        for (int lane = 0; lane < 3; lane++) {
            // The first character is the left lane, so index 0 becomes lane -1.
            const char kind = test.lanes[lane];
            if (kind == ' ') continue;
            things.push_back(&AddObstacle(static_cast<Lane>(lane - 1), z,
                                          {.height = kind == 'C' ? OneLayer : TwoLayers,
                                           .hole = kind == 'G' ? HoleSizeType::OneLayer : HoleSizeType::NoHole,
                                           .depth = 3}));
        }
        while (Place().z < z - test.before) {
            // The row starts 200 ahead, outside these 180, and comes into reach as he runs, as it
            // would in a real run.
            level->zPosFarActivated = Place().z + 180;
            RunFrames();
        }
        for (const SafeLaneResult& next : {SafeLaneResult::GetSafestLane(*controller, mode->CurrentLane, distance),
                                           SafeLaneResult::GetSafeLaneBoxCast(*controller, distance)}) {
            EXPECT_EQ(next.lane, test.lane);
            EXPECT_EQ(next.needToJump, test.jumps);
            EXPECT_EQ(next.needToSlide, test.slides);
            EXPECT_FALSE(next.isBad);
        }
        // He stands only 2 to 10 units before them and would run into them in the next case.
        for (LaneObject* thing : things) DestroyNow(thing->node);
    }
}

}  // namespace
}  // namespace game
