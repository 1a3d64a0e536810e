/*
 * Keeps a switch's state, shows it through the mark and reports only real changes.
 */
#include "engine/ui/Toggle.h"

namespace engine {

void Toggle::SetOn(bool value) {
    if (value == on) return;
    on = value;
    if (mark) mark->SetActive(on);
    Call(calls, node, on ? "1" : "0");
    onChange.Call(on);
}

void Toggle::OnEnable() {
    if (mark) mark->SetActive(on);
}

}  // namespace engine
