#pragma once

#include "engine/scene/World.h"
#include "game/foundation/Namespace.h"

namespace game::PeloSDK {

// Marks the node that the demo leaves behind. There is one, over all scene changes.
class Helper final : public Component {
public:
    void OnCreate() override {
        if (instance) return Destroy(this);
        instance = this;
        World::Persist(node);
    }

private:
    static inline Ref<Helper> instance;
};

}  // namespace game::PeloSDK
