/*
 * Measures how the shaders bend the track by drawing a small square and finding it in the picture.
 * The fixture sets the global curve values, and BendAt returns the sideways and upward shift at a
 * distance along z. The last test checks that culling goes by the bent place of a thing and not by
 * the place of its node, which it reads from the number of draw calls.
 */
#include "tests/engine/graphics/GraphicsTest.h"

namespace engine {

namespace {

// Looks down on the track from above: x to the right, z up in the picture.
class BendTest : public GraphicsTest {
protected:
    BendTest() {
        ShaderValues& global = ShaderValues::Global();
        global.SetVector("_ViewPoint", {0, 0, ViewZ, 7});
        global.SetFloat("_ConstantHCurveStrength", 0.004f);
        global.SetFloat("_ConstantVCurveStrength", -0.003f);
        // The last character picks the stretch and the second one the kind. The first pair runs
        // from ViewZ - 20 to ViewZ + 30, where the second takes over until ViewZ + 80. Names with
        // a V get the vertical strength.
        for (const char* name : {"_Curve1", "_Curve2", "_VCurve1", "_VCurve2"}) {
            bool first = name[std::string_view(name).size() - 1] == '1';
            global.SetFloat(name + std::string("Start"), first ? ViewZ - 20 : ViewZ + 30);
            global.SetFloat(name + std::string("Length"), 50);
            global.SetFloat(name + std::string("Strength"), name[1] == 'V' ? 1.5f : 0.003f);
        }
    }

    // How far a small square is moved sideways and upwards.
    Vector2 BendAt(float z) {
        Node* dot = Show(Square(0.3f), Paint(Red), {0, 0, z})->node;
        Camera* camera = MakeCamera();
        camera->halfHeight = 20;
        camera->node->SetPosition({0, 0, -100});
        Vector2 sum(0);
        int count = 0;
        // The wide look shows 40 units from top to bottom and brings the camera near the square.
        // The close one shows 2 units, so a pixel covers a twentieth of the length and the place
        // is that much more exact.
        for (float half : {20.0f, 1.0f}) {  // first a rough look, then a close one
            camera->halfHeight = half;
            Picture picture = Look();
            sum = {0, 0}, count = 0;
            for (int y = 0; y < Size; y++)
                for (int x = 0; x < Size; x++)
                    if (picture.At(x, y) == Red) sum += Vector2(x + 0.5f, y + 0.5f), count++;
            // The count stays zero after leaving, which the check below reports.
            if (!count) break;
            // The mean pixel becomes a share of the picture, then a place from -1 to 1, then
            // units. At three quarters of the width and a half height of 20 this is (0.75 * 2 - 1)
            // * 20 = 10 units.
            Vector2 place = (sum / static_cast<float>(count) / static_cast<float>(Size) * 2.0f - 1.0f) * half;
            camera->node->SetPosition(camera->node->Position() + Vector3(place, 0));
        }
        EXPECT_GT(count, 0) << "out of sight at " << z;
        // The camera began at x and y zero and has moved onto the square, so its own position is
        // the bend.
        Vector2 bend = camera->node->Position();
        // Both go at once, or the next call would also find this square and draw with this camera.
        DestroyNow(dot);
        DestroyNow(camera->node);
        return bend;
    }

