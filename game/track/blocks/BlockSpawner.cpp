/*
 * Turns a design into a PlacedBlock and queues the jobs that build it. Seed, mirroring, position
 * and junction are settled at once, so the caller can go on with the length of the block while its
 * scene objects are still to come. The jobs share the PlacedBlock and hand results on through it,
 * which makes their order matter.
 */
#include "game/track/blocks/BlockSpawner.h"

#include "engine/core/Log.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/track/LevelController.h"
#include "game/track/blocks/BlockFinishJob.h"
#include "game/track/blocks/BlockInstantiateJob.h"
#include "game/track/blocks/BlockJunction.h"
#include "game/track/blocks/BlockLevelTriggersJob.h"
#include "game/track/blocks/BlockPiecesBuildJob.h"
#include "game/track/blocks/BlockPropsSpawnJob.h"
#include "game/track/blocks/PlacedBlock.h"
#include "game/track/objects/LaneObjectPrefabSpawnJob.h"
#include "game/track/objects/LaneObjectSpawnJob.h"
#include "game/track/sites/SiteTemplate.h"

namespace game {

namespace {

// Every second block of a design is mirrored, if it may be.
bool MirrorNext(BlockTemplate& design) {
    if (!design.CanMirror() || Configs().HasFlag(GeneralFlag::DisableMirroredBlocks)) return false;
    // The design remembers the last turn: starting from false, its blocks come out mirrored,
    // plain, mirrored. The answer is copied to the PlacedBlock, because the next order flips the
    // flag again.
    design.Mirrored = !design.Mirrored;
    return design.Mirrored;
}

// Gives null for a design without branches. For a block at z 100 and a site offset of x 5 and z
// 20, the branches start at z 120, with x 5 on the right and -5 on the left.
std::shared_ptr<BlockJunction> MakeJunction(const PlacedBlock& placed) {
    std::vector<TrackDirection> branches = placed.Template.GetBranches();
    if (branches.empty()) return nullptr;
    auto junction = std::make_shared<BlockJunction>(branches);
    Vector3 offset = SiteTemplate::Of(placed.Template.Site)->BlockOffsetAfterJunction;
    for (TrackDirection branch : branches) junction->SetRoute(branch, offset.x, placed.Position.z + offset.z);
    return junction;
}

}  // namespace

std::shared_ptr<PlacedBlock> BlockSpawner::QueueDesign(const BlockOrder& order, BlockTemplate& design) {
    LevelController& level = *LevelController::instance;
    auto placed = std::make_shared<PlacedBlock>(design, level.BlockGenSpeedIncrease);
    // One draw from the order's stream covers the whole block, so its building jobs leave that
    // stream alone when they use the Building stream.
    placed->seed = LevelRandom::DrawSeed(order.stream);
    placed->Mirrored = MirrorNext(design);
    placed->criticalOrder = order.criticalOrder;
    placed->MyJunctionRoot = order.junction;
    // This must come before MakeJunction, which reads the position.
    placed->Place(level, order.direction);
    // A block with branches of its own becomes their root; one without keeps the junction passed
    // in with the order.
    if (auto junction = MakeJunction(*placed)) placed->MyJunction = placed->MyJunctionRoot = junction;
    // By the time BlockInstantiateJob runs, the block must be in ActiveBlocks, or the job takes it
    // as given up.
    QueueJobs(order, placed);
    level.NewBlockQueued(placed, order.direction);
    return placed;
}

std::shared_ptr<PlacedBlock> BlockSpawner::QueueBlock(const BlockOrder& order, SiteTemplate& site, int startingBlockIndex) {
    BlockTemplate* design = site.GetStartingBlock(startingBlockIndex);
    return design ? QueueDesign(order, *design) : nullptr;
}

void BlockSpawner::QueueJobs(const BlockOrder& order, const std::shared_ptr<PlacedBlock>& placed) {
    // A block with a junction counts as alternative even straight ahead. Its objects therefore
    // start with Init(false) until SetAsDefaultRoute is called.
    bool isAlternative = order.direction != TrackDirection::Forward || placed->MyJunction;
    std::shared_ptr<FrameJob> jobs[] = {
        std::make_shared<BlockInstantiateJob>(placed, isAlternative),
        std::make_shared<BlockPiecesBuildJob>(placed),
        std::make_shared<BlockPropsSpawnJob>(placed),
        std::make_shared<LaneObjectPrefabSpawnJob>(placed),
        std::make_shared<BlockLevelTriggersJob>(placed),
        std::make_shared<LaneObjectSpawnJob>(placed),
        std::make_shared<BlockFinishJob>(placed),
    };
    for (const auto& job : jobs) order.queue.AddJob(job->SetRandomIndex(RandomStream::Building), order.insert);
    Log::Info("LoadRandomBlock");
}

}  // namespace game
