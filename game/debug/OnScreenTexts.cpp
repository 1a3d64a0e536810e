/*
 * Keeps the chosen items and their height on the screen in static state, lets the debug window
 * change both, and draws them as one block of text. Read fills the state from the preferences, the
 * window's row and Toggle change it and store it, and Draw only reads it. The items are stored as
 * their enum numbers, so a change in the order of the enum changes what an already stored text
 * means.
 */
#include "game/debug/OnScreenTexts.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/platform/Preferences.h"
#include "engine/ui/Canvas.h"
#include "game/app/Main.h"
#include "game/debug/DebugRow.h"
#include "game/debug/RenderTimeCollector.h"
#include "game/ui/UIController.h"

namespace game {

namespace {

constexpr const char *OptionsKey = "DebugButton_OnScreenDisplayOptions", *OffsetKey = "DebugButton_OnScreenDisplayOffsetY";

}  // namespace

std::vector<OnScreenDisplayItem> OnScreenTexts::Parse(std::string_view text) {
    std::vector<OnScreenDisplayItem> items;
    while (!text.empty()) {
        // Without a further comma find gives npos, and the cap makes the whole rest the last
        // piece. "0,3," gives the pieces "0" and "3", which are Fps and Speed.
        const size_t comma = std::min(text.find(','), text.size());
        const auto number = DebugRow::Parse<int>(text.substr(0, comma));
        // The range is tested before the cast, so a stored number that has no item can't become
        // one.
        if (number && *number >= 0 && *number < static_cast<int>(OnScreenDisplayItem::COUNT))
            items.push_back(static_cast<OnScreenDisplayItem>(*number));
        // Taking away more than there is would be undefined, so the last piece without a comma
        // takes just what is left.
        text.remove_prefix(std::min(comma + 1, text.size()));
    }
    return items;
}

void OnScreenTexts::Read() {
    shown = Parse(Preferences::GetText(OptionsKey, ""));
    offsetY = static_cast<float>(Preferences::GetInt(OffsetKey, 0));
}

void OnScreenTexts::customGui_OnScreenDisplay(DebugButton& entry) {
    DebugRow row;
    if (row.Button(140, "On Screen Texts")) entry.Expanded = !entry.Expanded;
    if (!entry.Expanded) return;
    row.Break();
    row.Label(100, "offset");
    // The field gets the slider's value and the old one comes back, so the preference is written
    // only in a frame in which the slider moved. Fractions aren't stored: 123.7 is read back as
    // 123.
    const float before = std::exchange(offsetY, row.Slider(100, offsetY, 0, 680));
    if (offsetY != before) Preferences::SetInt(OffsetKey, static_cast<int>(offsetY));
    for (int i = 0; i < static_cast<int>(OnScreenDisplayItem::COUNT); i++) {
        const auto item = static_cast<OnScreenDisplayItem>(i);
        // The tint is shared by all that is drawn after it, so it is put back in each round, or
        // the green would go on into the next rows.
        const Color tint = Gui::Tint();
        if (std::ranges::count(shown, item) > 0) Gui::SetTint({0.3f, 0.7f, 0.3f, 1});
        row.Break();
        if (row.Button(200, NameOf(item))) Toggle(item);
        Gui::SetTint(tint);
    }
}

void OnScreenTexts::Toggle(OnScreenDisplayItem item) {
    // A count of 0 erased means that the item wasn't there. It then goes to the end, so Draw shows
    // the lines in the order in which they were chosen.
    if (std::erase(shown, item) == 0) shown.push_back(item);
    if (item == OnScreenDisplayItem::ServerConnection) {
        const UIController* top = UIController::instance.Get();
        if (top && top->ConnectedToServerText)
            top->ConnectedToServerText->node->SetActive(!top->ConnectedToServerText->node->IsActive());
        return;
    }
    std::string text;
    for (OnScreenDisplayItem each : shown) text += std::to_string(static_cast<int>(each)) + ",";
    Preferences::SetText(OptionsKey, text);
}

void OnScreenTexts::Draw() {
    if (!Main::instance) return;
    std::string text;
    if (badLogs > 0) text = fmt::format("{}\n", badLogs);
    const RunSession* run = Main::instance->RuntimeStatisticsValues;
    for (OnScreenDisplayItem item : shown) {
        if (item == OnScreenDisplayItem::Fps && RenderTimeCollector::instance)
            text += fmt::format("fps {:.1f}\n", RenderTimeCollector::instance->fps);
        if (item == OnScreenDisplayItem::LagDisplay) DrawSpinningBar();
        if (item == OnScreenDisplayItem::DistanceRan && run)
            text += fmt::format(
                "dist {}\n", run->GetStat(StatValueKey::FreeRunDistanceRunned) + run->GetStat(StatValueKey::MissionDistanceRan));
        if (item == OnScreenDisplayItem::Speed && run)
            text += fmt::format("speed {}\n", run->GetStat(StatValueKey::SpeedIncreaseCount) + 1);
    }
    // Happens also when items are chosen but have no line to give, such as the distance without a
    // run.
    if (text.empty()) return;
    GuiStyle style = Gui::Skin().label;
    style.color = {1, 0.2f, 0.2f, 1};
    style.fontSize = 24;
    style.bold = true;
    style.alignment = Vector2(0);
    // Each line ends with a line break, so their count gives the height: three lines make 60.
    Gui::Label({20, offsetY, 20, 20 * static_cast<float>(std::ranges::count(text, '\n'))}, text, style);
}

// Twice round in a second: a frame that takes long is seen as a jump.
void OnScreenTexts::DrawSpinningBar() {
    const float size = Canvas::ScreenSize().x / 20;
    // After 0.75 seconds this is 540, and the remainder 180, half a turn.
    const auto degrees = static_cast<float>(std::fmod(Time::RealNow() * 720, 360));
    const Matrix place = glm::translate(Matrix(1), Vector3(size, size, 0));
    const GuiTransform turned(glm::rotate(place, glm::radians(degrees), Forward));
    // The box starts at the turning point and lies half above and half below it, so it turns about
    // its end like the hand of a clock.
    Gui::Box({0, -size / 15, size, size / 7.5f}, DebugWindow::instance->Background());
}

}  // namespace game
