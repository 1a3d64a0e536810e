/*
 * Checks the arithmetic of lanes and layers, and then how a site sorts its blocks and chooses
 * among them. The Sites fixture empties the town's library, so a test knows each block by the
 * number it gave it. Every added block rebuilds the site's index lists, and the choices by speed,
 * mission or target site are then made from these. Choices that involve chance are repeated and
 * gathered in sets, so that the tests don't depend on their order.
 */
#include "game/foundation/CoreHooks.h"
#include "game/track/ways/TransitionBlockSpawner.h"
#include "tests/game/track/RunScene.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

constexpr uint8_t Stream = RandomStream::Start;

// ---------------------------------------------------------------------------------------------------- lanes and layers

TEST_F(RunScene, KnowsWhereLanesAndLayersAre) {
    using enum Lane;
    // The width is in lanes of 3 units, and an object of several lanes is centred over them: Left
    // over two lanes lies between -3 and 0, at -1.5. A width of 0 counts as one lane, and a lane
    // that doesn't exist gives the middle.
    struct {
        Lane lane;
        int width;
        float x;
    } lanes[] = {{Left, 1, -3},     {Middle, 0, 0}, {Right, 1, 3},  {Left, 2, -1.5f},
                 {Middle, 2, 1.5f}, {Right, 3, 0},  {Lane(5), 1, 0}};
    for (auto& [lane, width, x] : lanes) EXPECT_EQ(LevelController::GetLaneXPos(lane, width), x);
    // The border lies half a lane from the middle, and 1.5 itself still belongs to the middle
    // lane.
    std::pair<float, Lane> places[] = {{-1.6f, Left}, {-1.5f, Middle}, {1.5f, Middle}, {1.6f, Right}};
    for (auto& [x, lane] : places) EXPECT_EQ(LevelController::GetClosestLane(x), lane) << x;

    LevelController::CurrentGroundY = 10;
    // Heights count from the ground at 10, and a layer begins half a layer height early: 10 + 1.5
    // / 2 = 10.75 parts Bottom from Middle. Heights below the ground or above the top layer are
    // clamped.
    std::pair<float, HeightLayer> heights[] = {
        {0, HeightLayer::Bottom}, {10.7f, HeightLayer::Bottom}, {10.8f, HeightLayer::Middle}, {99, HeightLayer::Top}};
    for (auto& [y, layer] : heights) EXPECT_EQ(LevelController::GetLayer(y), layer) << y;
    EXPECT_EQ(LevelController::GetLayerYPos(HeightLayer::Middle), 11.5f);
    EXPECT_EQ(LevelController::GetLayerYPos(HeightLayer::LevelBelow), -12);  // has a height of its own
    EXPECT_EQ(LevelController::GetObjectYPos(HeightLayer::Collectable_H5), 9);

    // The server's configuration leaves them out.
    GeneralConfigsAsset& configs = *ResLoad::instance->GeneralConfigs;
    // With both sizes at 0 there must still be a usable lane width and layer.
    configs.LaneWidth = configs.LayerHeight = 0;
    EXPECT_EQ(LevelController::GetLayer(10), HeightLayer::Bottom);
    EXPECT_GT(LevelController::LaneWidth(), 0);
}

// ---------------------------------------------------------------------------------------------------- what a site has

class Sites : public RunScene {
protected:
    // The hook hands out the mission only while a test has set one. The lists are rebuilt after
    // clearing, or they would still hold indexes of the blocks that MakeSite put in.
    Sites() {
        CoreHooks::Get().currentMission = [this] { return mission ? &*mission : nullptr; };
        town.LevelBlockInfo->Blocks.clear();
        town.BuildIndexLists();
    }
    // The change is applied before the block is sorted into a library, as it may alter what the
    // block counts as. Ordinary and starting blocks go to the level library, the others to the
    // transitions.
    void Add(BlockType type, int number, std::function<void(BlockTemplate&)> change = {}) {
        BlockTemplate design = MakeDesign(5, type, Town);
        design.BlockIdentifier = static_cast<BlockId>(number);
        if (change) change(design);
        bool isLevel = design.IsOrdinary() || type == BlockType::StartingBlock;
        isLevel ? AddLevelBlock(design) : AddTransition(design);
    }
    // -1 stands for no block, so the numbers given to Add must not be negative.
    int Next(int speed = 1) {
        BlockTemplate* next = town.GetNextBlock(Stream, speed);
        return next ? static_cast<int>(next->BlockIdentifier) : -1;
    }
    // A new Mission also drops the flags of the one before. The state is set back to Yes because
    // an earlier mission may have left it at StoppedUsing.
    void PlayMission(std::initializer_list<int> blocks) {
        mission.emplace();
        for (int number : blocks) mission->PredefinedBlocks.push_back(BlockId(number));
        Main::instance->RuntimeStatisticsValues->PlayMode = RunKind::mission;
        town.predefinedBlocksUsed = PredefinedBlocksState::Yes;
    }

