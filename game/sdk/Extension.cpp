/*
 * Reads a JSON value as the wanted number: directly if it is already stored as that kind, else by
 * parsing its text in full. Flags get no such second try.
 */
#include "game/sdk/Extension.h"

#include <charconv>
#include <stdexcept>

#include "engine/core/Text.h"

namespace game {

namespace {

template <class Number>
Number ToNumber(const JsonValue& value) {
    if (auto* number = value.As<Number>()) return *number;
    const std::string text = value.Text();
    const std::string_view digits = Trim(text);
    Number number{};
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
    // The whole text has to be used up: "12" gives 12, while "12.5" read as int32_t stops at the
    // dot and throws. Empty text and numbers out of range throw as well.
    if (error != std::errc() || end != digits.data() + digits.size())
        throw std::invalid_argument("expected a number of another kind");
    return number;
}

}  // namespace

int64_t Extension::ToOrbLong(const JsonValue& value) {
    return ToNumber<int64_t>(value);
}

int32_t Extension::ToOrbInt(const JsonValue& value) {
    return ToNumber<int32_t>(value);
}

float Extension::ToOrbFloat(const JsonValue& value) {
    return ToNumber<float>(value);
}

double Extension::ToOrbDouble(const JsonValue& value) {
    return ToNumber<double>(value);
}

bool Extension::ToOrbBool(const JsonValue& value) {
    if (auto* flag = value.As<bool>()) return *flag;
    throw std::invalid_argument("expected true or false");
}

}  // namespace game
