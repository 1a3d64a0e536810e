/*
 * Runs the list of placed blocks from queueing to removal and keeps the runner on them. A forward
 * block that comes in through NewBlockQueued can pull in an energy checkpoint or a stunt block,
 * and these are announced the same way in turn, so the spawning methods must guard against setting
 * each other off without end. PlayerMovedForward drives the removal of old blocks and the check
 * for a lost runner, while CheckCurrentBlockChanged follows him from block to block.
 */
#include "game/track/level/LevelBlocks.h"

#include "engine/scene/World.h"
#include "game/app/Main.h"
#include "game/app/services/AnalyticsService.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"
#include "game/foundation/jobs/DelegateJob.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/runner/GameplayCanvas.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/modes/MovementController.h"
#include "game/track/LevelController.h"
#include "game/track/blocks/Block.h"
#include "game/track/blocks/BlockSequencer.h"
#include "game/track/blocks/PlacedBlock.h"
#include "game/track/blocks/RemoveOldBlocksJob.h"
#include "game/track/sites/SiteTemplate.h"

namespace game {

namespace {

constexpr int RemovalInterval = 21;            // units
constexpr float MostDistanceBesideTrack = 20;  // units that the runner may get lost for
constexpr float MostHeightAboveTrack = 10;     // at which he still runs on it
// Minus infinity swallows what is added to it, so while a restart is pending the distance can't
// pass MostDistanceBesideTrack and no second restart begins.
constexpr float NotLost = 0, BroughtBack = -std::numeric_limits<float>::infinity();

float RunnerZ() {
    return GameConstants::PlayerTransform->Position().z;
}

RunSession& Run() {
    return *Main::instance->RuntimeStatisticsValues;
}

bool IsPlayed(MissionType type) {
    return Run().PlayMode == RunKind::mission && Run().MissionType == type;
}

}  // namespace

LevelBlocks::LevelBlocks() : removeOldBlocksJob(std::make_shared<RemoveOldBlocksJob>(false)) {}

LevelController& LevelBlocks::Controller() {
    // Valid only while the object is the base part of a LevelController; on a LevelBlocks of its
    // own, using the result would be undefined.
    return static_cast<LevelController&>(*this);
}

// ---------------------------------------------------------------------------------------------------- the list

Block* LevelBlocks::GetBlockFromPositionZ(float z, bool alternativeRoutes) const {
    for (const auto& placed : ActiveBlocks) {
        // A block covers the way from Position.z up to but not including EndZ, so at a seam the
        // later block is found.
        if (!placed->Block || !placed->Block->node->IsActiveInTree() || z < placed->Position.z || z >= placed->EndZ()) continue;
        if (alternativeRoutes ? placed->Block->AlternativeRoute : placed->IsOnWay()) return placed->Block.Get();
    }
    return nullptr;
}

bool LevelBlocks::AllBlocksActivated() const {
    return std::ranges::all_of(ActiveBlocks, &PlacedBlock::IsSettled);
}

float LevelBlocks::LastBlockPosZ() const {
    // Searched from the back, since blocks of a branch not taken may follow the last one on the
    // way. Zero stands for none.
    auto last = std::find_if(ActiveBlocks.rbegin(), ActiveBlocks.rend(), [](const auto& placed) { return placed->IsOnWay(); });
    return last == ActiveBlocks.rend() ? 0 : (*last)->EndZ();
}

float LevelBlocks::LastActiveBlockPosZ() const {
    auto last = std::find_if(ActiveBlocks.rbegin(), ActiveBlocks.rend(),
                             [](const auto& placed) { return placed->IsActivated() && placed->IsOnWay(); });
    return last == ActiveBlocks.rend() ? 0 : (*last)->EndZ();
}

// ---------------------------------------------------------------------------------------------------- queueing

void LevelBlocks::NewBlockQueued(const std::shared_ptr<PlacedBlock>& placed, TrackDirection direction) {
    ActiveBlocks.push_back(placed);
    lastBlockPromise = placed;
    // Blocks of side branches are listed, but change neither the site nor the counters below and
    // pull in no further blocks.
    if (direction != TrackDirection::Forward) return;
    const BlockTemplate& design = placed->Template;
    if (design.BlockType == BlockType::SiteEntrance)
        if (SiteTemplate* target = SiteTemplate::Of(design.TargetSite)) Controller().ChangeCurrentSiteTemplate(*target);
    Controller().speedUpDistanceCounter += static_cast<int>(design.Length());
    if (!design.TransitionBlock && !placed->criticalOrder) AddEnergyCheckpoint(*placed);
    if (SiteTemplate::Of(design.Site)->predefinedBlocksUsed != PredefinedBlocksState::Yes) AddStunt(*placed);
}

void LevelBlocks::AddEnergyCheckpoint(PlacedBlock& placed) {
    SiteTemplate& site = *SiteTemplate::Of(placed.Template.Site);
    if (checkpointSpawned || site.CheckpointBlockIndex < 0 || Run().PlayMode == RunKind::mission) return;
    // Waits until the queued track reaches far enough. With a distance of 300 and the runner at
    // 50.7, counted as 50, a block ending at 340 is too near and one ending at 360 brings the
    // checkpoint.
    if (static_cast<float>(GameplayCanvas::Get().FreeRunCheckpointDistance()) > placed.EndZ() - PlaceOnTrack()) return;
    placed.extraDistanceAdded += SpawnEnergyCheckpoint(site)->GetLength();
    GameplayCanvas::Get().FreeRunCheckpointSpawned();
}

float LevelBlocks::PlaceOnTrack() {
    return Controller().CurrentGameMode == GameMode::SuperHero ? 0 : std::floor(RunnerZ());
}

std::shared_ptr<PlacedBlock> LevelBlocks::SpawnEnergyCheckpoint(SiteTemplate& site) {
    checkpointSpawned = true;  // it is announced as a new block too
    BlockTemplate& design = site.TransitionBlocks->Blocks.at(site.CheckpointBlockIndex);
    auto placed = BlockSpawner::QueueDesign({.queue = MyJobQueue, .stream = RandomStream::Start}, design);
    TakeFromDistanceCounter(design.Length());
    Controller().TakeFromSiteDistance(design.Length());
    return placed;
}

void LevelBlocks::CheckEnergyCheckpointMissed() {
    SiteTemplate& site = *Controller().CurrentSiteTemplate;
    if (!checkpointSpawned || site.CheckpointBlockIndex < 0) return;
    // A checkpoint on a branch not taken, or one already passed, doesn't count, so another is
    // queued in its place.
    bool isAhead = std::ranges::any_of(ActiveBlocks, [runner = PlaceOnTrack()](const auto& placed) {
        return placed->Template.BlockType == BlockType::FreeRunCheckpoint && placed->IsOnWay() && placed->EndZ() > runner;
    });
    if (!isAhead) SpawnEnergyCheckpoint(site);
}

void LevelBlocks::AddStunt(PlacedBlock& placed) {
    const GeneralConfigsAsset& configs = Configs();
    const Mission* mission = IsPlayed(MissionType::Get_StuntPoints) ? GameplayHelpers::GetCurrentMission() : nullptr;
    // Grows also with blocks that no stunt may follow, so a stunt that falls due there comes after
    // a later block.
    if (mission || DataHandler::instance->IsStuntsUnlocked()) stuntBlockSpawnCounter += placed.Template.Length();
    float spacing = mission ? static_cast<float>(mission->GetTargetSpacing(mission->completion)) : configs.StuntBlockSpacing;
    bool mayFollow = !placed.Template.TransitionBlock && !placed.criticalOrder;
    // Looks at lastBlockPromise and not at `placed`, as another block may have been queued since.
    // This also ends the nested call for the stunt block itself.
    if (stuntBlockSpawnCounter < spacing || !mayFollow || lastBlockPromise->Template.BlockType == BlockType::Stunt) return;
    SiteTemplate& site = *SiteTemplate::Of(placed.Template.Site);
    if (site.StuntBlockIndexes.empty()) return;
    // Keeps the surplus: at 520 with a spacing of 500, 20 stay for the next one. A site without
    // stunt blocks returns before this and leaves the whole count standing.
    stuntBlockSpawnCounter -= spacing;
    // SpawnStuntBlock takes nothing off the distance counters itself; the added length can reach
    // them through GetLength in CheckPlayerPosition.
    placed.extraDistanceAdded += SpawnStuntBlock(site, -1, TrackDirection::Forward)->GetLength();
}

std::shared_ptr<PlacedBlock> LevelBlocks::SpawnStuntBlock(SiteTemplate& site, int index, TrackDirection direction) {
    int count = static_cast<int>(site.StuntBlockIndexes.size());
    // A negative index asks for a random choice; one past the end, or a site without stunt blocks,
    // gives null.
    if (count == 0 || index >= count) return nullptr;
    if (index < 0) index = LevelRandom::RandomInt(0, count - 1, RandomStream::Start);
    BlockTemplate& design = site.TransitionBlocks->Blocks.at(site.StuntBlockIndexes[index]);
    return BlockSpawner::QueueDesign({.queue = MyJobQueue, .stream = RandomStream::Start, .direction = direction}, design);
}

BlockDifficultyLevel LevelBlocks::CurrentMaxBlockDifficulty() {
    const int value = Run().GetStat(StatValueKey::CurrentBlockDifficulty);
    // Zero and values outside the enum read as None, so the cast can't yield an unknown level.
    return value > 0 && value < static_cast<int>(BlockDifficultyLevel::COUNT) ? static_cast<BlockDifficultyLevel>(value)
                                                                              : BlockDifficultyLevel::None;
}

void LevelBlocks::SetCurrentMaxBlockDifficulty(BlockDifficultyLevel difficulty) {
    if (difficulty > BlockDifficultyLevel::None && difficulty < BlockDifficultyLevel::COUNT)
        Run().SetStat(StatValueKey::CurrentBlockDifficulty, static_cast<int>(difficulty));
}

void LevelBlocks::TryIncreaseCurrentMaxBlockDifficultyByOneStep() {
    if (Run().GetStat(StatValueKey::CurrentBlockDifficulty) < static_cast<int>(BlockDifficultyLevel::VeryHard))
        Run().AddStat(StatValueKey::CurrentBlockDifficulty, 1);
}

void LevelBlocks::ClearBonusLevel() {
    Node* root = Controller().BonusLevel.Get();
    if (!root) return;
    root->SetActive(false);
    // Walks a copy, so changes to the child list during destruction don't upset the loop.
    for (Node* child : std::vector(root->Children())) {
        if (auto* block = child->Get<Block>()) block->ReturnCollectablesToPool(false);
        Destroy(child);
    }
    root->SetLocalPosition(Vector3(0));
    root->SetLocalRotation(NoRotation);
}

void LevelBlocks::CheckPlayerPosition() {
    // The runner isn't looked at here: the next block of the current site is queued, and its
    // length, with any extra distance added to it, goes off both counters. When no block comes,
    // both stay as they are.
    BlockOrder order{.queue = MyJobQueue, .stream = RandomStream::Blocks};
    auto placed = BlockSequencer::QueueNextBlock(order, *Controller().CurrentSiteTemplate, true);
    if (!placed) return;
    TakeFromDistanceCounter(placed->GetLength());
    Controller().TakeFromSiteDistance(placed->GetLength());
}

void LevelBlocks::ResetCheckPosDistanceCounter(float queuedLength) {
    unitsToFollow = 0;
    checkSiteChangeDistanceCounter = 0;
    // With a minimum of 200 and 150 units queued, 50 remain; more than the minimum gives a
    // negative count.
    checkPlayerPosDistanceCounter = static_cast<int>(GameConstants::MinimumBlockGenerationDistance - queuedLength);
}

// ---------------------------------------------------------------------------------------------------- the runner

void LevelBlocks::PlayerMovedForward(int units) {
    CheckPlayerOutOfBounds(units);
    unitsToFollow += units;
    checkActivesForPoolingDistanceCounter += units;
    if (checkActivesForPoolingDistanceCounter < RemovalInterval) return;
    checkActivesForPoolingDistanceCounter = 0;
    // One job object is used again and again. A State other than zero tells that it hasn't
    // finished, which keeps it from being queued twice.
    if (removeOldBlocksJob->State != 0 || !RemoveOldBlocksJob::HasBlockToRemove()) return;
    removeOldBlocksJob->State = 1;
    MyJobQueue.AddJob(removeOldBlocksJob);
}

void LevelBlocks::CheckPlayerOutOfBounds(int units) {
    LevelController& level = Controller();
    game::MainCharacterController* runner = level.MainCharacterController.Get();
    if (!runner || level.CurrentGameMode == GameMode::SuperHero || runner->RunnerLife::State() != CharacterLifeState::Alive ||
        runner->IsLaneHeightChangeOngoing())
        return;
    const Vector3 place = runner->node->Position();
    const Block* block = GetBlockFromPositionZ(place.z, level.RotatingWithJunction);
    SiteId site = level.CurrentSite();
    // Height is judged just on ordinary blocks of a junction branch. Elsewhere the runner counts
    // as lost when no blocks are left.
    if (block && !block->Design().TransitionBlock && block->MyBlockPromise->MyJunctionRoot) {
        float height = place.y - block->node->Position().y;
        if (height >= -0.1f && height <= MostHeightAboveTrack) {
            if (PlayerOutsideOfBoundsDistance != BroughtBack) PlayerOutsideOfBoundsDistance = NotLost;
            return;
        }
        // Moves of 8 units give 8, 16 and 24; the third passes 20 and leads to the restart. Being
        // back at a fitting height in between sets the count to zero.
        PlayerOutsideOfBoundsDistance += static_cast<float>(units);
        if (PlayerOutsideOfBoundsDistance <= MostDistanceBesideTrack) return;
        site = block->Design().Site;
    } else if (!ActiveBlocks.empty() || PlayerOutsideOfBoundsDistance == BroughtBack) {
        return;
    }
    PlayerOutsideOfBoundsDistance = BroughtBack;
    RestartTrackAtSite(site);
}

void LevelBlocks::RestartTrackAtSite(SiteId site) {
    Controller().ChangeSite(site, false, 0, nullptr, true);
    // Until this job runs the distance stays at BroughtBack. It captures `this`, so the object
    // must outlive the queued job.
    MyJobQueue.AddJob(std::make_shared<DelegateJob>([this](FrameJobScheduler&) {
        PlayerOutsideOfBoundsDistance = NotLost;
        Controller().MainCharacterController->MoveToSafeContinueSpot();
        return JobStatus::Done;
    }));
}

void LevelBlocks::CheckCurrentBlockChanged() {
    LevelController& level = Controller();
    game::MainCharacterController* runner = level.MainCharacterController.Get();
    Block* block = GetBlockFromPositionZ(RunnerZ(), false);
    if (!block || currentBlock == block || level.RotatingWithJunction || (runner && runner->IsLaneHeightChangeOngoing())) return;
    if (runner && runner->stuntLaneMissed)
        if (Block* next = GetBlockFromPositionZ(RunnerZ() + block->Design().Length(), false)) level.ShowStuntJumpTip(*next);
    SetCurrentBlock(block);
}

void LevelBlocks::SetCurrentBlock(Block* block) {
    LevelController& level = Controller();
    bool hasExit = currentBlock && currentBlock->Design().GetHeightChange() != 0;
    // After a block that changes height, the new one must lie at the current ground height. If it
    // doesn't, he goes back to the start of the old block but keeps his x, and currentBlock stays
    // the same, so the test comes again at the next crossing.
    if (hasExit && std::abs(block->node->Position().y - LevelController::CurrentGroundY) > 0.01f) {
        // He has missed the ramp: he gets another try.
        Vector3 start = currentBlock->node->Position();
        start.x = GameConstants::PlayerTransform->Position().x;
        GameConstants::PlayerTransform->SetPosition(start);
        LevelController::CurrentGroundY = start.y;
        if (level.MainCharacterController) level.MainCharacterController->ActiveController->ForceStopAllMovement();
        return;
    }
    // Comes before the assignment, as it needs both the old block and the new one.
    AnalyticsService::Get().BlockChanged(currentBlock.Get(), *block);
    currentBlock = block;
    if (block->PlayerVisitedBlock == 0) block->PlayerVisitedBlock = 1;
}

}  // namespace game
