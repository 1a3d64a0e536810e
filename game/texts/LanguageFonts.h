// LanguageFonts: Japanese and Chinese draw many characters they share in their own ways. The player's language comes first.
#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/graphics/Font.h"
#include "engine/scene/Component.h"
#include "game/foundation/Namespace.h"

namespace game {

class LanguageFonts final : public Component {
public:
    static inline Ref<LanguageFonts> instance;

    std::vector<std::shared_ptr<Font>> fonts;  // a fallback for one language has that language's name
    FIELDS(fonts)

    void Prefer(std::string_view language) {
        for (const std::shared_ptr<Font>& font : fonts)
            std::ranges::stable_partition(font->fallbacks, [&](const auto& fallback) { return fallback->name == language; });
    }

    void OnCreate() override { instance = this; }
};

}  // namespace game
