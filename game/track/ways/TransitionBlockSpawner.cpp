#include "game/track/ways/TransitionBlockSpawner.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void TransitionBlockSpawner::DecideSiteChange(FrameJobScheduler&, uint8_t, bool) {}

void TransitionBlockSpawner::QueueTransitionBlock(FrameJobScheduler&, uint8_t, BlockTemplate&, bool) {}

void TransitionBlockSpawner::QueueJunctionBlock(FrameJobScheduler&, uint8_t, BlockTemplate&, bool) {}

void TransitionBlockSpawner::AccumulateSiteWeights(Flags<SiteFlag>) {}

float TransitionBlockSpawner::TotalSiteWeight(const std::vector<SiteId>&, Flags<SiteFlag>) {
    return {};
}

SiteTemplate* TransitionBlockSpawner::PickSite(float, const std::vector<SiteId>&, Flags<SiteFlag>) {
    return {};
}

void TransitionBlockSpawner::IncreaseSpeedIfDue() {}

void TransitionBlockSpawner::QueueBranch(FrameJobScheduler&, uint8_t, const PlacedBlock&, int, bool) {}

}  // namespace game
