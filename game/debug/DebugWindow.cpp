/*
 * Runs the debug window: it opens and closes it, keeps its entries and draws them from a cursor.
 * OnUpdate handles the key, the fingers, the single step of time and one queued call per frame;
 * OnDrawGui then lays the entries out from top to bottom. Each entry draws at pos and moves it on,
 * through DrawButton or through Advance, and both also measure how much room was used. The
 * background and the scrolled list take their size from the drawing before, as their own is known
 * only at the end.
 */
#include "game/debug/DebugWindow.h"

#include <algorithm>
#include <chrono>
#include <set>
#include <thread>

#include "engine/assets/Assets.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "game/app/Main.h"
#include "game/app/Settings.h"
#include "game/app/services/InputService.h"
#include "game/debug/DebugEntries.h"
#include "game/debug/OnScreenTexts.h"
#include "game/foundation/tools/UiTools.h"

namespace game {

namespace {

constexpr float ScreenHeight = 680;  // in units of the window
constexpr int GestureTouches = 3, GestureFrames = 5;
constexpr float GestureMargin = 0.1f;   // of the screen, on each side
constexpr float ToggleCooldown = 0.5f;  // seconds

// Also those that the window itself has taken.
std::vector<Touch> AllTouches() {
    std::vector<Touch> touches = Input::Touches();
    touches.insert(touches.end(), Input::TakenTouches().begin(), Input::TakenTouches().end());
    return touches;
}

// Counts each finger once, though its id may come up twice in the joined list. Positions are
// divided by the screen size, so on a screen 1000 wide only x from 100 to 900 counts.
int CountGestureTouches(const std::vector<Touch>& touches) {
    std::set<int> ids;
    for (const Touch& touch : touches) {
        const Vector2 place = touch.position / Canvas::ScreenSize();
        const bool isInside = std::min(place.x, place.y) >= GestureMargin && std::max(place.x, place.y) <= 1 - GestureMargin;
        if (isInside && touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Cancelled) ids.insert(touch.id);
    }
    return static_cast<int>(ids.size());
}

}  // namespace

bool DebugWindow::IsAllowed() {
    return Settings::features().debug_window;
}

void DebugWindow::OnCreate() {
    instance = this;
    backgroundTexture = std::make_shared<Texture>(Picture(1, 1, {255, 255, 255, 102}));
    // A window that isn't allowed still becomes the instance, but changes no skin and hears no
    // log.
    if (!IsAllowed()) return;
    SetUpSkin();
    engine::Log::Listen([](engine::Log::Kind kind, std::string_view) {
        // NoteError touches the window and the time scale, so it is passed to the main thread. It
        // looks the instance up when it runs, as the window may be gone by then.
        if (kind != engine::Log::Kind::Information) MainBase::CallOnMainThread(NoteError);
    });
}

void DebugWindow::NoteError() {
    OnScreenTexts::badLogs++;
    const DebugButton* pause = instance ? instance->GetDebugButton("ErrorPause") : nullptr;
    if (pause && pause->Expanded) Time::SetScale(0);
}

void DebugWindow::SetUpSkin() {
    const auto font = Assets::BuiltIn().Read<Font>("Fonts/Number.asset");
    Gui::SetFonts(font, font);
    GuiSkin& skin = Gui::Skin();
    skin.label.color = skin.toggle.color = {0.17f, 0.16f, 0.3f, 1};
    skin.label.alignment = {0, 0.5f};
    for (GuiStyle* style : {&skin.label, &skin.button, &skin.toggle, &skin.textField}) style->fontSize = 12;
}

void DebugWindow::Lag(float seconds) {
    // Measured in real time, so a stopped time scale can't keep the loop from ending. Zero or less
    // returns at once.
    const double end = Time::RealNow() + seconds;
    while (Time::RealNow() < end) std::this_thread::sleep_for(std::chrono::milliseconds(1));
}

// ---------------------------------------------------------------------------------------------------- each frame

void DebugWindow::OnUpdate() {
    const bool wasShown = showGUI;
    if (IsAllowed() && (Input::WentDown(Key::F12) || TakesGesture())) {
        if (showGUI)
            HideWindow();
        else
            showGUI = true;
    }
    // StepOneFrame sets this to 1, so the next update brings it to 0 and stops time. At 0 it isn't
    // counted further.
    if (frameStepCountdown > 0 && --frameStepCountdown == 0) {
        Time::SetScale(0);
        wantedTimeScale = 0;
    }
    // Time may have changed while the window was hidden.
    if (showGUI && !wasShown) wantedTimeScale = Time::Scale();
    if (onePerFrameCallList.empty()) return;
    // Taken off the list before it runs, so the call may queue others, itself included, without
    // disturbing the list.
    const std::function<void()> call = std::move(onePerFrameCallList.front());
    onePerFrameCallList.pop_front();
    call();
}

// Whether the fingers ask for a change.
bool DebugWindow::TakesGesture() {
    if (!Input::HasTouchScreen()) return false;
    const std::vector<Touch> touches = AllTouches();
    // Runs down only with fewer than three touches, and by one second a frame at most: a frame of
    // four seconds while loading takes 1 off, so a cooldown of 5 lasts at least five frames.
    if (touches.size() < GestureTouches) toggleCooldown -= std::min(Time::UnscaledDelta(), 1.0f);
    const bool areDown = toggleCooldown <= 0 && CountGestureTouches(touches) >= GestureTouches;
    showGUICounter = areDown ? showGUICounter + 1 : 0;
    // Opening takes five frames in a row, and one frame without the fingers starts the count anew.
    // Closing works in the first frame.
    if (!areDown || (!showGUI && showGUICounter < GestureFrames)) return false;
    showGUICounter = 0;
    // Fingers that stay down can't toggle it back, because the cooldown waits for them to lift.
    toggleCooldown = ToggleCooldown;
    return true;
}

void DebugWindow::HideWindow() {
    showGUI = false;
    if (Main::instance) return;
    Destroy(this);  // the start of the program waits for its end
}

void DebugWindow::HideUnlessMinimized() {
    if (!Minimized) HideWindow();
}

void DebugWindow::StepOneFrame() {
    Time::SetScale(1);
    wantedTimeScale = 1;
    frameStepCountdown = 1;
}

// ---------------------------------------------------------------------------------------------------- entries

void DebugWindow::populateInGame() {
    // The flag is set before the entries are added. The first call also drops whatever was added
    // earlier, so pointers to those entries end here.
    if (std::exchange(isPopulated, true)) return;
    buttonList.clear();
    DebugEntries::AddTo(*this);
}

void DebugWindow::addButton(DebugButton entry) {
    // Each entry has its own allocation, so its address holds when the vector grows, even if it
    // adds another while it is being drawn.
    buttonList.push_back(std::make_unique<DebugButton>(std::move(entry)));
}

void DebugWindow::removeButton(const DebugButton& entry) {
    // Only noted here, since an entry may ask for its own removal while its function runs.
    // DrawEntries removes it next time, so in a hidden window it stays until the window opens.
    buttonsToRemove.push_back(&entry);
}

void DebugWindow::RemoveButtons() {
    for (const DebugButton* entry : buttonsToRemove)
        std::erase_if(buttonList, [&](const auto& each) { return each.get() == entry; });
    buttonsToRemove.clear();
}

DebugButton* DebugWindow::GetDebugButton(std::string_view text) const {
    // Compares the present text: an entry whose UpdateText has rewritten it is no longer found by
    // the old one.
    auto found = std::ranges::find_if(buttonList, [&](const auto& entry) { return entry->text == text; });
    return found != buttonList.end() ? found->get() : nullptr;
}

// ---------------------------------------------------------------------------------------------------- drawing

void DebugWindow::OnDrawGui() {
    if (!IsAllowed()) return;
    OnScreenTexts::Draw();
    if (!showGUI) {
        for (const auto& entry : buttonList)
            if (entry->AlwaysUpdateText && entry->UpdateText) entry->UpdateText(*entry);
        return;
    }
    // On a screen 1360 pixels high the scale is 2, and a width of 2400 pixels becomes 1200 units.
    const float scale = Canvas::ScreenSize().y / ScreenHeight;
    const float width = Canvas::ScreenSize().x / scale;
    const GuiTransform larger(glm::scale(Matrix(1), Vector3(scale, scale, 1)));
    pos = Vector2(0);
    if (lastHeight != 0) Gui::Box({0, 0, width, lastHeight}, backgroundTexture, true);
    const bool hides = Gui::Button({0, 0, 40, rowHeight}, "X");
    if (hides) HideWindow();
    const bool resizes = !hides && Gui::Button({rowSpacing + 40, 0, 40, rowHeight}, "_");
    if (resizes) Minimized = !Minimized;
    // After a press the entries are left out of this drawing; the window may just have been hidden
    // or destroyed.
    if (hides || resizes) return InputService::Get().UseInput();
    DrawEntries();
}

void DebugWindow::DrawEntries() {
    const bool isMinimized = Minimized;  // an entry may change it
    const Vector2 screen = Vector2(Canvas::ScreenSize().x / Canvas::ScreenSize().y, 1) * ScreenHeight;
    const float top = 2 * (rowSpacing + rowHeight);
    pos = {100, 0};
    lastWidth = rowSpacing + pos.x + 30;
    if (isMinimized) lastHeight = rowSpacing + rowHeight;
    // Must come before the count, which then holds for the whole loop because nothing is erased
    // during it.
    RemoveButtons();
    const size_t count = buttonList.size();  // new ones wait for the next drawing
    if (count == 0) return;
    if (!isMinimized || buttonList[0]->ShowWhileMinimized) DrawButton(*buttonList[0], false);

    // Declared outside the branch so that it lives on while the entries are drawn below.
    std::optional<GuiScroll> view;
    if (!isMinimized) {
        // Copies, so that doubling them doesn't make the bars of the skin grow with every drawing.
        GuiStyle horizontal = Gui::Skin().horizontalScrollbar, vertical = Gui::Skin().verticalScrollbar;
        horizontal.fixedHeight *= 2;
        vertical.fixedWidth *= 2;
        // Below the two top rows, at 80, and down to 0.6 of the height: 408 - 80 = 328 units.
        const GuiArea area{0, top, screen.x - 10, 0.6f * screen.y - top};
        view.emplace(area, listSize, scrollPosition, horizontal, vertical);
        lastHeight = 0;
    }
    pos.y = isMinimized ? rowSpacing + rowHeight : 0;
    for (size_t i = 1; i < count; i++) {
        if (isMinimized && !buttonList[i]->ShowWhileMinimized) continue;
        // Set for every entry, because Advance also moves the cursor to the right. The 30 leave
        // room for the pin button.
        pos.x = 30;
        DrawButton(*buttonList[i], true);
        lastHeight = std::max(lastHeight, pos.y);
    }
    if (!isMinimized) listSize = {lastWidth, lastHeight + 50};
}

void DebugWindow::DrawButton(DebugButton& entry, bool hasPin) {
    // Comes first, since the size below may depend on the new text.
    if (entry.UpdateText) entry.UpdateText(entry);
    // Filled in once and then kept, so a text that grows later needs an UpdateText that sets the
    // size too. A button gets 20 more than its text.
    if (entry.size.x == 0) entry.size.x = static_cast<float>(UiTools::GUItextWidth(entry.text) + (entry.onClick ? 20 : 0));
    if (entry.size.y == 0) entry.size.y = rowHeight;
    if (hasPin) DrawPin(entry);
    if (entry.customGUI) return entry.customGUI(entry);

    const GuiArea area{pos.x + entry.Offset.x, pos.y + entry.Offset.y, entry.size.x, entry.size.y};
    if (!entry.onClick)
        Gui::Label(area, entry.text);
    else if (Gui::Button(area, entry.text))
        entry.onClick(entry);
    if (entry.CustomPositionin) return;
    pos.y += entry.size.y + rowSpacing;
    // The 20 are added only when the width grows: from 390, an entry ending at 400 makes it 420,
    // and one ending at 410 then leaves it.
    if (lastWidth < pos.x + entry.size.x) lastWidth = pos.x + entry.size.x + 20;
}

// Called only for entries after the first, so the list is not empty and begin() + 1 is valid. When
// the last pin goes, the window leaves its small form, which would have no pinned row left to
// show.
void DebugWindow::DrawPin(DebugButton& entry) {
    if (!Gui::Button({pos.x - 30, pos.y, 25, rowHeight}, entry.ShowWhileMinimized ? "-" : "+")) return;
    entry.ShowWhileMinimized = !entry.ShowWhileMinimized;
    // The first one can't be unpinned.
    const bool isAnyPinned =
        std::any_of(buttonList.begin() + 1, buttonList.end(), [](const auto& each) { return each->ShowWhileMinimized; });
    if (!isAnyPinned) Minimized = false;
}

void DebugWindow::Advance(Vector2 used) {
    // Moves down and to the right: {210, 30} used at {30, 100} puts the cursor at {240, 140}.
    pos.y += used.y + rowSpacing;
    if (lastWidth < pos.x + used.x) lastWidth = pos.x + used.x + 20;
    lastHeight = std::max(lastHeight, pos.y);
    pos.x += used.x;
}

}  // namespace game
