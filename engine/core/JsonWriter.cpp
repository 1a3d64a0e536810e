/*
 * Appends values to one growing string. Two walks share it: WriteField follows the type tables of
 * records, WriteFree the run-time kind of a JsonValue, and each hands over to the other where a
 * record holds a free value or a free value holds a record. Both use the same helpers for lists,
 * texts and floating-point numbers. `text` and `depth` carry over from call to call, so a writer
 * serves for one text.
 */
#include "engine/core/JsonWriter.h"

#include <nlohmann/json.hpp>
#include <ranges>
#include <utility>

#include "engine/core/Json.h"

namespace engine {

namespace {

// Counts records within records, not lists or maps: the hundredth level is still written, the next
// one throws.
constexpr int MaximumDepth = 100;

// An array of references counts as a reference itself, however deeply nested, so that WriteRecord
// drops the whole member. Its elements write nothing, and two of them would leave "[,]", which is
// no JSON.
bool IsReference(const ValueType& type) {
    if (type.kind == ValueKind::Array) return IsReference(type.element());
    return type.kind == ValueKind::AssetRef || type.kind == ValueKind::ObjectRef;
}

template <class Integer>
int64_t LoadAs(const void* value) {
    return static_cast<int64_t>(*static_cast<const Integer*>(value));
}

// Size and sign together pick the type to read: a byte with all bits set is -1 if signed, 255 if
// not. An unsigned value of 8 bytes passes through int64_t with its bits intact, and WriteField
// casts it back.
int64_t Load(const void* value, uint32_t size, bool isSigned) {
    if (size == 1) return isSigned ? LoadAs<int8_t>(value) : LoadAs<uint8_t>(value);
    if (size == 2) return isSigned ? LoadAs<int16_t>(value) : LoadAs<uint16_t>(value);
    if (size == 4) return isSigned ? LoadAs<int32_t>(value) : LoadAs<uint32_t>(value);
    return LoadAs<int64_t>(value);
}

}  // namespace

std::string NumberText(float number) {
    return std::isnan(number) ? "nan" : fmt::format("{}", number);
}

std::string NumberText(double number) {
    return std::isnan(number) ? "nan" : fmt::format("{}", number);
}

// `brackets` holds exactly the opening and the closing character; an empty list gives just these
// two.
template <class List, class Write>
void JsonWriter::WriteList(const char* brackets, const List& list, Write write) {
    text += brackets[0];
    bool first = true;
    for (const auto& element : list) {
        if (!std::exchange(first, false)) text += ',';
        write(element);
    }
    text += brackets[1];
}

// SwipeSettings with its defaults gives {"SwipeThreshold":40.0,"HoldConfirmDelay":0.1}. `record`
// must really be of the type that `type` describes: it comes as an untyped pointer, and nothing
// here can check it.
void JsonWriter::WriteRecord(const void* record, const RecordType& type) {
    if (++depth > MaximumDepth) throw JsonError("records refer to each other in a circle");
    text += '{';
    for (const FieldType& field : type.fields) {
        if (IsReference(*field.type)) continue;
        // The last character decides on the comma, not the field's index, because the first fields
        // may be references that were skipped. No written value ends in '{', so the test can't be
        // misled.
        if (text.back() != '{') text += ',';
        WriteText(field.name);
        text += ':';
        WriteField(field.In(record), *field.type);
    }
    text += '}';
    depth--;
}

// Integers are written bare and fractions through WriteNumber, so 3 and 3.0 stay apart and
// FromJson reads them as int32_t and double. No value and a record with a null pointer both give
// null.
void JsonWriter::WriteFree(const JsonValue& value) {
    if (auto* flag = value.As<bool>())
        text += *flag ? "true" : "false";
    else if (auto* number = value.As<int32_t>())
        text += std::to_string(*number);
    else if (auto* number = value.As<int64_t>())
        text += std::to_string(*number);
    else if (auto* number = value.As<float>())
        WriteNumber(*number);
    else if (auto* number = value.As<double>())
        WriteNumber(*number);
    else if (auto* words = value.As<std::string>())
        WriteText(*words);
    else if (auto* record = value.As<JsonRecord>())
        record->record ? WriteRecord(record->record.get(), *record->type) : void(text += "null");
    else if (auto* list = value.As<JsonList>())
        WriteList("[]", *list, [this](const JsonValue& element) { WriteFree(element); });
    else if (auto* map = value.As<JsonMap>())
        WriteList("{}", *map, [this](const JsonMap::Entry& entry) {
            WriteText(entry.first);
            text += ':';
            WriteFree(entry.second);
        });
    else
        text += "null";
}

void JsonWriter::WriteField(const void* value, const ValueType& type) {
    switch (type.kind) {
        case ValueKind::Bool:
            text += *static_cast<const bool*>(value) ? "true" : "false";
            break;
        case ValueKind::Signed:
            text += std::to_string(Load(value, type.size, true));
            break;
        case ValueKind::Unsigned:
            text += std::to_string(static_cast<uint64_t>(Load(value, type.size, false)));
            break;
        case ValueKind::Enum:
        case ValueKind::Flags:
            text += std::to_string(Load(value, type.size, type.isSigned));
            break;
        case ValueKind::Float:
            WriteNumber(*static_cast<const float*>(value));
            break;
        case ValueKind::Double:
            WriteNumber(*static_cast<const double*>(value));
            break;
        case ValueKind::Text:
            WriteText(*static_cast<const std::string*>(value));
            break;
        case ValueKind::Vector2: {
            auto& vector = *static_cast<const Vector2*>(value);
            WriteNumbers({vector.x, vector.y});
            break;
        }
        case ValueKind::Vector3: {
            auto& vector = *static_cast<const Vector3*>(value);
            WriteNumbers({vector.x, vector.y, vector.z});
            break;
        }
        case ValueKind::Vector4: {
            auto& vector = *static_cast<const Vector4*>(value);
            WriteNumbers({vector.x, vector.y, vector.z, vector.w});
            break;
        }
        case ValueKind::Quaternion: {
            auto& rotation = *static_cast<const Quaternion*>(value);
            WriteNumbers({rotation.x, rotation.y, rotation.z, rotation.w});
            break;
        }
        case ValueKind::Color: {
            auto& color = *static_cast<const Color*>(value);
            WriteNumbers({color.r, color.g, color.b, color.a});
            break;
        }
        case ValueKind::Color32: {
            auto& color = *static_cast<const Color32*>(value);
            // Goes past WriteNumber, so that the channels get no ".0".
            text += fmt::format("[{},{},{},{}]", color.r, color.g, color.b, color.a);
            break;
        }
        case ValueKind::Curve:
            // All four numbers are written, so reading the text back derives no slope from the
            // neighbours.
            WriteList("[]", static_cast<const Curve*>(value)->Keys(), [this](const Curve::Key& key) {
                WriteNumbers({key.time, key.value, key.slopeIn, key.slopeOut});
            });
            break;
        case ValueKind::Record:
            WriteRecord(value, type.record());
            break;
        // A null pointer gives null. A record that two fields share is written out twice, and one
        // that leads back to itself ends at MaximumDepth.
        case ValueKind::SharedRecord:
            if (auto record = type.shared(value))
                WriteRecord(record.get(), type.record());
            else
                text += "null";
            break;
        case ValueKind::Array:
            // `at` wants a mutable pointer, hence the cast; the element is only read.
            WriteList("[]", std::views::iota(size_t(0), type.count(value)),
                      [&](size_t i) { WriteField(type.at(const_cast<void*>(value), i), type.element()); });
            break;
        case ValueKind::Free:
            WriteFree(*static_cast<const JsonValue*>(value));
            break;
        case ValueKind::AssetRef:
        case ValueKind::ObjectRef:
            break;  // left out by WriteRecord
    }
}

void JsonWriter::WriteText(std::string_view value) {
    // Adds the quotes and escapes. Bytes that are no valid UTF-8 become the replacement character,
    // where the default handler would throw; other non-ASCII characters stay as they are.
    text += nlohmann::json(value).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

template <class Number>
void JsonWriter::WriteNumber(Number number) {
    std::string digits = NumberText(number);
    // JSON has no literals for infinities and NaN, so they go out as quoted text. Of the finite
    // numbers, 40 becomes 40.0, while 0.5 and 1e+20 stay as they are.
    if (!std::isfinite(number)) digits = '"' + digits + '"';
    // So that a reader knows it from a whole number.
    else if (digits.find_first_of(".e") == std::string::npos)
        digits += ".0";
    text += digits;
}

void JsonWriter::WriteNumbers(std::initializer_list<float> numbers) {
    WriteList("[]", numbers, [this](float number) { WriteNumber(number); });
}

}  // namespace engine
