/*
 * Fills in one block's ground index for each step and appends its props. A block that turns off
 * gets fixed pieces from the site's lists. Any other first settles its cleft or a sight, which may
 * leave a stretch bare, then collects the wished pieces row by row, and only then places those
 * that find room. Chance is seeded by the design's name, so the order and number of its draws
 * decide the look: one more draw changes all that follow. The props' sizes must be measured
 * beforehand.
 */
#include "tools/packer/track/Scenery.h"

#include <stdexcept>

namespace packer {

using namespace game;
using engine::Vector3;

namespace {

// The same numbers for the same name, on each machine.
class Chance {
public:
    explicit Chance(std::string_view name) {
        for (char letter : name) state = (state ^ static_cast<uint8_t>(letter)) * 0x100000001B3ULL;
    }
    float Float(float from, float to) { return from + (to - from) * static_cast<float>(Next() % 65536) / 65535; }
    // Needs to >= from: with to = from - 1 the divisor would be zero. Int(2, 4) takes the
    // remainder by 3 and gives 2, 3 or 4.
    int Int(int from, int to) { return from + static_cast<int>(Next() % static_cast<uint64_t>(to - from + 1)); }  // both included
    template <class List>
    const auto& Choose(const List& list) {
        // The list must have an entry, as its size is the divisor. The result refers into the list
        // itself, which ChoosePiece relies on.
        return list[Next() % list.size()];
    }

private:
    uint64_t Next() {
        state += 0x9E3779B97F4A7C15ULL;
        uint64_t mixed = (state ^ state >> 30) * 0xBF58476D1CE4E5B9ULL;
        mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EBULL;
        return mixed ^ mixed >> 31;
    }
    uint64_t state = 0xCBF29CE484222325ULL;
};

// Along the road, in track units. An end of 0 means that there is no such stretch, as IsFree reads
// it.
struct Stretch {
    float start, end;
};

class Strewer {
public:
    Strewer(const SiteSource& site, const Design& design, BlockTemplate& block)
        : site(site), design(design), block(block), chance(design.name) {}

    void Run() {
        block.TerrainAssetIndexes.assign(design.rows.size(), 0);
        const std::string signs = design.Signs();
        const bool turnsLeft = signs.find('(') != std::string::npos, turnsRight = signs.find(')') != std::string::npos;
        if (turnsLeft || turnsRight) return TurnOff(turnsLeft, turnsRight);
        const std::optional<Cleft> cleft = design.FindCleft();
        const Stretch bare = cleft ? Open(*cleft) : ChooseSight();
        // Collecting comes before placing, so all draws are done by then and the search for room
        // can't shift them.
        for (const SiteSource::Row& row : site.scenery) Strew(row, bare);
        // What spans the road stands first: it needs room on both sides.
        std::ranges::stable_partition(pieces, [](const Piece& piece) { return piece.x == 0; });
        // Within each group the pieces keep the order of the rows, so earlier rows get room first.
        // A piece without room is left out.
        for (const Piece& piece : pieces)
            if (std::optional<float> z = FindRoom(piece, bare)) Place(piece.mesh, piece.x, *z);
    }

private:
    struct Piece {
        std::string mesh;
        float x, z, half, reach;  // that it may give way
    };
    struct Room {
        Vector3 min, max;
        bool Touches(const Room& other) const {
            return glm::all(glm::lessThan(min, other.max)) && glm::all(glm::greaterThan(max, other.min));
        }
    };

    // Blocks begin and end alike: what is special lies between.
    Stretch ChooseSight() {
        if (site.sights.empty()) return {0, 0};
        const SiteSource::Sight& sight = chance.Choose(site.sights);
        const int steps = static_cast<int>(design.rows.size()), length = static_cast<int>(sight.grounds.size());
        // Two plain steps stay at each end. With 16 steps and a sight of 3, first lies between 2
        // and 11. With 6 steps the upper bound would be 1; max lifts it to 2, so that Int has a
        // valid range, and the next line gives up, as 2 + 3 + 2 is more than 6.
        const int first = chance.Int(2, std::max(steps - length - 2, 2));
        if (first + length + 2 > steps) return {0, 0};
        for (int i = 0; i < length; i++) block.TerrainAssetIndexes[first + i] = GroundIndex(sight.grounds[i]);
        return sight.isBare ? Stretch{Step * static_cast<float>(first), Step * static_cast<float>(first + length)}
                            : Stretch{0, 0};
    }

