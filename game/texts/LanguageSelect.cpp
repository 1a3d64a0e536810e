/*
 * Builds one button per language name and keeps the chosen one marked. OnCreate copies the
 * template for each name, gives the copy its place as a click argument and marks the buttons. A
 * click comes back through LanguageSelected, which turns the place into a column, reports a change
 * to the settings and marks again from loadedLang.
 */
#include "game/texts/LanguageSelect.h"

#include <charconv>

#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/PressEffect.h"
#include "game/app/ClickArgument.h"
#include "game/app/Settings.h"
#include "game/texts/LocalizationTexts.h"

namespace game {

void LanguageSelect::OnCreate() {
    const LocalizationTexts* texts = LocalizationTexts::instance.get();
    if (!texts) return;
    for (size_t i = 0; i < texts->listLanguageNativeNames.size(); i++) {
        Node* button =
            Instantiate(SelectButtonTempalte.Get(), SelectButtonTempalte->Position(), NoRotation, SelectButtonsHolder.Get());
        if (auto* listener = button->Get<ClickArgument>()) listener->SetClickArgument(std::to_string(i));
        button->Child(0)->Get<Label>()->text = texts->listLanguageNativeNames[i];
        button->SetActive(true);
    }
    MarkButtons();
}

void LanguageSelect::MarkButtons() {
    int loaded = LocalizationTexts::instance->loadedLang;
    for (Node* button : SelectButtonsHolder->Children()) {
        // Buttons count from 0 and columns from 1: button 2 stands for column 3. Any other child
        // ahead of them in the holder would shift the mark.
        const bool isChosen = button->Index() + 1 == loaded;
        button->Get<Image>()->sprite = isChosen ? SelectedImage : UnselectedImage;
        if (auto* press = button->Get<PressEffect>()) press->downSprite = isChosen ? SelectedDownImage : UnselectedDownImage;
        if (auto* listener = button->Get<ClickArgument>()) listener->SetChosen(isChosen);
    }
}

void LanguageSelect::LanguageSelected(const std::string& index) {
    int place = 0;
    auto [end, error] = std::from_chars(index.data(), index.data() + index.size(), place);
    // The whole text has to be a number, so "3x" is dropped as well.
    if (error != std::errc() || end != index.data() + index.size()) return;
    if (place + 1 != LocalizationTexts::instance->loadedLang) SettingsBase::_instance->langIndexChanged(place + 1);
    MarkButtons();
}

}  // namespace game
