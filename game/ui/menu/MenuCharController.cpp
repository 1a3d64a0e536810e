/*
 * Keeps the group of characters in the menu: draws who stands there, lets them appear, exchanges
 * two of them and sends them off when a run begins. PopulateCharacters puts the player into slot 0
 * and drawn friends into the free ones, all at scale zero, and then starts the entrance. Entrance
 * and swap are routines whose handles also close the input: while either runs, AllowInput is false
 * and no other one starts. Both wait until the pools of teleport effects are filled. The list
 * charModels and the children of the slots describe the same order, so a change to one needs the
 * same change to the other.
 */
#include "game/ui/menu/MenuCharController.h"

#include "engine/core/Time.h"
#include "game/app/AudioSystem.h"
#include "game/app/Main.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GameConstants.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/FileEndings.h"
#include "game/foundation/jobs/FrameJobScheduler.h"
#include "game/foundation/jobs/PoolFillJob.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/foundation/tools/TransformExtensions.h"
#include "game/render/EffectPlayer.h"
#include "game/render/camera/MainMenuCamera.h"
#include "game/render/camera/ViewPoint.h"
#include "game/resources/ResLoad.h"
#include "game/runner/modes/RunnerParameters.h"
#include "game/track/LevelController.h"
#include "game/ui/menu/Toy.h"
#include "game/ui/menu/UiCanvas_Home.h"
#include "game/ui/menu/characters/UiCanvas_SingleRunUnlock.h"
#include "game/ui/panels/GUIPanels.h"

