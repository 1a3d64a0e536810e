// Ends its node as soon as the runner has passed it.
#pragma once

#include "engine/scene/Component.h"
#include "game/foundation/Namespace.h"

namespace game {

class TempObject final : public Component {
public:
    bool destroyAfterPlayerPasses = true;
    FIELDS(destroyAfterPlayerPasses)

    void OnUpdate() override;
};

}  // namespace game
