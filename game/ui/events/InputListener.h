// InputListener: makes whatever it lies on a button of the game: a click calls an operation of a component, as a rule an event of
// the event handler.
//
//     { "type": "InputListener", "arg1": "UiCanvas_Shop", "arg2": "Event_OpenPanel" }
//
// Switched off, it takes no clicks.
#pragma once

#include <string>

#include "engine/scene/Node.h"
#include "engine/ui/Pointer.h"
#include "game/app/ClickArgument.h"
#include "game/app/InputId.h"
#include "game/foundation/Namespace.h"

namespace game {

class InputListener final : public Component, public ClickTaker, public ClickArgument {
public:
    Ref<Node> target;  // none: the main object
    std::string componentName = "EventHandler", methodName = "eventReceivedTarget";
    // What is offered to the operation's parameters, each by its type.
    std::string arg1;
    Vantor::Input::ID arg2 = Vantor::Input::ID::None;
    Ref<Node> replacementTarget;  // stands for the own node
    bool silent = false;          // makes no sound of a button
    bool isChosen = false;        // of several: the keyboard begins here
    FIELDS(target, componentName, methodName, arg1, arg2, replacementTarget, silent)

    void SetArgs(const std::string& text, Vantor::Input::ID id) {
        arg1 = text;
        arg2 = id;
    }
    void SetClickArgument(const std::string& argument) override { arg1 = argument; }
    void SetChosen(bool value) override { isChosen = value; }

    // Does nothing when somebody has already used input in this frame, or for the rest of a double click on another button.
    void OnPointerClick(const PointerEvent& event) override;
};

}  // namespace game
