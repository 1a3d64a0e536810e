// PackedAsciiString: a text of up to eight ASCII characters as one number, the first character in its lowest byte.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace game {

class PackedAsciiString {
public:
    // Up to the first zero byte.
    static std::string Decode(int64_t value);
    // The first eight characters. Those that ASCII lacks become "?".
    static int64_t Encode(std::string_view text);
};

}  // namespace game
