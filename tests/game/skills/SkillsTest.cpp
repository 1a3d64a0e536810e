/*
 * Tests the timed skills a runner collects: how long they last, how they end, and what double
 * coins and the magnet do to coins on the track. The fixture gives each character three power-ups
 * of 2 seconds and puts a SkillExecuter on the main node. A test registers an item with AddItem,
 * starts it through the static ExecuteItemAssetSkills and lets frames pass with Wait. Whether a
 * skill runs is read from the static flags of the skill classes and from the executer.
 */
#include "game/app/RunSession.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/CharacterModelAsset.h"
#include "game/runner/GameplayCanvas.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/energy/EnergyController.h"
#include "game/skills/DoubleCoinsSkill.h"
#include "game/skills/MagnetSkill.h"
#include "game/skills/SkillExecuter.h"
#include "game/skills/SuperPowersSkill.h"
#include "game/track/objects/Collectable.h"
#include "game/track/objects/LaneObject.h"
#include "tests/game/track/RunScene.h"
#include "tests/game/track/StandingMode.h"

namespace game {
namespace {

// Takes the place of the gameplay canvas while it lives, from Use(this) to Use(nullptr).
// Indicators become children of one node, so a test can count them, and the last share reported is
// kept in left.
class Screen final : public GameplayCanvas {
public:
    Screen() { Use(this); }
    ~Screen() override { Use(nullptr); }
    Node* AddPowerUpIndicator(SpriteId) override { return Node::Make("indicator", holder.Get()); }
    void SetPowerUpLeft(Node*, float share) override { left = share; }

    Ref<Node> holder = Node::Make("indicators");
    float left = 0;
};

class SkillsTest : public RunScene {
protected:
    SkillsTest() {
        resources->characterInfoAsset = std::make_shared<CharacterInfoAsset>();
        // One entry for each CharacterType, so that a lookup by type finds one whichever character
        // is chosen.
        resources->characterInfoAsset->Characters.resize(static_cast<size_t>(CharacterType::COUNT));
        for (CharacterInfo& character : resources->characterInfoAsset->Characters) {
            character.characterModelAsset = std::make_shared<CharacterModelAsset>();
            for (GlobalType powerUp : {GlobalType::Skill_Magnet, GlobalType::Skill_DoubleCoins, GlobalType::Skill_SuperPowers})
                character.PowerUps.push_back({.PowerUp = powerUp, .PowerUpLevels = {{.Duration = 2}}});
        }
        level->MainCharacterController = static_cast<MainCharacterController*>(runner->Add("MainCharacterController"));
        auto* mode = runner->Add<StandingMode>();
        mode->InitSettings(*configs);
        // Movement is left to a StandingMode, so distances to the coins do not depend on a running
        // character.
        level->MainCharacterController->ActiveController = mode;
        level->energyController = level->node->Add<EnergyController>();
        executer = Main::instance->node->Add<SkillExecuter>();
        executer->routineScheduler = &Routines();
        Main::instance->skillExecuter = executer;
    }
    template <class Skill>
    void AddItem(GlobalType type, RunBonusType bonus = RunBonusType::None) {
        auto skill = std::make_shared<Skill>();
        skill->powerUp = type;
        skill->runBonus = bonus;
        skill->icon = SpriteId::Icon_Jingbi;
        auto item = std::make_shared<ItemAsset>();
        item->SkillGroups = {{.Skills = {skill}}};
        resources->ItemAssetsDict[type] = item;
    }
    // Counts game time, not frames. It stops at the first frame at or past the end, so a wait may
    // be a little longer than asked; the checks leave room for that.
    void Wait(float seconds) {
        for (float end = Time::Now() + seconds; Time::Now() < end;) RunFrames();
    }

