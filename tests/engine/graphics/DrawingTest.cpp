/*
 * Checks how meshes, skins, particles, lines and lights reach the screen, and what the renderer
 * saves on the way. A test makes a camera, puts things before it with Show, draws a frame with
 * Look and reads pixels with At. The savings can't be seen in the picture, so they are read from
 * Graphics::GetCounts: calls and triangles are compared right after the frame they belong to,
 * while programs grow from frame to frame and are compared with an earlier count.
 */
#include <filesystem>

#include "engine/graphics/DebugLines.h"
#include "engine/graphics/ImmediateDrawing.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/graphics/SkinnedMeshRenderer.h"
#include "engine/platform/Application.h"
#include "engine/scene/Template.h"
#include "tests/engine/graphics/GraphicsTest.h"

namespace engine {

namespace {

using DrawingTest = GraphicsTest;

TEST_F(DrawingTest, ShowsFrontsOnlyAlsoWhenMirrored) {
    MakeCamera();
    MeshRenderer* thing = Show(Square(0.3f), Paint(Red), {-0.5f, 0, 0});
    // Mirroring one axis reverses the winding of the triangles on the screen, so the renderer has
    // to swap which side it leaves out. Mirroring x and y together is only a half turn. Mirroring
    // z really turns the face away, so nothing may show.
    for (Vector3 scale : {Vector3(1), Vector3(-1, 1, 1), Vector3(-1, -1, 1), Vector3(1, 1, -1)}) {
        thing->node->SetLocalScale(scale);
        EXPECT_EQ(At(Look(), -0.5f, 0), scale.z > 0 ? Red : Black) << scale.x << scale.y << scale.z;
    }
    thing->node->SetLocalScale(Vector3(1));
    thing->node->SetAngles({0, 180, 0});
    EXPECT_EQ(At(Look(), -0.5f, 0), Black) << "its back";
}

TEST_F(DrawingTest, BlendsSeeThroughThingsFromFarToNear) {
    MakeCamera();
    // Each sheet covers half of what lies behind it. From far to near, blue is halved from 128 to
    // 64 to 32, green from 128 to 64, and red stays at 128. Any other order gives other numbers,
    // so the picture proves the sorting.
    std::vector<std::pair<Color32, float>> sheets{{{255, 0, 0, 128}, 1}, {{0, 255, 0, 128}, 2}, {{0, 0, 255, 128}, 3}};
    auto byPlace = [](const auto& a, const auto& b) { return a.second < b.second; };
    // The list starts sorted by z, so next_permutation passes through all six orders of creation
    // before it reports the end. The nodes must be gone before the next round, or their sheets
    // would blend into it.
    do {
        std::vector<Node*> nodes;
        for (auto& [color, z] : sheets)
            for (float place : {z, std::nanf("")})  // what is nowhere doesn't disturb the order of the others
                nodes.push_back(Show(Square(1), Paint(color, "#pragma blend alpha\n"), {0, 0, place})->node);
        EXPECT_THAT(At(Look(), 0, 0), IsAbout(Color32{128, 64, 32}, 2));
        for (Node* node : nodes) DestroyNow(node);
    } while (std::ranges::next_permutation(sheets, byPlace).found);
}

TEST_F(DrawingTest, FollowsQueueNumbersFirst) {
    MakeCamera();
    // Without a depth test the far square covers whatever was drawn before it, so the colour tells
    // which came last: number 2001 puts it after the near one, 1999 before it.
    auto near = Paint(Red), far = Paint(Green, "#pragma depth off\n#pragma queue 2001\n");
    Show(Square(1), near, {0, 0, 1});
    Show(Square(1), far, {0, 0, 5});
    EXPECT_EQ(At(Look(), 0, 0), Green);
    far->SetQueue(1999);
    EXPECT_EQ(At(Look(), 0, 0), Red);
    // A number set by hand outlasts a change of shader, even to one that names no queue.
    far->SetShader(near->GetShader());
    EXPECT_EQ(far->Queue(), 1999);
}

TEST_F(DrawingTest, DrawsTwoHundredOfAKindInOneCall) {
    MakeCamera();
    auto mesh = Square(0.02f);
    // Mesh and material are made once and shared, which lets the things be joined into one call.
    // The pixels read belong to the first and the last of them: number 199 stands in column 19 and
    // row 9, at x 0.95 and y 0.9.
    auto material = Paint(Red);
    for (int i = 0; i < 200; i++)
        Show(mesh, material, {static_cast<float>(i % 20) / 10 - 0.95f, static_cast<float>(i / 20) / 10, static_cast<float>(i)});
    Picture picture = Look();
    EXPECT_EQ(Graphics::GetCounts().calls, 1);
    EXPECT_EQ(At(picture, -0.95f, 0), Red);
    EXPECT_EQ(At(picture, 0.95f, 0.9f), Red);
}

TEST_F(DrawingTest, SparesWhatNobodySees) {
    Camera* camera = MakeCamera();
    MeshRenderer* thing = Show(Square(0.5f), Paint(Red));
    thing->farMesh = Square(0.1f);
    // The camera stands at z -10, so the thing is 10 away at first and 25 away at z 15, beyond the
    // 20 from which the small mesh replaces the large one.
    thing->farFrom = 20;
    EXPECT_EQ(At(Look(), 0.3f, 0), Red);
    thing->node->SetPosition({0, 0, 15});
    Picture simpler = Look();
    EXPECT_EQ(At(simpler, 0, 0), Red);
    EXPECT_EQ(At(simpler, 0.3f, 0), Black);

    // Something large beside the far end of the view: neither its edges nor its end alone tell.
    camera->orthographic = false;
    camera->far = 100;
    thing->farMesh = nullptr;
    // The thing still stands at z 15, so the box begins at z 85, just before the view ends at 90,
    // and goes on to 415. Bounds set by hand take effect without any change to the corners, as the
    // count of calls shows.
    thing->mesh->SetBounds({{-300, -1, 70}, {-100, 1, 400}});
    Look();
    EXPECT_EQ(Graphics::GetCounts().calls, 0);
}

TEST_F(DrawingTest, SparesTheEndsOfALongMeshThatNobodySees) {
    MakeCamera();
    const std::array<float, 5> row{-3, -0.5f, 0, 0.5f, 3};  // the view reaches from -1 to 1
    auto mesh = std::make_shared<Mesh>();
    MeshData& data = mesh->Edit();
    std::vector<MeshRenderer::Section> sections;
    for (float x : row) {
        const auto first = static_cast<uint32_t>(data.positions.size());
        // The corner is stored first and its index after it. The count of indexes grows by three
        // for each triangle, so its remainder runs through 0, 1 and 2.
        for (Vector3 corner : {Vector3(x - 0.1f, -0.1f, 0), Vector3(x, 0.2f, 0), Vector3(x + 0.1f, -0.1f, 0)})
            data.positions.push_back(corner), data.triangles.push_back(first + static_cast<uint32_t>(data.triangles.size()) % 3);
        // A section names the index at which it ends, not its length: 3, 6, 9 and so on. Its box
        // is in the mesh's own space, so it has to follow the node.
        sections.push_back({static_cast<uint32_t>(data.triangles.size()), {{x - 0.1f, -0.1f, 0}, {x + 0.1f, 0.2f, 0}}});
    }
    MeshRenderer* thing = Show(mesh, Paint(Red));
    thing->sections = sections;

    struct Case {
        float place;
        std::vector<float> seen;  // of the row, where they stand then
    };
    // At 1.2, for example, the triangle from -0.5 stands at 0.7, while the one from 0 reaches from
    // 1.1 to 1.3 and is just outside. At 1.8 the view falls into the gap between -1.1 and 1.2, so
    // not one triangle may be drawn.
    for (const Case& now : {Case{0, {-0.5f, 0, 0.5f}}, {3, {0}}, {-3, {0}}, {1.2f, {0.7f}}, {-1.2f, {-0.7f}}, {1.8f, {}}}) {
        thing->node->SetPosition({now.place, 0, 0});
        const Picture picture = Look();
        EXPECT_EQ(Graphics::GetCounts().triangles, std::ssize(now.seen)) << now.place;
        for (float x : now.seen) EXPECT_EQ(At(picture, x, 0), Red) << now.place;
    }
}

TEST_F(DrawingTest, LooksTheSameFarAlongTheTrack) {
    Camera* camera = MakeCamera();
    camera->orthographic = false;
    // The tilt mixes z into the other axes of the view, so rounding of large places would shift
    // the picture. At 65536 neighbouring floats are 1/128 apart, yet every pixel must be equal.
    camera->node->SetAngles({20, 10, 0});
    MeshRenderer* thing = Show(Square(1), Paint(Red));
    Picture near;
    for (float z : {0.0f, 65536.0f}) {
        camera->node->SetPosition({-1, 2.5f, z});
        thing->node->SetPosition({0, 0.5f, z + 5});
        Picture picture = Look();
        if (z == 0) near = picture;
        EXPECT_TRUE(picture.pixels == near.pixels) << z;
    }
    // Guards against two pictures that agree only because both are empty.
    EXPECT_NE(near.pixels, Picture(Size, Size, Black).pixels);
}

TEST_F(DrawingTest, RehearsesWhatItWillShow) {
    MakeCamera();
    auto things = std::make_shared<Template>("Things");
    auto* square = things->root->Add<MeshRenderer>();
    square->mesh = Square(1);
    square->SetSharedMaterial(Paint(Red));
    auto* sparks = Node::Make("Sparks", things->root)->Add<ParticleSystem>();
    sparks->SetSharedMaterial(Paint(Green));
    sparks->node->SetActive(false);

    int before = Graphics::GetCounts().programs;
    // A rehearsal prepares the programs of a template that isn't in the scene, including those of
    // inactive nodes such as the sparks. The first frame stays black and yet counts two programs
    // more; when the things appear, none may be added.
    Graphics::Rehearse(things);
    EXPECT_EQ(Look().pixels, Picture(Size, Size, Black).pixels);
    EXPECT_EQ(Graphics::GetCounts().programs, before + 2);
    Instantiate(things);
    EXPECT_EQ(At(Look(), 0, 0), Red);
    EXPECT_EQ(Graphics::GetCounts().programs, before + 2);
}

TEST_F(DrawingTest, KeepsTheOrderOfSeeThroughThingsAtOneSpot) {
    MakeCamera();
    Node* other = Show(Square(1), Paint(Blue))->node;
    Node* below = Show(Square(1), Paint(Red, "#pragma blend alpha\n"), {0, 0, -1})->node;
    Show(Square(1), Paint(Green, "#pragma blend alpha\n"), {0, 0, -1});
    // Both sheets are opaque in effect and equally far, so the one made later lies on top.
    // Switching a node off and on must not move it to the end of the order, or the red sheet would
    // come out above the green one.
    for (Node* changed : {other, below}) {
        EXPECT_EQ(At(Look(), 0, 0), Green);
        changed->SetActive(false);
        changed->SetActive(true);
        EXPECT_EQ(At(Look(), 0, 0), Green);
    }
}

TEST_F(DrawingTest, DrawsTheLastTriangleOfALargeMesh) {
    MakeCamera();
    auto mesh = std::make_shared<Mesh>();
    MeshData& data = mesh->Edit();
    // The three corners that matter get the numbers 69997 to 69999. In 16 bits they would wrap to
    // 4461 to 4463 and pick other corners.
    data.positions.resize(69'997);
    for (Vector3 corner : {Vector3(-1, -1, 0), Vector3(-1, 1, 0), Vector3(1, 1, 0)}) {
        data.triangles.push_back(static_cast<uint32_t>(data.positions.size()));
        data.positions.push_back(corner);
    }
    mesh->Upload();
    // Uploading gives up the copy in memory, but the count of corners must outlive it.
    EXPECT_TRUE(mesh->Data().positions.empty());
    EXPECT_EQ(mesh->VertexCount(), 70'000);
    Show(mesh, Paint(Red));
    Picture picture = Look();
    EXPECT_EQ(At(picture, -0.5f, 0.5f), Red);
    EXPECT_EQ(At(picture, 0.5f, -0.5f), Black);
}

TEST_F(DrawingTest, ShowsWhatWasChangedInAMesh) {
    MakeCamera();
    auto mesh = Square(0.5f);
    Show(mesh, Paint(Red));
    Look();
    // The mesh has been drawn once already, so the change has to reach the graphics card again and
    // the bounds have to follow: 0.5 + 0.5 makes 1.
    for (Vector3& corner : mesh->EditShape().positions) corner.x += 0.5f;
    EXPECT_EQ(mesh->GetBounds().max.x, 1);
    Picture picture = Look();
    EXPECT_EQ(At(picture, 0.9f, 0), Red);
    EXPECT_EQ(At(picture, -0.2f, 0), Black);
    mesh->Edit() = {};
    EXPECT_EQ(At(Look(), 0.9f, 0), Black);
}

TEST_F(DrawingTest, GivesEachPartOfAMeshItsMaterial) {
    MakeCamera();
    auto mesh = Square(1);
    // Each part is a first index and a count. Square's first triangle is the upper left half and
    // its second the lower right, and the part's position in this list picks the material.
    mesh->Edit().parts = {{0, 3}, {3, 3}};
    MeshRenderer* thing = Show(mesh, Paint(Red));
    thing->SetSharedMaterial(Paint(Green), 1);
    Picture picture = Look();
    EXPECT_EQ(At(picture, -0.5f, 0.5f), Red);
    EXPECT_EQ(At(picture, 0.5f, -0.5f), Green);
}

TEST_F(DrawingTest, OwnMaterialsKeepTheirValues) {
    MakeCamera();
    auto shared = Paint(Red);
    MeshRenderer* own = Show(Square(0.3f), shared, {-0.5f, 0, 0});
    MeshRenderer* other = Show(Square(0.3f), shared, {0.5f, 0, 0});
    // The first call makes the copy and puts it in place of the shared material; later calls
    // return the same one. So the blue set afterwards on the shared material reaches only the
    // other thing.
    std::shared_ptr<Material> copy = own->OwnMaterial();
    EXPECT_EQ(own->OwnMaterial(), copy);
    EXPECT_EQ(own->SharedMaterial(), copy);
    EXPECT_NE(copy, shared);
    EXPECT_EQ(other->SharedMaterial(), shared);
    shared->SetColor("_Color", ToColor(Blue));
    Picture picture = Look();
    EXPECT_EQ(At(picture, -0.5f, 0), Red);
    EXPECT_EQ(At(picture, 0.5f, 0), Blue);
}

TEST_F(DrawingTest, TakesValuesFromMaterialElseGlobalElseShader) {
    MakeCamera();
    auto material = Paint(Red);
    Show(Square(1), material);
    // The global colour is set while the material has one of its own, which must win. Removing one
    // after the other uncovers the next source, down to the white default written in the shader.
    ShaderValues::Global().SetColor("_Color", ToColor(Blue));
    EXPECT_EQ(At(Look(), 0, 0), Red);
    material->Remove("_Color");
    EXPECT_EQ(At(Look(), 0, 0), Blue);
    ShaderValues::Global().Remove("_Color");
    EXPECT_EQ(At(Look(), 0, 0), White);
}

TEST_F(DrawingTest, SwitchesKeywordsByMaterialOrForAll) {
    MakeCamera();
    auto material = std::make_shared<Material>(std::make_shared<Shader>(R"(
#pragma keywords GREEN
#ifdef VERTEX
void main() { gl_Position = ToScreen(ToWorld(position)); }
#else
out vec4 result;
#ifdef GREEN
void main() { result = vec4(0.0, 1.0, 0.0, 1.0); }
#else
void main() { result = vec4(1.0, 0.0, 0.0, 1.0); }
#endif
#endif
)"));
    Show(Square(1), material);
    EXPECT_EQ(At(Look(), 0, 0), Red);

    // A warm-up leaves nothing to compile.
    auto small = RenderTexture::Make(8, 8);
    material->SetKeyword("GREEN", true);
    {
        ImmediateDrawing drawing(small);
        drawing.Discard();
        drawing.DrawTriangle(*material, {0, 0, 0}, {0, 1, 0}, {1, 0, 0});
        // The triangle must be drawn before its pixel can be read. Drawing it also compiles the
        // variant with the keyword, so the frame that follows finds it ready.
        drawing.Flush();
    }
    EXPECT_EQ(small->ReadPixel(1, 1), Green);
    int compiled = Graphics::GetCounts().programs;
    EXPECT_EQ(At(Look(), 0, 0), Green);
    EXPECT_EQ(Graphics::GetCounts().programs, compiled);

    material->SetKeyword("GREEN", false);
    ShaderValues::Global().SetKeyword("GREEN", true);
    EXPECT_EQ(At(Look(), 0, 0), Green);
}

TEST_F(DrawingTest, PaintsPlainlyWhenAShaderHasFaults) {
    MakeCamera();
    LogCapture log;
    auto material = std::make_shared<Material>(std::make_shared<Shader>("\n\nvoid main() { fault; }\n", "Shaders/Bad.glsl"));
    material->SetColor("_Color", ToColor(Green));
    Show(Square(1), material);
    EXPECT_EQ(At(Look(), 0, 0), Green);
    Look();
    EXPECT_EQ(log.Count("Shaders/Bad.glsl:3"), 1) << log.Text();
    EXPECT_THROW(Shader("#pragma blend sometimes"), std::runtime_error);
}

TEST_F(DrawingTest, PaintsPlainlyAboveTheLimitOfDetail) {
    MakeCamera();
    auto material = std::make_shared<Material>(std::make_shared<Shader>(R"(
#pragma detail 200
#ifdef VERTEX
void main() { gl_Position = ToScreen(ToWorld(position)); }
#else
out vec4 result;
void main() { result = vec4(0.0, 1.0, 0.0, 1.0); }
#endif
)"));
    material->SetColor("_Color", ToColor(Red));
    Show(Square(1), material);
    EXPECT_EQ(At(Look(), 0, 0), Green);
    // A shader is allowed up to and including the limit: 200 passes at 200 but not at 199, where
    // the plain paint takes the material's colour. The limit is static, so the value left here
    // holds for later tests too.
    Shader::SetDetailLimit(199);
    EXPECT_EQ(At(Look(), 0, 0), Red);
    Shader::SetDetailLimit(200);
    EXPECT_EQ(At(Look(), 0, 0), Green);
}

TEST_F(DrawingTest, EveryShaderOfTheGameCompiles) {
    LogCapture log;
    ImmediateDrawing drawing(RenderTexture::Make(8, 8));
    for (const char* folder : {"builtin/Shaders", "bundleresources/Shaders"})
        for (const auto& entry : std::filesystem::directory_iterator(Content() + folder)) {
            std::string source;
            ASSERT_TRUE(ReadFile(entry.path(), source));
            Material material(std::make_shared<Shader>(source, entry.path().filename().string()));
            // Drawing is what makes a variant compile, so a triangle is drawn for each. Keywords
            // stay on once set: the last triangle has all four, and the ones before it a growing
            // set.
            drawing.DrawTriangle(material, {0, 0, 0}, {0, 1, 0}, {1, 0, 0});
            for (const char* keyword : {"ANIMATED_OBJECT", "GRAYSCALE", "FILLED", "UNTIL_PASSED"}) {
                material.SetKeyword(keyword, true);
                drawing.DrawTriangle(material, {0, 0, 0}, {0, 1, 0}, {1, 0, 0});
            }
        }
    EXPECT_EQ(log.Text(), "");
}

TEST_F(DrawingTest, WhatTheRunnerHasPassedHidesHimNoMore) {
    std::string source;
    ASSERT_TRUE(ReadFile(Content() + "bundleresources/Shaders/Fading.glsl", source));
    auto material = std::make_shared<Material>(std::make_shared<Shader>(source));
    material->SetKeyword("UNTIL_PASSED", true);
    MakeCamera();
    Show(Square(0.9f), Paint(Green), {0, 0, 5});
    Show(Square(0.9f), material, {0, 0, 3});
    for (float runner : {0.0f, 3.0f, 4.5f}) {  // his z
        ShaderValues::Global().SetVector("_ViewPoint", {0, 0, runner, 0});
        // The fading sheet stands at z 3 and the green one behind it at 5. With the runner at 0 or
        // at 3 it still hides the green; at 4.5 he is past it.
        EXPECT_EQ(At(Look(), 0, 0) == Green, runner > 4) << runner;
    }
}

TEST_F(DrawingTest, BonesPullASkinAlong) {
    MakeCamera();
    MeshData data = Square(0.2f)->Data();
    data.weights.resize(4, {.bones = {1, 0, 0, 0}, .shares = {1, 0, 0, 0}});
    // A bind place undoes the rest place of its bone. With the bone at y 0.5 the two cancel out,
    // so the square first shows where its corners say.
    data.bindPlaces = {Matrix(1), glm::translate(Matrix(1), {0, -0.5f, 0})};  // the second bone rests half a unit up
    auto* skin = Node::Make("Figure")->Add<SkinnedMeshRenderer>();
    skin->mesh = std::make_shared<Mesh>(data);
    skin->SetSharedMaterial(Paint(Red));
    Node* root = Node::Make("Hips", skin->node);
    Node* bone = Node::Make("Head", root);
    skin->bones = {root, bone};
    bone->SetLocalPosition({0, 0.5f, 0});
    EXPECT_EQ(At(Look(), 0, 0), Red);

    root->SetLocalPosition({0.6f, 0, 0});
    // The bone now stands at (0.6, 0.5) and the square hung half a unit below it, so a quarter
    // turn lays it beside the bone at the same height. Exactly one of the two pixels checked may
    // be red.
    bone->SetLocalAngles({0, 0, 90});
    Picture picture = Look();  // it swings round the second bone
    EXPECT_EQ(At(picture, 0, 0), Black);
    EXPECT_EQ(At(picture, 0.9f, 0.5f), At(picture, 0.3f, 0.5f) == Red ? Black : Red);
}

TEST_F(DrawingTest, ShapesMoveCornersAsFarAsTheyWeigh) {
    MakeCamera();
    MeshData data = Square(0.1f)->Data();
    data.shapes = {{.positions = std::vector<Vector3>(4, {0.5f, 0, 0})}, {.positions = std::vector<Vector3>(4, {0, 0.5f, 0})}};
    auto* figure = Node::Make("Figure")->Add<SkinnedMeshRenderer>();
    figure->mesh = std::make_shared<Mesh>(data);
    figure->SetSharedMaterial(Paint(Red));
    // Weights are in percent and not limited to 0 to 100: 1.5 x 0.5 moves the square to x 0.75,
    // and -1 x 0.5 to y -0.5. Without weights it stays at rest.
    figure->shapeWeights = {150, -100};
    EXPECT_EQ(At(Look(), 0.75f, -0.5f), Red);
    figure->shapeWeights = {};
    EXPECT_EQ(At(Look(), 0, 0), Red);
}

TEST_F(DrawingTest, DebugLinesLastTheirTime) {
    MakeCamera();
    DebugLines::Draw({-1, 0, 0}, {1, 0, 0}, ToColor(Red));
    // A line without a time lasts one frame. This one must still be there in the second and be
    // gone after eight more.
    DebugLines::Draw({0, -1, 0}, {0, 1, 0}, ToColor(Green), 0.1f);
    Picture picture = Look();
    EXPECT_EQ(At(picture, 0.5f, 0), Red);
    EXPECT_EQ(At(picture, 0, 0.5f), Green);
    picture = Look();
    EXPECT_EQ(At(picture, 0.5f, 0), Black);
    EXPECT_EQ(At(picture, 0, 0.5f), Green);
    RunFrames(8);
    EXPECT_EQ(At(Look(), 0, 0.5f), Black);
}

TEST_F(DrawingTest, TheSunReachesTheShaders) {
    MakeCamera();
    // Without a material of its own the square gets one that answers to light. It faces -z, so
    // light that travels towards +z hits its front.
    Show(Square(1), nullptr);
    auto* light = Node::Make("Sun")->Add<Light>();
    light->ambientIntensity = 0;
    light->color = ToColor(White);
    light->node->SetForward({0, 0, 1});
    EXPECT_EQ(At(Look(), 0, 0), White) << "lit from the front";
    light->node->SetForward({0, 0, -1});
    EXPECT_EQ(At(Look(), 0, 0), Black);
    // Shaders get the direction towards the light, the opposite of the node's forward.
    EXPECT_EQ(ShaderValues::Global().GetVector("_LightDirection"), Vector4(0, 0, 1, 0));
}

}  // namespace

}  // namespace engine
