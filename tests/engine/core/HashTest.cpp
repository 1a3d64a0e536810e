/*
 * Checks the digests against fixed published values and takes Base64 through both directions,
 * including texts that must be refused. A last test draws secure bytes a hundred times and looks
 * for a repeat.
 */
#include "engine/core/Hash.h"

#include <fmt/ranges.h>
#include <gtest/gtest.h>

#include <set>

namespace engine {
namespace {

TEST(HashTest, DigestsAreTheKnownOnes) {
    auto hex = [](const auto& bytes) { return fmt::format("{:02x}", fmt::join(bytes, "")); };
    EXPECT_EQ(hex(Sha512(BytesOf("abc"))),
              "ddaf35a193617abacc417349ae20413112e6fa4e89a97ea20a9eeee64b55d39a"
              "2192992a274fc1a836ba3c23a3feebbd454d4423643ce80e2a9ac94fa54ca49f");
    EXPECT_EQ(hex(Sha512({})).substr(0, 16), "cf83e1357eefb8bd");
    EXPECT_EQ(hex(Md5(BytesOf("abc"))), "900150983cd24fb0d6963f7d28e17f72");
}

TEST(HashTest, Base64GoesBothWays) {
    // The last case gives its length, because a zero byte would otherwise end the string at once.
    const std::pair<std::string, const char*> cases[] = {
        {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {std::string("\0\xff\xfe", 3), "AP/+"}};
    for (const auto& [bytes, text] : cases) {
        EXPECT_EQ(ToBase64(BytesOf(bytes)), text);
        auto decoded = FromBase64(text);
        ASSERT_TRUE(decoded);
        EXPECT_EQ(std::string(decoded->begin(), decoded->end()), bytes);
    }
    // Refused are wrong lengths, data after the padding, padding too early, white space and the
    // "-" and "_" of the URL alphabet.
    for (const char* text : {"Z", "Zg", "Zg=", "Z===", "Zg==Zg==", "Zm9v\n", " Zm9", "Zm-_", "====", "Z=8="})
        EXPECT_FALSE(FromBase64(text)) << text;
}

TEST(HashTest, SecureBytesIgnoreTheSeed) {
    std::set<std::array<uint8_t, 16>> seen;
    for (int i = 0; i < 100; i++) {
        std::array<uint8_t, 16> bytes{};
        FillSecurely(bytes);
        seen.insert(bytes);
    }
    EXPECT_EQ(seen.size(), 100u);
}

}  // namespace
}  // namespace engine
