// FieldText: a record as the text of an asset file, short: without all that has its default.
#pragma once

#include <string>
#include <type_traits>
#include <vector>

#include "engine/core/FieldTypes.h"
#include "engine/core/JsonWriter.h"

namespace packer {

// Writes a value as JSON text by calling itself for each field and element, down to numbers, names
// and flags. A record leaves out the fields whose text equals that of a fresh T, so T must be
// default constructible; arrays keep all their elements.
template <class T>
std::string FieldText(T& value) {
    using namespace engine;
    std::string text;
    auto add = [&](const std::string& part) { text += (text.empty() ? "" : ", ") + part; };
    if constexpr (HasFields<T>) {
        T usual;
        value.VisitFields([&]<class Field>(const char* name, Field& field) {
            // Both records have the same layout, so the field's distance from the start of value
            // leads to its twin in usual.
            auto* usualField = reinterpret_cast<Field*>(reinterpret_cast<char*>(&usual) +
                                                        (reinterpret_cast<char*>(&field) - reinterpret_cast<char*>(&value)));
            // Comparing texts spares the field types an operator ==, and a nested record with
            // nothing but defaults vanishes as well.
            if (std::string told = FieldText(field); told != FieldText(*usualField)) add(fmt::format("\"{}\": {}", name, told));
        });
        return "{ " + text + " }";
    } else if constexpr (types::ArrayOf<T>::value) {
        for (auto& element : value) add(FieldText(element));
        return "[" + text + "]";
    } else if constexpr (types::IsFlags<T>::value) {
        return std::to_string(value.bits);
    } else if constexpr (NamedEnum<T>) {
        return '"' + NameOf(value) + '"';
    } else if constexpr (std::is_same_v<T, Vector3>) {
        return fmt::format("[{}, {}, {}]", NumberText(value.x), NumberText(value.y), NumberText(value.z));
    } else if constexpr (std::is_same_v<T, bool>) {
        return value ? "true" : "false";
    } else if constexpr (std::is_floating_point_v<T>) {
        return NumberText(value);
    } else {
        return std::to_string(value);
    }
}

}  // namespace packer
