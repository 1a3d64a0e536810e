/*
 * Checks how level layouts become geometry: polygons are cut into triangles, and cells of water or
 * ground become edge tiles, outlines and a surface to walk on. The Layout fixture fills a small
 * set of configurations with one mold for each kind of water tile and loads it into the static
 * tables of LevelObjectsCreatorBase. Those tables and the creator's instance outlive a test, so
 * the fixture loads the tables anew each time, and the test that makes an instance destroys it.
 * Expected counts can be worked out by hand from the few cells given.
 */
#include <gmock/gmock.h>

#include <numbers>
#include <random>

#include "game/foundation/DebugLog.h"
#include "game/layout/LevelObjectsCreatorBase.h"
#include "game/layout/PolygonTriangulator.h"
#include "tests/game/foundation/FakeBundle.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Points = LevelObjectsCreatorBase::Points;

// The signed area by the shoelace formula, positive when the corners run counterclockwise: (0,0),
// (1,0), (0,1) gives 0.5. p trails q by one and starts at the last corner, which closes the
// polygon.
float AreaOf(const std::vector<Vector2>& corners, std::span<const uint32_t> order) {
    float area = 0;
    for (size_t q = 0, p = order.size() - 1; q < order.size(); p = q++) {
        const Vector2 a = corners[order[p]], b = corners[order[q]];
        area += (a.x * b.y - b.x * a.y) / 2;
    }
    return area;
}

// Random stars around the origin, either way round: the triangles fill them whole and lie over one another nowhere.
TEST(PolygonTriangulator, FillsAnySimplePolygonOnce) {
    // The fixed seed gives the same 300 shapes on each run, so a round named in a failure can be
    // repeated.
    std::mt19937 random(1);
    std::uniform_real_distribution<float> between(0.2f, 5);
    for (int round = 0; round < 300; round++) {
        // From 3 to 22 corners.
        const auto count = static_cast<size_t>(3 + round % 20);
        std::vector<Vector2> corners;
        std::vector<uint32_t> order;
        for (size_t i = 0; i < count; i++) {
            // The angles only grow and the radius is at least 0.2, so no two sides cross, however
            // ragged the star.
            const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / static_cast<float>(count);
            corners.push_back(between(random) * Vector2(std::cos(angle), std::sin(angle)));
            order.push_back(static_cast<uint32_t>(i));
        }
        // Odd rounds run clockwise. The triangles must come out clockwise either way.
        if (round % 2) std::ranges::reverse(corners);
        const std::vector<uint32_t> triangles = PolygonTriangulator(corners).Triangulate();
        // A simple polygon of n corners always splits into n - 2 triangles.
        ASSERT_EQ(triangles.size(), (count - 2) * 3) << round;
        float area = 0;
        for (size_t i = 0; i < triangles.size(); i += 3) {
            const float each = AreaOf(corners, std::span(triangles).subspan(i, 3));
            EXPECT_LE(each, 0) << "each is clockwise";
            // Clockwise areas are negative, so subtracting them adds up the size. As no triangle
            // is turned over, none can cancel out another that lies too much.
            area -= each;
        }
        EXPECT_NEAR(area, std::abs(AreaOf(corners, order)), 1e-3f) << round;
    }
}

TEST(PolygonTriangulator, GivesWhatItCan) {
    // Without three corners, or without any area, the result is empty instead of an endless search
    // or a failure.
    EXPECT_THAT(PolygonTriangulator({}).Triangulate(), IsEmpty());
    EXPECT_THAT(PolygonTriangulator(std::array<Vector2, 2>{}).Triangulate(), IsEmpty());
    EXPECT_THAT(PolygonTriangulator(std::array<Vector2, 4>{}).Triangulate(), IsEmpty());  // all in one place
}

// Holds one mold for each of the four kinds of water tile, in the order in which the constructor
// adds them. Tests rely on that order when they take pieces by index.
class Layout : public ContentTest {
protected:
    Layout() {
        for (GlobalType type :
             {GlobalType::Water_Empty, GlobalType::Water_Straight, GlobalType::Water_InnerCorner, GlobalType::Water_OuterCorner})
            AddPiece(type);
        configs.ThemesAreaMassDecorativeObjects = {{pieces}};
        // Fills static tables, so this also replaces what an earlier test has left there.
        LevelObjectsCreatorBase::LoadAreaMassDecorations(LevelThemeType::TESTING, configs);
    }
    void AddPiece(GlobalType type) {
        pieces.push_back({.globalType = type, .decorativeInfo = {{std::make_shared<Template>(NameOf(type))}}});
    }
    std::vector<SpawnTileInfo> TilesOf(const Points& cells) {
        std::vector<SpawnTileInfo> tiles;
        // Each cell is looked at in four quarters, and the neighbours of a quarter decide its type
        // and rotation.
        LevelObjectsCreatorBase::SetCorrectTyleTypeToPoint(layout.Vector3PointsFromCenterQuarter, cells, tiles);
        return tiles;
    }
    static int Count(const std::vector<SpawnTileInfo>& tiles, GlobalType type) {
        return static_cast<int>(std::ranges::count(tiles, type, &SpawnTileInfo::tileType));
    }

