/*
 * Checks that enums declared with the macros turn into names and back, with aliases, negative
 * values, the highest bit and nesting in a struct.
 */
#include "engine/core/Enum.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

// `race` counts on from `mission` and is 8. `last` is a second name for it, so it can be parsed,
// but the value is written as `race`.
ENGINE_ENUM(Mode, int8_t, None = 0, free_run, mission = 7, race, last = race, Lowest = -128)
ENGINE_ENUM(Layer, uint32_t, Ground = 1 << 0, Air = 1 << 1, Both = Ground | Air, Top = 0x80000000)
struct Texts {
    ENGINE_NESTED_ENUM(ID, int32_t, loc_none, txt_chests)
};

TEST(EnumTest, ValuesAndNamesAreThoseOfTheCompiler) {
    const std::pair<Mode, const char*> modes[] = {{Mode::None, "None"},
                                                  {Mode::free_run, "free_run"},
                                                  {Mode::mission, "mission"},
                                                  {Mode::race, "race"},
                                                  {Mode::Lowest, "Lowest"}};
    for (auto [value, name] : modes) {
        EXPECT_EQ(NameOf(value), name);
        EXPECT_EQ(Parse<Mode>(name), value);
    }
    EXPECT_EQ(Parse<Mode>("last"), Mode::race);
    EXPECT_EQ(NameOf(Layer::Both), "Both");
    EXPECT_EQ(NameOf(Layer::Top), "Top");
    EXPECT_EQ(Parse<Layer>("Top"), Layer::Top);
    EXPECT_EQ(NameOf(Texts::ID::txt_chests), "txt_chests");
    // Aliases have entries of their own, which makes six for five values. They stand in the order
    // of declaration, not of value.
    EXPECT_EQ(NamesOf(Mode{}).Entries().size(), 6u);
    EXPECT_EQ(NamesOf(Mode{}).Entries()[2].name, "mission");
}

TEST(EnumTest, UnknownValuesReadAsNumbersAndUnknownNamesAsNone) {
    EXPECT_EQ(NameOf(static_cast<Mode>(5)), "5");
    // Names must match exactly. A number is refused as well, so the "5" written for an unknown
    // value can't be read back.
    for (const char* name : {"", "mission ", "Mission", "5", "None = 0"}) EXPECT_FALSE(Parse<Mode>(name)) << name;
    EXPECT_EQ(ParseIgnoringCase<Mode>("MISSION"), Mode::mission);
    EXPECT_FALSE(ParseIgnoringCase<Mode>("missions"));
}

}  // namespace
}  // namespace engine
