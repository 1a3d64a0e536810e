// Collider: the shape by which queries find a node. It moves nothing and reports no contact by itself.
//
// Boxes, spheres and capsules are given in the node's own units and follow its place, rotation and scale; a negative
// scale mirrors the centre, never the size. A collider counts in queries while it is active and enabled. Whether one
// is exactly a box: As<BoxCollider>(collider).
#pragma once

#include "engine/core/Bounds.h"
#include "engine/physics/Solid.h"
#include "engine/scene/Node.h"

namespace engine {

class Collider : public Component {
public:
    // To be read only: queries treat triggers like all others, and masks tell them apart.
    bool isTrigger = false;

    const Vector3& Center() const { return center; }
    void SetCenter(const Vector3& value);

    // Along the world's axes. Right at once after a move, also for a collider that is off.
    Bounds WorldBounds() const { return InWorld().Around(); }
    // The shape where it is now.
    virtual Solid InWorld() const = 0;

    void OnEnable() override;
    void OnDisable() override;

    FIELDS(isTrigger, center)

protected:
    // Call it after each change of the shape.
    void Reshape();

private:
    friend class Physics;
    Vector3 center{0};

    // What queries know of it while it counts.
    Collider* next = nullptr;   // in the same list
    Collider** link = nullptr;  // what points to it there; none while it doesn't count
    Bounds bounds;
    uint32_t layerBit = 0;
    uint32_t movesSeen = 0;
    Solid solid;
};

}  // namespace engine
