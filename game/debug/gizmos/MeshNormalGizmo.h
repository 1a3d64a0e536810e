// MeshNormalGizmo: where the corners of its node's mesh face, and the triangles between them.
#pragma once

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class MeshNormalGizmo final : public Component {
public:
    float lineLen = 0.01f;            // units
    float MoveTowardsCenter = 0.01f;  // share of the way by which a triangle is drawn smaller, so that it is told from others
    bool DrawTris = true, DrawTangents = false, NormalizeNormals = true;
    int ShowOnlyTriangleIndex = -1;  // all of them
    Color NormalColor{1, 1, 1, 1}, TangentColor{1, 0.5f, 0.5f, 1}, TriangleColor{1, 1, 1, 0.5f};
    FIELDS(lineLen, MoveTowardsCenter, DrawTris, DrawTangents, NormalizeNormals, ShowOnlyTriangleIndex, NormalColor, TangentColor,
           TriangleColor)

    void OnLateUpdate() override;
};

}  // namespace game
