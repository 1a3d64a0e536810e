#include "game/track/level/LevelBlocks.h"

#include "game/track/LevelController.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

Block* LevelBlocks::GetBlockFromPositionZ(float, bool) const {
    return {};
}

bool LevelBlocks::AllBlocksActivated() const {
    return {};
}

float LevelBlocks::LastBlockPosZ() const {
    return {};
}

float LevelBlocks::LastActiveBlockPosZ() const {
    return {};
}

void LevelBlocks::NewBlockQueued(const std::shared_ptr<PlacedBlock>&, TrackDirection) {}

void LevelBlocks::ResetCheckPosDistanceCounter(float) {}

void LevelBlocks::CheckEnergyCheckpointMissed() {}

std::shared_ptr<PlacedBlock> LevelBlocks::SpawnStuntBlock(SiteTemplate&, int, TrackDirection) {
    return {};
}

void LevelBlocks::PlayerMovedForward(int) {}

void LevelBlocks::SetCurrentBlock(Block*) {}

void LevelBlocks::CheckPlayerPosition() {}

void LevelBlocks::CheckCurrentBlockChanged() {}

LevelController& LevelBlocks::Controller() {
    return static_cast<LevelController&>(*this);
}

void LevelBlocks::CheckPlayerOutOfBounds(int) {}

void LevelBlocks::RestartTrackAtSite(SiteId) {}

std::shared_ptr<PlacedBlock> LevelBlocks::SpawnEnergyCheckpoint(SiteTemplate&) {
    return {};
}

}  // namespace game
