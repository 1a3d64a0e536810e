#include "game/track/LevelInitialization.h"

#include <cstdlib>

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

Routine LevelInitialization::Run() {
    co_return;
}

void LevelInitialization::Abort() {}

void LevelInitialization::SetUpRunner() {}

void LevelInitialization::CreateContainers() {}

SiteTemplate& LevelInitialization::ChooseSite() {
    std::abort();
}

void LevelInitialization::PrepareBlockOrder(SiteTemplate&) {}

void LevelInitialization::SetSpeedOfMission() {}

void LevelInitialization::QueueCollectablePools() {}

Routine LevelInitialization::LoadMissionObjects() {
    co_return;
}

float LevelInitialization::QueueFirstBlocks(SiteTemplate&) {
    return {};
}

void LevelInitialization::CreateEffectPools() {}

Routine LevelInitialization::RunInFromMenu() {
    co_return;
}

Routine LevelInitialization::LandFromAbove() {
    co_return;
}

void LevelInitialization::StartRun() {}

Routine LevelInitialization::RemoveMenuObjects() {
    co_return;
}

void LevelInitialization::LightRunner() {}

}  // namespace game
