/*
 * Opens a chest on a click, gives what is in it and lays it out one by one. Setup picks the chest
 * and starts loading its model; PanelClicked does nothing until chestLoaded, then runs
 * ChestOpenRoutine, which claims after the lid's animation and hands the result to
 * ShowRewardsRoutine. The flags chestLoaded, opening and opened decide what a click means, and
 * source decides where the rewards come from. A further click closes the panel and tells the
 * journal.
 */
#include "game/ui/menu/missions/UiCanvas_MissionRewards.h"

#include "engine/animation/StateMachine.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "game/app/AudioSystem.h"
#include "game/app/Main.h"
#include "game/app/services/ResourceService.h"
#include "game/config/CurrenciesAsset.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/config/MissionsAsset.h"
#include "game/data/DataHandler.h"
#include "game/foundation/FileEndings.h"
#include "game/foundation/ResLoadBase.h"
#include "game/ui/UIController.h"
#include "game/ui/menu/missions/RewardPicture.h"
#include "game/ui/panels/GUIPanels.h"

namespace game {

namespace {

constexpr float LidTime = 1.09f, RewardInterval = 0.14f;  // seconds
constexpr int RewardsInFirstBow = 5;
constexpr float FieldOfView = 36;  // degrees, of a window as high as the panel was designed for

}  // namespace

// ---------------------------------------------------------------------------------------------------- its life

PanelArgs UiCanvas_MissionRewards::GetArgs(MissionRewardsSource source, GlobalType chestType, std::vector<Value> rewards) {
    return PanelArgs(source, chestType, std::move(rewards));
}

void UiCanvas_MissionRewards::init(const PanelArgs& args, const PanelLoads&) {
    Show(OKButton, false);
    if (!args.IsEmpty())
        Setup(args.Get<MissionRewardsSource>(0), args.Get<GlobalType>(1), args.Get<std::vector<Value>>(2));
    else
        chestLoaded = true;  // unless somebody calls Setup next, there is nothing to wait for
    // Out of the panel's tree they no longer take its scale, nor are they destroyed along with it,
    // so OnClosing has to do that.
    for (const Ref<Node>& camera : {PanelCamera, ChestCamera}) {
        camera->SetParent(nullptr);
        camera->SetLocalScale(Vector3(1));
        camera->SetActive(true);
    }
    Panels().CloseGUIPanel(PanelId::UiCanvas_AvailableChests, false, false);
    // The journal's close button lies above all panels.
    if (UIController::instance) UIController::instance->EnableDisableTopBarBackground(false, false);
}

// Only an extra chest brings its rewards along; for the slot the given type is replaced by that of
// slot 0. chestLoaded goes back to false, so clicks wait for the new model.
void UiCanvas_MissionRewards::Setup(MissionRewardsSource newSource, GlobalType chestType, const std::vector<Value>& given) {
    source = newSource;
    if (source == MissionRewardsSource::ExtraChest && chestType != GlobalType::None) rewards = given;
    if (source == MissionRewardsSource::SlotChest) chestType = Data().GetSlotChestType(0);
    chestLoaded = false;
    loadRoutine = ownRoutines.Start(ChestPrefabLoadRoutine(chestType));
}

Routine UiCanvas_MissionRewards::ChestPrefabLoadRoutine(GlobalType chestType) {
    const auto load = ResLoadBase::LoadBundleAssetAsync("Prefabs/Misc/Chests/" + NameOf(chestType), TemplateEnding, 0, 1);
    while (!load->IsDone()) co_await NextFrame();
    if (std::shared_ptr<Template> source = load->GetTransform()) {
        chestInstance = Instantiate(source, ChestHolder.Get());
        chestInstance->SetLocalPosition(Vector3(0));
    }
    // Without a model the flat image stands in, and chestLoaded is set either way, so a failed
    // load doesn't block the click that opens.
    Show(ChestImage, !chestInstance);
    chestLoaded = true;
}

void UiCanvas_MissionRewards::OnClosing() {
    // A load that ends later must not put a chest into a closed panel, and an opening cut short
    // during the wait for the lid claims nothing.
    loadRoutine.Kill();
    openRoutine.Kill();
    for (const Ref<Node>& camera : {PanelCamera, ChestCamera})
        if (camera) Destroy(camera.Get());
}

void UiCanvas_MissionRewards::OnPanelDestroyed() {
    if (!Main::instance || !UIController::instance) return;
    const GameState state = Main::instance->GetGameState();
    if (state != GameState::MainMenu && state != GameState::MissionArea) return;
    UIController& bar = *UIController::instance;
    const bool hasJournal = Panels().isPanelActive(PanelId::UiCanvas_MissionJournal);
    bar.EnableDisableTopBarBackground(hasJournal, hasJournal);
    bar.EnableDisableResources(true);
    bar.SetEnergyVisible(!Panels().isPanelActive(PanelId::UiCanvas_Shop));
    bar.UpdateCoinsText(true);
    bar.UpdateEnergyText();
    AudioSystem::Play(SoundEffectId::RewardCollected);
}

// The chest keeps its size among the rewards, whatever shape the window has.
void UiCanvas_MissionRewards::OnUpdate() {
    auto* camera = ChestCamera ? ChestCamera->Get<Camera>() : nullptr;
    if (!camera) return;
    // The tangent of the half angle is scaled, not the angle, since the visible height grows with
    // the tangent. At 1.5 times the design height, tan 18° = 0.325 becomes 0.487, which gives
    // about 52 degrees rather than 54.
    const float share = Get<Rectangle>()->Height() / Get<Canvas>()->DesignSize().y;
    camera->fieldOfView = 2 * glm::degrees(std::atan(std::tan(glm::radians(FieldOfView) / 2) * share));
}

// ---------------------------------------------------------------------------------------------------- opening

void UiCanvas_MissionRewards::PanelClicked() {
    if (!chestLoaded || opening || isClosing()) return;
    // With source None there is no chest to open, so the first click closes already.
    if (!opened && source != MissionRewardsSource::None) {
        openRoutine = ownRoutines.Start(ChestOpenRoutine());
        return;
    }
    Close(false, false);
    Panels().CallPanel(PanelId::UiCanvas_MissionJournal, "ChestOpeningClosed");
}

Routine UiCanvas_MissionRewards::ChestOpenRoutine() {
    opening = true;
    Show(ClosedView, false);
    if (auto* lid = chestInstance ? chestInstance->Get<StateMachine>() : nullptr) {
        AudioSystem::Play(SoundEffectId::OpenDoor);
        lid->SetTrigger("Open");
        co_await Seconds(LidTime);
    }
    // The claim runs first, as the argument, so the coins text below is updated after it. The rows
    // then appear in a routine of their own, and the OK button doesn't wait for them.
    ownRoutines.Start(ShowRewardsRoutine(ClaimRewards()));
    if (UIController* bar = UIController::instance.Get()) {
        bar->EnableDisableResources(true);
        bar->UpdateCoinsText(true);
    }
    Show(OKButton, true);
    opening = false;
    opened = true;
}

// They come out one by one.
Routine UiCanvas_MissionRewards::ShowRewardsRoutine(std::vector<Value> shown) {
    const bool withoutEnergy = Configs().HasFlag(GeneralFlag::TightEnergy);
    int count = 0;
    for (const Value& reward : shown) {
        // Only left out of the display and not counted: seven rewards with one energy among them
        // put five into Rewards and one into Rewards_2.
        if (withoutEnergy && reward.Type == GlobalType::Currency_Energy) continue;
        Node* row = Instantiate(RewardTemplate->node, (count++ < RewardsInFirstBow ? Rewards : Rewards_2)->node);
        row->SetLocalScale(Vector3(1));
        const auto& parts = *row->Get<game::RewardTemplate>();
        RewardPicture::Assign(RewardPicture::Load(reward), parts.RewardImage);
        Write(parts.RewardAmountText, RewardPicture::AmountText(reward));
        row->SetActive(true);
        AudioSystem::Play(SoundEffectId::Bling, true);
        co_await Seconds(RewardInterval);
    }
}

// Gives what the player has now from it.
std::vector<Value> UiCanvas_MissionRewards::ClaimRewards() {
    if (source == MissionRewardsSource::ExtraChest) return rewards;
    if (source == MissionRewardsSource::CompletedMission) return ClaimMission();
    const GlobalType chest = Data().TryOpenSlotOneChest();
    return chest == GlobalType::None ? std::vector<Value>() : Data().OpenChest(chest, CurrencyGainReason::chest);
}

std::vector<Value> UiCanvas_MissionRewards::ClaimMission() {
    // Missions are claimed in order, so the count is the index of the next one; it is read before
    // the claim, which moves it on.
    const int index = Data().GetClaimedMissionsCount();
    if (!Data().TryClaimMission(index, true)) return {};
    const Mission& mission = ResourceService::Get().GetMissions().Missions.at(index);
    // claim counts from 1: 3 takes MissionRewards[2], while 0 wraps to a huge size_t and fails the
    // bounds check below. Only a star with exactly one reward is opened as a chest.
    const size_t star = mission.claim - 1;
    if (star >= mission.MissionRewards.size() || mission.MissionRewards[star].TargetRewards.size() != 1) return {};
    return Data().OpenChest(mission.MissionRewards[star].TargetRewards[0].RewardType, CurrencyGainReason::mission_reward);
}

}  // namespace game
