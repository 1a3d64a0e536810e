// The arguments of events, which are texts, as what they stand for.
#pragma once

#include <charconv>
#include <optional>
#include <string_view>

#include "game/app/PanelId.h"
#include "game/foundation/Namespace.h"

namespace game {

// None for a text that is anything but a whole number.
inline std::optional<int> ToNumber(std::string_view text) {
    int number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

// The panel of that name or number; PanelId::None when there is no such panel.
inline PanelId ToPanel(std::string_view text) {
    const PanelId named = Parse<PanelId>(text).value_or(PanelId::None);
    const int number = ToNumber(text).value_or(static_cast<int>(named));
    return number > 0 && number < static_cast<int>(PanelId::COUNT) ? static_cast<PanelId>(number) : PanelId::None;
}

}  // namespace game
