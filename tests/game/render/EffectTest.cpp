/*
 * Checks the component that plays an effect on its node and afterwards destroys the node or
 * returns it to its pool. A test sets the durations, offsets or pool handle, calls Play with an
 * optional target and a time, and runs frames until the effect ends or is stopped. The node is
 * held by Ref, so its end can be seen. Since the component may die with it, its pointer is used
 * only while the node lives.
 */
#include <gtest/gtest.h>

#include "game/app/services/LevelService.h"
#include "game/foundation/ObjectPool.h"
#include "game/render/EffectPlayer.h"
#include "game/render/Types.h"
#include "tests/engine/scene/SceneTest.h"
#include "tests/game/render/FakeRunner.h"

namespace game {
namespace {

class EffectTest : public SceneTest {
protected:
    static void SetUpTestSuite() { RegisterRenderTypes(); }
    Node* runner = Node::Make("Runner");
    Ref<Node> sparkle = Node::Make("Sparkle");
    EffectPlayer* effect = sparkle->Add<EffectPlayer>();
};

TEST_F(EffectTest, LastsAsLongAsTheLongestOfItsDurations) {
    struct Case {
        float own, system, asked, lasts;
    };
    // The longest of the three wins: its own 1 over the asked 0.5, the asked 3 over its own 1, and
    // the particle system's 2 when the others are 0.
    for (Case c : {Case{1, 0, 0.5f, 1}, {1, 0, 3, 3}, {0, 2, 0, 2}, {0, 0, 0, 0}}) {
        Ref<Node> one = Node::Make("One");
        // Off while it is set up, so the component wakes with its durations and systems filled in.
        one->SetActive(false);
        auto* player = one->Add<EffectPlayer>();
        player->Duration = c.own;
        // The list may hold empty entries, which have to be skipped.
        player->ParticleSystems = {one->Add<ParticleSystem>(), nullptr};
        player->ParticleSystems[0]->duration = c.system;
        one->SetActive(true);
        // Three seconds without Play must not count towards its life.
        RunFrames(30, 0.1f);
        ASSERT_TRUE(one) << "it ends only after it has played";
        player->Play(nullptr, nullptr, c.asked);
        RunFrames(static_cast<int>(c.lasts * 10) - 1, 0.1f);
        EXPECT_TRUE(one) << c.lasts;
        RunFrames(3, 0.1f);
        EXPECT_FALSE(one) << c.lasts;
    }
}

TEST_F(EffectTest, BeginsAFewFramesAhead) {
    auto* particles = sparkle->Add<ParticleSystem>();
    particles->playsWhenEnabled = false;
    particles->rate = 100;
    effect->ParticleSystems = {particles};
    RunFrames(1, 0.1f);
    // At 100 particles a second a frame of 0.1 brings 10, so three frames ahead give 30. The
    // counts don't add up from case to case, so each Play starts the system anew.
    for (auto [frames, count] : {std::pair{0, 0}, {1, 10}, {3, 30}}) {
        effect->PrePlayFrames = frames;
        effect->Play(nullptr, nullptr, 9);
        EXPECT_TRUE(particles->IsPlaying());
        EXPECT_NEAR(particles->ParticleCount(), count, 1) << frames;
    }
}

TEST_F(EffectTest, GoesAlongUntilItsTargetIsGone) {
    struct Level final : LevelService {
        Node* runner = nullptr;
        Node* GetRunner() const override { return runner; }
    } level;
    LevelService::Use(&level);
    level.runner = Node::Make("Fast");
    // The speed comes from the level's runner, the position from the target given to Play; here
    // they are two different nodes.
    level.runner->Add<FakeRunner>()->speed = 10;
    effect->Indefinite = true;
    effect->PositionOffset = {0, 1, 0};
    effect->tempOffset = {1, 0, 0};
    effect->playerMoveSpeedOffset = {0, 0, 0.1f};
    runner->SetLocalScale({2, 2, 2});
    effect->Play(runner, nullptr, 0);
    EXPECT_EQ(sparkle->LocalScale(), Vector3(2));
    runner->SetPosition({2, 0, 30});
    RunFrames(100, 0.1f);
    // Target (2, 0, 30) plus (0, 1, 0), plus (1, 0, 0), plus 0.1 * 10 = 1 along z for the speed.
    // It is still there after ten seconds because it is indefinite.
    EXPECT_EQ(sparkle->Position(), Vector3(3, 1, 31));
    effect->followOnlyZ = true;
    runner->SetPosition({0, 0, 40});
    RunFrames();
    // Now x and y stay as they were, though the target's own would give (1, 1, 41).
    EXPECT_EQ(sparkle->Position(), Vector3(3, 1, 41));
    DestroyNow(runner);
    RunFrames();
    EXPECT_FALSE(sparkle);
}

TEST_F(EffectTest, OnlyAnIndefiniteOneEndsWhenItsTargetIsSwitchedOff) {
    effect->Duration = 10;
    effect->Play(runner, nullptr, 0);
    runner->SetActive(false);
    RunFrames(3);
    EXPECT_TRUE(sparkle);
    // Changed while it plays, and obeyed in the next frame.
    effect->Indefinite = true;
    RunFrames();
    EXPECT_FALSE(sparkle);
}

TEST_F(EffectTest, ReturnsToItsPoolOnce) {
    ObjectPool pool("sparkles", 1);
    pool.AddItem(sparkle.Get(), 0, true);
    effect->MyPoolItem = pool.TakeHandle(true);
    effect->Play(nullptr, nullptr, 1);
    effect->Stop();
    // The second call must do nothing, or the item would be in the pool twice and could go to two
    // users.
    effect->Stop();
    EXPECT_EQ(pool.PooledCount(), 1);

    // Returned by somebody else and in use again: the second user keeps it.
    effect->MyPoolItem = pool.TakeHandle(true);
    effect->Play(nullptr, nullptr, 1);
    effect->MyPoolItem.Get()->ReturnToPool();
    PooledObjectHandle next = pool.TakeHandle(true);
    // The handle the effect still holds is out of date, though the node is the same. Stop must
    // therefore neither return the node nor destroy it under its new user.
    effect->Stop();
    RunFrames();
    EXPECT_TRUE(next.IsValid());
    EXPECT_TRUE(sparkle);
}

}  // namespace
}  // namespace game
