/*
 * Computes aim points, target choices and pushes from positions and velocities. The functions keep
 * no state between calls, and results come back by value or through reference parameters.
 * FirstOrderIntercept rests on FirstOrderInterceptTime; the others stand alone.
 */
#include "game/foundation/tools/AimTools.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Node.h"

namespace game {

Vector3 AimTools::FirstOrderIntercept(const Vector3& shooterPosition, const Vector3& shooterVelocity, float shotSpeed,
                                      const Vector3& targetPosition, const Vector3& targetVelocity) {
    // Seen from the moving shooter, so the aim point is shifted by the relative velocity and isn't
    // the target's future place in the world unless the shooter stands still.
    Vector3 velocity = targetVelocity - shooterVelocity;
    return targetPosition + FirstOrderInterceptTime(shotSpeed, targetPosition - shooterPosition, velocity) * velocity;
}

float AimTools::FirstOrderInterceptTime(float shotSpeed, const Vector3& relativePosition, const Vector3& relativeVelocity) {
    float speedSquared = glm::dot(relativeVelocity, relativeVelocity);
    // A target at rest relative to the shooter needs no lead.
    if (speedSquared < 0.001f) return 0;

    // a t² + b t + c = 0: the shot has come as far as the target.
    float a = speedSquared - shotSpeed * shotSpeed;
    float b = 2 * glm::dot(relativeVelocity, relativePosition);
    float c = glm::dot(relativePosition, relativePosition);
    // At equal speeds the square term vanishes, leaving t = -c / b. A target 10 away that
    // approaches at 5, with a shot speed of 5, gives b = -100, c = 100 and 1 second.
    if (std::abs(a) < 0.001f) return b == 0 ? 0 : std::max(-c / b, 0.0f);
    float root = b * b - 4 * a * c;
    if (root < 0) return 0;
    // A target 30 away that flees at 5 from a shot of speed 10 gives -2 and 6; the negative time
    // is dropped below.
    float first = (-b + std::sqrt(root)) / (2 * a), second = (-b - std::sqrt(root)) / (2 * a);
    if (first > 0 && second > 0) return std::min(first, second);
    return std::max({first, second, 0.0f});
}

Vector3 AimTools::autoAimToTarget(std::span<Node* const> targets, const Vector3& position, const Vector3& velocity,
                                  float maxAngle) {
    const Node* best = nullptr;
    float smallest = maxAngle;
    for (const Node* target : targets) {
        Vector3 way = target->Position() - position;
        float angle = Angle(velocity, way);
        // `smallest` starts at the limit and shrinks with each match; at equal angles the later
        // target wins.
        if (glm::length(way) >= 30 || angle > smallest) continue;
        smallest = angle;
        best = target;
    }
    // Without a target the shot keeps its direction at double speed. With one it flies at triple
    // speed in the ground plane, with a fixed height component of 0.1.
    if (!best) return 2.0f * velocity;
    Vector3 way = best->Position() - position;
    float direction = std::atan2(way.z, way.x), speed = 3 * glm::length(velocity);
    return {std::cos(direction) * speed, 0.1f, std::sin(direction) * speed};
}

void AimTools::getEnemiesInCone(std::span<Node* const> targets, const Vector3& origin, const Vector3& forward, float coneAngle,
                                float range, std::vector<Node*>& result) {
    // Multiplying by this drops the height, so range and angle are measured on the ground.
    const Vector3 ground(1, 0, 1);
    for (Node* target : targets) {
        Vector3 way = (target->Position() - origin) * ground;
        // `coneAngle` is the full opening: 60 admits 30 degrees to either side. Matches are
        // appended, and `result` isn't cleared.
        if (glm::length(way) < range && Angle(forward * ground, way) < coneAngle / 2) result.push_back(target);
    }
}

bool AimTools::raycastDown(Vector3& position, float distance, int layerMask) {
    Hit hit;
    if (Physics::Ray(position, -Up, distance, layerMask, {&hit, 1}) == 0) return false;
    position = hit.point;
    return true;
}

void AimTools::randomRagdollForce(Node* ragdoll, const Node& reference, const Vector3& force, const Push& push) {
    push(ragdoll, force);
    if (ragdoll->ChildCount() < 2) return;
    int chosen = Random::Int(0, 5);
    if (chosen == 4) return;
    Vector3 axis = chosen < 2 ? reference.Forward() : reference.Right();
    // 0 and 2 push child 0 along the negated axis, 1 and 3 push child 1; 4 has left only the main
    // push.
    if (chosen % 2 == 0) axis = -axis;
    push(ragdoll->Child(chosen % 2), glm::cross(axis, force) * Random::Float(10, 30) / 100.0f);
}

}  // namespace game
