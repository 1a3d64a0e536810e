/*
 * Writes the components in fmt's shortest form, so 0.5 stays "0.5", behind the builder's text.
 */
#include "game/foundation/tools/VectorDebugFormat.h"

#include <fmt/format.h>

namespace game {

std::string VectorDebugFormat::Format(Vector3 vector, std::string& builder) {
    builder += fmt::format("({}, {}, {})", vector.x, vector.y, vector.z);
    return StringBuilderExtensions::ToStringAndClear(builder);
}

}  // namespace game
