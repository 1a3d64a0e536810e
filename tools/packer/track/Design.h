// Design: the drawing of a block, and what stands and lies in it. content/sites/README.md tells how to draw.
//
//     for (const Design& design : ReadDesigns(text, "content/sites/MiniScene_MiniTown.track"))
//         for (const Obstacle& obstacle : design.Obstacles()) ...
//
// Lanes count from 0 on the left, steps from 0 at the beginning. Places are track units within the block.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/track/sites/BlockTemplate.h"

namespace packer {

constexpr float Step = game::GameConstants::LanePieceLength;
constexpr float CoinGap = Step / 2;

struct Obstacle {
    char sign;
    int lane;
    float start, end;
    std::optional<float> height;  // over which one jumps, in layers; none: nobody can
    bool isGate = false;          // one slides under it
    int top = 0;                  // layers up to where one can run on it; 0: nobody can
    bool hasWayUp = false;        // a ramp, or one comes from higher up: it only stops who comes from the side

    // Where that begins on which one can run: behind the ramp.
    float Roof() const;
};

struct CoinRow {
    int lane;
    int place;  // of the first one, in gaps between coins
    int count;
    game::LaneObjectGroupCurve curve = game::LaneObjectGroupCurve::None;
    game::HeightLayer layer = game::HeightLayer::Bottom;
    bool isOnWall = false;
};

// Where the road breaks off, and one runs along the walls beside it. In steps.
struct Cleft {
    int start, end;
};

struct Design {
    std::string name, idea;
    game::BlockType type = game::BlockType::Default;
    bool isTutorial = false;
    int slowest = 1, fastest = 5;  // speed levels at which it comes
    game::SiteId target = game::SiteId::None;
    std::vector<std::string> rows;      // three signs each
    std::vector<std::string> triggers;  // for each row the one across all lanes, or none
    std::vector<int> lines;             // for each row its line in the file
    int line = 0;                       // that of the name

    float Length() const { return Step * static_cast<float>(rows.size()); }
    // The signs of a lane, from the beginning on.
    std::string Column(int lane) const;
    std::string Signs() const;  // all of them
    Design Mirrored() const;
    std::vector<Obstacle> Obstacles() const;
    std::vector<CoinRow> Coins() const;
    std::optional<Cleft> FindCleft() const;
    // One must leave the road here.
    bool EndsRoad() const;
    // One of those that are drawn by chance, among those for the speed of the run.
    bool IsDrawn() const;
    // Whether it belongs to the ways that lead out of the site, or to its ordinary track.
    bool IsTransition() const;
};

// Throws a std::runtime_error that names file and line.
std::vector<Design> ReadDesigns(const std::string& text, const std::string& file);

}  // namespace packer
