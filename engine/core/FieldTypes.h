// What the program knows at run time about its stored fields: a table made once from each FIELDS list.
//
// Readers, writers and debug views that must handle any class walk these tables instead of being templates
// themselves. A record is any class with FIELDS; a value is one field or one element of an array.
#pragma once

#include <array>
#include <cstddef>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Curve.h"
#include "engine/core/Enum.h"
#include "engine/core/Fields.h"
#include "engine/core/Math.h"
#include "engine/core/Object.h"

namespace engine {

class JsonValue;

enum class ValueKind : uint8_t {
    Bool,
    Signed,  // integers of 1, 2, 4 or 8 bytes
    Unsigned,
    Float,
    Double,
    Text,
    Vector2,
    Vector3,
    Vector4,
    Quaternion,
    Color,
    Color32,
    Enum,   // `names` are set; stored like an integer of its size
    Flags,  // several of them at once
    Curve,
    Record,        // held by value
    SharedRecord,  // held by std::shared_ptr; several fields may hold the same one
    Array,
    ObjectRef,  // Ref to a node or component
    AssetRef,   // std::shared_ptr to an asset
    Free,       // JsonValue: of a kind known only at run time
};

// Several values of an enumeration whose values are single bits.
template <NamedEnum E>
struct Flags {
    std::underlying_type_t<E> bits = 0;

    Flags() = default;
    Flags(E value) : bits(static_cast<std::underlying_type_t<E>>(value)) {}
    bool Has(E value) const { return (bits & static_cast<std::underlying_type_t<E>>(value)) != 0; }
    void Set(E value, bool on = true) {
        auto bit = static_cast<std::underlying_type_t<E>>(value);
        bits = on ? bits | bit : bits & ~bit;
    }
    bool operator==(const Flags&) const = default;
};

struct RecordType;

struct ValueType {
    ValueKind kind;
    uint32_t size = 0;                        // in bytes
    bool isSigned = false;                    // Enum, Flags
    const EnumNames* names = nullptr;         // Enum, Flags
    const RecordType& (*record)() = nullptr;  // Record, SharedRecord
    const ValueType& (*element)() = nullptr;  // Array

    size_t (*count)(const void* array) = nullptr;  // Array
    void* (*at)(void* array, size_t index) = nullptr;
    // New elements have their defaults. Only arrays of a fixed length refuse another one.
    bool (*resize)(void* array, size_t count) = nullptr;

    std::shared_ptr<void> (*shared)(const void* field) = nullptr;  // SharedRecord
    void (*share)(void* field, const std::shared_ptr<void>& record) = nullptr;
    std::shared_ptr<void> (*make)() = nullptr;

    std::shared_ptr<Asset> (*asset)(const void* field) = nullptr;                  // AssetRef
    bool (*setAsset)(void* field, const std::shared_ptr<Asset>& asset) = nullptr;  // false: the wrong kind

    Object* (*object)(const void* field) = nullptr;            // ObjectRef
    bool (*setObject)(void* field, Object* object) = nullptr;  // false: the wrong type
};

struct FieldType {
    std::string_view name;
    uint32_t offset;
    const ValueType* type;

    void* In(void* record) const { return static_cast<char*>(record) + offset; }
    const void* In(const void* record) const { return static_cast<const char*>(record) + offset; }
};

struct RecordType {
    std::vector<FieldType> fields;
    // What files may write for its whole numbers, where that depends on the fields before them. None: only numbers. A class has
    // it with an operation "const EnumNames* NamesOfNumbers() const".
    const EnumNames* (*namesOfNumbers)(const void* record) = nullptr;

