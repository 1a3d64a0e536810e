/*
 * Turns a design, drawn as rows of signs with three lanes and one row for each step, into the
 * block template that the game builds from. MakeBlock fills in the block's data and flags, has the
 * scenery strewn, and then lets a Maker translate the signs twice: into pieces of the lanes'
 * ground and into objects that stand on them. Single signs are looked up in the tables below,
 * while wide obstacles, vehicles' tops, coins and clefts come from runs of signs. A sign without a
 * rule is passed over silently, so designs have to be checked before.
 */
#include "tools/packer/track/BlockMaker.h"

#include <stdexcept>

#include "engine/core/Text.h"
#include "game/config/enums/BlockId.h"
#include "tools/packer/track/RunnerSearch.h"
#include "tools/packer/track/Scenery.h"

namespace packer {

using namespace game;

namespace {

using LaneObject = BlockTemplate::LaneObject;

// What stands alone in a lane.
struct Thing {
    // In lower case, since AddLaneObjects lowers a row before its signs are looked up.
    char sign;
    LaneObjectType type;
    // Becomes the ObjectAssetIndex, so it counts among the site's objects of this type.
    int variant = 0;  // which of its templates
    HeightLayer layer = HeightLayer::Bottom;
    TrackDirection direction = TrackDirection::None;
    float speed = 0, stops = 0;  // as in the design
};
constexpr Thing Things[] = {
    {'x', LaneObjectType::Obstacle_H2},
    {'v', LaneObjectType::Obstacle_H2, 1, HeightLayer::Bottom, TrackDirection::Towards, 5, -1},
    {'r', LaneObjectType::Obstacle_H2, 0, HeightLayer::Bottom, TrackDirection::Right, 2,
     30},  // stands a second before one meets it
    {'l', LaneObjectType::Obstacle_H2, 0, HeightLayer::Bottom, TrackDirection::Left, 3, -1},
    {'p', LaneObjectType::Obstacle_H1, 0, HeightLayer::Bottom, TrackDirection::Towards, 5, -1},
    {'k', LaneObjectType::Obstacle_H2g, 0, HeightLayer::Bottom, TrackDirection::Towards, 5, -1},
    {'d', LaneObjectType::Obstacle_H2g, 0, HeightLayer::Bottom, TrackDirection::Down, 1.5f},
    {'u', LaneObjectType::Obstacle_H1, 0, HeightLayer::Bottom, TrackDirection::Up, 0.7f},  // half of it can be seen in time
    {'b', LaneObjectType::Obstacle_H1, 0, HeightLayer::Top},
    {'g', LaneObjectType::Obstacle_H2g, 0, HeightLayer::Top},
    {'i', LaneObjectType::Obstacle_Wallrun},
    {'?', LaneObjectType::Collectable_PowerUp},
    {'!', LaneObjectType::Collectable_PowerUp, 1},
    {'+', LaneObjectType::Collectable_PowerUp, 2},
    {'\'', LaneObjectType::Collectable_PowerUp, 3, HeightLayer::H4},
    {'*', LaneObjectType::Collectable_PowerUp, 4},
};
constexpr std::pair<char, std::string_view> TriggerSigns[] = {
    {'(', "Junction_Left"}, {')', "Junction_Right"}, {'@', "Gateway"}, {']', "SecondRight"}};
// Both in lower case, as HasSign lowers the design's signs. Each sign that has a direction in
// Things must be in `Moving` too, or its block isn't flagged as one with moving objects.
constexpr std::string_view Moving = "vrlpkdu", MovingSideways = "rl";

// j or s side by side are one wide obstacle.
constexpr LaneObjectType Low[] = {LaneObjectType::Obstacle_H1, LaneObjectType::Obstacle_H1W2, LaneObjectType::Obstacle_H1W3};
// Like `Low` indexed by the width less one, so the order is one, two, three lanes.
constexpr LaneObjectType Gates[] = {LaneObjectType::Obstacle_H2g, LaneObjectType::Obstacle_H2W2g, LaneObjectType::Obstacle_H2W3g};

// Designs count lanes 0, 1, 2 from the left; the game's Lane has -1, 0, 1 for them.
Lane LaneOf(int lane) {
    return static_cast<Lane>(lane - 1);
}

LaneObject At(LaneObjectType type, int lane, float z) {
    LaneObject object;
    object.ObjectType = type;
    object.Lane = LaneOf(lane);
    object.Position.z = z;
    return object;
}

bool HasSign(const Design& design, std::string_view signs) {
    return engine::ToLower(design.Signs()).find_first_of(signs) != std::string::npos;
}

class Maker {
public:
    Maker(const SiteSource& site, const Design& design, BlockId id) : site(site), design(design), number(static_cast<int>(id)) {}

