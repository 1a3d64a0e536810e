/*
 * Moves a node by the change of its pattern offset from one step to the next, added to wherever
 * the node is now. GetNextPosition advances the state and returns a position without setting it,
 * so it should be called once for each step; the automatic routine does so every frame. In the
 * hopping styles, comparing JumpTime with LandingTime tells a hop from a rest.
 */
#include "game/render/motion/MovementPatternController.h"

#include "engine/core/Time.h"

namespace game {

void MovementPatternController::OnStart() {
    LandingTime = Time::Now();
    if (automatic) ownRoutines.Start(FollowPatternRoutine());
}

Routine MovementPatternController::FollowPatternRoutine() {
    // Once automatic is off the routine ends, and only OnStart starts it.
    while (automatic) {
        node->SetPosition(GetNextPosition(Time::Now(), Time::Delta()));
        co_await NextFrame();
    }
}

Vector3 MovementPatternController::OffsetAt(float way) const {
    return settings.MovementPattern->GetOffset(way, ForwadDirection, RightDirection);
}

Vector3 MovementPatternController::GetNextPosition(double time, float seconds) {
    const Vector3 last = node->Position();
    if (!settings.MovementPattern) return last;
    Vector3 next = CurrentOffset;
    switch (settings.MovementStyle) {
        case MovementStyle::None:
            break;
        case MovementStyle::ConstantSpeed:
            // Read anew because ChangeDirection may have mirrored the pattern: an old offset of 3
            // to the side against a new one of -3 would make the node leap by 6.
            CurrentOffset = OffsetAt(PatternTime);
            PatternTime += settings.MovementSpeed * seconds;
            next = OffsetAt(PatternTime);
            break;
        default:
            if (!IsJumping() && time > LandingTime + settings.JumpInterval) StartJump(time);
            if (IsJumping())
                next = JumpStep(time, seconds);
            else
                CurrentOffset = next = OffsetAt(PatternTime);
    }
    const Vector3 step = next - CurrentOffset;
    CurrentOffset = next;
    return last + step;
}

void MovementPatternController::StartJump(double time) {
    JumpTime = time;
    JumpStartOffset = CurrentOffset;
    // At constant speed, with JumpSpeed 2, MovementSpeed 1 and a rest of 1 second, the hop is 2 *
    // 1 * 1 / (2 - 1) = 2 units: 1 second in the air and 1 at rest make 2 units in 2 seconds.
    // JumpSpeed has to be the greater one, or the distance turns negative.
    if (settings.MovementStyle == MovementStyle::FreeJumping)
        PatternTime += settings.JumpDistance;
    else if (settings.JumpSpeed != settings.MovementSpeed)  // so far that the rest before it is made up for
        PatternTime +=
            settings.JumpSpeed * settings.JumpInterval * settings.MovementSpeed / (settings.JumpSpeed - settings.MovementSpeed);
    JumpTargetOffset = OffsetAt(PatternTime);
}

Vector3 MovementPatternController::JumpStep(double time, float seconds) {
    const float whole = glm::distance(JumpTargetOffset, JumpStartOffset);
    const float passed = glm::distance(CurrentOffset, JumpStartOffset) + settings.JumpSpeed * seconds;
    // A hop that leads nowhere lands at once.
    const float share = whole > 0 ? passed / whole : 1;
    if (share >= 1) LandingTime = time;
    if (JumpObject) JumpObject->SetLocalPosition(UpDirection * jumpCurve.At(share * jumpCurve.Length()) * settings.JumpHeight);
    return Lerp(JumpStartOffset, JumpTargetOffset, share);
}

void MovementPatternController::ChangeDirection() {
    if (RightDirection == Vector3(0)) return;
    const Vector3 normal = glm::normalize(RightDirection);
    // Both ends keep their distance from the current offset, so a hop under way keeps its share:
    // seen from there, an end 4 to the right comes to lie 4 to the left.
    for (Vector3* offset : {&JumpTargetOffset, &JumpStartOffset})
        *offset = CurrentOffset + glm::reflect(*offset - CurrentOffset, normal);
    RightDirection = -RightDirection;
}

}  // namespace game
