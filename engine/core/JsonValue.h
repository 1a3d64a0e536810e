// JsonValue: a value whose kind is known only at run time, for messages whose content nobody has declared.
//
//     JsonMap event;
//     event["level"] = 3;
//     event["name"] = "crate";
//     JsonValue(event).ToJson()     {"level":3,"name":"crate"}
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "engine/core/FieldTypes.h"

namespace engine {

using JsonList = std::vector<JsonValue>;

// Values under text keys, in the order in which the keys came.
class JsonMap {
public:
    using Entry = std::pair<std::string, JsonValue>;

    // Makes an entry without a value where there is none.
    JsonValue& operator[](std::string_view key);
    const JsonValue* Find(std::string_view key) const;
    bool Remove(std::string_view key);
    void Clear();
    size_t Count() const;

    std::vector<Entry>::const_iterator begin() const;
    std::vector<Entry>::const_iterator end() const;
    bool operator==(const JsonMap&) const;

private:
    std::vector<Entry> entries;
};

// A record with FIELDS, shared by all copies of its value.
struct JsonRecord {
    std::shared_ptr<const void> record;
    const RecordType* type;
    bool operator==(const JsonRecord&) const = default;
};

class JsonValue {
public:
    JsonValue() = default;  // none
    JsonValue(bool value) : value(value) {}
    JsonValue(int32_t value) : value(value) {}
    JsonValue(int64_t value) : value(value) {}
    JsonValue(float value) : value(value) {}
    JsonValue(double value) : value(value) {}
    JsonValue(const char* text) : value(std::string(text)) {}
    JsonValue(std::string_view text) : value(std::string(text)) {}
    JsonValue(std::string text) : value(std::move(text)) {}
    JsonValue(JsonList list) : value(std::move(list)) {}
    JsonValue(JsonMap map) : value(std::move(map)) {}
    template <HasFields T>
    JsonValue(std::shared_ptr<T> record) : value(JsonRecord{std::move(record), &RecordTypeOf<T>()}) {}

    // Numbers come as int32_t if they fit, else as int64_t, with a fraction as double. Throws a JsonError for a text that
    // is no JSON.
    static JsonValue FromJson(std::string_view text);
    // Compact, without line breaks.
    std::string ToJson() const;

    bool IsNone() const { return value.index() == 0; }
    // The value, if it is of exactly this kind: bool, int32_t, int64_t, float, double, std::string, JsonList, JsonMap
    // or JsonRecord.
    template <class T>
    const T* As() const {
        return std::get_if<T>(&value);
    }
    template <class T>
    T* As() {
        return std::get_if<T>(&value);
    }

    // "True", "2", "1.5", a text as it is, nothing for none, JSON for all else: 2 and "2" read alike.
    std::string Text() const;

    bool operator==(const JsonValue&) const;

private:
    std::variant<std::monostate, bool, int32_t, int64_t, float, double, std::string, JsonList, JsonMap, JsonRecord> value;
};

}  // namespace engine
