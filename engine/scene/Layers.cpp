/*
 * Keeps one table of layer names for the whole process, indexed by layer number.
 */
#include "engine/scene/Layers.h"

#include "engine/core/Log.h"

namespace engine {

namespace {

std::array<std::string, Layers::Count> names{"Default"};

}  // namespace

void Layers::SetNames(std::initializer_list<std::string_view> values) {
    names.fill("");
    // at() throws std::out_of_range on a 33rd name.
    for (size_t i = 0; std::string_view value : values) names.at(i++) = value;
}

const std::string& Layers::Name(int layer) {
    return names.at(layer);
}

int Layers::Find(std::string_view name) {
    auto found = std::ranges::find(names, name);
    // Unused layers hold empty names, so an empty search would otherwise match the first of them.
    if (!name.empty() && found != names.end()) return static_cast<int>(found - names.begin());
    Log::Error("there is no layer \"{}\"", name);
    return -1;
}

}  // namespace engine
