#include "game/track/sites/SiteTemplate.h"

#include <cstdlib>

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

SiteTemplate::SiteTemplate() {}

SiteTemplate* SiteTemplate::Of(SiteId) {
    return {};
}

float SiteTemplate::GroundY() const {
    return {};
}

BlockTemplate* SiteTemplate::GetNextBlock(uint8_t, int) {
    return {};
}

BlockTemplate* SiteTemplate::GetStartingBlock(int) {
    return {};
}

BlockTemplate* SiteTemplate::PickTransitionBlock(uint8_t, const std::vector<int>&, Flags<SiteFlag>) {
    return {};
}

void SiteTemplate::PrepareAvailableBlocks(uint8_t, bool, bool) {}

void SiteTemplate::InitWeights() {}

void SiteTemplate::OverrideBlocks(const std::shared_ptr<Asset>&, const std::shared_ptr<Asset>&) {}

void SiteTemplate::RestoreBlocks() {}

void SiteTemplate::BuildIndexLists() {}

const BlockTemplate* SiteTemplate::FindBlock(int) const {
    return {};
}

BlockTemplate& SiteTemplate::DesignOf(int) {
    std::abort();
}

bool SiteTemplate::AddPredefinedBlocks(uint8_t) {
    return {};
}

void SiteTemplate::AddRandomBlocks(uint8_t, bool) {}

void SiteTemplate::CreateEffectPools(uint8_t) {}

void SiteTemplate::ShuffleBlocks(std::vector<int>&, uint8_t) {}

}  // namespace game
