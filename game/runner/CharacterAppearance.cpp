#include "game/runner/CharacterAppearance.h"

#include "game/runner/MainCharacterController.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void CharacterAppearance::ShowCharacter(CharacterType) {}

void CharacterAppearance::SetCharacterScale(float) {}

void CharacterAppearance::SetTrigger(ParameterId) {}

void CharacterAppearance::SetBool(ParameterId, bool) {}

void CharacterAppearance::SetCapeTrigger(ParameterId) {}

void CharacterAppearance::ResetTriggers() {}

float CharacterAppearance::PlayAnimation(std::string_view, std::string_view) {
    return {};
}

void CharacterAppearance::OverrideAnim(std::string_view, const std::shared_ptr<AnimationClip>&) {}

void CharacterAppearance::SetLightingValues(const Vector4&, const Color&, const Color&) {}

void CharacterAppearance::SetLightingValuesMenu() {}

void CharacterAppearance::SetLightingValuesLerpFromMenu(const Vector4&, const Color&, const Color&, float) {}

void CharacterAppearance::LoadAccessory(AccessoryType) {}

void CharacterAppearance::HandleCharacterAppearance(CharacterType, AccessoryType, bool) {}

void CharacterAppearance::SetItemHighJumpEnabled(bool) {}

void CharacterAppearance::SetItemHighJumpAnimTrigger(ParameterId) {}

void CharacterAppearance::LoadVehicle(VehicleType, Node*, const Vector3&) {}

Node* CharacterAppearance::GetVehicleFromHolder(const Node&) {
    return {};
}

void CharacterAppearance::EquipVehicle(Node&, VehicleType) {}

void CharacterAppearance::DestroyVehicle() {}

void CharacterAppearance::EnableShadow(const Vector3&) {}

void CharacterAppearance::DisableShadow() {}

void CharacterAppearance::EndAppearance() {}

MainCharacterController& CharacterAppearance::Controller() {
    return static_cast<MainCharacterController&>(*this);
}

void CharacterAppearance::InitMaterials() {}

void CharacterAppearance::AssignMaterialSlot(int, Node*) {}

Routine CharacterAppearance::AccessoryLoadRoutine(AccessoryType) {
    co_return;
}

Routine CharacterAppearance::VehicleLoadRoutine(VehicleType, Ref<Node>, Vector3) {
    co_return;
}

}  // namespace game
