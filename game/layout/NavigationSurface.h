// NavigationSurface: the ground that one can walk on: all meshes at its node and below, as they lay when it was built.
#pragma once

#include <optional>
#include <vector>

#include "engine/core/Bounds.h"
#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class NavigationSurface final : public Component {
public:
    FIELDS()

    void Build();
    // Of all that was built.
    const Bounds& GetBounds() const { return bounds; }
    // Where the ground lies below a point, at most so far.
    std::optional<Vector3> GroundBelow(const Vector3& point, float distance) const;

private:
    std::vector<Vector3> corners;  // three a triangle, in the world
    Bounds bounds;
};

}  // namespace game
