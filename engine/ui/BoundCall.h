// BoundCall: a call of a component's registered operation that a template binds to an event of a widget.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/Node.h"

namespace engine {

struct BoundCall {
    Ref<Node> target;       // none: the widget's own node
    std::string operation;  // of the first component there that has one of this name
    // What is offered to its parameters.
    std::string text;  // empty: the widget's value
    int eventId = 0;
    Ref<Node> node;
    FIELDS(target, operation, text, eventId, node)
};

// An operation that nobody has is logged and ignored.
void Call(const std::vector<BoundCall>& calls, Node* widget, std::string_view value = "");

}  // namespace engine
