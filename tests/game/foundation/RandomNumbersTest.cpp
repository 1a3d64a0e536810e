/*
 * Checks the Mersenne Twister generator against the standard library's, then its ranges, its
 * seeding and its saved state. Several tests compare two generators that should be in step, or
 * should not be, because equal states give equal sequences. The last test saves a state to a file
 * and damages copies of it to see that a failed load changes nothing.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>
#include <random>

#include "engine/core/Log.h"
#include "game/foundation/MTRandom.h"

namespace game {
namespace {

TEST(RandomNumbers, AreThoseOfTheReference) {
    MTRandom random;
    std::mt19937 reference;
    // The generator renews its 624 words of state in bulk, so 2000 numbers cover several renewals
    // and not just the first block.
    for (int i = 0; i < 2000; i++) ASSERT_EQ(random.NextUInt(), reference()) << i;

    MTRandom keyed(std::array<uint32_t, 4>{0x123, 0x234, 0x345, 0x456});
    EXPECT_EQ(keyed.NextUInt(), 1067595299u);
    EXPECT_EQ(keyed.NextUInt(), 955945823u);
}

TEST(RandomNumbers, FillARangeWithBothEnds) {
    // The bounds may come in either order and both can be drawn: 10 and 1 give |10 - 1| + 1 = 10
    // different values.
    struct {
        int32_t a, b;
    } cases[] = {{10, 1}, {-3, 3}, {-7, -7}};
    MTRandom random(1u);
    for (auto [a, b] : cases) {
        std::set<int> seen;
        for (int i = 0; i < 1000; i++) seen.insert(random.Range(a, b));
        EXPECT_EQ(seen.size(), static_cast<size_t>(std::abs(a - b) + 1));
        EXPECT_EQ(*seen.begin(), std::min(a, b));
    }
    EXPECT_GT(random.Range(3'000'000'000u, 4'000'000'000u), 2'999'999'999u);

    // Each draws once.
    MTRandom twin = random;
    EXPECT_EQ(random.Range(5, 5), 5);
    // The twin was copied before the call. If Range(5, 5) returned early without drawing, the two
    // generators would be one number apart here.
    twin.NextUInt();
    EXPECT_EQ(random.NextUInt(), twin.NextUInt());
}

TEST(RandomNumbers, DifferWhenTheSystemSeeds) {
    MTRandom first, second;
    // Both start from the same default state, so a difference can only come from the seeding.
    first.SeedFromCrypto();
    second.SeedFromCrypto();
    EXPECT_NE(first.NextULong(), second.NextULong());
    first.SeedFromSystemRandom();
    second.SeedFromSystemRandom();
    EXPECT_NE(first.NextULong(), second.NextULong());
    EXPECT_NE(MTRandom(true).NextULong(), MTRandom(true).NextULong());  // it is no seed of 1
}

TEST(RandomNumbers, ContinueFromAFile) {
    std::string path = testing::TempDir() + "generator.xml";
    MTRandom random(7u);
    // One draw before saving puts the index at 1, which is the `<mti>1<` that the damaged texts
    // below replace.
    random.NextUInt();
    random.SaveState(path);
    MTRandom loaded(path.c_str());  // as from a literal, which is no bool
    EXPECT_EQ(loaded.NextUInt(), random.NextUInt());

    std::ifstream file(path);
    std::string good((std::istreambuf_iterator<char>(file)), {});
    auto with = [&](std::string_view old, std::string_view changed) {
        std::string text = good;
        return text.replace(text.find(old), old.size(), changed);
    };
    for (const std::string& broken : {std::string(), with("<mti>1<", "<mti>626<"), with("<mti>1<", "<mti>-1<"),
                                      with("<unsignedInt>", "<word>"), with("</mt>", "<unsignedInt>1</unsignedInt></mt>")}) {
        std::ofstream(path) << broken;
        // Drawing from a copy tells the next number without advancing `random` itself.
        uint32_t next = MTRandom(random).NextUInt();
        EXPECT_THROW(random.LoadState(path), RandomStateException);
        // A failed load must leave the old state whole, including words that were read before the
        // fault was met.
        EXPECT_EQ(random.NextUInt(), next);
    }
    std::filesystem::remove(path);
    EXPECT_THROW(random.LoadState(path), RandomStateException);
    engine::LogCapture log;
    EXPECT_THROW(random.SaveState("/none/there.xml"), MTRandomStateException);
}

}  // namespace
}  // namespace game
