// NumberField: a stored number, flag, vector or colour of a component, read and written as up to four numbers.
#pragma once

#include <string_view>

#include "engine/core/FieldTypes.h"
#include "engine/core/Math.h"
#include "engine/core/Object.h"

namespace engine {

class Component;
class Node;

class NumberField {
public:
    NumberField() = default;
    // "Image.color", or one part of it: "Image.color.a". Leads nowhere when the node has no such field.
    NumberField(const Node& node, std::string_view path);

    // None when the field leads nowhere, or its component is gone.
    Component* Owner() const { return owner.Get(); }
    // A flag or enumeration: it has no values in between.
    bool HasSteps() const { return type && (type->kind == ValueKind::Bool || type->kind == ValueKind::Enum); }

    // Only with an owner.
    Vector4 Read() const;
    void Write(const Vector4& value) const;

private:
    Ref<Component> owner;
    void* field = nullptr;
    const ValueType* type = nullptr;
    int first = 0, count = 0;  // parts
};

}  // namespace engine
