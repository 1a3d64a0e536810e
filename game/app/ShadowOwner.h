// ShadowOwner: what a character's controller tells about its shadow, an object of its own.
#pragma once

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class ShadowOwner {
public:
    virtual ~ShadowOwner() = default;
    virtual Node* GetShadow() const = 0;  // or none

    static Node* ShadowOf(const Node* character) {
        auto* owner = character ? character->Get<ShadowOwner>() : nullptr;
        return owner ? owner->GetShadow() : nullptr;
    }
};

}  // namespace game
