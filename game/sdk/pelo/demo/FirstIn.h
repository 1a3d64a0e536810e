// FirstIn: listens to the second publisher's SDK for the demo, and begins it with a splash for players who aren't logged in.
#pragma once

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game::PeloSDK {

class FirstIn final : public Component {
public:
    // Of several only the first one stays, over all scene changes.
    void OnCreate() override;

private:
    static inline Ref<FirstIn> instance;
};

}  // namespace game::PeloSDK