    void AddLaneObjects(std::vector<LaneObject>& objects) {
        for (size_t step = 0; step < design.rows.size(); step++) {
            const std::string row = engine::ToLower(design.rows[step]);
            // Objects stand in the middle of their step: the first row's at half a Step, the
            // second's at one and a half.
            const float middle = Step * (static_cast<float>(step) + 0.5f);
            AddWide(objects, row, middle);
            for (int lane = 0; lane < 3; lane++) AddThing(objects, row[lane], lane, middle);
            const std::string& trigger = design.triggers[step];
            if (trigger.empty()) continue;
            if (IsSlope(design)) {  // each lane has its own, for he stays in his
                // At the beginning of the step, half a Step before its middle.
                for (int lane = 0; lane < 3; lane++) objects.push_back(Trigger(trigger, lane, middle - Step / 2));
            } else {
                // Elsewhere a single trigger in the middle lane spans all three.
                objects.push_back(Trigger(trigger, 1, middle));
                objects.back().Width = 3;
            }
        }
        for (const Obstacle& obstacle : design.Obstacles()) {
            if (!obstacle.top) continue;
            // Roof() is where the flat top begins. When that is behind the obstacle's start, a
            // ramp leads up to it.
            if (obstacle.Roof() > obstacle.start)
                objects.push_back(At(LaneObjectType::Obstacle_RA, obstacle.lane, obstacle.Roof()));
            const bool isHigh = obstacle.top == 2;
            // High pieces follow each other every 9, low ones every 18. With a roof from 10 to 40,
            // low ones stand at 10 and 28, high ones at 10, 19, 28 and 37.
            for (float z = obstacle.Roof(); z < obstacle.end; z += isHigh ? 9 : 18)
                objects.push_back(At(isHigh ? LaneObjectType::Obstacle_LH2 : LaneObjectType::Obstacle_LH1, obstacle.lane, z));
        }
        for (const CoinRow& row : design.Coins()) objects.push_back(Coins(row));
        if (auto cleft = design.FindCleft())
            for (auto [trigger, step] : {std::pair{"GameModeChanger", cleft->start}, {"GameModeEnd", cleft->end}}) {
                objects.push_back(Trigger(trigger, 1, Step * static_cast<float>(step)));
                objects.back().Width = 3;
            }
    }

    // None when all lanes are plain.
    std::vector<BlockTemplate::LanePiece> LanePieces() const {
        // Each step starts out plain and is then overwritten in turn: first by signs, then by
        // marks, and last by slope, cleft and crossing, which clear whole steps and so must come
        // after the others.
        std::vector<Parts> steps(design.rows.size(), Plain);
        for (int lane = 0; lane < 3; lane++) {
            const std::string column = engine::ToLower(design.Column(lane));
            for (size_t step = 0; step < column.size(); step++)
                if (std::optional<LaneIndex> part = PartAt(column, step)) steps[step][lane] = static_cast<int>(*part);
        }
        AddMarks(steps);
        auto clearFrom = [&steps](size_t first) {
            for (size_t step = first; step < steps.size(); step++) steps[step] = Nothing;
        };
        if (IsSlope(design)) {  // one piece for all lanes
            // The slope takes the last SlopeSteps rows, so the design must have at least that
            // many: `begin` is unsigned.
            const size_t begin = steps.size() - SlopeSteps;
            clearFrom(begin);
            // The middle lane of the first cleared step carries the piece; the other lanes and
            // steps stay empty.
            steps[begin][1] =
                static_cast<int>(design.type == BlockType::HighLaneEntrance ? LaneIndex::SlopeUp : LaneIndex::SlopeDown);
        }
        if (auto cleft = design.FindCleft()) std::fill(steps.begin() + cleft->start, steps.begin() + cleft->end, Nothing);
        if (design.type == BlockType::Junction_LeftAndRight) clearFrom(3);  // a street crosses there

        std::vector<BlockTemplate::LanePiece> pieces;
        // As soon as one step differs, each step gets its piece, the plain ones too, so that a
        // piece's index is its step.
        if (std::ranges::count(steps, Plain) == std::ssize(steps)) return pieces;
        for (const Parts& parts : steps)
            pieces.push_back({.LaneParts = {{.AssetIndex = parts[0]}, {.AssetIndex = parts[1]}, {.AssetIndex = parts[2]}}});
        return pieces;
    }

private:
    using Parts = std::array<int, 3>;  // by lane
    // In a plain step lane 0 has part 0, lane 1 part 1 and lane 2 part 2; -1 leaves a lane without
    // a part.
    static constexpr Parts Plain{0, 1, 2}, Nothing{-1, -1, -1};
    static constexpr size_t MarkGap = 7;  // steps

