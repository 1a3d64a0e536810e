// CenterOnTarget: keeps its node facing a target.
#pragma once

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class CenterOnTarget final : public Component {
public:
    Ref<Node> Target;
    FIELDS(Target)

    void SetTarget(Node* target) { Target = target; }

    void OnLateUpdate() override {
        if (Target) node->LookAt(Target->Position());
    }
};

}  // namespace game