    static constexpr float ViewZ = 100;
};

TEST_F(BendTest, BeginsGentlyAtTheViewPoint) {
    // At the view point and behind it nothing may move, and just ahead the bend has to begin
    // without a jump.
    for (float behind : {0.0f, 5.0f}) EXPECT_LT(glm::length(BendAt(ViewZ - behind)), 0.002f);
    EXPECT_LT(glm::length(BendAt(ViewZ + 1)), 0.05f);
    EXPECT_GT(glm::length(BendAt(ViewZ + 40)), 2);
}

TEST_F(BendTest, FollowsItsFormula) {
    ShaderValues& global = ShaderValues::Global();
    // With the constant bends and the first pair at zero, only the second pair is left to measure.
    for (const char* name : {"_ConstantHCurveStrength", "_ConstantVCurveStrength"}) global.SetFloat(name, 0);
    global.SetFloat("_Curve1Strength", 0);
    global.SetFloat("_VCurve1Strength", 0);
    // The second pair begins 30 units ahead and is 50 long.
    EXPECT_LT(glm::length(BendAt(ViewZ + 29)), 0.002f);
    constexpr float strength = 0.003f;
    // These lie 25, 50 and 90 units into the second pair, so at its middle, at its end and past
    // it.
    Vector2 middle = BendAt(ViewZ + 55), end = BendAt(ViewZ + 80), beyond = BendAt(ViewZ + 120);
    // Sideways the shift grows with the square of the distance up to the middle, 0.003 * 625 =
    // 1.875, and doubles to 3.75 by the end. Upwards it is a hill that reaches its full 1.5 in the
    // middle and is back at zero afterwards.
    EXPECT_NEAR(middle.x, strength * 25 * 25, 0.01f);
    EXPECT_NEAR(middle.y, 1.5f, 0.01f);
    EXPECT_NEAR(end.x, strength * 2 * 25 * 25, 0.01f);
    EXPECT_NEAR(beyond.x, end.x, 0.01f) << "straight on, beside the old way";
    EXPECT_NEAR(beyond.y, 0, 0.002f);

    global.SetKeyword("EDITOR_EDIT_MODE", true);
    EXPECT_LT(glm::length(BendAt(ViewZ + 55)), 0.002f);
}

TEST_F(BendTest, DrawsWhatItBringsIntoView) {
    Camera* camera = MakeCamera();
    camera->node->SetPosition({0, 0, ViewZ});
    camera->orthographic = false;
    camera->fieldOfView = 40;
    ShaderValues::Global().SetFloat("_ConstantHCurveStrength", -0.01f);
    // This shader goes straight from world to screen without the bend, so its things must be
    // culled by where they really stand.
    auto plain = std::make_shared<Material>(std::make_shared<Shader>(R"(
#ifdef VERTEX
void main() { gl_Position = ToScreen(ToWorld(position)); }
#else
out vec4 result;
void main() { result = vec4(1.0); }
#endif
)"));
    // With a field of view of 40 degrees, about 22 units to each side are visible at a distance of
    // 60. At x = 40 the square is out of sight unless the bend brings it in.
    MeshRenderer* thing = Show(Square(3), Paint(Red), {40, 0, ViewZ + 60});  // bent to about 4
    Look();
    EXPECT_EQ(Graphics::GetCounts().calls, 1);
    thing->SetSharedMaterial(plain);
    Look();
    EXPECT_EQ(Graphics::GetCounts().calls, 0) << "its shader leaves it where it is";
    thing->SetSharedMaterial(Paint(Red));
    thing->node->SetPosition({0, 0, ViewZ - 20});
    Look();
    EXPECT_EQ(Graphics::GetCounts().calls, 0) << "behind the camera";

    // The second case has the same centre as the first but is stretched to 100 units, from ViewZ +
    // 10 to ViewZ + 110. Its near end is hardly bent and stays visible, so testing the centre
    // alone would wrongly drop it.
    struct {
        Vector3 place, scale;
        int calls;
    } cases[] = {{{0, 0, ViewZ + 60}, {1, 1, 1}, 0},    // bent out of view
                 {{0, 0, ViewZ + 60}, {1, 1, 100}, 1},  // begins before the bend
                 {{60, 0, ViewZ + 60}, {1, 1, 1}, 1},
                 {{120, 0, ViewZ + 60}, {1, 1, 1}, 0}};
    // Two triangles at different depths give the mesh a length along z, which a flat square lacks
    // and which the scale needs to work on.
    MeshData box;
    for (float z : {-0.5f, 0.5f})
        for (Vector2 corner : {Vector2(-3, -3), {-3, 3}, {3, 3}}) box.positions.emplace_back(corner, z);
    box.triangles = {0, 1, 2, 3, 4, 5};
    thing->mesh = std::make_shared<Mesh>(box);
    ShaderValues::Global().SetFloat("_ConstantHCurveStrength", -0.02f);
    for (auto& [place, scale, calls] : cases) {
        thing->node->SetPosition(place);
        thing->node->SetLocalScale(scale);
        Look();
        EXPECT_EQ(Graphics::GetCounts().calls, calls) << place.x << " " << scale.z;
    }
}

}  // namespace

}  // namespace engine
