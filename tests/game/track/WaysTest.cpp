/*
 * Runs along a generated track and checks that it stays whole through site changes, junctions,
 * teleports and checkpoints. Ways fills two sites with transitions that lead into each other and
 * with blocks of crates, and Begin starts a track on them. The tests then move the runner with
 * Run, or queue a transition by hand and let Build finish its jobs. LongRun adds a player who
 * steers by the look-ahead grid and stops when the track is too short, so that a stalled
 * generation shows up as a failure.
 */
#include "engine/physics/BoxCollider.h"
#include "game/runner/GameplayCanvas.h"
#include "game/track/blocks/BlockJunction.h"
#include "game/track/objects/LaneObject.h"
#include "game/track/ways/TransitionBlockSpawner.h"
#include "tests/game/track/RunScene.h"

namespace game {
namespace {

// Counts the way to the next checkpoint, as the screen does.
struct Meter final : GameplayCanvas {
    // In units; LongRun moves the target on by 500 at each checkpoint it reaches.
    int64_t ran = 0, target = 500;
    int spawned = 0;

    Meter() { Use(this); }
    int64_t FreeRunCheckpointDistance() const override { return target - ran; }
    void FreeRunCheckpointSpawned() override { spawned++; }
};

// Two sites that lead into each other, in every way there is.
class Ways : public RunScene {
protected:
    Ways() {
        // The distances and the crate's template have to be there before Begin, which already
        // builds the first blocks from them.
        for (SiteValue& values : configs->siteValues.sites) values.distance = 400;
        resources->laneObjectInfoAsset->OnRead();
        auto* crate = AddTemplate("Prefabs/LaneObjects/Obstacles/MiniScene/Shared/Obstacle_H1/01")->root->Add<LaneObject>();
        crate->node->SetLayer(GameConstants::layer_Obstacle);
        auto* box = crate->node->Add<BoxCollider>();
        // The box stands on the ground, from 0 to 1.5, and its width of 2.4 leaves 0.3 free on
        // either side of a lane of 3.
        box->SetCenter({0, 0.75f, 0});
        box->SetSize({2.4f, 1.5f, 2});
        crate->MyCollider = box;
        Begin(1);
    }
    void Begin(uint32_t seed) {
        // Restart replaces both sites, so their libraries have to be filled again each time, and
        // before BeginTrack chooses from them.
        Restart(seed);
        level->unlockedSitesFlag = SiteFlag::Any;
        for (SiteId site : {Town, Museum}) {
            SiteId other = site == Town ? Museum : Town;
            AddWay(site, BlockType::SiteEntrance, true, other);
            AddWay(site, BlockType::Junction_Left, false, site);
            AddWay(site, BlockType::Junction_Right, false, other);
            AddWay(site, BlockType::Junction_LeftAndRight, true, other);
            AddWay(site, BlockType::TeleportTransition, false, other);
            AddTransition(MakeDesign(3, BlockType::FreeRunCheckpoint, site));
            AddTransition(MakeDesign(8, BlockType::Stunt, site));
            // Each of the three leaves at least one lane free, so there is always a way past the
            // crates.
            AddCrates(site, {Lane::Left, Lane::Middle});
            AddCrates(site, {Lane::Middle});
            AddCrates(site, {Lane::Left, Lane::Right});
        }
        BeginTrack();
    }
    void AddWay(SiteId site, BlockType type, bool endOfRoad, SiteId target) {
        BlockTemplate design = MakeDesign(6, type, site);
        design.EndOfRoad = endOfRoad;
        design.TargetSite = target;
        AddTransition(design);
    }
    void AddCrates(SiteId site, std::initializer_list<Lane> lanes) {
        BlockTemplate design = MakeDesign(5, BlockType::Default, site);
        for (Lane lane : lanes)
            design.LaneObjects.push_back(
                {.ObjectType = LaneObjectType::Obstacle_H1, .UsesSharedAsset = true, .Lane = lane, .Position = {0, 0, 15}});
        AddLevelBlock(design);
    }
};

TEST_F(Ways, AreTheSameForTheSameSeed) {
    auto run = [this](uint32_t seed, int unitsInAFrame, float pause) {
        Begin(seed);
        std::vector<std::shared_ptr<PlacedBlock>> seen;
        std::string track;
        // 6000 is a multiple of 1, 3 and 5, so the runs compared cover the same way and differ
        // only in their frames.
        for (int way = 0, frame = 0; way < 6000; way += unitsInAFrame, frame++) {
            if (frame % 40 == 0) level->MyJobQueue.DisableTime = pause;
            Run(unitsInAFrame, unitsInAFrame);
            for (const auto& placed : level->ActiveBlocks) {
                // Holding the blocks in `seen` keeps them alive; otherwise a new block could get
                // the address of a released one and be taken for it.
                if (std::ranges::find(seen, placed) != seen.end()) continue;
                seen.push_back(placed);
                const BlockTemplate& design = placed->Template;
                track += fmt::format("{} {}{} at {} {}, {}\n", NameOf(design.Site), design.MyIndex,
                                     placed->Mirrored ? " mirrored" : "", placed->Position.x, placed->Position.z, placed->seed);
            }
        }
        return track.substr(0, track.size() * 9 / 10);  // the last blocks are those of the moment
    };
    std::string track = run(7, 1, 0);
    EXPECT_EQ(run(7, 5, 0), track);
    EXPECT_EQ(run(7, 3, 0.4f), track);
    EXPECT_NE(run(8, 1, 0), track);
}

TEST_F(Ways, GiveBackWhatAPlaceNeededOnceItLiesBehind) {
    int known = 0, left = 0;
    for (int way = 0; way < 4000; way += 10) {
        Run(10);
        for (SiteId site : {Town, Museum}) {
            // The cache is only looked at here. A crate may be known only while its site is the
            // current one or still has an active block.
            const bool isKnown = resources->GetLaneObjectCached(site, LaneObjectType::Obstacle_H1, true, 0) != nullptr;
            const bool isNeeded =
                site == level->CurrentSite() ||
                std::ranges::any_of(level->ActiveBlocks, [&](const auto& placed) { return placed->Template.Site == site; });
            ASSERT_TRUE(isNeeded || !isKnown) << way;
            known += isKnown, left += !isNeeded;
        }
    }
    // These two show that the assertion was put to the test: crates did get loaded, and a site did
    // go out of use.
    EXPECT_GT(known, 0);
    EXPECT_GT(left, 0);
}

// ---------------------------------------------------------------------------------------------------- what must not freeze a run

TEST_F(Ways, GoOnWhereBlocksCantBeMade) {
    // Far beyond the 1000 units run here, so that no regular change of site mixes with the
    // transition queued by hand.
    for (SiteValue& values : configs->siteValues.sites) values.distance = 10'000;
    for (BlockType type :
         {BlockType::SiteEntrance, BlockType::TeleportTransition, BlockType::Junction_Right, BlockType::Junction_LeftAndRight}) {
        SCOPED_TRACE(NameOf(type));
        Begin(1);
        // Without a prefab no block can be built. It is put back before the run, which must then
        // go on as if nothing had happened.
        auto prefab = std::exchange(level->BlockPrefab, nullptr);
        // Taken after Begin, as that replaces the sites and their libraries.
        auto& designs = Site(Town).TransitionBlocks->Blocks;
        TransitionBlockSpawner::QueueTransition(level->MyJobQueue, RandomStream::Sites,
                                                *std::ranges::find(designs, type, &BlockTemplate::BlockType), true);
        Build();
        level->BlockPrefab = prefab;
        EXPECT_GT(log.Count("can't be made"), 0);
        Run(1000);
        EXPECT_GT(level->LastActiveBlockPosZ(), 1100);
        EXPECT_TRUE(std::ranges::none_of(level->ActiveBlocks, &PlacedBlock::HasFailed));
    }
}

TEST_F(Ways, TurnWhenBlocksAreStillQueuedBehindTheTurn) {
    for (auto [type, junction] : {std::pair{BlockType::Junction_Left, GlobalType::Junction_Left},
                                  {BlockType::Junction_Right, GlobalType::Junction_Right}}) {
        SCOPED_TRACE(NameOf(type));
        Begin(1);
        auto& designs = Site(Town).TransitionBlocks->Blocks;
        TransitionBlockSpawner::QueueTransition(level->MyJobQueue, RandomStream::Sites,
                                                *std::ranges::find(designs, type, &BlockTemplate::BlockType), true);
        Build();
        auto corner =
            *std::ranges::find_if(level->ActiveBlocks, [](const auto& placed) { return placed->MyJunction != nullptr; });
        // Begin has put him at 0, so this many units bring him 3 into the corner block.
        Run(static_cast<int>(corner->Position.z) + 3);
        level->JunctionEntered(junction, corner, corner->Template.TargetSite);
        // Asked for right after the turn has begun, so that this block is queued while the track
        // still rotates.
        level->SpawnStuntBlock(Site(Town), 0, TrackDirection::Forward);
        RunFrames(60);
        EXPECT_FALSE(level->RotatingWithJunction);
        EXPECT_EQ(level->CurrentSite(), corner->Template.TargetSite);

        // The branch lies ahead now, whole and straight.
        float z = runner->Position().z;
        // Steps from block to block, each time 0.01 past the end of the last, so a gap in the
        // branch finds no block and fails. The block he stands on is exempt from the check of x.
        for (float end = level->LastActiveBlockPosZ(); z < end;) {
            const Block* block = level->GetBlockFromPositionZ(z, false);
            ASSERT_TRUE(block) << z;
            if (z > runner->Position().z) EXPECT_NEAR(block->node->Position().x, 0, 0.01f);
            z = block->MyBlockPromise->EndZ() + 0.01f;
        }
        EXPECT_GT(z, runner->Position().z + 150);
    }
}

TEST_F(Ways, BringANewTrackUnderALostRunner) {
    constexpr float Height = 20;
    Run(200);
    runner->SetPosition(runner->Position() + Vector3(0, Height, 0));
    // The ground has to rise with him, as the new track is laid at its height.
    LevelController::CurrentGroundY = Height;
    level->ChangeSite(Town, false, 0, nullptr, true);
    Build();
    // The old track would reach further ahead than the few blocks that replace it.
    EXPECT_LT(level->LastBlockPosZ(), runner->Position().z + 100) << "the old one is gone";
    Run(200);
    const Block* block = level->GetBlockFromPositionZ(runner->Position().z, false);
    ASSERT_TRUE(block);
    EXPECT_EQ(block->node->Position().y, Height);
}

// ---------------------------------------------------------------------------------------------------- a long run

// Knows the track from the look-ahead grid alone, and takes every second branch.
class LongRun : public Ways {
protected:
    static constexpr float Speed = 25, Seconds = 1 / 60.0f;

