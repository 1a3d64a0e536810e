// Enumerations that know their names at run time.
//
// Saved games, log lines and asset paths speak of enumeration values by name, so a plain enum class is
// not enough. ENGINE_ENUM declares one and keeps the text of its own declaration:
//
//     ENGINE_ENUM(RunKind, int8_t, None = 0, free_run = 1, mission = 2)
//
//     NameOf(RunKind::mission)       "mission"
//     Parse<RunKind>("free_run")     RunKind::free_run
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace engine {

class EnumNames {
public:
    struct Entry {
        std::string_view name;
        int64_t value;
    };

    // Takes the enumerators as written: "None = 0, free_run, mission = 7".
    explicit EnumNames(std::string_view declaration);

    // In the order of the declaration.
    const std::vector<Entry>& Entries() const { return entries; }

    // Where two names share a value, the first one.
    std::optional<std::string_view> Name(int64_t value) const;
    std::optional<int64_t> Value(std::string_view name) const;
    std::optional<int64_t> ValueIgnoringCase(std::string_view name) const;

private:
    int64_t ValueOf(std::string_view text) const;

    std::vector<Entry> entries;
    std::vector<uint32_t> byName, byValue;  // indexes into entries, sorted
};

template <class E>
concept NamedEnum = std::is_enum_v<E> && requires(E value) { NamesOf(value); };

// A value without a name reads as its number.
template <NamedEnum E>
std::string NameOf(E value) {
    auto number = static_cast<int64_t>(value);
    if (auto name = NamesOf(value).Name(number)) return std::string(*name);
    return std::to_string(number);
}

template <NamedEnum E>
std::optional<E> Parse(std::string_view name) {
    if (auto value = NamesOf(E{}).Value(name)) return static_cast<E>(*value);
    return std::nullopt;
}

template <NamedEnum E>
std::optional<E> ParseIgnoringCase(std::string_view name) {
    if (auto value = NamesOf(E{}).ValueIgnoringCase(name)) return static_cast<E>(*value);
    return std::nullopt;
}

}  // namespace engine

// ENGINE_NESTED_ENUM declares one inside a class.
#define ENGINE_ENUM(Name, Underlying, ...) ENGINE_ENUM_WITH(inline, Name, Underlying, __VA_ARGS__)
#define ENGINE_NESTED_ENUM(Name, Underlying, ...) ENGINE_ENUM_WITH(friend, Name, Underlying, __VA_ARGS__)
#define ENGINE_ENUM_WITH(kind, Name, Underlying, ...)         \
    enum class Name : Underlying { __VA_ARGS__ };             \
    kind const ::engine::EnumNames& NamesOf(Name) {           \
        static const ::engine::EnumNames names{#__VA_ARGS__}; \
        return names;                                         \
    }
