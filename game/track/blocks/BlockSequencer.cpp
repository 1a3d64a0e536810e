/*
 * Chooses the design of the next block and has it queued. The site's own choice comes first, and
 * if it has none, the design of a block already on the track is used again. A transition goes to
 * TransitionBlockSpawner and yields no block here, so callers must expect null.
 */
#include "game/track/blocks/BlockSequencer.h"

#include "game/track/LevelController.h"
#include "game/track/blocks/PlacedBlock.h"
#include "game/track/sites/SiteTemplate.h"
#include "game/track/ways/TransitionBlockSpawner.h"

namespace game {

std::shared_ptr<PlacedBlock> BlockSequencer::QueueNextBlock(const BlockOrder& order, SiteTemplate& site, bool allowTransition) {
    BlockTemplate* design = site.GetNextBlock(order.stream, LevelController::instance->BlockGenSpeedIncrease);
    if (design && design->TransitionBlock) {
        // When transitions are not allowed, this round queues nothing and does not look for a
        // substitute.
        if (allowTransition) TransitionBlockSpawner::QueueTransition(order.queue, order.stream, *design, false);
        return nullptr;
    }
    if (!design) design = FindReusableDesign(order.stream);
    return design ? BlockSpawner::QueueDesign(order, *design) : nullptr;
}

BlockTemplate* BlockSequencer::FindReusableDesign(uint8_t stream) {
    LevelController& level = *LevelController::instance;
    int count = static_cast<int>(level.ActiveBlocks.size());
    if (count == 0) return nullptr;
    // The search starts at random and wraps around, so each active block is looked at once: with 5
    // blocks and a start at 3 the order is 3, 4, 0, 1, 2. Index 0 is the start only when it is the
    // sole block.
    int first = count > 1 ? LevelRandom::RandomInt(1, count - 1, stream) : 0;
    for (int i = 0; i < count; i++) {
        BlockTemplate& design = level.ActiveBlocks[(first + i) % count]->Template;
        if (design.IsOrdinary() && design.Site == level.CurrentSite() && !design.DontPool) return &design;
    }
    return nullptr;
}

}  // namespace game
