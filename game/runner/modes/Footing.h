// Footing: what the running runner has under his feet above the road: he stands on it, lands on it, or has run off its edge.
#pragma once

#include <optional>
#include <span>

#include "engine/physics/Physics.h"
#include "game/foundation/Namespace.h"

namespace game {

class BasicRunnerController;

class Footing {
public:
    explicit Footing(BasicRunnerController& runner) : runner(runner) {}

    void Check(std::span<const Hit> touched);   // by him in this frame
    bool IsRaised() const { return isRaised; }  // he stands on something
    bool WasJustLost() const;                   // then he may still jump off the edge

private:
    std::optional<Hit> FindBelow() const;
    void StandOn(const Hit& ground);
    const Collider* FindEdge(std::span<const Hit> touched) const;
    void LandOn(const Collider& obstacle);
    void RunOffEdge();

    BasicRunnerController& runner;  // whose part it is
    bool isRaised = false;
    double lostTime = 0;  // seconds since the start
};

}  // namespace game
