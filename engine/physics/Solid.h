// Solid: a shape in the world that can be tested against others.
//
// A core box, thickened by a radius all around: without a radius it is a plain box, with a radius and no half size a
// sphere, with one half size a capsule.
#pragma once

#include <optional>

#include "engine/core/Bounds.h"
#include "engine/core/Math.h"

namespace engine {

struct Solid {
    Vector3 center{0};
    glm::mat3 axes{1};
    Vector3 half{0};
    float radius = 0;

    // Less deep than this is touching, not cutting in.
    static constexpr float Skin = 0.001f;

    Bounds Around() const;
    // The nearest point of the solid; the point itself when it lies inside.
    Vector3 Nearest(const Vector3& point) const;

    struct Contact {
        float distance = 0;  // on the way to it
        Vector3 point{0};    // on this solid
        Vector3 normal{0};   // away from this solid, unless it starts inside: then against the way
    };
    // Where a ray comes in from outside. The direction has unit length here and below.
    std::optional<Contact> Enter(const Vector3& origin, const Vector3& direction, float length) const;
    // Where another solid first cuts into this one on its way, its start included.
    std::optional<Contact> Meet(const Solid& moving, const Vector3& direction, float length) const;
};

}  // namespace engine
