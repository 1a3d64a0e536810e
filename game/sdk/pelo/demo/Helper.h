// Helper: brings what the start of the game would have brought, for the demo: the texts, in English. There is one, over all scene
// changes.
#pragma once

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game::PeloSDK {

class Helper final : public Component {
public:
    void OnCreate() override;

private:
    static inline Ref<Helper> instance;
};

}  // namespace game::PeloSDK
