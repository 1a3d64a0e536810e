#include "game/ui/menu/Toy.h"

#include "game/app/AudioSystem.h"

namespace game {

void Toy::Touch() {
    Node* springing = body ? body.Get() : node;
    if (size == Vector3(0)) size = springing->LocalScale();
    spring.Cancel();
    springing->SetLocalScale(size);
    static const Curve along({{0, 0}, {0.15f, 1}, {0.4f, -0.7f}, {0.62f, 0.35f}, {0.82f, -0.15f}, {1, 0}});
    spring = Tweens::Scale(springing, size * Vector3(1.1f, 0.82f, 1.1f), 0.7f, {.along = along});

    if (AudioSystem::instance) AudioSystem::instance->playEffectClip(sound, false);
    if (burst) burst->Play();
    if (auto* noticing = figure ? figure->GetBelow<StateMachine>() : nullptr) noticing->SetTrigger("Fidget");
}

}  // namespace game