    SiteTemplate& town = Site(Town);
    std::optional<Mission> mission;
};

TEST_F(Sites, SortTheirBlocks) {
    const std::string before = log.Text();
    Add(BlockType::SiteEntrance, 1, [](auto& design) { design.TargetSite = Museum; });
    Add(BlockType::Junction_Left, 2, [](auto& design) { design.EndOfRoad = true; });  // which it never is
    Add(BlockType::HighLaneEntrance, 3, [](auto& design) { design.EndOfRoad = true, design.TargetSite = Museum; });
    Add(BlockType::TeleportTransition, 4, [](auto& design) { design.TargetSite = Museum; });
    Add(BlockType::FreeRunCheckpoint, 5);
    Add(BlockType::Stunt, 6);
    Add(BlockType::Stunt, 7, [](auto& design) { design.objectFlags = BlockObjectFlag::StuntLanesOnly; });
    Add(BlockType::Junction_Right, 8, [](auto& design) { design.UsedInGame = false; });
    Add(BlockType::EndingBlock, 9);
    // The lists hold positions in the transition library, one less than the numbers here as the
    // blocks were added in order. Block 8 is in none of the lists, since it isn't used in the
    // game.
    EXPECT_THAT(town.ForcedSiteChangeIndexes, ElementsAre(0, 2));
    EXPECT_THAT(town.OptionalSiteChangeIndexes, ElementsAre(1, 3));
    EXPECT_THAT(town.TransitionsToSitesForced, ElementsAre(Museum));
    EXPECT_THAT(town.AllTransitionBlockIndexes, ElementsAre(0, 1, 2, 3));
    EXPECT_THAT(town.TransitionsToSites, ElementsAre(Museum));
    // MyIndex and this list write a transition at position p as -(p + 1), which keeps position 0
    // apart from the first level block: 8 becomes -9, and 3 becomes -4 below.
    EXPECT_THAT(town.EndingBlockIndexes, ElementsAre(-9));
    EXPECT_THAT(town.StuntBlockIndexes, ElementsAre(5));
    EXPECT_EQ(town.StuntLanesOnly, 6);
    EXPECT_EQ(town.CheckpointBlockIndex, 4);
    EXPECT_EQ(town.FindBlock(BlockId(4))->MyIndex, -4);
    EXPECT_FALSE(town.FindBlock(BlockId(5))->TransitionBlock);
    EXPECT_EQ(log.Text(), before);
}

TEST_F(Sites, LeaveOutDamagedBlocks) {
    // Each of the three has a list or length that doesn't fit the others, such as four terrain
    // indexes for five steps.
    Add(BlockType::Default, 1, [](auto& design) { design.BlockLength = 0; });
    Add(BlockType::Default, 2, [](auto& design) { design.TerrainAssetIndexes.pop_back(); });
    Add(BlockType::Default, 3, [](auto& design) { design.LanePieces.resize(5); });
    EXPECT_EQ(Next(), -1);
    // At least, because each Add sorts the whole library again and may report the same block once
    // more.
    EXPECT_GE(log.Count("is left out"), 3);
    Add(BlockType::Default, 4);
    EXPECT_EQ(Next(), 4);
}

