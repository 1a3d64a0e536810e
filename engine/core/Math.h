// Vectors, rotations and the few operations on them that glm leaves out.
//
// The world is left-handed: x right, y up, z forward. Angles are degrees.
#pragma once

#include <glm/glm.hpp>
#include <glm/gtc/matrix_transform.hpp>
#include <glm/gtc/quaternion.hpp>

#include <cstdint>

namespace engine {

using Vector2 = glm::vec2;
using Vector3 = glm::vec3;
using Vector4 = glm::vec4;
using Quaternion = glm::quat;
using Matrix = glm::mat4;

struct Color {
    float r = 1, g = 1, b = 1, a = 1;
    bool operator==(const Color&) const = default;
};
struct Color32 {
    uint8_t r = 255, g = 255, b = 255, a = 255;
    bool operator==(const Color32&) const = default;
};
Color32 ToColor32(Color color);
Color ToColor(Color32 color);

inline constexpr Vector3 Up{0, 1, 0}, Right{1, 0, 0}, Forward{0, 0, 1};
inline constexpr Quaternion NoRotation{1, 0, 0, 0};  // w, x, y, z

// Turns about z, then x, then y. Angles read back in [0, 360).
Quaternion FromAngles(Vector3 degrees);
Vector3 ToAngles(Quaternion rotation);
Quaternion AngleAxis(float degrees, Vector3 axis);
// Looks along `forward`, which may have any length but zero (then no rotation).
Quaternion LookRotation(Vector3 forward, Vector3 up = Up);

float Angle(Quaternion a, Quaternion b);
float Angle(Vector3 a, Vector3 b);
float SignedAngle(Vector3 from, Vector3 to, Vector3 axis);

// `share` is held in 0 to 1.
float Lerp(float a, float b, float share);
Vector3 Lerp(Vector3 a, Vector3 b, float share);
Quaternion Slerp(Quaternion a, Quaternion b, float share);

// Goes from `now` towards `target` by at most `step`.
float MoveTowards(float now, float target, float step);
Vector3 MoveTowards(Vector3 now, Vector3 target, float step);
Quaternion RotateTowards(Quaternion now, Quaternion target, float degrees);

// Axis by axis; 0 where b is.
Vector3 Divided(const Vector3& a, const Vector3& b);

// |a - b| <= 1e-6 x max(1, |a|, |b|)
bool AboutEqual(float a, float b);
// Truncates; what lies beyond an int becomes the nearest one, NaN becomes 0.
int ToInt(double value);

}  // namespace engine
