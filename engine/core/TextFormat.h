// TextFormat: a text with numbered places for values, as translators write them.
//
//     TextFormat("{1} has {0:N0} coins").Fill(12000, "Dovrin")    "Dovrin has 12 000 coins"
//
// After the number may stand a width, "{0,5}", below 0 with the blanks behind the value; and for numbers a form:
//     N2  digits in groups of three, two of them after the point     F2  the same without groups
//     D3  three digits at least                                      P0  as percent
//     000.0 or #,##0  the digits that are always there, and a comma for groups
// "{{" and "}}" are single braces.
//
// Nothing in a text makes it fail: a place without a value stays empty, and braces that hold no place are shown.
#pragma once

#include <fmt/format.h>

#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class TextFormat {
public:
    explicit TextFormat(std::string_view text);  // which it goes on looking at

    template <class... Values>
    std::string Fill(const Values&... values) const {
        return FillWith(fmt::make_format_args(values...));
    }

    std::set<int> Places() const;
    // What a translator should look at again. Empty: all is well.
    const std::string& Mistake() const { return mistake; }

private:
    struct NumberForm {
        int digits = 1, decimals = 0;  // that are there at least, and exactly
        bool isGrouped = false, isPercent = false;
    };
    struct Piece {
        std::string_view text;  // of a place: as it is written
        int place = -1;         // -1: only text
        int width = 0;
        std::optional<NumberForm> form;
    };
    std::optional<Piece> ReadPlace(std::string_view text);
    static std::optional<NumberForm> ReadForm(std::string_view text);
    static std::string Write(double number, const NumberForm& form);
    std::string FillWith(fmt::format_args values) const;

    std::vector<Piece> pieces;
    std::string mistake;
};

}  // namespace engine
