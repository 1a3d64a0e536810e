// TargetFollower: the dolly that carries the running cameras. It follows the runner, each axis in its own way.
//
// The height is usually `Triggered`: the runner tells it where he lands, so that the view doesn't hop with him.
#pragma once

#include "engine/core/Enum.h"
#include "engine/core/Math.h"
#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

ENGINE_ENUM(AxisStyle, uint8_t, Off, Instant, Smooth)
// Who says where to go: the target in each frame, whoever triggers it, or nobody.
ENGINE_ENUM(AxisInterval, uint8_t, Automatic, Triggered, Manual)
// What is added: nothing, the distance at the start, a fixed one, or one to the side on which the target is.
ENGINE_ENUM(AxisOffset, uint8_t, NoOffset, Automatic, Fixed, Centered)

class TargetFollower final : public Component {
public:
    struct Axis {
        game::AxisStyle AxisStyle = game::AxisStyle::Off;
        game::AxisInterval AxisInterval = game::AxisInterval::Automatic;
        AxisOffset Offset = AxisOffset::NoOffset;
        float OffsetValue = 0;        // of Fixed and Centered
        float CenterOffsetValue = 0;  // the same, for the direction in which it looks
        float Smoothening = 0;        // units a second, of Smooth
        FIELDS(AxisStyle, AxisInterval, Offset, OffsetValue, CenterOffsetValue, Smoothening)

        float CurrentValue = 0;
        float targetValue = 0;  // before the offset
        float InitOffsetValue = 0;

        float TargetValue() const;
        float CenterValue() const;
        void Trigger(float value, bool warp);
        void Step();
    };
    struct CameraSettings {
        Axis X, Y, Z;
        FIELDS(X, Y, Z)
    } Settings;
    FIELDS(Settings)

    void SetTarget(Node* target);
    // Only when the axis is triggered. Warped ones are there at once.
    void TriggerY(float value, bool warp) { Settings.Y.Trigger(value, warp); }
    // All triggered axes go to where the target is.
    void TriggerAll(bool warp);

    void OnLateUpdate() override;

private:
    Ref<Node> followTarget;
};

}  // namespace game
