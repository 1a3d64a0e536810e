// OnScreenTexts: a few numbers over the running game, chosen in the debug window. They outlast a restart.
#pragma once

#include <vector>

#include "engine/core/Enum.h"
#include "game/debug/DebugButton.h"

namespace game {

ENGINE_ENUM(OnScreenDisplayItem, int32_t, Fps, LagDisplay, DistanceRan, Speed, ServerConnection, COUNT)

class OnScreenTexts {
public:
    static void customGui_OnScreenDisplay(DebugButton& entry);

    // ---- for the window
    static void Read();
    static void Draw();
    static inline int badLogs = 0;  // errors since the start, shown first

    // Numbers with a comma behind each; what is none is left out.
    static std::vector<OnScreenDisplayItem> Parse(std::string_view text);

private:
    static void Toggle(OnScreenDisplayItem item);
    static void DrawSpinningBar();

    static inline std::vector<OnScreenDisplayItem> shown;
    static inline float offsetY = 20;  // pixels
};

}  // namespace game