    // Its walls come in beside the last step of the road, and part beside the first one behind it.
    Stretch Open(const Cleft& cleft) {
        // The steps start - 1 and end are written as well, so the block needs a step on each side
        // of the cleft. With start 4 and end 7, steps 4 to 6 are cleft, 3 and 7 its ends, and the
        // bare stretch runs from 3 to 8 steps.
        for (int step = cleft.start; step < cleft.end; step++) block.TerrainAssetIndexes[step] = GroundIndex("ground_cleft");
        block.TerrainAssetIndexes[cleft.start - 1] = GroundIndex("ground_cleft_start");
        block.TerrainAssetIndexes[cleft.end] = GroundIndex("ground_cleft_end");
        block.Props.push_back(
            {.PropType = LaneObjectType::Prop_Wallrun_Arch, .LocalPosition = {0, 0, Step * static_cast<float>(cleft.start - 1)}});
        return {Step * static_cast<float>(cleft.start - 1), Step * static_cast<float>(cleft.end + 1)};
    }

    // Only collects wishes. The row's gap must be above 0, since z moves on by multiples of it.
    void Strew(const SiteSource::Row& row, Stretch bare) {
        // What is above the road is in the way up there, or hides him from the camera.
        if ((row.x == 0 || row.overhangs) && LeadsUp()) return;
        const float half = 0.35f * std::min(row.gap, 8.0f);
        for (float side : {-1.0f, 1.0f}) {
            if (row.x == 0 && side < 0) continue;
            for (float z = row.gap * chance.Float(0.4f, 0.9f); z < design.Length() - half;
                 z += row.gap * chance.Float(0.9f, 1.2f))
                if (IsFree(z, half, bare)) pieces.push_back({ChoosePiece(row), side * row.x, z, half, row.gap / 2});
        }
    }

    static bool IsFree(float z, float half, Stretch bare) {
        return z + half < bare.start || z - half > bare.end || bare.end == 0;
    }

    // Where nothing else stands, as near as can be; none: everything is full.
    std::optional<float> FindRoom(const Piece& piece, Stretch bare) {
        constexpr float Try = 0.4f;
        // Tries 0, 0.4, -0.4, 0.8, -0.8 and so on. With a reach of 2.5 the last are 2.4 and -2.4;
        // then 2.8 ends the loop.
        for (float away = 0; away <= piece.reach; away = away > 0 ? -away : Try - away) {
            const float z = piece.z + away;
            if (z < piece.half || z > design.Length() - piece.half || !IsFree(z, piece.half, bare)) continue;
            const std::vector<Room> needed = RoomsOf(piece, z);
            if (std::ranges::any_of(needed, [&](const Room& room) {
                    return std::ranges::any_of(taken, [&](const Room& other) { return room.Touches(other); });
                }))
                continue;
            // From here on the room counts as taken, so the caller must really place the piece at
            // this z.
            taken.insert(taken.end(), needed.begin(), needed.end());
            return z;
        }
        return std::nullopt;
    }

    std::vector<Room> RoomsOf(const Piece& piece, float z) const {
        constexpr float Foot = 1.5f;
        const Vector3 round(0.8f, 1, 0.8f);  // few things fill their box
        const SiteSource::Prop& prop = FindProp(piece.mesh);
        const Vector3 place(piece.x, prop.position.y, z), turned(IsTurned(prop, piece.x) ? Vector3(-1, 1, -1) : Vector3(1));
        std::vector<Room> rooms;
        auto add = [&](const SiteSource::Part& part, const Vector3& inProp) {
            if (part.isClear) return;
            const Vector3 middle = place + (inProp + part.size.Center()) * turned, half = part.size.Size() * 0.5f * round;
            const Vector3 min = middle - half, max = middle + half;
            // Only its two outer strips are taken, so that others may stand between. A part 12
            // wide in the middle has a half of 6 * 0.8 = 4.8 and takes -4.8 to -3.3 and 3.3 to
            // 4.8.
            if (piece.x == 0 && half.x > Foot)  // it spans the road
                rooms.insert(rooms.end(), {{min, {min.x + Foot, max.y, max.z}}, {{max.x - Foot, min.y, min.z}, max}});
            else
                rooms.push_back({min, max});
        };
        add(prop, Vector3(0));
        for (const SiteSource::Part& part : prop.parts) add(part, part.position);
        return rooms;
    }

