/*
 * Checks the drawings of a site one by one, and then the site as a whole. For each drawing the
 * checks run from its name and the form of its rows over the order of signs in a lane to the
 * search for a way through, and stop at the first mistake. This order matters, since the later
 * checks index into rows and lanes whose form the earlier ones have made sure of. Steps are turned
 * back into lines of the file through the design's list of lines.
 */
#include "tools/packer/track/DesignCheck.h"

#include <map>
#include <regex>

#include "engine/core/Text.h"
#include "game/config/enums/BlockId.h"
#include "tools/packer/track/BlockMaker.h"
#include "tools/packer/track/RunnerSearch.h"

namespace packer {

using namespace game;

namespace {

struct Mistake {
    int line;
    std::string what;
};

// What may not follow so in a lane. A sign that stands before what is wrong is part of the pattern: only its end counts.
struct Order {
    std::regex wrong;
    std::string_view rule;
};
// These are matched against a lane in small letters, from its beginning on. By the first rule
// "t.j" is wrong and "t..j" is right, by the second "v..j" is wrong and "v...j" is right. The
// walls "i" need two "a" before them: "aai" passes, "ai" at the beginning does not. A new sign for
// an obstacle has to be added to each of the sets that it concerns.
const Order Orders[] = {
    {std::regex("[tbgw](?![tbgw]).?[jsxrvpkduwth/]"), "behind what one runs on two steps are free: there one may come down"},
    {std::regex("[vpk].{0,2}[jsxrduwth/]"), "what comes along drives through what stands in the three steps behind it"},
    {std::regex("/(?!t)"), "a ramp leads up to something that one can run on"},
    {std::regex("(^|[^tbg])[bg]"), "what one runs on begins with a free step"},
    {std::regex("[jsxrvpkduwth/].?[ai~]"), "before walls two steps are free"},
    {std::regex("(^|[^ai])a?i|i.?[^ai]"), "walls begin and end with two free steps"},
    {std::regex("[ai~][^ai~]?[jsxrvpkduwth/]"), "behind walls two steps are free: there one comes down"},
};

// Reports the first rule that is broken, not the earliest step: the lengths of long things come
// before the orders.
std::optional<Mistake> FindInLane(const Design& design, int lane) {
    const std::string column = engine::ToLower(design.Column(lane));
    for (const Obstacle& obstacle : design.Obstacles())
        if (const auto first = static_cast<size_t>(obstacle.start / Step); obstacle.top && obstacle.lane == lane) {
            // The ramp does not count: "/ttt" has four steps, less one is three. Obstacle::Roof
            // relies on this rule to find where the ramp ends.
            const int steps = static_cast<int>((obstacle.end - obstacle.start) / Step) - (column[first] == '/' ? 1 : 0);
            if (steps % 3 != 0) return Mistake{design.lines[first], "what one runs on is three steps long, or six, or nine"};
        }
    for (const Order& order : Orders) {
        // The match holds iterators into the column, so that must outlive it. The line is that of
        // the last sign matched: for "t.j" from step 4 on, it is that of step 6.
        std::smatch found;
        if (std::regex_search(column, found, order.wrong))
            return Mistake{design.lines[found.position() + found.length() - 1], std::string(order.rule)};
    }
    return std::nullopt;
}

// Returns the first mistake only, as one often causes others.
std::optional<Mistake> FindMistake(const SiteSource& site, const Design& design, const GeneralConfigsAsset& configuration) {
    if (!engine::Parse<BlockId>(design.name))
        return Mistake{design.line, "it has no number yet: give it the next one in game/config/enums/BlockId.h"};
    // Must come before the checks that count rows or look into them.
    if (design.rows.empty()) return Mistake{design.line, "its drawing is missing"};
    for (size_t step = 0; step < design.rows.size(); step++) {
        // The size is tested before any sign is read by its lane.
        const std::string& row = design.rows[step];
        if (row.size() != 3 || row.find_first_not_of(KnownSigns()) != std::string::npos)
            return Mistake{design.lines[step], fmt::format("a row has three signs, of these: {}", KnownSigns())};
        if (row[0] == '<' || row[2] == '>') return Mistake{design.lines[step], "coins lead off the road"};
        // Any wall or "~" demands the whole pattern in its row, so "~" can only be in the middle
        // lane, the one that FindCleft reads.
        static const std::regex walls("[aAi]~[aAi]");
        if (row.find_first_of("aAi~") != std::string::npos && !std::regex_match(row, walls))
            return Mistake{design.lines[step], "walls stand on both sides of a cleft"};
        if (!design.triggers[step].empty() && !FindTrigger(site, design.triggers[step]))
            return Mistake{design.lines[step], fmt::format("there is no trigger \"{}\"", design.triggers[step])};
    }
    // The size is tested first, because the subtraction is unsigned and would wrap around for a
    // shorter drawing. With ten rows the trigger belongs to step 6.
    if (IsSlope(design) && (design.rows.size() < 4 || design.triggers[design.rows.size() - 4].empty()))
        return Mistake{design.line, "a slope takes the last four steps, and its trigger stands at the first of them"};
    if (design.IsDrawn() && design.rows.size() < 3)
        return Mistake{design.line, "too short: the track would end before the runner"};
    if (design.IsDrawn() && design.rows.size() > LongestDrawn)
        return Mistake{design.line, fmt::format("longer than {} steps", LongestDrawn)};
    if ((design.EndsRoad() || design.type == BlockType::TeleportTransition) && design.target == SiteId::None)
        return Mistake{design.line, "where does it lead to?"};
    // The end is one past the last step of the cleft, so a cleft in steps 2 to 4 has the end 5 and
    // needs at least eight rows.
    if (auto cleft = design.FindCleft(); cleft && (cleft->start < 2 || cleft->end + 3 > std::ssize(design.rows)))
        return Mistake{design.line, "before a cleft two steps are road, and behind it three"};
    for (int lane = 0; lane < 3; lane++)
        if (auto mistake = FindInLane(design, lane)) return mistake;
    // Starts at 1 and not at the slowest speed of the design. The search is the most work, so it
    // comes after all that can be seen from the signs alone.
    for (int level = 1; level <= design.fastest; level++) {  // a run may be slower than its track
        const RunnerMoves moves(configuration, level);
        if (auto trouble = FindTrouble(design, moves))
            return Mistake{design.lines[trouble->step], fmt::format("at speed {} {}", level, trouble->why)};
        if (auto step = FindLure(design, moves))
            return Mistake{design.lines[*step], fmt::format("what lies here leads into something at speed {}", level)};
    }
    return std::nullopt;
}

// What the site as a whole lacks.
std::vector<std::string> FindGaps(const std::vector<Design>& designs, int speedLevels) {
    // Each gap gets an entry of its own, unlike the mistakes of a drawing, where the first one
    // ends the check.
    std::vector<std::string> gaps;
    auto count = [&](auto fits) { return std::ranges::count_if(designs, fits); };
    auto ofType = [](BlockType type) { return [type](const Design& design) { return design.type == type; }; };

    // The count is tested before start is used: with fewer than two blocks it may point past the
    // end.
    auto start = std::ranges::find_if(designs, ofType(BlockType::StartingBlock));
    if (count(ofType(BlockType::StartingBlock)) < 2 || !start->Obstacles().empty())
        gaps.push_back("it needs two starting blocks, the first without obstacles");
    if (count(ofType(BlockType::FreeRunCheckpoint)) != 1) gaps.push_back("it needs one checkpoint");
    if (!count(ofType(BlockType::Stunt))) gaps.push_back("it needs a stunt");
    // Only blocks that are drawn by chance count here, so a tutorial or a stunt does not fill a
    // speed.
    for (int level = 1; level <= speedLevels; level++)
        if (!count([&](const Design& design) { return design.IsDrawn() && design.slowest <= level && design.fastest >= level; }))
            gaps.push_back(fmt::format("nothing fits speed {}", level));
    // Each block falls into just one of the two groups, and each group has its own limit.
    if (count(&Design::IsTransition) > 127 || count([](const Design& design) { return !design.IsTransition(); }) > 255)
        gaps.push_back("it has more than 127 ways out, or 255 other blocks");
    return gaps;
}

}  // namespace

// Mistakes come in the order of the drawings, and behind them the gaps, which have a file but no
// line.
std::vector<std::string> FindMistakes(const SiteSource& site, const std::vector<Design>& designs,
                                      const GeneralConfigsAsset& configuration, const std::string& file) {
    std::vector<std::string> mistakes;
    // The keys only view the names, so the designs must stay unchanged while this map is in use.
    std::map<std::string_view, int> lines;
    for (const Design& design : designs) {
        // A name that was there already keeps its first line, and its second drawing is not
        // checked any further.
        if (auto [first, isNew] = lines.emplace(design.name, design.line); !isNew)
            mistakes.push_back(fmt::format("{}:{}: {} is in line {} already", file, design.line, design.name, first->second));
        else if (auto mistake = FindMistake(site, design, configuration))
            mistakes.push_back(fmt::format("{}:{}: {}: {}", file, mistake->line, design.name, mistake->what));
    }
    for (const std::string& gap : FindGaps(designs, configuration.SpeedIncreaseSteps))
        mistakes.push_back(fmt::format("{}: {}", file, gap));
    return mistakes;
}

}  // namespace packer
