// EffectPlayer: the root of an effect. It plays its particle systems, goes along with a target, and afterwards returns to its
// pool, or ends if it came from none.
//
//     PooledObjectHandle item = sparkles.TakeHandle(true);
//     auto* effect = item.Get()->ObjectTransform->Get<EffectPlayer>();
//     effect->MyPoolItem = item;
//     effect->Play(runner, nullptr, 0);
#pragma once

#include <vector>

#include "engine/graphics/ParticleSystem.h"
#include "engine/scene/Node.h"
#include "game/foundation/PooledObject.h"

namespace game {

class EffectPlayer final : public Component {
public:
    std::vector<Ref<ParticleSystem>> ParticleSystems;  // all that play, those below others too
    bool FetchParticleSystems = false;                 // a wish of the template's maker; the list is written by hand
    int PrePlayFrames = 1;                             // that they are ahead when they begin
    float Duration = 0;                                // seconds; at least that of the longest system
    bool Indefinite = false;                           // lasts as long as its target is active
    Vector3 PositionOffset{0};                         // from the target
    Vector3 playerMoveSpeedOffset{0};                  // the same, for each unit a second at which the runner moves
    bool followOnlyZ = false;
    FIELDS(ParticleSystems, FetchParticleSystems, PrePlayFrames, Duration, Indefinite, PositionOffset, playerMoveSpeedOffset,
           followOnlyZ)

    PooledObjectHandle MyPoolItem;
    Vector3 tempOffset{0};            // from the target too, until it stops
    Ref<Component> TargetLaneObject;  // for whom it was played; it means nothing here

    // From where it stands. Without a target it stays there, else it takes on the target's scale. If `duration` is longer than
    // its own, that is its own from now on.
    void Play(Node* target, Component* laneObject, float duration);
    void Stop();
    float GetDuration() const { return Duration; }

    void OnCreate() override;
    // Late, when all that it may follow has moved.
    void OnLateUpdate() override;

private:
    void Follow();

    Ref<Node> FollowTarget;
    bool HadFollowTarget = false;
    bool isPlaying = false;
    double EndTime = 0;
};

}  // namespace game
