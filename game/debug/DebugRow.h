// DebugRow: controls beside each other in the debug window, from its cursor on. At its end the cursor stands below them.
//
//     DebugRow row;
//     row.Label(100, "Warp");
//     if (row.Button(100, "forward")) ...
#pragma once

#include <charconv>
#include <optional>

#include "game/debug/DebugWindow.h"

namespace game {

class DebugRow {
public:
    DebugRow() : window(*DebugWindow::instance) {}
    ~DebugRow() { window.Advance({width, y + DebugWindow::rowHeight}); }
    DebugRow(const DebugRow&) = delete;
    DebugRow& operator=(const DebugRow&) = delete;

    // The next controls stand below these.
    void Break(float indent = 0, float height = DebugWindow::rowHeight + 5) {
        x = indent;
        y += height;
    }
    void Label(float size, std::string_view text) { Gui::Label(Take(size), text); }
    bool Button(float size, std::string_view text) { return Gui::Button(Take(size), text); }
    bool Toggle(float size, bool value, std::string_view text) { return Gui::Toggle(Take(size), value, text); }
    float Slider(float size, float value, float from, float to) { return Gui::Slider(Take(size), value, from, to); }
    // Shows a switch, and turns it when it is pressed.
    bool Switch(float size, std::string_view on, std::string_view off, bool& value) {
        const bool isPressed = Button(size, value ? on : off);
        if (isPressed) value = !value;
        return isPressed;
    }
    // The number that was typed, if it is another one. Each field has a name of its own. What is no number counts as `otherwise`,
    // or not at all.
    template <class Number>
    std::optional<Number> NumberField(float size, std::string_view name, Number value, std::optional<Number> otherwise = {}) {
        const std::string text = Gui::TextField(Take(size), name, fmt::format("{}", value));
        auto typed = Parse<Number>(text);
        if (!typed) typed = otherwise;
        return typed == value ? std::nullopt : typed;
    }

    template <class Number>
    static std::optional<Number> Parse(std::string_view text) {
        Number number{};
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
        if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
        return number;
    }

private:
    GuiArea Take(float size) {
        const GuiArea area{window.pos.x + x, window.pos.y + y, size, DebugWindow::rowHeight};
        x += size + 5;
        width = std::max(width, x);
        return area;
    }

    DebugWindow& window;
    float x = 0, y = 0, width = 0;
};

}  // namespace game