    // None where the lane is plain.
    static std::optional<LaneIndex> PartAt(std::string_view column, size_t step) {
        const char sign = column[step];
        const bool isFirst = step == 0 || column[step - 1] != sign;
        const bool isLast = step + 1 == column.size() || column[step + 1] != sign;
        if (sign == '=' || sign == '#') return LaneIndex::Planks;
        // A hole is put together along its lane: "h" is a ShortHole, "hh" HoleStart and HoleEnd,
        // and "hhhh" has two Hole parts between those.
        if (sign == 'h' && isFirst) return isLast ? LaneIndex::ShortHole : LaneIndex::HoleStart;
        if (sign == 'h') return isLast ? LaneIndex::HoleEnd : LaneIndex::Hole;
        if (sign == '^' && isFirst) return LaneIndex::Launch;  // it lies on the next ones too
        return std::nullopt;
    }

    void AddMarks(std::vector<Parts>& steps) const {
        if (site.mark.empty()) return;
        // The block's number shifts the first mark to step 1 to 4. As MarkGap is odd, the marks
        // change sides: number 5 puts them at step 2 on the left, 9 on the right, 16 on the left.
        for (size_t step = 1 + number % 4; step < steps.size(); step += MarkGap) {
            const int lane = (number + step) % 2 ? 0 : 2;  // their stones are laid alike
            // Only an empty place gets a mark, so no other sign loses its part.
            if (design.rows[step][lane] == '.') steps[step][lane] = static_cast<int>(LaneIndex::Mark);
        }
    }

    void AddWide(std::vector<LaneObject>& objects, const std::string& row, float z) const {
        for (int lane = 0; lane < 3; lane++) {
            const char sign = row[lane];
            if (sign != 'j' && sign != 's') continue;
            int width = 1;
            while (lane + width < 3 && row[lane + width] == sign) width++;
            // Two lanes wide, it is placed by the outer lane of its pair: starting in lane 0 it
            // stays in 0, starting in lane 1 it goes to 2. Three lanes wide, it stands in the
            // middle one.
            LaneObject object = At((sign == 'j' ? Low : Gates)[width - 1], width == 1 ? lane : width == 2 ? 2 * lane : 1, z);
            object.Width = static_cast<uint8_t>(width);
            // Crates or barriers, but not both in a block.
            if (width == 1 && sign == 'j') object.ObjectAssetIndex = number % CountKinds(LaneObjectType::Obstacle_H1);
            objects.push_back(object);
            // Skips the lanes it covers, or the rest of the run would become further obstacles;
            // the loop itself adds the last one.
            lane += width - 1;
        }
    }

    int CountKinds(LaneObjectType type) const {
        // At least 1, even when the site has none of this type, because the caller divides by it.
        return std::max(static_cast<int>(std::ranges::count(site.obstacles, type, &SiteSource::Obstacle::type)), 1);
    }

    void AddThing(std::vector<LaneObject>& objects, char sign, int lane, float z) const {
        // A trigger's sign has no entry in Things, so the search below ends without a second
        // object.
        for (auto [triggerSign, name] : TriggerSigns)
            if (sign == triggerSign) objects.push_back(Trigger(name, lane, z));
        auto thing = std::ranges::find(Things, sign, &Thing::sign);
        // Empty places and signs that are handled elsewhere, such as "j", "s" and "h", end here.
        if (thing == std::end(Things)) return;
        LaneObject object = At(thing->type, lane, z);
        object.ObjectAssetIndex = thing->variant;
        object.Layer = thing->layer;
        object.MovementDirection = thing->direction;
        object.MovementSpeed = thing->speed;
        object.StoppingDistance = thing->stops;
        if (sign == 'r' && lane == 2) object.MovementDirection = TrackDirection::Left;  // from the kerb
        if (sign == 'l') {  // to the kerb and beyond: its lane is free a second before one meets it
            object.CustomPosition = object.CannotCollide = true;
            // Lanes 0 and 1 keep the table's direction, left, with x at -7.2; lane 2 is their
            // mirror image, right with 7.2.
            object.Position.x = lane == 2 ? 7.2f : -7.2f;
            if (lane == 2) object.MovementDirection = TrackDirection::Right;
        }
        if (sign == 'i') {  // it is made for the right wall
            object.CustomPosition = true;
            // The outer lanes' middles are at -2 and 2. On the left it is turned by half a circle,
            // so that the same model fits that wall.
            object.Position.x = lane == 2 ? 2 : -2;
            object.Rotation.y = lane == 2 ? 0 : 180;
        }
        objects.push_back(object);
    }

    LaneObject Trigger(std::string_view name, int lane, float z) const {
        // A site without the trigger can't have this block: the exception ends MakeBlock instead
        // of leaving the trigger out.
        std::optional<int> index = FindTrigger(site, name);
        if (!index) throw std::runtime_error(fmt::format("there is no trigger \"{}\"", name));
        LaneObject object = At(LaneObjectType::Obstacle_Trigger, lane, z);
        object.ObjectAssetIndex = *index;
        return object;
    }

