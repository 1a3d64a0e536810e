#include "engine/assets/TemplateFile.h"

#include <gmock/gmock.h>

#include "engine/core/Log.h"
#include "engine/scene/Template.h"
#include "tests/engine/assets/TestContent.h"

namespace engine {
namespace {

class TemplateFileTest : public testing::Test {
protected:
    static void SetUpTestSuite() {
        PrepareTestContent();
        static auto bundle =
            OpenBundle("bundleresources",
                       ZipOf({
                           {"Prefabs/Street.prefab",
                            R"({ "tag": "Street", "components": [ { "type": "Crate", "strength": 8, "icon": "Post/Icon" } ],
                "children": [ { "name": "Post", "children": [ { "name": "Icon", "components": [ "Lamp" ] } ] } ] })"},
                           {"Prefabs/Snake.prefab", R"({ "base": "Prefabs/Tail.prefab" })"},
                           {"Prefabs/Tail.prefab", R"({ "children": [ { "base": "Prefabs/Snake.prefab" } ] })"},
                       }));
    }

    // A template of that text, and what the log said to it.
    std::shared_ptr<Template> Read(std::string text) {
        LogCapture capture;
        auto decoded = DecodeTemplate({"Prefabs/Test.prefab", std::move(text), "Test.prefab"});
        auto begun = decoded->Begin();
        auto finished = decoded->Finish();
        EXPECT_EQ(finished, begun);
        log = capture.Text();
        return AssetAs<Template>(finished);
    }

    std::string log;
};

TEST_F(TemplateFileTest, BuildsNodesWithComponents) {
    auto made = Read(R"({
        // Comments are welcome.
        "layer": "Obstacle", "position": [0, 0.5, 0], "rotation": [0, 90, 0], "scale": 2,
        "components": [ "Lamp", { "type": "Crate", "enabled": false, "strength": 9, "material": "Steel" } ],
        "children": [ { "name": "Icon", "tag": "Sign", "active": false }, {} ]
    })");
    EXPECT_EQ(log, "");
    Node* root = made->root;
    EXPECT_EQ(root->Name(), "Test");
    EXPECT_EQ(root->Layer(), 2);
    EXPECT_EQ(root->LocalPosition(), Vector3(0, 0.5f, 0));
    EXPECT_NEAR(root->Forward().x, 1, 1e-6);
    EXPECT_EQ(root->LocalScale(), Vector3(2));
    ASSERT_EQ(root->Components().size(), 2u);
    auto* crate = root->Get<Crate>();
    EXPECT_FALSE(crate->IsEnabled());
    EXPECT_EQ(crate->material, Material::Steel);
    EXPECT_EQ(crate->filled, 9);
    ASSERT_EQ(root->ChildCount(), 2);
    EXPECT_EQ(root->Child(0)->Tag(), "Sign");
    EXPECT_FALSE(root->Child(0)->IsActive());
    EXPECT_TRUE(root->IsTemplate());
}

TEST_F(TemplateFileTest, FindsNodesByTheNearestNameThatFits) {
    auto made = Read(R"({
        "components": [ { "type": "Crate", "icon": "B/Icon", "lamps": [ "A/Icon", "Icon:Lamp:2", "/A/Icon" ] }, "Lamp" ],
        "children": [
            { "name": "A", "components": [ { "type": "Crate", "icon": "Icon", "lamp": "/", "lamps": [ "B" ] } ],
              "children": [ { "name": "Icon", "components": [ "Lamp" ] } ] },
            { "name": "B", "children": [
                { "name": "Deep", "components": [ { "type": "Crate", "icon": ".", "lamp": "Icon" } ] },
                { "name": "Icon", "components": [ "Lamp" ], "children": [ { "name": "B" } ] } ], "components": [ "Lamp" ] } ]
    })");
    Node *root = made->root, *a = root->Find("A"), *b = root->Find("B");
    EXPECT_EQ(a->Get<Crate>()->icon, a->Find("Icon"));
    EXPECT_EQ(a->Get<Crate>()->lamp, root->Get<Lamp>());
    EXPECT_EQ(a->Get<Crate>()->lamps[0], b->Get<Lamp>());
    EXPECT_EQ(b->Find("Deep")->Get<Crate>()->icon, b->Find("Deep"));
    EXPECT_EQ(b->Find("Deep")->Get<Crate>()->lamp, b->Find("Icon")->Get<Lamp>());
    auto* crate = root->Get<Crate>();
    EXPECT_EQ(crate->icon, b->Find("Icon"));
    ASSERT_EQ(crate->lamps.size(), 3u);
    EXPECT_EQ(crate->lamps[0], a->Find("Icon")->Get<Lamp>());
    EXPECT_EQ(crate->lamps[2], a->Find("Icon")->Get<Lamp>());
    EXPECT_EQ(log, "Test.prefab:2: components[0].lamps[1]: \"Icon\" may be one of several nodes: say more of its path\n");
}

