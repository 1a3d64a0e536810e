#include "engine/scene/ComponentType.h"

#include <cxxabi.h>

#include <cstdlib>
#include <map>

namespace engine {

namespace {

// Types by their full and by their short names.
std::map<std::string, const ComponentType*, std::less<>>& Known() {
    static auto* known = new std::map<std::string, const ComponentType*, std::less<>>;
    return *known;
}

}  // namespace

ComponentType::ComponentType() = default;

int ComponentType::NextFamily() {
    static int last = 0;
    return last++;
}

void ComponentType::SetName(std::string_view value) {
    fullName = value;
    name = fullName.substr(fullName.rfind('.') + 1);
    Known()[fullName] = this;
    Known().try_emplace(name, this);  // where two share a short name, it stays with the first
}

const ComponentType* ComponentType::Find(std::string_view name) {
    auto found = Known().find(name);
    return found == Known().end() ? nullptr : found->second;
}

std::vector<const ComponentType*> ComponentType::All() {
    std::vector<const ComponentType*> all;
    for (auto& [name, type] : Known())
        if (name == type->fullName) all.push_back(type);
    return all;
}

ComponentType& ComponentType::Order(int value) {
    order = value;
    return *this;
}

bool ComponentType::IsPart(const Component& component, const void* something) const {
    auto start = reinterpret_cast<uintptr_t>(dynamic_cast<const void*>(&component));
    return reinterpret_cast<uintptr_t>(something) - start < size;
}

void ComponentType::FindHoldings() const {
    held = {true, Fields().Holds(ValueKind::ObjectRef), Fields().Holds(ValueKind::SharedRecord)};
}

// The newest one of a name counts: a derived type lists its own operations after those of its base.
const ComponentType::Action* ComponentType::FindOperation(std::string_view operation) const {
    for (auto found = operations.rbegin(); found != operations.rend(); ++found)
        if (found->first == operation) return &found->second;
    return nullptr;
}

bool ComponentType::HasOperation(std::string_view operation) const {
    return FindOperation(operation) != nullptr;
}

bool ComponentType::Call(Component& component, std::string_view operation, const CallArguments& arguments) const {
    const Action* action = FindOperation(operation);
    if (!action) return false;
    (*action)(component, arguments);
    return true;
}

}  // namespace engine
