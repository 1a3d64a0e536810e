// NodeOffset: moves a node away from its place for a while. Whoever places the node meanwhile, such as a layout, may do so.
#pragma once

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class NodeOffset {
public:
    void Set(Node& node, const Vector3& offset) {
        Vector3 now = node.LocalPosition();
        if (now != lastPlace) lastOffset = Vector3(0);  // it was placed anew
        node.SetLocalPosition(now - lastOffset + offset);
        lastOffset = offset;
        lastPlace = node.LocalPosition();
    }

private:
    Vector3 lastOffset{0}, lastPlace{0};
};

}  // namespace game
