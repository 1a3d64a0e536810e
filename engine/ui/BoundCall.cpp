/*
 * Carries out the calls bound to a widget's event in their order, each on the first component of
 * the target node that has the operation.
 */
#include "engine/ui/BoundCall.h"

#include "engine/core/Log.h"
#include "engine/scene/Calls.h"

namespace engine {

// With `value` "on", a call without text offers "on", and one with text "off" offers "off".
void Call(const std::vector<BoundCall>& calls, Node* widget, std::string_view value) {
    for (const BoundCall& call : calls) {
        const Node* target = call.target ? call.target.Get() : widget;
        auto taker = std::ranges::find_if(target->Components(),
                                          [&](Component* component) { return component->Type().HasOperation(call.operation); });
        if (taker == target->Components().end())
            Log::Error("{} has no operation \"{}\" for {}", target->Path(), call.operation, widget->Path());
        else
            CallByName(*taker, call.operation, {call.text.empty() ? std::string(value) : call.text, call.eventId, call.node});
    }
}

}  // namespace engine
