// Physics: which colliders lie where.
//
//     std::array<Hit, 20> hits;
//     int count = Physics::Ray(eye, Forward, 50, obstacles, hits);
//     for (const Hit& hit : std::span(hits).first(count)) Inspect(hit.collider->node);
//
// A query sees the scene of this moment, also what changed earlier in the same frame. It finds a collider at most once.
// Hits come nearest first; several at distance 0 by how near they lie to the shape's centre, then by age. With more
// hits than places, the nearest stay. Nothing is allocated.
//
// Masks have bit n for layer n: 0 finds nothing, -1 everything. Lengths are world units, and a direction may have any.
//
// Rays and lines don't find a collider in which they start. Boxes and sweeps do, whatever their way: such a hit has
// distance 0, the normal against the movement, and as its point the collider's nearest one to the shape's centre, or
// that centre itself when it lies inside. Touching is not cutting in: less than 0.001 deep does not count.
#pragma once

#include <optional>
#include <span>

#include "engine/physics/Collider.h"

namespace engine {

struct Hit {
    Ref<Collider> collider;
    Vector3 point{0};
    Vector3 normal{0};  // unit length, away from the surface; zero for one found at the start without a movement
    float distance = 0;
};

class Physics {
public:
    // The colliders that a ray enters. Returns the number of hits.
    static int Ray(const Vector3& origin, const Vector3& direction, float length, int mask, std::span<Hit> hits);
    // The first collider between two points.
    static std::optional<Hit> Line(const Vector3& from, const Vector3& to, int mask);
    // Where a ray enters this collider, whatever others are in its way.
    static std::optional<Hit> Ray(Collider& collider, const Vector3& origin, const Vector3& direction, float length);

    // What a box along the world's axes touches on its way.
    static int BoxCast(const Vector3& center, const Vector3& halfSize, const Vector3& direction, float length, int mask,
                       std::span<Hit> hits);
    // What a collider touches on its way; never itself.
    static int Sweep(const Collider& collider, const Vector3& movement, int mask, std::span<Hit> hits);
    // What a collider cuts into now; never itself.
    static int Overlap(const Collider& collider, int mask, std::span<Hit> hits);

    // Joins the frame, whose end brings all moved colliders up to date.
    static void JoinFrame();

private:
    friend class Collider;
    static void Place(Collider& collider);
    static void Remove(Collider& collider);
    static void Refresh();
    template <class Visit>
    static void EachIn(const Bounds& area, int mask, Visit&& visit);
    static int Cast(const Solid& solid, const Vector3& direction, float length, int mask, std::span<Hit> hits,
                    const Collider* self = nullptr);
};

}  // namespace engine
