/*
 * Builds small binary glTF files in memory and checks what DecodeModel makes of them. MakeCube
 * returns a writer whose JSON a test may change before File packs it with the collected numbers;
 * decoding then gives an object from which Finish takes the whole template and FinishPart single
 * meshes or clips by name. The files are right-handed and the engine isn't, so many expected
 * values are mirrored in x. The last test damages files in different ways and expects an exception
 * for each.
 */
#include <nlohmann/json.hpp>

#include <cstring>

#include "engine/graphics/ModelClip.h"
#include "engine/graphics/ModelFile.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/Template.h"
#include "tests/engine/graphics/GraphicsTest.h"

namespace engine {

namespace {

// Writes ".glb" files.
class ModelWriter {
public:
    // Lists made up only of pairs that begin with a string become JSON objects, so the extra
    // braces are what makes arrays here. Node 0 is the only root until a test replaces the scenes.
    nlohmann::json json = {{"asset", {{"version", "2.0"}}}, {"scene", 0}, {"scenes", {{{"nodes", {0}}}}}};

    // The count is in elements, not in floats: 24 of "VEC3" need 72 numbers. 5126 and, below, 5123
    // are glTF's codes for floats and unsigned shorts.
    int Add(const char* type, int count, const std::vector<float>& numbers) {
        return Add(type, 5126, count, numbers.data(), numbers.size() * sizeof(float));
    }
    int Add(const std::vector<uint16_t>& indexes) {
        return Add("SCALAR", 5123, static_cast<int>(indexes.size()), indexes.data(), indexes.size() * sizeof(uint16_t));
    }

    AssetFile File() {
        // Both chunks must fill whole groups of 4 bytes, and their lengths include the filling.
        // The JSON is filled with spaces, so that it still parses: 101 bytes become 104.
        binary.resize((binary.size() + 3) / 4 * 4);
        json["buffers"] = {{{"byteLength", binary.size()}}};
        std::string text = json.dump();
        text.resize((text.size() + 3) / 4 * 4, ' ');
        std::string file;
        // Writes the first 4 bytes of the value as they lie in memory, which on a little-endian
        // machine is the form the format asks for.
        auto number = [&](size_t value) { file.append(reinterpret_cast<const char*>(&value), 4); };
        // The total length counts the file's head of 12 bytes and the two chunk heads of 8 bytes
        // each, together 28.
        file += "glTF", number(2), number(28 + text.size() + binary.size());
        number(text.size()), file += "JSON" + text;
        // The length is given because the name of this chunk ends with a zero byte, at which a
        // plain literal would stop.
        number(binary.size()), file += std::string("BIN\0", 4) + binary;
        return {"Models/test.glb", file};
    }

private:
    int Add(const char* type, int kind, int count, const void* bytes, size_t size) {
        // The offset is taken before the bytes are added and the length leaves out the filling.
        // Filling up afterwards lets the next view begin at a multiple of 4: three indexes take 6
        // bytes, and the next view starts 8 further on.
        json["bufferViews"].push_back({{"buffer", 0}, {"byteOffset", binary.size()}, {"byteLength", size}});
        json["accessors"].push_back(
            {{"bufferView", json["bufferViews"].size() - 1}, {"componentType", kind}, {"count", count}, {"type", type}});
        binary.append(static_cast<const char*>(bytes), size);
        binary.resize((binary.size() + 3) / 4 * 4);
        return static_cast<int>(json["accessors"].size()) - 1;
    }

