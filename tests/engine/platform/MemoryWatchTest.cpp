/*
 * Feeds made-up memory tables, in the form of Linux's /proc/meminfo, to the check for a shortage.
 */
#include "engine/platform/MemoryWatch.h"

#include <gtest/gtest.h>

#include <sstream>

namespace engine {
namespace {

TEST(MemoryWatchTest, KnowsWhenTheComputerIsShortOfMemory) {
    struct {
        const char* information;
        bool isShort;
    } cases[] = {
        {"MemTotal: 16000000 kB\nMemFree: 9000 kB\nMemAvailable: 300000 kB\n", false},
        {"MemTotal: 16000000 kB\nMemFree: 9000 kB\nMemAvailable: 200000 kB\n", true},
        {"MemTotal: 2000000 kB\nMemFree: 9000 kB\nMemAvailable: 200000 kB\n", false},
        {"MemTotal: 2000000 kB\nMemFree: 9000 kB\nMemAvailable: 90000 kB\n", true},
        {"MemTotal: 16000000 kB\nMemFree: 9000 kB\n", false},
        {"", false},
    };
    for (const auto& [information, isShort] : cases) {
        std::istringstream stream(information);
        EXPECT_EQ(MemoryWatch::IsShort(stream), isShort) << information;
    }
}

}  // namespace
}  // namespace engine
