/*
 * Packs text into a number, eight bits for each character, and unpacks it: "AB" becomes 0x4241.
 */
#include "game/net/PackedAsciiString.h"

#include "engine/core/Text.h"

namespace game {

std::string PackedAsciiString::Decode(int64_t value) {
    std::string text;
    // Unsigned, so that the shift brings in zeros and the loop ends after eight bytes at most.
    for (uint64_t rest = static_cast<uint64_t>(value); (rest & 0xFF) != 0; rest >>= 8) {
        text += (rest & 0x80) != 0 ? '?' : static_cast<char>(rest & 0x7F);
    }
    return text;
}

int64_t PackedAsciiString::Encode(std::string_view text) {
    uint64_t value = 0;
    int shift = 0;
    for (char16_t unit : engine::ToUtf16(text).substr(0, 8)) {
        value |= uint64_t{unit < 0x80 ? unit : u'?'} << shift;
        shift += 8;
    }
    return static_cast<int64_t>(value);
}

}  // namespace game
