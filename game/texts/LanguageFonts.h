// LanguageFonts: Japanese and Chinese draw many characters they share in their own ways. Among the two, the player's language
// comes first; fonts for all languages go before both.
#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/graphics/Font.h"
#include "engine/scene/Component.h"
#include "game/foundation/Namespace.h"
#include "game/texts/LocalizationTexts.h"

namespace game {

class LanguageFonts final : public Component {
public:
    static inline Ref<LanguageFonts> instance;

    std::vector<std::shared_ptr<Font>> fonts;  // a fallback for one language has that language's name
    FIELDS(fonts)

    void Prefer(std::string_view language) {
        auto isForAll = [](const auto& font) {
            return !LocalizationTexts::instance || !LocalizationTexts::instance->HasLanguage(font->name);
        };
        for (const std::shared_ptr<Font>& font : fonts) {
            auto forOne = std::ranges::stable_partition(font->fallbacks, isForAll);
            std::ranges::stable_partition(forOne, [&](const auto& fallback) { return fallback->name == language; });
        }
    }

    void OnCreate() override { instance = this; }
};

}  // namespace game