    // The address of a field in some record tells its place in all of them.
    void Add(std::string_view name, const void* record, const void* field, const ValueType& type);
    const FieldType* Find(std::string_view name) const;
    // Whether a field, or what lies in it, is of this kind.
    bool Holds(ValueKind kind) const;
};

template <class T>
const ValueType& ValueTypeOf();
template <class T>
const RecordType& RecordTypeOf();

// Copies all fields. Shared records are copied too, each once however many fields refer to it; assets stay
// shared, references to objects stay as they are. Both records are of this type.
void CopyRecord(void* to, const void* from, const RecordType& type);

// ------------------------------------------------------------------------------------------ details

namespace types {

template <class T>
struct IsSharedPointer : std::false_type {};
template <class T>
struct IsSharedPointer<std::shared_ptr<T>> : std::true_type {};
template <class T>
struct IsRef : std::false_type {};
template <class T>
struct IsRef<Ref<T>> : std::true_type {};
template <class T>
struct IsFlags : std::false_type {};
template <class E>
struct IsFlags<Flags<E>> : std::true_type {
    using Enum = E;
};
template <class T>
struct ArrayOf : std::false_type {};
template <class T>
struct ArrayOf<std::vector<T>> : std::true_type {
    using Element = T;
    static_assert(!std::is_same_v<T, bool>, "a vector of bool has no elements to point to: use uint8_t");
};
template <class T, size_t N>
struct ArrayOf<std::array<T, N>> : std::true_type {
    using Element = T;
};

template <class T>
ValueType DescribeArray() {
    ValueType type{.kind = ValueKind::Array, .size = sizeof(T)};
    type.element = []() -> const ValueType& { return ValueTypeOf<typename ArrayOf<T>::Element>(); };
    type.count = [](const void* array) { return static_cast<const T*>(array)->size(); };
    type.at = [](void* array, size_t index) -> void* { return &static_cast<T*>(array)->at(index); };
    type.resize = [](void* array, size_t count) {
        if constexpr (requires(T & value) { value.resize(count); }) static_cast<T*>(array)->resize(count);
        return static_cast<T*>(array)->size() == count;
    };
    return type;
}

template <class T>
ValueType DescribeSharedPointer() {
    using Target = typename T::element_type;
    if constexpr (std::is_base_of_v<Asset, Target>) {
        ValueType type{.kind = ValueKind::AssetRef, .size = sizeof(T)};
        type.asset = [](const void* field) -> std::shared_ptr<Asset> { return *static_cast<const T*>(field); };
        type.setAsset = [](void* field, const std::shared_ptr<Asset>& asset) {
            auto fitting = AssetAs<Target>(asset);
            if (asset && !fitting) return false;
            *static_cast<T*>(field) = std::move(fitting);
            return true;
        };
        return type;
    } else {
        ValueType type{.kind = ValueKind::SharedRecord, .size = sizeof(T)};
        type.record = []() -> const RecordType& { return RecordTypeOf<Target>(); };
        type.shared = [](const void* field) -> std::shared_ptr<void> { return *static_cast<const T*>(field); };
        type.share = [](void* field, const std::shared_ptr<void>& record) {
            *static_cast<T*>(field) = std::static_pointer_cast<Target>(record);
        };
        type.make = []() -> std::shared_ptr<void> { return std::make_shared<Target>(); };
        return type;
    }
}

template <class T>
ValueType DescribeRef() {
    using Target = std::remove_pointer_t<decltype(T{}.Get())>;
    ValueType type{.kind = ValueKind::ObjectRef, .size = sizeof(T)};
    type.object = [](const void* field) -> Object* { return static_cast<const T*>(field)->Get(); };
    type.setObject = [](void* field, Object* object) {
        auto* fitting = dynamic_cast<Target*>(object);
        if (object && !fitting) return false;
        *static_cast<T*>(field) = T(fitting);
        return true;
    };
    return type;
}

template <class T>
ValueType Describe() {
    constexpr uint32_t size = sizeof(T);
    if constexpr (std::is_same_v<T, bool>)
        return {.kind = ValueKind::Bool, .size = size};
    else if constexpr (NamedEnum<T>)
        return {.kind = ValueKind::Enum,
                .size = size,
                .isSigned = std::is_signed_v<std::underlying_type_t<T>>,
                .names = &NamesOf(T{})};
    else if constexpr (IsFlags<T>::value)
        return {.kind = ValueKind::Flags,
                .size = size,
                .isSigned = std::is_signed_v<decltype(T{}.bits)>,
                .names = &NamesOf(typename IsFlags<T>::Enum{})};
    else if constexpr (std::is_integral_v<T>)
        return {.kind = std::is_signed_v<T> ? ValueKind::Signed : ValueKind::Unsigned, .size = size};
    else if constexpr (std::is_same_v<T, float>)
        return {.kind = ValueKind::Float, .size = size};
    else if constexpr (std::is_same_v<T, double>)
        return {.kind = ValueKind::Double, .size = size};
    else if constexpr (std::is_same_v<T, std::string>)
        return {.kind = ValueKind::Text, .size = size};
    else if constexpr (std::is_same_v<T, Vector2>)
        return {.kind = ValueKind::Vector2, .size = size};
    else if constexpr (std::is_same_v<T, Vector3>)
        return {.kind = ValueKind::Vector3, .size = size};
    else if constexpr (std::is_same_v<T, Vector4>)
        return {.kind = ValueKind::Vector4, .size = size};
    else if constexpr (std::is_same_v<T, Quaternion>)
        return {.kind = ValueKind::Quaternion, .size = size};
    else if constexpr (std::is_same_v<T, Color>)
        return {.kind = ValueKind::Color, .size = size};
    else if constexpr (std::is_same_v<T, Color32>)
        return {.kind = ValueKind::Color32, .size = size};
    else if constexpr (std::is_same_v<T, Curve>)
        return {.kind = ValueKind::Curve, .size = size};
    else if constexpr (std::is_same_v<T, JsonValue>)
        return {.kind = ValueKind::Free, .size = size};
    else if constexpr (ArrayOf<T>::value)
        return DescribeArray<T>();
    else if constexpr (IsSharedPointer<T>::value)
        return DescribeSharedPointer<T>();
    else if constexpr (IsRef<T>::value)
        return DescribeRef<T>();
    else {
        static_assert(!std::is_enum_v<T>, "a stored enumeration needs its names: include the header of its ENGINE_ENUM");
        static_assert(HasFields<T>, "a stored field must be of a kind listed in ValueKind, or a class with FIELDS");
        return {.kind = ValueKind::Record, .size = size, .record = []() -> const RecordType& { return RecordTypeOf<T>(); }};
    }
}

}  // namespace types

template <class T>
const ValueType& ValueTypeOf() {
    static const ValueType type = types::Describe<T>();
    return type;
}

template <class T>
const RecordType& RecordTypeOf() {
    static const RecordType type = [] {
        RecordType made;
        if constexpr (HasFields<T>) {
            T sample;
            sample.VisitFields(
                [&]<class Field>(const char* name, Field& field) { made.Add(name, &sample, &field, ValueTypeOf<Field>()); });
        }
        if constexpr (requires(const T& record) { record.NamesOfNumbers(); })
            made.namesOfNumbers = [](const void* record) { return static_cast<const T*>(record)->NamesOfNumbers(); };
        return made;
    }();
    return type;
}

}  // namespace engine
