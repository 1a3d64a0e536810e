/*
 * Tests the way from curve to movement in three layers: a Bezier curve turns a distance into a
 * point, a pattern turns a distance into an offset ahead and aside, and the controller applies
 * that offset to its node frame by frame. The first two are plain objects asked directly, while
 * the controller needs a scene and time. Expected values come from straight lines and simple
 * speeds, so they can be checked by hand.
 */
#include "game/render/Types.h"
#include "game/render/motion/MovementPatternController.h"
#include "tests/engine/scene/SceneTest.h"

namespace game {
namespace {

using Bezier::BezierCurveData;

// The handles are left at their defaults, which makes the pieces between the points straight.
std::shared_ptr<BezierCurveData> MakeCurve(std::vector<Vector3> points) {
    auto curve = std::make_shared<BezierCurveData>();
    for (const Vector3& point : points) curve->points.push_back({.position = point});
    return curve;
}

void ExpectNear(const Vector3& a, const Vector3& b, const std::string& what) {
    EXPECT_LT(glm::distance(a, b), 1e-3f) << what << ": " << a.x << ", " << a.y << ", " << a.z;
}

TEST(BezierCurveTest, TellsThePointAtEachDistance) {
    auto curve = MakeCurve({{0, 0, 0}, {0, 10, 0}});
    ExpectNear(curve->GetPointAtDistance(-1), {0, 0, 0}, "before the start");
    // A negative distance is answered with the first point before anything is measured, so the
    // curve is still marked as dirty.
    EXPECT_TRUE(curve->dirty);
    EXPECT_NEAR(curve->length(), 10, 1e-4f);
    // Just before the end, 9.8 already gives the last point. Beyond the end a distance is not held
    // back, so 25 gives 25, whereas the fraction of 2 below stops at the end.
    for (auto [distance, y] : {std::pair{5.0f, 5.0f}, {9.8f, 10}, {25, 25}})
        ExpectNear(curve->GetPointAtDistance(distance), {0, y, 0}, std::to_string(distance));
    ExpectNear(curve->GetPointAtFraction(2), {0, 10, 0}, "at the end");

    curve->SetClose(true);
    // Closing the curve adds the way back, 10 + 10 = 20, and the length measured before must not
    // be used again. At 15 the point is 5 units into the return.
    EXPECT_NEAR(curve->length(), 20, 1e-4f);
    ExpectNear(curve->GetPointAtDistance(15), {0, 5, 0}, "on the way back");
}

TEST(BezierCurveTest, ItsHandlesBendIt) {
    struct Case {
        Vector3 out, in, middle;
    };
    // One handle makes a quadratic curve: with its control point at (0, 4) the middle is (0 + 2 *
    // 0 + 10) / 4 = 2.5 and 2 * 4 / 4 = 2. Two handles make a cubic one, with a height of (3 * 4 +
    // 3 * 4) / 8 = 3.
    for (const Case& c : {Case{{0, 0, 0}, {0, 0, 0}, {5, 0, 0}},
                          {{0, 4, 0}, {0, 0, 0}, {2.5f, 2, 0}},
                          {{0, 0, 0}, {0, 4, 0}, {7.5f, 2, 0}},
                          {{0, 4, 0}, {0, 4, 0}, {5, 3, 0}}}) {
        auto curve = MakeCurve({{0, 0, 0}, {10, 0, 0}});
        // With two pieces the middle of the curve is a corner between chords, and its distance is
        // the straight line from the origin. Asking slightly less stays on the first chord.
        curve->resolution = 2;
        curve->points[0].handle2 = c.out;
        curve->points[1].handle1 = c.in;
        ExpectNear(curve->GetPointAtDistance(glm::length(c.middle) - 1e-4f), c.middle, "the middle");
    }
}

TEST(MovementPatternTest, LeadsAheadAndToTheSides) {
    MovementPattern pattern;
    pattern.Amplitude = 2;
    pattern.AnimationCurve = Curve::Linear(0, 0, 1, 1);
    // On a curve y leads ahead and x aside, and z must not matter, which is what the 9 is for.
    pattern.BezierCurve = MakeCurve({{0, 0, 0}, {3, 4, 9}});
    pattern.BezierCurveArray = {MakeCurve({{0, 0, 0}, {0, 2, 0}}), nullptr, MakeCurve({{0, 0, 0}, {2, 0, 0}})};
    using enum MovementPatternType;
    struct Case {
        MovementPatternType type;
        float way, ahead, aside;
    };
    // At a quarter of its period the sine is 1, so the amplitude of 2 is reached. The group
    // strings its curves together, each 2 long, and skips the empty entry. A way of 5 is one round
    // of 4, which leaves 2 ahead and 2 aside, and then 1 more ahead.
    for (Case c : {Case{None, 3, 0, 0},
                   {StraightLine, 3, 3, 0},
                   {SineWave, 0.25f, 0.25f, 2},
                   {AnimationCurve, 0.5f, 0.5f, 1},
                   {BezierCurveGroup, 1, 1, 0},
                   {BezierCurveGroup, 3, 2, 1},
                   {BezierCurveGroup, 5, 3, 2}}) {
        pattern.Type = c.type;
        ExpectNear(pattern.GetOffset(c.way, {0, 0, 1}, {1, 0, 0}), {c.aside, 0, c.ahead}, NameOf(c.type) + std::to_string(c.way));
    }
    pattern.Type = BezierCurve;
    const float half = pattern.BezierCurve->length() / 2;
    ExpectNear(pattern.GetOffset(half, {0, 0, 1}, {1, 0, 0}), {1.5f, 0, 2}, "half of the curve");
    // Past its end the curve goes on from where it got to: one and a half times (3, 4) is (4.5,
    // 6).
    ExpectNear(pattern.GetOffset(3 * half, {0, 0, 1}, {1, 0, 0}), {4.5f, 0, 6}, "and half of it again");
    pattern.Type = PerlinNoise;
    for (int i = 0; i < 50; i++) EXPECT_LE(std::abs(pattern.GetOffset(i * 0.37f, {0, 0, 1}, {1, 0, 0}).x), 1.1f);
}

TEST(MovementPatternTest, StaysWhereThereIsNoWay) {
    MovementPattern pattern;
    auto point = MakeCurve({{1, 2, 0}});
    point->SetClose(true);
    // No curves, an empty entry, and curves without points or without length: in all three the
    // group has a total length of 0, which can neither be divided by nor walked along.
    const std::vector<std::shared_ptr<BezierCurveData>> groups[] = {
        {}, {nullptr}, {MakeCurve({}), MakeCurve({{0, 0, 0}, {0, 0, 0}})}};
    pattern.Type = MovementPatternType::BezierCurveGroup;
    for (const auto& group : groups) {
        pattern.BezierCurveArray = group;
        ExpectNear(pattern.GetOffset(7, {0, 0, 1}, {1, 0, 0}), {0, 0, 0}, std::to_string(group.size()));
    }
    ExpectNear(point->GetPointAtDistance(7), {1, 2, 0}, "a curve of length 0");
}

class PatternMoverTest : public SceneTest {
protected:
    static void SetUpTestSuite() { RegisterRenderTypes(); }
    PatternMoverTest() {
        RoutineScheduler::JoinFrame();
        mover->settings.MovementPattern = std::make_shared<MovementPattern>();
        mover->settings.MovementPattern->Type = MovementPatternType::StraightLine;
        // The slopes of 4 and -4 make an arc that is 0 at both ends and reaches 1 in the middle.
        mover->jumpCurve = Curve({{0, 0, 0, 4}, {1, 0, -4, 0}});
        mover->JumpObject = body;
    }
    float Z() const { return mover->node->Position().z; }

