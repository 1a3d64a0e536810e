/*
 * Builds a fixed street out of the project's own models and shaders, for a benchmark to draw. The
 * constructor opens a headless window, reads the models, sets the shader values and the camera,
 * and then sets out the scene. Place copies a named node of the street model, Shade lays a shadow
 * on the ground, and Put does both for things that stand beside or on the track. Nothing is left
 * to chance, so the picture is the same each time. A file that can't be read ends the construction
 * with an exception.
 */
#include "bench/engine/graphics/Street.h"

#include <stdexcept>

#include "engine/assets/AssetReader.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ContentFolder.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/ModelFile.h"
#include "engine/graphics/Shader.h"
#include "engine/graphics/ShaderValues.h"
#include "engine/graphics/Types.h"
#include "engine/platform/Application.h"
#include "engine/platform/Window.h"
#include "engine/scene/Node.h"
#include "tests/ProjectFolder.h"

using namespace engine;

namespace {

std::string Load(const std::string& path) {
    std::string bytes;
    if (!ReadFile(path, bytes)) throw std::runtime_error("missing: " + path);
    return bytes;
}

// The files themselves, whether they have been packed or not.
std::string Content() {
    return ProjectFolder + "/content/";
}

// Finish completes the decoding before the return, so the template can be copied at once.
std::shared_ptr<Template> ReadModel(const std::string& name) {
    return AssetAs<Template>(DecodeModel({name, Load(Content() + "bundleresources/Models/" + name)})->Finish());
}

// Each call reads the file and makes a new shader, so a material for many nodes is made once and
// shared, as the shadows and coins do.
std::shared_ptr<Material> MakeMaterial(const std::string& shader) {
    return std::make_shared<Material>(std::make_shared<Shader>(Load(Content() + "bundleresources/Shaders/" + shader), shader));
}

void OpenWindow(int width, int height) {
    AssetReader::Get().Add(std::make_shared<ContentFolder>(std::string(Assets::BuiltInName), Content() + "builtin"));
    RegisterGraphicsTypes();
    Window::Open({.title = "street", .width = width, .height = height, .headless = true, .keepsTime = false});
    Graphics::JoinFrame();
}

}  // namespace

