// Fields: one list of a type's stored members, from which everything else follows.
//
//     struct SwipeSettings {
//         float SwipeThreshold = 40;
//         float HoldConfirmDelay = 0.1f;
//         FIELDS(SwipeThreshold, HoldConfirmDelay)
//     };
//
// Asset files, partial overrides, copies of templates and the debug views all walk this list with a
// visitor: any callable that takes (const char* name, T& field). FieldTypes.h turns the list into a table.
#pragma once

// FIELDS(a, b, ...) for a type without a described base, FIELDS_OF(Base, a, b, ...) for one with.
#define FIELDS(...)                                      \
    template <class Visitor>                             \
    void VisitFields([[maybe_unused]] Visitor&& visit) { \
        ENGINE_FOR_EACH(ENGINE_VISIT_FIELD, __VA_ARGS__) \
    }
#define FIELDS_OF(Base, ...)                             \
    template <class Visitor>                             \
    void VisitFields(Visitor&& visit) {                  \
        Base::VisitFields(visit);                        \
        ENGINE_FOR_EACH(ENGINE_VISIT_FIELD, __VA_ARGS__) \
    }
#define ENGINE_VISIT_FIELD(field) visit(#field, field);

// OPERATIONS(Open, Close) in a component: what files, buttons and delayed calls may call by name. A class has those of its
// base too; OPERATIONS_OF(Base, ...) adds to them.
#define OPERATIONS(...)                                      \
    template <class Self, class Visitor>                     \
    static void VisitOperations(Visitor&& visit) {           \
        ENGINE_FOR_EACH(ENGINE_VISIT_OPERATION, __VA_ARGS__) \
    }
#define OPERATIONS_OF(Base, ...)                             \
    template <class Self, class Visitor>                     \
    static void VisitOperations(Visitor&& visit) {           \
        Base::template VisitOperations<Self>(visit);         \
        ENGINE_FOR_EACH(ENGINE_VISIT_OPERATION, __VA_ARGS__) \
    }
#define ENGINE_VISIT_OPERATION(operation) visit(#operation, &Self::operation);

// Applies a macro to each argument; the nesting allows for 256 of them.
#define ENGINE_FOR_EACH(macro, ...) __VA_OPT__(ENGINE_EXPAND(ENGINE_EACH(macro, __VA_ARGS__)))
#define ENGINE_EACH(macro, first, ...) macro(first) __VA_OPT__(ENGINE_EACH_AGAIN ENGINE_PARENS(macro, __VA_ARGS__))
#define ENGINE_EACH_AGAIN() ENGINE_EACH
#define ENGINE_PARENS ()
#define ENGINE_EXPAND(...) ENGINE_EXPAND4(ENGINE_EXPAND4(ENGINE_EXPAND4(ENGINE_EXPAND4(__VA_ARGS__))))
#define ENGINE_EXPAND4(...) ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(__VA_ARGS__))))
#define ENGINE_EXPAND3(...) ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(__VA_ARGS__))))
#define ENGINE_EXPAND2(...) ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(__VA_ARGS__))))
#define ENGINE_EXPAND1(...) __VA_ARGS__

namespace engine {

template <class T>
concept HasFields = requires(T& value) {
    value.VisitFields([](const char*, auto&) {});
};

// Takes over every stored field; all other members of `to` stay as they are.
template <HasFields T>
void CopyFields(T& to, const T& from) {
    auto* target = reinterpret_cast<char*>(&to);
    auto* source = reinterpret_cast<const char*>(&from);
    to.VisitFields([&]<class Field>(const char*, Field& field) {
        field = *reinterpret_cast<const Field*>(source + (reinterpret_cast<char*>(&field) - target));
    });
}

}  // namespace engine