    std::vector<DecorativeObjects> pieces;
    LevelLayoutConfigsAsset configs;
    LevelLayoutAssetBase layout;
};

TEST_F(Layout, WaterGetsAnEdgeAllAround) {
    // A lone cell has four outer corners. Two side by side have 8 quarters: 4 outer corners at the
    // ends and 4 straight ones where they meet. In the square of four, the 4 quarters round the
    // middle are empty. Three cells have 12 quarters, but the three that meet at the inner corner
    // share one tile, which leaves 10.
    struct {
        Points cells;
        int empty, straight, inner, outer;
    } cases[] = {
        {{{0, 0, 0}}, 0, 0, 0, 4},
        {{{0, 0, 0}, {1, 0, 0}}, 0, 4, 0, 4},
        {{{0, 0, 0}, {1, 0, 0}, {0, 0, 1}}, 0, 4, 1, 5},  // round a corner, which three quarters reach
        {{{0, 0, 0}, {1, 0, 0}, {0, 0, 1}, {1, 0, 1}}, 4, 8, 0, 4},
    };
    for (const auto& [cells, empty, straight, inner, outer] : cases) {
        const std::vector<SpawnTileInfo> tiles = TilesOf(cells);
        EXPECT_EQ(Count(tiles, GlobalType::Water_Empty), empty) << cells.size();
        EXPECT_EQ(Count(tiles, GlobalType::Water_Straight), straight) << cells.size();
        EXPECT_EQ(Count(tiles, GlobalType::Water_InnerCorner), inner) << cells.size();
        EXPECT_EQ(Count(tiles, GlobalType::Water_OuterCorner), outer) << cells.size();
    }
    std::set<int> angles;
    // Adding 360 before the remainder turns negative angles into their positive equals, so -90
    // counts as 270. The four corners of a lone cell must each face another way.
    for (const SpawnTileInfo& tile : TilesOf({{0, 0, 0}})) angles.insert(ToInt(std::round(tile.rotationEulerAngle + 360)) % 360);
    EXPECT_THAT(angles, ElementsAre(0, 90, 180, 270));
}

TEST_F(Layout, BuildsWaterAndTakesThePlaceOfTheOneBefore) {
    layout.levelLayoutCreatorMold = std::make_shared<Template>("Builder");
    layout.levelLayoutCreatorMold->root->Add<LevelObjectsCreatorBase>();
    layout.BasicWaterMoldB = std::make_shared<Template>("Water");
    layout.WaterAreas = {{{{0, 0, 0}, {1, 0, 0}}}, {}};
    // The layout belongs to the fixture, so the shared pointer gets a deleter that does nothing.
    // With the usual one it would be freed twice.
    const std::shared_ptr<LevelLayoutAssetBase> shared(&layout, [](auto*) {});
    LevelObjectsCreatorBase::InstantiateLevelObjectsCreator(shared);
    const Ref<Node> first = LevelObjectsCreatorBase::instance->node;
    LevelObjectsCreatorBase::InstantiateWaterArea(configs, layout);
    // The 8 are the quarters of the two cells; the empty second area must do no harm.
    EXPECT_EQ(first->ChildCount(), 8 + 2);
    LevelObjectsCreatorBase::InstantiateLevelObjectsCreator(shared);
    // The old creator ends with the frame, and the Ref to its node turns empty. The static
    // instance must by then point to the new one.
    RunFrames(1);
    EXPECT_FALSE(first);
    EXPECT_TRUE(LevelObjectsCreatorBase::instance);
    // The instance is static and would otherwise still be there for the next test, after this
    // layout has gone.
    DestroyNow(LevelObjectsCreatorBase::instance->node);
}

