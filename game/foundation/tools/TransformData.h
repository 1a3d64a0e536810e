// A place that content can give.
#pragma once

#include "engine/core/Fields.h"
#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

using Vector3Data = Vector3;
using QuaternionData = Quaternion;

struct TransformData {
    Vector3Data pos{0}, scale{1};
    QuaternionData rot = NoRotation;
    FIELDS(pos, scale, rot)

    TransformData() = default;
    // Position and rotation in the world, scale below the parent.
    explicit TransformData(const Node& node) : pos(node.Position()), scale(node.LocalScale()), rot(node.Rotation()) {}
};

}  // namespace game
