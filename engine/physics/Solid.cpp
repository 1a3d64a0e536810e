#include "engine/physics/Solid.h"

#include <BulletCollision/NarrowPhaseCollision/btGjkEpa3.h>

#include <algorithm>
#include <cmath>
#include <limits>

namespace engine {

namespace {

constexpr float Never = std::numeric_limits<float>::infinity();

// Where a ray comes into a box around the origin, and through which side; never when it starts inside or misses.
float EnterBox(const Vector3& origin, const Vector3& direction, const Vector3& half, int& side) {
    float enter = -Never, leave = Never;
    for (int i = 0; i < 3; i++) {
        if (direction[i] == 0) {
            if (std::abs(origin[i]) > half[i]) return Never;
            continue;
        }
        float near = (-std::copysign(half[i], direction[i]) - origin[i]) / direction[i];
        float far = (std::copysign(half[i], direction[i]) - origin[i]) / direction[i];
        if (near > enter) enter = near, side = i;
        leave = std::min(leave, far);
    }
    return enter >= 0 && enter <= leave ? enter : Never;
}

// The same for a ball around the origin; with an axis for an endless pipe along it.
float EnterRound(Vector3 origin, Vector3 direction, float radius, int axis = -1) {
    if (axis >= 0) origin[axis] = direction[axis] = 0;
    float speed = glm::dot(direction, direction);
    if (speed == 0) return Never;
    float closest = -glm::dot(origin, direction) / speed;
    Vector3 off = origin + direction * closest;
    float room = radius * radius - glm::dot(off, off);
    if (room < 0) return Never;
    float enter = closest - std::sqrt(room / speed);
    return enter >= 0 ? enter : Never;
}

// The core of a solid as the library wants to see it. Places are relative to the other solid, so that a long way from
// the origin costs no precision.
struct Core {
    const Solid& solid;
    btVector3 center;

    const btTransform& getWorldTransform() const { return btTransform::getIdentity(); }
    btVector3 getLocalSupportWithMargin(const btVector3& direction) const {
        btVector3 corner = center;
        for (int i = 0; i < 3; i++) {
            const Vector3& axis = solid.axes[i];
            float along = axis.x * direction.x() + axis.y * direction.y() + axis.z * direction.z();
            float reach = std::copysign(solid.half[i], along);
            corner += btVector3(axis.x * reach, axis.y * reach, axis.z * reach);
        }
        return corner;
    }
};

btVector3 ToLibrary(const Vector3& v) {
    return {v.x, v.y, v.z};
}
Vector3 FromLibrary(const btVector3& v) {
    return {v.x(), v.y(), v.z()};
}

Solid WithoutSkin(Solid solid) {
    if (solid.radius > Solid::Skin)
        solid.radius -= Solid::Skin;
    else
        solid.half = glm::max(solid.half - Solid::Skin, 0.0f);
    return solid;
}

// So that the side of a box that stands straight has a straight normal.
Vector3 Straightened(Vector3 normal) {
    for (int i = 0; i < 3; i++)
        if (std::abs(normal[i]) < 1e-4f) normal[i] = 0;
    return glm::normalize(normal);
}

}  // namespace

Bounds Solid::Around() const {
    Vector3 reach(radius);
    for (int i = 0; i < 3; i++) reach += glm::abs(axes[i]) * half[i];
    return {center - reach, center + reach};
}

Vector3 Solid::Nearest(const Vector3& point) const {
    Vector3 local = (point - center) * axes;
    Vector3 core = glm::clamp(local, -half, half);
    Vector3 way = local - core;
    float length = glm::length(way);
    if (length <= radius) return point;
    return center + axes * (core + way * (radius / length));
}

std::optional<Solid::Contact> Solid::Enter(const Vector3& origin, const Vector3& direction, float length) const {
    Vector3 from = (origin - center) * axes, way = direction * axes, normal{0};
    float distance;
    if (radius == 0) {
        int side = 0;
        distance = EnterBox(from, way, half, side);
        normal[side] = way[side] > 0 ? -1 : 1;
    } else {
        if (Nearest(origin) == origin) return std::nullopt;
        int axis = half.x > 0 ? 0 : half.y > 0 ? 1 : 2;
        Vector3 end{0};
        end[axis] = half[axis];
        distance = std::min(EnterRound(from - end, way, radius), EnterRound(from + end, way, radius));
        float pipe = EnterRound(from, way, radius, axis);
        if (pipe < distance && std::abs(from[axis] + way[axis] * pipe) < half[axis]) distance = pipe;
        if (distance < Never) {
            Vector3 at = from + way * distance;
            normal = (at - glm::clamp(at, -half, half)) / radius;
        }
    }
    if (!(distance <= length) || distance == Never) return std::nullopt;
    return Contact{distance, origin + direction * distance, axes * normal};
}

std::optional<Solid::Contact> Solid::Meet(const Solid& moving, const Vector3& direction, float length) const {
    // Moves up to the plane that keeps the two apart, until there is no room left. The plane is found between the cores;
    // one that needs many steps only grazes.
    Solid other = WithoutSkin(moving);
    float room = other.radius + radius, distance = 0, approach = 1;
    Contact contact;
    for (int step = 0; step < 32; step++) {
        Vector3 at = moving.center + direction * distance;
        Core mine{*this, {0, 0, 0}}, its{other, ToLibrary(at - center)};
        btGjkEpaSolver3::sResults found;
        bool apart = btGjkEpaSolver3_Distance(its, mine, its.center, found);
        float gap = apart ? found.distance - room : 0;
        if (apart) contact.point = center + FromLibrary(found.witnesses[1]) + FromLibrary(found.normal) * radius;
        if (gap < Skin / 10) {
            if (step == 0) return Contact{0, Nearest(moving.center)};
            contact.distance = std::max(distance - (Skin - gap) / approach, 0.0f);
            contact.normal = Straightened(contact.normal);
            // Two flat sides meet in many points: the one in the middle tells most.
            Solid there = moving;
            there.center += direction * contact.distance;
            Vector3 middle = Nearest(there.center);
            if (glm::distance(there.Nearest(middle), middle) < 2 * Skin) contact.point = middle;
            return contact;
        }
        contact.normal = FromLibrary(found.normal);
        approach = -glm::dot(contact.normal, direction);
        if (approach <= 0) return std::nullopt;
        distance += gap / approach;
        if (!(distance <= length)) return std::nullopt;
    }
    return std::nullopt;
}

}  // namespace engine