TEST_F(TemplateFileTest, ChangesWhatItBuildsOn) {
    auto made = Read(R"({
        "base": "Prefabs/Street.prefab", "components": [ { "type": "Crate", "material": "Steel" }, "Lamp" ],
        "children": [ { "base": "Prefabs/Street.prefab", "name": "Second", "changes": { "Post/Icon:Lamp": { "brightness": 6 } } } ],
        "changes": { "Post/Icon": { "active": false, "components": [ { "type": "Lamp", "brightness": 4 } ],
                                    "children": [ { "name": "New" } ] } }
    })");
    EXPECT_EQ(log, "");
    Node* root = made->root;
    EXPECT_EQ(root->Name(), "Test");
    EXPECT_EQ(root->Tag(), "Street");
    auto* crate = root->Get<Crate>();
    EXPECT_EQ(crate->strength, 8);
    EXPECT_EQ(crate->material, Material::Steel);
    Node* icon = root->Find("Post/Icon");
    EXPECT_EQ(crate->icon, icon);
    EXPECT_FALSE(icon->IsActive());
    EXPECT_TRUE(icon->Find("New"));
    EXPECT_EQ(icon->Get<Lamp>()->brightness, 4);
    Node* second = root->Find("Second");
    EXPECT_EQ(second->Get<Crate>()->icon, second->Find("Post/Icon"));
    EXPECT_EQ(second->Get<Crate>()->icon->Get<Lamp>()->brightness, 6);

    Node* copy = Instantiate(made);
    EXPECT_EQ(copy->Get<Crate>()->icon, copy->Find("Post/Icon"));
}

TEST_F(TemplateFileTest, SaysWhatIsWrongAndWhere) {
    const std::pair<std::string, std::string> cases[] = {
        {R"({ "components": [ "Crates" ] })", R"(1: components[0]: expected a known component type, not "Crates")"},
        {R"({ "components": [ {} ] })", "1: components[0]: expected a known component type, not null"},
        {"{ \"components\": [\n{ \"type\": \"Crate\",\n  \"strenght\": 2\n} ] }",
         "3: components[0].strenght: there is no such field"},
        {R"({ "components": [ { "type": "Crate", "strength": "much" } ] })", R"(strength: expected a whole number)"},
        {R"({ "components": [ { "type": "Crate", "material": "Steal" } ] })",
         R"(material: expected one of Wood, Steel, not "Steal")"},
        {R"({ "components": [ { "type": "Crate", "icon": "Nobody" } ] })", R"(icon: there is no node "Nobody")"},
        {R"({ "components": [ { "type": "Crate", "lamp": "." } ] })", "lamp: Test has no component that fits here"},
        {R"({ "components": [ { "type": "Crate", "picture": "Sprites/None.png" } ] })",
         R"(picture: there is no asset "Sprites/None.png")"},
        {R"({ "components": [ { "type": "Crate", "picture": "Prefabs/Street.prefab" } ] })",
         "is a Template, which doesn't fit here"},
        {R"({ "layer": "Obstacles" })", R"(layer: expected the name of a layer, not "Obstacles")"},
        {R"({ "layer": "" })", "layer: expected the name of a layer"},
        {R"({ "children": [ {}, { "postion": [1, 2, 3] } ] })", "children[1].postion: a node has no such member"},
        {R"({ "base": "Prefabs/Street.prefab", "changes": { "Post/Icons": {} } })",
         "changes.Post/Icons: the base has no such node"},
        {R"({ "base": "Prefabs/Street.prefab", "changes": { "Post:Lamp": {} } })",
         "changes.Post:Lamp: the base has no such component"},
        {R"({ "base": "Prefabs/Snake.prefab" })", "the template builds on itself"},
        {R"({ "children": {} })", "children: expected a list of nodes"},
        {"[]", "1: expected a node"},
    };
    for (const auto& [text, message] : cases) {
        Read(text);
        EXPECT_THAT(log, testing::HasSubstr(message)) << text;
        EXPECT_EQ(std::ranges::count(log, '\n'), 1) << log;
    }
}

}  // namespace
}  // namespace engine