    void Step() {
        Vector3 place = runner->Position();
        Block* block = level->GetBlockFromPositionZ(place.z, false);
        ASSERT_TRUE(block) << place.z;
        // The turn comes first, so that a rotation begun here already holds him in this frame.
        if (block->MyBlockPromise->MyJunction && !level->RotatingWithJunction) Turn(*block);
        // He waits while the track ahead is too short, except before a junction he has yet to
        // enter, where he has to go on to reach the turn.
        bool hasTrack =
            level->LastActiveBlockPosZ() - place.z >= LevelBlocks::MinimumDistanceAvailable || level->WaitingToEnterJunction();
        if (hasTrack && !level->RotatingWithJunction) {
            place.x = LevelController::GetLaneXPos(ChooseLane(place));
            place.z += Speed * Seconds;
            runner->SetPosition(place);
            // The level takes whole units, and the rest is carried over. A frame makes 25 / 60 =
            // 0.417, so the third gives 1.25: one unit is passed on and 0.25 kept.
            unitsLeft += Speed * Seconds;
            int units = static_cast<int>(unitsLeft);
            unitsLeft -= static_cast<float>(units);
            meter.ran += units;
            level->PlayerMovedForward(units);
            heldFrames = 0;
        }
        // He may stand on the checkpoint up to 60 units early. Moving the target on also keeps the
        // same block from counting again in the next frame.
        if (block->Design().BlockType == BlockType::FreeRunCheckpoint && meter.ran + 60 >= meter.target) {
            meter.target += 500;
            level->CheckpointCollected();
            reached++;
        }
        // It is 1 in a frame where he moved, so this fails at the 29th frame in a row that holds
        // him, after about half a second.
        ASSERT_LT(++heldFrames, 30) << "at " << place.z;
        RunFrames(1, Seconds);
    }
    void Turn(Block& block) {
        // Each junction is decided once, 3 units into its block, and one he passed by isn't asked
        // again.
        if (lastJunction == &block || runner->Position().z < block.node->Position().z + 3) return;
        lastJunction = &block;
        const BlockTemplate& design = block.Design();
        // The end of a road must be taken and doesn't count. Of the others he passes the first,
        // takes the second, and so on.
        if (!design.EndOfRoad && junctions++ % 2 == 0) return;
        bool right = block.MyBlockPromise->MyJunction->Find(TrackDirection::Right);
        level->JunctionEntered(right ? GlobalType::Junction_Right : GlobalType::Junction_Left, block.MyBlockPromise,
                               design.TargetSite);
    }
    // He stays where he is as long as that is free.
    Lane ChooseLane(const Vector3& place) {
        // The free length ahead in a column, or 0 where its slice is blocked or missing. Row 1 is
        // the one at 0.8, in the middle of the lowest layer.
        auto freeFor = [&](int col) {
            const PathSlice* slice = grid->Cell(1, col).SliceAt(place.z);
            return slice && slice->MyFieldType == SliceFieldType::Good ? slice->EndZ() - place.z : 0;
        };
        int own = grid->GetRowColFromWorldPos(place).col, best = own;
        // He changes lanes only with less than 12 units free, and then to the longest one; on a
        // tie he stays.
        for (int col = 0; col < 3; col++)
            if (freeFor(own) < 12 && freeFor(col) > freeFor(best)) best = col;
        // Counts frames where no lane has even 3 units free, though the grid reaches at least 10
        // further.
        if (freeFor(best) < 3 && place.z + 10 < grid->LimitFarZ) blindFrames++;
        return static_cast<Lane>(best - 1);
    }
    int CountHits() const {
        Vector3 place = runner->Position();
        std::array<Hit, 4> hits;
        // A cast over no distance finds what overlaps him where he stands.
        return Physics::BoxCast(place + Vector3(0, 0.8f, 0), Vector3(0.3f), Forward, 0, GameConstants::LayerMask_Obstacle, hits);
    }

