#include "game/render/EffectPlayer.h"

#include <utility>

#include "engine/core/Time.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/scene/World.h"

namespace game {

void EffectPlayer::Play(Node* target, float seconds) {
    followTarget = target;
    hasTarget = target != nullptr;
    isPlaying = true;
    endTime = Time::Now() + std::max(Duration, seconds);
    Follow();
    for (auto* particles : node->GetAllBelow<ParticleSystem>()) {
        particles->Clear();
        particles->Play();
    }
}

void EffectPlayer::Stop() {
    if (!isPlaying) return;
    isPlaying = false;
    followTarget = nullptr;
    PooledObjectHandle item = std::exchange(MyPoolItem, {});
    if (item.IsEmpty())
        Destroy(node);
    else if (auto pooled = item.Get())  // else somebody has returned it already
        pooled->ReturnToPool();
}

void EffectPlayer::OnUpdate() {
    if (!isPlaying) return;
    bool targetIsGone = hasTarget && !followTarget;
    bool isOver = Indefinite ? !followTarget || !followTarget->IsActiveInTree() : Time::Now() > endTime;
    if (targetIsGone || isOver) Stop();
}

void EffectPlayer::OnLateUpdate() {
    if (isPlaying) Follow();
}

void EffectPlayer::Follow() {
    if (!followTarget) return;
    Vector3 place = followTarget->Position() + PositionOffset;
    if (followOnlyZ) place = {node->Position().x, node->Position().y, place.z};
    node->SetPosition(place);
}

}  // namespace game
