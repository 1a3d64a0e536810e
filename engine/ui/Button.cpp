/*
 * Runs the template's bound calls before the listeners of `onClick`.
 */
#include "engine/ui/Button.h"

namespace engine {

void Button::OnPointerClick(const PointerEvent&) {
    Call(calls, node);
    onClick.Call();
}

}  // namespace engine
