// MeshBoundsUtil: the box around many things, which grows with each of them.
#pragma once

#include <cmath>
#include <limits>

#include "engine/graphics/Shapes.h"
#include "game/foundation/Namespace.h"

namespace game {

class MeshBoundsUtil {
public:
    // Holds nothing at first; its size is infinite then.
    struct MinMaxBounds {
        Vector3 BoundsMin{std::numeric_limits<float>::infinity()}, BoundsMax{-std::numeric_limits<float>::infinity()};

        void Reset() { *this = {}; }
        void AddPoint(const Vector3& point) {
            BoundsMin = glm::min(BoundsMin, point);
            BoundsMax = glm::max(BoundsMax, point);
        }
        // A box that was moved, turned and scaled.
        void EncapsulateBounds(const Matrix& place, const Bounds& box) {
            const Bounds moved = Moved(box, place);
            AddPoint(moved.min);
            AddPoint(moved.max);
        }

        Vector3 GetCenter() const { return ToBounds().Center(); }
        Vector3 GetSize() const { return ToBounds().Size(); }
        Bounds ToBounds() const { return {BoundsMin, BoundsMax}; }
        // An empty one becomes a point at 0.
        void ZeroInfinite() {
            for (Vector3* corner : {&BoundsMin, &BoundsMax})
                for (int axis = 0; axis < 3; axis++)
                    if (std::isinf((*corner)[axis])) (*corner)[axis] = 0;
        }
    };
};

}  // namespace game
