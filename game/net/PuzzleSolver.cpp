/*
 * Finds by trial the number whose digits, hashed behind a fixed prefix, give the wanted SHA-512
 * digest: HashPuzzle makes one attempt per call, and PuzzleSolver repeats it on its thread until
 * the search is over or keepalive turns false.
 */
#include "game/net/PuzzleSolver.h"

#include "engine/core/Hash.h"
#include "engine/core/Log.h"
#include "game/foundation/tools/NumberTextUtils.h"

namespace game {

constexpr int RoomForDigits = 20;

HashPuzzle::HashPuzzle(std::string_view targetBase64, std::string_view key, std::string_view puzzleText, int maximum)
    : maximum(maximum) {
    if (std::optional<Bytes> digest = engine::FromBase64(targetBase64))
        target = std::move(*digest);
    else
        engine::Log::Error("The server's puzzle can't be solved: its target is no Base64");
    work.assign(key.begin(), key.end());
    work.insert(work.end(), puzzleText.begin(), puzzleText.end());
    prefixLength = static_cast<int>(work.size());
    work.resize(work.size() + RoomForDigits);
}

bool HashPuzzle::TryNext(int& result) {
    result = 0;
    // The counter goes up before the hashing, so a maximum of 3 tries 1, 2 and 3, and 0 stays free
    // to mean that none fits.
    if (target.empty() || counter >= maximum) return true;
    counter++;
    const int length = prefixLength + NumberTextUtils::IntToBytes(counter, work, prefixLength);
    const auto digest = engine::Sha512(std::span(work).first(static_cast<size_t>(length)));
    if (!NumberTextUtils::BytesEqual(digest, target)) return false;
    result = counter;
    return true;
}

PuzzleSolver::PuzzleSolver(std::string key, std::string puzzleText, std::string targetBase64, int maximum)
    : key(std::move(key)), puzzleText(std::move(puzzleText)), targetBase64(std::move(targetBase64)), maximum(maximum) {}

PuzzleSolver::~PuzzleSolver() {
    // Set before Abort, since the loop looks at it between two attempts.
    keepalive = false;
    Abort();
}

void PuzzleSolver::ThreadFunction() {
    HashPuzzle puzzle(targetBase64, key, puzzleText, maximum);
    // Each attempt writes iters anew, so a search that is stopped early leaves 0.
    while (keepalive && !puzzle.TryNext(iters)) {
    }
}

}  // namespace game