    SkillExecuter* executer;
};

TEST_F(SkillsTest, LastsAsLongAsTheRunnerCanAndEndsWhole) {
    AddItem<SuperPowersSkill>(GlobalType::Skill_SuperPowers, RunBonusType::SuperPowers);
    Screen screen;
    auto start = [] { SkillExecuter::ExecuteItemAssetSkills(GlobalType::Skill_SuperPowers); };
    start();
    EXPECT_TRUE(SuperPowersSkill::SuperPowersActive);
    Wait(1.5f);
    // 1.5 of the 2 seconds are gone, which leaves 0.5 / 2 = 0.25.
    EXPECT_NEAR(screen.left, 0.25f, 0.05f);
    start();  // another one begins anew
    // 3 seconds after the first start the skill would long be over, so it runs just because the
    // second start reset it. It shares the one indicator, and ends 2 seconds after the restart,
    // within the 2.1 waited.
    Wait(1.5f);
    EXPECT_TRUE(SuperPowersSkill::SuperPowersActive);
    EXPECT_EQ(screen.holder->ChildCount(), 1);
    Wait(0.6f);
    EXPECT_FALSE(SuperPowersSkill::SuperPowersActive);
    EXPECT_FALSE(executer->IsActive(GlobalType::Skill_SuperPowers));
    EXPECT_EQ(screen.holder->ChildCount(), 0);

    Main::instance->RuntimeStatisticsValues->CurrentRunBonus = {RunBonusType::SuperPowers, 2};
    start();
    // 3 seconds outlast the plain 2, so the run bonus has to lengthen the skill. The 3 seconds
    // spent Dead must not count against it, or it would not be active when the runner lives again.
    Wait(3);
    level->MainCharacterController->SetLifeState(CharacterLifeState::Dead);  // until he goes on
    Wait(3);
    level->MainCharacterController->SetLifeState(CharacterLifeState::Alive);
    EXPECT_TRUE(SuperPowersSkill::SuperPowersActive);
    executer->KillAllSkills();
    // The indicator's node is counted after a frame has passed, not right after the kill.
    RunFrames();
    EXPECT_FALSE(SuperPowersSkill::SuperPowersActive);
    EXPECT_EQ(screen.holder->ChildCount(), 0);

    SkillExecuter::ExecuteItemAssetSkills(GlobalType::Skill_Magnet);  // there is no such item
    Main::instance->menuIsLoading = true;                             // he has left, but still runs while it gets dark
    start();
    EXPECT_FALSE(SuperPowersSkill::SuperPowersActive);
}

TEST_F(SkillsTest, WhatNeverRunsOutStaysSoWhenItIsCollectedAgain) {
    AddItem<SuperPowersSkill>(GlobalType::Skill_SuperPowers);
    SkillExecuter::ExecuteItemAssetSkills(GlobalType::Skill_SuperPowers);
    auto item = std::static_pointer_cast<ItemAsset>(resources->FindItemAsset(GlobalType::Skill_SuperPowers));
    // Any time added to minus infinity leaves minus infinity, so the skill never reaches its 2
    // seconds. Collecting it again must not set Elapsed back to zero, or it would end during the 3
    // seconds waited.
    item->SkillGroups[0].Skills[0]->Elapsed = -INFINITY;
    SkillExecuter::ExecuteItemAssetSkills(GlobalType::Skill_SuperPowers);
    Wait(3);
    EXPECT_TRUE(SuperPowersSkill::SuperPowersActive);
}

TEST_F(SkillsTest, CoinsFollowTheMagnetAndHaveTwins) {
    auto coin = std::make_shared<Template>("Coin");
    coin->root->Add<LaneObject>()->ObjectType = LaneObjectType::Collectable_Coin;
    auto* collectable = coin->root->Add<Collectable>();
    collectable->CollectableType = LaneObjectType::Collectable_Coin;
    collectable->NoShine = true;
    auto pool = std::make_shared<ObjectPool>(coin, "coins", 10);
    level->DictObjectPools.Add(static_cast<int16_t>(LaneObjectType::Collectable_Coin), pool);
    // Does by hand what spawning does: the object needs its pool item and block, and its sort
    // position has to be updated after it was placed, because the pool's list of alive objects is
    // expected in order of distance.
    auto put = [&pool](Block& block, const Vector3& place) {
        auto item = pool->Take(true);
        item->ObjectTransform->Get<LaneObject>()->MyPoolItem = item;
        item->ObjectTransform->Get<LaneObject>()->MyBlock = &block;
        item->ObjectTransform->SetParent(block.LaneObjectsHolder.Get());
        item->ObjectTransform->SetPosition(place);
        item->UpdateSortPosition();
    };
    Block& block = MakeBlock(Design(10));
    block.MyStatus = BlockStatus::Active;
    for (float z : {10.0f, 50.0f}) put(block, {0, 1, z});
    Block& sideStreet = MakeBlock(Design(10));
    // This coin is nearer than the one at 50 but lies on an alternative route, so neither a twin
    // nor the magnet may touch it.
    sideStreet.AlternativeRoute = true;
    put(sideStreet, {100, 1, 15});

    AddItem<DoubleCoinsSkill>(GlobalType::Skill_DoubleCoins);
    SkillExecuter::ExecuteItemAssetSkills(GlobalType::Skill_DoubleCoins);
    Wait(0.5f);
    // Three coins were put down, and the one at 10 has got a twin.
    EXPECT_EQ(pool->AliveObjects.size(), 4u);  // the far ones have none yet
    executer->KillAllSkills();
    EXPECT_FALSE(DoubleCoinsSkill::DoubleCoinsActive);

    AddItem<MagnetSkill>(GlobalType::Skill_Magnet);
    SkillExecuter::ExecuteItemAssetSkills(GlobalType::Skill_Magnet);
    Wait(0.4f);
    std::vector<float> ways;
    for (const auto& item : pool->AliveObjects) ways.push_back(item->ObjectTransform->Position().z);
    // The coin from 10 and its twin have both come closer than 8, while 15 on the side street and
    // 50 far ahead have not moved. The coin at 15 was put down last and still comes before 50,
    // since the list is sorted.
    EXPECT_THAT(ways, testing::ElementsAre(testing::Lt(8), testing::Lt(8), testing::Eq(15), testing::Eq(50)));
}

}  // namespace
}  // namespace game
