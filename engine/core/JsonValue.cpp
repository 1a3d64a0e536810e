/*
 * Looks up, compares and prints values whose kind is known at run time. A map is a vector searched
 * from the front, which keeps the order of its keys; operator[] adds a key only after a failed
 * search, so keys stay unique. JSON text is left to ParseJson and JsonWriter.
 */
#include "engine/core/JsonValue.h"

#include <nlohmann/json.hpp>

#include "engine/core/FieldReader.h"
#include "engine/core/JsonWriter.h"

namespace engine {

// The reference holds only until an entry is added or removed, since the vector may then move its
// entries.
JsonValue& JsonMap::operator[](std::string_view key) {
    auto found = std::ranges::find(entries, key, &Entry::first);
    return found == entries.end() ? entries.emplace_back(key, JsonValue()).second : found->second;
}

const JsonValue* JsonMap::Find(std::string_view key) const {
    auto found = std::ranges::find(entries, key, &Entry::first);
    return found == entries.end() ? nullptr : &found->second;
}

bool JsonMap::Remove(std::string_view key) {
    return std::erase_if(entries, [&](const Entry& entry) { return entry.first == key; }) > 0;
}

void JsonMap::Clear() {
    entries.clear();
}

size_t JsonMap::Count() const {
    return entries.size();
}

std::vector<JsonMap::Entry>::const_iterator JsonMap::begin() const {
    return entries.begin();
}

std::vector<JsonMap::Entry>::const_iterator JsonMap::end() const {
    return entries.end();
}

// Order counts: {"a":1,"b":2} differs from {"b":2,"a":1}.
bool JsonMap::operator==(const JsonMap& other) const {
    return entries == other.entries;
}

// The kinds must match too: an int32_t 2 differs from a double 2.0. Records are equal only if they
// are the same object.
bool JsonValue::operator==(const JsonValue& other) const {
    return value == other.value;
}

JsonValue JsonValue::FromJson(std::string_view text) {
    return ToJsonValue(ParseJson(text));
}

std::string JsonValue::ToJson() const {
    JsonWriter writer;
    writer.WriteFree(*this);
    return std::move(writer.text);
}

std::string JsonValue::Text() const {
    if (IsNone()) return "";
    if (auto* flag = As<bool>()) return *flag ? "True" : "False";
    if (auto* text = As<std::string>()) return *text;
    // ToJson would make "2.0" of a float 2; this gives "2".
    if (auto* number = As<float>()) return NumberText(*number);
    if (auto* number = As<double>()) return NumberText(*number);
    return ToJson();
}

}  // namespace engine