namespace game {

namespace {

constexpr int InsPerPool = 3, OutsPerPool = 2;

bool IsHomeBeingLoaded() {
    return ScreenTools::Panels().ongoingPanelLoad == PanelId::UiCanvas_Home;
}
bool IsOpenOrLoading(PanelId panel) {
    return ScreenTools::Panels().isPanelActiveOrLoading(panel);
}

// The shadow is an object of its own, and doesn't follow upwards.
void PutShadow(const MainCharacterController& character, bool visible) {
    if (!character.Shadow) return;
    character.Shadow->SetActive(visible);
    character.Shadow->SetPosition(character.node->Position());
}

// Undoes the scale of zero with which the characters are made. The shadow comes last and takes the
// node's present position, so the character must be in his slot by then.
void ShowInMenu(const MainCharacterController& character) {
    character.node->SetActive(true);
    character.node->SetLocalScale(Vector3(1));
    PutShadow(character, true);
}

// The world bends from where the player's character stands.
void SetBendsWorld(const MainCharacterController& character, bool value) {
    if (auto* viewPoint = character.node->Get<ViewPoint>()) viewPoint->SetEnabled(value);
}

// Whoever touches him is noticed.
void MakeToy(MainCharacterController& character) {
    // GetOrAdd, because the player's node outlives ResetCharacters and comes through here again; a
    // plain add would give him a second Toy.
    Toy& toy = *character.node->GetOrAdd<Toy>();
    toy.sound = SoundEffectId::JumpLaunch;
    toy.figure = character.Visuals;
}

}  // namespace

void MenuCharController::OnCreate() {
    instance = this;
    Use(this);
    BackgroundLoading::priority = LoadingPriority::High;
    menuPrefabLoadHandle = ownRoutines.Start(LoadMenuEffects());
}

void MenuCharController::OnDestroy() {
    // The routines use this object and its pools, so they end before the pools are emptied.
    ownRoutines.KillAll();
    for (const auto& pool : {teleportIn, teleportOut})
        if (pool) pool->DestroyAllItems();
}

void MenuCharController::OnUpdate() {
    // Unscaled time, so the friends keep running while the timescale is 0. The fidget timer below
    // uses scaled time and stands still then. It begins at 5, so with a limit of 8 the first
    // fidget comes after 3 seconds and the later ones after 8.
    if (areRunningAway) MoveRunningAway(Time::UnscaledDelta());
    fidgetTimer += Time::Delta();
    if (fidgetTimer < FidgetAnimTime) return;
    SetCharacterPlayerPlayFidget();
    fidgetTimer = 0;
}

void MenuCharController::ShowMenuCharacter(bool show) {
    if (MainMenuCamera::instance) MainMenuCamera::instance->ShowMenuCharacter(show);
}

Node* MenuCharController::GetZuzBase() const {
    return MainMenuCamera::instance ? MainMenuCamera::instance->ZuzBase.Get() : nullptr;
}

float MenuCharController::GetZuzBaseZDepth() const {
    return MainMenuCamera::instance ? MainMenuCamera::instance->ZuzBaseZDepth : 0;
}

// ---------------------------------------------------------------------------------------------------- who is there

int MenuCharController::GetCharacterID(CharacterType character) const {
    for (size_t i = 0; i < charModels.size(); i++)
        if (charModels[i] && charModels[i]->currentCharacter == character) return static_cast<int>(i);
    return -1;
}

MainCharacterController* MenuCharController::GetCharacter(CharacterType character) const {
    const int id = GetCharacterID(character);
    return id < 0 ? nullptr : charModels[id].Get();
}

// Goes through the node's parent, not through charModels. In the middle of a swap the two can
// disagree, which is why SwapRoutine fetches both places before it changes anything.
StateMachine* MenuCharController::GetCharacterTeleporter(CharacterType character) const {
    const MainCharacterController* model = GetCharacter(character);
    return model && model->node->Parent() ? model->node->Parent()->Get<StateMachine>() : nullptr;
}

bool MenuCharController::CharacterInBackground(CharacterType character) const {
    for (size_t i = 1; i < charModels.size(); i++)
        if (charModels[i] && charModels[i]->currentCharacter == character) return true;
    return false;
}

std::vector<CharacterType> MenuCharController::GetCharacterTypes() const {
    std::vector<CharacterType> types;
    for (const auto& model : charModels)
        if (model) types.push_back(model->currentCharacter);
    return types;
}

bool MenuCharController::IsSlotOccupied(int slot) const {
    // at() throws std::out_of_range for a slot that doesn't exist. A slot counts as taken as soon
    // as its node has a child, even one of scale zero.
    return characterTeleportSlots.at(slot)->node->ChildCount() > 0;
}

int MenuCharController::GetFirstUnoccupiedSlotID() const {
    for (int slot = 1; slot < static_cast<int>(characterTeleportSlots.size()); slot++)
        if (!IsSlotOccupied(slot)) return slot;
    return -1;
}

// ---------------------------------------------------------------------------------------------------- the whole group

void MenuCharController::LoadMenuCharacter() {
    Node* player = GameConstants::PlayerTransform.Get();
    if (!player) player = LevelController::InstantiatePlayer(CharacterType::None, AccessoryType::COUNT, true);
    if (!player) return;
    PopulateCharacters();
    TransformExtensions::ResetLocal(player);
}

void MenuCharController::PopulateCharacters() {
    Node* player = GameConstants::PlayerTransform.Get();
    // The player must be in GameConstants by now and the slots must be set; otherwise the list
    // stays empty and a later call can try again.
    if (!charModels.empty() || !player || characterTeleportSlots.empty()) return;
    auto* runner = player->Get<MainCharacterController>();
    charModels = {runner};
    player->SetParent(characterTeleportSlots[0]->node);
    player->SetLocalScale(Vector3(0));
    PutShadow(*runner, false);
    MakeToy(*runner);

    std::vector<CharacterType> candidates;
    for (int i = 1; i < static_cast<int>(CharacterType::COUNT); i++)
        if (MayStandInMenu(static_cast<CharacterType>(i))) candidates.push_back(static_cast<CharacterType>(i));
    std::vector<CharacterType> drawn;
    // Draws without putting back, and asks for the first free slot anew after each one. With four
    // slots and two candidates, slots 1 and 2 are filled and 3 stays empty.
    for (int slot = GetFirstUnoccupiedSlotID(); slot >= 0 && !candidates.empty(); slot = GetFirstUnoccupiedSlotID()) {
        const int chosen = Main::RandomGenerator.Range(0, static_cast<int>(candidates.size()) - 1);
        drawn.push_back(candidates[chosen]);
        candidates.erase(candidates.begin() + chosen);
        SpawnMenuCharacter(drawn.back(), slot);
        // Without this, the same slot would be found free again and the remaining candidates used
        // up on it.
        if (!IsSlotOccupied(slot)) break;  // he can't be made
    }
    // Set anew for every group, so that nobody from the last one stays on offer. Who has bought
    // the game free of ads gets no such offer.
    singleRunBonusChar = CharacterType::None;
    if (!PlayerDataService::Get().HasNoAds() && !drawn.empty())
        singleRunBonusChar = drawn[Main::RandomGenerator.Range(0, static_cast<int>(drawn.size()) - 1)];
    PlayEntranceAnims();
}

// All but the selected one, as soon as they are known. Some come only after a time that an offer has begun.
bool MenuCharController::MayStandInMenu(CharacterType character) {
    constexpr int Hour = 3600;  // seconds

    const DataHandler& data = ScreenTools::Data();
    const auto& unlocks = Configs().characterUnlocks.unlockValues;
    // Row 0 belongs to the value 1. A value of 0 would wrap round to the largest size_t and be
    // refused by the size check below.
    const size_t index = static_cast<size_t>(character) - 1;
    if (character == data.GetSelectedCharacter() || !data.IsCharacterAvailable(character) || index >= unlocks.size())
        return false;
    const CharacterUnlockValues& unlock = unlocks[index];
    // Despite its name, the limit is held against completed missions: with 5 required, 4 keep him
    // out and 5 let him in.
    if (data.GetCompletedMissionsCount() < unlock.RunsToGetIntoPool) return false;
    switch (unlock.UnlockType) {
        case UnlockType::Only_IAP:
            return false;
        case UnlockType::Coins_AfterTimedIAP:
        case UnlockType::OnlySingleRun_AfterTimedIAP: {
            if (unlock.GetIntoPoolTimerSaveValue == IntValueKey::None) return false;
            const int64_t begun = data.GetInt(unlock.GetIntoPoolTimerSaveValue);
            // A start of 0 means that the offer hasn't begun. With 24 hours the limit is 86400
            // seconds: at exactly 86400 he is still missing, at 86401 he may come. The hours are
            // widened to 64 bits before the multiplication, so it can't overflow an int.
            return begun != 0 && Main::SecondsSinceEpoch() - begun > int64_t{unlock.GetIntoPoolAfterHours} * Hour;
        }
        default:
            return true;
    }
}

void MenuCharController::SpawnMenuCharacter(CharacterType character, int slot) {
    Node* made = LevelController::InstantiatePlayer(character, AccessoryType::COUNT, false);
    // The slot stays empty then, and PopulateCharacters sees by that that it has failed.
    if (!made) return;
    made->SetParent(characterTeleportSlots[slot]->node, Keep::LocalPlace);
    TransformExtensions::ResetLocal(made);
    auto* model = made->Get<MainCharacterController>();
    PutShadow(*model, false);
    made->SetLocalScale(Vector3(0));
    // The world should bend from one character, the one in front, so the friends' view points are
    // off until a swap brings one forward.
    SetBendsWorld(*model, false);
    MakeToy(*model);
    charModels.push_back(model);
}

void MenuCharController::ResetCharacters() {
    // Both routines must be stopped before the new group is made: PlayEntranceAnims does nothing
    // while one of them runs, and the new characters would stay at scale zero.
    CancelSwap();
    CancelEntranceAnims();
    for (size_t i = 1; i < charModels.size(); i++)
        if (charModels[i] && charModels[i]->node != GameConstants::PlayerTransform) DestroyNow(charModels[i]->node);
    charModels.clear();
    DebugLog::Log("MenuCharController", "PopulateCharacters=========================");
    PopulateCharacters();
    if (auto* home = ScreenTools::Panels().GetInstance<UiCanvas_Home>()) home->SetCharacterButtonsArgs();
}

void MenuCharController::TryEnableCharacterButtons(bool on) {
    if (auto* home = ScreenTools::Panels().GetInstance<UiCanvas_Home>()) home->EnableCharacterButtons(on);
}

void MenuCharController::PlayEntranceAnims() {
    if (AllowInput()) entranceAnimsHandle = ownRoutines.Start(EntranceRoutine());
}

// A run that was chosen on another screen begins before they come: they are there at once.
void MenuCharController::CancelEntranceAnims() {
    entranceAnimsHandle.Kill();
    // The entrance begins with slot 0, so a scale of zero in front means that nobody has appeared
    // yet.
    if (charModels.empty() || !charModels[0] || charModels[0]->node->LocalScale() != Vector3(0)) return;
    for (const Ref<MainCharacterController>& model : charModels)
        if (model) ShowInMenu(*model);
}

Routine MenuCharController::EntranceRoutine() {
    while (IsHomeBeingLoaded() || IsOpenOrLoading(PanelId::UiCanvas_MissionJournal)) co_await NextFrame();
    TryEnableCharacterButtons(false);
    // Waits for the effects too, because PlayMenuEffect shows nothing as long as its pool has no
    // template.
    while (IsCharacterLoading() || !IsOpenOrLoading(PanelId::UiCanvas_Home) || IsOpenOrLoading(PanelId::UiCanvas_Leaderboards))
        co_await NextFrame();
    for (size_t i = 0; i < characterTeleportSlots.size(); i++) {
        StateMachine* slot = characterTeleportSlots[i].Get();
        Node* character = slot ? slot->node->Child(0) : nullptr;
        if (!character) continue;
        slot->Play("char_select-teleport", 0, 0.5f);
        auto& model = *character->Get<MainCharacterController>();
        ShowInMenu(model);
        // Spreads the idle animations: with four slots the last argument is 0, 0.25, 0.5 and 0.75,
        // so they don't move in step. Without the cast, the division of integers would give 0 for
        // all.
        if (model.MyAnimator) model.MyAnimator->Play("Idle", 0, static_cast<float>(i) / characterTeleportSlots.size());
        PlayMenuEffect(EffectId::Effect_Teleport_In, slot->node->Position());
        if (i == 0) AudioSystem::Play(SoundEffectId::ChuangRu);
        co_await Seconds(0.25);
    }
    // The handle is cleared before the buttons come back, so that a press already finds AllowInput
    // true.
    entranceAnimsHandle = {};
    TryEnableCharacterButtons(true);
}

// ---------------------------------------------------------------------------------------------------- one for another

void MenuCharController::SwapPositions(CharacterType newChar, CharacterType oldChar, bool startRunAfterSwap) {
    if (newChar != oldChar && AllowInput()) swapHandle = ownRoutines.Start(SwapRoutine(newChar, oldChar, startRunAfterSwap));
}

void MenuCharController::CancelSwap() {
    swapHandle.Kill();
}

Routine MenuCharController::SwapRoutine(CharacterType newChar, CharacterType oldChar, bool startRun) {
    while (IsHomeBeingLoaded()) co_await NextFrame();
    TryEnableCharacterButtons(false);
    while (IsCharacterLoading()) co_await NextFrame();
    if (startRun) {
        co_await NextFrame();
        while (IsOpenOrLoading(PanelId::UiCanvas_Popup)) co_await NextFrame();
        TryEnableCharacterButtons(false);
        co_await Seconds(0.5);
    }

    const Ref<MainCharacterController> newModel = GetCharacter(newChar), oldModel = GetCharacter(oldChar);
    const Ref<StateMachine> newPlace = GetCharacterTeleporter(newChar), oldPlace = GetCharacterTeleporter(oldChar);
    // Asked again after each wait, because characters or slots may have been destroyed meanwhile.
    // The steps are then left out, but the routine still runs to its end and opens the input.
    auto areThere = [=] { return newModel && oldModel && newPlace && oldPlace; };
    auto vanish = [this](StateMachine& place) {
        place.SetTrigger("Play");
        PutShadow(*place.node->GetBelow<MainCharacterController>(), false);
        PlayMenuEffect(EffectId::Effect_Teleport_Out, place.node->Position());
        AudioSystem::Play(SoundEffectId::ChuangChu);
    };
    auto appear = [this](StateMachine& place) {
        PlayMenuEffect(EffectId::Effect_Teleport_In, place.node->Position());
        AudioSystem::Play(SoundEffectId::ChuangRu);
    };
    if (areThere()) {
        // The list changes here, the nodes only at SwapChildren below. Until then GetCharacter and
        // charModels[0] already give the new order, while the parents still show the old one.
        std::swap(charModels[GetCharacterID(newChar)], charModels[GetCharacterID(oldChar)]);
        vanish(*newPlace);
    }
    co_await Seconds(0.2);
    if (areThere()) vanish(*oldPlace);
    co_await Seconds(0.35);
    if (areThere()) {
        GameplayHelpers::SwapChildren(newPlace->node, oldPlace->node, false);
        SetBendsWorld(*newModel, true);
        SetBendsWorld(*oldModel, false);
        PutShadow(*newModel, true);
        PutShadow(*oldModel, true);
        // The places keep their names from before the exchange: newPlace is the slot behind, where
        // the old character now stands. So he reappears first, and the new one in front follows.
        appear(*newPlace);
    }
    co_await Seconds(0.2);
    if (areThere()) appear(*oldPlace);
    co_await Seconds(0.35);

    if (charModels.empty()) PopulateCharacters();
    if (startRun) {
        GUIPanels& panels = ScreenTools::Panels();
        // The run is started through the screen for single runs, as if its button had been
        // pressed. CallPanel needs that panel to be there, hence the wait for its loading; it is
        // closed again right after.
        if (!panels.isPanelActive(PanelId::UiCanvas_SingleRunUnlock))
            panels.ShowGuiPanelAsync(PanelId::UiCanvas_SingleRunUnlock,
                                     UiCanvas_SingleRunUnlock::GetArgs(PanelId::UiCanvas_Home, MissionType::None, newChar));
        while (panels.ongoingPanelLoad == PanelId::UiCanvas_SingleRunUnlock) co_await NextFrame();
        panels.CallPanel(PanelId::UiCanvas_SingleRunUnlock, "RunButton_Clicked");
        panels.CallPanel(PanelId::UiCanvas_SingleRunUnlock, "closeButton_Clicked");
    }
    swapHandle = {};
    // Before a run the buttons stay off, so that nothing else can be chosen while it starts.
    if (!startRun) TryEnableCharacterButtons(true);
}

// ---------------------------------------------------------------------------------------------------- moves and effects

void MenuCharController::SetCharacterPlayerPlayFidget() {
    if (!charModels.empty() && charModels[0]) charModels[0]->SetTrigger("Fidget");
}

void MenuCharController::RunAway() {
    // From now on OnUpdate moves the friends in every frame. The one in front stays where he is
    // and just loses his shadow.
    areRunningAway = true;
    if (!charModels.empty() && charModels[0]) PutShadow(*charModels[0], false);
    for (size_t i = 1; i < charModels.size(); i++)
        if (charModels[i]) charModels[i]->SetTrigger(RunnerParameters::RunId);
}

void MenuCharController::MoveRunningAway(float seconds) {
    constexpr float Speed = 3.5f, Turning = 900;  // units and degrees a second

    for (size_t i = 1; i < charModels.size(); i++) {
        if (!charModels[i]) continue;
        Node& model = *charModels[i]->node;
        // Each runs to the side on which he stands; at exactly x = 0 he goes right. At 900 degrees
        // a second a quarter turn takes 0.1 seconds, and he moves on while he turns.
        const Vector3 way = model.Position().x < 0 ? -Right : Right;
        model.SetRotation(RotateTowards(model.Rotation(), LookRotation(way), Turning * seconds));
        model.SetPosition(model.Position() + way * (Speed * seconds));
    }
}

Routine MenuCharController::LoadMenuEffects() {
    co_await NextFrame();
    CreateMenuEffectPool(EffectId::Effect_Teleport_In, InsPerPool);
    const auto last = CreateMenuEffectPool(EffectId::Effect_Teleport_Out, OutsPerPool);
    while (!last->IsDone() && !ResLoadBase::_instance->myJobQueue->IsIdle()) co_await NextFrame();
    menuPrefabLoadHandle = {};
}

std::shared_ptr<FrameJob> MenuCharController::CreateMenuEffectPool(EffectId effect, int count) {
    // A reference to the member, so the assignment below replaces the pool itself. Any effect but
    // the teleport in lands in teleportOut, here and in PlayMenuEffect.
    std::shared_ptr<ObjectPool>& pool = effect == EffectId::Effect_Teleport_In ? teleportIn : teleportOut;
    pool = std::make_shared<ObjectPool>(NameOf(effect), count);
    auto load = ResLoadBase::LoadBundleAssetAsync(ResLoad::GetEffectTemplatePath(effect), TemplateEnding, 0, 1);
    auto job = std::make_shared<PoolFillJob>("", load, pool, node, count, static_cast<int>(effect), 0);
    ResLoadBase::_instance->myJobQueue->AddJob(job);
    return job;
}

void MenuCharController::PlayMenuEffect(EffectId effect, const Vector3& position) {
    const std::shared_ptr<ObjectPool>& pool = effect == EffectId::Effect_Teleport_In ? teleportIn : teleportOut;
    if (!pool || !pool->TemplateSet) return;
    PooledObjectHandle handle = pool->TakeHandle(false);
    const auto item = handle.Get();
    auto* player = item ? item->ObjectTransform->Get<EffectPlayer>() : nullptr;
    if (!player) return;
    // The player of the effect gets the handle of its pool item, and the node its position, before
    // it is switched on and played, so that it doesn't show up at its last place.
    player->MyPoolItem = handle;
    player->node->SetPosition(position + player->PositionOffset);
    player->node->SetActive(true);
    player->Play(nullptr, nullptr, 0);
}

}  // namespace game