    static LaneObject Coins(const CoinRow& row) {
        const bool isCurved = row.curve != LaneObjectGroupCurve::None;
        // A straight row begins with half a gap.
        LaneObject coins = At(LaneObjectType::None, row.lane, CoinGap * (static_cast<float>(row.place) + (isCurved ? 0.5f : 0)));
        // One object stands for the whole row: the group has `count` coins as children, CoinGap
        // apart.
        coins.GroupType = LaneObjectGroupType::Group;
        coins.Layer = row.layer;
        coins.DisableShadow = row.isOnWall;
        coins.GroupCurve = row.curve;
        coins.ChildObjectType = LaneObjectType::Collectable_Coin;
        coins.ChildObjectCount = row.count;
        coins.ChildrenZBounds = CoinGap;
        return coins;
    }

    // Only references: site and design have to outlive the Maker.
    const SiteSource& site;
    const Design& design;
    // The BlockId as a number. It varies barriers and marks from block to block, yet gives the
    // same block the same look in each build.
    int number;
};

}  // namespace

// Kept by hand, apart from the tables above: a sign that is added to Things or TriggerSigns has to
// be added here as well.
std::string_view KnownSigns() {
    return ".oJjSsTtWw/XxHhVvRrLlPpKkDdUuBbGgn<>=#^()@]?!+'*aAi~";
}

// The index counts triggers only, as ObjectAssetIndex does within a type: in a list of trigger A,
// a barrier and trigger B, B has 1, not 2.
std::optional<int> FindTrigger(const SiteSource& site, std::string_view name) {
    int index = 0;
    for (const SiteSource::Obstacle& obstacle : site.obstacles) {
        if (obstacle.type != LaneObjectType::Obstacle_Trigger) continue;
        if (obstacle.name == name) return index;
        index++;
    }
    return std::nullopt;
}

bool IsSlope(const Design& design) {
    return design.type == BlockType::HighLaneEntrance || design.type == BlockType::LowLaneEntrance;
}

BlockTemplate MakeBlock(const SiteSource& site, const Design& design, const GeneralConfigsAsset& configuration) {
    BlockTemplate block;
    block.UsedInGame = !design.isTutorial;  // that is only called by its name
    block.Site = site.site;
    // The design's name must be that of a BlockId.
    block.BlockIdentifier = *engine::Parse<BlockId>(design.name);
    block.BlockType = design.type;
    block.TargetSite = design.target;
    if (design.type == BlockType::StartingBlock) block.TargetSite = site.site;               // there the fog changes to it
    if (design.type == BlockType::Junction_LeftAndRight) block.TargetSite2 = design.target;  // with another one it never comes
    // Measured with the runner's moves at the design's fastest speed; a design that isn't drawn
    // keeps the template's own value.
    if (design.IsDrawn()) block.BlockDifficulty = MeasureDifficulty(design, RunnerMoves(configuration, design.fastest));
    block.MinSpeed = static_cast<uint8_t>(design.slowest);
    // A design that reaches the last speed step gets 0 instead of a limit: with 10 steps, a
    // fastest of 7 stays 7, and 10 becomes 0.
    block.MaxSpeed = static_cast<uint8_t>(design.fastest < configuration.SpeedIncreaseSteps ? design.fastest : 0);
    block.EndOfRoad = design.EndsRoad();
    block.objectFlags.Set(BlockObjectFlag::ContainsMoving, HasSign(design, Moving));
    block.objectFlags.Set(BlockObjectFlag::ContainsSidewaysMoving, HasSign(design, MovingSideways));
    // It asks for left and right, or has things that are made for one side.
    block.objectFlags.Set(BlockObjectFlag::DisableMirroring, design.isTutorial || design.FindCleft());
    block.BlockLength = static_cast<int>(design.rows.size());
    // The block has no lane pieces or lane objects yet at this point, so the scenery has to go by
    // the design.
    StrewScenery(site, design, block);
    Maker maker(site, design, block.BlockIdentifier);
    block.LanePieces = maker.LanePieces();
    maker.AddLaneObjects(block.LaneObjects);
    // Each hole gets a box as long as itself. One in lane 2 from 10 to 16 has its center at x 2
    // and z 13 and is 6 long; in height it reaches from -1 to 0.4, and its width of 1.8 leaves 0.1
    // free on both sides of the lane.
    for (const Obstacle& obstacle : design.Obstacles())
        if (obstacle.sign == 'h')
            block.LevelTriggers.push_back(
                {.center = {2 * static_cast<float>(obstacle.lane) - 2, -0.3f, (obstacle.start + obstacle.end) / 2},
                 .size = {1.8f, 1.4f, obstacle.end - obstacle.start}});
    return block;
}

}  // namespace packer
