#include "game/ui/menu/Toy.h"

#include "engine/animation/StateMachine.h"
#include "engine/graphics/Renderer.h"
#include "game/app/AudioSystem.h"

namespace game {

namespace {

constexpr float Flat = 0.1f;  // shadows and the ground don't count

float DistanceTo(const Bounds& box, const Vector3& eye, const Vector3& direction) {
    const Vector3 a = (box.min - eye) / direction, b = (box.max - eye) / direction;
    const Vector3 in = glm::min(a, b), out = glm::max(a, b);
    const float first = std::max({in.x, in.y, in.z, 0.0f}), last = std::min({out.x, out.y, out.z});
    return first <= last ? first : INFINITY;
}

}  // namespace

float Toy::DistanceTo(const Vector3& eye, const Vector3& direction) const {
    float nearest = INFINITY;
    for (const Renderer* renderer : node->GetAllBelow<Renderer>()) {
        const Bounds box = renderer->WorldBounds();
        if (box.Size().y > Flat) nearest = std::min(nearest, game::DistanceTo(box, eye, direction));
    }
    return nearest;
}

void Toy::Touch() {
    static const Curve along({{0, 0}, {0.15f, 1}, {0.4f, -0.7f}, {0.62f, 0.35f}, {0.82f, -0.15f}, {1, 0}});
    if (size == Vector3(0)) size = node->LocalScale();
    spring.Cancel();
    node->SetLocalScale(size);
    spring = Tweens::Scale(node, size * Vector3(1.1f, 0.82f, 1.1f), 0.7f, {.along = along});

    AudioSystem::Play(sound);
    if (auto* noticing = figure ? figure->GetBelow<StateMachine>() : nullptr) noticing->SetTrigger("Fidget");
}

}  // namespace game
