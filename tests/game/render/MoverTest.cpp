/*
 * Tests the components that move, turn or scale a node, each on a bare node with a runner beside
 * it as the target. Time passes only through RunFrames, whose step is chosen so that the expected
 * distance can be worked out by hand. The axis cases need no frames, as they ask the axis for its
 * values directly.
 */
#include <gtest/gtest.h>

#include "engine/graphics/MeshRenderer.h"
#include "game/app/services/LevelService.h"
#include "game/render/ShadowController.h"
#include "game/render/Types.h"
#include "game/render/motion/MoveObjectToPosition.h"
#include "game/render/motion/RotateObject.h"
#include "game/render/motion/Rotator.h"
#include "game/render/motion/TargetFollower.h"
#include "game/render/motion/TransformLerp.h"
#include "tests/engine/scene/SceneTest.h"

namespace game {
namespace {

// GoogleTest makes a new fixture for each test, so both nodes start out fresh, while the types are
// registered once for the suite.
class MoverTest : public SceneTest {
protected:
    static void SetUpTestSuite() { RegisterRenderTypes(); }
    Node* thing = Node::Make("Thing");
    Node* runner = Node::Make("Runner");
};

TEST_F(MoverTest, APoseFollowsItsProgressAndHoldsItsEnds) {
    auto* lerp = thing->Add<TransformLerp>();
    lerp->EndPosition = {0, 10, 0};
    lerp->EndScale = {3, 3, 3};
    // Each row holds progress, height and scale. Halfway gives a height of 5 and a scale of (1 +
    // 3) / 2 = 2, and a progress of 7 is held at the end pose.
    for (auto [progress, height, scale] : {std::array{0.0f, 0.0f, 1.0f}, {0.5f, 5, 2}, {1, 10, 3}, {7, 10, 3}}) {
        lerp->DoProgress(progress);
        EXPECT_NEAR(thing->LocalPosition().y, height, 1e-4f) << progress;
        EXPECT_NEAR(thing->LocalScale().x, scale, 1e-4f) << progress;
    }
}

TEST_F(MoverTest, EasesToItsPointAndFacesTheWay) {
    auto* mover = thing->Add<MoveObjectToPosition>();
    RunFrames(1, 0.02f);
    EXPECT_EQ(thing->Position(), Vector3(0));
    mover->setNewTarget({10, 0, 0});
    RunFrames(1, 0.02f);
    // One step of 0.02 s covers 0.2 of the 10 units. The 500 steps after it end near 9.9, so the
    // mover comes to rest about 0.1 short of its point and not on it.
    EXPECT_NEAR(thing->Position().x, 0.2f, 1e-4f);
    RunFrames(500, 0.02f);
    EXPECT_NEAR(thing->Position().x, 9.9f, 0.01f);
    EXPECT_NEAR(thing->Forward().x, 1, 1e-3f);
}

TEST_F(MoverTest, StopsAForeignTurnAtItsAngle) {
    thing->Add<RotateObject>()->stopAfterDegrees = 90;
    // The turning is done here and not by the component: 13 * 7 = 91 degrees would overshoot, and
    // the component brings that back to 90. A frame runs after each turn so that it sees them one
    // by one.
    for (int i = 0; i < 13; i++) {
        thing->SetLocalRotation(thing->LocalRotation() * AngleAxis(7, Up));
        RunFrames();
    }
    EXPECT_NEAR(thing->Angles().y, 90, 0.05f);
    // Once it has stopped the turn, the component must not hold the angle, so a later change to
    // 200 stays.
    thing->SetAngles({0, 200, 0});
    RunFrames();
    EXPECT_NEAR(thing->Angles().y, 200, 0.05f);
}

TEST_F(MoverTest, SpinsAboutItsAxisOnly) {
    auto* rotator = thing->Add<Rotator>();
    RunFrames(1, 0.1f);
    EXPECT_EQ(thing->LocalRotation(), NoRotation);
    rotator->Axis = {0, 2, 0};
    RunFrames(5, 0.1f);
    // Five frames of 0.1 s make half a second, so this axis turns the node by 180 degrees a
    // second.
    EXPECT_NEAR(thing->Angles().y, 90, 0.05f);
}

TEST_F(MoverTest, AnAxisGoesWhereItsOffsetSays) {
    struct Case {
        AxisOffset offset;
        float target, place, look;
    };
    // Fixed adds the offset, 3 + 1.5 = 4.5. Centered takes only the side from the target, so 2.2
    // gives 1.5 and -2.2 gives -1.5, and 0.0005 counts as the middle. Automatic adds the initial
    // offset, 2 - 1 = 1.
    for (Case c : {Case{AxisOffset::NoOffset, 2.2f, 2.2f, 0},
                   {AxisOffset::Fixed, 3, 4.5f, 0.1f},
                   {AxisOffset::Centered, 2.2f, 1.5f, 0.1f},
                   {AxisOffset::Centered, -2.2f, -1.5f, -0.1f},
                   {AxisOffset::Centered, 0.0005f, 0, 0},
                   {AxisOffset::Automatic, 2, 1, 0}}) {
        TargetFollower::Axis axis{.Offset = c.offset, .OffsetValue = 1.5f, .CenterOffsetValue = 0.1f};
        axis.targetValue = c.target;
        axis.InitOffsetValue = -1;
        EXPECT_FLOAT_EQ(axis.TargetValue(), c.place) << static_cast<int>(c.offset) << " " << c.target;
        EXPECT_FLOAT_EQ(axis.CenterValue(), c.look) << static_cast<int>(c.offset) << " " << c.target;
    }
}

TEST_F(MoverTest, TheDollyFollowsEachAxisInItsOwnWay) {
    auto* dolly = thing->Add<TargetFollower>();
    // These names refer to the dolly's own settings, so what is written to them takes effect on
    // the dolly.
    auto& [x, y, z] = dolly->Settings;
    x.AxisStyle = y.AxisStyle = AxisStyle::Smooth;
    x.Smoothening = y.Smoothening = 10;
    y.AxisInterval = AxisInterval::Triggered;
    z = {.AxisStyle = AxisStyle::Instant, .Offset = AxisOffset::Fixed, .OffsetValue = 1};
    dolly->SetTarget(runner);
    runner->SetPosition({0.3f, 5, 1});  // as far ahead as the offset
    RunFrames(1, 0.02f);
    // A smooth axis moves at a constant speed: 10 * 0.02 = 0.2 units a frame, not a share of the
    // way. The triggered y stays at 0 although the runner is at 5, and z is there at once with 1 +
    // 1 = 2.
    EXPECT_LT(glm::distance(thing->Position(), {0.2f, 0, 2}), 1e-4f);
    RunFrames(5, 0.02f);
    EXPECT_LT(glm::distance(thing->Position(), {0.3f, 0, 2}), 1e-4f) << "neither beyond the target nor after a jump";

    dolly->TriggerY(3, true);
    RunFrames(1, 0.02f);
    EXPECT_FLOAT_EQ(thing->Position().y, 3);
    // Without the jump y sets out for the runner's 5 and gets from 3 to 3.2 in one frame.
    dolly->TriggerAll(false);
    RunFrames(1, 0.02f);
    EXPECT_FLOAT_EQ(thing->Position().y, 3.2f);
    dolly->TriggerX(9, true);  // an axis that follows by itself
    dolly->Estimate({9, 1, 9});
    dolly->WarpToTarget();
    EXPECT_EQ(z.CurrentValue, 1) << "without its offset";
    EXPECT_FLOAT_EQ(x.CurrentValue, 0.3f);
    RunFrames(1, 0.02f);
    // The warp put y at the runner's 5, and the estimate of 1 then draws it down by one step of
    // 0.2. On x and z the estimate of 9 changes nothing.
    EXPECT_LT(glm::distance(thing->Position(), {0.3f, 4.8f, 2}), 1e-4f);
    DestroyNow(runner);
    // Nothing is expected here but that a frame gets by with the target destroyed.
    RunFrames();
}

TEST_F(MoverTest, TheShadowAppearsOnTheGroundBelowTheRunner) {
    struct Level final : LevelService {
        Node* runner = nullptr;
        Node* GetRunner() const override { return runner; }
        float GetGroundYPos() const override { return 3; }
    } level;
    thing->SetPosition({9, 9, 9});
    thing->Add<ShadowController>();
    EXPECT_EQ(thing->Position(), Vector3(9, 9, 9)) << "there is no level";
    level.runner = runner;
    LevelService::Use(&level);
    runner->SetPosition({2, 8, 50});
    // The shadow finds its place when it is switched on. Off and on again repeats that, now with a
    // level, and no frame is needed.
    thing->SetActive(false);
    thing->SetActive(true);
    EXPECT_EQ(thing->Position(), Vector3(2, 3, 50));
}

TEST_F(MoverTest, TheShadowFadesWithTheHeight) {
    thing->SetLocalScale({2, 2, 2});
    auto* renderer = Node::Make("Disc", Node::Make("Holder", thing))->Add<MeshRenderer>();
    renderer->SetSharedMaterial(std::make_shared<Material>());
    renderer->SharedMaterial()->SetColor("_Color", {0, 0, 0, 0.8f});
    auto* shadow = thing->Add<ShadowController>();
    shadow->Target = runner;
    auto alpha = [&] { return renderer->SharedMaterial()->GetColor("_Color").a; };
    // The fade is linear and done at a height of 20, so 10 halves both the scale of 2 and the
    // opacity of 0.8. At 50 both stay at 0 and do not turn negative.
    for (auto [height, scale, opacity] : {std::array{0.0f, 2.0f, 0.8f}, {10, 1, 0.4f}, {20, 0, 0}, {50, 0, 0}}) {
        runner->SetPosition({0, height, 0});
        RunFrames();
        EXPECT_FLOAT_EQ(thing->LocalScale().x, scale) << height;
        EXPECT_FLOAT_EQ(alpha(), opacity) << height;
    }
    shadow->customScale = {0.5f, 0.5f, 0.5f};
    runner->SetPosition({0, 10, 0});
    RunFrames();
    EXPECT_EQ(thing->LocalScale().x, 0.5f);
    // A custom scale leaves the fading of the opacity as it was: 0.8 * 0.5 = 0.4.
    EXPECT_FLOAT_EQ(alpha(), 0.4f);
}

}  // namespace
}  // namespace game
