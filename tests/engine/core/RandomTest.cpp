/*
 * Checks that a seed repeats the draws, that ranges reach the ends they promise and that points
 * are spread evenly. The generator is shared static state, so the tests set a seed first to get
 * the same draws in each run.
 */
#include "engine/core/Random.h"

#include <gtest/gtest.h>

#include <climits>

namespace engine {
namespace {

TEST(RandomTest, ASeedFixesNumbersAndBytes) {
    auto draw = [](uint64_t seed) {
        Random::SetSeed(seed);
        // 2497 is one more than a multiple of four, so the filling does not end on a whole word.
        std::vector<uint8_t> bytes(2497);
        Random::FillBytes(bytes);
        return std::tuple(bytes, Random::Float(), Random::Int(0, INT_MAX));
    };
    EXPECT_EQ(draw(7), draw(7));
    EXPECT_NE(std::get<0>(draw(7)), std::get<0>(draw(8)));
}

TEST(RandomTest, RangesReachTheirEnds) {
    Random::SetSeed(1);
    int counts[3] = {};
    // The upper end of Int is left out: -1 to 2 gives -1, 0 and 1, which become the indices 0 to
    // 2. An empty or reversed range gives its lower end.
    for (int i = 0; i < 3000; i++) counts[Random::Int(-1, 2) + 1]++;
    for (int count : counts) EXPECT_NEAR(count, 1000, 150);
    EXPECT_EQ(Random::Int(5, 5), 5);
    EXPECT_EQ(Random::Int(5, 4), 5);
    for (int i = 0; i < 100; i++) EXPECT_LT(Random::Int(INT_MIN, INT_MAX), INT_MAX);

    // Both ends of a float's range come up about once in 16 million draws.
    float lowest = 1, highest = 0;
    // The loop stops as soon as both ends have been seen, and the limit keeps it finite if one
    // does not come.
    for (int i = 0; i < 100'000'000 && (lowest > 0 || highest < 1); i++) {
        float value = Random::Float();
        lowest = std::min(lowest, value);
        highest = std::max(highest, value);
    }
    EXPECT_EQ(lowest, 0);
    EXPECT_EQ(highest, 1);
    for (int i = 0; i < 1000; i++) {
        float value = Random::Float(0.1f, 0.3f);
        EXPECT_TRUE(value >= 0.1f && value <= 0.3f);
    }
    EXPECT_EQ(Random::Float(2, 2), 2);
}

TEST(RandomTest, PointsFillTheSphere) {
    Random::SetSeed(1);
    int inner = 0;
    Vector3 sum{0};
    for (int i = 0; i < 8000; i++) {
        Vector3 point = Random::InSphere();
        EXPECT_LE(glm::length(point), 1.0f);
        inner += glm::length(point) < 0.5f;  // an eighth of the volume
        sum += point;
    }
    // Of 8000 points an eighth is 1000, with a standard deviation near 30, so 150 leaves ample
    // room.
    EXPECT_NEAR(inner, 1000, 150);
    EXPECT_LT(glm::length(sum) / 8000, 0.05f);
}

}  // namespace
}  // namespace engine
