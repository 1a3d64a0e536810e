#include "game/debug/DebugEntries.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "game/app/Main.h"
#include "game/app/PanelId.h"
#include "game/app/services/UiEventService.h"
#include "game/debug/DebugWindow.h"
#include "game/resources/ResLoad.h"
#include "game/runner/input/InputHandler.h"

namespace game {

void DebugEntries::AddTo(DebugWindow& window) {
    DebugButton touches("touches", {}, updateText_touches);
    touches.CustomPositionin = true;
    touches.ShowWhileMinimized = true;
    window.addButton(std::move(touches));
    DebugButton timescale("timescale", {}, {}, customGui_timescale);
    timescale.ShowWhileMinimized = true;
    window.addButton(std::move(timescale));
    window.addButton(DebugButton("Open panel", {}, {}, customGui_openPanel));
    // In the window that opens while the program starts.
    if (!Main::instance)
        window.addButton(DebugButton("Debug asset bundle", [](DebugButton&) { ResLoad::debugAssetBundlesOnStartup = true; }));
}

// Which touches are down, and who has them.
void DebugEntries::updateText_touches(DebugButton& entry) {
    if (!InputHandler::instance) return;
    const std::vector<TouchInfo>& touches = InputHandler::instance->Touches();
    entry.text = fmt::format("touches {}", touches.size());
    for (const TouchInfo& touch : touches)
        entry.text += fmt::format("\n  {} {},{}{}{}", touch.id, ToInt(touch.position.x), ToInt(touch.position.y),
                                  touch.PressingGraphicsComponentBegan ? " Canvas" : "",
                                  touch.lastSwipe != SwipeType::None ? " gesture" : "");
    entry.size = {400, DebugWindow::rowHeight * static_cast<float>(1 + touches.size())};
}

void DebugEntries::customGui_timescale(DebugButton&) {
    DebugWindow& window = *DebugWindow::instance;
    const float before = window.wantedTimeScale;
    Gui::Label(window.Place(0, 125), fmt::format("timescale {:.2f}", before));
    float x = 90;
    auto isPressed = [&](const char* text) { return Gui::Button(window.Place(std::exchange(x, x + 40), 30), text); };
    if (isPressed("+")) window.wantedTimeScale *= 1.1f;
    if (isPressed("-")) window.wantedTimeScale *= 0.9f;
    if (isPressed("0")) window.wantedTimeScale = 0;
    if (isPressed("1")) window.wantedTimeScale = 1;
    if (isPressed("5")) window.wantedTimeScale = 5;
    if (isPressed(">>")) window.StepOneFrame();

    if (window.wantedTimeScale == before)
        window.wantedTimeScale = Time::Scale();  // somebody else may have changed it
    else if (Main::instance)
        Time::SetScale(window.wantedTimeScale);
    window.Advance({x, DebugWindow::rowHeight});
}

void DebugEntries::customGui_openPanel(DebugButton& entry) {
    DebugWindow& window = *DebugWindow::instance;
    if (Gui::Button(window.Place(0, 200), entry.text)) entry.Expanded = !entry.Expanded;
    float row = 1;
    for (int i = 1; entry.Expanded && i <= static_cast<int>(PanelId::UiCanvas_AgeGate); i++) {
        if (Gui::Button(window.Place(0, 200, row++), NameOf(static_cast<PanelId>(i))))
            UiEventService::Get().EventReceivedTarget(Vantor::Input::ID::Event_OpenPanel, std::to_string(i), window.node);
    }
    window.Advance({200, row * (DebugWindow::rowHeight + 5)});
}

}  // namespace game
