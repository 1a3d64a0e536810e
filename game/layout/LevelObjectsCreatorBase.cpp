/*
 * Puts a layout into the world: a builder made from the layout's template places its own objects,
 * then water, ground and decorations can be added. The builder that stands is kept in the static
 * instance, whose node becomes the parent of water and ground, so these are made after it. Ground
 * goes from an outline through the triangulator into a mesh, and from there into a surface on
 * which random positions can be drawn. The static tables of templates are emptied at each load.
 */
#include "game/layout/LevelObjectsCreatorBase.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/physics/Physics.h"
#include "engine/scene/World.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/FileEndings.h"
#include "game/foundation/ResLoadBase.h"
#include "game/layout/PolygonTriangulator.h"

namespace game {

// ---------------------------------------------------------------------------------------------------- a layout

void LevelObjectsCreatorBase::InstantiateLevelObjectsCreator(const std::shared_ptr<LevelLayoutAssetBase>& layout) {
    // The old builder goes before the layout is looked at, so a null layout just clears the place.
    if (instance) Destroy(instance->node);
    instance = nullptr;
    if (!layout) return;
    Node* builder = Instantiate(layout->levelLayoutCreatorMold, Vector3(0), NoRotation);
    instance = builder ? builder->Get<LevelObjectsCreatorBase>() : nullptr;
    // instance is set before this call, so ground baked while the objects are placed already hangs
    // below the new builder.
    if (instance) instance->InstantiateLevelObjects(*layout, instance->node);
}

void LevelObjectsCreatorBase::InstantiateWaterArea(const LevelLayoutConfigsAsset& configs, const LevelLayoutAssetBase& layout) {
    Node* parent = instance ? instance->node : nullptr;
    std::vector<Node*> made;
    for (const WaterArea& area : layout.WaterAreas) {
        if (!area.waterPoints.empty()) InstantiateAreaMass(layout, configs, area.waterPoints, parent, made);
        if (!layout.BasicWaterMoldB) continue;
        for (const Vector3& point : area.waterPoints) Instantiate(layout.BasicWaterMoldB, point, NoRotation, parent);
    }
}

// ---------------------------------------------------------------------------------------------------- ground

NavigationSurface* LevelObjectsCreatorBase::BakeNavMeshFromPoints(const Points& outline, int layer,
                                                                  const std::shared_ptr<Material>& material) {
    Node* ground = Node::Make("NavMeshSurface", instance ? instance->node : nullptr);
    ground->SetPosition(Vector3(0));
    if (layer > 0) ground->SetLayer(layer);
    std::vector<Vector2> flat;
    // Heights are dropped: an outline point (3, 5, 2) becomes (3, 2) here and (3, 0, 2) in the
    // mesh.
    for (const Vector3& point : outline) flat.emplace_back(point.x, point.z);
    CreateMeshOutOf2DPoints(flat, ground, true, nullptr);
    if (material) ground->Get<MeshRenderer>()->SetSharedMaterial(material);
    auto* surface = ground->Add<NavigationSurface>();
    // Build reads the meshes that hang at the node now, so the mesh has to be there first.
    surface->Build();
    return surface;
}

void LevelObjectsCreatorBase::CreateMeshOutOf2DPoints(std::span<const Vector2> outline, Node* target, bool isFlat,
                                                      const Texture* texture) {
    MeshData data;
    data.triangles = PolygonTriangulator(outline).Triangulate();
    for (const Vector2& point : outline) {
        data.positions.push_back(isFlat ? Vector3(point.x, 0, point.y) : Vector3(point, 0));
        if (texture) data.texture[0].push_back(Vector2(data.positions.back().x, data.positions.back().z) / 64.0f);
    }
    if (!data.triangles.empty()) {
        // The first triangle stands for all. A flat unit square that starts (0, 0), (1, 0) gives
        // (0, 0, 1), (1, 0, 1), (1, 0, 0), and the cross product is (0, 1, 0): clockwise corners
        // make the normal point up.
        const Vector3 a = data.positions[data.triangles[0]], b = data.positions[data.triangles[1]];
        const Vector3 across = glm::cross(b - a, data.positions[data.triangles[2]] - a);
        data.normals.assign(data.positions.size(), glm::normalize(across));  // all lies in one plane
    }
    target->Add<MeshRenderer>()->mesh = std::make_shared<Mesh>(std::move(data));
}

Vector3 LevelObjectsCreatorBase::GetRandomPositionFromNavmeshSurface(const NavigationSurface& surface, int layerMask) {
    constexpr float Height = 30, Depth = 31;
    const Bounds& bounds = surface.GetBounds();
    // Layer 3 fits a mask of 8, as 1 shifted by 3 is 8. If the surface's layer is not in the mask,
    // only hits of the physics line count.
    const bool isGround = (1u << surface.node->Layer()) & static_cast<uint32_t>(layerMask);
    // The bounds are a box that the outline need not fill, so a try may miss. Lines run from
    // height 30 down to -1, and ground outside that range is not found.
    for (int tries = 0; tries < 50; tries++) {
        const Vector3 above{Random::Float(bounds.min.x, bounds.max.x), Height, Random::Float(bounds.min.z, bounds.max.z)};
        const std::optional<Hit> thing = Physics::Line(above, above - Up * Depth, layerMask);
        const std::optional<Vector3> ground = isGround ? surface.GroundBelow(above, Depth) : std::nullopt;
        // The higher one wins: a thing with its top at 1.5 over ground at 0 gives 1.5.
        if (thing && (!ground || thing->point.y > ground->y)) return thing->point;
        if (ground) return *ground;
    }
    DebugLog::Log("LevelObjectsCreatorBase", DebugLevel::DLevel3,
                  "Could not find random position! Returned default center point of navmeshsurface");
    return bounds.Center();
}

// ---------------------------------------------------------------------------------------------------- decorations

std::vector<Node*> LevelObjectsCreatorBase::InstantiateDecosAroundEdges(const std::string& path,
                                                                        const LevelLayoutAssetBase& layout, Node* parent) {
    std::vector<Node*> made;
    for (const PointInfo& info : layout.DecorationPointInfos) {
        // Path and name are joined as they are, so the path has to bring its own separator. A
        // template that is not found is skipped, so indexes of the result need not match those of
        // the infos.
        const auto mold = ResLoadBase::LoadBundleAsset<Template>(path + info.moldName, TemplateEnding, 0);
        if (mold) made.push_back(Instantiate(mold, info.position, info.rotation, parent));
    }
    return made;
}

std::shared_ptr<Template> LevelObjectsCreatorBase::GetDecoMold(LevelThemeType theme, GlobalType type,
                                                               const LevelLayoutConfigsAsset& configs) {
    const auto objects = LevelLayoutConfigsAsset::Of(configs.ThemesDecorativeObjects, theme);
    // The full name is needed because the static table DecorativeObjects hides the struct of that
    // name inside this class.
    const auto found = std::ranges::find(objects, type, &game::DecorativeObjects::globalType);
    return found == objects.end() ? nullptr : found->Mold();
}

void LevelObjectsCreatorBase::LoadAreaMassDecorations(LevelThemeType theme, const LevelLayoutConfigsAsset& configs) {
    // A type listed without a decoration still gets an entry, with a null template, so finding the
    // key does not prove that there is a piece.
    AreaMassDecorativeObjects.clear();
    for (const auto& objects : LevelLayoutConfigsAsset::Of(configs.ThemesAreaMassDecorativeObjects, theme))
        if (!AreaMassDecorativeObjects.emplace(objects.globalType, objects.Mold()).second)
            engine::Log::Error("{} is listed twice among the pieces of {}; the first one counts", NameOf(objects.globalType),
                               NameOf(theme));
}

void LevelObjectsCreatorBase::LoadDecorativeObjects(const std::string& path, std::span<const GlobalType> types) {
    DecorativeObjects.clear();
    const auto all = ResLoadBase::LoadBundleAssetAll<Template>(path, "", 0);
    for (GlobalType type : types) {
        if (DecorativeObjects.contains(type)) continue;
        std::vector<std::shared_ptr<Template>> molds;
        // Names match by part: a type called Tree would also take a template TreeStump, and one
        // template may serve several types.
        for (const auto& mold : all)
            if (mold && mold->name.find(NameOf(type)) != std::string::npos) molds.push_back(mold);
        if (!molds.empty()) DecorativeObjects.emplace(type, std::move(molds));
    }
}

}  // namespace game
