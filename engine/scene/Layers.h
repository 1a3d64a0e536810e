// Layers: the names of the 32 layers that a node can lie on. The game sets them once, before it reads content.
#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

namespace engine {

class Layers {
public:
    static constexpr int Count = 32;

    // From layer 0 on; an empty name is a layer that nobody uses. At first layer 0 is "Default".
    static void SetNames(std::initializer_list<std::string_view> names);
    static const std::string& Name(int layer);
    // -1 and a line in the log when there is no such layer.
    static int Find(std::string_view name);
};

}  // namespace engine
