/*
 * Checks the pools of LevelController from both ends: effects can be played only between the
 * filling of their pool and its exhaustion, and coin materials are made only once a coin pool
 * exists. A pool is filled by the job queue, so Build() has to run between asking for it and using
 * it.
 */
#include "engine/graphics/MeshRenderer.h"
#include "game/render/EffectPlayer.h"
#include "tests/game/track/RunScene.h"

namespace game {
namespace {

struct Pools : RunScene {};

TEST_F(Pools, PlayEffectsOnceTheyAreThere) {
    auto* player = AddTemplate("Prefabs/Effects/Collect_Coin")->root->Add<EffectPlayer>();
    player->PositionOffset = {0, 1, 0};
    player->Duration = 1;
    EXPECT_EQ(level->PlayEffect(EffectId::Collect_Coin, {0, 0, 5}), nullptr) << "without a pool";
    level->CreateEffectPool(EffectId::Collect_Coin, 2, level->node, 2);
    EXPECT_EQ(level->PlayEffect(EffectId::Collect_Coin, {0, 0, 5}), nullptr) << "while it is being filled";
    Build();
    ASSERT_TRUE(level->HasPooledEffect(EffectId::Collect_Coin));
    // The pool was made for 2, and the third call must still give a player. Each stands at the
    // place plus PositionOffset: (0, 0, 5) + (0, 1, 0) = (0, 1, 5).
    for (int i = 0; i < 3; i++) {
        EffectPlayer* played = level->PlayEffect(EffectId::Collect_Coin, {0, 0, 5});
        ASSERT_NE(played, nullptr) << "more than there are";
        EXPECT_EQ(played->node->Position(), Vector3(0, 1, 5));
    }
    EXPECT_FALSE(level->HasPooledEffect(EffectId::Collect_Coin));
    // 1.5 s in all, past the Duration of 1.
    for (int i = 0; i < 5; i++) RunFrames(1, 0.3f);
    EXPECT_TRUE(level->HasPooledEffect(EffectId::Collect_Coin)) << "they come back";
}

TEST_F(Pools, GiveCoinsTwoLooks) {
    auto coin = std::make_shared<Template>("Coin");
    auto ordinary = std::make_shared<Material>(), looks = ordinary->Copy();
    auto ten = std::make_shared<Texture>(Picture(1, 1));
    Node::Make("Disc", coin->root)->Add<MeshRenderer>()->SetSharedMaterial(looks);
    level->SetupCoinMaterials(ten);
    EXPECT_EQ(level->CoinMaterial, nullptr) << "there are no coins";
    level->DictObjectPools.Add(static_cast<int16_t>(LaneObjectType::Collectable_Coin),
                               std::make_shared<ObjectPool>(coin, "Coins", 1));
    level->SetupCoinMaterials(ten);
    ASSERT_NE(level->CoinMaterial, nullptr);
    EXPECT_NE(level->CoinMaterial, looks) << "the template's stays as it is";
    EXPECT_EQ(level->CoinMaterial10x->MainTexture(), ten);
    EXPECT_EQ(level->CoinMaterial->MainTexture(), nullptr);
}

}  // namespace
}  // namespace game
