#include "game/ui/events/InputListener.h"

#include "engine/core/Log.h"
#include "engine/scene/Calls.h"
#include "game/app/AudioSystem.h"
#include "game/app/MainBase.h"
#include "game/app/services/InputService.h"

namespace game {

void InputListener::OnPointerClick(const PointerEvent&) {
    if (InputService::Get().WasInputUsed()) return;
    InputService::Get().UseInput();
    if (!silent) AudioSystem::Play(SoundEffectId::Click);

    Node* taker = target ? target.Get() : MainBase::_instance ? MainBase::_instance->node : nullptr;
    if (!taker) return engine::Log::Error("{} has nobody to tell of its click", node->Path());
    for (Component* component : taker->Components()) {
        if (component->Type().Name() != componentName) continue;
        Node* from = replacementTarget ? replacementTarget.Get() : node;
        return CallByName(component, methodName, {.text = arg1, .eventId = static_cast<int>(arg2), .node = from});
    }
    engine::Log::Error("{} asks for {}, which {} doesn't have", node->Path(), componentName, taker->Path());
}

}  // namespace game
