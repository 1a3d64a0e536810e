/*
 * Formats numbers, colors and prices for display, filters typed text, and takes versions and paths
 * apart. The functions keep no state and work on their arguments alone. Most scan single bytes,
 * which suits UTF-8 because the characters they look for are ASCII; only the filter for typed text
 * decodes whole code points, since it judges each by its Unicode category.
 */
#include "game/foundation/tools/TextTools.h"

#include <hb.h>

#include <algorithm>
#include <charconv>

#include "engine/core/Text.h"
#include "game/foundation/tools/NumberTextUtils.h"

namespace game {

namespace {

// ASCII only; the bytes of a longer UTF-8 character never match.
bool IsDigit(char character) {
    return character >= '0' && character <= '9';
}

// Decides by Unicode category. "<" and ">" are math symbols and fall to the default, which is what
// keeps rich text tags out. Blanks, control characters and combining marks are refused as well.
bool MayBeTyped(char32_t character) {
    switch (hb_unicode_general_category(hb_unicode_funcs_get_default(), character)) {
        case HB_UNICODE_GENERAL_CATEGORY_UPPERCASE_LETTER:
        case HB_UNICODE_GENERAL_CATEGORY_LOWERCASE_LETTER:
        case HB_UNICODE_GENERAL_CATEGORY_TITLECASE_LETTER:
        case HB_UNICODE_GENERAL_CATEGORY_MODIFIER_LETTER:
        case HB_UNICODE_GENERAL_CATEGORY_OTHER_LETTER:
        case HB_UNICODE_GENERAL_CATEGORY_DECIMAL_NUMBER:
        case HB_UNICODE_GENERAL_CATEGORY_LETTER_NUMBER:
        case HB_UNICODE_GENERAL_CATEGORY_OTHER_NUMBER:
        case HB_UNICODE_GENERAL_CATEGORY_CONNECT_PUNCTUATION:
        case HB_UNICODE_GENERAL_CATEGORY_DASH_PUNCTUATION:
        case HB_UNICODE_GENERAL_CATEGORY_OPEN_PUNCTUATION:
        case HB_UNICODE_GENERAL_CATEGORY_CLOSE_PUNCTUATION:
        case HB_UNICODE_GENERAL_CATEGORY_INITIAL_PUNCTUATION:
        case HB_UNICODE_GENERAL_CATEGORY_FINAL_PUNCTUATION:
        case HB_UNICODE_GENERAL_CATEGORY_OTHER_PUNCTUATION:
        case HB_UNICODE_GENERAL_CATEGORY_CURRENCY_SYMBOL:
            return true;
        default:
            return false;
    }
}

std::string Colored(std::string_view text, std::string_view hexadecimal) {
    return fmt::format("<color={}>{}</color>", hexadecimal, text);
}

// The place of the last of these characters from index 2 on.
size_t FindLast(std::string_view text, std::string_view characters) {
    size_t found = text.find_last_of(characters);
    // A hit at index 0 or 1 counts as none; with "a/b" the result is npos.
    return found == std::string_view::npos || found < 2 ? std::string_view::npos : found;
}

}  // namespace

std::string TextTools::bytesToHumanReadable(int64_t bytes, int decimals) {
    static constexpr const char* units[] = {"B", "KB", "MB", "GB", "TB", "PB", ""};
    auto value = static_cast<float>(bytes);
    int unit = 0;
    // At most six divisions, which keeps the index inside the table. 1536 is divided once and
    // becomes 1.5 with "KB".
    for (; value >= 1024 && unit < 6; unit++) value /= 1024;
    return NumberTextUtils::FloatToText(value, decimals) + units[unit];
}

std::string TextTools::addNumberSpacing(std::string_view text) {
    std::string spaced(text);
    if (text.size() < 3 || text.find(' ') != std::string_view::npos) return spaced;
    // Only the first run of digits is grouped; text before and after it stays.
    auto first = std::ranges::find_if(text, IsDigit);
    auto end = std::find_if_not(first, text.end(), IsDigit);
    // Inserts from right to left, so the positions still to come stay valid. "1234567" has 7
    // digits: a blank goes in at 4, then at 1, and the next group, -2, ends the loop.
    for (auto group = end - first - 3; group > 0; group -= 3) spaced.insert(first - text.begin() + group, 1, ' ');
    return spaced;
}

std::string TextTools::changeStringColor(std::string_view text, const Color& color) {
    return Colored(text, returnColorHexValue(color));
}

std::string TextTools::changeStringColor(std::string_view text, Color32 color) {
    return Colored(text, fmt::format("#{:02X}{:02X}{:02X}", color.r, color.g, color.b));
}

std::string TextTools::returnColorHexValue(const Color& color) {
    return fmt::format("#{:02X}{:02X}{:02X}", ToInt(color.r * 255), ToInt(color.g * 255), ToInt(color.b * 255));
}

std::string TextTools::parsePrice(std::string_view text) {
    std::string price;
    // Other characters, such as blanks and currency signs, are dropped: "3,99 €" gives "3.99".
    for (char character : text)
        if (IsDigit(character) || character == ',' || character == '.') price += character == ',' ? '.' : character;
    return price;
}

std::string TextTools::sanitizeRichTextInputText(std::string_view text) {
    // Decoded first, so that a character of several bytes is kept or dropped as a whole.
    std::u32string characters = ToCodePoints(text);
    std::erase_if(characters, [](char32_t character) { return !MayBeTyped(character); });
    return FromCodePoints(characters);
}

int TextTools::getArgumentIndexFromString(std::string_view text) {
    // Looks for one character between two braces: in "Buy {0}" that is index 5. Writing i + 1 <
    // size, not i < size - 1, avoids an unsigned underflow for an empty text.
    for (size_t i = 1; i + 1 < text.size(); i++)
        if (text[i - 1] == '{' && text[i + 1] == '}') return static_cast<int>(i);
    return -1;
}

int TextTools::GetLineNumberContainingString(std::string_view text, std::string_view search) {
    int number = 0;
    for (std::string_view line : Split(text, '\n')) {
        number++;
        if (line.find(search) != std::string_view::npos) return number;
    }
    return -1;
}

// Reads the parts as digits of base 1000: "1.2.3" goes from 1 to 1002 to 1002003. The result is
// written even when the answer is false, with a part that can't be read counted as 0.
bool TextTools::generateApplicationVersionInt(std::string_view version, int& result) {
    bool good = true;
    int64_t sum = 0;
    for (std::string_view part : Split(version, '.')) {
        int number = 0;
        auto [end, error] = std::from_chars(part.data(), part.data() + part.size(), number);
        // The whole part must be a number, so "3b" and an empty part fail.
        if (error != std::errc() || end != part.data() + part.size()) number = -1;
        good = good && number >= 0 && number <= 999;
        // Capping the old sum keeps the product within 64 bits however many parts follow, and a
        // sum that was too large stays too large.
        sum = std::min<int64_t>(sum, INT32_MAX) * 1000 + std::clamp(number, 0, 999);
    }
    result = static_cast<int>(std::min<int64_t>(sum, INT32_MAX));
    return good && sum <= INT32_MAX;
}

std::string TextTools::ParseFolderFromFilePath(std::string_view path) {
    size_t separator = FindLast(path, "/\\");
    return separator == std::string_view::npos ? "" : std::string(path.substr(0, separator + 1));
}

std::string TextTools::ParseFileName(std::string_view path) {
    // Without a separator, npos + 1 wraps to 0 and the whole path is returned.
    return std::string(path.substr(path.find_last_of("/\\") + 1));
}

std::string TextTools::ParseFileExtension(std::string_view path) {
    // "hero.png" gives ".png"; a name such as ".cfg" has its point at index 0 and gives nothing.
    size_t point = FindLast(path, ".");
    return point == std::string_view::npos ? "" : std::string(path.substr(point));
}

std::map<std::string, std::string> TextTools::DeserializeDictionary(std::string_view, std::string& error) {
    error = "No JSON parser";
    return {};
}

}  // namespace game
