/*
 * Opens and hides a canvas on client events. OnCreate registers for each event and hides the node,
 * OnDestroy takes the registrations back, and between them OnClientEventHandler switches the
 * canvas.
 */
#include "game/sdk/pelo/AdCanvas.h"

#include <stdexcept>

#include "engine/input/Input.h"
#include "engine/ui/CanvasGroup.h"
#include "game/app/AudioSystem.h"
#include "game/app/services/UiEventService.h"

namespace game {

namespace {

constexpr float InputDelay = 0.3f;  // seconds; longer than any frame

}  // namespace

void AdCanvas::OnCreate() {
    for (ClientEventId event : events) ClientEventDispatcher::Instance().AddListener(event, this);
    if (auto* group = Get<CanvasGroup>()) group->opacity = 1;
    CloseButton().onClick.Add([this] {
        AudioSystem::Play(SoundEffectId::Click);
        OnClickClose();
    });
    node->SetActive(false);
}

void AdCanvas::OnDestroy() {
    // The dispatcher keeps plain pointers, so an event left out here would later call a destroyed
    // canvas.
    for (ClientEventId event : events) ClientEventDispatcher::Instance().RemoveListener(event, this);
}

Button& AdCanvas::CloseButton() const {
    const Node* close = node->Find("Panel/AD/Close");
    auto* button = close ? close->Get<Button>() : nullptr;
    if (!button) throw std::runtime_error(node->Path() + " has no button at Panel/AD/Close");
    return *button;
}

void AdCanvas::OnClientEventHandler(ClientEventId id, const JsonList& args) {
    // The list needs at least one event, as front() of an empty one is undefined.
    id == events.front() ? Show(args) : node->SetActive(false);
}

void CoveringAdCanvas::OnEnable() {
    UiEventService::Get().SetInputPressDelay(InputDelay);
}

void CoveringAdCanvas::OnUpdate() {
    // Set anew each frame, because a single delay of 0.3 seconds would run out while the canvas is
    // still open.
    UiEventService::Get().SetInputPressDelay(InputDelay);
    if (Input::WentDown(Key::Escape) || Input::WentDown(Key::Enter) || Input::WentDown(Key::Space)) OnClickClose();
}

}  // namespace game
