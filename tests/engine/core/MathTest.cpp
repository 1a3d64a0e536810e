/*
 * Checks the rotations, steps, comparisons and conversions of the math helpers, with angles in
 * degrees. Rotations are mostly judged by where they take a direction or by the angle between
 * them, because one rotation can be written with different angles and with either sign of its
 * quaternion. ExpectNear compares vectors by the distance between them.
 */
#include "engine/core/Math.h"

#include <gtest/gtest.h>

#include <climits>
#include <limits>

namespace engine {
namespace {

constexpr float Infinity = std::numeric_limits<float>::infinity();

void ExpectNear(Vector3 a, Vector3 b, float by = 1e-4f) {
    EXPECT_LE(glm::length(a - b), by) << fmt::format("({}, {}, {}) and ({}, {}, {})", a.x, a.y, a.z, b.x, b.y, b.z);
}

TEST(MathTest, AnglesTurnAboutZThenXThenY) {
    ExpectNear(FromAngles({0, 90, 0}) * Forward, Right);
    ExpectNear(FromAngles({90, 0, 0}) * Forward, -Up);
    ExpectNear(FromAngles({0, 0, 90}) * Right, Up);
    // The order shows here: x first turns Forward to -Up, which the turn about y leaves alone.
    // With y first, Forward would become Right and stay there.
    ExpectNear(FromAngles({90, 90, 0}) * Forward, -Up);
    ExpectNear(FromAngles({0, 90, 90}) * Right, Up);
}

TEST(MathTest, AnglesReadBackFromZeroTo360) {
    // Pitch is read back within 90 degrees of level, so 100 becomes 80 with y and z turned by 180.
    // Straight down or up, y and z turn about the same line and z reads as 0: at 90 the y is 30 -
    // 20 = 10, at 270 it is 30 + 20 = 50.
    const std::pair<Vector3, Vector3> cases[] = {
        {{10, 20, 30}, {10, 20, 30}},  {{-10, -20, -30}, {350, 340, 330}}, {{0, 720, 0}, {0, 0, 0}},
        {{100, 0, 0}, {80, 180, 180}}, {{90, 30, 0}, {90, 30, 0}},         {{90, 30, 20}, {90, 10, 0}},
        {{-90, 30, 20}, {270, 50, 0}},
    };
    for (auto [set, read] : cases) {
        Vector3 angles = ToAngles(FromAngles(set));
        ExpectNear(angles, read, 0.05f);
        EXPECT_NEAR(Angle(FromAngles(angles), FromAngles(set)), 0, 0.05f);
        for (int i = 0; i < 3; i++) EXPECT_TRUE(angles[i] >= 0 && angles[i] < 360) << angles[i];
    }
}

TEST(MathTest, AnglesReadBackNearStraightUp) {
    for (float away : {10.0f, 1.0f, 0.3f, 0.1f, 0.01f, 0.001f})
        for (float x : {90 - away, 90 + away, -90 + away, -90 - away}) {
            // Close to the poles y and z are hard to tell apart, so the rotations are compared and
            // not the angles.
            Quaternion set = FromAngles({x, 40, 70});
            EXPECT_NEAR(Angle(FromAngles(ToAngles(set)), set), 0, 0.01f) << x;
        }
}

TEST(MathTest, LooksAlongAVectorOfAnyLength) {
    // The last two directions run along Up itself, where the usual hint for the upper side says
    // nothing and the result must still be a valid rotation.
    for (Vector3 forward : {Vector3(0, 0, 5), Vector3(1e-3f, 0, 0), Vector3(1, 2, -3), Vector3(0, 7, 0), Vector3(0, -1, 0)}) {
        Quaternion rotation = LookRotation(forward);
        ExpectNear(rotation * Forward, glm::normalize(forward));
        EXPECT_GE((rotation * Up).y, -1e-4f);
    }
    EXPECT_EQ(LookRotation({0, 0, 0}), NoRotation);
    ExpectNear(LookRotation(Forward, Right) * Up, Right);
}

TEST(MathTest, AnglesBetween) {
    EXPECT_NEAR(Angle(Right, Up * 3.0f), 90, 1e-3f);
    EXPECT_EQ(Angle(Right, Vector3(0)), 0);
    EXPECT_NEAR(SignedAngle(Forward, Right, Up), 90, 1e-3f);
    EXPECT_NEAR(SignedAngle(Right, Forward, Up), -90, 1e-3f);
    // Small angles are the hard ones: for 0.05 degrees the dot product of the quaternions is about
    // 1 - 1e-7, hardly distinguishable from 1 in a float.
    for (float degrees : {0.0f, 0.05f, 1.0f, 90.0f, 179.0f, 180.0f}) {
        Quaternion turned = AngleAxis(degrees, Up);
        EXPECT_NEAR(Angle(NoRotation, turned), degrees, 0.001f + degrees * 1e-4f);
        EXPECT_NEAR(Angle(NoRotation, -turned), degrees, 0.001f + degrees * 1e-4f);
    }
}

TEST(MathTest, MovesByAtMostAStep) {
    EXPECT_EQ(MoveTowards(1, 5, 3), 4);
    EXPECT_EQ(MoveTowards(1, -5, 3), -2);
    EXPECT_EQ(MoveTowards(1, 3, 3), 3);
    ExpectNear(MoveTowards({0, 0, 0}, {3, 4, 0}, 2.5f), {1.5f, 2, 0});
    // The distance is zero, so dividing by it to get a direction would give NaN.
    ExpectNear(MoveTowards({3, 4, 0}, {3, 4, 0}, 0), {3, 4, 0});
    Quaternion target = AngleAxis(90, Up);
    EXPECT_NEAR(Angle(NoRotation, RotateTowards(NoRotation, target, 30)), 30, 0.01f);
    // A step beyond the target returns exactly the target, hence the comparison without tolerance.
    EXPECT_EQ(RotateTowards(NoRotation, target, 91), target);
    // The share is held between 0 and 1: 1.5 would otherwise lead to 5, and -1 to 0.
    EXPECT_EQ(Lerp(2.0f, 4.0f, 1.5f), 4);
    EXPECT_EQ(Lerp(2.0f, 4.0f, -1), 2);
    EXPECT_NEAR(Angle(NoRotation, Slerp(NoRotation, target, 0.5f)), 45, 0.01f);
}

TEST(MathTest, ComparesAndConvertsAtTheEdges) {
    EXPECT_TRUE(AboutEqual(1, 1 + 5e-7f));
    EXPECT_FALSE(AboutEqual(1, 1 + 3e-6f));
    // The tolerance grows with the numbers: a half is too much beside 1 but fine beside a million.
    // Equal infinities need care, since their difference is NaN.
    EXPECT_TRUE(AboutEqual(1e6f, 1e6f + 0.5f));
    EXPECT_TRUE(AboutEqual(Infinity, Infinity));
    EXPECT_FALSE(AboutEqual(Infinity, 1));
    const std::pair<double, int> cases[] = {{1.9, 1}, {-1.9, -1}, {1e10, INT_MAX}, {-Infinity, INT_MIN}, {Infinity, INT_MAX},
                                            {NAN, 0}};
    for (auto [value, expected] : cases) EXPECT_EQ(ToInt(value), expected);
    // Channels are clamped and then rounded: 0.5 * 255 = 127.5 becomes 128.
    EXPECT_EQ(ToColor32({-1, 0.5f, 1, 2}), (Color32{0, 128, 255, 255}));
    EXPECT_EQ(ToColor32(ToColor({1, 127, 200, 255})), (Color32{1, 127, 200, 255}));
}

}  // namespace
}  // namespace engine
