#include "game/track/LevelController.h"

#include "engine/scene/World.h"
#include "game/app/services/MenuService.h"
#include "game/app/services/PanelService.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/GameConstants.h"
#include "game/data/DataHandler.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/FileEndings.h"
#include "game/render/ShadowController.h"
#include "game/render/camera/MainMenuCamera.h"
#include "game/render/motion/SimpleTargetFollower.h"
#include "game/resources/ResLoad.h"
#include "game/runner/MainCharacterController.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

// ---------------------------------------------------------------------------------------------------- who runs

namespace {

Node* MakePlayer() {
    return Instantiate(ResLoadBase::LoadBundleAsset<Template>("Prefabs/MainCharacter", TemplateEnding, 0));
}

// He runs, and stays when the scene changes.
game::MainCharacterController* FindOrMakeRunner() {
    if (!GameConstants::PlayerTransform) {
        Node* made = MakePlayer();
        if (!made) return nullptr;
        World::Persist(made);
        GameConstants::PlayerTransform = made;
        DebugLog::Log("LevelController", "instantiatePlayer2");
    }
    auto* runner = GameConstants::PlayerTransform->Get<game::MainCharacterController>();
    if (LevelController* level = LevelController::instance.Get()) {
        if (!level->MainCharacterController) level->MainCharacterController = runner;
        return level->MainCharacterController.Get();
    }
    return runner;
}

void GiveShadow(game::MainCharacterController& runner) {
    if (runner.Shadow) return;
    runner.Shadow = Instantiate(ResLoadBase::LoadBundleAsset<Template>("Prefabs/MainCharacterShadow", TemplateEnding, 0));
    if (!runner.Shadow) return;
    runner.Shadow->Get<SimpleTargetFollower>()->Target = runner.node;
    runner.Shadow->Get<ShadowController>()->Target = runner.node;
    runner.Shadow->SetActive(false);
}

}  // namespace

Node* LevelController::InstantiatePlayer(CharacterType character, AccessoryType accessory, bool forLevel) {
    DebugLog::Log("LevelController", "instantiatePlayer1");
    DataHandler& player = *DataHandler::instance;
    game::MainCharacterController* runner = nullptr;
    if (forLevel) {
        runner = FindOrMakeRunner();
        if (player.GetSelectedCharacter() == CharacterType::None) player.SelectCharacter(CharacterType::Dovrin);
        if (character == CharacterType::None) character = player.GetSelectedCharacter();
    } else if (Node* made = MakePlayer()) {
        runner = made->Get<game::MainCharacterController>();
        runner->SetEnabled(false);
    }
    if (!runner) return nullptr;

    const bool isNew = runner->currentCharacter != character || !runner->Visuals;
    runner->ShowCharacter(character);
    GiveShadow(*runner);
    const bool inMenu = static_cast<bool>(MainMenuCamera::instance);
    if (forLevel && inMenu && PanelService::Get().isPanelActiveOrLoading(PanelId::UiCanvas_Home))
        if (std::vector<Ref<StateMachine>> slots = MenuService::Get().GetTeleportSlots(); !slots.empty())
            runner->node->SetParent(slots[0]->node, Keep::LocalPlace);

    const AccessoryType always = ResLoad::instance->GetCharacterInfo(character).defaultAccessory;
    if (always != AccessoryType::None && always != AccessoryType::COUNT)
        accessory = always;
    else if (accessory == AccessoryType::COUNT)
        accessory = player.GetCharactersEquippedAccessory(character);
    runner->LoadAccessory(accessory);
    runner->HandleCharacterAppearance(character, accessory, true);
    if (isNew) DebugLog::Log("LevelController", DebugLevel::DLevel2, "Generated visuals for {}", NameOf(character));
    if (inMenu) {
        runner->SetTrigger("Idle");
        runner->DisableCharacter();
        const bool isUpgraded = PanelService::Get().isPanelActiveOrLoading(PanelId::UiCanvas_CharacterUpgrade);
        if (forLevel && !isUpgraded && MenuService::Get().CharacterInBackground(character)) MenuService::Get().ResetCharacters();
    }
    DebugLog::Log("LevelController", "instantiatePlayer7");
    return runner->node;
}

void LevelController::ChangeGameMode(GameMode, float) {}

void LevelController::EndGameMode(float) {}

std::shared_ptr<FrameJob> LevelController::StartSuperHeroLanding() {
    return {};
}

void LevelController::RunJobQueue(float) {}

void LevelController::CheckEnablePathSliceBuilder() {}

void LevelController::DebugMe() const {}

std::string LevelController::GetCurrentBlockString() {
    return {};
}

void LevelController::OnCreate() {}

void LevelController::OnUpdate() {}

void LevelController::OnDestroy() {}

}  // namespace game
