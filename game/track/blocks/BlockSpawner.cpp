#include "game/track/blocks/BlockSpawner.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

std::shared_ptr<PlacedBlock> BlockSpawner::QueueDesign(const BlockOrder&, BlockTemplate&) {
    return {};
}

std::shared_ptr<PlacedBlock> BlockSpawner::QueueBlock(const BlockOrder&, SiteTemplate&, int) {
    return {};
}

void BlockSpawner::QueueBlockBuild(const BlockOrder&, const std::shared_ptr<PlacedBlock>&) {}

}  // namespace game
