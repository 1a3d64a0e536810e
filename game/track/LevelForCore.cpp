#include "game/track/LevelForCore.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void LevelForCore::StopInitialization() {}

bool LevelForCore::IsInitialized() const {
    return {};
}

Node* LevelForCore::GetRunner() const {
    return {};
}

float LevelForCore::GetGroundYPos() const {
    return {};
}

Node* LevelForCore::GetMissionObject() const {
    return {};
}

void LevelForCore::BackgroundFollow() {}

const SiteFog* LevelForCore::GetSiteFog() const {
    return {};
}

const SiteFog* LevelForCore::GetNextSiteFog() const {
    return {};
}

float LevelForCore::GetSiteCustomColorEffect() const {
    return {};
}

void LevelForCore::InitMission(MissionType) {}

int LevelForCore::SiteChangesInProgress() const {
    return {};
}

bool LevelForCore::IsHeightChangeOngoing() const {
    return {};
}

void LevelForCore::GiveUp() {}

bool LevelForCore::IsRunEnding() const {
    return {};
}

std::string LevelForCore::DescribeCurrentBlock() const {
    return {};
}

float LevelForCore::NextBlockZ() const {
    return {};
}

int LevelForCore::RunEndingState() const {
    return {};
}

int LevelForCore::InitializationState() const {
    return {};
}

}  // namespace game
