// Texts for labels, paths and versions. Part of Tools.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

#include "engine/core/Math.h"
#include "engine/core/TextFormat.h"
#include "game/foundation/Namespace.h"

namespace game {

class TextTools {
public:
    static std::string bytesToHumanReadable(int64_t bytes, int decimals);  // "1.5KB"
    // "1234567" becomes "1 234 567". A text with a blank stays as it is.
    static std::string addNumberSpacing(std::string_view text);

    static std::string changeStringColor(std::string_view text, const Color& color);
    static std::string changeStringColor(std::string_view text, Color32 color);
    static std::string returnColorHexValue(const Color& color);  // "#FF8000"
    static std::string parsePrice(std::string_view text);        // digits and points; a comma becomes a point
    // Letters, digits, punctuation and currency signs only, so no tags.
    static std::string sanitizeRichTextInputText(std::string_view text);

    template <class... Values>
    static std::string stringFormat(std::string_view format, const Values&... values) {
        return TextFormat(format).Fill(values...);
    }
    // Where the digit of the first "{0}" stands, or -1.
    static int getArgumentIndexFromString(std::string_view text);
    static int GetLineNumberContainingString(std::string_view text, std::string_view search);  // from 1, or -1

    // "1.2.3" becomes 1002003. False when a part is no number from 0 to 999.
    static bool generateApplicationVersionInt(std::string_view version, int& result);

    // A separator or point counts from index 2 on.
    static std::string ParseFolderFromFilePath(std::string_view path);  // with its last separator
    static std::string ParseFileName(std::string_view path);
    static std::string ParseFileExtension(std::string_view path);  // with its point

    // There is no parser for it: nothing, and an error that says so.
    static std::map<std::string, std::string> DeserializeDictionary(std::string_view text, std::string& error);
};

}  // namespace game
