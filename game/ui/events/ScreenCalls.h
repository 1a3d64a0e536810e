// ScreenCalls: which operation of which screen an event of the user interface calls.
#pragma once

#include <span>
#include <vector>

#include "game/app/InputId.h"
#include "game/app/PanelId.h"

namespace game {

struct ScreenCall {
    PanelId panel;
    const char* operation;  // registered by the screen; it may take the event's argument
};

struct ScreenCalls {
    Vantor::Input::ID event;
    std::vector<ScreenCall> calls;  // only the first panel that is open gets its own

    static std::span<const ScreenCalls> All();
    // An error line for each operation that a screen should have and hasn't.
    static void Check();

    void Make(const std::string& argument) const;
};

}  // namespace game
