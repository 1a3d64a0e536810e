// LevelLayoutAssetBase: a level that is laid out in cells of one unit on the ground: its outline, water, what may stand where.
//
// The runs don't use it: their track is built of blocks (game/track). LevelObjectsCreatorBase builds a layout.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/graphics/Material.h"
#include "engine/graphics/Texture.h"
#include "engine/scene/Template.h"
#include "game/config/enums/GlobalType.h"
#include "game/render/RenderSettingsAsset.h"

namespace game {

ENGINE_ENUM(LevelLayoutType, uint8_t, NORMALLEVEL)
ENGINE_ENUM(LevelThemeType, uint8_t, TESTING)
ENGINE_ENUM(SpawnPointType, uint8_t, None, Enemy, Obstacle, Water, Random)
ENGINE_ENUM(SpawnPointRandomType, uint8_t, None)

struct SpawnPoint {
    Vector3 pos{0};
    SpawnPointType pointType = SpawnPointType::None;
    game::SpawnPointRandomType SpawnPointRandomType = game::SpawnPointRandomType::None;
    std::vector<GlobalType> possibleGlobalTypes;  // that may stand there
    Quaternion rotation = NoRotation;
    FIELDS(pos, pointType, SpawnPointRandomType, possibleGlobalTypes, rotation)
};

struct WaterArea {
    std::vector<Vector3> waterPoints;  // the middles of its cells
    FIELDS(waterPoints)
};

// A decoration.
struct PointInfo {
    std::string moldName;  // of its template
    Vector3 position{0};
    Quaternion rotation = NoRotation;
    FIELDS(moldName, position, rotation)
};

class LevelLayoutAssetBase : public Asset {
public:
    LevelLayoutType MyLevelLayoutType = LevelLayoutType::NORMALLEVEL;
    LevelThemeType MyThemeType = LevelThemeType::TESTING;
    std::shared_ptr<Template> levelLayoutCreatorMold;  // has the LevelObjectsCreatorBase
    std::shared_ptr<Material> GroundMaterial;
    std::shared_ptr<Texture> GroundTexture;
    std::shared_ptr<Template> BasicWaterMoldB;  // one cell of water
    std::shared_ptr<RenderSettingsAsset> renderSettings;
    bool ShowPoints = true;
    std::vector<SpawnPoint> points;
    std::vector<Vector3> LevellayoutCorners{{-5.5f, 0, 7.5f}, {5.5f, 0, 7.5f}, {5.5f, 0, -7.5f}, {-5.5f, 0, -7.5f}};
    std::vector<WaterArea> WaterAreas;
    std::vector<Vector3> StartPositions{{0, 0, 0}};
    std::vector<Vector3> Vector3PointsFromCenterQuarter{
        {-0.25f, 0, 0.25f}, {0.25f, 0, 0.25f}, {-0.25f, 0, -0.25f}, {0.25f, 0, -0.25f}};
    std::vector<PointInfo> DecorationPointInfos;
    FIELDS(MyLevelLayoutType, MyThemeType, levelLayoutCreatorMold, GroundMaterial, GroundTexture, BasicWaterMoldB, renderSettings,
           ShowPoints, points, LevellayoutCorners, WaterAreas, StartPositions, Vector3PointsFromCenterQuarter,
           DecorationPointInfos)

    // From the middle of a cell to its corners, and to its neighbours: clockwise from the upper left one.
    static constexpr std::array<Vector3, 4> Vector3PointsFromCenterPoint{
        {{-0.5f, 0, 0.5f}, {0.5f, 0, 0.5f}, {-0.5f, 0, -0.5f}, {0.5f, 0, -0.5f}}};
    static constexpr std::array<Vector3, 8> Vector3PointsFromCenterToEightCorners{
        {{-1, 0, 1}, {0, 0, 1}, {1, 0, 1}, {1, 0, 0}, {1, 0, -1}, {0, 0, -1}, {-1, 0, -1}, {-1, 0, 0}}};

    std::vector<Vector3> GetSpawnPositions(game::SpawnPointRandomType type) const;
    // Without those where something stands already.
    std::vector<Vector3> GetFreeSpawnPositions(game::SpawnPointRandomType type, const std::vector<Vector3>& taken) const;
    // All types whose names begin so.
    static void CollectGlobalTypesByPrefix(std::string_view prefix, std::vector<GlobalType>& types);

    std::string KindName() const override { return "LevelLayoutAssetBase"; }
};

// Points nearer than this are one.
bool IsSamePoint(const Vector3& a, const Vector3& b);

}  // namespace game
