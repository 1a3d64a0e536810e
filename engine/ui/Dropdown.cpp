/*
 * Keeps a chosen index and a list that a click opens or closes; each row of the list is a copy of
 * the node `row`, and a click on its button sets the value and closes the list.
 */
#include "engine/ui/Dropdown.h"

#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"

namespace engine {

void Dropdown::SetValue(int index) {
    // Without options the upper bound becomes 0 instead of -1, so the index is held at 0.
    index = std::clamp(index, 0, std::max(static_cast<int>(options.size()) - 1, 0));
    if (index == value) return;
    value = index;
    Show();
    Call(calls, node, std::to_string(value));
    onChange.Call(value);
}

void Dropdown::Show() {
    if (label) label->text = value < static_cast<int>(options.size()) ? options[value] : "";
}

void Dropdown::Close() {
    for (const Ref<Node>& shown : rows) Destroy(shown.Get());
    rows.clear();
}

void Dropdown::OnPointerClick(const PointerEvent&) {
    if (!rows.empty()) return Close();
    if (!row) return;
    for (int i = 0; i < static_cast<int>(options.size()); i++) {
        Node* shown = Instantiate(row.Get(), row->Parent());
        shown->SetActive(true);
        if (auto* text = shown->GetBelow<Label>()) text->text = options[i];
        if (auto* button = shown->GetBelow<Button>())
            button->onClick.Add([this, i] {
                SetValue(i);
                Close();
            });
        rows.push_back(shown);
    }
}

}  // namespace engine
