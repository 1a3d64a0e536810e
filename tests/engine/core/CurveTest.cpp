/*
 * Checks the values of curves at, between and beyond their keys, and those of empty curves and of
 * steps.
 */
#include "engine/core/Curve.h"

#include <gtest/gtest.h>

#include <limits>

namespace engine {
namespace {

TEST(CurveTest, GoesThroughItsKeysAndStopsAtTheEnds) {
    Curve line({{2, 10, 5, 5}, {0, 0, 5, 5}});  // in any order
    for (auto [time, value] : {std::pair{-1.0f, 0.0f}, {0, 0}, {0.5f, 2.5f}, {2, 10}, {3, 10}})
        EXPECT_FLOAT_EQ(line.At(time), value);
    EXPECT_EQ(line.Length(), 2);
    EXPECT_EQ(Curve::Linear(0, 0, 2, 10), line);

    Curve ease = Curve::EaseInOut();
    EXPECT_FLOAT_EQ(ease.At(0.5f), 0.5f);
    // Easing follows 3t² - 2t³: at 0.25 that is 0.1875 - 0.03125.
    EXPECT_FLOAT_EQ(ease.At(0.25f), 0.15625f);
    EXPECT_EQ(Curve().At(1), 0);
    EXPECT_EQ(Curve().Length(), 0);
    // With two keys at the same time, the later one counts.
    EXPECT_EQ(Curve::Linear(1, 2, 1, 3).At(1), 3);
}

TEST(CurveTest, InfiniteSlopesMakeSteps) {
    constexpr float infinity = std::numeric_limits<float>::infinity();
    // An infinite slope of either sign, at either end of a stretch, holds the earlier value until
    // the next key.
    Curve steps({{0, 1, 0, infinity}, {1, 2, 0, 0}, {2, 3, -infinity, 0}});
    for (auto [time, value] : {std::pair{0.0f, 1.0f}, {0.99f, 1}, {1, 2}, {1.99f, 2}, {2, 3}})
        EXPECT_EQ(steps.At(time), value) << time;
}

}  // namespace
}  // namespace engine
