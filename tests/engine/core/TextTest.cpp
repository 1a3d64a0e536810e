/*
 * Checks splitting, trimming, letter case and the conversions between UTF-8, UTF-16 and code
 * points. Damaged input does not fail but reads as U+FFFD.
 */
#include "engine/core/Text.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(TextTest, SplitsAndTrims) {
    // Three commas make four pieces, empty ones included, so even an empty text gives one piece.
    EXPECT_EQ(Split("a,,b,", ','), (std::vector<std::string_view>{"a", "", "b", ""}));
    EXPECT_EQ(Split("", ','), (std::vector<std::string_view>{""}));
    EXPECT_EQ(Trim(" \t a b\r\n"), "a b");
    EXPECT_EQ(Trim(" \n"), "");
}

TEST(TextTest, OnlyLatinLettersChangeTheirCase) {
    // "[" and "{" come right after Z and z in ASCII and would reveal a range that is one too long.
    EXPECT_EQ(ToLower("Az[Ä"), "az[Ä");
    EXPECT_EQ(ToUpper("aZ{ä"), "AZ{ä");
    EXPECT_TRUE(EqualIgnoringCase("Panel/AD", "panel/ad"));
    EXPECT_FALSE(EqualIgnoringCase("a", "ab"));
}

TEST(TextTest, ConvertsBetweenEncodings) {
    // The characters take one, two, three and four bytes in UTF-8, and the last needs a pair in
    // UTF-16.
    const std::string text = "aä€😀";
    EXPECT_EQ(ToCodePoints(text), U"aä€😀");
    EXPECT_EQ(FromCodePoints(U"aä€😀"), text);
    EXPECT_EQ(ToUtf16(text), u"aä€😀");
    EXPECT_EQ(FromUtf16(u"aä€😀"), text);
}

TEST(TextTest, WhatIsNoTextReadsAsTheReplacementCharacter) {
    // A damaged sequence gives one replacement, not one for each byte, and the character after it
    // is kept.
    const std::pair<std::string, std::u32string> cases[] = {
        {"a\x80z", U"a\uFFFDz"},          // continues nothing
        {"a\xC3", U"a\uFFFD"},            // ends too early
        {"\xE2\x82z", U"\uFFFDz"},        // the next character survives
        {"\xC0\xAF", U"\uFFFD"},          // "/" written too long
        {"\xED\xA0\x80", U"\uFFFD"},      // half a pair
        {"\xF4\x90\x80\x80", U"\uFFFD"},  // beyond the last character
        {"\xFF", U"\uFFFD"},
    };
    for (const auto& [text, points] : cases) EXPECT_EQ(ToCodePoints(text), points) << testing::PrintToString(text);
    // Both halves of a pair stand alone here, because the b separates them.
    EXPECT_EQ(FromUtf16(std::u16string{u'a', 0xD83D, u'b', 0xDE00}), "a\uFFFDb\uFFFD");
    EXPECT_EQ(FromCodePoints(std::u32string{0x110000}), "\uFFFD");
}

}  // namespace
}  // namespace engine
