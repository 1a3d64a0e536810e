// TextInput: a line that is typed into after a click on it, until Enter or a click elsewhere.
#pragma once

#include "engine/ui/BoundCall.h"
#include "engine/ui/Label.h"
#include "engine/ui/Listeners.h"
#include "engine/ui/Pointer.h"

namespace engine {

class TextInput final : public Component, public ClickTaker {
public:
    Ref<Label> label;  // that shows it
    std::vector<BoundCall> calls;
    Listeners<const std::string&> onChange;  // each change, also one by code
    Listeners<const std::string&> onEnd;     // typing has ended
    FIELDS(label, calls, text)

    const std::string& Text() const { return text; }
    void SetText(std::string_view value);
    bool IsTypedInto() const { return typed; }

    void OnEnable() override { Show(); }
    void OnUpdate() override;
    void OnDisable() override { typed = false; }
    void OnPointerClick(const PointerEvent& event) override;

private:
    void Show();
    void End();

    std::string text;
    bool typed = false;
};

}  // namespace engine
