// DebugButton: an entry of the debug window: a button, a label, or a row of controls that draws itself.
#pragma once

#include <any>
#include <functional>
#include <string>

#include "engine/core/Math.h"
#include "game/foundation/Namespace.h"

namespace game {

struct DebugButton;
using DebugButtonAction = std::function<void(DebugButton&)>;
using DebugButtonTextUpdater = std::function<void(DebugButton&)>;

struct DebugButton {
    explicit DebugButton(std::string text, DebugButtonAction onClick = {}, DebugButtonTextUpdater UpdateText = {},
                         DebugButtonAction customGUI = {})
        : text(std::move(text)),
          onClick(std::move(onClick)),
          UpdateText(std::move(UpdateText)),
          customGUI(std::move(customGUI)) {}

    std::string text;  // what it shows, and by what others find it
    DebugButtonAction onClick;
    Vector2 size{0};                    // 0: as its text needs
    DebugButtonTextUpdater UpdateText;  // before it is drawn
    DebugButtonAction customGUI;        // draws it, instead of a button or label
    bool CustomPositionin = false;      // the next entry doesn't move down for it
    Vector2 Offset{0};
    bool ShowWhileMinimized = false;  // pinned
    bool AlwaysUpdateText = false;    // also while the window is hidden

    // ---- for customGUI to remember things in
    std::any customData;
    std::string Input;  // of a text field
    bool Expanded = false;
    int customInt = 0;
};

}  // namespace game
