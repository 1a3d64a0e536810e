#include "engine/physics/Solid.h"

#include <BulletCollision/NarrowPhaseCollision/btVoronoiSimplexSolver.h>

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

btVector3 ToLibrary(const Vector3& v) {
    return {v.x, v.y, v.z};
}
Vector3 FromLibrary(const btVector3& v) {
    return {v.x(), v.y(), v.z()};
}

// The corner of a solid's core that lies furthest along a direction, from its centre.
Vector3 Corner(const Solid& solid, const Vector3& direction) {
    Vector3 along = direction * solid.axes, corner{0};
    for (int i = 0; i < 3; i++) corner += solid.axes[i] * std::copysign(solid.half[i], along[i]);
    return corner;
}

// The part of a core that can be the nearest to another one.
Solid Beside(const Solid& other, Solid solid) {
    Vector3 at = (other.center - solid.center) * solid.axes, reach{0};
    for (int i = 0; i < 3; i++) reach += glm::abs(other.axes[i] * solid.axes) * other.half[i];
    Vector3 low = glm::clamp(at - reach, -solid.half, solid.half), high = glm::clamp(at + reach, -solid.half, solid.half);
    solid.center += solid.axes * ((low + high) / 2.0f);
    solid.half = (high - low) / 2.0f;
    return solid;
}

// Between two cores.
struct Gap {
    float size = 0;     // 0 when they cut into each other
    Vector3 normal{0};  // from the first to the second
};

// The widest gap between two planes that part the cores. Walks over the differences of their points to the one nearest to zero.
// Long ones would cost precision, and so would a long way from the world's origin: so it walks only where they lie beside each
// other, and all is relative to the first centre.
Gap Between(const Solid& first, const Solid& second) {
    btVoronoiSimplexSolver simplex;
    simplex.setEqualVertexThreshold(1e-10f);
    simplex.reset();
    const Solid partOfFirst = Beside(second, first), partOfSecond = Beside(partOfFirst, second);
    auto furthest = [&](const Solid& solid, const Vector3& way) { return solid.center - first.center + Corner(solid, way); };
    Vector3 way = partOfSecond.center - partOfFirst.center;
    float square = std::numeric_limits<float>::max();
    btVector3 nearest;
    Gap widest;
    for (int step = 0; step < 32; step++) {
        float room = glm::dot(way, furthest(second, -way) - furthest(first, way)), length = glm::length(way);
        if (room > widest.size * length) widest = {room / length, way / length};
        Vector3 a = furthest(partOfFirst, way), b = furthest(partOfSecond, -way);
        if (square - glm::dot(way, b - a) <= 1e-6f * square) break;
        simplex.addVertex(ToLibrary(b - a), ToLibrary(b), ToLibrary(a));
        if (!simplex.closest(nearest) || simplex.fullSimplex()) break;
        if (nearest.length2() < 1e-10f || nearest.length2() >= square) break;
        way = FromLibrary(nearest);
        square = nearest.length2();
    }
    return widest;
}

Solid WithoutSkin(Solid solid) {
    if (solid.radius > Solid::Skin)
        solid.radius -= Solid::Skin;
    else
        solid.half = glm::max(solid.half - Solid::Skin, 0.0f);
    return solid;
}

// Where two solids touch, on the first. Flat sides touch in many points: the one nearest to the middle tells most.
Vector3 Touch(const Solid& first, const Solid& second) {
    Vector3 point = first.Nearest(second.center);
    for (int step = 0; step < 256; step++) {
        Vector3 other = second.Nearest(point);
        if (glm::distance(other, point) < 2 * Solid::Skin) break;
        point = first.Nearest(other);
    }
    return point;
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
    // Moves up to the plane that keeps the two apart, until there is no room left. One that needs many steps only grazes.
    Solid other = WithoutSkin(moving);
    float distance = 0, approach = 1;
    Vector3 normal{0};
    for (int step = 0; step < 32; step++) {
        other.center = moving.center + direction * distance;
        Gap gap = Between(*this, other);
        gap.size -= radius + other.radius;
        if (gap.size < Skin / 10) {
            if (step == 0) return Contact{0, Nearest(moving.center), -direction};
            distance = std::max(distance - (Skin - gap.size) / approach, 0.0f);
            Solid there = moving;
            there.center += direction * distance;
            return Contact{distance, Touch(*this, there), Straightened(normal)};
        }
        normal = gap.normal;
        approach = -glm::dot(normal, direction);
        if (approach <= 0) return std::nullopt;
        distance += gap.size / approach;
        if (!(distance <= length)) return std::nullopt;
    }
    return std::nullopt;
}

}  // namespace engine
