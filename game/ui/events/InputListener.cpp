#include "game/ui/events/InputListener.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/scene/Calls.h"
#include "game/app/AudioSystem.h"
#include "game/app/MainBase.h"
#include "game/app/services/InputService.h"

namespace game {

namespace {

// Whether it goes on with quick clicks whose first one another button took, like the second half of a double click. That one has
// opened or closed a screen; what lies in its place now wasn't meant. Who clicks on and on gets through all the same.
bool IsMeantForAnother(InputListener& button, Vector2 place) {
    constexpr double LongestPause = 0.4, Longest = 1;  // seconds
    constexpr float Near = 40;                         // pixels
    static Ref<InputListener> first;
    static Vector2 firstPlace;
    static double begin = 0, last = 0;

    const double now = Time::UnscaledNow();
    const bool goesOn = now < last + LongestPause && now < begin + Longest;
    last = now;
    if (first != &button && goesOn && glm::distance(place, firstPlace) < Near) return true;
    first = &button;
    firstPlace = place;
    begin = now;
    return false;
}

}  // namespace

void InputListener::OnPointerClick(const PointerEvent& event) {
    const bool isTouch = event.pointer >= 0;  // not a key
    if (InputService::Get().WasInputUsed() || (isTouch && IsMeantForAnother(*this, event.position))) return;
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
