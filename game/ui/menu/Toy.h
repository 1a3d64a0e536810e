// Toy: a thing in the menu's town that gives way and springs up when it is touched. It needs a collider, on its node or below.
#pragma once

#include "engine/animation/StateMachine.h"
#include "engine/animation/Tween.h"
#include "engine/graphics/ParticleSystem.h"
#include "game/foundation/Namespace.h"
#include "game/foundation/SoundEffectId.h"

namespace game {

class Toy final : public Component {
public:
    Ref<Node> body;  // what springs; none: the own node
    SoundEffectId sound = SoundEffectId::None;
    Ref<ParticleSystem> burst;  // may be none
    Ref<Node> figure;           // somebody below it, if there is one, shows that he noticed
    FIELDS(body, sound, burst, figure)

    void Touch();

private:
    Tween spring;
    Vector3 size{0};  // at rest, once it has been touched
};

}  // namespace game
