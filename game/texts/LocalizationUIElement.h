// LocalizationUIElement: shows a text of the table, in the player's language, on the text component of its node.
//
// With `loc_none` it keeps what stands there; only labels with tags remember that.
#pragma once

#include <string>

#include "engine/ui/TextGraphic.h"
#include "game/foundation/Namespace.h"

namespace engine {
class Label;
class WorldLabel;
}  // namespace engine

namespace game {

enum class TextId : int32_t;

class LocalizationUIElement final : public Component {
public:
    TextId id{};
    bool isANumber = false;  // digits are grouped in texts that are set here
    FIELDS(id, isANumber)

    // Nothing to do while the language is the same, unless it is forced.
    void refresh(bool force = false);

    const std::string& GetText();
    void SetText(const std::string& text);
    std::string textString;  // that was set so
    TextPlace GetAlignment();
    void SetAlignment(TextPlace value);
    float GetFontSize();
    void SetFontSize(float value);

    void OnEnable() override { refresh(true); }
    void OnStart() override { refresh(); }

private:
    void FindLabels();

    int currentLang = 0;
    Ref<Label> label;
    Ref<WorldLabel> worldLabel;
};

}  // namespace game
