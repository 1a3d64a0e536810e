/*
 * Takes the runner from one site to another by a ramp and by a wormhole, and ends a level with a
 * block made for that. The fixture throws away the endless street of its base and begins a track
 * of the town. Lead then has a transition block built behind it and puts a trigger on that, and
 * RunTo brings him across. In the end he must stand on the ground of the museum and, after the
 * ramp or the wormhole, have full control again.
 */
#include "game/config/enums/BlockId.h"
#include "game/runner/LevelEnd.h"
#include "game/track/objects/LaneObject.h"
#include "game/track/objects/LevelTrigger.h"
#include "game/track/ways/TransitionBlockSpawner.h"
#include "tests/game/runner/RunnerScene.h"

namespace game {
namespace {

// Ways from the town to the museum, which lies 8 layers higher.
class Passages : public RunnerScene {
protected:
    Passages() {
        Site(Museum).startingHeight = 8;
        // The base has already built its street. It has to go before BeginTrack, or the track
        // would not begin with a block of the town. AddObstacle puts things on that street, so it
        // is of no use here.
        street->MyBlockPromise->DestroyBlock();
        level->ActiveBlocks.clear();
        BeginTrack();
    }
    // One comes next; in its third step he touches the trigger.
    void Lead(BlockType type, bool endOfRoad, GlobalType trigger) {
        BlockTemplate design = MakeDesign(6, type, Town);
        design.TargetSite = Museum;
        design.EndOfRoad = endOfRoad;
        TransitionBlockSpawner::QueueTransition(level->MyJobQueue, RandomStream::Sites, AddTransition(design), true);
        Build();
        // Has to come after Build, since the queued block is among the active ones only then, and
        // the result is dereferenced at once.
        way = *std::ranges::find_if(level->ActiveBlocks, [](const auto& placed) { return placed->Template.TransitionBlock; });
        Node* node = Node::Make("Trigger", way->Block->LaneObjectsHolder.Get());
        node->SetLocalPosition({0, 0, 12});
        node->SetLayer(GameConstants::layer_Trigger);
        // It reaches 4.5 to either side, and the outer lanes lie at 2, so he touches it in
        // whichever lane he runs.
        node->Add<BoxCollider>()->SetSize({9, 6, 0.5f});
        node->Add<LaneObject>()->MyBlock = way->Block;
        auto* made = node->Add<LevelTrigger>();
        made->GlobalType = trigger;
        made->CustomValue = 4;
    }
    void RunTo(float z) {
        // Gives up after 3000 frames without a word, so what follows a call has to check where he
        // is.
        for (int frame = 0; frame < 3000 && Place().z < z; frame++) RunFrames();
    }

    std::shared_ptr<PlacedBlock> way;
};

TEST_F(Passages, ARampCarriesHimToAnotherHeight) {
    Lead(BlockType::HighLaneEntrance, true, GlobalType::Lane_Up);
    // The climb begins at the trigger and takes 24 units: after 6 he is a quarter up, after 18
    // three quarters. The Up between the two may not add to his height.
    const float foot = way->Position.z + 12, height = way->Template.GetHeightChange();
    RunTo(foot + 6);
    EXPECT_NEAR(Place().y, height / 4, 0.3f);
    Press(Key::Up);  // in vain
    RunTo(foot + 18);
    EXPECT_NEAR(Place().y, height * 3 / 4, 0.3f);
    EXPECT_TRUE(controller->IsLaneHeightChangeOngoing());
    RunTo(foot + 60);
    EXPECT_FLOAT_EQ(Place().y, height);
    EXPECT_FLOAT_EQ(LevelController::CurrentGroundY, height);
    EXPECT_EQ(level->CurrentSite(), Museum);
    EXPECT_EQ(level->currentBlock->Design().Site, Museum);
    EXPECT_FALSE(controller->IsLaneHeightChangeOngoing());
    EXPECT_EQ(mode->ControlState, ControlStateFlags::FullControl);
    EXPECT_EQ(mode->CollidedOnThisFrame, 0);
}

TEST_F(Passages, AWormholeTakesHimToTheBeginningOfAnotherPlace) {
    Lead(BlockType::TeleportTransition, false, GlobalType::Trigger_SiteChangeTeleport);
    // Waits first until the journey begins and then until it is over. A single wait for the end
    // would be done at once, because nothing goes on yet.
    for (bool isOnHisWay : {true, false})
        for (int frame = 0; frame < 3000 && controller->IsLaneHeightChangeOngoing() != isOnHisWay; frame++) RunFrames();
    EXPECT_LT(Place().z, 1);
    EXPECT_FLOAT_EQ(Place().y, Site(Museum).GroundY());
    EXPECT_EQ(mode->ControlState, ControlStateFlags::FullControl);
    for (const auto& placed : level->ActiveBlocks) EXPECT_EQ(placed->Template.Site, Museum);
    // The new place must also go on being built in front of him, not just begin.
    RunTo(300);
    EXPECT_GE(Place().z, 300);
}

TEST_F(Passages, ALevelMayEndWithABlockOfItsOwn) {
    BlockTemplate design = MakeDesign(10, BlockType::EndingBlock, Museum);
    design.BlockIdentifier = BlockId::STREET_001_A_Cor;
    AddLevelBlock(design);
    EXPECT_FALSE(LevelEnd::LevelEndSequence(*controller, BlockId::STREET_002_A_Plu).IsRunning()) << "nobody knows it";
    const RoutineHandle way = LevelEnd::LevelEndSequence(*controller, design.BlockIdentifier);
    // The sequence needs frames to get on, so it is run until its handle says that it is done.
    for (int frame = 0; frame < 3000 && way.IsRunning(); frame++) RunFrames();
    EXPECT_FALSE(way.IsRunning());
    ASSERT_EQ(level->ActiveBlocks.size(), 2) << "the place begins, and ends";
    EXPECT_EQ(level->ActiveBlocks[1]->Template.BlockIdentifier, design.BlockIdentifier);
    // He is left 48 units into the ending block, eight steps of 6.
    EXPECT_NEAR(Place().z, level->ActiveBlocks[1]->Position.z + 48, 1);
    EXPECT_FLOAT_EQ(Place().y, Site(Museum).GroundY());
}

}  // namespace
}  // namespace game
