#include <gtest/gtest.h>

#include "engine/graphics/ParticleSystem.h"
#include "game/foundation/ObjectPool.h"
#include "game/render/EffectPlayer.h"
#include "game/render/Types.h"
#include "tests/engine/scene/Trace.h"

namespace game {
namespace {

class EffectTest : public SceneTest {
protected:
    static void SetUpTestSuite() { RegisterRenderTypes(); }
    Node* runner = Node::Make("Runner");
    Ref<Node> sparkle = Node::Make("Sparkle");
    EffectPlayer* effect = sparkle->Add<EffectPlayer>();
};

TEST_F(EffectTest, LastsAsLongAsTheLongerOfItsDurations) {
    for (auto [asked, lasts] : {std::pair{0.5f, 1.0f}, {3, 3}, {0, 1}}) {
        Ref<Node> one = Node::Make("One");
        one->Add<EffectPlayer>()->Play(nullptr, asked);
        RunFrames(static_cast<int>(lasts * 10) - 1, 0.1f);
        EXPECT_TRUE(one) << asked;
        RunFrames(3, 0.1f);
        EXPECT_FALSE(one) << asked;
    }
}

TEST_F(EffectTest, GoesAlongUntilItsTargetIsGone) {
    auto* particles = sparkle->Add<ParticleSystem>();
    particles->playsWhenEnabled = false;
    effect->Indefinite = true;
    effect->PositionOffset = {0, 1, 0};
    effect->Play(runner);
    EXPECT_TRUE(particles->IsPlaying());
    runner->SetPosition({2, 0, 30});
    RunFrames(100, 0.1f);
    EXPECT_EQ(sparkle->Position(), Vector3(2, 1, 30));
    effect->followOnlyZ = true;
    runner->SetPosition({0, 0, 40});
    RunFrames();
    EXPECT_EQ(sparkle->Position(), Vector3(2, 1, 40));
    DestroyNow(runner);
    RunFrames();
    EXPECT_FALSE(sparkle);
}

TEST_F(EffectTest, ReturnsToItsPoolOnce) {
    ObjectPool pool("sparkles", 1);
    pool.AddItem(sparkle.Get(), 0, true);
    effect->MyPoolItem = pool.TakeHandle(true);
    effect->Play();
    effect->Stop();
    EXPECT_EQ(pool.PooledCount(), 1);

    // Returned by somebody else and in use again: the second user keeps it.
    effect->MyPoolItem = pool.TakeHandle(true);
    effect->Play();
    effect->MyPoolItem.Get()->ReturnToPool();
    PooledObjectHandle next = pool.TakeHandle(true);
    effect->Stop();
    RunFrames();
    EXPECT_TRUE(next.IsValid());
    EXPECT_TRUE(sparkle);
}

}  // namespace
}  // namespace game
