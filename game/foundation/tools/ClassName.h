// The name of an object's class, for log lines.
#pragma once

#include <string>
#include <typeinfo>

namespace game {

std::string ClassName(const std::type_info& type, bool withNamespace = false);

template <class T>
std::string ClassName(const T& object) {
    return ClassName(typeid(object));
}

}  // namespace game
