// Aiming, hitting and pushing. Part of Tools.
#pragma once

#include <functional>
#include <span>
#include <vector>

#include "engine/core/Math.h"
#include "game/foundation/Namespace.h"

namespace engine {
class Node;
}

namespace game {

class AimTools {
public:
    // Where to aim so that a shot meets a target that keeps its velocity.
    static Vector3 FirstOrderIntercept(const Vector3& shooterPosition, const Vector3& shooterVelocity, float shotSpeed,
                                       const Vector3& targetPosition, const Vector3& targetVelocity);
    // Seconds; 0 when the shot can't reach it.
    static float FirstOrderInterceptTime(float shotSpeed, const Vector3& relativePosition, const Vector3& relativeVelocity);

    // The velocity that bends a shot towards the target nearest to its way, within 30 units and the angle in degrees.
    static Vector3 autoAimToTarget(std::span<Node* const> targets, const Vector3& position, const Vector3& velocity,
                                   float maxAngle);
    static void getEnemiesInCone(std::span<Node* const> targets, const Vector3& origin, const Vector3& forward, float coneAngle,
                                 float range, std::vector<Node*>& result);

    // Moves the position to the ground below it. False when there is none.
    static bool raycastDown(Vector3& position, float distance, int layerMask);

    // Pushes a ragdoll, and one of its first two limbs sideways. `push` applies a force to a node.
    using Push = std::function<void(Node*, const Vector3& force)>;
    static void randomRagdollForce(Node* ragdoll, const Node& reference, const Vector3& force, const Push& push);
    static bool returnColDmgBasedOnSpeedAndMass(float relativeSpeed, float mass, float threshold) {
        return relativeSpeed * mass > threshold;
    }
};

}  // namespace game
