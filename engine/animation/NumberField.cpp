/*
 * Finds a number inside a component by a dotted path and converts it to and from floats. The
 * constructor walks the type descriptions down to an address, a type and a range of parts. Read
 * and Write go over that range, and VisitPart gives them each part in its real type. The address
 * points into the component itself, so Owner() has to be asked before each use.
 */
#include "engine/animation/NumberField.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/core/Text.h"
#include "engine/scene/Node.h"

namespace engine {

namespace {

int PartsOf(const ValueType& type) {
    switch (type.kind) {
        case ValueKind::Bool:
        case ValueKind::Signed:
        case ValueKind::Unsigned:
        case ValueKind::Enum:
        case ValueKind::Float:
        case ValueKind::Double:
            return 1;
        case ValueKind::Vector2:
            return 2;
        case ValueKind::Vector3:
            return 3;
        case ValueKind::Vector4:
        case ValueKind::Color:
        case ValueKind::Color32:
            return 4;
        default:
            return 0;
    }
}

// Calls `visit` with the part as the type that it has.
template <class Visit>
void VisitPart(void* field, const ValueType& type, int part, Visit&& visit) {
    // The argument only carries the type; the field is taken as an array of it.
    auto as = [&]<class Number>(Number) { visit(static_cast<Number*>(field)[part]); };
    bool isSigned = type.kind == ValueKind::Signed || type.isSigned;
    switch (type.kind) {
        case ValueKind::Bool:
            return as(bool());
        case ValueKind::Double:
            return as(double());
        case ValueKind::Color32:
            return as(uint8_t());
        case ValueKind::Signed:
        case ValueKind::Unsigned:
        case ValueKind::Enum:
            if (type.size == 1) return isSigned ? as(int8_t()) : as(uint8_t());
            if (type.size == 2) return isSigned ? as(int16_t()) : as(uint16_t());
            if (type.size == 4) return isSigned ? as(int32_t()) : as(uint32_t());
            return isSigned ? as(int64_t()) : as(uint64_t());
        default:
            return as(float());
    }
}

}  // namespace

// "Image.color.a" finds the component Image, then its field color with 4 parts, then the letter at
// place 3, so `first` becomes 3 and `count` 1.
NumberField::NumberField(const Node& node, std::string_view path) {
    std::vector<std::string_view> names = Split(path, '.');
    Component* component = nullptr;
    for (Component* candidate : node.Components())
        if (!component && candidate->Type().Name() == names[0]) component = candidate;
    if (!component) return;

    const RecordType* record = &component->Type().Fields();
    field = component->Type().FieldsOf(*component);
    for (size_t i = 1; i < names.size(); i++) {
        if (record) {
            const FieldType* found = record->Find(names[i]);
            if (!found) return;
            field = found->In(field);
            type = found->type;
            record = type->kind == ValueKind::Record ? &type->record() : nullptr;
            count = PartsOf(*type);
        } else {
            std::string_view letters = type->kind == ValueKind::Color || type->kind == ValueKind::Color32 ? "rgba" : "xyzw";
            size_t part = letters.find(names[i]);
            // A search alone would take "rg" for part 0, so the length is tested too. A letter
            // that isn't found gives a huge place, and after one letter `count` is 1, which turns
            // a second one away.
            if (count < 2 || names[i].size() != 1 || part >= static_cast<size_t>(count)) return;
            first = static_cast<int>(part);
            count = 1;
        }
    }
    // Set last, so that a path that breaks off on the way leaves no owner.
    if (count > 0) owner = component;
}

Vector4 NumberField::Read() const {
    Vector4 value{0};
    for (int i = 0; i < count; i++)
        VisitPart(field, *type, first + i, [&](auto number) { value[i] = static_cast<float>(number); });
    return value;
}

void NumberField::Write(const Vector4& value) const {
    for (int i = 0; i < count; i++)
        VisitPart(field, *type, first + i, [&]<class Number>(Number& number) {
            if constexpr (std::is_same_v<Number, bool>)
                number = value[i] >= 0.5f;
            else if constexpr (std::is_floating_point_v<Number>)
                number = value[i];
            else {
                int64_t lowest = std::is_signed_v<Number> ? std::numeric_limits<Number>::min() : 0;
                int64_t highest = sizeof(Number) < 4 ? std::numeric_limits<Number>::max() : std::numeric_limits<int>::max();
                // Rounded, then held within the type: in an unsigned byte 127.5 becomes 128 and
                // 300 becomes 255. Types of four bytes and more stop at the greatest int, unsigned
                // ones too.
                number = static_cast<Number>(std::clamp<int64_t>(ToInt(std::round(value[i])), lowest, highest));
            }
        });
}

}  // namespace engine
