/*
 * Pins down the exact output of small helpers that turn numbers into text, hash and split texts,
 * shift and mask bytes, and pack integers. They are called without an object, so the tests can run
 * in any order. Tables put each input beside its expected result, and helpers that also write
 * through a reference or into the caller's array are checked on both what they return and what
 * they leave there.
 */
#include <gmock/gmock.h>

#include <limits>

#include "game/foundation/tools/Int24.h"
#include "game/foundation/tools/NumberTextUtils.h"
#include "game/foundation/tools/StringSplitTools.h"
#include "game/foundation/tools/StringTools.h"
#include "game/foundation/tools/VectorDebugFormat.h"

namespace game {
namespace {

// Digits past the wanted count are cut, never rounded. The float nearest to 2.3 is 2.29999995, so
// one decimal gives 2.2, and the largest float below 1 gives 0.9.
TEST(NumberTexts, CutDecimalsOff) {
    struct {
        float value;
        int decimals;
        const char* text;
    } cases[] = {
        {5, 2, "5.00"},          {-0.5f, 1, "-0.5"},     {12.7f, 0, "12"},       {1.999f, 2, "1.99"},
        {0.05f, 2, "0.05"},      {2.3f, 1, "2.2"},       {3.14159f, 3, "3.141"}, {0.99999994f, 1, "0.9"},
        {3e9f, 2, "3000000000"}, {-INFINITY, 1, "-inf"}, {NAN, 1, "nan"},
    };
    for (auto& [value, decimals, text] : cases) EXPECT_EQ(NumberTextUtils::FloatToText(value, decimals), text);
    EXPECT_EQ(NumberTextUtils::DoubleToText(9007199254740991.0, 1), "9007199254740991.0");
}

TEST(NumberTexts, GoIntoTheCallersArray) {
    // The zeroed array ends the text for the string_view below, because IntToChars is given no
    // room for a terminator of its own.
    std::array<char, 8> chars{};
    EXPECT_EQ(NumberTextUtils::IntToChars(-45, chars, 3), 3);
    EXPECT_EQ(std::string_view(&chars[3]), "-45");
    // The smallest int takes 11 characters, sign included, and only 8 fit, so the result is 0. The
    // byte array below has exactly 11.
    EXPECT_EQ(NumberTextUtils::IntToChars(std::numeric_limits<int>::min(), chars, 0), 0);
    std::array<uint8_t, 11> bytes{};
    EXPECT_EQ(NumberTextUtils::IntToBytes(std::numeric_limits<int>::min(), bytes, 0), 11);
    EXPECT_EQ(bytes.back(), '8');
}

TEST(NumberTexts, RandomOnesUseAllLettersAndDigits) {
    // The text is long enough that a character which can be drawn at all is practically certain to
    // turn up.
    std::string text = NumberTextUtils::RandomAlphanumeric(5000);
    EXPECT_EQ(text.find_first_not_of(NumberTextUtils::AlphanumericChars), std::string::npos);
    for (char character : NumberTextUtils::AlphanumericChars) EXPECT_NE(text.find(character), std::string::npos) << character;
}

TEST(NumberTexts, Hashes) {
    // The digest of "abc" as in the standard.
    const std::string digest = "3a81oZNherrMQXNJriBBMRLm+k6JqX6iCp7u5ktV05ohkpkqJ0/BqDa6PCOj/uu9RU1EI2Q86A4qmslPpUyknw==";
    EXPECT_EQ(NumberTextUtils::HashText("abc"), digest);
    std::string salt;
    // The salt is an output: it comes back with 8 characters and is hashed behind the text.
    std::string salted = NumberTextUtils::SaltedHashText("abc", salt);
    EXPECT_EQ(salt.size(), 8u);
    EXPECT_EQ(salted, NumberTextUtils::HashText("abc" + salt));

    EXPECT_EQ(StringTools::Md5Hex("abc"), "900150983CD24FB0D6963F7D28E17F72");
    // The short form is the middle of the long one, without its first and last 8 digits.
    EXPECT_EQ(StringTools::Md5Hex16("abc"), "3CD24FB0D6963F7D");
    EXPECT_EQ(StringTools::Md5Base64("abc"), "kAFQmDzST7DWlj99KOF/cg==");
}

// Moves count bytes starting at from to the front and zeroes the places they left, unless a moved
// byte now lies there. With from 3 and count 2, the 4 and 5 land in front, the 3 stays and the
// last two become 0.
TEST(ByteOperations, ShiftDown) {
    struct {
        int from, count;
        Bytes result;
    } cases[] = {{0, 3, {1, 2, 3, 4, 5}}, {1, 3, {2, 3, 4, 0, 5}}, {3, 2, {4, 5, 3, 0, 0}}};
    for (auto& [from, count, result] : cases) {
        Bytes bytes{1, 2, 3, 4, 5};
        NumberTextUtils::ShiftBytesDown(bytes, from, count);
        EXPECT_EQ(bytes, result);
    }
}

TEST(ByteOperations, XorWithAKey) {
    Bytes data{1, 2, 3};
    // The key starts over at the third byte: 1^1 = 0, 2^0xF0 = 0xF2, 3^1 = 2.
    EXPECT_EQ(NumberTextUtils::XorRepeatingKey(data, Bytes{1, 0xF0}), (Bytes{0, 0xF2, 2}));
    EXPECT_EQ(NumberTextUtils::XorRepeatingKey(data, {}), data);
}

// An empty piece counts before or between separators, but not after the last one, so a lone comma
// gives one empty piece.
TEST(Pieces, OfAText) {
    struct {
        const char* text;
        std::vector<std::string> pieces;
    } cases[] = {{"a,b", {"a", "b"}}, {"a,,b", {"a", "", "b"}}, {",a", {"", "a"}}, {"a,", {"a"}}, {",", {""}}, {"", {}}};
    for (auto& [text, expected] : cases) {
        std::vector<std::string> pieces;
        StringSplitTools::Split(text, ',', [&](StringSegment piece) { pieces.push_back(piece.GetString()); });
        EXPECT_EQ(pieces, expected) << text;
    }

    EXPECT_EQ(StringSplitTools::RemovePrefix("UiCanvas_Home", "UiCanvas_"), "Home");
    // A prefix that is the whole text stays, so the result is not empty.
    EXPECT_EQ(StringSplitTools::RemovePrefix("UiCanvas_", "UiCanvas_"), "UiCanvas_");
    EXPECT_EQ(StringSplitTools::SubstringBeforeLast("a/b/c", '/'), "a/b");
    EXPECT_EQ(StringSplitTools::SubstringBeforeLast("a/b", '/'), "");
    EXPECT_EQ(StringSplitTools::SubstringAfterFirst("a/b/c", '/'), "b/c");
    EXPECT_EQ(StringSplitTools::QuoteOrNull("x") + StringSplitTools::QuoteOrNull(std::nullopt), "'x'null");

    std::string builder = "at ";
    // Format appends to what the builder holds, returns the whole and empties the builder for its
    // next use.
    EXPECT_EQ(VectorDebugFormat::Format({1, 0.5f, -2}, builder), "at (1, 0.5, -2)");
    EXPECT_EQ(builder, "");
}

TEST(PackedNumbers, ComeOutAsTheyWentIn) {
    // The low byte 200 has its top bit set, which would spoil the number above it if it were
    // sign-extended.
    for (int number : {0, 1, -1, Int24::Int24Min, Int24::Int24Max}) {
        int value;
        uint8_t low;
        Int24::Split(Int24::Combine(number, 200), value, low);
        EXPECT_EQ(value, number);
        EXPECT_EQ(low, 200);
    }
    // The first byte goes into the lowest bits.
    EXPECT_EQ(Int24::PackBytes(1, 2, 3, 0xFF), 0xFF030201u);
    uint8_t high;
    EXPECT_EQ(Int24::SplitShort(-2, high), 0xFE);
    EXPECT_EQ(Int24::CombineShort(0xFE, high), -2);
}

}  // namespace
}  // namespace game
