/*
 * Keeps a table from names to functions that make state behaviours, which Register fills and Make
 * asks.
 */
#include "engine/animation/StateBehaviour.h"

#include <map>
#include <string>

#include "engine/core/Log.h"

namespace engine {

namespace {

using Maker = std::shared_ptr<StateBehaviour> (*)();

std::map<std::string, Maker, std::less<>>& Makers() {
    // Made at the first call, so that Register also works from initialisers of static objects in
    // other files.
    static std::map<std::string, Maker, std::less<>> makers;
    return makers;
}

}  // namespace

void StateBehaviour::Register(std::string_view name, Maker make) {
    Makers()[std::string(name)] = make;
}

std::shared_ptr<StateBehaviour> StateBehaviour::Make(std::string_view name) {
    auto found = Makers().find(name);
    if (found != Makers().end()) return found->second();
    Log::Error("there is no state behaviour {}", name);
    return nullptr;
}

}  // namespace engine
