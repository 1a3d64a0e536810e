// LevelObjectsCreatorBase: builds a layout out of cells of one unit on the ground.
//
//     LevelObjectsCreatorBase::InstantiateLevelObjectsCreator(layout);      // makes the builder, which places its own objects
//     LevelObjectsCreatorBase::InstantiateWaterArea(configs, *layout);
//
// Cells are given by their middles. A kind of layout derives a builder of its own and puts it on the layout's template.
#pragma once

#include <map>

#include "game/layout/LevelLayoutConfigsAsset.h"
#include "game/layout/NavigationSurface.h"

namespace game {

// A piece along the edge of an area.
struct SpawnTileInfo {
    Vector3 point{0};
    GlobalType tileType = GlobalType::None;
    Vector3 rotationDirection{0};
    float rotationEulerAngle = 0;  // degrees about the vertical
};

class LevelObjectsCreatorBase : public Component {
public:
    using Points = std::vector<Vector3>;

    FIELDS()

    static inline Ref<LevelObjectsCreatorBase> instance;  // of the layout that stands
    static inline std::map<GlobalType, std::vector<std::shared_ptr<Template>>> DecorativeObjects;
    static inline std::map<GlobalType, std::shared_ptr<Template>> AreaMassDecorativeObjects;  // the pieces of the theme

    // ---- a layout
    // Takes the place of the one before.
    static void InstantiateLevelObjectsCreator(const std::shared_ptr<LevelLayoutAssetBase>& layout);
    virtual void InstantiateLevelObjects(const LevelLayoutAssetBase& /*layout*/, Node* /*parent*/) {}
    static void InstantiateWaterArea(const LevelLayoutConfigsAsset& configs, const LevelLayoutAssetBase& layout);

    // ---- the edge of an area
    static void InstantiateAreaMass(const LevelLayoutAssetBase& layout, const LevelLayoutConfigsAsset& configs,
                                    const Points& cells, Node* parent, std::vector<Node*>& made);
    // A piece for each quarter of a cell, and for each corner that points inwards.
    static void SetCorrectTyleTypeToPoint(const Points& quarterOffsets, const Points& cells, std::vector<SpawnTileInfo>& tiles);
    static void CalculateAndGetInnerCornerRotationAngle(std::vector<SpawnTileInfo>& tiles, const Points& cells);
    static void CreateAreaMassFromTileInfo(const std::vector<SpawnTileInfo>& tiles, Node* parent, std::vector<Node*>& made);
    // Along a closed outline, a piece each half unit. Only the straight ones are handed back, and only at ends of edges.
    static void CreateAreaMassFromGridPoints(const Points& outline, Node* parent, std::vector<Node*>& made);

    // ---- outlines
    // Corners that four cells share lie inside.
    static void SaveAllCornerPointsToListCounterClockwise(std::span<const Vector3> cornerOffsets, const Points& cells,
                                                          Points& outline, Points& inner);
    // In the order in which one meets them on a walk round the cells.
    static void SortVerticiesCounterClockWise(Points& outline, const Points& cells);
    // The same for an outline that may also lead through the cells.
    static void SortVerticiesCounterClockWiseOneRotation(Points& outline, const Points& cells);
    static bool PointInsideArea(const Vector3& point, const Points& polygon);

    // ---- ground
    static NavigationSurface* BakeNavMeshFromPoints(const Points& outline, int layer = 0,
                                                    const std::shared_ptr<Material>& material = nullptr);
    static void CreateMeshOutOf2DPoints(std::span<const Vector2> outline, Node* target, bool isFlat, const Texture* texture);
    // The middle of the surface when no try finds ground of these layers.
    static Vector3 GetRandomPositionFromNavmeshSurface(const NavigationSurface& surface, int layerMask);
    static Vector2 ConvertPixelsToUvCoordinates(float x, float y, float width, float height) { return {x / width, y / height}; }

    // ---- decorations
    static std::vector<Node*> InstantiateDecosAroundEdges(const std::string& path, const LevelLayoutAssetBase& layout,
                                                          Node* parent);
    static std::shared_ptr<Template> GetDecoMold(LevelThemeType theme, GlobalType type, const LevelLayoutConfigsAsset& configs);
    static void LoadAreaMassDecorations(LevelThemeType theme, const LevelLayoutConfigsAsset& configs);
    // For each type, the templates whose names contain its own.
    static void LoadDecorativeObjects(const std::string& path, std::span<const GlobalType> types);
};

}  // namespace game
