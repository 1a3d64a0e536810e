// Bot: plays a run with the keys of the player. It sees what stands on the way for some seconds, and answers like a human: each
// move may begin at any moment within 0.18 seconds, and the next one waits for 0.55. What his mission asks for he takes along
// where that is safe, and on a ramp for stunts he jumps.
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

class Block;
class MovementController;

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
        int touches;  // so far behind its beginning he touches what lies there
        int reach;    // and the next one may begin
    };
    // Within how many seconds a move begins, and the next one does.
    struct Rhythm {
        float slack, pace, secondSwipe;
    };
    static constexpr Rhythm Calm{0.18f, 0.55f, 0.35f}, Quick{0.04f, 0.25f, 0.2f};

    void Decide();
    void Forget();
    void FollowCoins(const MovementController& mode);
    void RunOnWall(const MovementController& mode);
    static Places Between(float from, float to);
    void Look();
    void LookForPrizes(const Block& block);
    void FindWaysUp();
    void AddThing(const Bounds& bounds, Kind kind);
    void FindMoves(const Rhythm& rhythm);
    void AddLaneChange(int lane, int target, float change, float pace, float secondSwipe);
    float FloorBefore(const Thing& thing) const;
    void FindWays(int horizon);
    int CountPrizes(int lane, int from, int to) const;
    int Follow(const Move& move, int from, int horizon) const;
    int Stay(int lane) const;
    bool IsNeeded(const Move& move) const;
    const Move* Choose(int lane, const Rhythm& rhythm, int horizon);  // none while it is better to run on
    void Press(Key key);

    std::vector<Thing> things;
    std::vector<Move> moves;
    std::array<Places, 3> free;
    std::array<std::array<int, Most + 1>, 3> prizes;  // how many lie before each place
    bool isTempted = false;
    // How many the best way from there leads to.
    static constexpr int NoWay = -1;
    std::array<std::array<int, Most>, 3> ways;
    float speed = 0, secondSwipe = 0;
    double waitUntil = 0, pressAt = 0;  // seconds
    float landAt = 0;                   // where he ends a jump with springs
    Key decided = Key::None;
    bool isTwice = false;
};

}  // namespace game
