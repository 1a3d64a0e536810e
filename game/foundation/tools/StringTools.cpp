/*
 * Hashes the bytes of a text with MD5 and writes the digest as Base64 or hexadecimal digits.
 */
#include "game/foundation/tools/StringTools.h"

#include <fmt/format.h>

#include "engine/core/Hash.h"

namespace game {

std::string StringTools::Md5Base64(std::string_view text) {
    return engine::ToBase64(engine::Md5(engine::BytesOf(text)));
}

std::string StringTools::Md5Hex(std::string_view text) {
    std::string digits;
    for (uint8_t byte : engine::Md5(engine::BytesOf(text))) digits += fmt::format("{:02X}", byte);
    return digits;
}

std::string StringTools::Md5Hex16(std::string_view text) {
    // Leaves out 8 digits at each end, so bytes 4 to 11 of the digest remain.
    return Md5Hex(text).substr(8, 16);
}

}  // namespace game
