#include "game/net/PuzzleSolver.h"

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "engine/core/Hash.h"
#include "engine/core/Log.h"

namespace game {
namespace {

std::string TargetFor(int solution) {
    return engine::ToBase64(engine::Sha512(engine::BytesOf("key77_" + std::to_string(solution))));
}

void Finish(PuzzleSolver& solver) {
    while (!solver.Poll()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
}

TEST(Puzzles, AreSolvedUpToTheirMaximum) {
    struct {
        std::string target;
        int maximum, found;
    } cases[] = {
        {TargetFor(1), 60000, 1}, {TargetFor(1234), 60000, 1234}, {TargetFor(1234), 1234, 1234}, {TargetFor(1234), 1233, 0},
        {TargetFor(0), 60000, 0}, {TargetFor(1), 0, 0},           {"not Base64!", 60000, 0},     {"", 60000, 0},
        {"QUJD", 1000, 0},
    };
    engine::LogCapture log;
    for (auto& [target, maximum, found] : cases) {
        PuzzleSolver solver("key", "77_", target, maximum);
        solver.Launch();
        Finish(solver);
        EXPECT_EQ(solver.iters, found) << target << " up to " << maximum;
    }
    EXPECT_EQ(log.Count("no Base64"), 1);
}

TEST(Puzzles, AreLeftWhenNobodyWantsThem) {
    PuzzleSolver solver("key", "77_", TargetFor(0), INT32_MAX);
    solver.Launch();
    solver.keepalive = false;
    Finish(solver);
    EXPECT_EQ(solver.iters, 0);

    PuzzleSolver dropped("key", "77_", TargetFor(0), INT32_MAX);
    dropped.Launch();
}

}  // namespace
}  // namespace game
