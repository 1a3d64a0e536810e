/*
 * Finds out from which places of a track a runner can still reach its end. Places are bits, and
 * Search holds for each move, such as a jump or a lane change, the places where it may begin and
 * how far on the next may follow. Run then works backwards from the end until no more places are
 * added. FindTrouble, MeasureDifficulty and FindLure ask the same search with different pace and
 * slack, and RunnerMoves supplies the distances for a speed.
 */
#include "tools/packer/track/RunnerSearch.h"

#include <bitset>

namespace packer {

using namespace game;

namespace {

// How much earlier than needed a move must begin: at 10 units a second this is 1.8 units.
constexpr float Slack = 0.18f;                          // seconds
constexpr float SecondSwipe = 0.35f;                    // when the move goes on to the far lane
constexpr float QuickPace = 0.25f, QuickSlack = 0.04f;  // of who has just taken something in the last moment
constexpr float Sight = 1.0f;                           // seconds: a lane that is free for so long may not be a trap
constexpr float Body = 0.6f;                            // units that the runner reaches ahead and behind

// Places along the track, four in a unit: one shift moves all runners at once.
constexpr int InUnit = 4;
// One more than the places in LongestSearch steps, for the end itself. A longer design has no bit
// for its end, and setting it throws.
constexpr int Most = LongestSearch * static_cast<int>(Step) * InUnit + 1;
using Places = std::bitset<Most>;

// The small addition keeps a rounding error from costing a place: 0.74999 units still give place
// 3. Ceil does the same the other way.
int Floor(float units) {
    return static_cast<int>(std::floor(InUnit * units + 1e-3f));
}
int Ceil(float units) {
    return static_cast<int>(std::ceil(InUnit * units - 1e-3f));
}

// Includes both ends, clipped to the track. The right shift leaves as many ones as are needed, the
// left one moves them to first: 2 to 4 gives three ones, moved by two.
Places Range(int first, int last) {
    first = std::max(first, 0), last = std::min(last, Most - 1);
    return first > last ? Places() : (~Places() >> (Most - 1 - (last - first))) << first;
}

struct Stretch {
    float start, end;
};

// Keeps a reference to the runner's moves, which must outlive it.
class Search {
public:
    // Pace and slack come in seconds and are kept in units for the runner's speed. The obstacles
    // must be there before the moves are built from them.
    Search(const Design& design, const RunnerMoves& runner, float pace, float slack)
        : length(design.Length()),
          all(Range(0, Floor(length))),
          obstacles(design.Obstacles()),
          runner(runner),
          slack(runner.speed * slack),
          pace(runner.speed * pace),
          second(runner.speed * std::min(SecondSwipe, pace)) {
        for (int lane = 0; lane < 3; lane++) AddJumpsAndSlides(lane);
        for (int lane = 0; lane < 3; lane++)
            for (int target = 0; target < 3; target++)
                if (target != lane) AddLaneChange(lane, target);
        for (const Obstacle& obstacle : obstacles)
            if (obstacle.sign == '~') AddWayToWall(obstacle.start);
    }

    // For each lane the places from which one gets to the end.
    std::array<Places, 3> Run() const {
        // Good only ever grows, so the loop ends once a round adds nothing.
        std::array<Places, 3> good, before, free;
        for (int lane = 0; lane < 3; lane++) {
            good[lane].set(Floor(length));
            free[lane] = all;
            for (const auto& [ahead, obstacle] : Ahead(lane)) free[lane] &= Without(ahead);
        }
        while (good != before) {
            before = good;
            // Shifting right by the reach asks about the place where the move is over: with a
            // reach of 20, place 100 is good when 120 is good in the other lane.
            for (const Move& move : moves) good[move.from] |= move.begins & good[move.to] >> move.reach;
            for (int lane = 0; lane < 3; lane++) {
                // Here run holds the places with as many free places in a row as step says. Rounds
                // with 1, 2 and 4 together cover up to 7 places, so long free stretches take few
                // rounds.
                Places run = free[lane];
                for (int step = 1; run.any(); step *= 2) {  // who just runs on, twice as far each time
                    good[lane] |= good[lane] >> step & run;
                    run &= run >> step;
                }
            }
        }
        return good;
    }

    // Where a lane seems to be free for long.
    Places SeemsFree(int lane) const {
        // A place drops out when something begins within Sight seconds ahead. What has a way up is
        // no obstacle to who stays in the lane.
        Places free = all;
        for (const Obstacle& obstacle : obstacles)
            if (obstacle.lane == lane && !obstacle.hasWayUp)
                free &= Without({obstacle.start - Body - Sight * runner.speed, obstacle.end + Body});
        return free;
    }

