/*
 * Puts a text on whichever text component the node has, trying Label, WorldLabel, PlainText and
 * Text3D in this order. refresh takes it from the table by id and remembers the language it was
 * shown in; SetText writes a given one directly. The other getters and setters reach only the
 * first two kinds.
 */
#include "game/texts/LocalizationUIElement.h"

#include "engine/graphics/Text3D.h"
#include "engine/ui/Label.h"
#include "engine/ui/PlainText.h"
#include "engine/ui/WorldLabel.h"
#include "game/foundation/tools/TextTools.h"
#include "game/texts/LocalizationTexts.h"

namespace game {

void LocalizationUIElement::FindLabels() {
    // Looked up until one is found, then kept.
    if (label || worldLabel) return;
    label = Get<Label>();
    worldLabel = Get<WorldLabel>();
}

void LocalizationUIElement::refresh(bool force) {
    const LocalizationTexts* texts = LocalizationTexts::instance.get();
    if (!texts || (texts->loadedLang == currentLang && !force)) return;
    currentLang = texts->loadedLang;

    // GetText reads only Label and WorldLabel, so with loc_none the other two kinds receive an
    // empty text.
    std::string shown = id != TextId::loc_none ? LocalizationTexts::GetText(id) : GetText();
    FindLabels();
    if (label)
        label->text = shown;
    else if (worldLabel)
        worldLabel->text = shown;
    else if (auto* plain = Get<PlainText>())
        plain->text = shown;
    else if (auto* mesh = Get<Text3D>())
        mesh->text = shown;
}

const std::string& LocalizationUIElement::GetText() {
    static const std::string none;
    FindLabels();
    return label ? label->text : worldLabel ? worldLabel->text : none;
}

void LocalizationUIElement::SetText(const std::string& text) {
    FindLabels();
    // textString keeps the grouped form. If an id is set, a later refresh that isn't skipped
    // writes the table's text over the label but leaves textString.
    textString = isANumber ? TextTools::addNumberSpacing(text) : text;
    if (label)
        label->text = textString;
    else if (worldLabel)
        worldLabel->text = textString;
}

TextPlace LocalizationUIElement::GetAlignment() {
    FindLabels();
    // A WorldLabel gets this default too, as only Label's alignment is read.
    return label ? label->alignment : TextPlace::MiddleLeft;
}

void LocalizationUIElement::SetAlignment(TextPlace value) {
    FindLabels();
    if (label) label->alignment = value;
}

float LocalizationUIElement::GetFontSize() {
    FindLabels();
    return label ? label->fontSize : worldLabel ? worldLabel->fontSize : 0;
}

void LocalizationUIElement::SetFontSize(float value) {
    FindLabels();
    if (label)
        label->fontSize = value;
    else if (worldLabel)
        worldLabel->fontSize = value;
}

}  // namespace game
