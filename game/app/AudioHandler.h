// AudioHandler: carries the listener, and takes it along with whoever is followed.
#pragma once

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class AudioHandler final : public Component {
public:
    static inline Ref<AudioHandler> Instance;

    Ref<Node> FollowTarget;
    Vector3 FollowOffset{0};
    FIELDS(FollowTarget, FollowOffset)

    void OnCreate() override { Instance = this; }
    void OnLateUpdate() override {
        if (FollowTarget) node->SetPosition(FollowTarget->Position() + FollowOffset);
    }
};

}  // namespace game