    Meter meter;
    float unitsLeft = 0;
    int heldFrames = 0, blindFrames = 0, junctions = 0, reached = 0;
    Ref<Block> lastJunction;
};

TEST_F(LongRun, AlwaysFindsAWayAndLeavesNothingBehind) {
    for (int seed = 1; seed <= 10; seed++) {
        SCOPED_TRACE(seed);
        Begin(seed);
        meter.ran = 0, meter.target = 500;
        blindFrames = junctions = 0;
        // An ASSERT inside Step leaves only Step, so the loop and the test have to ask for the
        // failure themselves.
        while (meter.ran < 4000 && !HasFatalFailure()) {
            Step();
            ASSERT_EQ(CountHits(), 0) << "at " << meter.ran;
            ASSERT_LT(level->ActiveBlocks.size(), 40);
            // More nodes than active blocks would mean that some were left behind.
            ASSERT_LE(level->Level->ChildCount(), level->ActiveBlocks.size());
        }
        if (HasFatalFailure()) return;
        EXPECT_LE(blindFrames, 15 * (junctions + 1));
    }
    EXPECT_GT(reached, 10);
    // Both counts run on over the ten seeds, and each run may end with one checkpoint spawned but
    // not yet reached.
    EXPECT_LE(meter.spawned - reached, 10);
}

}  // namespace
}  // namespace game
