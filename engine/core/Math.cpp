/*
 * Converts colors, builds rotations from angles, axes or directions, reads them back, and
 * measures, blends and steps between values. The blends send their share through one clamp, and
 * the angles of a rotation come back through one wrap into [0, 360). Several functions give
 * degenerate input, such as an axis of no length, a fixed result where a plain division would give
 * NaN.
 */
#include "engine/core/Math.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace engine {

namespace {

float HeldShare(float share) {
    return std::clamp(share, 0.0f, 1.0f);
}

float InFullTurn(float degrees) {
    degrees = std::fmod(degrees, 360.0f);
    if (degrees < 0) degrees += 360;
    // Adding 360 to a tiny negative angle such as -1e-6 rounds to exactly 360, which has to become
    // 0 to stay below a full turn.
    return degrees >= 360 ? 0 : degrees;
}

}  // namespace

Color32 ToColor32(Color color) {
    // Clamped before the cast, which would otherwise wrap around. Rounds to the nearest: 0.5 gives
    // 127.5 and so 128.
    auto byte = [](float value) { return static_cast<uint8_t>(std::lround(std::clamp(value, 0.0f, 1.0f) * 255)); };
    return {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
}

Color ToColor(Color32 color) {
    return {color.r / 255.0f, color.g / 255.0f, color.b / 255.0f, color.a / 255.0f};
}

Quaternion AngleAxis(float degrees, Vector3 axis) {
    float length = glm::length(axis);
    return length > 0 ? glm::angleAxis(glm::radians(degrees), axis / length) : NoRotation;
}

Quaternion FromAngles(Vector3 degrees) {
    return AngleAxis(degrees.y, Up) * AngleAxis(degrees.x, Right) * AngleAxis(degrees.z, Forward);
}

Vector3 ToAngles(Quaternion rotation) {
    glm::dmat3 m = glm::mat3_cast(glm::dquat(rotation));
    glm::dvec3 right = m[0], forward = m[2];
    double cosine = std::hypot(forward.x, forward.z);
    // The third column is where forward ends up, and its y is minus the sine of the turn about x.
    // As the cosine is not negative, this angle lies within -90 to 90: y = -0.5 gives 30, y = 0.5
    // gives -30 and so 330.
    Vector3 radians{std::atan2(-forward.y, cosine), 0, 0};
    if (cosine > 1e-4) {
        // The turn about z is what is left without the one about y, so that near the poles both make up for each other.
        glm::dvec2 ahead = glm::dvec2(forward.z, forward.x) / cosine;
        double x = right.x * ahead.x - right.z * ahead.y, z = right.x * ahead.y + right.z * ahead.x;
        radians.y = std::atan2(ahead.y, ahead.x);
        // Without the turn about y, right is (cos z, cos x * sin z, sin x * sin z), so this
        // difference adds up to sin z.
        radians.z = std::atan2(right.y * cosine - z * forward.y, x);
    } else {  // looks straight up or down: the turn about z shows as one about y
        radians.y = std::atan2(-right.z, right.x);
    }
    Vector3 degrees = glm::degrees(radians);
    return {InFullTurn(degrees.x), InFullTurn(degrees.y), InFullTurn(degrees.z)};
}

Quaternion LookRotation(Vector3 forward, Vector3 up) {
    float length = glm::length(forward);
    // Written as a negation so that a NaN length ends here too.
    if (!(length > 0)) return NoRotation;
    forward /= length;
    Vector3 right = glm::cross(up, forward);
    // With `up` along `forward` the cross product is about zero and has no direction, so another
    // axis that surely isn't parallel steps in.
    if (glm::dot(right, right) < 1e-10f) right = glm::cross(std::abs(forward.y) > 0.9f ? Forward : Up, forward);
    right = glm::normalize(right);
    return glm::normalize(glm::quat_cast(glm::mat3(right, glm::cross(forward, right), forward)));
}

// By the arc tangent: the arc cosine can't tell small angles apart.
float Angle(Quaternion a, Quaternion b) {
    Quaternion turn = glm::conjugate(a) * b;
    // A quaternion and its negative are the same rotation; the absolute w picks the shorter way,
    // so the result is 0 to 180.
    return glm::degrees(2 * std::atan2(glm::length(Vector3(turn.x, turn.y, turn.z)), std::abs(turn.w)));
}

float Angle(Vector3 a, Vector3 b) {
    return glm::degrees(std::atan2(glm::length(glm::cross(a, b)), glm::dot(a, b)));
}

float SignedAngle(Vector3 from, Vector3 to, Vector3 axis) {
    float angle = Angle(from, to);
    return glm::dot(axis, glm::cross(from, to)) < 0 ? -angle : angle;
}

float Lerp(float a, float b, float share) {
    return a + (b - a) * HeldShare(share);
}

Vector3 Lerp(Vector3 a, Vector3 b, float share) {
    return a + (b - a) * HeldShare(share);
}

Quaternion Slerp(Quaternion a, Quaternion b, float share) {
    return glm::normalize(glm::slerp(a, b, HeldShare(share)));
}

float MoveTowards(float now, float target, float step) {
    return std::abs(target - now) <= step ? target : now + std::copysign(step, target - now);
}

Vector3 MoveTowards(Vector3 now, Vector3 target, float step) {
    Vector3 way = target - now;
    float length = glm::length(way);
    // The test for 0 keeps a negative step from dividing by a zero length.
    return length <= step || length == 0 ? target : now + way / length * step;
}

Quaternion RotateTowards(Quaternion now, Quaternion target, float degrees) {
    float angle = Angle(now, target);
    // For 90 degrees apart and a step of 30 this goes a third of the way.
    return angle <= degrees ? target : Slerp(now, target, degrees / angle);
}

Vector3 Divided(const Vector3& a, const Vector3& b) {
    auto divide = [](float x, float y) { return y == 0 ? 0 : x / y; };
    return {divide(a.x, b.x), divide(a.y, b.y), divide(a.z, b.z)};
}

bool AboutEqual(float a, float b) {
    // Needed for equal infinities, whose difference is NaN.
    if (a == b) return true;
    float difference = std::abs(a - b);
    return std::isfinite(difference) && difference <= 1e-6f * std::max({1.0f, std::abs(a), std::abs(b)});
}

int ToInt(double value) {
    if (std::isnan(value)) return 0;
    // A double holds both bounds exactly, so the cast stays within an int.
    constexpr double lowest = std::numeric_limits<int>::min(), highest = std::numeric_limits<int>::max();
    return static_cast<int>(std::clamp(value, lowest, highest));
}

}  // namespace engine
