// HidePanel: switches its own object off when a button or a clip asks for it.
#pragma once

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class HidePanel final : public Component {
public:
    OPERATIONS(DeActive)

    void DeActive() { node->SetActive(false); }
};

}  // namespace game
