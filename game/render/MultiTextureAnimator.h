// MultiTextureAnimator: how three textures of one material are to scroll over each other. Nothing moves them yet.
#pragma once

#include <memory>

#include "engine/core/Curve.h"
#include "engine/graphics/Material.h"
#include "engine/scene/Component.h"
#include "game/foundation/Namespace.h"

namespace game {

// Plain data without an update of its own: the scroll values stay as they were loaded or set. The
// endings 1 to 3 tie a texture's speed, scale, curves, time and scroll value together.
class MultiTextureAnimator final : public Component {
public:
    bool UpdateEditMode = false;
    float AnimSpeed = 0.1f;
    float CurveSpeed1 = 0.1f, CurveSpeed2 = 0.1f, CurveSpeed3 = 0.1f;
    float CurveScale1 = 1, CurveScale2 = 1, CurveScale3 = 1;
    // Each texture has a pair of curves, one for x and one for y.
    Curve ScrollCurveX1, ScrollCurveY1, ScrollCurveX2, ScrollCurveY2, ScrollCurveX3, ScrollCurveY3;
    std::shared_ptr<Material> MyMaterial;
    float TimeCurve1 = 0, TimeCurve2 = 0, TimeCurve3 = 0;
    Vector2 ScrollValue1{0}, ScrollValue2{0}, ScrollValue3{0};
    // The times and scroll values stand in this list too, beside the settings.
    FIELDS(UpdateEditMode, AnimSpeed, CurveSpeed1, CurveSpeed2, CurveSpeed3, CurveScale1, CurveScale2, CurveScale3, ScrollCurveX1,
           ScrollCurveY1, ScrollCurveX2, ScrollCurveY2, ScrollCurveX3, ScrollCurveY3, MyMaterial, TimeCurve1, TimeCurve2,
           TimeCurve3, ScrollValue1, ScrollValue2, ScrollValue3)
};

}  // namespace game
