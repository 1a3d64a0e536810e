/*
 * In each late update an axis takes its target coordinate, from the followed node or from the last
 * trigger, and brings its current value to that coordinate with the offset worked in. The current
 * values make up the node's position, and the centre values bend its view away from Forward.
 * SetTarget comes first: without a target nothing moves, and it gives the axes their starting
 * values.
 */
#include "game/render/motion/TargetFollower.h"

#include "engine/core/Time.h"

namespace game {

namespace {

// To the side on which the target is; none in the middle.
float ToSide(float target, float distance) {
    return std::abs(target) < 0.001f ? 0 : std::copysign(1.0f, target) * distance;
}

}  // namespace

float TargetFollower::Axis::TargetValue() const {
    switch (Offset) {
        case AxisOffset::Automatic:
            // If the node began at 10 and the target at 4, the offset is 6, and a target at 7
            // gives 13.
            return targetValue + InitOffsetValue;
        case AxisOffset::Fixed:
            return targetValue + OffsetValue;
        case AxisOffset::Centered:
            // The coordinate only picks the side: -2.5 with an offset of 3 gives -3, not 0.5.
            return ToSide(targetValue, OffsetValue);
        default:
            return targetValue;
    }
}

float TargetFollower::Axis::CenterValue() const {
    if (Offset == AxisOffset::Centered) return ToSide(targetValue, CenterOffsetValue);
    return Offset == AxisOffset::Fixed ? CenterOffsetValue : 0;
}

void TargetFollower::Axis::Trigger(float value, bool warp) {
    if (AxisInterval != game::AxisInterval::Triggered) return;
    targetValue = value;
    if (warp) CurrentValue = TargetValue();
}

void TargetFollower::Axis::Step() {
    if (AxisStyle == game::AxisStyle::Instant) CurrentValue = TargetValue();
    // At 5 units a second, a frame of 0.02 seconds moves the value by 0.1 at most.
    if (AxisStyle == game::AxisStyle::Smooth)
        CurrentValue = MoveTowards(CurrentValue, TargetValue(), Smoothening * Time::Delta());
}

void TargetFollower::SetTarget(Node* target) {
    followTarget = target;
    if (!target) return;
    Vector3 from = node->Position(), to = target->Position();
    int i = 0;
    for (Axis* axis : {&Settings.X, &Settings.Y, &Settings.Z}) {
        axis->CurrentValue = from[i];
        axis->targetValue = to[i];
        axis->InitOffsetValue = from[i] - to[i];
        i++;
    }
}

void TargetFollower::TriggerAll(bool warp) {
    if (followTarget) TriggerAll(followTarget->Position(), warp);
}

void TargetFollower::TriggerAll(const Vector3& place, bool warp) {
    TriggerX(place.x, warp);
    TriggerY(place.y, warp);
    TriggerZ(place.z, warp);
}

void TargetFollower::WarpToTarget() {
    if (!followTarget) return;
    const Vector3 target = followTarget->Position();
    // Only the current values change, so an axis that is Instant or Smooth makes for its own
    // target value again in the next step.
    Settings.X.CurrentValue = target.x;
    Settings.Y.CurrentValue = target.y;
    Settings.Z.CurrentValue = target.z;
}

void TargetFollower::OnLateUpdate() {
    if (!followTarget) return;
    Vector3 target = followTarget->Position();
    int i = 0;
    for (Axis* axis : {&Settings.X, &Settings.Y, &Settings.Z}) {
        if (axis->AxisInterval == AxisInterval::Automatic) axis->targetValue = target[i];
        axis->Step();
        i++;
    }
    const auto& [x, y, z] = Settings;
    Vector3 lookOffset{x.CenterValue(), y.CenterValue(), z.CenterValue()};
    node->SetPlace({x.CurrentValue, y.CurrentValue, z.CurrentValue}, LookRotation(Forward + lookOffset));
}

}  // namespace game