TEST_F(Layout, OutlinesLeadRoundTheCells) {
    Points outline, inner;
    // A block of two by two with one more cell beside its lower row. The five cells have 11
    // different corner points; the one at (0.5, -0.5), where four cells meet, is inner, and the
    // other 10 form the outline.
    const Points cells{{0, 0, 0}, {1, 0, 0}, {0, 0, -1}, {1, 0, -1}, {2, 0, -1}};
    LevelObjectsCreatorBase::SaveAllCornerPointsToListCounterClockwise(LevelLayoutAssetBase::Vector3PointsFromCenterPoint, cells,
                                                                       outline, inner);
    EXPECT_THAT(inner, ElementsAre(Vector3(0.5f, 0, -0.5f)));
    for (auto sort : {LevelObjectsCreatorBase::SortVerticiesCounterClockWise,
                      LevelObjectsCreatorBase::SortVerticiesCounterClockWiseOneRotation}) {
        // Turned round first, so that the second sort does not simply find the finished work of
        // the first.
        std::ranges::reverse(outline);
        sort(outline, cells);
        ASSERT_EQ(outline.size(), 10u);
        // Neighbours in the list are one cell side apart, also from the last back to the first, so
        // the points form one closed walk without leaps.
        for (size_t i = 0; i < outline.size(); i++)
            EXPECT_NEAR(glm::distance(outline[i], outline[(i + 1) % outline.size()]), 1, 1e-4f) << i;
        EXPECT_EQ(outline.back(), Vector3(-0.5f, 0, 0.5f));
    }
    EXPECT_TRUE(LevelObjectsCreatorBase::PointInsideArea({2, 0, -1}, outline));
    // This cell lies in the notch: within the outline's bounds but outside the outline itself.
    EXPECT_FALSE(LevelObjectsCreatorBase::PointInsideArea({2, 0, 0}, outline));

    std::vector<Node*> made;
    Node* parent = Node::Make("Edge");
    LevelObjectsCreatorBase::CreateAreaMassFromGridPoints(outline, parent, made);
    int corners = 0;
    for (int i = 0; i < parent->ChildCount(); i++) corners += parent->Child(i)->Name().find("Corner") != std::string::npos;
    // Five corners point outwards and one, at the notch, inwards.
    EXPECT_EQ(corners, 6);
    // The 20 is twice the ten points of the outline.
    EXPECT_EQ(parent->ChildCount(), 20 - 6 - 1);  // the first piece and that behind each corner are left out
}

TEST_F(Layout, GroundCanBeWalkedOn) {
    constexpr int Ground = 9;
    // Two arms, each 1 wide and 4 long, that meet at the origin. A point with both x and z above 1
    // would lie in the open part between them.
    NavigationSurface* surface = LevelObjectsCreatorBase::BakeNavMeshFromPoints(
        {{0, 0, 0}, {4, 0, 0}, {4, 0, 1}, {1, 0, 1}, {1, 0, 4}, {0, 0, 4}}, Ground);
    for (int i = 0; i < 50; i++) {
        const Vector3 point = LevelObjectsCreatorBase::GetRandomPositionFromNavmeshSurface(*surface, 1 << Ground);
        EXPECT_TRUE(point.x <= 1 || point.z <= 1) << point.x << " " << point.z;
        EXPECT_NEAR(point.y, 0, 1e-4f);
    }
    // A mask of 1 means layer 0 only, so the ground on layer 9 is not found, and the result is the
    // middle of the 4 by 4 bounds.
    EXPECT_EQ(LevelObjectsCreatorBase::GetRandomPositionFromNavmeshSurface(*surface, 1), Vector3(2, 0, 2));
}

TEST_F(Layout, TablesNameWhatStandsWhere) {
    LogCapture log;
    // Adds a second entry for a type that is already there. The first one has to stay in the
    // table, and the log tells of the other.
    AddPiece(GlobalType::Water_Empty);
    configs.ThemesAreaMassDecorativeObjects = configs.ThemesDecorativeObjects = {{pieces}};
    LevelObjectsCreatorBase::LoadAreaMassDecorations(LevelThemeType::TESTING, configs);
    EXPECT_EQ(log.Count("Water_Empty is listed twice"), 1);
    EXPECT_EQ(LevelObjectsCreatorBase::AreaMassDecorativeObjects[GlobalType::Water_Empty], pieces.front().Mold());
    EXPECT_EQ(LevelObjectsCreatorBase::GetDecoMold(LevelThemeType::TESTING, GlobalType::Water_Straight, configs),
              pieces[1].Mold());
    EXPECT_EQ(LevelObjectsCreatorBase::GetDecoMold(LevelThemeType::TESTING, GlobalType::None, configs), nullptr);

    layout.points = {{.pos = {0, 0, 0}}, {.pos = {1, 0, 0}}, {.pos = {2, 0, 0}}};
    EXPECT_EQ(layout.GetSpawnPositions(SpawnPointRandomType::None).size(), 3u);
    // A spot counts as taken if a given position is very near: 0.05 away is enough, 0.1 is not, so
    // the point at 1 stays free.
    EXPECT_THAT(layout.GetFreeSpawnPositions(SpawnPointRandomType::None, {{0.05f, 0, 0}, {1.1f, 0, 0}}),
                ElementsAre(Vector3(1, 0, 0), Vector3(2, 0, 0)));
    std::vector<GlobalType> types;
    LevelLayoutAssetBase::CollectGlobalTypesByPrefix("Water_", types);
    EXPECT_THAT(types, ElementsAre(GlobalType::Water_Empty, GlobalType::Water_Straight, GlobalType::Water_InnerCorner,
                                   GlobalType::Water_OuterCorner));
    // No camera values were set, so the built-in ones are returned and the log gets one line about
    // it.
    EXPECT_EQ(configs.GetCameraValues().SizeForOrtho, 10.3f);
    EXPECT_EQ(log.Count("camera values"), 1);
}

}  // namespace
}  // namespace game
