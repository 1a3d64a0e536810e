/*
 * Trims, splits and compares text by bytes, and converts between UTF-8, UTF-16 and code points.
 * Both UTF-16 directions go by way of code points, so what is invalid becomes U+FFFD by the same
 * rules. The case functions leave bytes from 0x80 up alone, which keeps longer UTF-8 characters
 * whole. Trim and Split copy nothing: their views last only as long as the text behind them.
 */
#include "engine/core/Text.h"

#include <algorithm>

namespace engine {

namespace {

constexpr char32_t Unreadable = 0xFFFD;

char LowerLetter(char c) {
    return c >= 'A' && c <= 'Z' ? static_cast<char>(c + ('a' - 'A')) : c;
}

char UpperLetter(char c) {
    return c >= 'a' && c <= 'z' ? static_cast<char>(c - ('a' - 'A')) : c;
}

bool IsSurrogate(char32_t point) {
    return point >= 0xD800 && point < 0xE000;
}

}  // namespace

std::string_view Trim(std::string_view text) {
    size_t first = text.find_first_not_of(" \t\r\n");
    if (first == std::string_view::npos) return "";
    return text.substr(first, text.find_last_not_of(" \t\r\n") - first + 1);
}

std::vector<std::string_view> Split(std::string_view text, char separator) {
    std::vector<std::string_view> parts;
    // Empty parts are kept: "a,,b" gives "a", "" and "b", and an empty text gives one empty part.
    for (size_t end; (end = text.find(separator)) != std::string_view::npos; text.remove_prefix(end + 1)) {
        parts.push_back(text.substr(0, end));
    }
    parts.push_back(text);
    return parts;
}

std::string ToLower(std::string_view text) {
    std::string lower(text);
    std::ranges::transform(lower, lower.begin(), LowerLetter);
    return lower;
}

std::string ToUpper(std::string_view text) {
    std::string upper(text);
    std::ranges::transform(upper, upper.begin(), UpperLetter);
    return upper;
}

bool EqualIgnoringCase(std::string_view a, std::string_view b) {
    return std::ranges::equal(a, b, {}, LowerLetter, LowerLetter);
}

std::u32string ToCodePoints(std::string_view text) {
    std::u32string points;
    ToCodePoints(text, points);
    return points;
}

void ToCodePoints(std::string_view text, std::u32string& points) {
    points.clear();
    // Each code point takes at least one byte, so this is room enough.
    points.reserve(text.size());
    for (size_t i = 0; i < text.size();) {
        auto first = static_cast<uint8_t>(text[i++]);
        // The first byte tells how many follow. A stray following byte, 0x80 to 0xBF, counts as 1
        // here and is refused below by its value.
        int more = first < 0x80 ? 0 : first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
        if (more == 0) {
            points.push_back(first);
            continue;
        }
        constexpr char32_t lowest[] = {0, 0x80, 0x800, 0x10000};
        // The mask leaves the first byte's own bits: 0x1F, 0x0F or 0x07. C3 A9 begins with 3 and
        // becomes 3 << 6 | 0x29 = 0xE9.
        char32_t point = first & (0x3F >> more);
        int taken = 0;
        // Stops at a byte that can't follow, so a character cut short doesn't swallow the next
        // one.
        while (taken < more && i < text.size() && (text[i] & 0xC0) == 0x80) {
            point = point << 6 | (text[i++] & 0x3F);
            taken++;
        }
        // `lowest` refuses spellings longer than needed, such as E0 81 81 for 0x41.
        bool valid =
            first >= 0xC2 && first <= 0xF4 && taken == more && point >= lowest[more] && point <= 0x10FFFF && !IsSurrogate(point);
        points.push_back(valid ? point : Unreadable);
    }
}

std::string FromCodePoints(std::u32string_view points) {
    std::string text;
    text.reserve(points.size());
    for (char32_t point : points) {
        if (point > 0x10FFFF || IsSurrogate(point)) point = Unreadable;
        if (point < 0x80) {
            text += static_cast<char>(point);
            continue;
        }
        // U+20AC needs two more bytes: 0xE0 | 2 comes first, then six bits each, which makes E2 82
        // AC.
        int more = point < 0x800 ? 1 : point < 0x10000 ? 2 : 3;
        constexpr int mark[] = {0, 0xC0, 0xE0, 0xF0};
        text += static_cast<char>(mark[more] | point >> (6 * more));
        while (more-- > 0) text += static_cast<char>(0x80 | (point >> (6 * more) & 0x3F));
    }
    return text;
}

std::u16string ToUtf16(std::string_view text) {
    std::u16string units;
    units.reserve(text.size());
    for (char32_t point : ToCodePoints(text)) {
        if (point < 0x10000) {
            units += static_cast<char16_t>(point);
        } else {
            // U+1F600 leaves 0xF600, whose upper bits give D83D and lower ten DE00.
            units += static_cast<char16_t>(0xD800 + ((point - 0x10000) >> 10));
            units += static_cast<char16_t>(0xDC00 + ((point - 0x10000) & 0x3FF));
        }
    }
    return units;
}

std::string FromUtf16(std::u16string_view text) {
    std::u32string points;
    points.reserve(text.size());
    for (size_t i = 0; i < text.size(); i++) {
        char32_t unit = text[i];
        bool pair = unit >= 0xD800 && unit < 0xDC00 && i + 1 < text.size() && text[i + 1] >= 0xDC00 && text[i + 1] < 0xE000;
        // A pair takes two units, hence the ++i. A surrogate without its partner goes through as
        // it is and becomes U+FFFD in FromCodePoints.
        points += pair ? 0x10000 + ((unit - 0xD800) << 10) + (text[++i] - 0xDC00) : unit;
    }
    return FromCodePoints(points);
}

}  // namespace engine
