// Records as JSON text.
//
//     SwipeSettings settings;
//     OverwriteFromJson(settings, R"({ "SwipeThreshold": 50 })");  // all else keeps its value
//
// Infinities and NaN are written as "inf", "-inf" and "nan". Enumerations are written as numbers and read as numbers
// or names, sets of flags also as lists of names. Vectors and colours are lists or objects with the names of their
// parts; a colour may also be "#RRGGBB" or "#RRGGBBAA", a rotation three angles. A curve is a list of keys: [time, value],
// [time, value, slope] or [time, value, slope in, slope out]; slopes that are left out follow the neighbours.
#pragma once

#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/core/FieldTypes.h"

namespace engine {

// Says where in the text something is wrong, and what was expected there.
class JsonError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// Records are overwritten field by field. Arrays are replaced, and their new elements start from their defaults. Members
// that are no field are ignored; references to assets and objects are ignored with a line in the log. Throws a JsonError
// for a text that is no JSON object or has a wrong type in it: the record may then be half written.
void OverwriteFromJson(void* record, const RecordType& type, std::string_view text);
template <HasFields T>
void OverwriteFromJson(T& record, std::string_view text) {
    OverwriteFromJson(&record, RecordTypeOf<T>(), text);
}

// Compact, members in declared order. References to assets and objects are left out.
std::string ToJson(const void* record, const RecordType& type);
template <HasFields T>
std::string ToJson(const T& record) {
    return ToJson(&record, RecordTypeOf<T>());
}

}  // namespace engine
