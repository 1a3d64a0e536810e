// ViewPoint: the place from which on the world bends. The shaders read it as "_ViewPoint".
#pragma once

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class ViewPoint final : public Component {
public:
    void OnLateUpdate() override;
};

}  // namespace game
