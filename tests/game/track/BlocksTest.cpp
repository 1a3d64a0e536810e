/*
 * Plays a track unit by unit and checks, after each one, that the blocks on the way join without a
 * gap and come and go within fixed distances of the runner. Further tests cover the cap on block
 * difficulty and the emptying of the bonus level. The level and the runner come from RunScene.
 */
#include "tests/game/track/RunScene.h"

namespace game {
namespace {

class Blocks : public RunScene {
protected:
    // The track as the runner finds it, one block behind the other: "start5 5 8m", a length in steps each, "m" when mirrored.
    std::vector<const PlacedBlock*> OnWay() const {
        std::vector<const PlacedBlock*> way;
        for (const auto& placed : level->ActiveBlocks)
            if (placed->IsOnWay()) way.push_back(placed.get());
        return way;
    }
};

TEST_F(Blocks, ComeAndGoAsTheRunnerGoesOn) {
    BeginTrack();
    for (int unit = 0; unit < 3000; unit++) {
        Run(1);
        std::vector<const PlacedBlock*> way = OnWay();
        for (size_t i = 1; i < way.size(); i++) ASSERT_EQ(way[i]->Position.z, way[i - 1]->EndZ());
        float z = runner->Position().z;
        // With the runner at z 400, the last active block must lie at 530 or beyond, the way may
        // reach 610 at most, and its first block may not end before 300.
        ASSERT_GE(level->LastActiveBlockPosZ() - z, 130);
        ASSERT_LE(way.back()->EndZ() - z, 210);
        ASSERT_GE(way.front()->EndZ() - z, -100);
        ASSERT_EQ(level->Level->ChildCount(), level->ActiveBlocks.size());
    }
}

TEST_F(Blocks, BecomeHarderStepByStep) {
    using enum BlockDifficultyLevel;
    EXPECT_EQ(LevelController::CurrentMaxBlockDifficulty(), None);
    LevelController::SetCurrentMaxBlockDifficulty(Hard);
    // A cap below the current one changes nothing, so Hard stays.
    LevelController::SetCurrentMaxBlockDifficulty(None);
    EXPECT_EQ(LevelController::CurrentMaxBlockDifficulty(), Hard);
    for (int step = 0; step < 3; step++) LevelController::TryIncreaseCurrentMaxBlockDifficultyByOneStep();
    EXPECT_EQ(LevelController::CurrentMaxBlockDifficulty(), VeryHard);
}

TEST_F(Blocks, OfTheBonusLevelGoTogether) {
    level->BonusLevel = Node::Make("Bonus", level->node);
    Block& block = MakeBlock(Design(2));
    block.node->SetParent(level->BonusLevel.Get());
    // Moved off the origin first, or the last check could not tell that clearing puts it back.
    level->BonusLevel->SetPosition({5, 0, 0});
    level->ClearBonusLevel();
    RunFrames();
    EXPECT_EQ(level->BonusLevel->ChildCount(), 0);
    EXPECT_FALSE(level->BonusLevel->IsActive());
    EXPECT_EQ(level->BonusLevel->Position(), Vector3(0));
}

}  // namespace
}  // namespace game
