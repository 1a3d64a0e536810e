// DebugWindow: the developer's window over the running game, with switches, cheats and tests.
//
// Three fingers on the screen open and close it, or F12. Held while the program starts, they bring it before anything is loaded.
// "_" leaves only what is pinned with "+". Without `debug_window` in XFiles/Features.asset it stays shut and answers nobody.
//
// There is one. It is as high as 680 of its units. An entry that draws itself does so from the cursor on, and then moves it:
//
//     DebugButton entry("Warp", {}, {}, [](DebugButton&) {
//         DebugWindow& window = *DebugWindow::instance;
//         if (Gui::Button(window.Place(0, 100), "forward")) ...
//         if (Gui::Button(window.Place(110, 100), "back")) ...
//         window.Advance({210, window.rowHeight});
//     });
#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/graphics/Texture.h"
#include "engine/scene/Component.h"
#include "engine/ui/Gui.h"
#include "game/debug/DebugButton.h"

namespace game {

class DebugWindow final : public Component {
public:
    static inline Ref<DebugWindow> instance;
    static bool IsAllowed();

    bool showGUI = false;
    bool Minimized = false;
    float toggleCooldown = 0;  // seconds with no more than two fingers down until they can open or close it again

    // ---- its entries, in their order; the first one has its place at the top
    // Those of the game. Only the first call counts.
    void populateInGame();
    void addButton(DebugButton entry);
    void removeButton(const DebugButton& entry);  // before the next drawing
    const std::vector<std::unique_ptr<DebugButton>>& Entries() const { return buttonList; }
    // The first one of that text, or none.
    DebugButton* GetDebugButton(std::string_view text) const;

    // ---- for entries that draw themselves
    static constexpr float rowHeight = 30, rowSpacing = 10;
    Vector2 pos{0};  // the cursor
    GuiArea Place(float x, float width, float row = 0) const {
        return {pos.x + x, pos.y + row * (rowHeight + 5), width, rowHeight};
    }
    void Advance(Vector2 used);
    void HideUnlessMinimized();
    float lastWidth = 0, lastHeight = 600;  // of all that was drawn
    const std::shared_ptr<Texture>& Background() const { return backgroundTexture; }

    // ---- time
    float wantedTimeScale = 1;
    void StepOneFrame();
    // One of them in each frame.
    std::deque<std::function<void()>> onePerFrameCallList;
    // Blocks the calling thread.
    static void Lag(float seconds);

    void OnCreate() override;
    void OnStart() override { populateInGame(); }
    void OnUpdate() override;
    void OnDrawGui() override;

private:
    static void SetUpSkin();
    static void NoteError();
    bool TakesGesture();
    void HideWindow();
    void DrawEntries();
    void DrawButton(DebugButton& entry, bool hasPin);
    void DrawPin(DebugButton& entry);
    void RemoveButtons();

    std::vector<std::unique_ptr<DebugButton>> buttonList;
    std::vector<const DebugButton*> buttonsToRemove;
    std::shared_ptr<Texture> backgroundTexture;
    Vector2 scrollPosition{0};
    Vector2 listSize{0};         // of all entries, as they were drawn last
    int showGUICounter = 0;      // frames in which the fingers were down
    int frameStepCountdown = 0;  // frames until time stops again
    bool isPopulated = false;
};

}  // namespace game
