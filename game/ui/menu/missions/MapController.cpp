/*
 * Turns the events of one finger into triggers for the things it touches. The first event decides
 * about the whole gesture: unless it was InputDown, nothing happens until the finger is lifted.
 * LetGo then chooses or not, and clears the state for the next gesture.
 */
#include "game/ui/menu/missions/MapController.h"

#include "engine/animation/StateMachine.h"

namespace game {

namespace {

void Tell(const Node* thing, const char* trigger) {
    if (auto* machine = thing ? thing->Get<StateMachine>() : nullptr) machine->SetTrigger(trigger);
}

}  // namespace

void MapController::MapInputGiven(MapInputState state, const Vector3& position, Node* touched) {
    if (state == MapInputState::InputUp) return LetGo(touched);
    if (inputState == MapInputState::None) {
        inputState = state;
        downPosition = lastPosition = Vector2(position);
    }
    if (inputState != MapInputState::InputDown) return;
    if (state == MapInputState::InputMoving) {
        lastPosition = Vector2(position);
        const Vector2 way = glm::abs(lastPosition - downPosition);
        // The axes count singly, so 15 units on both stay below a threshold of 20. Once set, it
        // lasts until LetGo, even if the finger comes back.
        if (std::max(way.x, way.y) > DragThreshold) dragging = true;
    } else {
        PressedObject = touched;
        Tell(touched, "Press");
    }
}

void MapController::LetGo(Node* touched) {
    const bool isChosen = touched && !dragging && PressedObject == touched;
    if (isChosen) {
        Tell(touched, "Release");
        // Choosing the same thing again must not send it DefaultState right after Release.
        if (PreviouslyPressedObject != touched) Tell(PreviouslyPressedObject.Get(), "DefaultState");
        PreviouslyPressedObject = touched;
    } else if (touched && dragging) {
        PressedObject = touched;
        Tell(touched, PreviouslyPressedObject == touched ? "Release" : "DefaultState");
    }
    inputState = MapInputState::None;
    dragging = false;
}

}  // namespace game