TEST_F(Sites, ChooseBlocksForTheSpeed) {
    EXPECT_EQ(town.GetStartingBlock(0), nullptr);
    Add(BlockType::StartingBlock, 9);
    EXPECT_EQ(town.GetStartingBlock(1)->BlockIdentifier, BlockId(9));
    Add(BlockType::Default, 1, [](auto& design) { design.MaxSpeed = 2; });
    Add(BlockType::Corridor, 2, [](auto& design) { design.MinSpeed = 2; });
    Add(BlockType::Plug, 3, [](auto& design) { design.MinSpeed = 4, design.objectFlags = BlockObjectFlag::ContainsMoving; });
    std::map<int, std::set<int>> chosen;
    for (int speed = 1; speed <= 4; speed++)
        for (int i = 0; i < 40; i++) chosen[speed].insert(Next(speed));
    EXPECT_THAT(chosen[1], ElementsAre(1));
    EXPECT_THAT(chosen[2], ElementsAre(1, 2));
    EXPECT_THAT(chosen[3], ElementsAre(2));
    EXPECT_THAT(chosen[4], ElementsAre(2, 3));

    town.PrepareAvailableBlocks(Stream, true, true);
    // The starting block isn't counted, so 3 blocks make 6 entries. With false the block with
    // moving objects drops out, which leaves 2 * 2 = 4.
    EXPECT_EQ(town.GetAvailableBlockCount(), 6);  // each twice
    town.PrepareAvailableBlocks(Stream, false, true);
    EXPECT_EQ(town.GetAvailableBlockCount(), 4);
    configs->siteValues.maxBlocksInAvailableList = 3;
    town.PrepareAvailableBlocks(Stream, true, true);
    EXPECT_EQ(town.GetAvailableBlockCount(), 3);
}

TEST_F(Sites, FollowTheOrderOfTheMission) {
    for (int number : {1, 2, 3}) Add(BlockType::Default, number);
    Add(BlockType::Junction_Left, 7);
    // 7 is a transition and is found all the same, while 99 doesn't exist and is passed over. The
    // order is thus 3, 7, 3 and then 3, 7 again.
    PlayMission({3, 7, 99, 3});
    for (int expected : {3, 7, 3, 3, 7}) EXPECT_EQ(Next(), expected);  // from the beginning again
    mission->Flags = MissionFlag::DontLoopPredefinedBlocks;
    // The place in the list is kept: after 7 and the missing 99 comes the last 3. The next call
    // finds the list used up and falls back to an ordinary choice.
    EXPECT_EQ(Next(), 3);
    EXPECT_NE(Next(), -1);
    EXPECT_EQ(town.predefinedBlocksUsed, PredefinedBlocksState::StoppedUsing);

    PlayMission({99});  // none of them is there
    town.ClearAvailableBlocks();
    EXPECT_NE(Next(), -1);
}

TEST_F(Sites, LeadToWhereTheRunnerMayGo) {
    Add(BlockType::Junction_LeftAndRight, 1, [](auto& design) { design.TargetSite = Town, design.TargetSite2 = Museum; });
    Add(BlockType::SiteEntrance, 2, [](auto& design) { design.TargetSite = Museum; });
    Add(BlockType::SiteEntrance, 3, [](auto& design) { design.TargetSite = SiteId::Mountains_Canyon; });  // there is no such site
    Add(BlockType::SiteEntrance, 4);                                                                      // stays where it is
    auto pick = [&](int mask) {
        std::set<int> picked;
        for (int i = 0; i < 20; i++)
            if (auto* way = town.PickTransitionBlock(Stream, town.ForcedSiteChangeIndexes, SiteFlag(mask)))
                picked.insert(static_cast<int>(way->BlockIdentifier));
        return picked;
    };
    // A mask of 0 restricts nothing, yet 3 is left out for want of its site. With a mask, all
    // targets of a way must be allowed: junction 1 also leads to the town, so only 2 remains for
    // the museum.
    EXPECT_THAT(pick(0), ElementsAre(1, 2, 4));
    EXPECT_THAT(pick(1 << static_cast<int>(Museum)), ElementsAre(2));
    EXPECT_THAT(pick(1 << static_cast<int>(Town)), IsEmpty());

    // The first number is a share of the total weight of 400: 0.7 gives 280, within the town's
    // 300, and 0.8 gives 320, in the museum's part. 1 must still hit the last site.
    town.WeightPickByRandom->WeightAccumulated = 300;
    Site(Museum).WeightPickByRandom->WeightAccumulated = 100;
    std::vector<SiteId> both{Town, Museum};
    EXPECT_EQ(TransitionBlockSpawner::PickSite(0.7f, both, SiteFlag::Any), &town);
    EXPECT_EQ(TransitionBlockSpawner::PickSite(0.8f, both, SiteFlag::Any), &Site(Museum));
    EXPECT_EQ(TransitionBlockSpawner::PickSite(1, both, SiteFlag::Any), &Site(Museum));
    EXPECT_EQ(TransitionBlockSpawner::PickSite(0, both, SiteFlag::None), nullptr);
}

}  // namespace
}  // namespace game
