/*
 * Leads the game from the menu into a run and back, through the steps that MainBase leaves open.
 * Towards a run, BeforeLevelLoad closes the panels, picks a starting site and starts the animation
 * that carries nodes of the menu over; AfterLevelLoad then sets up the mission. On the way back,
 * loadMenu stores a request and its argument, OnLoadingScreenLoaded clears away the run, and
 * either the next run starts there or OnMenuLoaded opens the panel asked for. The stored request
 * is used up by whichever of the two acts on it. Besides this, it keeps the state for error
 * reports up to date and frees memory when the system warns.
 */
#include "game/app/Main.h"

#include "engine/animation/StateMachine.h"
#include "engine/assets/Assets.h"
#include "engine/core/Time.h"
#include "engine/platform/Application.h"
#include "engine/scene/World.h"
#include "game/app/AudioSystem.h"
#include "game/app/BackKey.h"
#include "game/app/EventArguments.h"
#include "game/app/LoadingScreen.h"
#include "game/app/Settings.h"
#include "game/app/ShadowOwner.h"
#include "game/app/services/DebugService.h"
#include "game/app/services/InputService.h"
#include "game/app/services/LevelService.h"
#include "game/app/services/MenuService.h"
#include "game/app/services/PanelService.h"
#include "game/app/services/PlayerDataService.h"
#include "game/app/services/RenderService.h"
#include "game/app/services/ResourceService.h"
#include "game/app/services/TutorialService.h"
#include "game/app/services/UiEventService.h"
#include "game/config/GameConstants.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/config/MissionsAsset.h"
#include "game/config/MissionsInfoAsset.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/ResLoadBase.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/foundation/tools/SceneTools.h"
#include "game/foundation/tools/TimeTools.h"
#include "game/foundation/tools/TransformExtensions.h"

