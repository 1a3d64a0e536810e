// What stands in front of every shader's own text.
#pragma once

#include <string_view>

namespace engine {

// Where a vertex's channels come in.
enum class Channel : uint32_t {
    Position,
    Normal,
    Tangent,
    Color,
    Texture1,               // to Texture5
    Object = Texture1 + 5,  // three rows
    Count = Object + 3
};

extern const std::string_view ShaderPrelude;

}  // namespace engine
