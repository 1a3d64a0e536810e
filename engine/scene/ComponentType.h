// ComponentType: what is known at run time about a class of components.
//
// Each folder lists its types once, in Types.cpp:
//
//     void RegisterRunnerTypes() {
//         ComponentType::Register<Runner>("Runner").Order(-10);
//     }
#pragma once

#include <charconv>
#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/core/FieldTypes.h"
#include "engine/scene/Component.h"

namespace engine {

class Node;

// What a caller by name offers; each parameter of the operation takes what fits its type: int and float from
// the text (0 when it doesn't parse), text, an enumeration from the event id, a node.
struct CallArguments {
    std::string text;
    int eventId = 0;
    Ref<Node> node;
};

class ComponentType {
public:
    template <class T>
    static ComponentType& Of();

    // Gives a type its name and makes it known to files. A name with dots is found by its last part too.
    template <class T>
    static ComponentType& Register(std::string_view fullName);
    // By short or full name; none when there is no such type.
    static const ComponentType* Find(std::string_view name);
    static std::vector<const ComponentType*> All();

    // Frame hooks run by order, lowest first; the same order by age. 0 if nothing is said.
    ComponentType& Order(int order);
    // Makes an operation callable by another name than its own, or one of another class. All others stand in OPERATIONS.
    template <class T, class... Parameters>
    ComponentType& Operation(std::string_view name, void (T::*operation)(Parameters...));

    const std::string& Name() const { return name; }
    const std::string& FullName() const { return fullName; }
    int Order() const { return order; }
    // Whether its stored fields refer to objects, or to shared records.
    bool HoldsReferences() const { return Holdings().references; }
    bool HoldsSharedRecords() const { return Holdings().sharedRecords; }

    // Whether something is a member or a base of the component.
    bool IsPart(const Component& component, const void* something) const;
    // Whether a component of this type is a T: ask with As<T>.
    template <class T>
    bool Is(const Component& component) const;

    const RecordType& Fields() const { return fields(); }
    void* FieldsOf(Component& component) const { return toFields(component); }
    const void* FieldsOf(const Component& component) const { return toFields(const_cast<Component&>(component)); }

    // False when there is no such operation. What it throws reaches the caller.
    bool Call(Component& component, std::string_view operation, const CallArguments& arguments) const;
    bool HasOperation(std::string_view operation) const;

private:
    friend class Component;
    friend class Node;
    friend class NodeCopier;
    friend class World;
    using Action = std::function<void(Component&, const CallArguments&)>;

    ComponentType();
    const Action* FindOperation(std::string_view operation) const;
    static int NextFamily();
    template <class T>
    static int FamilyOf() {
        static const int family = NextFamily();
        return family;
    }
    template <class T>
    static void Describe(ComponentType& type);
    void SetName(std::string_view name);
    struct Held {
        bool known = false, references = false, sharedRecords = false;
    };
    const Held& Holdings() const {
        if (!held.known) FindHoldings();
        return held;
    }
    void FindHoldings() const;

    std::string name, fullName;
    int order = 0;
    size_t size = 0;  // of an object, in bytes
    bool hasFieldsSet = false, hasStart = false, hasUpdate = false, hasLateUpdate = false, hasDrawGui = false;
    Component* (*make)() = nullptr;
    Component* (*copy)(const Component& source) = nullptr;  // a new one with the stored fields of the source
    const RecordType& (*fields)() = nullptr;
    void* (*toFields)(Component&) = nullptr;
    std::vector<std::pair<std::string, Action>> operations;
    mutable Held held;
    mutable std::vector<int8_t> isOfFamily;  // by family: 0 not asked yet, 1 yes, -1 no
};

// ------------------------------------------------------------------------------------------ details

template <class T>
void ComponentType::Describe(ComponentType& type) {
    static_assert(std::is_base_of_v<Component, T>);
    static_assert(!std::is_abstract_v<T>, "only classes that can be made have a component type");
    type.size = sizeof(T);
    // A hook that nobody overrides has the type of a pointer into Component itself.
    type.hasFieldsSet = !std::is_same_v<decltype(&T::OnFieldsSet), void (Component::*)()>;
    type.hasStart = !std::is_same_v<decltype(&T::OnStart), void (Component::*)()>;
    type.hasUpdate = !std::is_same_v<decltype(&T::OnUpdate), void (Component::*)()>;
    type.hasLateUpdate = !std::is_same_v<decltype(&T::OnLateUpdate), void (Component::*)()>;
    type.hasDrawGui = !std::is_same_v<decltype(&T::OnDrawGui), void (Component::*)()>;
    type.make = []() -> Component* { return new T; };
    type.copy = [](const Component& source) -> Component* {
        auto* made = new T;
        if constexpr (HasFields<T>) CopyFields(*made, static_cast<const T&>(source));
        return made;
    };
    type.fields = []() -> const RecordType& { return RecordTypeOf<T>(); };
    type.toFields = [](Component& component) -> void* { return static_cast<T*>(&component); };
}

template <class T>
ComponentType& ComponentType::Of() {
    static ComponentType& type = []() -> ComponentType& {
        auto* made = new ComponentType;  // for the life of the process, like the class itself
        Describe<T>(*made);
        return *made;
    }();
    return type;
}

template <class T>
ComponentType& ComponentType::Register(std::string_view fullName) {
    ComponentType& type = Of<T>();
    type.SetName(fullName);
    auto add = [&](const char* name, auto operation) { type.Operation(name, operation); };
    if constexpr (requires { T::template VisitOperations<T>(add); }) T::template VisitOperations<T>(add);
    return type;
}

namespace calls {

template <class Parameter>
std::decay_t<Parameter> Take(const CallArguments& arguments) {
    using Value = std::decay_t<Parameter>;
    if constexpr (std::is_enum_v<Value>)
        return static_cast<Value>(arguments.eventId);
    else if constexpr (std::is_same_v<Value, bool>)
        return arguments.text == "1" || arguments.text == "true" || arguments.text == "True";
    else if constexpr (std::is_arithmetic_v<Value>) {
        Value number = 0;
        std::from_chars(arguments.text.data(), arguments.text.data() + arguments.text.size(), number);
        return number;
    } else if constexpr (std::is_constructible_v<Value, std::string>)
        return Value(arguments.text);
    else if constexpr (std::is_pointer_v<Value>)
        return arguments.node.Get();
    else
        return Value(arguments.node.Get());
}

}  // namespace calls

template <class T, class... Parameters>
ComponentType& ComponentType::Operation(std::string_view operationName, void (T::*operation)(Parameters...)) {
    operations.emplace_back(operationName, [operation](Component& component, const CallArguments& arguments) {
        (static_cast<T&>(component).*operation)(calls::Take<Parameters>(arguments)...);
    });
    return *this;
}

}  // namespace engine
