/*
 * Cuts, counts and quotes texts without changing the input. Split hands out slices that point into
 * the caller's text, while the other cutting functions return copies.
 */
#include "game/foundation/tools/StringSplitTools.h"

#include <algorithm>

namespace game {

void StringSplitTools::Split(std::string_view text, char separator, const SegmentCallback& callback) {
    size_t start = 0;
    while (start < text.size()) {
        // Without a further separator the piece runs to the end of the text. "a,,b," gives "a", an
        // empty piece and "b"; then start equals the size and the loop ends.
        size_t end = std::min(text.find(separator, start), text.size());
        callback({text, static_cast<int>(start), static_cast<int>(end - start)});
        start = end + 1;
    }
}

int StringSplitTools::CountChar(std::string_view text, char character) {
    return static_cast<int>(std::ranges::count(text, character));
}

std::string StringSplitTools::RemovePrefix(std::string_view text, std::string_view prefix) {
    if (prefix.size() < text.size() && text.starts_with(prefix)) text.remove_prefix(prefix.size());
    return std::string(text);
}

std::string StringSplitTools::SubstringBeforeLast(std::string_view text, char character) {
    size_t found = text.rfind(character);
    // "ab.c" gives "ab", but "a.b" gives an empty text, as its point is at index 1.
    return found == std::string_view::npos || found < 2 ? "" : std::string(text.substr(0, found));
}

std::string StringSplitTools::SubstringAfterFirst(std::string_view text, char character) {
    size_t found = text.find(character);
    return found == std::string_view::npos ? "" : std::string(text.substr(found + 1));
}

std::string StringSplitTools::QuoteOrNull(std::optional<std::string_view> text) {
    std::string quoted;
    return AppendQuotedOrNull(quoted, text);
}

std::string& StringSplitTools::AppendQuotedOrNull(std::string& builder, std::optional<std::string_view> text) {
    // The missing quotes tell an absent text from one that reads "null".
    if (!text) return builder += "null";
    return builder.append("'").append(*text).append("'");
}

}  // namespace game
