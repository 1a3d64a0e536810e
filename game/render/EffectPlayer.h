// EffectPlayer: the root of an effect. It plays all particle systems below, goes along with a target, and afterwards
// returns to its pool, or ends if it came from none.
//
//     PooledObjectHandle item = sparkles.TakeHandle(true);
//     auto* effect = item.Get()->ObjectTransform->Get<EffectPlayer>();
//     effect->MyPoolItem = item;
//     effect->Play(runner);
#pragma once

#include "engine/scene/Node.h"
#include "game/foundation/PooledObject.h"

namespace game {

class EffectPlayer final : public Component {
public:
    float Duration = 1;         // seconds
    bool Indefinite = false;    // lasts as long as its target is active
    Vector3 PositionOffset{0};  // from the target
    bool followOnlyZ = false;
    FIELDS(Duration, Indefinite, PositionOffset, followOnlyZ)

    PooledObjectHandle MyPoolItem;

    // Without a target it stays where it is. It lasts `seconds` if that is longer than its own duration.
    void Play(Node* target = nullptr, float seconds = 0);
    void Stop();

    void OnUpdate() override;
    void OnLateUpdate() override;

private:
    void Follow();

    Ref<Node> followTarget;
    bool hasTarget = false, isPlaying = false;
    double endTime = 0;
};

}  // namespace game
