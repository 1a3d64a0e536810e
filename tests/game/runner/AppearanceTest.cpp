/*
 * Dresses a character in the run scene and checks materials, light, the hat and what hangs at the
 * neck. The fixture builds two characters with models of their own and one common weapon, then
 * shows the first of them. Accessories load asynchronously through the fake bundle, so the last
 * test holds reads back, lets them finish together and checks that just the latest wish is worn.
 * The neck has to be looked up anew whenever another character is shown.
 */
#include "engine/graphics/MeshRenderer.h"
#include "game/config/AccessoriesAsset.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/ObjectGlobalInfoBase.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/modes/BasicRunnerController.h"
#include "tests/game/track/RunScene.h"

namespace game {
namespace {

class AppearanceTest : public RunScene {
protected:
    AppearanceTest() {
        resources->accessoriesAsset = std::make_shared<AccessoriesAsset>();
        // One row fewer than there are types, because None has no row: an accessory is found at
        // its value minus one.
        resources->accessoriesAsset->Accessories.resize(static_cast<size_t>(AccessoryType::COUNT) - 1);
        resources->characterInfoAsset = std::make_shared<CharacterInfoAsset>();
        for (CharacterType character : {CharacterType::Dovrin, CharacterType::Kelpa}) {
            auto look = std::make_shared<CharacterModelAsset>();
            look->model = MakeModel();
            look->hitWeapon = weapon;
            resources->characterInfoAsset->Characters.push_back({.Character = character, .characterModelAsset = look});
        }
        // Both looks already point to this template, so adding the renderer now serves either of
        // them.
        weapon->root->Add<MeshRenderer>();

        auto* modes = static_cast<BasicRunnerController*>(runner->Add("BasicRunnerController"));
        dressed = static_cast<MainCharacterController*>(runner->Add("MainCharacterController"));
        dressed->BasicRunner = modes;
        dressed->ActiveController = modes;
        dressed->DisableCharacter();  // he only stands there
        dressed->ShowCharacter(CharacterType::Dovrin);
        // MainModel is the body, and its first child is the neck. MakeModel therefore has to make
        // the neck before the other children.
        neck = dressed->MainModel->Child(0);
    }

    // What he wears hangs at a place of the model that is turned by a quarter.
    static std::shared_ptr<Template> MakeModel() {
        auto model = std::make_shared<Template>("Model");
        model->root->Add<StateMachine>();
        Node* body = Node::Make("Body", model->root);
        body->Add<MeshRenderer>();
        Node* neck = Node::Make("Neck", body);
        // The tilt makes it visible whether an accessory is turned back upright.
        neck->SetLocalAngles(GameConstants::TiltRight);
        // The mark and not the node's name tells where accessories hang; a crown goes here as well
        // as a cape.
        neck->Add<ObjectGlobalInfoBase>()->globalType = GlobalType::CharacterObject_CapeParent;
        Node::Make("HeadAccessory", body);
        Node::Make("Hand", body)->Add<ObjectGlobalInfoBase>()->globalType = GlobalType::CharacterObject_RightHand;
        return model;
    }
    void AddAccessory(AccessoryType accessory) {
        // The name of the type is the name of the file.
        AddTemplate("Prefabs/Accessories/" + NameOf(accessory))->root->Add<MeshRenderer>();
    }
    // Names come in the order of the children, each followed by a blank; an empty text means that
    // nothing is worn.
    std::string Worn() const {
        std::string names;
        for (const Node* worn : neck->Children()) names += worn->Name() + " ";
        return names;
    }

