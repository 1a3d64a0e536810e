#include "game/track/blocks/BlockSequencer.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

std::shared_ptr<PlacedBlock> BlockSequencer::QueueNextBlock(const BlockOrder&, SiteTemplate&, bool) {
    return {};
}

BlockTemplate* BlockSequencer::FindReusableDesign(uint8_t) {
    return {};
}

}  // namespace game