// The comma opens the window before the first model is read. Members are initialized in the order
// in which the class declares them, so street must stay ahead of shadow and sky, or their shaders
// would be made before there is a window.
Street::Street(int width, int height)
    : street((OpenWindow(width, height), ReadModel("street.glb"))),
      shadow(MakeMaterial("Shadow.glsl")),
      sky(MakeMaterial("Background.glsl")) {
    ShaderValues& global = ShaderValues::Global();
    global.SetFloat("_ConstantHCurveStrength", -0.0022f);
    global.SetFloat("_ConstantVCurveStrength", -0.0011f);
    // The same point as the camera's position below; move both together.
    global.SetVector("_ViewPoint", {0, 3.75f, -4, 0});

    camera = Node::Make("Camera")->Add<Camera>();
    camera->node->SetPosition({0, 3.75f, -4});
    camera->node->LookAt({0, 1.75f, 6});
    camera->fieldOfView = 56;
    camera->near = 0.1f;
    camera->far = 400;

    // 27 pieces, each 6 long, from z = -6 to 150: the first lies behind the camera at -4, so the
    // ground has no gap in front of it.
    for (int step = -1; step < 26; step++) {
        auto z = static_cast<float>(step) * 6;
        Place("lane_left", -2, 0, z);
        Place("lane_middle", 0, 0, z);
        Place(step == 1 || step == 9 ? "lane_puddle" : "lane_right", 2, 0, z);
        Place("ground_lawn", 0, 0, z);
    }
    // Six stretches of 24. Every second one swaps the house models, so that neighbours differ.
    for (int stretch = 0; stretch < 6; stretch++) {
        auto z = static_cast<float>(stretch) * 24;
        bool far = stretch % 2;
        Put(far ? "cottage" : "cottage_rose", 8.4f, z + 5, 3.2f, 4, 3);
        Put(far ? "townhouse_mint" : "townhouse", 8.2f, z + 15.5f, 3, 3, 3);
        Put(far ? "townhouse" : "townhouse_mint", -7.8f, z + 14, 3, 3, 3);
        Put(far ? "cottage_rose" : "cottage", -8, z + 25, 3.2f, 4, 3);
        Put("tree", 6.3f, z + 10.6f, 1.7f, 1.6f, 2.6f, 0);
        Put("tree_blossom", 6.6f, z + 21, 1.7f, 1.6f, 2.6f, 50);
        Put("tree_blossom", -6.4f, z + 19, 1.7f, 1.6f, 2.6f, 70);
        Put("tree", -6.5f, z + 9, 1.7f, 1.6f, 2.6f, 10);
        // The first pair names the type, which the bare braces after it take over.
        for (auto [x, along] : {std::pair(5.6f, 1.5f), {5.6f, 13.2f}, {-5.6f, 16.6f}, {-5.6f, 5.2f}})
            Put("bush", x, z + along, 0.6f, 0.9f);
        for (auto [x, along] : {std::pair(3.9f, 13.5f), {-3.9f, 6.0f}}) Put("lamp", x, z + along, 0.3f, 0.3f);
        for (auto [x, along] : {std::pair(4.6f, 18.0f), {-4.6f, 10.5f}}) Put("bench", x, z + along, 0.6f, 1.2f);
        Place("flags", 0, 0, z + 18);
    }
    Put("barrier", -2, 10, 1.2f, 0.9f);
    Put("crate", 0, 19, 1.2f, 0.9f);
    Put("cart", 2, 22, 1.2f, 0.9f);
    Put("gate", -2, 27, 1.2f, 0.9f);
    Put("crate", 0, 42, 1.2f, 0.9f);
    Put("cart", -2, 46, 1.2f, 0.9f);
    auto gold = MakeMaterial("Coin.glsl");
    Picture colors(3, 1);
    colors.pixels = {{255, 201, 60}, {255, 224, 144}, {255, 159, 75}};
    gold->SetMainTexture(std::make_shared<Texture>(colors));
    for (int i = 0; i < 10; i++) {
        // Coins rise in a parabola over the crate at z = 19. At z = 7 arc is -2.86, the term falls
        // below 0 and the coin stays at 0.62; at z = 19.25 arc is 0.06 and it hangs at about 2.12.
        float z = 7 + static_cast<float>(i) * 1.75f, arc = (z - 19) / 4.2f;
        coins.push_back(Place("coin", 0, 0.62f + std::max(0.0f, 1.5f - arc * arc), z, static_cast<float>(i) * 17 - 20));
        coins.back()->Get<MeshRenderer>()->SetSharedMaterial(gold);
        // The shadow stays on the ground however high the coin is.
        Shade(0, 0, z, 0.4f, 0.3f);
    }
    Place("sky", 0, -14, 118)->Get<MeshRenderer>()->SetSharedMaterial(sky);

    runner = Instantiate(ReadModel("runner.glb"));
    runner->SetPosition({0, 0, 1.2f});
    Shade(0, 0, 1.2f, 0.5f, 0.45f);
}

Node* Street::Place(const char* name, float x, float y, float z, float yaw) {
    return Instantiate(street->root->Find(name), {x, y, z}, FromAngles({0, yaw, 0}));
}

// The small lift keeps the shadow from flickering against the ground in the same plane.
void Street::Shade(float x, float y, float z, float width, float length) {
    Node* shade = Place("shadow", x, y + 0.012f, z);
    shade->SetLocalScale({width, 1, length});
    shade->Get<MeshRenderer>()->SetSharedMaterial(shadow);
}

// With its shadow, which falls away from the sun.
void Street::Put(const char* name, float x, float z, float width, float length, float tall, float yaw) {
    // The ground has three heights: a bush at x = 5.6 stands at 0.3, a lamp at 3.9 at 0.17, a
    // crate on the track at 0.
    float y = std::abs(x) > 5 ? 0.3f : std::abs(x) > 3 ? 0.17f : 0;
    // A negative yaw, the default, means by side: a bench at x = -4.6 is turned by 180, a barrier
    // at -2 isn't.
    Place(name, x, y, z, yaw >= 0 ? yaw : x < -3 ? 180 : 0);
    // The offset grows with the height: a tree of 2.6 throws its shadow 1.3 along x and 1.82 along
    // z.
    Shade(x + tall * 0.5f, y, z + tall * 0.7f, width, length);
}
