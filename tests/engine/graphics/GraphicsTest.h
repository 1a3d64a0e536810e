// A test that draws into a picture of 200 x 200 pixels and looks at it.
#pragma once

#include <gmock/gmock.h>

#include "engine/assets/AssetReader.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ContentFolder.h"
#include "engine/core/Log.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/Shader.h"
#include "engine/graphics/Types.h"
#include "engine/platform/Window.h"
#include "engine/scene/Node.h"
#include "tests/ProjectFolder.h"
#include "tests/engine/scene/SceneTest.h"

namespace engine {

// GoogleTest finds this by the namespace of its argument and uses it to show colours in failure
// messages.
inline void PrintTo(const Color32& color, std::ostream* stream) {
    *stream << fmt::format("({}, {}, {}, {})", color.r, color.g, color.b, color.a);
}

inline constexpr Color32 Black{0, 0, 0}, Red{255, 0, 0}, Green{0, 255, 0}, Blue{0, 0, 255}, White{255, 255, 255};

// The base of the graphics tests. The window is opened once and shared by the suites that follow,
// so whatever a test leaves in static state must be reset in the constructor.
class GraphicsTest : public SceneTest {
protected:
    static constexpr int Size = 200;

    // The files themselves, whether they have been packed or not.
    static std::string Content() { return ProjectFolder + "/content/"; }

    static void SetUpTestSuite() {
        // Suites of other names run this again in the same process; the window tells that
        // everything has been set up.
        if (Window::IsOpen()) return;
        AssetReader::Get().Add(std::make_shared<ContentFolder>(std::string(Assets::BuiltInName), Content() + "builtin"));
        RegisterGraphicsTypes();
        Window::Open({.title = "test", .width = Size, .height = Size, .headless = true, .keepsTime = false});
    }

    GraphicsTest() {
        Graphics::JoinFrame();
        Graphics::SetSamples(0);
        // Drops colours and keywords that an earlier test set for all shaders.
        ShaderValues::Global() = {};
    }

    // Sees x and y from -1 to 1, from z -10 on.
    static Camera* MakeCamera(int order = 0) {
        auto* camera = Node::Make("Camera")->Add<Camera>();
        // Distances from the camera are therefore z + 10. The window is square, so half a height
        // of 1 gives the same range across.
        camera->node->SetPosition({0, 0, -10});
        camera->orthographic = true;
        camera->halfHeight = 1;
        camera->far = 1000;
        camera->order = order;
        return camera;
    }

    // Paints "_Color" alone.
    static std::shared_ptr<Material> Paint(const Color32& color, const std::string& pragmas = "") {
        auto material = std::make_shared<Material>(std::make_shared<Shader>(pragmas + R"(
uniform vec4 _Color = vec4(1.0);
#ifdef VERTEX
void main() { gl_Position = ToScreen(Bend(ToWorld(position))); }
#else
out vec4 result;
void main() { result = _Color; }
#endif
)"));
        material->SetColor("_Color", ToColor(color));
        return material;
    }

    // A square of this half size that faces -z.
    static std::shared_ptr<Mesh> Square(float half) {
        MeshData data;
        // The corners run clockwise as seen from -z. The first triangle is the upper left half,
        // the second the lower right; tests that divide the mesh rely on it.
        data.positions = {{-half, -half, 0}, {-half, half, 0}, {half, half, 0}, {half, -half, 0}};
        data.triangles = {0, 1, 2, 0, 2, 3};
        return std::make_shared<Mesh>(data);
    }

    static MeshRenderer* Show(std::shared_ptr<Mesh> mesh, std::shared_ptr<Material> material, const Vector3& place = {0, 0, 0}) {
        auto* renderer = Node::Make("Thing")->Add<MeshRenderer>();
        renderer->mesh = std::move(mesh);
        renderer->SetSharedMaterial(std::move(material));
        renderer->node->SetPosition(place);
        return renderer;
    }

    // Draws a frame.
    static Picture Look() {
        // Running a frame also moves the scene on, so each look ages what lasts only for a time.
        RunFrames();
        return Graphics::Screenshot();
    }
    // x and y from -1 to 1.
    static Color32 At(const Picture& picture, float x, float y) {
        // With a size of 200, -1 gives pixel 0, 0 gives 100 and 0.5 gives 150. Exactly 1 gives
        // 200, one past the last pixel, so callers stay below it.
        return picture.At(static_cast<int>((x + 1) / 2 * Size), static_cast<int>((y + 1) / 2 * Size));
    }
};

// Compares each channel for itself, the tolerance included, and leaves alpha out.
MATCHER_P2(IsAbout, color, tolerance, "") {
    auto near = [](int a, int b, int most) { return std::abs(a - b) <= most; };
    return near(arg.r, color.r, tolerance) && near(arg.g, color.g, tolerance) && near(arg.b, color.b, tolerance);
}

}  // namespace engine
