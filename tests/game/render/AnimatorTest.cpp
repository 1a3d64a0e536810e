/*
 * Checks timed movements, scalings and fades of scene nodes, stepped by hand in frames of known
 * length. An animation is added to the animator, frames are run, and the node or its material is
 * read back. The reference that an add returns is where a test hangs its callbacks, before the
 * first frame runs. Without them the node itself is destroyed at the end, so the tests hold it in
 * a Ref, which turns false.
 */
#include "engine/graphics/MeshRenderer.h"
#include "game/render/Types.h"
#include "game/render/motion/ObjectAnimator.h"
#include "tests/engine/scene/SceneTest.h"

namespace game {
namespace {

class AnimatorTest : public SceneTest {
protected:
    static void SetUpTestSuite() { RegisterRenderTypes(); }
    ObjectAnimator* animator = Node::Make("Animator")->Add<ObjectAnimator>();
    Ref<Node> thing = Node::Make("Thing");
};

TEST_F(AnimatorTest, MovesStraightAndEndsItsObject) {
    // At 5 units a second the 10 units take 2 seconds, or 100 frames of 0.02. After 99 frames the
    // node must still be there; after 102 it must be gone.
    animator->AddMoveToPosLinear(thing.Get(), {0, 0, 10}, 5);
    RunFrames(1, 0.02f);
    EXPECT_NEAR(thing->Position().z, 0.1f, 1e-5f);
    RunFrames(98, 0.02f);
    EXPECT_TRUE(thing);
    RunFrames(3, 0.02f);
    EXPECT_FALSE(thing);
}

TEST_F(AnimatorTest, SwingsAcrossItsWayOrInCircles) {
    animator->AddMoveToPosWobbleSideways(thing.Get(), {0, 10, 0}, 1, 1, 2);
    RunFrames(1, 0.25f);  // a quarter of a swing
    EXPECT_LT(glm::distance(thing->Position(), {-2, 0.25f, 0}), 1e-4f);
    RunFrames(2, 0.25f);
    EXPECT_LT(glm::distance(thing->Position(), {2, 0.75f, 0}), 1e-4f);

    Node* other = Node::Make("Other");
    // With a speed of 0 only the circling is left. The node begins at the origin, which is itself
    // on the circle of radius 1 around (-1, 0, 0).
    animator->AddMoveToPosWobbleCircular(other, {0, 0, 10}, 0, 1, 2);
    for (int i = 0; i < 8; i++) {
        RunFrames(1, 0.0625f);
        EXPECT_NEAR(glm::distance(other->Position(), {-1, 0, 0}), 1, 1e-3f) << i;
    }
}

TEST_F(AnimatorTest, ScalesFromTheSizeThatItFinds) {
    thing->SetLocalScale({2, 2, 2});
    // Returning false from customClean keeps the node, so its final scale can still be read. From
    // 2 down to 0 in one second gives 1 after five frames of 0.1.
    animator->AddScale(thing.Get(), 1, 0, 0).customClean = [](ObjectAnimation&) { return false; };  // takes a second
    RunFrames(5, 0.1f);
    EXPECT_NEAR(thing->LocalScale().x, 1, 1e-4f);
    RunFrames(6, 0.1f);
    EXPECT_EQ(thing->LocalScale().x, 0);
    EXPECT_TRUE(thing) << "its user keeps it";
}

TEST_F(AnimatorTest, FadesToItsEndExactly) {
    struct Case {
        float seconds;
        int frames;
        float opacity;
    };
    // The fade of 0.7 seconds gets 8 frames, one more than it needs, so rounding can't leave it
    // short. Zero seconds jump to the end value in one frame; a negative time ends at once too,
    // but at the start value 0.9.
    for (Case c : {Case{0.7f, 8, 0.3f}, {0, 1, 0.3f}, {-1, 1, 0.9f}}) {
        Node* faded = Node::Make("Faded");
        auto* renderer = faded->Add<MeshRenderer>();
        renderer->SetSharedMaterial(std::make_shared<Material>());
        renderer->SharedMaterial()->SetColor("_Color", {1, 0.5f, 0, 1});
        bool ended = false;
        animator->AddFade(faded, 0.9f, 0.3f, c.seconds).customClean = [&](ObjectAnimation&) { return ended = true, false; };
        RunFrames(c.frames, 0.1f);
        EXPECT_TRUE(ended) << c.seconds;
        EXPECT_EQ(renderer->SharedMaterial()->GetColor("_Color"), Color(1, 0.5f, 0, c.opacity)) << c.seconds;
    }
}

TEST_F(AnimatorTest, AsksItsUserAndForgetsHim) {
    ObjectAnimation& first = animator->AddMoveToPosLinear(thing.Get(), {0, 0, 1}, 1000);
    // Copied now, because the slot behind the reference is used again below and then carries
    // another id.
    const int id = first.id;
    int steps = 0, ends = 0;
    first.data = 7;
    // Returns false for three frames, which holds the movement back, and true from the fourth. The
    // one unit is then covered within a millisecond.
    first.customAction = [&](ObjectAnimation&) { return ++steps > 3; };  // waits
    // Adds the stored 7 at each call, so a sum of exactly 7 also shows that it was called once.
    first.customDone = [&](ObjectAnimation& animation) { return ends += std::any_cast<int>(animation.data), true; };
    RunFrames(3);
    EXPECT_EQ(thing->Position().z, 0);
    RunFrames(2);
    EXPECT_EQ(ends, 7);
    EXPECT_FALSE(thing);

    ObjectAnimation& second = animator->AddMoveToPosLinear(Node::Make("Next"), {0, 0, 1}, 1);
    EXPECT_EQ(&first, &second) << "used again";
    EXPECT_GT(second.id, id);
    EXPECT_FALSE(second.customAction || second.customDone || second.data.has_value());
}

TEST_F(AnimatorTest, WhatIsAddedMeanwhileWaitsAndWhatIsGoneEnds) {
    Node* next = Node::Make("Next");
    int steps = 0, cleans = 0;
    // At speed 0 it never arrives, so only the loss of its node can end it.
    auto& animation = animator->AddMoveToPosLinear(thing.Get(), {0, 0, 1}, 0);
    animation.customAction = [&](ObjectAnimation&) {
        if (steps++ == 0) animator->AddMoveToPosLinear(next, {0, 0, 100}, 60);
        return true;
    };
    animation.customClean = [&](ObjectAnimation&) { return ++cleans > 0; };
    RunFrames();
    EXPECT_EQ(next->Position().z, 0);
    DestroyNow(thing.Get());
    RunFrames();
    // One frame at 60 units a second moves it by 1: the animation added during the first frame
    // takes its first step in the second.
    EXPECT_NEAR(next->Position().z, 1, 1e-3f);
    EXPECT_EQ(steps, 1);
    // When the node is already gone, customClean is not asked.
    EXPECT_EQ(cleans, 0);
}

}  // namespace
}  // namespace game
