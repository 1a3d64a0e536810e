// SimpleTargetFollower: stands where its target stands, on the axes that are on.
#pragma once

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class SimpleTargetFollower final : public Component {
public:
    Ref<Node> Target;
    bool FollowX = true, FollowY = true, FollowZ = true;
    FIELDS(Target, FollowX, FollowY, FollowZ)

    void OnLateUpdate() override {
        if (!Target) return;
        Vector3 own = node->Position(), target = Target->Position();
        node->SetPosition({FollowX ? target.x : own.x, FollowY ? target.y : own.y, FollowZ ? target.z : own.z});
    }
};

}  // namespace game
