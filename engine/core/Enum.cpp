/*
 * Parses the text of an enum declaration into names and values, and looks up either one by the
 * other. The constructor fills the entries in the order of declaration, then builds two sorted
 * index lists for the binary searches; afterwards nothing changes. Names are views into the
 * declaration text, which must outlive the object; ENGINE_ENUM passes a string literal.
 */
#include "engine/core/Enum.h"

#include <algorithm>
#include <charconv>
#include <numeric>

#include "engine/core/Text.h"

namespace engine {

EnumNames::EnumNames(std::string_view declaration) {
    int64_t next = 0;
    while (!declaration.empty()) {
        size_t comma = declaration.find(',');
        std::string_view item = declaration.substr(0, comma);
        declaration = comma == std::string_view::npos ? "" : declaration.substr(comma + 1);

        size_t equals = item.find('=');
        std::string_view name = Trim(item.substr(0, equals));
        if (name.empty()) continue;
        // ValueOf searches the entries made so far, so a value may use earlier names. Without "="
        // the count goes on: "None = 0, free_run, mission = 7" gives 0, 1, 7.
        if (equals != std::string_view::npos) next = ValueOf(Trim(item.substr(equals + 1)));
        entries.push_back({name, next++});
    }

    byName.resize(entries.size());
    std::iota(byName.begin(), byName.end(), 0);
    byValue = byName;
    std::ranges::stable_sort(byName, {}, [this](uint32_t i) { return entries[i].name; });
    // Stable, so that among names sharing a value the first declared stays in front, where
    // lower_bound finds it.
    std::ranges::stable_sort(byValue, {}, [this](uint32_t i) { return entries[i].value; });
}

std::optional<std::string_view> EnumNames::Name(int64_t value) const {
    auto found = std::ranges::lower_bound(byValue, value, {}, [this](uint32_t i) { return entries[i].value; });
    if (found == byValue.end() || entries[*found].value != value) return std::nullopt;
    return entries[*found].name;
}

std::optional<int64_t> EnumNames::Value(std::string_view name) const {
    auto found = std::ranges::lower_bound(byName, name, {}, [this](uint32_t i) { return entries[i].name; });
    if (found == byName.end() || entries[*found].name != name) return std::nullopt;
    return entries[*found].value;
}

std::optional<int64_t> EnumNames::ValueIgnoringCase(std::string_view name) const {
    for (const Entry& entry : entries)
        if (EqualIgnoringCase(entry.name, name)) return entry.value;
    return std::nullopt;
}

// A number, the name of an earlier enumerator, or such parts joined by "|" or "<<".
int64_t EnumNames::ValueOf(std::string_view text) const {
    // Split at "|" before "<<", which binds tighter: "1 << 2 | 1" is 4 | 1 = 5.
    if (size_t bar = text.rfind('|'); bar != std::string_view::npos)
        return ValueOf(Trim(text.substr(0, bar))) | ValueOf(Trim(text.substr(bar + 1)));
    if (size_t shift = text.find("<<"); shift != std::string_view::npos)
        return ValueOf(Trim(text.substr(0, shift))) << ValueOf(Trim(text.substr(shift + 2)));
    for (const Entry& entry : entries)
        if (entry.name == text) return entry.value;
    int base = text.starts_with("0x") ? 16 : 10;
    // from_chars takes no "0x" prefix.
    if (base == 16) text.remove_prefix(2);
    int64_t number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number, base);
    return number;
}

}  // namespace engine
