/*
 * Checks how CameraBrain picks a virtual camera, blends from one to the next and adds shakes, by
 * reading where the rendering camera ends up. Tests place virtual cameras, change priorities or
 * switch them off, then run frames of a chosen length, since the brain acts on such changes only
 * when a frame runs. Frames of 0 s show the effect of a change without moving a blend on.
 */
#include <gtest/gtest.h>

#include <limits>

#include "engine/animation/CameraBrain.h"
#include "engine/animation/CameraNoise.h"
#include "engine/animation/CameraTypes.h"
#include "engine/animation/ImpulseSource.h"
#include "engine/graphics/Camera.h"
#include "tests/engine/scene/SceneTest.h"

namespace engine {
namespace {

// Virtual cameras stand along x, so the x of the rendering camera tells their shares.
class CameraTest : public SceneTest {
protected:
    // Blends last 1 s unless a test says otherwise, so the share of the new camera is also the
    // seconds since the blend began.
    CameraTest() { brain->defaultBlend = 1; }
    static void SetUpTestSuite() { RegisterCameraTypes(); }

    static VirtualCamera* Make(std::string_view name, float x, int priority) {
        Node* made = Node::Make(name);
        made->SetPosition({x, 0, 0});
        auto* camera = made->Add<VirtualCamera>();
        camera->priority = priority;
        return camera;
    }
    float X() const { return brain->node->Position().x; }

