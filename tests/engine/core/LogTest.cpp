/*
 * Checks that the log stays orderly under threads, under a listener that logs, and when nobody
 * reads standard error. LogCapture collects lines while it lives, and Log::Listen hands each line
 * to a callback until it is set to null. The listeners here refer to local variables, so each test
 * removes its own before it ends.
 */
#include "engine/core/Log.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <thread>

namespace engine {
namespace {

TEST(LogTest, LinesOfManyThreadsStayWholeAndInOrder) {
    LogCapture log;
    std::vector<std::string> heard;
    // The vector has no lock of its own, so this relies on the log calling its listener for one
    // line at a time.
    Log::Listen([&](Log::Kind, std::string_view line) { heard.emplace_back(line); });
    std::vector<std::thread> threads;
    for (int thread = 0; thread < 4; thread++) {
        threads.emplace_back([thread] {
            for (int i = 0; i < 200; i++) Log::Info("{} {}", thread, i);
        });
    }
    for (std::thread& thread : threads) thread.join();
    Log::Listen(nullptr);

    std::string all;
    int next[4] = {};
    for (const std::string& line : heard) {
        all += line + "\n";
        // Thread numbers have one digit, so the first character names the thread. Lines of
        // different threads may mix, but each thread's own count must rise without a gap.
        int thread = line[0] - '0';
        EXPECT_EQ(line, fmt::format("{} {}", thread, next[thread]++));
    }
    EXPECT_EQ(heard.size(), 800u);
    EXPECT_EQ(log.Text(), all);
}

TEST(LogTest, TellsWhatWasThrown) {
    LogCapture log;
    std::vector<Log::Kind> kinds;
    Log::Listen([&](Log::Kind kind, std::string_view) {
        kinds.push_back(kind);
        // Logging from inside the listener must neither lock up nor lose the line. The check on
        // the size stops the listener from calling itself without end.
        if (kinds.size() == 1) Log::Error("from the listener");
    });
    try {
        throw std::out_of_range("index 7");
    } catch (...) {
        Log::CurrentException("opening");
    }
    try {
        throw 7;
    } catch (...) {
        Log::CurrentException("closing");
    }
    Log::Listen(nullptr);
    EXPECT_EQ(log.Text(), "opening: std::out_of_range: index 7\nfrom the listener\nclosing: an exception of an unknown type\n");
    EXPECT_EQ(kinds, (std::vector{Log::Kind::Exception, Log::Kind::Error, Log::Kind::Exception}));
}

// Whoever started the game may have stopped to read what it says.
TEST(LogTest, LeavesLinesOutRatherThanWait) {
    int ends[2];
    ASSERT_EQ(pipe(ends), 0);
    const int error = dup(STDERR_FILENO);
    dup2(ends[1], STDERR_FILENO);
    const std::string line(1000, 'x');
    // These are 1000 lines of 1001 bytes with nobody reading, far more than a pipe holds by
    // default. A log that waited for room would hang here.
    for (int i = 0; i < 1000; i++) Log::Info("{}", line);
    std::string read(1 << 20, ' ');
    read.resize(static_cast<size_t>(::read(ends[0], read.data(), read.size())));
    Log::Info("at last");
    char last[100];
    const auto length = static_cast<size_t>(::read(ends[0], last, sizeof last));
    dup2(error, STDERR_FILENO);
    for (int file : {error, ends[0], ends[1]}) close(file);
    // Each line takes 1001 bytes with its line end, so the division gives the lines that got
    // through. The remainder must be the number reported before the next line that finds room.
    const auto whole = read.size() / (line.size() + 1);
    EXPECT_GT(whole, 10u);
    EXPECT_EQ(std::string(last, length), fmt::format("({} lines are left out)\nat last\n", 1000 - whole));
}

TEST(LogTest, CapturesNest) {
    LogCapture outer;
    {
        LogCapture inner;
        Log::Info("a a");
        // Count counts occurrences and not lines, so "a a" gives 2.
        EXPECT_EQ(inner.Count("a"), 2);
    }
    Log::Info("b");
    EXPECT_EQ(outer.Text(), "b\n");
}

}  // namespace
}  // namespace engine
