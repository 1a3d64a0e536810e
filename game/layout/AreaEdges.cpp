// What LevelObjectsCreatorBase knows of the edges of areas: their outlines, and the pieces along them.
#include <algorithm>
#include <functional>
#include <utility>

#include "game/foundation/DebugLog.h"
#include "game/foundation/tools/VectorDebugFormat.h"
#include "game/layout/LevelObjectsCreatorBase.h"

namespace game {

namespace {

using Points = LevelObjectsCreatorBase::Points;

// Even places are diagonal neighbours, odd ones straight: 1 is +z, 3 is +x, 5 is -z and 7 is -x.
// QuarterPiece relies on this order.
constexpr auto& ToNeighbour = LevelLayoutAssetBase::Vector3PointsFromCenterToEightCorners;

bool Has(const Points& cells, const Vector3& middle) {
    return std::ranges::any_of(cells, [&](const Vector3& cell) { return IsSamePoint(cell, middle); });
}

// The piece for a quarter that is open in these directions, of which only the three outward ones can be.
SpawnTileInfo QuarterPiece(const Vector3& cell, const Vector3& quarter, const std::array<bool, 8>& open) {
    // The number of open directions chooses the piece: none is the inside, one an inner corner,
    // two mostly a straight edge, three an outer corner.
    SpawnTileInfo tile{.point = quarter};
    auto isOpen = [&](int a, int b) { return open[a] && open[b]; };
    auto straight = [&](float angle) {
        tile.tileType = GlobalType::Water_Straight;
        tile.rotationEulerAngle = angle;
        return tile;
    };
    const auto count = std::ranges::count(open, true);
    if (count == 0) {
        tile.tileType = GlobalType::Water_Empty;
        return tile;
    }
    if (count == 1) {
        tile.tileType = GlobalType::Water_InnerCorner;
        // Twice the quarter's offset: for the cell (0, 0, 0) and the quarter (-0.25, 0, 0.25) this
        // is (-0.5, 0, 0.5). The angle follows later, in CalculateAndGetInnerCornerRotationAngle.
        tile.point = quarter + (quarter - cell);  // the cell's corner
        return tile;
    }
    if (count == 2) {
        // Each line stands for one side of the cell, with a pair for each of the two quarters
        // along it: here +z, then -z, +x and -x. Two open straight directions with a filled
        // diagonal, such as 1 and 7, match no pair and become an outer corner below.
        if (isOpen(0, 1) || isOpen(1, 2)) return straight(90);
        if (isOpen(4, 5) || isOpen(5, 6)) return straight(-90);
        if (isOpen(2, 3) || isOpen(3, 4)) return straight(-180);
        if (isOpen(0, 7) || isOpen(7, 6)) return straight(0);
    }
    tile.tileType = GlobalType::Water_OuterCorner;
    // The quarter towards -x and -z is the one that needs no turn.
    tile.rotationEulerAngle = SignedAngle({-1, 0, -1}, quarter - cell, Up);
    return tile;
}

// The next corner on a walk, when one lies there: its place among the `left` ones in front.
using Find = std::function<size_t(const Points& outline, size_t left, const Vector3& current, const Vector3& next)>;
constexpr size_t NotFound = ~size_t{0};

// The points behind the index move up by one and keep their order, which WalkRound needs for the
// part already walked.
void MoveToEnd(Points& points, size_t index) {
    std::rotate(points.begin() + static_cast<std::ptrdiff_t>(index), points.begin() + static_cast<std::ptrdiff_t>(index) + 1,
                points.end());
}

// Sorts the outline in place. The first `left` points are still to be visited; behind them stand
// the visited ones in walking order, so the last point is where the walk is now. `find` must
// return a place below `left`, or NotFound.
void WalkRound(Points& outline, const Find& find) {
    if (outline.empty()) return;
    size_t start = 0;
    Vector3 farthest{500, 0, -500};
    for (size_t i = 0; i < outline.size(); i++) {
        const Vector3& point = outline[i];
        // A point takes over only if its z is no lower and its x no higher than those of the
        // current choice: after (0, 0, 0), (-1, 0, 1) takes over but (1, 0, 1) doesn't.
        const bool isBeyond = point.z > farthest.z || AboutEqual(point.z, farthest.z);
        if (!isBeyond || (point.x > farthest.x && !AboutEqual(point.x, farthest.x))) continue;
        farthest = point;
        start = i;
    }
    MoveToEnd(outline, start);
    Vector3 heading = Forward;
    for (size_t left = outline.size() - 1, steps = outline.size(); steps > 0; steps--) {
        // The tries go round from one side: first -90 degrees from the last heading, then straight
        // on, then +90, then back.
        heading = AngleAxis(-90, Up) * heading;
        // Four tries are a full turn. The limit ends the search when no corner is in reach, as in
        // the last step, when none is left.
        for (int tries = 0; tries < 50; tries++, heading = AngleAxis(90, Up) * heading) {
            const Vector3 current = outline.back();
            const size_t found = find(outline, left, current, current + heading);
            if (found == NotFound) continue;
            // Taken from the points themselves, so that rounding in the rotations doesn't add up
            // along the walk.
            heading = glm::normalize(outline[found] - current);
            MoveToEnd(outline, found);
            left--;
            break;
        }
    }
    // After a complete walk the starting corner stands first. This puts it last, so the outline
    // begins with the corner after it.
    MoveToEnd(outline, 0);
}

}  // namespace

// ---------------------------------------------------------------------------------------------------- pieces

void LevelObjectsCreatorBase::InstantiateAreaMass(const LevelLayoutAssetBase& layout, const LevelLayoutConfigsAsset& configs,
                                                  const Points& cells, Node* parent, std::vector<Node*>& made) {
    LoadAreaMassDecorations(layout.MyThemeType, configs);
    std::vector<SpawnTileInfo> tiles;
    SetCorrectTyleTypeToPoint(layout.Vector3PointsFromCenterQuarter, cells, tiles);
    CreateAreaMassFromTileInfo(tiles, parent, made);
}

// Makes one tile for each quarter of each cell, except that an inner corner is kept once, and then
// turns the inner corners.
void LevelObjectsCreatorBase::SetCorrectTyleTypeToPoint(const Points& quarterOffsets, const Points& cells,
                                                        std::vector<SpawnTileInfo>& tiles) {
    for (const Vector3& cell : cells) {
        for (const Vector3& offset : quarterOffsets) {
            std::array<bool, 8> open{};
            for (size_t k = 0; k < open.size(); k++) {
                // Neither a neighbour nor another quarter of the same cell lies there.
                open[k] = !Has(cells, cell + ToNeighbour[k]) && std::ranges::none_of(quarterOffsets, [&](const Vector3& other) {
                    // For the quarter (-0.25, 0, 0.25) the others lie towards +x, -z and the
                    // diagonal between, which closes directions 2 to 6 and leaves 7, 0 and 1. The
                    // extra 0.01 takes in those at exactly 45 degrees despite rounding.
                    return other != offset && Angle(ToNeighbour[k], other - offset) < 45.01f;
                });
            }
            const SpawnTileInfo tile = QuarterPiece(cell, cell + offset, open);
            // Where three cells surround a missing fourth, each of the three finds the same inner
            // corner: one sees the gap diagonally, the other two straight ahead. Only the first is
            // kept.
            const bool isThere =
                tile.tileType == GlobalType::Water_InnerCorner &&
                std::ranges::any_of(tiles, [&](const auto& each) { return IsSamePoint(each.point, tile.point); });
            if (!isThere) tiles.push_back(tile);
        }
    }
    CalculateAndGetInnerCornerRotationAngle(tiles, cells);
}

void LevelObjectsCreatorBase::CalculateAndGetInnerCornerRotationAngle(std::vector<SpawnTileInfo>& tiles, const Points& cells) {
    for (SpawnTileInfo& tile : tiles) {
        if (tile.tileType != GlobalType::Water_InnerCorner) continue;
        // From a corner, these offsets lead to the middles of the four cells around it. The
        // missing one sets the angle: with cells at (0, 0, 0), (1, 0, 0) and (0, 0, 1), the corner
        // (0.5, 0, 0.5) lacks (1, 0, 1), which is offset 1, so it gets -180. If only offset 2 is
        // missing, the angle stays as it was.
        auto hasCell = [&](int k) { return Has(cells, tile.point + LevelLayoutAssetBase::Vector3PointsFromCenterPoint[k]); };
        if (!hasCell(1))
            tile.rotationEulerAngle = -180;
        else if (!hasCell(3))
            tile.rotationEulerAngle = -90;
        else if (!hasCell(0))
            tile.rotationEulerAngle = 90;
    }
}

void LevelObjectsCreatorBase::CreateAreaMassFromTileInfo(const std::vector<SpawnTileInfo>& tiles, Node* parent,
                                                         std::vector<Node*>& made) {
    for (const SpawnTileInfo& tile : tiles) {
        if (tile.tileType == GlobalType::None) continue;
        const auto mold = AreaMassDecorativeObjects.find(tile.tileType);
        // A type without a mold ends the whole pass; what was made before stays.
        if (mold == AreaMassDecorativeObjects.end() || !mold->second) return;
        made.push_back(Instantiate(mold->second, tile.point, FromAngles({0, tile.rotationEulerAngle, 0}), parent));
    }
}

void LevelObjectsCreatorBase::CreateAreaMassFromGridPoints(const Points& outline, Node* parent, std::vector<Node*>& made) {
    constexpr float Step = 0.5f;
    auto place = [&](GlobalType type, const Vector3& at, const Quaternion& rotation) -> Node* {
        const auto mold = AreaMassDecorativeObjects.find(type);
        return mold == AreaMassDecorativeObjects.end() ? nullptr : Instantiate(mold->second, at, rotation, parent);
    };
    // Checked before anything is placed, so a missing mold leaves no half-built edge.
    for (GlobalType type : {GlobalType::Water_Straight, GlobalType::Water_OuterCorner, GlobalType::Water_InnerCorner})
        if (!AreaMassDecorativeObjects.contains(type) || !AreaMassDecorativeObjects[type]) return;

    bool skips = true;  // the corner has taken the place of the next piece
    for (size_t i = 0; i < outline.size(); i++) {
        const Vector3 from = outline[i], way = outline[(i + 1) % outline.size()] - from,
                      after = outline[(i + 2) % outline.size()];
        const float length = glm::length(way);
        // Also keeps the division below from meeting a length of zero when two points coincide.
        if (length < Step) continue;
        const Vector3 direction = way / length;
        const Quaternion rotation = LookRotation(direction);
        // Pieces stand every half unit. On an edge of length 3 after a corner, 0.5 is skipped, 1
        // to 2.5 are straight, and 3 gets a corner or another straight piece. AboutEqual saves the
        // last one when rounding leaves the length just short.
        for (float t = Step; t <= length || AboutEqual(t, length); t += Step) {
            const Vector3 at = from + direction * t;
            if (std::exchange(skips, false)) continue;
            if (!AboutEqual(t, length)) {
                place(GlobalType::Water_Straight, at, rotation);
                continue;
            }
            // The sign tells the side of the turn: from +x to +z gives -1, an outer corner, and
            // from +x to -z gives 1, an inner one. Reversing the outline therefore swaps the two
            // kinds.
            const float turn = glm::cross(direction, glm::normalize(after - at)).y;
            if (std::abs(turn) < 1e-5f) {
                made.push_back(place(GlobalType::Water_Straight, at, rotation));
                continue;
            }
            skips = true;
            if (turn < 0)
                place(GlobalType::Water_OuterCorner, at, rotation);
            else
                place(GlobalType::Water_InnerCorner, at, AngleAxis(90, Up) * rotation);
        }
    }
}

// ---------------------------------------------------------------------------------------------------- outlines

void LevelObjectsCreatorBase::SaveAllCornerPointsToListCounterClockwise(std::span<const Vector3> cornerOffsets,
                                                                        const Points& cells, Points& outline, Points& inner) {
    // Each cell adds all its corners, so the number of copies tells how many cells meet at a
    // point. Points already in the outline are counted too.
    for (const Vector3& cell : cells)
        for (const Vector3& offset : cornerOffsets) outline.push_back(cell + offset);
    // Going from the back, each point gathers its copies from in front of it. With four it lies
    // inside and goes to `inner`; otherwise one copy stays. A block of two by two cells has 16
    // points, of which 8 stay and the middle one goes to `inner`.
    for (size_t i = outline.size(); i-- > 0;) {
        const Vector3 point = outline[i];
        const auto end = outline.begin() + static_cast<std::ptrdiff_t>(i);
        const auto others = std::remove_if(outline.begin(), end, [&](const Vector3& other) { return IsSamePoint(other, point); });
        const auto copies = static_cast<size_t>(end - others) + 1;
        const bool isInside = copies >= 4;
        if (isInside) inner.push_back(point);
        outline.erase(others, isInside ? end + 1 : end);
        // The copies removed in front have moved everything down, so the index follows.
        i -= copies - 1;
    }
}

void LevelObjectsCreatorBase::SortVerticiesCounterClockWise(Points& outline, const Points& cells) {
    WalkRound(outline, [&](const Points& points, size_t left, const Vector3& current, const Vector3& next) {
        constexpr float ToMiddle = 0.70710677f;  // from a cell's corner
        const Vector3 direction = next - current;
        // A step needs a cell on at least one side. Cells at (0, 0, 0) and (2, 0, 0) have corners
        // at x 0.5 and 1.5, one unit apart, but with no cell at (1, 0, 0) the walk doesn't cross
        // the gap.
        const bool bordersCell = Has(cells, current + AngleAxis(-45, Up) * direction * ToMiddle) ||
                                 Has(cells, current + AngleAxis(45, Up) * direction * ToMiddle);
        for (size_t i = 0; bordersCell && i < left; i++)
            if (AboutEqual(points[i].x, next.x) && AboutEqual(points[i].z, next.z)) return i;
        return NotFound;
    });
}

void LevelObjectsCreatorBase::SortVerticiesCounterClockWiseOneRotation(Points& outline, const Points& /*cells*/) {
    WalkRound(outline, [](const Points& points, size_t left, const Vector3&, const Vector3& next) {
        for (size_t i = 0; i < left; i++) {
            // Height is ignored, and unlike in SortVerticiesCounterClockWise no cell has to lie
            // beside the step.
            if (glm::distance(Vector2(points[i].x, points[i].z), Vector2(next.x, next.z)) >= 0.1f) continue;
            std::string text;
            DebugLog::Log("LevelObjectsCreatorBase", "Matching point: {} next possible point was: {}",
                          VectorDebugFormat::Format(points[i], text), VectorDebugFormat::Format(next, text));
            return i;
        }
        return NotFound;
    });
}

// Counts the edges that a ray from the point towards -x crosses; an odd number means inside. In a
// square from 0 to 2, the point (1, 0, 1) crosses only the edge at x 0, while (3, 0, 1) crosses
// two and is outside.
bool LevelObjectsCreatorBase::PointInsideArea(const Vector3& point, const Points& polygon) {
    bool isInside = false;
    for (size_t i = 0, j = polygon.size() - 1; i < polygon.size(); j = i++) {
        const Vector3 &a = polygon[i], &b = polygon[j];
        // An edge includes its upper end but not its lower one, so a corner shared by two edges
        // isn't counted twice as the ray passes it. Level edges never cross, which keeps the
        // division below from dividing by zero.
        const bool crosses = (point.z > a.z && point.z <= b.z) || (point.z <= a.z && point.z > b.z);
        if (crosses && (point.x >= a.x || point.x >= b.x) && a.x + (point.z - a.z) / (b.z - a.z) * (b.x - a.x) < point.x)
            isInside = !isInside;
    }
    return isInside;
}

}  // namespace game
