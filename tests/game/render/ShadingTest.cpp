/*
 * Steps small scenes frame by frame and reads back what the components wrote: a material's texture
 * offset, a blend shape's weight or the corners of a generated mesh. The components hang on the
 * shared node or on a child of it, so the order of adding them and of setting their fields decides
 * what they find. The edge tests build on the same fixture and read their mesh right after the
 * node is activated.
 */
#include <gmock/gmock.h>

#include "engine/graphics/SkinnedMeshRenderer.h"
#include "game/app/MainBase.h"
#include "game/render/BillboardSprite.h"
#include "game/render/BlendShapeDriver.h"
#include "game/render/PolygonEdgeHighlight.h"
#include "game/render/PolygonShape.h"
#include "game/render/Types.h"
#include "tests/engine/scene/SceneTest.h"

namespace game {
namespace {

class ShadingTest : public SceneTest {
protected:
    static void SetUpTestSuite() { RegisterRenderTypes(); }
    Node* thing = Node::Make("Thing");
};

TEST_F(ShadingTest, ABillboardFacesTheCameraAndBeginsByItsPlace) {
    MainBase::ActiveCamera = Node::Make("Camera")->Add<Camera>();
    auto* renderer = thing->Add<MeshRenderer>();
    auto* sprite = thing->Add<BillboardSprite>();
    sprite->TilingX = sprite->TilingY = 6;
    thing->SetPosition({0, 0, 7.5f});  // half of the way through all frames: the first one of row 3
    // No time passes here, so the sprite takes its starting picture, 18 of 6 x 6, before the clock
    // moves.
    RunFrames(1, 0);
    MainBase::ActiveCamera->node->SetPosition({5, 0, 7.5f});
    RunFrames(1, 0.04f);
    // The camera stands at +x, so a forward of -x means that the sprite's forward axis points away
    // from the camera.
    EXPECT_NEAR(thing->Forward().x, -1, 1e-5f);
    // One step from picture 18 gives 19: column 1 and row 3, hence the offset 1/6 and 3/6.
    EXPECT_EQ(renderer->SharedMaterial()->MainTextureOffset(), Vector2(1 / 6.0f, 0.5f));
    // 0.01 is too short for another step, so the offset must stay.
    RunFrames(1, 0.01f);
    EXPECT_EQ(renderer->SharedMaterial()->MainTextureOffset(), Vector2(1 / 6.0f, 0.5f));
    // 19 + 17 = 36 = 6 x 6, which wraps to picture 0.
    RunFrames(17, 0.04f);
    EXPECT_EQ(renderer->SharedMaterial()->MainTextureOffset(), Vector2(0, 0)) << "after the last one comes the first";
}

TEST_F(ShadingTest, ABillboardOfOneFrameHasNoMaterialOfItsOwn) {
    auto shared = std::make_shared<Material>();
    thing->Add<MeshRenderer>()->SetSharedMaterial(shared);
    auto* sprite = thing->Add<BillboardSprite>();
    sprite->AnimationImages = 1;
    sprite->AnimationLengthWorldSpaceZ = 0;
    RunFrames(3);
    // Equal pointers show that the renderer still holds the very material it was given, not a
    // copy.
    EXPECT_EQ(thing->Get<MeshRenderer>()->SharedMaterial(), shared);
}

TEST_F(ShadingTest, ABoneGivesAMeshItsShape) {
    auto* renderer = thing->Add<SkinnedMeshRenderer>();
    auto* driver = thing->Add<BlendShapeDriver>();
    driver->shapeIndex = 1;
    // No bone has been assigned yet, and the frame has to pass without one.
    RunFrames();
    driver->bone = Node::Make("Bone");
    driver->bone->SetLocalPosition({0.25f, -1, 1.5f});
    driver->bone->SetLocalAngles({0, 45, 0});
    using enum BlendShapeDriveMode;
    struct Case {
        BlendShapeDriveMode mode;
        float most, weight;
    };
    // The weight is the value divided by the maximum, times 100, and is not clamped: 1.5 / 1 gives
    // 150 and -1 / 1 gives -100. The last row has a maximum of 0 and expects the 50 that the row
    // before it has already set, so their order matters.
    for (Case c : {Case{LocalPositionZ, 1, 150},
                   {LocalPositionY, 1, -100},
                   {LocalPositionX, 1, 25},
                   {LocalRotationX, 90, 50},
                   {LocalRotationY, 90, 50},
                   {LocalRotationY, 0, 50}}) {
        driver->driveMode = c.mode;
        driver->maxValue = c.most;
        RunFrames();
        EXPECT_NEAR(renderer->shapeWeights.at(1), c.weight, 0.01f) << NameOf(c.mode) << " " << c.most;
    }
}

class EdgeTest : public ShadingTest {
protected:
    // The node sleeps until the fields are set, because activating it is what generates the mesh.
    // A maxLines of -1 sets no limit.
    PolygonEdgeHighlight* Add(int maxLines = -1, bool atStart = true) {
        Node* line = Node::Make("Line", thing);
        line->SetActive(false);
        line->Add<MeshRenderer>();
        auto* edge = line->Add<PolygonEdgeHighlight>();
        edge->maxLines = maxLines;
        edge->generateAtStart = atStart;
        line->SetActive(true);
        return edge;
    }
    static const MeshData& DataOf(const PolygonEdgeHighlight* edge) { return edge->Component::Get<MeshRenderer>()->mesh->Data(); }
};

TEST_F(EdgeTest, ALineGoesAroundTheShape) {
    thing->Add<PolygonShape>()->points = {{0, 0}, {0, 2}, {2, 2}, {2, 0}};  // clockwise: outside is to the left
    const MeshData& data = DataOf(Add());
    // Four edges with 4 corners each make 16 positions, and two triangles for each edge make 24
    // indices.
    ASSERT_EQ(data.positions.size(), 16u);
    EXPECT_EQ(data.triangles.size(), 24u);
    // Along the left side upwards: on the edge itself, and a quarter to its right, where neighbours meet on the diagonal.
    const Vector3 wanted[] = {{0.25f, 0.25f, 0}, {0, 0, 0}, {0.25f, 1.75f, 0}, {0, 2, 0}};
    // The corners of an edge come as inner start, outer start, inner end, outer end.
    for (int i = 0; i < 4; i++) EXPECT_LT(glm::distance(data.positions[i], wanted[i]), 1e-5f) << i;
    // Position 6 is the inner end of the second edge, 4 + 2.
    EXPECT_LT(glm::distance(data.positions[6], {1.75f, 1.75f, 0}), 1e-5f);
}

TEST_F(EdgeTest, TakesWhatThereIs) {
    EXPECT_TRUE(DataOf(Add()).positions.empty()) << "neither shape nor mesh";
    MeshData triangle;
    triangle.positions = {{0, 0, 5}, {0, 1, 5}, {1, 0, 5}};
    thing->Add<MeshRenderer>()->mesh = std::make_shared<Mesh>(triangle);
    // The mesh of the parent serves when there is no shape: 3 edges x 4 corners.
    EXPECT_EQ(DataOf(Add()).positions.size(), 12u);
    EXPECT_EQ(DataOf(Add(2)).positions.size(), 8u);
    EXPECT_EQ(DataOf(Add(99)).positions.size(), 12u) << "no more than there are";
    // A scale of zero must not lead to a division that leaves corners infinite or undefined.
    thing->SetLocalScale({0, 0, 0});
    for (const Vector3& corner : DataOf(Add()).positions) EXPECT_FALSE(std::isnan(corner.x) || std::isinf(corner.x));

    auto* later = Add(-1, false);
    // Without generation at the start the renderer stays off until generate() is called.
    EXPECT_FALSE(later->Component::Get<MeshRenderer>()->IsEnabled());
    later->generate();
    EXPECT_TRUE(later->Component::Get<MeshRenderer>()->IsEnabled());
}

}  // namespace
}  // namespace game
