// Dropdown: one of several options, chosen from a list that a click opens.
#pragma once

#include "engine/ui/BoundCall.h"
#include "engine/ui/Label.h"
#include "engine/ui/Listeners.h"
#include "engine/ui/Pointer.h"

namespace engine {

class Dropdown final : public Component, public ClickTaker {
public:
    std::vector<std::string> options;  // may be empty
    Ref<Label> label;                  // shows the chosen one
    Ref<Node> row;                     // is copied for each option while the list is open; has a button and a label
    std::vector<BoundCall> calls;
    Listeners<int> onChange;  // each change, also one by code
    FIELDS(options, label, row, calls, value)
    OPERATIONS(SetValue)

    int Value() const { return value; }
    // Held within the options.
    void SetValue(int index);

    void OnEnable() override { Show(); }
    void OnDisable() override { Close(); }
    void OnPointerClick(const PointerEvent& event) override;

private:
    void Show();
    void Close();

    int value = 0;
    std::vector<Ref<Node>> rows;
};

}  // namespace engine
