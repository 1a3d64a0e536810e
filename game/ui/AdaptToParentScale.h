// AdaptToParentScale: keeps its object readable below a mirrored one: where the parent is mirrored, it is too.
#pragma once

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class AdaptToParentScale final : public Component {
public:
    bool adaptX = false, adaptY = false;
    FIELDS(adaptX, adaptY)

    // The size of the object becomes 1 along the axes that it adapts.
    void OnStart() override {
        if (!node->Parent()) return;
        if (adaptX) Adapt(0);
        if (adaptY) Adapt(1);
    }

private:
    void Adapt(int axis) {
        float above = node->Parent()->LocalScale()[axis];
        if (above == 0) return;
        Vector3 scale = node->LocalScale();
        scale[axis] = above < 0 ? -1.0f : 1.0f;
        scale.z = 1;
        node->SetLocalScale(scale);
    }
};

}  // namespace game