    MovementPatternController* mover = Node::Make("Mover")->Add<MovementPatternController>();
    // The body hangs below the mover, so a hop shows in its local height while the way shows in
    // the mover's position.
    Node* body = Node::Make("Body", mover->node);
};

TEST_F(PatternMoverTest, MovesEvenlyAndLetsOthersMoveItToo) {
    mover->settings.MovementStyle = MovementStyle::ConstantSpeed;
    // A frame without duration lets the mover start before time is counted.
    RunFrames(1, 0);
    RunFrames(10, 0.1f);
    EXPECT_NEAR(Z(), 1, 1e-4f);
    // The mover adds its change to the present position. If it wrote a position of its own, the x
    // of 7 would be lost.
    mover->node->SetPosition({7, 0, Z()});
    RunFrames(10, 0.1f);
    EXPECT_NEAR(Z(), 2, 1e-4f);
    EXPECT_EQ(mover->node->Position().x, 7);
    mover->automatic = false;
    RunFrames(10, 0.1f);
    EXPECT_NEAR(Z(), 2, 1e-4f);
}

TEST_F(PatternMoverTest, HopsAndRests) {
    mover->settings.MovementStyle = MovementStyle::FreeJumping;
    mover->settings.JumpSpeed = 2;
    RunFrames(1, 0);
    // 19 * 0.05 = 0.95 s is just short of the rest of one second. Seven frames later the hop is
    // 0.3 s old, and at a speed of 2 that makes 0.6, give or take a frame's 0.1. It lands after
    // 0.5 s and rests again.
    RunFrames(19, 0.05f);
    EXPECT_EQ(Z(), 0) << "a second of rest";
    RunFrames(7, 0.05f);
    EXPECT_NEAR(Z(), 0.6f, 0.11f);
    EXPECT_GT(body->LocalPosition().y, 5);
    RunFrames(8, 0.05f);
    EXPECT_NEAR(Z(), 1, 1e-4f);
    EXPECT_NEAR(body->LocalPosition().y, 0, 1e-3f);
    RunFrames(10, 0.05f);
    EXPECT_NEAR(Z(), 1, 1e-4f);
}

TEST_F(PatternMoverTest, AHopToNowhereLandsAtOnce) {
    for (MovementStyle style : {MovementStyle::FreeJumping, MovementStyle::ConstantSpeedJumping}) {
        mover->settings.MovementStyle = style;
        // A hop over no distance takes no time, and both styles must still get through their
        // frames without moving.
        mover->settings.JumpDistance = 0;
        mover->settings.JumpSpeed = mover->settings.MovementSpeed;
        RunFrames(50, 0.1f);
        EXPECT_EQ(Z(), 0) << NameOf(style);
    }
}

TEST_F(PatternMoverTest, ACollisionMirrorsItsWay) {
    mover->settings.MovementStyle = MovementStyle::FreeJumping;
    mover->settings.MovementPattern->Type = MovementPatternType::AnimationCurve;
    // The curve rises evenly, so the way leads further to the side as long as nothing is hit. Only
    // the mirroring can make x smaller.
    mover->settings.MovementPattern->AnimationCurve = Curve::Linear(0, 0, 10, 10);
    RunFrames(1, 0);
    RunFrames(23, 0.05f);  // in the middle of the first hop
    const float turned = mover->node->Position().x;
    EXPECT_GT(turned, 0.1f);
    mover->ReactToCollision();
    RunFrames(10, 0.05f);
    EXPECT_LT(mover->node->Position().x, turned);
    mover->ReactToCollision();
    // Mirroring twice has to give back exactly the direction it began with.
    EXPECT_EQ(mover->RightDirection, Right);
}

}  // namespace
}  // namespace game