    std::shared_ptr<Template> weapon = std::make_shared<Template>("Weapon");
    MainCharacterController* dressed;
    Ref<Node> neck;
};

TEST_F(AppearanceTest, SharesACopyOfEachMaterialAndLightsIt) {
    dressed->HandleCharacterAppearance(CharacterType::Dovrin, AccessoryType::None, true);
    const std::shared_ptr<Material> body = dressed->MainModel->Get<MeshRenderer>()->SharedMaterial();
    EXPECT_NE(body, Material::World());
    // Body and weapon started with the same material, so they must share one copy; then lighting
    // it once is enough for both.
    EXPECT_EQ(dressed->CharacterWeapon->Get<MeshRenderer>()->SharedMaterial(), body);
    dressed->SetLightingValues({0, -1, 0, 0}, {0.5f, 0, 0, 1}, {0, 0.5f, 0, 1});
    // The direction is stored reversed: light going down (0, -1, 0) becomes (0, 1, 0).
    EXPECT_EQ(body->GetVector("_LightDirection"), Vector4(0, 1, 0, 0)) << "shaders ask where the light is";
    // The common material must stay as it was, or everything else drawn with it would be lit too.
    EXPECT_FALSE(Material::World()->Has("_LightDirection"));
}

TEST_F(AppearanceTest, TakesHisHatOffForWhatNeedsItsPlace) {
    resources->accessoriesAsset->Accessories.at(static_cast<size_t>(AccessoryType::Crown) - 1).AppearanceFlags =
        AccessoryAppearanceFlags::HideHeadAccessory;
    const Node* hat = dressed->MainModel->Find("HeadAccessory");
    // The order matters: the crown hides the hat, and the cape after it must bring it back.
    for (const AccessoryType worn : {AccessoryType::Crown, AccessoryType::Cape, AccessoryType::None}) {
        dressed->HandleCharacterAppearance(CharacterType::Dovrin, worn, false);
        EXPECT_EQ(hat->IsActive(), worn != AccessoryType::Crown) << NameOf(worn);
    }
}

TEST_F(AppearanceTest, WearsWhatWasAskedForLast) {
    AddAccessory(AccessoryType::Crown);
    AddAccessory(AccessoryType::Cape);
    // Reads now stay open until finish() marks them as done, which lets requests overlap.
    bundle->atOnce = false;
    auto finish = [&] {
        for (auto& [path, read] : bundle->reads) read->done = true;
        // Several frames, as a finished read still has to pass through the queue before the
        // accessory is put on.
        for (int i = 0; i < 4; i++) RunFrames();
    };
    dressed->LoadAccessory(AccessoryType::Cape);
    RunFrames();
    // The cape is still being read, so both reads finish together and the older one has to be
    // dropped.
    dressed->LoadAccessory(AccessoryType::Crown);
    RunFrames();
    finish();
    EXPECT_EQ(Worn(), "Prefabs/Accessories/Crown ");
    // The neck is tilted by a quarter, yet the crown's up is that of the world.
    EXPECT_LT(glm::distance(neck->Child(0)->Up(), Up), 0.01f) << "it is turned back";

    dressed->LoadAccessory(AccessoryType::Cape);
    RunFrames();
    // Taking everything off also has to cancel the cape whose read is under way.
    dressed->LoadAccessory(AccessoryType::None);
    finish();
    EXPECT_EQ(Worn(), "") << "the cape came too late";

    dressed->LoadAccessory(AccessoryType::Sunglasses);  // there are none
    RunFrames();
    finish();
    // The failed load before must not block the next one.
    dressed->LoadAccessory(AccessoryType::Crown);
    RunFrames();
    finish();
    EXPECT_EQ(Worn(), "Prefabs/Accessories/Crown ");

    // Another one has another neck.
    dressed->ShowCharacter(CharacterType::Kelpa);
    // The old reference belongs to the model of the character shown before.
    neck = dressed->MainModel->Child(0);
    // The same accessory as last time, which must still be put on because the new model has none.
    dressed->LoadAccessory(AccessoryType::Crown);
    RunFrames();
    finish();
    EXPECT_EQ(Worn(), "Prefabs/Accessories/Crown ");
}

}  // namespace
}  // namespace game