namespace game {

namespace {

// None for an index outside the list.
const Mission* FindMission(int index) {
    const std::vector<Mission>& missions = ResourceService::Get().GetMissions().Missions;
    return index >= 0 && index < static_cast<int>(missions.size()) ? &missions[index] : nullptr;
}

void PersistIfThere(Node* node) {
    if (!node) return;
    // Detached first, so that the node no longer depends on what becomes of its parent.
    node->SetParent(nullptr);
    World::Persist(node);
}

}  // namespace

void Main::OnCreate() {
    MainBase::OnCreate();
    instance = this;
}

void Main::OnStart() {
    DebugLog::CallbackSetCustomMetadata = WriteErrorReportMetadata;
    Application::On(ApplicationEvent::LowMemory, this, [this] { OnLowMemory(); });
}

void Main::OnUpdate() {
    Tick();
    if (Time::RealNow() >= describeAt) {
        constexpr double Interval = 1;
        // Counted from now and not from the time that was due, so a long frame isn't followed by
        // several descriptions in a row. As it begins at 0, the first update describes already.
        describeAt = Time::RealNow() + Interval;
        DebugLog::InvokeCustomMetadataCallback();
    }
    if (!RenderService::Get().HasCurveController()) RenderService::Get().ResetCurve();
}

std::unique_ptr<RuntimeStatistics> Main::CreateRuntimeStatistics() {
    auto session = std::make_unique<RunSession>();
    // The caller gets the ownership. This pointer only gives access to the same object by its full
    // type, and is valid only as long as the owner keeps it.
    RuntimeStatisticsValues = session.get();
    return session;
}

int Main::SecondsSinceEpoch() {
    int seconds = TimeTools::getSecondsSinceEpoch();
    Settings::OffsetSecondsSinceEpoch(seconds);
    return seconds;
}

int Main::SecondsSinceEpochNow() {
    int seconds = TimeTools::getSecondsSinceEpochNow();
    Settings::OffsetSecondsSinceEpoch(seconds);
    return seconds;
}

void Main::SetTimescale(float scale, bool killSlowMotion) {
    if (GameplayHelpers::IsSlowMotionOngoing()) {
        // Slow motion keeps its own scale, and the wish of the caller is dropped, not kept for
        // later.
        if (!killSlowMotion) return;
        GameplayHelpers::StopSlowMotion();
    }
    Time::SetScale(scale);
}

void Main::OpenURL(const std::string& url) {
    Application::OpenLink(url);
}

void Main::OnLowMemory() {
    onLowMemoryCount++;
    double passed = Time::RealNow() - onLowMemoryTime;
    // Acts at most once in ten seconds, though each warning is counted. After one at 12 seconds,
    // the next at 20 is passed over and one at 23 acts again. The stored time begins at 0, so
    // warnings in the first ten seconds after the start are only counted.
    if (passed > -1 && passed < 10) return;
    onLowMemoryTime = Time::RealNow();
    // The caches go first, so that what only they still held can be unloaded as unused.
    if (ResLoadBase::_instance) ResLoadBase::_instance->ClearCaches();
    Assets::UnloadUnused();
}

void Main::OnIgnorePauseEnded(IgnorePauseReason reason) {
    LoadingScreenBase* screen = LoadingScreenBase::_instance.Get();
    // An ad may have left the waiting screen up. Hiding it stores a reason as well, so the present
    // one is handed back to keep it.
    if (reason == IgnorePauseReason::ShowAd && screen && screen->transparentLoadingScreenVisible)
        screen->SetTransparentLoadingScreenVisible(false, screen->loadingScreenReason);
}

void Main::HandleEscapeButton() {
    if (!UiEventService::IsThere() || !PanelService::IsThere()) return;
    // While the menu or a panel is loading, the key has no effect and isn't remembered.
    if (menuIsLoading || PanelService::Get().IsLoadingPanels()) return;
    BackKey::Press(GetGameState(), node);
    InputService::Get().UseInput();
}

void Main::AppendErrorReportState(std::string& text) {
    const LevelService& level = LevelService::Get();
    const PlayerDataService& player = PlayerDataService::Get();
    SetErrorLogMetaData("block", level.DescribeCurrentBlock());

    std::string positions;
    if (GameConstants::PlayerTransform) {
        // The conversion cuts the fractions off, which is enough for a report: 12.9 becomes 12.
        glm::ivec3 position(GameConstants::PlayerTransform->Position());
        positions = fmt::format("p{},{},{} ", position.x, position.y, position.z);
    }
    if (LevelService::IsThere()) positions += fmt::format("z{} ", static_cast<int>(level.NextBlockZ()));
    SetErrorLogMetaData("positions", positions);

    std::string misc = fmt::format("t{} sc{}", static_cast<int>(Time::RealNow()), player.GetInt(IntValueKey::SessionCount));
    const int index = RuntimeStatisticsValues->MissionIndex;
    // The mission is named only if the index is in the list and the run really is a mission. The
    // whole entry then reads like "t75 sc3 m4 mc0 c2", without the two middle parts in a free run.
    if (const Mission* mission = FindMission(index); mission && RuntimeStatisticsValues->MissionType != MissionType::None)
        misc += fmt::format(" m{} mc{}", index, mission->completion);
    misc += fmt::format(" c{}", static_cast<int>(player.GetSelectedCharacter()));
    SetErrorLogMetaData("misc", misc);

    if (LevelService::IsThere()) text += fmt::format("re{} is{} ", level.RunEndingState(), level.InitializationState());
    if (float frames = DebugService::Get().GetFramesPerSecond(); frames > 0) text += fmt::format("fps{:.0f} ", frames);
    text += "ad0 ";  // no video of the game's own is awaited: there are none
}

// ---------------------------------------------------------------------------------------------------- back to the menu

void Main::loadMenu(const std::string& argument, game::GameState request) {
    // MainMenu is the default and doesn't replace a request that is stored already. The argument,
    // however, is replaced each time, even by an empty one.
    if (request != GameState::MainMenu) OverrideGameStateOnMenuLoaded = request;
    OverrideGameStateOnMenuLoadedArg = argument;
    // Ends the building of the level before the base class begins to load the menu.
    LevelService::Get().StopInitialization();
    MainBase::loadMenu();
}

void Main::loadMenuMissionCompleted() {
    // The argument is text, so the panel travels as its number and is turned back when the menu
    // opens.
    loadMenu(std::to_string(static_cast<int>(PanelId::UiCanvas_MissionJournal)), GameState::MenuWithoutHome);
}

void Main::CleanRunValues() {
    MainBase::CleanRunValues();
    // Back to drawing a seed, so that one set for this run doesn't shape the next.
    LevelGenerationSeed = 0;
    ResourceService::Get().ClearLaneObjectCache();
}

void Main::OnRunValuesCleaned() {
    if (AudioSystem::instance) AudioSystem::instance->OnRoutinesEnd();
}

void Main::OnLoadingScreenLoaded() {
    // Takes down what the run left, in both cases: before the menu and before a run that follows
    // at once.
    PanelService::Get().CloseAllGUIPanels(PanelId::None, true);
    DestroyPlayer();
    DestroyLoadingScreenObjects();
    PanelService::Get().ResetCurrencyView();
    LoadingScreenBase* screen = LoadingScreenBase::_instance.Get();
    if (screen && screen->transparentLoadingScreenVisible)
        screen->SetTransparentLoadingScreenVisible(false, screen->loadingScreenReason);
    TutorialService::Get().CancelAllTutorials();
    // For any other request the work is done here, and OnMenuLoaded deals with the request later.
    if (OverrideGameStateOnMenuLoaded != GameState::Game) return;

    // The next run needs no menu before it. When it can't begin, the menu follows.
    PlayerDataService::Get().CheckMissionTimer();
    RenderService::Get().EnableMenuCameras();
    RenderService::Get().ResetCurve();
    ChooseMenuCharacter();
    // Set directly and not through SetTimescale, so slow motion can't hold it back.
    Time::SetScale(1);
    // Reset before the start is tried. If Game stayed stored, the menu that follows a failed start
    // would find an old request.
    OverrideGameStateOnMenuLoaded = GameState::MainMenu;
    SetGameState(GameState::MainMenu);
    // The exchange hands the argument over and empties it in one step. Otherwise a "2" meant for
    // the start of a mission would later be read as the number of a panel.
    UiEventService::Get().DefaultBehaviour(Vantor::Input::ID::Button_StartGame,
                                           std::exchange(OverrideGameStateOnMenuLoadedArg, {}), node);
}

void Main::DestroyPlayer() {
    Node* player = GameConstants::PlayerTransform.Get();
    if (!player) return;
    // The shadow is found through the player, so it has to go before him.
    if (Node* shadow = ShadowOwner::ShadowOf(player)) SceneTools::Destroy(shadow);
    SceneTools::Destroy(player);
    GameConstants::PlayerTransform = {};
}

void Main::DestroyLoadingScreenObjects() {
    for (size_t i = LoadingScreenObjects.size(); i-- > 0;)
        if (LoadingScreenObjects[i]) SceneTools::Destroy(LoadingScreenObjects[i].Get());
    LoadingScreenObjects.clear();
}

RoutineHandle Main::OnMenuLoaded() {
    PanelService::Get().ResetCurrencyView();
    PlayerDataService::Get().CheckMissionTimer();
    RenderService::Get().EnableMenuCameras();
    if (AudioSystem::instance && PlayerDataService::Get().isMusicEnabled())
        AudioSystem::instance->playBackgroundMusic(MusicTrack::Menu, -1, ".wav", true);
    ChooseMenuCharacter();

    // OpenMenuPanel gets the stored argument by reference, so it may be cleared only after this
    // call.
    PanelId panel = OpenMenuPanel(OverrideGameStateOnMenuLoaded, OverrideGameStateOnMenuLoadedArg);
    OverrideGameStateOnMenuLoaded = GameState::MainMenu;
    OverrideGameStateOnMenuLoadedArg.clear();
    RenderService::Get().ResetCurve();
    // An empty handle: there is no panel to wait for.
    if (panel == PanelId::None) return {};
    return ownRoutines.Start(WaitForPanelOpen(panel));
}

void Main::ChooseMenuCharacter() {
    PlayerDataService& player = PlayerDataService::Get();
    // Taken out at once, so the character is offered for one menu only, even if the flag below
    // keeps him from being selected.
    CharacterType unlocked = std::exchange(characterUnlockedInPreviousMission, CharacterType::None);
    if (unlocked != CharacterType::None && Configs().HasFlag(GeneralFlag::SimplifiedUIFlow)) player.SelectCharacter(unlocked);

    CharacterType selected = player.GetSelectedCharacter();
    // A variant of a character doesn't stay selected in the menu: its original takes its place,
    // without an accessory.
    if (CharacterType original = ResourceService::Get().GetCharacterOriginalType(selected); original != selected) {
        player.SelectCharacter(original);
        player.TrySetCharacterEquippedAccessory(original, AccessoryType::None);
    }
    // Checked last, because both steps above can change the selection.
    if (!player.IsCharacterUnlocked(player.GetSelectedCharacter())) player.SelectCharacter(CharacterType::Dovrin);
}

// Gives the panel that is to be seen before the menu appears, or None.
PanelId Main::OpenMenuPanel(game::GameState request, const std::string& argument) {
    PanelService& panels = PanelService::Get();
    PanelId panel = ToPanel(argument);
    // Neither a panel nor the character of the menu is shown in this case.
    if (request == GameState::MenuWithoutHome && argument.empty()) return PanelId::None;

    MenuService::Get().ShowMenuCharacter(true);
    const std::vector<Mission>& missions = ResourceService::Get().GetMissions().Missions;
    PlayerDataService& player = PlayerDataService::Get();
    const bool hasJournal = !Configs().HasFlag(GeneralFlag::SimplifiedUIFlow);
    // Missions to claim lead to the journal instead of the home screen, but only if nothing else
    // was asked for.
    if (request == GameState::MainMenu && argument.empty() && hasJournal && player.HasMissionsToClaim()) {
        request = GameState::MenuWithoutHome;
        panel = PanelId::UiCanvas_MissionJournal;
    }
    switch (request) {
        case GameState::RestartMission: {
            const Mission* mission = FindMission(player.GetSelectedMissionIndex());
            if (!mission) {
                panels.ShowHomeAsync(PanelId::None);
                // The home screen opens without being waited for; None tells the caller so.
                return PanelId::None;
            }
            panels.ShowCharacterSelectAsync(ResourceService::Get().GetMissionType(mission->MissionGoal));
            return PanelId::UiCanvas_CharacterSelect;
        }
        case GameState::MenuWithoutHome:
            // Selects the first mission that isn't completed, or the last one when all are. Of 12
            // missions with 5 completed it is index 5; with 12 completed it is 11, since 12 would
            // lie outside the list.
            if (panel == PanelId::UiCanvas_MissionJournal)
                player.SelectMission(std::min(player.GetCompletedMissionsCount(), static_cast<int>(missions.size()) - 1));
            // An argument that names no panel leads to the home screen. None is returned all the
            // same, so nobody waits for it.
            panels.ShowGuiPanelAsync(panel != PanelId::None ? panel : PanelId::UiCanvas_Home);
            return panel;
        default:
            panels.ShowHomeAsync(panel);
            return panel;
    }
}

Routine Main::WaitForPanelOpen(PanelId panel) {
    // One that couldn't be loaded isn't waited for.
    while (!PanelService::Get().isPanelActive(panel) && PanelService::Get().isPanelActiveOrLoading(panel)) co_await NextFrame();
}

// ---------------------------------------------------------------------------------------------------- into the run

RoutineHandle Main::BeforeLevelLoad() {
    PanelService& panels = PanelService::Get();
    panels.CloseGUIPanel(PanelId::UiCanvas_Home, false, false);
    panels.CloseAllGUIPanels(PanelId::None, false);
    panels.DestroyBackground();

    RunSession& run = *RuntimeStatisticsValues;
    // No restriction; only a mission narrows the choice of sites.
    int restriction = 0;
    if (run.PlayMode == RunKind::mission)
        restriction = ResourceService::Get().GetMissions().Missions.at(run.MissionIndex).SiteRestrictions.bits;
    // Has to be set before the animation starts, which reads it to choose between vanishing and
    // running off.
    run.levelStartType = LevelStartType::TeleportToTargetSite;
    run.levelStartingSite = GetRandomStartingSite(restriction);
    return ownRoutines.Start(RunStartAnimation());
}

SiteId Main::GetRandomStartingSite(int siteRestriction) {
    // A restriction from the debug service replaces that of the mission; the two aren't combined.
    if (int wish = DebugService::Get().GetSiteRestriction()) siteRestriction = wish;
    std::vector<SiteId> sites;
    for (int i = 1; i < static_cast<int>(SiteId::COUNT); i++) {
        auto site = static_cast<SiteId>(i);
        if (site != SiteId::MiniScene_Plante && GameConstants::IsBitInMask(i, siteRestriction) &&
            PlayerDataService::Get().IsSiteUnlocked(site) && ResourceService::Get().HasSiteTemplate(site))
            sites.push_back(site);
    }
    // Stands in when no site passes the tests, and isn't tested itself.
    SiteId chosen = SiteId::MiniScene_MiniTown;
    if (!sites.empty()) chosen = sites[RandomGenerator.Range(0, static_cast<int>(sites.size()) - 1)];
    SiteId wish = DebugService::Get().GetStartingSite();
    // A site wished for debugging needs only a template, so it may be locked or outside the
    // restriction. The draw above has happened by then, so the wish doesn't change how far the
    // random generator has moved on.
    return wish != SiteId::None && ResourceService::Get().HasSiteTemplate(wish) ? wish : chosen;
}

// The player vanishes from the menu, and the picture darkens; or he stays in it and runs off when there is a track. Time may
// stand still meanwhile.
Routine Main::RunStartAnimation() {
    MenuService& menu = MenuService::Get();
    Ref<Node> characters = menu.GetCharacters();
    menu.CancelSwap();
    menu.CancelEntranceAnims();
    // The characters have to outlast the menu scene, as they are seen until the picture is dark.
    if (characters) World::Persist(characters.Get());
    PanelService::Get().EnableCharacterButtons(false);
    if (menu.IsCharacterLoading()) co_await Until([] { return !MenuService::Get().IsCharacterLoading(); });
    co_await NextFrame();
    UiEventService::Get().SetInputPressDelay(0);

    const bool vanishes = RuntimeStatisticsValues->levelStartType == LevelStartType::TeleportToTargetSite;
    // Behind the dark picture of the last run nobody sees him go.
    const bool isSeen = vanishes && !(LoadingScreenBase::_instance && LoadingScreenBase::_instance->LoadingScreenVisible());
    // Asked for only after the wait, when the character has finished loading.
    std::vector<Ref<StateMachine>> slots = MenuService::Get().GetTeleportSlots();
    if (isSeen) {
        MenuService::Get().RunAway();
        if (!slots.empty() && slots[0]) {
            slots[0]->SetTrigger("Play");
            MenuService::Get().PlayMenuEffect(EffectId::Effect_Teleport_Out, slots[0]->node->Position());
            // From here the player moves with the slot's animation; he is detached again below.
            if (GameConstants::PlayerTransform) GameConstants::PlayerTransform->SetParent(slots[0]->node);
        }
        AudioSystem::Play(SoundEffectId::ChuangChu);
        // Real seconds, because the scaled clock may stand still and the wait would then not end.
        co_await RealSeconds(0.33);
    }

    // The others stay behind on their ground.
    Node* ground = MenuService::Get().GetZuzBase();
    // Slot 0 is the player's own and is dealt with after the loop.
    for (size_t i = 1; i < slots.size(); i++) {
        if (!slots[i]) continue;
        // Climbs from the slot to its ancestor directly below the characters and hangs that on the
        // ground. What stays below the characters is destroyed with them at the end. The shadow is
        // looked up first and moved separately.
        Node* slot = slots[i]->node;
        Node* shadow = ShadowOwner::ShadowOf(slot->Child(0));
        // Keeps them moving while the game's time is stopped.
        for (auto* animator : slot->GetAllBelow<StateMachine>(true)) animator->unscaledTime = true;
        while (slot->Parent() && slot->Parent() != characters) slot = slot->Parent();
        slot->SetParent(ground);
        if (shadow) shadow->SetParent(ground);
    }
    // Takes the player out of the slot, so that he isn't destroyed together with the characters.
    PersistIfThere(GameConstants::PlayerTransform.Get());
    if (!vanishes && GameConstants::PlayerTransform) TransformExtensions::ResetLocal(GameConstants::PlayerTransform.Get());
    PersistIfThere(ShadowOwner::ShadowOf(GameConstants::PlayerTransform.Get()));
    if (vanishes && LoadingScreenBase::_instance) {
        float fade = Configs().uiSettings.MenuLoadingScreenFadeDuration;
        // The picture stays up when it is black, since the change of scene happens behind it.
        LoadingScreenBase::_instance->LerpScreenDarkenTransparentToBlack(fade, false);
    }
    PrepareRunStart();
    // He is seen until it is dark. The next scene is read meanwhile.
    ownRoutines.Start([](Ref<Node> leaving) -> Routine {
        // This runs on by itself, and the animation ends without waiting for it. The node comes as
        // a parameter, because that is kept in the coroutine's own frame, while a capture would be
        // lost with the lambda.
        co_await Until(CanActivateScene);
        if (leaving) SceneTools::Destroy(leaving.Get());
    }(characters));
}

void Main::PrepareRunStart() {
    ApplyRunBonus(*RuntimeStatisticsValues);
    if (Node* ground = MenuService::Get().GetZuzBase()) {
        PersistIfThere(ground);
        // The ground goes along into the run and is destroyed through this list on the way back.
        LoadingScreenObjects.push_back(ground);
    }
    const bool startsInMenu = RuntimeStatisticsValues->levelStartType == LevelStartType::RotateCameraAndRunToTargetSite;
    // Only a run that begins in the menu has to join the track to the ground there; otherwise it
    // begins at the fixed -5.
    StartingLevelGenZPos = startsInMenu ? MenuService::Get().GetZuzBaseZDepth() : -5;
}

void Main::AfterLevelLoad() {
    if (AudioSystem::instance && PlayerDataService::Get().isMusicEnabled())
        AudioSystem::instance->playBackgroundMusic(MusicTrack::Game, -1, ".wav", true);
    RenderService::Get().SetEditorEditModeKeyword(false);
    // Reads the mission type from the statistics of the run, so these have to be filled in before
    // the level is loaded.
    LevelService::Get().InitMission(RuntimeStatisticsValues->MissionType);
    PanelService::Get().ShowGuiPanelAsync(PanelId::UiCanvas_GamePlay);
}

}  // namespace game
