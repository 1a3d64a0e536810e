/*
 * Fills the debug window with its entries and draws three of them itself: the touches, the time
 * scale and the list of panels. The window calls AddTo once, from populateInGame, and the order of
 * the calls there is the order on the screen. From then on the window runs the functions stored in
 * an entry whenever it draws that entry, and they keep what they must remember in the entry or in
 * the window. Some entries are looked up by their text from elsewhere, so such a text can't change
 * in one place alone.
 */
#include "game/debug/DebugEntries.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Graphic.h"
#include "game/app/Main.h"
#include "game/app/PanelId.h"
#include "game/app/services/UiEventService.h"
#include "game/debug/DebugWindow.h"
#include "game/debug/OnScreenTexts.h"
#include "game/debug/PlayerEntries.h"
#include "game/debug/ProgramEntries.h"
#include "game/debug/RunEntries.h"
#include "game/debug/SettingsEntries.h"
#include "game/resources/ResLoad.h"
#include "game/runner/input/InputHandler.h"

namespace game {

void DebugEntries::AddTo(DebugWindow& window) {
    // Looks the new entry up again by its text and gets the first match, so two entries of one
    // text would both yield the older one. The pointer stays good while more entries are added,
    // since the window holds each of them in a unique_ptr.
    auto add = [&window](const char* text, DebugButtonAction customGUI) {
        window.addButton(DebugButton(text, {}, {}, std::move(customGUI)));
        return window.GetDebugButton(text);
    };
    // Must be added first: the window draws its first entry at the top, outside the scrolled list
    // and without a pin button. Without an onClick it is a plain label.
    DebugButton touches("touches", {}, updateText_touches);
    touches.CustomPositionin = true;
    touches.ShowWhileMinimized = true;
    window.addButton(std::move(touches));
    add("view save data", PlayerEntries::customGui_saveData);
    add("Add coins", PlayerEntries::customGui_Resources);
    add("timescale", customGui_timescale)->ShowWhileMinimized = true;
    add("runSpeed", RunEntries::customGui_runSpeed);
    add("frame rate", ProgramEntries::customGui_frameRate);
    add("Immortal", RunEntries::customGui_immortal);
    add("SkipMission", PlayerEntries::customGui_SkipMission);
    add("Reroll DailyMissions", PlayerEntries::customGui_RerollDailyMissions);
    add("Lag", ProgramEntries::customGui_lag);
    add("Open panel", customGui_openPanel);
    add("Powerup", RunEntries::customGui_powerup);
    add("seed", RunEntries::customGui_levelGenerationSeed);
    add("Model preview scene", ProgramEntries::customGui_modelPreviewScene);
    add("AntiAliasing", ProgramEntries::customGui_antiAlising);
    window.addButton(
        DebugButton("ParticleEffects", ProgramEntries::onClick_ParticleEffects, ProgramEntries::updateText_ParticleEffects));
    window.addButton(DebugButton("IgnoreCollectables", ProgramEntries::onClick_IgnoreCollectables,
                                 ProgramEntries::updateText_IgnoreCollectables));
    // The entry is handed over right after it is added, so this runs before the entry is first
    // drawn.
    SettingsEntries::ReadSlowDisk(*add("Slow disk", SettingsEntries::customGui_slowDisk));
    add("On screen debug", OnScreenTexts::customGui_OnScreenDisplay);
    OnScreenTexts::Read();
    add("Stats", RunEntries::customGui_stats);
    add("Clear save", PlayerEntries::customGui_clearSave);
    add("Unlock all characters", PlayerEntries::customGui_unlockProgress);
    add("Unlock accessories", PlayerEntries::customGui_accessories);
    add("DebugShader", RunEntries::customGui_debugShader);
    add(SettingsEntries::SiteRestrictions, SettingsEntries::customGui_siteRestrictions);
    add(SettingsEntries::CorruptSave, SettingsEntries::customGui_corruptSave);
    add("Ads", ProgramEntries::customGui_disableEnableAds);
    add("Add scores", PlayerEntries::customGui_AddOpponentScores);
    add("Add FreeRunDistance", PlayerEntries::customGui_AddFreeRunDistance);
    add("Reroll SingleRunBonuses", PlayerEntries::customGui_RerollSingleRunBonuses);
    add("RerollFreeShopItem", PlayerEntries::customGui_RerollFreeShopItem);
    add("Network", ProgramEntries::customGui_network);
    add(SettingsEntries::StartOffset, SettingsEntries::customGui_startOffset);
    add("Fast notifications", SettingsEntries::customGui_fastNotifications);
    add("Warp", RunEntries::customGui_warp);
    add("SpawnStuntBlock", RunEntries::customGui_spawnStuntBlock);
    // DebugWindow::NoteError looks for this very text, and stops time on an error when the entry
    // is expanded.
    add("ErrorPause", SettingsEntries::customGui_errorPause);
    add(SettingsEntries::JobQueueControl, SettingsEntries::customGui_jobQueueControl);
    SettingsEntries::ReadAbTestGroup(*add(SettingsEntries::ForceAbTest, SettingsEntries::customGui_abTestGroup));
    add("resolution", ProgramEntries::customGui_resolution);
    add("DebugError", ProgramEntries::customGui_debugError);
    add("GC", ProgramEntries::customGui_gc);
    add("debugDetailed", ProgramEntries::CustomGui_debugDetailed);
    add("Memory", ProgramEntries::customGui_memory);
    add("Analytics", ProgramEntries::customGui_analytics);
    // In the window that opens while the program starts.
    if (!Main::instance)
        window.addButton(DebugButton("Debug asset bundle", [](DebugButton&) { ResLoad::debugAssetBundlesOnStartup = true; }));
}

// Which touches are down, what they do, and who has them: the topmost picture below, or a swipe.
void DebugEntries::updateText_touches(DebugButton& entry) {
    // Until there is an InputHandler the entry keeps its first text, and the window works out its
    // size from that.
    if (!InputHandler::instance) return;
    const std::vector<TouchInfo>& touches = InputHandler::instance->Touches();
    entry.text = fmt::format("touches {}", touches.size());
    for (const TouchInfo& touch : touches) {
        // The phase comes from the engine's own list, matched by id. A touch that isn't in that
        // list, such as one the window has taken, is shown without a phase.
        const auto now = std::ranges::find(Input::Touches(), touch.id, &Touch::id);
        std::vector<Ref<Graphic>> below;
        // Only a touch that began on a graphic is looked up; for the others the list stays empty,
        // and below[0] is not read.
        if (touch.PressingGraphicsComponentBegan) EventSystem::Raycast(touch.position, below);
        entry.text +=
            fmt::format("\n  {} {} {},{}{}{}{}", touch.id, now != Input::Touches().end() ? NameOf(now->phase) : "",
                        ToInt(touch.position.x), ToInt(touch.position.y), touch.PressingGraphicsComponentBegan ? " Canvas" : "",
                        below.empty() ? "" : " " + below[0]->node->Name(), touch.lastSwipe != SwipeType::None ? " gesture" : "");
    }
    // One row for the heading and one for each touch: two touches make 30 * 3 = 90. Set anew each
    // time, because the window works out a size only while it is 0.
    entry.size = {400, DebugWindow::rowHeight * static_cast<float>(1 + touches.size())};
}

void DebugEntries::customGui_timescale(DebugButton&) {
    DebugWindow& window = *DebugWindow::instance;
    // Kept to tell at the end whether a button has changed the scale in this drawing.
    const float before = window.wantedTimeScale;
    Gui::Label(window.Place(0, 125), fmt::format("timescale {:.2f}", before));
    float x = 90;
    // Each call takes the old x for its button and moves x on by 40: the first stands at 90, the
    // second at 130. After six buttons x is 330, which is the width given to Advance.
    auto isPressed = [&](const char* text) { return Gui::Button(window.Place(std::exchange(x, x + 40), 30), text); };
    // The steps multiply, so + and then - lead from 1 to 0.99, not back to 1. At 0 both change
    // nothing; only 1, 5 or >> lead out of it.
    if (isPressed("+")) window.wantedTimeScale *= 1.1f;
    if (isPressed("-")) window.wantedTimeScale *= 0.9f;
    if (isPressed("0")) window.wantedTimeScale = 0;
    if (isPressed("1")) window.wantedTimeScale = 1;
    if (isPressed("5")) window.wantedTimeScale = 5;
    // Sets the scale to 1 by itself and has the next OnUpdate of the window stop time again.
    if (isPressed(">>")) window.StepOneFrame();

    if (window.wantedTimeScale == before)
        window.wantedTimeScale = Time::Scale();  // somebody else may have changed it
    else if (Main::instance)
        Time::SetScale(window.wantedTimeScale);
    window.Advance({x, DebugWindow::rowHeight});
}

void DebugEntries::customGui_openPanel(DebugButton& entry) {
    DebugWindow& window = *DebugWindow::instance;
    // The press is handled before the loop, so the list opens or closes in the same drawing.
    if (Gui::Button(window.Place(0, 200), entry.text)) entry.Expanded = !entry.Expanded;
    float row = 1;
    // Goes by number, from 1 up to and including UiCanvas_AgeGate; a panel numbered after that one
    // gets no button here.
    for (int i = 1; entry.Expanded && i <= static_cast<int>(PanelId::UiCanvas_AgeGate); i++) {
        if (Gui::Button(window.Place(0, 200, row++), NameOf(static_cast<PanelId>(i))))
            UiEventService::Get().EventReceivedTarget(Vantor::Input::ID::Event_OpenPanel, std::to_string(i), window.node);
    }
    // Row 0 is the button that opens the list, so with two panels open row ends at 3 and the
    // cursor moves down by 3 * 35, plus the spacing that Advance adds.
    window.Advance({200, row * (DebugWindow::rowHeight + 5)});
}

}  // namespace game
