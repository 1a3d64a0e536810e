/*
 * Fills numbered places in a text with values and checks the number forms after the colon. A
 * faulty text still gives a result, and Mistake tells what was odd about it.
 */
#include "engine/core/TextFormat.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(TextFormatTest, PutsValuesIntoTheirPlaces) {
    EXPECT_EQ(TextFormat("{1} of {0}, {1}").Fill(3, std::string("two")), "two of 3, two");
    // Doubled braces stand for one literal brace, so the outer pairs remain around the value.
    EXPECT_EQ(TextFormat("{{{0}}}").Fill(1.5f), "{1.5}");
    EXPECT_EQ(TextFormat("[{0,4}] [{0,-4}]").Fill(12), "[  12] [12  ]");

    // A half is rounded away from zero, 1234.25 to 1234.3, and a number that rounds to zero loses
    // its minus sign.
    struct {
        const char* form;
        double value;
        const char* text;
    } numbers[] = {
        {"N0", 1234567, "1 234 567"},
        {"n", -1234.5, "-1 234.50"},
        {"F1", 1234.25, "1234.3"},
        {"D3", 7, "007"},
        {"P0", 0.25, "25%"},
        {"0.0", 2, "2.0"},
        {"00", 5, "05"},
        {"#,##0", 12345, "12 345"},
        {"N0", -0.2, "0"},
        {"N0", INFINITY, "inf"},
    };
    // The doubled braces are for fmt, which turns N0 into "{0:N0}".
    for (const auto& [form, value, text] : numbers)
        EXPECT_EQ(TextFormat(fmt::format("{{0:{}}}", form)).Fill(value), text) << form;
    EXPECT_EQ(TextFormat("{0:N0}").Fill("many"), "many");
}

TEST(TextFormatTest, ToleratesAndTellsWhatIsOdd) {
    struct {
        const char* text;
        const char* filled;
        bool isOdd;
    } texts[] = {
        {"Run!", "Run!", false},
        {"{0} {1} {2}", "7  ", false},
        {"{", "{", true},
        {"a } {0}", "a } 7", true},
        {"{0", "{0", true},
        {"{}", "{}", true},
        {"{x}", "{x}", true},
        {"{-1}", "{-1}", true},
        {"{0:N99}", "7", true},
        {"{0:%d}", "7", true},
        {"{0 }", "{0 }", true},
        {"{0}}", "7}", true},
        {"{99999999999}", "{99999999999}", true},
    };
    for (const auto& [text, filled, isOdd] : texts) {
        const TextFormat format(text);
        EXPECT_EQ(format.Fill(7), filled);
        EXPECT_EQ(!format.Mistake().empty(), isOdd) << text;
    }
    EXPECT_EQ(TextFormat("{2} {0} {2:N0}").Places(), (std::set{0, 2}));
}

}  // namespace
}  // namespace engine
