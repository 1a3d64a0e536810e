/*
 * Finds where a ray meets a toy's visible meshes, and plays the toy's answer to a touch. Each
 * renderer's box is tried first, and only where the ray meets it are the triangles tested one by
 * one.
 */
#include "game/ui/menu/Toy.h"

#define GLM_ENABLE_EXPERIMENTAL
#include <glm/gtx/intersect.hpp>

#include "engine/animation/StateMachine.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/SkinnedMeshRenderer.h"
#include "game/app/AudioSystem.h"

namespace game {

namespace {

constexpr float Flat = 0.1f;  // shadows and the ground don't count

// The ray is inside the box once it has entered on all three axes and before it leaves on one.
// Entering at 2, 5 and 1 and leaving at 4, 9 and 8 is a miss, since 5 > 4. The 0 rules out boxes
// behind the eye.
bool Meets(const Bounds& box, const Vector3& eye, const Vector3& direction) {
    const Vector3 a = (box.min - eye) / direction, b = (box.max - eye) / direction;
    const Vector3 in = glm::min(a, b), out = glm::max(a, b);
    return std::max({in.x, in.y, in.z, 0.0f}) <= std::min({out.x, out.y, out.z});
}

float DistanceTo(const MeshData& mesh, const Vector3& eye, const Vector3& direction) {
    float nearest = INFINITY;
    for (size_t i = 0; i + 2 < mesh.triangles.size(); i += 3) {
        const Vector3 &a = mesh.positions[mesh.triangles[i]], &b = mesh.positions[mesh.triangles[i + 1]],
                      &c = mesh.positions[mesh.triangles[i + 2]];
        Vector2 place;
        float distance = 0;
        if (glm::intersectRayTriangle(eye, direction, a, b, c, place, distance) && distance > 0)
            nearest = std::min(nearest, distance);
    }
    return nearest;
}

}  // namespace

float Toy::DistanceTo(const Vector3& eye, const Vector3& direction) const {
    float nearest = INFINITY;
    for (const Renderer* renderer : node->GetAllBelow<Renderer>()) {
        const Bounds box = renderer->WorldBounds();
        if (box.Size().y <= Flat || !Meets(box, eye, direction)) continue;
        // A posed skin is tested with the world's ray as it is.
        if (auto* skinned = dynamic_cast<const SkinnedMeshRenderer*>(renderer); skinned && skinned->Posed()) {
            nearest = std::min(nearest, game::DistanceTo(skinned->Posed()->Data(), eye, direction));
        } else if (auto* still = dynamic_cast<const MeshRenderer*>(renderer); still && still->mesh) {
            // The ray goes into the mesh's space instead of every vertex into the world. The 1
            // lets the eye be shifted, the 0 keeps the direction free of it. The direction isn't
            // normalized, so distances remain comparable between renderers.
            const Matrix toMesh = glm::inverse(renderer->node->ToWorld());
            nearest = std::min(nearest,
                               game::DistanceTo(still->mesh->Data(), toMesh * Vector4(eye, 1), toMesh * Vector4(direction, 0)));
        }
    }
    return nearest;
}

void Toy::Touch() {
    static const Curve along({{0, 0}, {0.15f, 1}, {0.4f, -0.7f}, {0.62f, 0.35f}, {0.82f, -0.15f}, {1, 0}});
    // The scale at rest is taken once, at the first touch. Going back to it before each new spring
    // keeps quick taps from building on a half-squashed size.
    if (size == Vector3(0)) size = node->LocalScale();
    spring.Cancel();
    node->SetLocalScale(size);
    spring = Tweens::Scale(node, size * Vector3(1.1f, 0.82f, 1.1f), 0.7f, {.along = along});

    AudioSystem::Play(sound);
    if (auto* noticing = figure ? figure->GetBelow<StateMachine>() : nullptr) noticing->SetTrigger("Fidget");
}

}  // namespace game
