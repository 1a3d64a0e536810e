/*
 * Parses JSON text and writes its values into objects of the program, guided by type tables.
 * ReadRecord hands each member to ReadField, which finds the field and passes its address to
 * ReadValue; that picks a method by kind, and records and arrays lead back into the same path.
 * Step objects keep the shared place in line with the recursion, so that a report can name the
 * member concerned. Mistakes go to Report, and members absent from the JSON leave their fields
 * untouched.
 */
#include "engine/core/FieldReader.h"

#include <fmt/ranges.h>

#include <charconv>
#include <cstring>
#include <limits>
#include <nlohmann/json.hpp>
#include <optional>

#include "engine/core/Json.h"
#include "engine/core/JsonValue.h"

namespace engine {

namespace {

constexpr int MaximumDepth = 100;  // of lists and objects within each other
constexpr double Infinity = std::numeric_limits<double>::infinity();

std::string Short(const Json& json) {
    // Replaces invalid UTF-8, for which dump would otherwise throw while a mistake is being
    // reported.
    std::string text = json.dump(-1, ' ', false, Json::error_handler_t::replace);
    return text.size() <= 40 ? text : text.substr(0, 37) + "...";
}

struct Range {
    int64_t lowest;
    uint64_t highest;
};

Range RangeOf(const ValueType& type, bool isSigned) {
    // Shifting the 64-bit limits leaves those of the smaller type: size 1 has 56 unused bits,
    // which gives 0 to 255, or -128 to 127 as the shift keeps the sign.
    uint32_t unused = 64 - type.size * 8;
    if (!isSigned) return {0, std::numeric_limits<uint64_t>::max() >> unused};
    return {std::numeric_limits<int64_t>::min() >> unused, static_cast<uint64_t>(std::numeric_limits<int64_t>::max() >> unused)};
}

// None when it is no whole number or lies outside the range.
std::optional<int64_t> WholeNumber(const Json& json, Range range) {
    if (json.is_number_unsigned()) {
        auto number = json.get<uint64_t>();
        // No range starts above 0, so the lower end needs no test. A number beyond the int64_t
        // maximum turns negative here, but Store writes the same bits back: 18446744073709551615
        // passes as -1 and fills 8 bytes with ones.
        if (number <= range.highest) return static_cast<int64_t>(number);
    } else if (json.is_number_integer()) {
        auto number = json.get<int64_t>();
        if (number >= range.lowest) return number;
    } else if (json.is_number_float()) {
        constexpr double exact = 1LL << 53;  // up to here a double holds every whole number
        auto number = json.get<double>();
        if (number == std::trunc(number) && std::abs(number) <= exact) return WholeNumber(static_cast<int64_t>(number), range);
    }
    return std::nullopt;
}

template <class Integer>
void StoreAs(void* value, int64_t number) {
    *static_cast<Integer*>(value) = static_cast<Integer>(number);
}

// Unsigned values go through the signed types as well, since the bits are the same: 255 in one
// byte is written as -1 and reads back as 255.
void Store(void* value, uint32_t size, int64_t number) {
    if (size == 1) StoreAs<int8_t>(value, number);
    if (size == 2) StoreAs<int16_t>(value, number);
    if (size == 4) StoreAs<int32_t>(value, number);
    if (size == 8) StoreAs<int64_t>(value, number);
}

// "#RRGGBB" or "#RRGGBBAA"
std::optional<Color32> ParseColor(const std::string& text) {
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#') return std::nullopt;
    uint8_t parts[4] = {255, 255, 255, 255};
    for (size_t i = 1; i < text.size(); i += 2) {
        // Characters 1, 3, 5, 7 start parts 0, 1, 2, 3. Both digits must be used up: "#FFC93C"
        // gives 255, 201, 60 and the preset alpha 255, while "#FG0000" stops after the F.
        auto [end, error] = std::from_chars(&text[i], &text[i] + 2, parts[i / 2], 16);
        if (end != &text[i] + 2) return std::nullopt;
    }
    return Color32{parts[0], parts[1], parts[2], parts[3]};
}

// Slopes that nobody gave lead from the key before to the key behind.
void SmoothSlopes(std::vector<Curve::Key>& keys) {
    // The neighbours below are those in time, so the sort comes first. Keys at the same time keep
    // the order they were given in.
    std::ranges::stable_sort(keys, {}, &Curve::Key::time);
    for (size_t i = 0; i < keys.size(); i++) {
        if (!std::isnan(keys[i].slopeIn)) continue;
        // At either end the key stands in for its missing neighbour. For (0, 0), (1, 2), (2, 2)
        // without slopes they become 2 / 1 = 2, 2 / 2 = 1 and 0 / 1 = 0.
        const Curve::Key& before = keys[i == 0 ? 0 : i - 1];
        const Curve::Key& behind = keys[i + 1 == keys.size() ? i : i + 1];
        float length = behind.time - before.time;
        // A single key, or neighbours at one time, would divide by zero and get a flat slope
        // instead.
        keys[i].slopeIn = keys[i].slopeOut = length > 0 ? (behind.value - before.value) / length : 0;
    }
}

}  // namespace

Json ParseJson(std::string_view text) {
    // Limits the nesting while parsing, because ToJsonValue and the Read methods recurse with the
    // levels of the text and could otherwise exhaust the stack.
    auto checkDepth = [](int depth, Json::parse_event_t, Json&) {
        if (depth > MaximumDepth) throw JsonError(fmt::format("more than {} levels", MaximumDepth));
        return true;
    };
    try {
        return Json::parse(text, checkDepth, true, true);
    } catch (const Json::exception& exception) {
        // Without the library's number of the message: "[json.exception.parse_error.101] "
        std::string_view message = exception.what();
        throw JsonError(std::string(message.substr(message.find(']') + 2)));
    }
}

JsonValue ToJsonValue(const Json& json) {
    if (json.is_boolean()) return json.get<bool>();
    if (json.is_string()) return json.get_ref<const std::string&>();
    if (json.is_number()) {
        // Tries the narrower integer first: 5 becomes an int32_t, 3000000000 an int64_t. Numbers
        // written with a fraction or exponent stay double, even 3.0.
        if (auto number = WholeNumber(json, RangeOf(ValueTypeOf<int32_t>(), true)); number && !json.is_number_float())
            return static_cast<int32_t>(*number);
        if (auto number = WholeNumber(json, RangeOf(ValueTypeOf<int64_t>(), true)); number && !json.is_number_float())
            return *number;
        return json.get<double>();
    }
    if (json.is_array()) {
        JsonList list;
        list.reserve(json.size());
        for (const Json& element : json) list.push_back(ToJsonValue(element));
        return list;
    }
    if (json.is_object()) {
        JsonMap map;
        for (const auto& [key, value] : json.items()) map[key] = ToJsonValue(value);
        return map;
    }
    return {};
}

// Remembers the old length, to which the destructor cuts the place back: "children[2]" becomes
// "children[2].speed", then 11 characters again. Steps must therefore end in the reverse order of
// their start, as nested scopes do.
FieldReader::Step::Step(FieldReader& reader, std::string_view member) : place(reader.place), length(place.size()) {
    if (!place.empty()) place += '.';
    place += member;
}

FieldReader::Step::Step(FieldReader& reader, size_t element) : place(reader.place), length(place.size()) {
    place += fmt::format("[{}]", element);
}

void FieldReader::Expected(std::string_view wanted, const Json& found) {
    Report(fmt::format("expected {}, not {}", wanted, Short(found)));
}

void FieldReader::ReadRecord(void* record, const RecordType& type, const Json& json) {
    if (!json.is_object()) return Expected("an object", json);
    // Goes in the order of the JSON. That matters where NamesOfNumbers looks at other fields: they
    // must stand before the number that depends on them.
    for (const auto& [name, value] : json.items()) ReadField(record, type, name, value);
}

void FieldReader::ReadField(void* record, const RecordType& type, std::string_view name, const Json& json) {
    Step step(*this, name);
    const FieldType* field = type.Find(name);
    if (!field) return UnknownField(name, type);
    // A text for a signed number is looked up among the names the record offers at this moment. If
    // it offers none, ReadValue reports that a whole number was expected.
    const bool isNamed = field->type->kind == ValueKind::Signed && json.is_string() && type.namesOfNumbers;
    if (const EnumNames* names = isNamed ? type.namesOfNumbers(record) : nullptr)
        ReadEnum(field->In(record), {.kind = ValueKind::Enum, .size = field->type->size, .isSigned = true, .names = names}, json);
    else
        ReadValue(field->In(record), *field->type, json);
}

void FieldReader::ReadValue(void* value, const ValueType& type, const Json& json) {
    switch (type.kind) {
        case ValueKind::Bool:
            if (!json.is_boolean()) return Expected("true or false", json);
            *static_cast<bool*>(value) = json.get<bool>();
            break;
        case ValueKind::Signed:
        case ValueKind::Unsigned:
            ReadWhole(value, type, json);
            break;
        case ValueKind::Float:
            ReadFloat(*static_cast<float*>(value), json);
            break;
        case ValueKind::Double:
            ReadNumber(*static_cast<double*>(value), json);
            break;
        case ValueKind::Text:
            if (!json.is_string()) return Expected("a text", json);
            *static_cast<std::string*>(value) = json.get_ref<const std::string&>();
            break;
        case ValueKind::Vector2:
            // The parts are written as consecutive floats from x on, so the members must lie in
            // memory in the order of the letters.
            ReadParts(&static_cast<Vector2*>(value)->x, "xy", 2, json);
            break;
        case ValueKind::Vector3:
            ReadParts(&static_cast<Vector3*>(value)->x, "xyz", 3, json);
            break;
        case ValueKind::Vector4:
            ReadParts(&static_cast<Vector4*>(value)->x, "xyzw", 4, json);
            break;
        case ValueKind::Quaternion:
            ReadQuaternion(*static_cast<Quaternion*>(value), json);
            break;
        case ValueKind::Color:
            ReadColor(*static_cast<Color*>(value), json);
            break;
        case ValueKind::Color32:
            ReadColor32(*static_cast<Color32*>(value), json);
            break;
        case ValueKind::Enum:
        case ValueKind::Flags:
            ReadEnum(value, type, json);
            break;
        case ValueKind::Curve:
            ReadCurve(*static_cast<Curve*>(value), json);
            break;
        case ValueKind::Record:
            ReadRecord(value, type.record(), json);
            break;
        case ValueKind::SharedRecord:
            ReadShared(value, type, json);
            break;
        case ValueKind::Array:
            ReadArray(value, type, json);
            break;
        case ValueKind::ObjectRef:
        case ValueKind::AssetRef:
            ReadReference(value, type, json);
            break;
        case ValueKind::Free:
            *static_cast<JsonValue*>(value) = ToJsonValue(json);
            break;
    }
}

// JSON numbers can't be infinite or NaN, so those come as texts. On failure the number keeps its
// value.
bool FieldReader::ReadNumber(double& number, const Json& json) {
    if (json.is_number())
        number = json.get<double>();
    else if (json == "inf")
        number = Infinity;
    else if (json == "-inf")
        number = -Infinity;
    else if (json == "nan")
        number = std::numeric_limits<double>::quiet_NaN();
    else
        return Expected("a number", json), false;
    return true;
}

bool FieldReader::ReadFloat(float& number, const Json& json) {
    double exact = 0;
    if (!ReadNumber(exact, json)) return false;
    auto rounded = static_cast<float>(exact);
    // 1e300 turns infinite only by rounding and is refused; "inf" was infinite before and passes.
    if (std::isinf(rounded) && !std::isinf(exact)) return Expected("a number that a float can hold", json), false;
    number = rounded;
    return true;
}

// Fills the parts from a list, or from an object with one-letter names. A list may be shorter than
// the names but not than needed: with "rgba" and 3, [1, 0, 0] leaves the alpha as it was. An
// object may name just some parts: {"y": 5} changes y alone.
void FieldReader::ReadParts(float* parts, std::string_view names, size_t needed, const Json& json) {
    if (json.is_array() && json.size() >= needed && json.size() <= names.size()) {
        for (size_t i = 0; i < json.size(); i++) {
            Step step(*this, i);
            ReadFloat(parts[i], json[i]);
        }
    } else if (json.is_object()) {
        for (const auto& [name, value] : json.items()) {
            Step step(*this, name);
            // Without the test of the length, find would accept "xy" or an empty name as part 0.
            size_t part = name.size() == 1 ? names.find(name) : std::string_view::npos;
            if (part == std::string_view::npos)
                Report(fmt::format("expected one of \"{}\"", fmt::join(names, "\", \"")));
            else
                ReadFloat(parts[part], value);
        }
    } else {
        Expected(fmt::format("a list of {} numbers", needed), json);
    }
}

void FieldReader::ReadWhole(void* value, const ValueType& type, const Json& json) {
    bool isSigned = type.kind == ValueKind::Signed;
    Range range = RangeOf(type, isSigned);
    // Arrays can't hold bool, so lists of true and false are kept as bytes.
    bool isFlag = json.is_boolean() && type.size == 1 && !isSigned;
    std::optional<int64_t> number = isFlag ? json.get<bool>() : WholeNumber(json, range);
    if (!number) return Expected(fmt::format("a whole number from {} to {}", range.lowest, range.highest), json);
    Store(value, type.size, *number);
}

void FieldReader::ReadEnum(void* value, const ValueType& type, const Json& json) {
    if (type.kind == ValueKind::Flags && json.is_array()) {
        int64_t all = 0;
        for (size_t i = 0; i < json.size(); i++) {
            Step step(*this, i);
            // Starts at 0, so that an element that can't be read adds no bits while the others
            // still count. Names with the values 1 and 4 give 5; an empty list gives 0.
            int64_t one = 0;
            ReadEnum(&one, {.kind = ValueKind::Enum, .size = sizeof(one), .isSigned = true, .names = type.names}, json[i]);
            all |= one;
        }
        return Store(value, type.size, all);
    }
    std::optional<int64_t> number;
    if (json.is_string())
        number = type.names->Value(json.get_ref<const std::string&>());
    else
        number = WholeNumber(json, RangeOf(type, type.isSigned));
    if (number) return Store(value, type.size, *number);

    std::string names;
    for (const EnumNames::Entry& entry : type.names->Entries()) {
        if (names.size() > 200) {
            names += ", ...";
            break;
        }
        names += names.empty() ? "" : ", ";
        names += entry.name;
    }
    Expected("one of " + names, json);
}

void FieldReader::ReadQuaternion(Quaternion& rotation, const Json& json) {
    // A list of three holds angles, not the first three parts. One that can't be read counts as 0.
    if (json.is_array() && json.size() == 3) {
        Vector3 degrees{0};
        ReadParts(&degrees.x, "xyz", 3, json);
        rotation = FromAngles(degrees);
        return;
    }
    // Starts from the present parts, so that an object may change some of them.
    Vector4 parts{rotation.x, rotation.y, rotation.z, rotation.w};
    ReadParts(&parts.x, "xyzw", 4, json);
    rotation = Quaternion(parts.w, parts.x, parts.y, parts.z);
}

void FieldReader::ReadColor(Color& color, const Json& json) {
    if (!json.is_string()) return ReadParts(&color.r, "rgba", 3, json);
    std::optional<Color32> parsed = ParseColor(json.get_ref<const std::string&>());
    if (!parsed) return Expected("a colour such as \"#FFC93C\"", json);
    color = ToColor(*parsed);
}

void FieldReader::ReadColor32(Color32& color, const Json& json) {
    if (json.is_string()) {
        std::optional<Color32> parsed = ParseColor(json.get_ref<const std::string&>());
        if (!parsed) return Expected("a colour such as \"#FFC93C\"", json);
        color = *parsed;
        return;
    }
    float parts[4] = {float(color.r), float(color.g), float(color.b), float(color.a)};
    ReadParts(parts, "rgba", 3, json);
    // Written as a negation so that NaN fails too. Converting a float outside the range to uint8_t
    // is undefined, hence the test before the casts, which drop fractions: 127.9 becomes 127.
    for (float part : parts)
        if (!(part >= 0 && part <= 255)) return Expected("parts from 0 to 255", json);
    color = {uint8_t(parts[0]), uint8_t(parts[1]), uint8_t(parts[2]), uint8_t(parts[3])};
}

void FieldReader::ReadCurve(Curve& curve, const Json& json) {
    if (!json.is_array()) return Expected("a list of keys", json);
    std::vector<Curve::Key> keys(json.size());
    for (size_t i = 0; i < keys.size(); i++) {
        Step step(*this, i);
        // Returning here leaves the curve as it was, since the keys are collected apart from it.
        if (!json[i].is_array())
            return Expected("a key: [time, value], [time, value, slope] or [time, value, slope in, slope out]", json[i]);
        constexpr float notGiven = std::numeric_limits<float>::quiet_NaN();
        float parts[4] = {0, 0, notGiven, notGiven};
        ReadParts(parts, "tvio", 2, json[i]);
        // One slope serves both sides: [1, 3, 2] gives 2 and 2. [1, 3] leaves both NaN, the mark
        // by which SmoothSlopes knows what to fill in; it must run before the curve is made.
        keys[i] = {parts[0], parts[1], parts[2], std::isnan(parts[3]) ? parts[2] : parts[3]};
    }
    SmoothSlopes(keys);
    curve = Curve(std::move(keys));
}

void FieldReader::ReadShared(void* value, const ValueType& type, const Json& json) {
    if (json.is_null()) return type.share(value, nullptr);
    // A record already there is filled in place and keeps the fields that the JSON leaves out;
    // other holders of the same record see the change.
    if (!type.shared(value)) type.share(value, type.make());
    ReadRecord(type.shared(value).get(), type.record(), json);
}

void FieldReader::ReadArray(void* array, const ValueType& type, const Json& json) {
    if (!json.is_array()) return Expected("a list", json);
    type.resize(array, 0);  // so that all elements start from their defaults
    // Arrays of fixed length refuse another one: two elements for a std::array of three are
    // reported as "expected a list of 3 elements", and no element is written.
    if (!type.resize(array, json.size())) return Expected(fmt::format("a list of {} elements", type.count(array)), json);
    for (size_t i = 0; i < json.size(); i++) {
        Step step(*this, i);
        ReadValue(type.at(array, i), type.element(), json[i]);
    }
}

}  // namespace engine
