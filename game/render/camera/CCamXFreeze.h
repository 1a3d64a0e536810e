// CCamXFreeze: the virtual camera on its node looks from this x, wherever the node is.
#pragma once

#include "engine/animation/VirtualCamera.h"
#include "game/foundation/Namespace.h"

namespace game {

class CCamXFreeze final : public Component, public CameraPlacer {
public:
    float m_XPosition = 0;
    FIELDS(m_XPosition)

    Vector3 Place(const VirtualCamera&, const Vector3& position) const override {
        return IsEnabled() ? Vector3(m_XPosition, position.y, position.z) : position;
    }
};

}  // namespace game
