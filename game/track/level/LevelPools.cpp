#include "game/track/level/LevelPools.h"

#include "game/track/LevelController.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

std::shared_ptr<FrameJob> LevelPools::CreateEffectPool(EffectId, int, Node*, int) {
    return {};
}

EffectPlayer* LevelPools::PlayEffect(EffectId, const Vector3&, Node*, LaneObject*, float, bool) {
    return {};
}

EffectPlayer* LevelPools::PlayEffectUnpooled(EffectId, const Vector3&, Node*, LaneObject*, float) {
    return {};
}

bool LevelPools::HasPooledEffect(EffectId) const {
    return {};
}

void LevelPools::SetupCoinMaterials(const std::shared_ptr<Texture>&) {}

void LevelPools::AnimateCoins(float) {}

LevelController& LevelPools::Controller() {
    return static_cast<LevelController&>(*this);
}

EffectPlayer* LevelPools::PlaceAndPlayEffect(EffectPlayer&, const Vector3&, Node*, LaneObject*, float, bool) {
    return {};
}

}  // namespace game