    // Never the same twice in a row.
    const std::string& ChoosePiece(const SiteSource::Row& row) {
        // The comparison is by address, so row must be the site's own and no copy. lastPiece is
        // kept across sides and rows. The check of the size keeps a row with a single piece from
        // choosing for ever.
        const std::string* piece = &chance.Choose(row.pieces);
        while (piece == lastPiece && row.pieces.size() > 1) piece = &chance.Choose(row.pieces);
        return *(lastPiece = piece);
    }

    // The pieces are those of a corner to the right. The road goes on, unless it ends with turns to both sides.
    void TurnOff(bool left, bool right) {
        const bool ends = left && right;
        std::ranges::fill(block.TerrainAssetIndexes, -1);
        block.TerrainAssetIndexes[0] = GroundIndex(ends ? "ground_end" : right ? "ground_corner_right" : "ground_corner_left");
        for (const SiteSource::Place& place : site.insideTurn) {
            if (right) Place(place.mesh, place.x, place.z, place.turn);
            if (left) PlaceMirrored(place);
        }
        // These stand once even with turns to both sides: ends implies right, so endOfRoad is
        // never mirrored.
        for (const SiteSource::Place& place : ends ? site.endOfRoad : site.behindTurn)
            right ? Place(place.mesh, place.x, place.z, place.turn) : PlaceMirrored(place);
    }

    void PlaceMirrored(const SiteSource::Place& place) {
        // A turn of 30 degrees becomes 150, but 0 stays 0. A missing turn stays missing, since 180
        // - NAN is NAN again, and Place then chooses by the side.
        Place(place.mesh, -place.x, place.z, place.turn == 0 ? 0 : 180 - place.turn);
    }

    // Without a turn it looks at the road.
    void Place(const std::string& mesh, float x, float z, float turn = NAN) {
        const SiteSource::Prop& prop = FindProp(mesh);
        const float away = std::abs(x);
        const float height = away > GameConstants::FootpathEnd ? site.groundHeight
                             : away > GameConstants::RoadEdge  ? site.kerbHeight
                                                               : 0;
        BlockTemplate::Prop placed{.PropType = prop.type,
                                   .LocalPosition = {x, height + prop.position.y, std::round(z * 10) / 10}};
        placed.LocalRotation.y = !std::isnan(turn) ? turn : IsTurned(prop, x) ? 180.0f : 0.0f;
        block.Props.push_back(placed);
    }

    static bool IsTurned(const SiteSource::Prop& prop, float x) { return x < 0 && !prop.keepsFront; }

    const SiteSource::Prop& FindProp(const std::string& mesh) const {
        auto prop = std::ranges::find(site.props, mesh, &SiteSource::Prop::mesh);
        if (prop == site.props.end()) throw std::runtime_error(fmt::format("there is no prop with the mesh \"{}\"", mesh));
        return *prop;
    }

    int GroundIndex(const std::string& mesh) const {
        // The index follows the order of site.grounds, in which TemplateMaker.cpp also numbers the
        // terrain files: index 0 belongs to file 01.
        auto found = std::ranges::find(site.grounds, mesh);
        if (found == site.grounds.end()) throw std::runtime_error(fmt::format("there is no ground \"{}\"", mesh));
        return static_cast<int>(found - site.grounds.begin());
    }

    bool LeadsUp() const {
        // An obstacle with its top at 2 isn't enough by itself: it needs a way up or a height too.
        return design.type == BlockType::HighLaneEntrance || design.type == BlockType::Stunt ||
               std::ranges::any_of(design.Obstacles(), [](const Obstacle& obstacle) {
                   return obstacle.top == 2 && (obstacle.hasWayUp || obstacle.height);
               });
    }

    const SiteSource& site;
    const Design& design;
    BlockTemplate& block;
    Chance chance;
    const std::string* lastPiece = nullptr;
    std::vector<Piece> pieces;
    std::vector<Room> taken;
};

}  // namespace

// The grounds are replaced, while the props are added to those that the block already has.
void StrewScenery(const SiteSource& site, const Design& design, BlockTemplate& block) {
    Strewer(site, design, block).Run();
}

}  // namespace packer
