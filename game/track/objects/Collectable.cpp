#include "game/track/objects/Collectable.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void Collectable::CollectedByPlayer() {}

void Collectable::SetMaterial(const std::shared_ptr<Material>&) {}

void Collectable::SetLetter(char) {}

void Collectable::OnEnable() {}

bool Collectable::Collect() {
    return {};
}

void Collectable::CollectCoin() {}

void Collectable::CollectLetter() {}

void Collectable::CollectMissionItem() {}

bool Collectable::FlyToHud() {
    return {};
}

void Collectable::TryReturningToPool(bool) {}

Routine Collectable::FadeCheckpoint(Ref<Node>) {
    co_return;
}

}  // namespace game
