#include "game/runner/energy/EnergyController.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void EnergyController::InitMission(MissionType) {}

void EnergyController::SetPower(int) {}

void EnergyController::AddPower(int) {}

void EnergyController::ProcessHeadOnCollisionEnergyLoss() {}

void EnergyController::SetEnergyValue(EnergyType, float) {}

void EnergyController::AddToEnergyValue(EnergyType, float, bool) {}

void EnergyController::AdjustEnergy(EnergyType, float) {}

void EnergyController::CheckMissionWinLose(EnergyType) {}

EnergyType EnergyController::MissionTypeToEnergyType(MissionType) {
    return {};
}

bool EnergyController::HasEnergyLeft(EnergyType) const {
    return {};
}

bool EnergyController::CollectLetter(char) {
    return {};
}

void EnergyController::OnCreate() {}

void EnergyController::OnLateUpdate() {}

void EnergyController::Begin(EnergyType, float, float, float, float) {}

}  // namespace game