    std::string binary;
};

// A cube of half size 0.5. Each face has, seen from outside, a green lower left, a red lower right and a blue upper left
// corner; its texture has (0, 0) at the upper left, as such files do.
ModelWriter MakeCube() {
    std::vector<float> positions, colors, places;
    std::vector<uint16_t> indexes;
    const Vector3 outs[] = {{0, 0, 1}, {0, 0, -1}, {1, 0, 0}, {-1, 0, 0}, {0, 1, 0}, {0, -1, 0}};
    for (const Vector3& out : outs) {
        // The upper and the lower face can't use y as their up, since it is parallel to their out,
        // so they take z.
        Vector3 up = out.y == 0 ? Vector3(0, 1, 0) : Vector3(0, 0, 1);
        Vector3 right = glm::cross(up, out);  // these files are right-handed
        auto first = static_cast<uint16_t>(positions.size() / 3);
        for (Vector2 corner : {Vector2(0, 0), Vector2(1, 0), Vector2(1, 1), Vector2(0, 1)}) {
            // Each face has four corners of its own, 24 in all, because neighbouring faces differ
            // in colour. For the face towards +z, corner (0, 0) lands at (-0.5, -0.5, 0.5).
            Vector3 position = (out + right * (corner.x * 2 - 1) + up * (corner.y * 2 - 1)) * 0.5f;
            positions.insert(positions.end(), {position.x, position.y, position.z});
            Vector3 color = corner == Vector2(0, 0) ? Vector3(0, 1, 0) : corner.x == 0 ? Vector3(0, 0, 1) : Vector3(1, 0, 0);
            colors.insert(colors.end(), {color.x, color.y, color.z});
            places.insert(places.end(), {corner.x, 1 - corner.y});
        }
        // Seen from outside the corners run counter-clockwise, which is the front in glTF.
        for (int corner : {0, 1, 2, 0, 2, 3}) indexes.push_back(static_cast<uint16_t>(first + corner));
    }
    ModelWriter model;
    // Braced lists are evaluated from left to right, so the positions become accessor 0, then
    // colours and texture places, and the indexes last. The test with damaged files counts on
    // accessor 0 being the positions.
    nlohmann::json attributes = {{"POSITION", model.Add("VEC3", 24, positions)},
                                 {"COLOR_0", model.Add("VEC3", 24, colors)},
                                 {"TEXCOORD_0", model.Add("VEC2", 24, places)}};
    model.json["meshes"] = {{{"name", "data"}, {"primitives", {{{"attributes", attributes}, {"indices", model.Add(indexes)}}}}}};
    model.json["nodes"] = {{{"name", "Cube"}, {"mesh", 0}}};
    return model;
}

using ModelTest = GraphicsTest;

TEST_F(ModelTest, LooksAsItWasMade) {
    MakeCamera();
    auto paint = std::make_shared<Material>(std::make_shared<Shader>(R"(
#ifdef VERTEX
out vec4 paint;
void main() {
    paint = color;
    gl_Position = ToScreen(ToWorld(position));
}
#else
in vec4 paint;
out vec4 result;
void main() { result = paint; }
#endif
)"));
    Node* cube = Instantiate(AssetAs<Template>(DecodeModel(MakeCube().File())->Finish()));
    EXPECT_EQ(cube->Name(), "Cube");
    cube->Get<MeshRenderer>()->SetSharedMaterial(paint);
    // Turns each of the six faces to the camera once.
    const Vector3 views[] = {{0, 0, 0}, {0, 180, 0}, {0, 90, 0}, {0, 270, 0}, {90, 0, 0}, {270, 0, 0}};
    for (const Vector3& angles : views)
        for (float mirror : {1.0f, -1.0f}) {
            SCOPED_TRACE(fmt::format("{} {} mirror {}", angles.x, angles.y, mirror));
            cube->SetAngles(angles);
            // Mirrors along the axis of the cube that lies across the view; after a quarter turn
            // around y that is its z. The picture is then swapped left to right, and the places
            // read below follow the sign.
            cube->SetLocalScale(angles.y == 0 || angles.y == 180 ? Vector3(mirror, 1, 1) : Vector3(1, 1, mirror));
            Picture picture = Look();
            // The faces above and below may stand on their head; their corners still turn the same way.
            Color32 green = At(picture, -0.48f * mirror, -0.48f), red = At(picture, 0.48f * mirror, -0.48f);
            // If green isn't at the lower left, the face may be turned by half, so both colours
            // are sought at the opposite corners. A face that was mirrored by mistake fails either
            // way.
            if (angles.x != 0 && green.g < 200)
                green = At(picture, 0.48f * mirror, 0.48f), red = At(picture, -0.48f * mirror, 0.48f);
            EXPECT_THAT(green, IsAbout(Green, 30));
            EXPECT_THAT(red, IsAbout(Red, 30));
        }
}

TEST_F(ModelTest, KeepsItsNodesPartsAndClips) {
    ModelWriter model = MakeCube();
    model.json["nodes"] = {{{"name", "Cube"}, {"mesh", 0}, {"translation", {1, 2, 3}}, {"children", {1}}},
                           {{"name", "Arm"}, {"rotation", {0, 0.6, 0, 0.8}}, {"scale", {2, 3, 4}}},
                           {{"name", "Other"}}};
    // With two roots in the scene, both hang below a node named after the file, "test".
    model.json["scenes"] = {{{"nodes", {0, 2}}}};
    int times = model.Add("SCALAR", 2, {0, 1.5f});
    model.json["animations"] = {{{"name", "wave"},
                                 {"samplers",
                                  {{{"input", times}, {"output", model.Add("VEC3", 2, {0, 0, 0, 1, 2, 3})}},
                                   {{"input", times},
                                    {"output", model.Add("VEC4", 2, {0, 0, 0, 1, 0.1f, 0.2f, 0.3f, 0.4f})},
                                    {"interpolation", "STEP"}}}},
                                 {"channels",
                                  {{{"sampler", 0}, {"target", {{"node", 0}, {"path", "translation"}}}},
                                   {{"sampler", 1}, {"target", {{"node", 1}, {"path", "rotation"}}}}}}}};
    std::unique_ptr<DecodedAsset> decoded = DecodeModel(model.File());
    auto made = AssetAs<Template>(decoded->Finish());
    EXPECT_EQ(made->root->Name(), "test");
    // Changing handedness negates x in places, and y and z in rotations. Quaternion takes w first,
    // whereas the file has it last.
    EXPECT_EQ(made->root->Find("Cube")->LocalPosition(), Vector3(-1, 2, 3));
    Node* arm = made->root->Find("Cube/Arm");
    EXPECT_EQ(arm->LocalRotation(), Quaternion(0.8f, 0, -0.6f, 0));
    EXPECT_EQ(arm->LocalScale(), Vector3(2, 3, 4));

    // The mesh is called "data" in the file but is found by the name of its node, and it must be
    // the very object that the template uses.
    auto mesh = AssetAs<Mesh>(decoded->FinishPart("Cube"));
    EXPECT_EQ(mesh, made->root->Find("Cube")->Get<MeshRenderer>()->mesh);
    // The first corner was written with v = 1, since the file counts from the top; the loader
    // turns it over to 0.
    EXPECT_EQ(mesh->Data().texture[0][0], Vector2(0, 0)) << "(0, 0) is the lower left corner here";
    EXPECT_EQ(decoded->FinishPart("Cone"), nullptr);

    ModelClip clip;
    // Catches the clip on its way to becoming an asset. Only a result other than null is checked
    // later, so any asset will do. The function refers to a local variable and is static state, so
    // it is taken back once the clip has been made.
    ModelClip::MakeAssetsWith([&](ModelClip taken) {
        clip = std::move(taken);
        return std::make_shared<Sprite>();
    });
    EXPECT_NE(decoded->FinishPart("wave"), nullptr);
    ModelClip::MakeAssetsWith(nullptr);
    EXPECT_EQ(clip.length, 1.5f);
    ASSERT_EQ(clip.channels.size(), 2);
    EXPECT_EQ(clip.channels[0].path, "Cube");
    EXPECT_EQ(clip.channels[0].values[1], Vector4(-1, 2, 3, 0));
    EXPECT_EQ(clip.channels[1].path, "Cube/Arm");
    EXPECT_EQ(clip.channels[1].between, ModelClip::Between::Step);
    // The values keep the file's order with w last, unlike the constructor of Quaternion, and have
    // y and z negated as well.
    EXPECT_EQ(clip.channels[1].values[1], Vector4(0.1f, -0.2f, -0.3f, 0.4f));
}

TEST_F(ModelTest, IsDrawnWhenItsBonesAreMissing) {
    ModelWriter model = MakeCube();
    // The reference stays valid while Add appends to other members, because the JSON library keeps
    // the members of an object in a map.
    nlohmann::json& part = model.json["meshes"][0]["primitives"][0];
    std::vector<float> ones(24 * 4, 1);
    // Every corner names bone 1, but the file has no skin at all. The mesh also gets a shape, and
    // must be drawn all the same.
    part["attributes"]["WEIGHTS_0"] = part["attributes"]["JOINTS_0"] = model.Add("VEC4", 24, ones);
    part["targets"] = {{{"POSITION", part["attributes"]["POSITION"]}}};
    MakeCamera();
    Instantiate(AssetAs<Template>(DecodeModel(model.File())->Finish()));
    EXPECT_NE(At(Look(), 0, 0), Black);
}

TEST_F(ModelTest, IsPulledByItsBonesAsAWhole) {
    ModelWriter model = MakeCube();
    nlohmann::json& attributes = model.json["meshes"][0]["primitives"][0]["attributes"];
    std::vector<float> shares;
    // Shares rounded to bytes may add up to less than one: 2 x 127 / 255 is about 0.996. They must
    // be scaled to a sum of 1, here 0.5 each, or the corners would be drawn towards the origin.
    for (int i = 0; i < 24; i++) shares.insert(shares.end(), {127 / 255.0f, 127 / 255.0f, 0, 0});
    attributes["WEIGHTS_0"] = model.Add("VEC4", 24, shares);
    attributes["JOINTS_0"] = model.Add("VEC4", 24, std::vector<float>(24 * 4, 0));
    model.json["nodes"] = {{{"name", "Cube"}, {"mesh", 0}, {"skin", 0}}, {{"name", "Bone"}}};
    model.json["scenes"] = {{{"nodes", {0, 1}}}};
    model.json["skins"] = {{{"joints", {1}}}};
    auto mesh = AssetAs<Mesh>(DecodeModel(model.File())->FinishPart("Cube"));
    ASSERT_EQ(mesh->Data().weights.size(), 24);
    for (const MeshData::Weights& weights : mesh->Data().weights) EXPECT_EQ(weights.shares, Vector4(0.5f, 0.5f, 0, 0));
}

TEST_F(ModelTest, RefusesDamagedFiles) {
    using Change = std::function<void(nlohmann::json&)>;
    const std::pair<const char*, Change> changes[] = {
        {"no scene", [](auto& json) { json.erase("scenes"); }},
        {"accessor too long", [](auto& json) { json["accessors"][0]["count"] = 1'000'000; }},
        {"view beyond the end", [](auto& json) { json["bufferViews"][0]["byteOffset"] = 1'000'000; }},
        {"corner that isn't there", [](auto& json) { json["accessors"][0]["count"] = 3; }},
        {"accessor of no kind", [](auto& json) { json["accessors"][0].erase("componentType"); }},
        {"missing accessor", [](auto& json) { json["meshes"][0]["primitives"][0]["attributes"]["POSITION"] = 77; }},
        {"missing mesh", [](auto& json) { json["nodes"][0]["mesh"] = 5; }},
        {"node below itself", [](auto& json) { json["nodes"][0]["children"] = {0}; }},
        {"missing node", [](auto& json) { json["nodes"][0]["children"] = {9}; }},
    };
    for (const auto& [name, change] : changes) {
        // Each change gets a fresh cube, so no damage hides another. With a count of 3, for
        // instance, the positions are intact but the indexes go up to 23.
        ModelWriter model = MakeCube();
        change(model.json);
        try {
            DecodeModel(model.File());
            ADD_FAILURE() << name;
        } catch (const std::exception& exception) {
            EXPECT_THAT(exception.what(), testing::Not(testing::HasSubstr("\n"))) << "the log has one line for it";
        }
    }
    // Indexes and bones given as floats must be checked before they are converted: for a negative,
    // a too large or an undefined number the conversion itself has no defined result in C++.
    for (float none : {-1.0f, 1e9f, std::nanf("")}) {
        for (const char* user : {"indices", "JOINTS_0"}) {
            ModelWriter model = MakeCube();
            auto& part = model.json["meshes"][0]["primitives"][0];
            bool isIndex = user == std::string("indices");
            auto& place = isIndex ? part[user] : part["attributes"][user];
            place = isIndex ? model.Add("SCALAR", 3, std::vector<float>{0, 1, none})
                            : model.Add("VEC4", 24, std::vector<float>(96, none));
            // Bones count only together with shares, so the same numbers serve as both.
            if (!isIndex) part["attributes"]["WEIGHTS_0"] = place;
            EXPECT_THROW(DecodeModel(model.File()), std::exception) << user << " " << none;
        }
    }
    AssetFile cut = MakeCube().File();
    // The head still states the full length, while half of the bytes are gone.
    cut.bytes.resize(cut.bytes.size() / 2);
    EXPECT_THROW(DecodeModel(cut), std::exception);
}

}  // namespace

}  // namespace engine
