/*
 * Answers the rest of the game from two sources: the entries of the debug window, and the
 * collector of frame times. What a developer has set is read straight out of the entry, from its
 * customInt, customData or Expanded, so the functions that draw those entries must go on storing
 * it there. The settings need a window that is allowed, while the measurements need only the
 * collector.
 */
#include "game/debug/DebugForCore.h"

#include "game/debug/DebugWindow.h"
#include "game/debug/RenderTimeCollector.h"
#include "game/debug/SettingsEntries.h"

namespace game {

namespace {

// Gives null without a window, without permission, or before the entry has been added. Callers
// turn null into the value for normal play.
DebugButton* Setting(std::string_view text) {
    return DebugWindow::instance && DebugWindow::IsAllowed() ? DebugWindow::instance->GetDebugButton(text) : nullptr;
}

}  // namespace

void DebugForCore::AddWindow(Node* node, bool opened) {
    constexpr float untilFingersAreLifted = 5;  // seconds
    auto* window = node->Add<DebugWindow>();
    window->showGUI = opened;
    // Fingers that are still down from opening it would otherwise close it again at once.
    if (opened) window->toggleCooldown = untilFingersAreLifted;
}

bool DebugForCore::HasWindow() const {
    return bool(DebugWindow::instance);
}

void DebugForCore::populateInGame() {
    if (DebugWindow::instance) DebugWindow::instance->populateInGame();
}

// ---------------------------------------------------------------------------------------------------- what is set there

int DebugForCore::GetSiteRestriction() const {
    const DebugButton* sites = Setting(SettingsEntries::SiteRestrictions);
    // An entry that holds nothing yet counts as 0. Anything stored there must be an int, since
    // any_cast throws on another type.
    return sites && sites->customData.has_value() ? std::any_cast<int>(sites->customData) : 0;
}

SiteId DebugForCore::GetStartingSite() const {
    const DebugButton* sites = Setting(SettingsEntries::SiteRestrictions);
    return sites ? static_cast<SiteId>(sites->customInt) : SiteId::None;
}

DebugToggleMode DebugForCore::GetJobQueueMode() const {
    const DebugButton* mode = Setting(SettingsEntries::JobQueueControl);
    return mode ? static_cast<DebugToggleMode>(mode->customInt) : DebugToggleMode::Active;
}

int DebugForCore::GetStartOffset() const {
    const DebugButton* offset = Setting(SettingsEntries::StartOffset);
    return offset ? offset->customInt : 0;
}

bool DebugForCore::IsCorruptSaveOn() const {
    const DebugButton* corrupt = Setting(SettingsEntries::CorruptSave);
    return corrupt && corrupt->Expanded;
}

int DebugForCore::GetForcedAbTestGroup(int numberOfGroups) {
    DebugButton* group = Setting(SettingsEntries::ForceAbTest);
    if (!group) return -1;
    // Writes the limit back into the entry: 7 with three groups becomes 3, and remains 3 for a
    // later question with ten groups. Without the entry the answer is -1, so that no group is
    // forced.
    group->customInt = std::min(group->customInt, numberOfGroups);
    return group->customInt;
}

// ---------------------------------------------------------------------------------------------------- measuring

void DebugForCore::MeasureFramesAfter(float seconds) {
    if (RenderTimeCollector::instance) RenderTimeCollector::instance->startDelay = seconds;
}

void DebugForCore::ResetMeasurements() {
    if (!RenderTimeCollector::instance) return;
    // The text is cleared separately, so GetFrameRatesOfRun gives an empty one afterwards.
    RenderTimeCollector::instance->reset(true, true);
    RenderTimeCollector::instance->averageFpsString.clear();
}

float DebugForCore::GetFramesPerSecond() const {
    return RenderTimeCollector::instance ? RenderTimeCollector::instance->fps : 0;
}

std::string DebugForCore::GetFrameRatesOfRun() const {
    return RenderTimeCollector::instance ? RenderTimeCollector::instance->averageFpsString : "";
}

}  // namespace game
