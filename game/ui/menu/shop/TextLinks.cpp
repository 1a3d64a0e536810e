/*
 * Writes links as markup into label texts, and opens the address that the label finds under a
 * click.
 */
#include "game/ui/menu/shop/TextLinks.h"

#include "engine/ui/Label.h"
#include "game/app/Main.h"
#include "game/texts/LocalizationTexts.h"

namespace game {

std::string TextLinks::Make(TextId words, const std::string& address) {
    const std::string text = LocalizationTexts::GetText(words);
    // The address stands between quotes in the markup, so one that holds a quote would end the
    // attribute early. Such an address, or an empty one, leaves the plain words.
    const bool isLink = address.starts_with("http") && address.find('"') == std::string::npos;
    return isLink ? fmt::format("<color=#633FCC><link=\"{}\"><u>{}</u></link></color>", address, text) : text;
}

void TextLinks::OnPointerClick(const PointerEvent& event) {
    if (const std::string address = Get<Label>()->LinkAt(event.position); !address.empty()) Main::OpenURL(address);
}

}  // namespace game
