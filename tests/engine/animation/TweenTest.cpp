#include "engine/animation/Tween.h"

#include <gtest/gtest.h>

#include "engine/core/Log.h"
#include "tests/engine/scene/SceneTest.h"

namespace engine {
namespace {

class TweenTest : public SceneTest {
protected:
    TweenTest() { Tweens::JoinFrame(); }

    Node* node = Node::Make("Runner");
};

// Where a tween leaves its node at a quarter, at half and at the end of its second.
TEST_F(TweenTest, WritesItsValueOverTime) {
    node->SetPosition({1, 1, 1});
    struct Case {
        const char* name;
        std::function<void()> start;
        std::function<Vector3()> value;
        Vector3 quarter, half, end;
    };
    auto position = [this] { return node->LocalPosition(); };
    auto scale = [this] { return node->LocalScale(); };
    const Case cases[] = {
        {"all axes",
         [&] {
             Tweens::Move(node, {5, 1, 9}, 1);
         },
         position,
         {2, 1, 3},
         {3, 1, 5},
         {5, 1, 9}},
        {"ease out",
         [&] { Tweens::MoveY(node, 17, 1, {.along = Curve::EaseOut()}); },
         position,
         {5, 8, 9},
         {5, 13, 9},
         {5, 17, 9}},
        {"path",
         [&] {
             Tweens::MoveLocal(node, {Vector3(0, 16, 0), Vector3(0), Vector3(0, 16, 0), Vector3(0)}, 1);
         },
         position,
         {0, 9, 0},
         {0, 8, 0},
         {0, 0, 0}},
        {"scale", [&] { Tweens::Scale(node, Vector3(0), 1); }, scale, Vector3(0.75f), Vector3(0.5f), Vector3(0)},
        {"scale there and back",
         [&] {
             node->SetLocalScale(Vector3(1));
             Tweens::Scale(node, Vector3(3), 1, {.along = Curve({{0, 0, 4, 4}, {0.5f, 1, 0, 0}, {1, 0, -4, -4}})});
         },
         scale, Vector3(2.5f), Vector3(3), Vector3(1)},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        c.start();
        RunFrames(1, 0.25f);
        EXPECT_LT(glm::distance(c.value(), c.quarter), 1e-5f);
        RunFrames(1, 0.25f);
        EXPECT_LT(glm::distance(c.value(), c.half), 1e-5f);
        RunFrames(2, 0.3f);
        EXPECT_EQ(c.value(), c.end);
    }
}

TEST_F(TweenTest, TurnsByAFullCircle) {
    node->SetLocalAngles({0, 30, 0});
    Tweens::Turn(node, Up, 360, 1);
    RunFrames(1, 0.25f);
    EXPECT_NEAR(node->LocalAngles().y, 120, 1e-3f);
    RunFrames(1, 0.3f);
    EXPECT_NEAR(node->LocalAngles().y, 228, 1e-3f);
    RunFrames(2, 0.3f);
    EXPECT_NEAR(node->LocalAngles().y, 30, 1e-3f);
}

TEST_F(TweenTest, LeavesOtherAxesToOthers) {
    Tweens::MoveX(node, 2.5f, 0.25f);
    for (int frame = 1; frame <= 20; frame++) {
        node->SetPosition(node->Position() + Vector3(0, 0, 0.3f));
        RunFrames();
    }
    EXPECT_EQ(node->Position().x, 2.5f);
    EXPECT_NEAR(node->Position().z, 6, 1e-4f);
}

TEST_F(TweenTest, BeginsAfterItsDelayWhereTheNodeIsThen) {
    Tween tween = Tweens::MoveX(node, 10, 1, {.delay = 1});
    RunFrames(1, 0.9f / 3);
    EXPECT_TRUE(tween.IsRunning());
    node->SetPosition({8, 0, 0});
    RunFrames(4, 0.3f);
    EXPECT_NEAR(node->Position().x, 9, 1e-5f);
}

TEST_F(TweenTest, StandsStillWithTheGame) {
    Tween tween = Tweens::MoveX(node, 1, 0.5f);
    Time::SetScale(0);
    RunFrames(2);  // the first one still has the old scale
    float before = node->Position().x;
    RunFrames(100);
    EXPECT_EQ(node->Position().x, before);
    EXPECT_TRUE(tween.IsRunning());
}

TEST_F(TweenTest, EndCallMayStartTheNext) {
    std::string ends;
    Tween second;
    Tween first = Tweens::MoveX(node, 1, 0, {.onEnd = [&] {
                                    EXPECT_EQ(node->Position().x, 1);
                                    EXPECT_FALSE(first.IsRunning());
                                    ends += "first ";
                                    for (int i = 0; i < 50; i++)
                                        second = Tweens::MoveX(node, 2, 0, {.onEnd = [&] { ends += "."; }});
                                }});
    RunFrames();
    EXPECT_EQ(ends, "first ");
    EXPECT_TRUE(second.IsRunning());
    RunFrames();
    EXPECT_EQ(ends, "first " + std::string(50, '.'));
}

TEST_F(TweenTest, EndsWithoutEndCall) {
    int calls = 0;
    auto start = [&](Node* moved) { return Tweens::MoveX(moved, 1, 0.1f, {.onEnd = [&] { calls++; }}); };
    Node* other = Node::Make("Other");
    Tween cancelled = start(node), destroyed = start(Node::Make("Gone")), pooled = start(other), kept = start(node);
    RunFrames();
    float before = node->Position().x;
    cancelled.Cancel();
    DestroyNow(World::Find("Gone"));
    Tweens::CancelAll(other);
    for (const Tween& tween : {cancelled, destroyed, pooled, Tween()}) EXPECT_FALSE(tween.IsRunning());
    EXPECT_EQ(node->Position().x, before);
    EXPECT_TRUE(kept.IsRunning());
    RunFrames(60);
    EXPECT_EQ(calls, 1);
}

}  // namespace
}  // namespace engine
