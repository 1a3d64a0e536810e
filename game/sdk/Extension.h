// Extension: values of messages as the kind that is wanted. A number may have come as another kind of number, or as text;
// a flag can't. What doesn't fit is a std::invalid_argument.
#pragma once

#include <cstdint>
#include <string>

#include "engine/core/JsonValue.h"
#include "game/foundation/Namespace.h"

namespace game {

class Extension {
public:
    static int64_t ToOrbLong(const JsonValue& value);
    static int32_t ToOrbInt(const JsonValue& value);
    static float ToOrbFloat(const JsonValue& value);
    static double ToOrbDouble(const JsonValue& value);
    static bool ToOrbBool(const JsonValue& value);
    static std::string ToOrbJson(const JsonValue& value) { return value.ToJson(); }
};

}  // namespace game
