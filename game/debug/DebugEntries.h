// DebugEntries: what the debug window offers.
#pragma once

namespace game {

class DebugWindow;
struct DebugButton;

class DebugEntries {
public:
    static void AddTo(DebugWindow& window);

private:
    static void updateText_touches(DebugButton& entry);
    static void customGui_timescale(DebugButton& entry);
    static void customGui_openPanel(DebugButton& entry);
};

}  // namespace game
