// The work that the server asks for before it makes an account: to find the number that, written behind a text, gives a
// certain SHA-512 digest.
#pragma once

#include <atomic>
#include <string>
#include <string_view>

#include "game/foundation/ByteBuffer.h"
#include "game/foundation/jobs/WorkerThreadHandle.h"

namespace game {

// The search itself, one number after the other. Allocates nothing after its beginning.
class HashPuzzle {
public:
    // Hashed is the key, then the text, then the number. A target that isn't Base64 has no solution.
    HashPuzzle(std::string_view targetBase64, std::string_view key, std::string_view puzzleText, int maximum);

    // True when the search is over. The result is then the number, or 0 when none up to the maximum fits.
    bool TryNext(int& result);

private:
    Bytes target;
    Bytes work;  // the prefix, and room for the digits
    int prefixLength;
    int counter = 0;
    const int maximum;
};

// The search on a thread of its own.
//
//     solver = std::make_unique<PuzzleSolver>(key, "1234_", reply.pass, 60000);
//     solver->Launch();
//     ...
//     if (solver->Poll()) Register(solver->iters);  // each frame
class PuzzleSolver final : public WorkerThreadHandle {
public:
    // The key is that of the server.
    PuzzleSolver(std::string key, std::string puzzleText, std::string targetBase64, int maximum);
    ~PuzzleSolver() override;

    // Main thread: false stops the search after its present attempt.
    std::atomic<bool> keepalive = true;
    // Once it is done: the number that was found, or 0.
    int iters = 0;

private:
    void ThreadFunction() override;

    const std::string key, puzzleText, targetBase64;
    const int maximum;
};

}  // namespace game
