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

    // From where it stands.
    void SetTarget(Node* target);

    // The triggers reach only axes that are triggered. Warped ones are there at once.
    void TriggerX(float value, bool warp) { Settings.X.Trigger(value, warp); }
    void TriggerY(float value, bool warp) { Settings.Y.Trigger(value, warp); }
    void TriggerZ(float value, bool warp) { Settings.Z.Trigger(value, warp); }
    void TriggerAll(bool warp);  // to where the target is
    void Estimate(const Vector3& place) { TriggerAll(place, false); }
    // All axes, without their offsets.
    void WarpToTarget();

    void OnLateUpdate() override;

private:
    void TriggerAll(const Vector3& place, bool warp);

    Ref<Node> followTarget;
};

}  // namespace game
