// Bot: plays a run with the keys of the player. It sees what stands on the way for some seconds, and answers like a human: each
// move may begin at any moment within 0.18 seconds, and the next one waits for 0.55.
//
//     Bot bot;
//     while (...) { bot.Play(); Time::Advance(1 / 60.0f); Frame::Run(); }
#pragma once

#include <array>
#include <bitset>
#include <vector>

#include "engine/core/Bounds.h"
#include "engine/input/Input.h"
#include "game/foundation/Namespace.h"

namespace game {

class Bot {
public:
    void Play();  // before each frame

private:
    // Places ahead, four in a unit.
    static constexpr int InUnit = 4, Most = 100 * InUnit;
    using Places = std::bitset<Most>;

    enum class Kind { Obstacle, Ramp, Hole };
    struct Thing {
        int lane;
        Kind kind;
        float start, end;   // ahead of the runner
        float bottom, top;  // above the ground
        bool isLong, hasWayUp = false;
    };
    struct Move {
        Key key;
        int from, to;
        Places begins;
        int reach;  // so far behind its beginning the next one may begin
    };
    // Within how many seconds a move begins, and the next one does.
    struct Rhythm {
        float slack, pace, secondSwipe;
    };
    static constexpr Rhythm Calm{0.18f, 0.55f, 0.35f}, Quick{0.04f, 0.25f, 0.2f};

    static Places Between(float from, float to);
    void Look();
    void FindWaysUp();
    void AddThing(const Bounds& bounds, Kind kind);
    void FindMoves(const Rhythm& rhythm);
    void AddLaneChange(int lane, int target, float reach, float change);
    float FloorBefore(const Thing& thing) const;
    void FindWays(int horizon);
    bool IsNeeded(const Move& move) const;
    const Move* Choose(int lane, const Rhythm& rhythm, int horizon);  // none while it is better to run on
    void Press(Key key);

    std::vector<Thing> things;
    std::vector<Move> moves;
    std::array<Places, 3> free, good;
    float speed = 0, secondSwipe = 0;
    double waitUntil = 0, pressAt = 0;  // seconds
    Key decided = Key::None;
    bool isTwice = false;
};

}  // namespace game
