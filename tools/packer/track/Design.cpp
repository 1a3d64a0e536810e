/*
 * Reads the text of a track file into designs, and turns the signs of a design into obstacles,
 * rows of coins and clefts. ReadDesigns goes through the text line by line and turns each drawing
 * around, so that row 0 is the first step that the runner meets. The methods that look at single
 * lanes rely on this order: they read a lane as one string, in which the index of a sign is its
 * step. Obstacles lowers the case of that string first, while Coins tells capitals from small
 * letters.
 */
#include "tools/packer/track/Design.h"

#include <regex>
#include <sstream>
#include <stdexcept>

#include "engine/core/Text.h"

namespace packer {

using namespace game;

namespace {

// Both places count from the beginning of a step: the start from that of the first sign, the end
// from that of the last one in a run. So "hh" at steps 3 and 4 reaches from 3 * Step + 1.2 to 4 *
// Step + 4.8.
struct Size {
    std::string_view signs;
    float start, end;             // in its step
    std::optional<float> height;  // layers
    bool isGate = false;
};
// The signs are small letters, since lanes are lowered before they are looked up. "b" and "g" are
// also in High: they carry the runner and stand in the way up there, so they yield an obstacle of
// their own besides the long one.
constexpr Size Sizes[] = {
    {"jpbu", 2.3f, 3.7f, 1.0f},       {"skdg", 2.8f, 3.2f, std::nullopt, true},
    {"xr", 2.2f, 3.8f, std::nullopt}, {"v", 1.1f, 4.9f, std::nullopt},
    {"h", 1.2f, 4.8f, 0.3f},  // less than the ditch that one sees: who jumps late is forgiven
    {"i", 2.7f, 3.3f, 1.0f},          {"~", 0, Step, std::nullopt},
};

constexpr std::string_view High = "tbg";  // two layers up one can run on these, on a "w" one layer up

bool IsOneOf(char sign, std::string_view signs) {
    return signs.find(sign) != std::string_view::npos;
}

// Layers above the road; every other sign counts as the road itself, a ramp too.
int TopOf(char sign) {
    return sign == 'w' ? 1 : IsOneOf(sign, High) ? 2 : 0;
}

}  // namespace

// Without its ramp a long thing takes a multiple of three steps, so the remainder is the ramp.
// With a ramp and three steps, 4 * Step leaves one Step; three steps alone leave 0, and the roof
// begins at the start.
float Obstacle::Roof() const {
    return start + std::fmod(end - start, 3 * Step);
}

// Needs rows of at least three signs, which is not checked here.
std::string Design::Column(int lane) const {
    std::string column;
    for (const std::string& row : rows) column += row[lane];
    return column;
}

std::string Design::Signs() const {
    std::string signs;
    for (const std::string& row : rows) signs += row;
    return signs;
}

// Reversing a row moves its signs to the other side but does not turn them, so those that point
// sideways are swapped as well: "<.." becomes "..>". Triggers and lines stay as they are, as the
// steps keep their order.
Design Design::Mirrored() const {
    constexpr std::string_view from = "<>()", to = "><)(";
    Design mirrored = *this;
    for (std::string& row : mirrored.rows) {
        std::ranges::reverse(row);
        for (char& sign : row)
            if (size_t found = from.find(sign); found != std::string_view::npos) sign = to[found];
    }
    return mirrored;
}

// Goes through each lane twice, so the result is sorted by lane but not by place: the long things
// of a lane come before what stands in single steps.
std::vector<Obstacle> Design::Obstacles() const {
    std::vector<Obstacle> found;
    for (int lane = 0; lane < 3; lane++) {
        const std::string column = engine::ToLower(Column(lane));
        const size_t length = column.size();
        auto runEnd = [&](size_t from, std::string_view signs) {
            return std::min(column.find_first_not_of(signs, from), length);
        };

        // ---- what one can run on
        for (size_t i = 0; i < length;) {
            // Only a "/" right before a "t" is a ramp; it becomes part of the long thing behind
            // it.
            const bool isRamp = column[i] == '/' && i + 1 < length && column[i + 1] == 't';
            if (!isRamp && column[i] != 't' && column[i] != 'w') {
                i++;
                continue;
            }
            const bool isLow = column[i] == 'w';
            // The search begins behind the ramp, because "/" is not in High and would end the run
            // at once.
            const size_t end = runEnd(i + (isRamp ? 1 : 0), isLow ? "w" : High);
            const int top = isLow ? 1 : 2, below = i > 0 ? TopOf(column[i - 1]) : 0;
            Obstacle long_{isLow ? 'w' : 't', lane, Step * static_cast<float>(i), Step * static_cast<float>(end)};
            // From the road up to "w", or from "w" up to "t", is one layer. In "wwwttt" the "t"
            // starts with below 1 and top 2 and can be jumped onto; behind a free step it can't.
            if (top - below == 1) long_.height = 1.0f;  // two layers are too high for a jump
            long_.top = top;
            long_.hasWayUp = isRamp || below > top;
            found.push_back(long_);
            i = end;
        }
        // ---- what stands in its step
        for (size_t i = 0; i < length; i++) {
            for (const Size& size : Sizes) {
                if (!IsOneOf(column[i], size.signs)) continue;
                // Neighbouring "h" or "~" merge into one obstacle, as there is no ground between
                // them to land on. Other signs yield one obstacle for each step.
                const size_t last = IsOneOf(column[i], "h~") ? runEnd(i, column.substr(i, 1)) - 1 : i;
                found.push_back({column[i], lane, Step * static_cast<float>(i) + size.start,
                                 Step * static_cast<float>(last) + size.end, size.height, size.isGate});
                i = last;
                break;
            }
        }
    }
    return found;
}

// Works in places of half a step, two for each sign. Curves are found first and take their places
// out of the straight coins; what remains is then cut into rows.
std::vector<CoinRow> Design::Coins() const {
    std::vector<CoinRow> found;
    for (int lane = 0; lane < 3; lane++) {
        const std::string column = Column(lane);
        std::string straight;  // a sign for each coin of a row: its layer
        for (char sign : column)
            straight += sign == 'T' || sign == 'G'   ? "TT"
                        : sign == 'W' || sign == 'A' ? "WW"
                        : IsOneOf(sign, "oSKD#")     ? "oo"
                                                     : "..";

        for (size_t i = 0; i < column.size(); i++) {
            const char sign = column[i];
            const int place = 2 * static_cast<int>(i);
            // Coins lead up where "W" begins or "T" rises from a low thing. They take the three
            // places before the step, for step 3 places 3 to 5, on the layer from which one jumps.
            const bool isBehindLow = i > 0 && engine::ToLower(column.substr(i - 1, 1)) == "w";
            // A jump has four coins: one before the step, two in it and one behind. For step 3
            // place is 6, and they lie at 5 to 8. At step 0 the row begins at -1, before the
            // block.
            CoinRow row{lane, place - 1, 4, LaneObjectGroupCurve::FullJump};
            if (sign == 'B')
                row.layer = HeightLayer::Top;
            else if ((sign == 'W' && !isBehindLow) || (sign == 'T' && isBehindLow))  // up onto it
                row = {lane, place - 3, 3, row.curve, sign == 'T' ? HeightLayer::Middle : HeightLayer::Bottom};
            else if (sign == '<' || sign == '>') {
                found.push_back(
                    {lane, place, 2, sign == '<' ? LaneObjectGroupCurve::LeftOneLane : LaneObjectGroupCurve::RightOneLane});
                continue;
            } else if (!IsOneOf(sign, "JHPUn"))
                continue;
            // No place may get a coin twice. In "oJo" the straight coins are "oo..oo"; the jump
            // covers places 1 to 4, which leaves one coin at 0 and one at 5.
            for (int coin = std::max(row.place, 0); coin < row.place + row.count && coin < static_cast<int>(straight.size());
                 coin++)
                straight[coin] = '.';
            found.push_back(row);
        }
        // A row ends where the layer changes or a gap comes. Its first sign decides for the whole
        // row whether it is on a wall.
        for (size_t i = 0; i < straight.size();) {
            const size_t end = std::min(straight.find_first_not_of(straight[i], i), straight.size());
            const HeightLayer layer = straight[i] == 'T'   ? HeightLayer::Top
                                      : straight[i] == 'W' ? HeightLayer::Middle
                                                           : HeightLayer::Bottom;
            if (straight[i] != '.')
                found.push_back({lane, static_cast<int>(i), static_cast<int>(end - i), LaneObjectGroupCurve::None, layer,
                                 column[i / 2] == 'A'});
            i = end;
        }
    }
    return found;
}

// Looks at the middle lane alone. The end is one past the last "~", and whatever lies between the
// first and the last belongs to the cleft.
std::optional<Cleft> Design::FindCleft() const {
    const std::string column = Column(1);
    const size_t start = column.find('~');
    if (start == std::string::npos) return std::nullopt;
    return Cleft{static_cast<int>(start), static_cast<int>(column.find_last_of('~')) + 1};
}

bool Design::EndsRoad() const {
    return type == BlockType::SiteEntrance || type == BlockType::Junction_LeftAndRight || type == BlockType::HighLaneEntrance ||
           type == BlockType::LowLaneEntrance || std::ranges::find(rows, "@@@") != rows.end();
}

bool Design::IsDrawn() const {
    return !isTutorial && (type == BlockType::Default || type == BlockType::Corridor || type == BlockType::Plug);
}

// What is left over: a new type of block counts as a transition until IsDrawn or this line names
// it.
bool Design::IsTransition() const {
    return !isTutorial && !IsDrawn() && type != BlockType::StartingBlock;
}

// A heading holds for all names below it until the next one, and a row belongs to the last name
// above it. The length of rows and their signs are not checked here.
std::vector<Design> ReadDesigns(const std::string& text, const std::string& file) {
    // A name may be followed by its speeds and its target, in this order, as in "AB_1 2-4 to
    // Somewhere: idea". Speeds are single digits; without them the defaults of Design remain.
    static const std::regex heading(R"(## (\w+))"), start(R"(([A-Z]+_\w+)(?: (\d)-(\d))?(?: to (\w+))?: (.+))"),
        drawn(R"( {4}(\S+)(?: +(\w+))?)");
    std::vector<Design> designs;
    std::optional<BlockType> type;
    bool isTutorial = false;
    std::istringstream lines(text);
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        number++;
        auto fail = [&](const std::string& what) { throw std::runtime_error(fmt::format("{}:{}: {}", file, number, what)); };
        std::smatch found;
        if (engine::Trim(line).empty() || line.starts_with("//")) continue;
        if (std::regex_match(line, found, heading)) {
            isTutorial = found[1] == "Tutorial";
            // Tutorial is no type of its own: its blocks are Default ones, which isTutorial keeps
            // from being drawn by chance.
            type = isTutorial ? BlockType::Default : engine::Parse<BlockType>(found[1].str());
            if (!type) fail(fmt::format("there is no type of block \"{}\"", found[1].str()));
        } else if (std::regex_match(line, found, start)) {
            if (!type) fail("its type is missing: a line such as \"## Default\" above it");
            Design& design = designs.emplace_back(
                Design{.name = found[1], .idea = found[5], .type = *type, .isTutorial = isTutorial, .line = number});
            if (found[2].matched) design.slowest = std::stoi(found[2]), design.fastest = std::stoi(found[3]);
            if (found[4].matched) {
                std::optional<SiteId> target = engine::Parse<SiteId>(found[4].str());
                if (!target) fail(fmt::format("there is no site \"{}\"", found[4].str()));
                design.target = *target;
            }
        } else if (std::regex_match(line, found, drawn)) {
            if (designs.empty()) fail("a drawing needs a name above it");
            Design& design = designs.back();
            // The last row is where the runner comes in.
            design.rows.insert(design.rows.begin(), found[1]);
            design.triggers.insert(design.triggers.begin(), found[2]);
            design.lines.insert(design.lines.begin(), number);
        } else
            fail("this is no heading, no name with its idea, and no row of a drawing");
    }
    return designs;
}

}  // namespace packer
