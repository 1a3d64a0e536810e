#include "game/track/level/LevelSites.h"

#include "game/track/LevelController.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

SiteId LevelSites::CurrentSite() const {
    return {};
}

void LevelSites::ChangeCurrentSiteTemplate(SiteTemplate&) {}

void LevelSites::SetSiteDistanceTimer(SiteId, float) {}

bool LevelSites::AlwaysTryOptionalSiteChangeFirst(SiteId) {
    return {};
}

std::shared_ptr<SiteChangeJob> LevelSites::ChangeSite(SiteId, bool, float, Block*, bool) {
    return {};
}

void LevelSites::ExitingBlockBecauseOfTransition(Block*) {}

void LevelSites::JunctionEntered(GlobalType, const std::shared_ptr<PlacedBlock>&, SiteId) {}

void LevelSites::CheckSiteChange() {}

LevelController& LevelSites::Controller() {
    return static_cast<LevelController&>(*this);
}

}  // namespace game