    Node* rig = Node::Make("Rig");
    Camera* rendering = rig->Add<Camera>();
    CameraBrain* brain = rig->Add<CameraBrain>();
};

TEST_F(CameraTest, TheHighestPriorityDrives) {
    // The ends of the range, as a comparison that subtracts priorities would overflow here.
    VirtualCamera* low = Make("Low", 1, std::numeric_limits<int32_t>::min());
    VirtualCamera* high = Make("High", 2, std::numeric_limits<int32_t>::max());
    high->fieldOfView = 80;
    RunFrames();
    EXPECT_EQ(X(), 2);
    EXPECT_EQ(rendering->fieldOfView, 80);
    EXPECT_TRUE(brain->IsLive(high));
    EXPECT_FALSE(brain->IsLive(low));

    // Without a blend, one frame is enough to see who drives.
    brain->defaultBlend = 0;
    high->priority = low->priority;
    RunFrames();
    EXPECT_EQ(X(), 2) << "of equals the one activated last";
    low->node->SetActive(false);
    low->node->SetActive(true);
    RunFrames();
    EXPECT_EQ(X(), 1);
}

TEST_F(CameraTest, ANarrowPictureSeesAsMuchToTheSides) {
    Make("Low", 1, 0)->fieldOfView = 60;
    brain->designAspect = 0.5f;
    // Half the width seen at distance 1: for 60 degrees and an aspect of 0.5 it is tan(30°) * 0.5
    // = 0.2887.
    auto halfWidth = [&] { return std::tan(glm::radians(rendering->fieldOfView / 2)) * rendering->Aspect(); };
    // At 0.4, narrower than the design, the angle has to grow to about 71.6 degrees to keep
    // 0.2887. At 1 it stays 60 and the picture just gets wider.
    for (auto [aspect, width] : {std::pair{0.5f, 0.2887f}, {0.4f, 0.2887f}, {1, 0.5774f}}) {
        rendering->SetAspect(aspect);
        RunFrames();
        EXPECT_NEAR(halfWidth(), width, 1e-3f) << aspect;
    }
}

TEST_F(CameraTest, BlendsAsLongAsItsTableSays) {
    VirtualCamera* a = Make("A", 0, 1);
    VirtualCamera* b = Make("B", 10, 0);
    VirtualCamera* c = Make("C", 20, 0);
    brain->blends = std::make_shared<CameraBlends>();
    brain->blends->blends = {{"A", "B", 2}, {"", "C", 0}};
    EXPECT_EQ(brain->BlendSeconds("A", "B"), 2);
    EXPECT_EQ(brain->BlendSeconds("B", "A"), 1);
    RunFrames();

    b->priority = 2;
    // The frame that starts a blend still shows the old camera; time counts from the next one on.
    RunFrames();
    EXPECT_EQ(X(), 0);
    EXPECT_TRUE(brain->IsBlending());
    // 1 s of the 2 s from the table, so halfway between 0 and 10.
    RunFrames(10, 0.1f);
    EXPECT_NEAR(X(), 5, 1e-4f);
    EXPECT_TRUE(brain->IsLive(a) && brain->IsLive(b));
    a->node->SetPosition({-10, 0, 0});  // its share moves with it
    RunFrames(1, 0);
    EXPECT_NEAR(X(), 0, 1e-4f);
    // 11 frames and not 10, so that rounding can't leave the blend just short of its end.
    RunFrames(11, 0.1f);
    EXPECT_EQ(X(), 10);
    EXPECT_FALSE(brain->IsBlending() || brain->IsLive(a));

    c->priority = 3;
    RunFrames();
    EXPECT_EQ(X(), 20) << "a blend of 0 s cuts";
}

TEST_F(CameraTest, OneThatIsSwitchedOffIsLeftByABlend) {
    VirtualCamera* a = Make("A", 0, 1);
    RunFrames();
    VirtualCamera* b = Make("B", 10, 2);
    // The first frame starts the blend, the other five bring it to 0.5 s.
    RunFrames(6, 0.1f);
    float before = X();
    EXPECT_NEAR(before, 5, 1e-4f);
    VirtualCamera* c = Make("C", 20, 3);
    RunFrames(1, 0);
    EXPECT_EQ(X(), before) << "the second blend starts from the picture of that moment";

    a->node->SetActive(false);
    RunFrames(1, 0);
    EXPECT_EQ(X(), before) << "the picture doesn't jump";
    // With A gone its share goes too: B stands alone at 10, and C's blend, still at 0 s, shows
    // nothing but B.
    DestroyNow(a->node);
    RunFrames(1, 0);
    EXPECT_EQ(X(), 10);
    EXPECT_TRUE(brain->IsLive(b) && brain->IsLive(c));
    RunFrames(11, 0.1f);
    EXPECT_EQ(X(), 20);
    c->node->SetActive(false);
    RunFrames(1, 0);
    EXPECT_EQ(X(), 20);
    RunFrames(11, 0.1f);
    EXPECT_EQ(X(), 10);
    EXPECT_FALSE(brain->IsLive(c));
}

TEST_F(CameraTest, OffAndOnAgainGoesThereAtOnce) {
    Make("Run", 0, 1);
    VirtualCamera* menu = Make("Menu", 10, 0);
    RunFrames();
    menu->priority = 2;
    // Switching it off and on between two frames turns the change into a cut. With the priority
    // alone, X would still be 0 after this frame.
    menu->SetEnabled(false);
    menu->SetEnabled(true);
    RunFrames();
    EXPECT_EQ(X(), 10);
    EXPECT_FALSE(brain->IsBlending());
}

TEST_F(CameraTest, BlendsInAFrozenGameWhenItIgnoresTheTimeScale) {
    Make("A", 0, 1);
    Time::SetScale(0);
    RunFrames(2);
    Make("B", 10, 2);
    RunFrames(20, 0.1f);
    EXPECT_EQ(X(), 0);
    brain->ignoresTimeScale = true;
    // Five frames are enough here, as the blend already began while time stood still.
    RunFrames(5, 0.1f);
    EXPECT_NEAR(X(), 5, 1e-4f);
    RunFrames(6, 0.1f);
    EXPECT_EQ(X(), 10);
}

TEST_F(CameraTest, ImpulsesShakeOnceAndAddUp) {
    Make("A", 0, 1);
    auto* source = Node::Make("Player")->Add<ImpulseSource>();
    source->Generate();  // without a signal nothing
    source->signal = std::make_shared<ShakeSignal>();
    source->signal->offset = {1, 0, 0};
    source->sustainTime = 0.5f;
    source->decayTime = 0.5f;

    // How far the view goes to the side within some time.
    auto swing = [this](float seconds) {
        // Running frames is part of measuring, so a call whose result is dropped just lets time
        // pass.
        float most = 0;
        for (float time = 0; time < seconds; time += 0.01f) {
            RunFrames(1, 0.01f);
            most = std::max(most, std::abs(X()));
        }
        return most;
    };
    EXPECT_EQ(swing(0.1f), 0);
    source->Generate();
    float full = swing(0.5f);
    EXPECT_GT(full, 0.6f);
    EXPECT_LE(full, 1);
    // Skips the first half of the decay. In the second half at most half the strength is left,
    // hence the limit of 0.55 with a little room.
    swing(0.25f);
    float later = swing(0.25f);
    EXPECT_GT(later, 0.05f);
    EXPECT_LT(later, full * 0.55f);
    // Steps over the end at 0.5 + 0.5 = 1 s, after which the view has to be exactly at rest.
    swing(0.02f);
    EXPECT_EQ(swing(1), 0);

    source->gain = 2;
    source->Generate();
    source->Generate();
    // Two impulses at once, with a gain of 2 each, make 2 * 2 = 4 times the swing.
    EXPECT_NEAR(swing(0.5f), full * 4, 0.05f);
    swing(0.6f);
}

TEST_F(CameraTest, NoiseTremblesWithItsGain) {
    VirtualCamera* camera = Make("A", 0, 1);
    auto* noise = camera->node->Add<CameraNoise>();
    noise->signal = std::make_shared<ShakeSignal>();
    noise->signal->degrees = {0, 0, 4};
    RunFrames(1, 0.37f);
    EXPECT_GT(Angle(brain->node->Rotation(), NoRotation), 0.1f);
    // The angle has to be exactly 0, so the tremble of the frame before must not stay in the
    // rotation.
    noise->gain = 0;
    RunFrames(1, 0.37f);
    EXPECT_EQ(Angle(brain->node->Rotation(), NoRotation), 0);
}

}  // namespace
}  // namespace engine