    int End() const { return Floor(length); }

private:
    // Begins already leaves out the places where something is in the way; the reach counts in
    // places, not units.
    struct Move {
        int from, to;
        Places begins;
        int reach;  // how far behind that the next may
    };
    struct Seen {
        Stretch where;
        const Obstacle* obstacle;
    };

    // Leaves the edges free, as touching is allowed: from 1.0 to 2.0 units it takes out places 5
    // to 7 and keeps 4 and 8.
    Places Without(Stretch stretch) const { return all & ~Range(Floor(stretch.start) + 1, Ceil(stretch.end) - 1); }
    // Rounds inwards, and is empty when the stretch ends before it starts.
    Places Only(Stretch stretch) const { return all & Range(Ceil(stretch.start), Floor(stretch.end)); }

    // Who runs on a long thing has only met its front.
    std::vector<Seen> Ahead(int lane) const {
        // For a long thing the stretch ends at its start, so places further on count as being on
        // top of it.
        std::vector<Seen> ahead;
        for (const Obstacle& obstacle : obstacles)
            if (obstacle.lane == lane && !obstacle.hasWayUp)
                ahead.push_back({{obstacle.start - Body, obstacle.top ? obstacle.start : obstacle.end + Body}, &obstacle});
        return ahead;
    }

    // Clear is the distance from the take-off until the runner is high or low enough. With a
    // distance of 12, clear 2, slack 1 and a stretch from 30 to 32, the move may begin from 22 to
    // 27: earlier it ends too soon, later it comes too late.
    void AddJumpsAndSlides(int lane) {
        for (bool isJump : {true, false}) {
            // The next move may not begin before this one is over, nor sooner than the pace
            // allows.
            const float distance = isJump ? runner.jump : runner.slide, reach = std::max(distance + slack, pace);
            Places begins = all;
            for (const auto& [where, obstacle] : Ahead(lane)) {
                if (std::optional<float> clear = isJump ? runner.Over(*obstacle) : runner.Under(*obstacle))
                    begins &= Without({where.start - reach, where.end - distance + *clear}) &
                              Without({where.start - *clear - slack, where.end});
                else
                    begins &= Without({where.start - reach, where.end});
            }
            moves.push_back({lane, lane, begins, Ceil(reach)});
        }
    }

    // The target must be free until the next move may begin, the runner's own lane until he has
    // left it.
    void AddLaneChange(int lane, int target) {
        const bool isFar = std::abs(target - lane) == 2;
        const float more = isFar ? second : 0, change = slack + more + runner.laneChange;
        Places begins = Beside(lane, target, pace + more, change);
        for (const auto& [where, obstacle] : Ahead(lane)) begins &= Without({where.start - change, where.end});
        // On the way to the far lane he passes the middle one, which must be free as well.
        if (isFar) begins &= Beside(lane, 1, change, change);
        moves.push_back({lane, target, begins, Ceil(pace + more)});
    }

    // Who runs into a cleft in its middle is led to the right wall.
    void AddWayToWall(float cleft) {
        // Without this move a cleft would block the middle lane, since it can be neither jumped
        // nor slid under. For a cleft at 30 it begins between 28.4 and 29.4 and goes on 8 units
        // later in the right lane.
        constexpr float Way = 8;
        moves.push_back({1, 2, Only({cleft - Body - 1, cleft - Body}), Ceil(Way)});
    }

    // Where one may turn to the target for what stands there. What is long stops nobody who comes from as high up.
    Places Beside(int lane, int target, float reach, float change) const {
        // Each thing in the target lane forbids the places beside it, unless the runner is on
        // something at least as high. Then he may turn from where both roofs have begun until the
        // change just fits before the first of them ends. What stands on top is an obstacle of its
        // own and still forbids its places.
        Places begins = all;
        for (const Obstacle& there : obstacles) {
            if (there.lane != target) continue;
            Places free = Without({there.start - Body - reach, there.end + Body});
            for (const Obstacle& own : obstacles)
                if (there.top && own.lane == lane && own.top >= there.top)
                    free |= Only({std::max(there.Roof(), own.Roof()), std::min(there.end, own.end) - change});
            begins &= free;
        }
        return begins;
    }

