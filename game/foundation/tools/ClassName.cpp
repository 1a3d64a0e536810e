/*
 * Turns a type's mangled name into a readable one through the C++ ABI's demangler.
 */
#include "game/foundation/tools/ClassName.h"

#include <cxxabi.h>

#include <cstdlib>

namespace game {

std::string ClassName(const std::type_info& type, bool withNamespace) {
    char* readable = abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr);
    std::string name = readable ? readable : type.name();
    // The demangler allocates the buffer with malloc; on failure it is null, which free accepts.
    std::free(readable);
    size_t colon = name.rfind("::");
    return withNamespace || colon == std::string::npos ? name : name.substr(colon + 2);
}

}  // namespace game
