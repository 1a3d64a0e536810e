/*
 * Checks how cameras map points, in what order and on which layers they draw, whom they tell about
 * it and how they draw into a texture. The tests build a small scene, call Look for a frame or
 * Draw for one camera, and then compare single pixels. In At the picture runs from -1 to 1 in both
 * directions.
 */
#include "tests/engine/graphics/GraphicsTest.h"

namespace engine {

namespace {

using CameraTest = GraphicsTest;

TEST_F(CameraTest, LeadsPointsToTheViewportAndBack) {
    struct Case {
        const char* name;
        std::function<void(Camera&)> set;
    };
    // The same checks run for each kind of projection, including a matrix given from outside.
    const Case cases[] = {
        {"perspective", [](Camera&) {}},
        {"narrow", [](Camera& camera) { camera.SetAspect(0.5f); }},
        {"orthographic", [](Camera& camera) { camera.orthographic = true, camera.halfHeight = 30; }},
        {"own projection", [](Camera& camera) { camera.ownProjection = glm::perspectiveRH_NO(0.5f, 2.0f, 1.0f, 500.0f); }},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(test.name);
        Node* node = Node::Make("Camera");
        auto* camera = node->Add<Camera>();
        // Mapping points must work for a camera that is switched off.
        camera->SetEnabled(false);
        node->SetPosition({3, 20, -7});
        node->SetAngles({10, 40, 0});
        test.set(*camera);

        Vector3 ahead = node->Position() + node->Forward() * 100.0f, right = ahead + node->Right() * 5.0f;
        Vector3 seen = camera->WorldToViewport(ahead), seenRight = camera->WorldToViewport(right + node->Up() * 3.0f);
        // A point straight ahead lands in the middle, and z is the distance in world units, 100
        // here, not a depth from 0 to 1.
        EXPECT_LT(glm::distance(seen, Vector3(0.5f, 0.5f, 100)), 1e-3f);
        EXPECT_GT(seenRight.x, seen.x);
        EXPECT_GT(seenRight.y, seen.y);
        EXPECT_LT(glm::distance(camera->ViewportToWorld(camera->WorldToViewport(right)), right), 0.01f);
    }
}

TEST_F(CameraTest, DrawInTheirOrderWhatTheirLayersHold) {
    // The camera with the higher number is made first, so the order of drawing cannot come from
    // the order of creation.
    Camera* second = MakeCamera(2);
    Camera* first = MakeCamera(1);
    first->background = ToColor(Blue);
    first->layers = 1 << 3;
    second->layers = 1 << 5 | 1 << 6;
    // The second camera keeps the colours of the first but forgets their depth. That lets the
    // green square at z = 9 cover the red one at z = 1 in the right half.
    second->clearMode = ClearMode::Depth;
    second->viewport = {{0.5f, 0}, {1, 1}};

    Show(Square(0.5f), Paint(Red), {0, 0, 1})->node->SetLayer(3);
    Show(Square(0.5f), Paint(Green), {0, 0, 9})->node->SetLayer(5);  // farther, but drawn by the later camera
    Picture picture = Look();
    EXPECT_EQ(At(picture, -0.9f, 0), Blue);
    EXPECT_EQ(At(picture, -0.2f, 0), Red);
    EXPECT_EQ(At(picture, 0.5f, 0), Green);
    EXPECT_EQ(At(picture, 0.9f, 0.9f), Blue) << "the second camera clears only depth";

    second->node->SetActive(false);
    // Red shows here once the second camera is off, so it had been drawn there and then covered.
    EXPECT_EQ(At(Look(), 0.2f, 0), Red);
}

struct Watcher : Component, CameraListener {
    std::string told;
    std::shared_ptr<Material> material;
    void OnBeforeCull(Camera&) override { told += "cull "; }
    // The colour is set before the throw and must still reach this very frame. The exception is
    // logged once and neither stops the drawing nor the call to OnAfterDraw.
    void OnBeforeDraw(Camera&) override {
        told += "draw ";
        material->SetColor("_Color", ToColor(Green));
        throw std::runtime_error("a fault");
    }
    void OnAfterDraw(Camera&) override { told += "drawn"; }
};

TEST_F(CameraTest, TellsItsListenersBeforeAndAfter) {
    LogCapture log;
    Camera* camera = MakeCamera();
    auto* watcher = camera->node->Add<Watcher>();
    watcher->material = Paint(Red);
    Show(Square(1), watcher->material);
    EXPECT_EQ(At(Look(), 0, 0), Green);
    EXPECT_EQ(watcher->told, "cull draw drawn");
    EXPECT_EQ(log.Count("a fault"), 1);
}

TEST_F(CameraTest, DrawsIntoATextureOnDemand) {
    Camera* camera = MakeCamera();
    // A camera that is switched off still draws when asked directly.
    camera->SetEnabled(false);
    camera->target = RenderTexture::Make(64, 32);
    Show(Square(0.5f), Paint(Red), {0.5f, 0.5f, 0});
    camera->Draw();
    // ReadPixel counts rows from below: 24 of 32 lies in the upper half, where the square is.
    EXPECT_EQ(camera->target->ReadPixel(40, 24), Red);
    EXPECT_EQ(camera->target->ReadPixel(24, 24), Black);
    // Row 7 is row 24 counted from the other end, so a picture read upside down would be red here.
    EXPECT_EQ(camera->target->Read().At(40, 7), Black);

    LogCapture log;
    // A size that cannot be made gives null and one line in the log, not an exception.
    EXPECT_EQ(RenderTexture::Make(1 << 20, 16), nullptr);
    EXPECT_EQ(log.Count("render texture"), 1);
}

}  // namespace

}  // namespace engine