    // Must stay before all, which is made from it: members are initialized in the order of their
    // declaration.
    float length;
    Places all;
    std::vector<Obstacle> obstacles;
    const RunnerMoves& runner;
    float slack, pace, second;  // track units
    std::vector<Move> moves;
};

// Gives Most when no bit is set, as _Find_first then returns the size.
int First(const Places& places) {
    return static_cast<int>(places._Find_first());
}

}  // namespace

// Level 1 has the lowest speed. From 10 to 20 in five steps, level 5 has 18. A lane change lasts a
// set time and so gets longer with speed, while jump and slide are distances already.
RunnerMoves::RunnerMoves(const GeneralConfigsAsset& configuration, int level) {
    const BasicRunnerSettings& settings = *configuration.BasicRunnerSettings;
    speed = settings.MovementSpeed + (settings.MaxMovementSpeed - settings.MovementSpeed) * static_cast<float>(level - 1) /
                                         static_cast<float>(configuration.SpeedIncreaseSteps);
    laneChange = settings.LaneChangeDuration * speed;
    jump = settings.JumpDistance, slide = settings.SlideDistance, getDown = settings.SlideChangeDistance;
    jumpHeight = settings.JumpHeight, layer = configuration.LayerHeight;
}

// How far behind the take-off, and before the landing, the jump is as high as the obstacle. For
// three quarters of the jump's height and a jump of 12, the root is 0.5 and the result 3. The jump
// must reach that height.
std::optional<float> RunnerMoves::Over(const Obstacle& obstacle) const {
    if (!obstacle.height) return std::nullopt;
    return jump / 2 * (1 - std::sqrt(1 - *obstacle.height * layer / jumpHeight));  // a jump is a parabola
}

std::optional<float> RunnerMoves::Under(const Obstacle& obstacle) const {
    return obstacle.isGate ? std::optional(getDown) : std::nullopt;
}

// The runner may come in on any lane, so each needs a way on from place 0. A lane is a trap where
// it seems free but no way leads to the end. The step is that of the first place concerned; the
// limit keeps it within the drawing even when there is none.
std::optional<Trouble> FindTrouble(const Design& design, const RunnerMoves& moves, float pace) {
    const Search search(design, moves, pace, Slack);
    const std::array<Places, 3> good = search.Run();
    constexpr std::string_view names[] = {"left", "middle", "right"};
    auto stepOf = [&](const Places& places) {
        return std::min(First(places), search.End() - 1) / (InUnit * static_cast<int>(Step));
    };
    for (int lane = 0; lane < 3; lane++) {
        if (!good[lane][0]) return Trouble{stepOf(good[lane]), fmt::format("there is no way on from the {} lane", names[lane])};
        if (Places traps = search.SeemsFree(lane) & ~good[lane]; traps.any())
            return Trouble{stepOf(traps), fmt::format("the {} lane is a trap", names[lane])};
    }
    return std::nullopt;
}

// Tries the paces from slow to quick requirements and returns the first level that leaves no
// trouble.
BlockDifficultyLevel MeasureDifficulty(const Design& design, const RunnerMoves& moves) {
    constexpr std::pair<BlockDifficultyLevel, float> paces[] = {// seconds from answer to answer
                                                                {BlockDifficultyLevel::VeryEasy, 1.5f},
                                                                {BlockDifficultyLevel::Easy, 1.1f},
                                                                {BlockDifficultyLevel::Normal, 0.85f},
                                                                {BlockDifficultyLevel::Hard, 0.7f}};
    // Only the rows are filled, which is all that the search reads. Two rounds of the design and
    // its mirror image test the joints between them in both orders; 20 steps become 88 with the
    // free ones.
    Design again;
    for (const Design& turned : {design, design.Mirrored(), design, design.Mirrored()})
        again.rows.insert(again.rows.end(), turned.rows.begin(), turned.rows.end());
    // A move counts only if it is over before the end of the track, so the last obstacles need
    // room behind them.
    again.rows.insert(again.rows.end(), 8, "...");
    for (auto [difficulty, pace] : paces)
        if (!FindTrouble(again, moves, pace)) return difficulty;
    return BlockDifficultyLevel::VeryHard;
}

// Asks whether one who has followed the coins or taken what lies there can still get away, even
// with the quickest reactions. Returns the first step where he can't.
std::optional<int> FindLure(const Design& design, const RunnerMoves& moves) {
    const std::array<Places, 3> good = Search(design, moves, QuickPace, QuickSlack).Run();
    for (size_t step = 0; step < design.rows.size(); step++)
        for (int lane = 0; lane < 3; lane++) {
            const char sign = design.rows[step][lane];
            const float place = Step * static_cast<float>(step) + (sign == 'o' ? 4.5f : 3.0f);  // that of the second coin
            if (std::string_view("o?!+'*").find(sign) != std::string_view::npos && !good[lane][Floor(place)])
                return static_cast<int>(step);
        }
    return std::nullopt;
}

}  // namespace packer
