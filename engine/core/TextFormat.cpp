/*
 * The constructor cuts the text once into pieces, either plain text or places, and FillWith
 * strings them together with the values. ReadPlace and ReadForm take apart what stands in the
 * braces, and Write shapes the numbers that have a form. The pieces are views, so the text must
 * outlive the object. Parsing goes on after a mistake, and only the first one is kept.
 */
#include "engine/core/TextFormat.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/core/Text.h"

namespace engine {

namespace {

constexpr int MostDigits = 30, MostBlanks = 100;

// Takes a whole number from the beginning of the text.
std::optional<int> TakeNumber(std::string_view& text) {
    int number = 0;
    // Takes a minus sign, but no plus and no blanks before it. A number too large for an int fails
    // as well, and the text then stays as it was.
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc()) return std::nullopt;
    text.remove_prefix(end - text.data());
    return number;
}

bool Take(std::string_view& text, char character) {
    if (!text.starts_with(character)) return false;
    text.remove_prefix(1);
    return true;
}

}  // namespace

TextFormat::TextFormat(std::string_view text) {
    size_t begin = 0;
    for (size_t i = 0; i < text.size(); i++) {
        const char brace = text[i];
        if (brace != '{' && brace != '}') continue;
        std::optional<Piece> place;
        const bool isDouble = text.substr(i + 1).starts_with(brace);
        if (!isDouble && brace == '{') place = ReadPlace(text.substr(i));
        if (!isDouble && !place) {
            if (mistake.empty()) mistake = fmt::format("a '{}' that belongs to no place: \"{}\"", brace, text.substr(i, 10));
            // `begin` stays where it is, so the brace is shown as part of the plain text around
            // it.
            continue;
        }
        // Of a doubled brace the first is kept and the second skipped: "a{{b" gives "a{" and then
        // "b". Before a place the piece ends ahead of the brace, and the place follows as a piece
        // of its own.
        pieces.push_back({text.substr(begin, i - begin + isDouble)});
        i += place ? place->text.size() - 1 : 1;
        begin = i + 1;
        if (place) pieces.push_back(*place);
    }
    pieces.push_back({text.substr(begin)});
}

// Of the place that the text begins with, if it does.
std::optional<TextFormat::Piece> TextFormat::ReadPlace(std::string_view text) {
    const size_t end = text.find('}');
    if (end == std::string_view::npos) return std::nullopt;
    std::string_view rest = text.substr(1, end - 1);
    const std::optional<int> place = TakeNumber(rest);
    if (!place || *place < 0) return std::nullopt;
    Piece piece{text.substr(0, end + 1), *place};
    if (Take(rest, ',')) {
        rest = Trim(rest);
        const std::optional<int> width = TakeNumber(rest);
        if (!width) return std::nullopt;
        // Held in bounds so that a huge width can't make a huge text.
        piece.width = std::clamp(*width, -MostBlanks, MostBlanks);
    }
    if (Take(rest, ':')) {
        piece.form = ReadForm(rest);
        // The place is still good: its value is shown as if no form were given.
        if (!piece.form && mistake.empty()) mistake = fmt::format("numbers have no form \"{}\"", rest);
    } else if (!rest.empty()) {
        return std::nullopt;
    }
    return piece;
}

std::optional<TextFormat::NumberForm> TextFormat::ReadForm(std::string_view text) {
    NumberForm form;
    if (text.empty()) return std::nullopt;
    const char kind = text[0] & ~0x20;  // upper case
    if (kind == 'N' || kind == 'F' || kind == 'D' || kind == 'P') {
        text.remove_prefix(1);
        const bool tellsDigits = !text.empty();
        // Without digits D takes 1 and the others 2. For D they are the fewest whole digits, for
        // the others the decimals: D3 writes 7 as 007, F1 as 7.0.
        const int digits = TakeNumber(text).value_or(-1);
        if (!text.empty() || (tellsDigits && (digits < 0 || digits > MostDigits))) return std::nullopt;
        form.isGrouped = kind == 'N';
        form.isPercent = kind == 'P';
        (kind == 'D' ? form.digits : form.decimals) = tellsDigits ? digits : kind == 'D' ? 1 : 2;
        return form;
    }
    const size_t point = std::min(text.find('.'), text.size());
    // Without a point, `point` is the size, and the inner min keeps substr from starting past the
    // end. "#,##0.00" gives one digit, two decimals and groups.
    const std::string_view whole = text.substr(0, point), decimals = text.substr(std::min(point + 1, text.size()));
    if (whole.find_first_not_of("0#,") != std::string_view::npos || decimals.find_first_not_of('0') != std::string_view::npos ||
        text.size() > MostDigits)
        return std::nullopt;
    form.digits = static_cast<int>(std::ranges::count(whole, '0'));
    form.decimals = static_cast<int>(decimals.size());
    form.isGrouped = whole.find(',') != std::string_view::npos;
    return form;
}

// ---------------------------------------------------------------------------------------------------- with values

std::string TextFormat::Write(double number, const NumberForm& form) {
    if (!std::isfinite(number)) return fmt::format("{}", number);
    if (form.isPercent) number *= 100;
    const double unit = std::pow(10.0, form.decimals);
    // Rounds halves away from zero, so 2.5 without decimals becomes 3; fmt alone would write 2.
    const double rounded = std::round(number * unit) / unit;
    // Scaling a huge number may overflow to infinity; then the number is written unrounded. The
    // sign is left off so that zeros and blanks can be put in by position.
    std::string text = fmt::format("{:.{}f}", std::abs(std::isfinite(rounded) ? rounded : number), form.decimals);
    int whole = static_cast<int>(std::min(text.find('.'), text.size()));
    if (whole < form.digits) text.insert(0, form.digits - whole, '0');
    whole = std::max(whole, form.digits);
    // Goes from right to left, so positions still to come don't shift: 1234567 gets a blank at 4,
    // then at 1, and reads 1 234 567.
    for (int group = whole - 3; form.isGrouped && group > 0; group -= 3) text.insert(group, 1, ' ');
    if (form.isPercent) text += '%';
    // Goes by the rounded value, so -0.4 without decimals is "0" and not "-0".
    return rounded < 0 ? '-' + text : text;
}

std::string TextFormat::FillWith(fmt::format_args values) const {
    std::string filled;
    for (const Piece& piece : pieces) {
        if (piece.place < 0) {
            filled += piece.text;
            continue;
        }
        const auto value = values.get(piece.place);
        if (!value) continue;
        std::optional<double> number;
        // Leaves `number` empty for texts, bools and chars, so a form has no effect on them.
        const auto take = [&]<class Value>(const Value& given) {
            if constexpr (std::is_arithmetic_v<Value> && !std::is_same_v<Value, bool> && !std::is_same_v<Value, char>)
                number = static_cast<double>(given);
        };
#if FMT_VERSION >= 110000
        if (piece.form) value.visit(take);
#else
        if (piece.form) fmt::visit_format_arg(take, value);
#endif
        // The braces come out as "{1}" for place 1, which lets fmt pick that value from the same
        // list.
        const std::string shown = number ? Write(*number, *piece.form) : fmt::vformat(fmt::format("{{{}}}", piece.place), values);
        filled += piece.width < 0 ? fmt::format("{:<{}}", shown, -piece.width) : fmt::format("{:>{}}", shown, piece.width);
    }
    return filled;
}

std::set<int> TextFormat::Places() const {
    std::set<int> places;
    for (const Piece& piece : pieces)
        if (piece.place >= 0) places.insert(piece.place);
    return places;
}

}  // namespace engine
