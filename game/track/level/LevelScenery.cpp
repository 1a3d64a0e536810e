#include "game/track/level/LevelScenery.h"

#include "game/track/LevelController.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void LevelScenery::ChangeFogSiteTemplate(SiteTemplate*) {}

void LevelScenery::SetFogSiteTemplate(SiteTemplate*) {}

void LevelScenery::ChangeToRunBackground() {}

void LevelScenery::ChangeToSpaceBackground() {}

void LevelScenery::BackgroundFollow() {}

void LevelScenery::BlendFog(float) {}

LevelController& LevelScenery::Controller() {
    return static_cast<LevelController&>(*this);
}

void LevelScenery::CheckBackground(const SiteTemplate&) {}

}  // namespace game
