// RunnerSearch: finds out whether one can run through a piece of track: a search over lanes, jumps and slides.
//
//     RunnerMoves moves(configuration, 3);                  // at speed level 3
//     if (auto trouble = FindTrouble(design, moves)) ...    // where and why
//
// A move counts only if it leaves room for a human: it works at any moment within a slack, and the next one may wait. The
// runner comes at rest, in any lane, and leaves at rest. Hence what can be passed by itself can be passed in every order.
#pragma once

#include <optional>
#include <string>

#include "game/config/GeneralConfigsAsset.h"
#include "tools/packer/track/Design.h"

namespace packer {

// How the runner moves at a speed level, from 1 on. All distances are track units.
struct RunnerMoves {
    RunnerMoves(const game::GeneralConfigsAsset& configuration, int level);

    float speed;       // a second
    float laneChange;  // way that it takes
    float jump, slide;
    float getDown;            // of a slide, until he fits under something
    float jumpHeight, layer;  // up

    // How long after take-off he is above it; none when a jump doesn't help.
    std::optional<float> Over(const Obstacle& obstacle) const;
    std::optional<float> Under(const Obstacle& obstacle) const;
};

struct Trouble {
    int step;
    std::string why;
};

constexpr float UsualPace = 0.55f;  // seconds from a move to the next

// By the pace that it asks for when it comes again and again, mirrored each second time.
game::BlockDifficultyLevel MeasureDifficulty(const Design& design, const RunnerMoves& moves);

std::optional<Trouble> FindTrouble(const Design& design, const RunnerMoves& moves, float pace = UsualPace);
// The step from which a coin or a pickup leads into something, even if one is quick.
std::optional<int> FindLure(const Design& design, const RunnerMoves& moves);

constexpr int LongestSearch = 96;                      // steps
constexpr int LongestDrawn = (LongestSearch - 8) / 4;  // that difficulty can be measured of

}  // namespace packer
