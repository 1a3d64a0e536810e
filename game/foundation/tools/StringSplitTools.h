// Cuts texts into pieces and puts them into quotes.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "game/foundation/tools/StringSegment.h"

namespace game {

class StringSplitTools {
public:
    using SegmentCallback = std::function<void(StringSegment)>;
    // Calls for each piece in order, also for an empty one, but not for an empty last one.
    static void Split(std::string_view text, char separator, const SegmentCallback& callback);
    static int CountChar(std::string_view text, char character);

    // The text itself when it doesn't start with the prefix, or is nothing but the prefix.
    static std::string RemovePrefix(std::string_view text, std::string_view prefix);
    // Without the character; empty when it is missing. A last one counts only from index 2 on.
    static std::string SubstringBeforeLast(std::string_view text, char character);
    static std::string SubstringAfterFirst(std::string_view text, char character);

    // The text in single quotes, or null without quotes.
    static std::string QuoteOrNull(std::optional<std::string_view> text);
    static std::string& AppendQuotedOrNull(std::string& builder, std::optional<std::string_view> text);
};

}  // namespace game
