// ActivateObjectByAnimationEvent: clips switch on effects by their number.
#pragma once

#include <vector>

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class ActivateObjectByAnimationEvent final : public Component {
public:
    std::vector<Ref<Node>> effect;
    FIELDS(effect)
    OPERATIONS(ActivateEffect)

    void ActivateEffect(int index) {
        if (Node* found = effect.at(static_cast<size_t>(index)).Get()) found->SetActive(true);
    }
};

}  // namespace game
