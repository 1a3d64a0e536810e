/*
 * Edits a string from each frame's typed characters and mirrors it in the label. A click begins
 * typing; OnUpdate then gathers input, SetText stores and reports what differs, and End passes the
 * result to onEnd.
 */
#include "engine/ui/TextInput.h"

#include "engine/core/Text.h"
#include "engine/input/Input.h"
#include "engine/ui/EventSystem.h"

namespace engine {

void TextInput::SetText(std::string_view value) {
    if (value == text) return;
    text = value;
    Show();
    Call(calls, node, text);
    onChange.Call(text);
}

void TextInput::Show() {
    if (!label) return;
    label->tags = false;
    label->text = typed ? text + "|" : text;
}

void TextInput::OnPointerClick(const PointerEvent&) {
    typed = true;
    Show();
}

void TextInput::End() {
    typed = false;
    Show();
    onEnd.Call(text);
}

void TextInput::OnUpdate() {
    if (!typed) return;
    bool pressedElsewhere = std::ranges::any_of(Input::Touches(), [this](const Touch& touch) {
        static std::vector<Ref<Graphic>> hits;
        if (touch.phase != TouchPhase::Began) return false;
        EventSystem::Raycast(touch.position, hits);
        return hits.empty() || !hits.front()->node->IsBelow(node);
    });
    std::string changed = text + Input::TypedText();
    if (Input::WentDown(Key::Backspace)) {
        // Cut by code point, so that a character of several bytes goes as a whole.
        std::u32string characters = ToCodePoints(changed);
        if (!characters.empty()) characters.pop_back();
        changed = FromCodePoints(characters);
    }
    SetText(changed);
    // Comes after SetText, so that onEnd also gets what was typed in this last frame.
    if (pressedElsewhere || Input::WentDown(Key::Enter)) End();
}

}  // namespace engine
