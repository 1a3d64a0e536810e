/*
 * Lays the lane parts and terrains of a block, one per call, to spread the work. The first call
 * sets up the mesh combining and requests the templates, and later calls place one piece each as
 * its template arrives. Where it can, a piece goes into the combine request that BlockFinishJob
 * carries out later; otherwise it becomes a node of its own.
 */
#include "game/track/blocks/BlockPiecesBuildJob.h"

#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/track/LevelController.h"
#include "game/track/blocks/Block.h"
#include "game/track/blocks/MeshCombinerQuenby.h"
#include "game/track/blocks/PlacedBlock.h"
#include "game/track/objects/LaneAsset.h"
#include "game/track/sites/SiteTemplate.h"

namespace game {

BlockPiecesBuildJob::BlockPiecesBuildJob(std::shared_ptr<PlacedBlock> placed)
    : placed(std::move(placed)),
      laneParts(SiteTemplateKind::LanePart, this->placed->Template.Site),
      terrains(SiteTemplateKind::Terrain, this->placed->Template.Site) {}

JobStatus BlockPiecesBuildJob::Run(FrameJobScheduler&) {
    Block* block = placed->Block.Get();
    const int steps = placed->Template.BlockLength, laneCount = 3;
    if (!block) return JobStatus::Done;
    if (State == 0) {
        LevelController& level = *LevelController::instance;
        if (level.MyMeshCombiner) {
            block->meshCombineGroupList = std::make_shared<CombineRequest>(block->node);
            block->meshCombineGroupList->SetFlag(CombineFlags::IncludeColor,
                                                 Configs().HasFlag(GeneralFlag::ObjectBatchingColors));
        }
        // The flag is used up by the first block that sees it. That block gets its first two steps
        // as real nodes, which do not have to wait for the combining.
        visibleSteps = std::exchange(level.forceInstantiateLanePieces, false) ? 2 : 0;
        for (int i = 0; i < laneCount * steps; i++)
            laneParts.Request(LanePartAt(*block, i / laneCount, i % laneCount).AssetIndex);
        for (int terrain : placed->Template.TerrainAssetIndexes) terrains.Request(terrain);
        State = 1;
        return JobStatus::CallAgain;
    }

    // Index counts all lane parts, and then all terrains.
    int terrain = Index - laneCount * steps;
    // With BlockLength 10, Index 0 to 29 are lane parts and 30 to 39 terrains: 17 is step 5, lane
    // 2, and 34 is terrain 4.
    JobStatus status = terrain < 0 ? PlaceLanePart(*block, Index / laneCount, Index % laneCount) : PlaceTerrain(*block, terrain);
    // Index stays put while a template loads, so the same piece is tried again.
    if (status != JobStatus::Done) return status;
    return ++Index < (laneCount + 1) * steps ? JobStatus::CallAgain : JobStatus::Done;
}

// Both the requests and the placing go through here, so a mirrored block waits for the same
// template that it asked for. Without LanePieces the lane number serves as asset index. Mirrored,
// an override list of 2, 1, 0 turns index 0 into 2; an index outside the list stays as it is. When
// LanePieces is filled it needs an entry for every step, or at() throws.
BlockTemplate::LanePart BlockPiecesBuildJob::LanePartAt(const Block& block, int step, int lane) const {
    const std::vector<BlockTemplate::LanePiece>& pieces = placed->Template.LanePieces;
    BlockTemplate::LanePart part{.AssetIndex = lane};
    if (!pieces.empty()) part = pieces.at(step).LaneParts.at(lane);
    const SiteTemplate* site = block.LaneObjectPosMult < 0 ? SiteTemplate::Of(placed->Template.Site) : nullptr;
    if (site && part.AssetIndex >= 0 && part.AssetIndex < std::ssize(site->LanePartMirrorOverrideIndexes))
        part.AssetIndex = site->LanePartMirrorOverrideIndexes[part.AssetIndex];
    return part;
}

JobStatus BlockPiecesBuildJob::PlaceLanePart(Block& block, int step, int lane) {
    BlockTemplate::LanePart part = LanePartAt(block, step, lane);
    if (laneParts.IsLoading(part.AssetIndex)) return JobStatus::AsyncLoad;
    auto source = laneParts.Get(part.AssetIndex);
    // A part without a template leaves a gap and the building goes on.
    if (!source) return JobStatus::Done;
    Vector3 place{LevelController::GetLaneXPos(static_cast<Lane>(lane - 1)),
                  LevelController::LayerHeight() * part.LayerMultiplier,
                  GameConstants::LanePieceLength * static_cast<float>(step)};
    Node* node = Show(block, source, *block.LaneHolder, block.ModifyLaneobjectPosition(place), step);
    // Show gives no node for a piece that went into the combined mesh, hence the check. The areas
    // listed here are what Block::CheckStuntMissed judges later.
    auto* asset = node ? node->Get<LaneAsset>() : nullptr;
    if (asset && asset->LaneType == LanePieceType::Stunt) block.stuntAreas.push_back(asset);
    return JobStatus::Done;
}

JobStatus BlockPiecesBuildJob::PlaceTerrain(Block& block, int step) {
    int number = placed->Template.TerrainAssetIndexes.at(step);
    if (terrains.IsLoading(number)) return JobStatus::AsyncLoad;
    if (auto source = terrains.Get(number))
        Show(block, source, *block.TerrainHolder, {0, 0, GameConstants::LanePieceLength * static_cast<float>(step)}, step);
    return JobStatus::Done;
}

Node* BlockPiecesBuildJob::Show(Block& block, const std::shared_ptr<Template>& source, Node& holder, const Vector3& place,
                                int step) const {
    if (block.meshCombineGroupList && step >= visibleSteps) {
        // A combined piece has no node to carry the template's scale, so it goes into the matrix.
        // The mesh is scaled first and then moved, which leaves place itself unscaled.
        Matrix below = glm::scale(glm::translate(Matrix(1), place), source->root->LocalScale());
        if (MeshCombinerQuenby::AddMeshToCombineList(*block.meshCombineGroupList, *source->root, below)) return nullptr;
    }
    Node* node = Instantiate(source, &holder);
    node->SetLocalPosition(place);
    node->SetLocalRotation(NoRotation);
    return node;
}

}  // namespace game
