// MD5 digests as texts. They tell texts apart; they protect nothing.
#pragma once

#include <string>
#include <string_view>

namespace game {

class StringTools {
public:
    static std::string Md5Base64(std::string_view text);
    static std::string Md5Hex(std::string_view text);    // 32 digits in upper case
    static std::string Md5Hex16(std::string_view text);  // the middle half of them
};

}  // namespace game
