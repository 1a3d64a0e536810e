// TransformLerp: places its node between two poses. Its owner says how far it is.
#pragma once

#include "engine/core/Curve.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "game/foundation/Namespace.h"

namespace game {

class TransformLerp final : public Component {
public:
    // Below its parent. A curve that passes 1 holds the end.
    Vector3 StartPosition{0}, EndPosition{0};
    Curve PositionCurve = Curve::EaseInOut();
    Vector3 StartScale{1}, EndScale{1};
    Curve ScaleCurve = Curve::EaseInOut();
    FIELDS(StartPosition, EndPosition, PositionCurve, StartScale, EndScale, ScaleCurve)

    void DoProgress(float progress);
};

}  // namespace game
