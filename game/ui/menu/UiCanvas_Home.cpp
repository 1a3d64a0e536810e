/*
 * Runs the menu's main screen: the chosen mission, the start buttons, the character buttons,
 * badges, hints and offers. init fills the screen, and show counts the visit and decides what
 * opens by itself, from a returning player's offer to the start-up offer, the leaderboard or the
 * login calendar. OnUpdate then refreshes badges and offers every two seconds. Both start buttons
 * end in StartRun, which reports the run and closes the screen. At most one hint is out at a time,
 * which hintShown guards for all of them.
 */
#include "game/ui/menu/UiCanvas_Home.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "engine/core/Time.h"
#include "engine/platform/Preferences.h"
#include "engine/scene/World.h"
#include "game/app/EventArguments.h"
#include "game/app/Loading.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/app/Settings.h"
#include "game/app/services/AnalyticsService.h"
#include "game/app/services/MenuService.h"
#include "game/app/services/ResourceService.h"
#include "game/app/services/SdkService.h"
#include "game/app/services/UiEventService.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/DailyMissionsAsset.h"
#include "game/config/GameConstants.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/config/MissionsAsset.h"
#include "game/config/MissionsInfoAsset.h"
#include "game/data/DataHandler.h"
#include "game/foundation/FileEndings.h"
#include "game/foundation/jobs/AsyncInstantiateJob.h"
#include "game/foundation/jobs/FrameJobScheduler.h"
#include "game/foundation/tools/TimeTools.h"
#include "game/resources/ResLoad.h"
#include "game/texts/LocalizationTexts.h"
#include "game/ui/RunReports.h"
#include "game/ui/UIController.h"
#include "game/ui/events/RunHandlers.h"
#include "game/ui/menu/StuntProgress.h"
#include "game/ui/menu/characters/UiCanvas_CharacterUpgrade.h"
#include "game/ui/menu/characters/UiCanvas_SingleRunUnlock.h"
#include "game/ui/menu/gifts/UiCanvas_Leaderboards.h"
#include "game/ui/menu/shop/OfferButton.h"
#include "game/ui/menu/shop/UiCanvas_OfferView.h"
#include "game/ui/panels/GUIPanels.h"
#include "game/ui/panels/UiCanvas_Popup.h"

namespace game {

namespace {

constexpr int Hour = 3600, Day = 24 * Hour;  // seconds
constexpr float HintCheckInterval = 2;       // seconds
// Set by StartRun and read by show: once any run was started from here, no first run starts by
// itself again.
constexpr const char* WasLedIntoFirstRun = "NewGame";

// It is -1 when there are no missions, so whoever uses it as an index has to check for that.
int LastMission() {
    return static_cast<int>(ResourceService::Get().GetMissions().Missions.size()) - 1;
}
bool CostsEnergy() {
    return !Configs().HasFlag(GeneralFlag::MissionEnergyDisabled);
}

ShopItem OfferFor(IAPPlacement placement) {
    return Configs().GetOfferForPlacement(placement, true, true);
}
bool HasOffer(IAPPlacement placement) {
    return Configs().HasOfferForPlacement(placement, true, true);
}
// An item without a flag to save it under counts as no offer, which is how an empty ShopItem is
// told apart.
bool IsOffer(const ShopItem& item) {
    return item.nonConsumableSaveValue != FlagValueKey::None;
}
template <class T>
void ShowOffer(const Ref<T>& button, const ShopItem& offer) {
    ScreenTools::Show(button, IsOffer(offer));
    if (!button || !IsOffer(offer)) return;
    if (auto* view = button->template Get<OfferButton>()) view->ShowPictureOf(offer);
}
void OpenOffer(const ShopItem& offer, bool openedItself) {
    ScreenTools::Panels().ShowGuiPanelAsync(PanelId::UiCanvas_OfferView,
                                            UiCanvas_OfferView::GetArgs(offer, openedItself, PanelId::UiCanvas_Home));
}

// One whose time has come, or that the day's tasks have brought.
bool IsChestReady() {
    const DataHandler& data = ScreenTools::Data();
    if (data.GetSlotChestType(0) != GlobalType::None && data.ChestTimerOpeningSeconds() <= TimeTools::getSecondsSinceEpoch())
        return true;
    const int tasks = static_cast<int>(ResourceService::Get().GetDailyMissions().CurrentDailyMissions.size());
    // Counts from the front up to the first open task. Of three tasks with the second one open
    // done stays 1, so the chest isn't ready. Without tasks it would be 0 of 0, hence the check
    // for tasks > 0.
    int done = 0;
    while (done < tasks && data.IsCurrentDailyMissionCompleted(done)) done++;
    return tasks > 0 && done == tasks && data.GetInt(IntValueKey::DailyMissionsClaimed) == 0;
}

// Whether to ask for a good word in the shop: since he was here last the player has completed as many missions as the
// configuration names. Not where there is no shop.
bool IsRatingDue() {
    // Starting at the largest int makes the first call after the program's start answer no.
    static int missionsBefore = std::numeric_limits<int>::max();
    const DataHandler& data = ScreenTools::Data();
    // Each call replaces the remembered count, whatever the answer. With 5 named, going from 4 to
    // 5 asks (5 > 4 and 5 <= 5), and the next call compares 5 with 5 and doesn't. Call it only
    // where the answer is used.
    const int missions = data.GetCompletedMissionsCount(), before = std::exchange(missionsBefore, missions);
    const bool isNamed = std::ranges::any_of(Configs().RateMeCheckMissionsCompleted,
                                             [&](int count) { return count > before && count <= missions; });
    const auto& addresses = Settings::instance->generalAssetsSettings;
    return isNamed && !data.GetFlag(FlagValueKey::RateMeYesClicked) && addresses && !addresses->androidStoreUrl.empty();
}

bool IsUpdatePopupOpen() {
    auto* popup = ScreenTools::Panels().GetInstance<UiCanvas_Popup>();
    return popup && popup->PopupTypeSet == PopupType::UpdateAvailable;
}

}  // namespace

PanelArgs UiCanvas_Home::GetArgs(PanelId panelToOpen) {
    return panelToOpen == PanelId::None ? PanelArgs() : PanelArgs(panelToOpen);
}

void UiCanvas_Home::init(const PanelArgs& args, const PanelLoads&) {
    Panels().DestroyBackground();  // of a screen that was open before: here the town is seen
    Show(ShopButton, false);
    Main::instance->RuntimeStatisticsValues->PlayerLeaderboardScoreBeforeRun = Data().Leaderboard_UserScore();
    ShowMission();
    // A new player in the tutorial gets fewer buttons, and the checks for offers and hints are
    // left to OnUpdate.
    if (Data().GetCompletedMissionsCount() == 0 && Settings::features().showTutorial) {
        HideForNewPlayer();
    } else {
        CheckOfferButtons();
        CheckNotificationsAndHints(true);
    }
    // Comes after both branches, so that it holds for new and old players alike.
    if (Configs().HasFlag(GeneralFlag::TightEnergy)) Show(FreeRunButton, false);
    SetCharacterButtonsArgs();
    if (!args.IsEmpty()) Panels().ShowGuiPanelAsync(args.Get<PanelId>(0));
    // While the menu takes no input the character buttons are not switched on here.
    if (MenuService::Get().AllowInput()) EnableCharacterButtons(true);
}

void UiCanvas_Home::HideForNewPlayer() {
    for (const Ref<InputListener>& button :
         {LeaderboardsButton, WheelOfFortuneButton, FreeRunButton, MissionJournalButton, LoginCalendarButton, CharacterButton})
        Show(button, false);
    for (const Ref<Node>& part : MoreButtons) Show(part, false);
}

void UiCanvas_Home::ShowMission() {
    // The inner max keeps the clamp's upper bound from falling below its lower one when there are
    // no missions. The index is then 0, which is greater than -1, and the next line returns.
    const int index = std::clamp(Data().GetSelectedMissionIndex(), 0, std::max(LastMission(), 0));
    if (index > LastMission()) return;
    const Mission& mission = ResourceService::Get().GetMissions().Missions[index];
    // Players count from 1, so index 0 is written as mission 1.
    Write(MissionNumberText, LocalizationTexts::GetText(TextId::txt_mission_arg, index + 1));
    Write(MissionTargetText, mission.GetCurrentTargetString());
    if (const auto& infos = ResLoad::instance->missionsInfoAsset) {
        Write(MissionGoalText, infos->GetMissionTypeText(mission.MissionGoal));
        if (MissionIcon) MissionIcon->sprite = ResLoad::instance->GetImage(infos->GetMissionIcon(mission.MissionGoal));
    }
    // A completion of 2 shows the stars 0 and 1 and hides the rest.
    for (size_t i = 0; i < MissionStars.size(); i++) Show(MissionStars[i], static_cast<int>(i) < mission.completion);
}

// ---------------------------------------------------------------------------------------------------- opening

void UiCanvas_Home::show() {
    SdkService& sdk = SdkService::Get();
    if (UIController::instance) Show(UIController::instance->CoinAdd, sdk.GetVideoFlag());
    characterToUpgrade = Data().GetSelectedCharacter();
    // When this offer opens, the rest is skipped: no rating is asked for, and this visit isn't
    // counted.
    if (OfferReturnToMenu()) return;
    if (IsRatingDue()) Panels().ShowGuiPanelAsync(PanelId::UiCanvas_RateMe);
    DataHandler& data = Data();
    if (!PanelActivatedOnce) {
        // The order matters. FindStartUpOffer reads the launch count, which must already include
        // this launch, and takes an unset DailyFirstBootDone for the day's first start, so the
        // flag may be set only after CheckStartUpOffer.
        data.userData.AddInt(IntValueKey::DailyLaunchCount, 1);
        CheckStartUpOffer();
        PanelActivatedOnce = true;
        data.userData.SetFlag(FlagValueKey::DailyFirstBootDone, true);
    }
    PanelOpenedFromDailyMissionLocalNotification = false;
    if (Configs().HasFlag(GeneralFlag::SimplifiedUIFlow)) Show(MissionJournalButton, false);
    data.userData.AddInt(IntValueKey::DailyHomeOpenedCount, 1);
    if (data.GetClaimedMissionsCount() == 0 && !Preferences::GetBool(WasLedIntoFirstRun)) ownRoutines.Start(FirstGameStart());
    if (sdk.GetChannelName() == ChannelName::Oppo) sdk.ShowFloatIconAd(0.01f, 0.4f);
}

void UiCanvas_Home::OnClosing() {
    SdkService& sdk = SdkService::Get();
    if (sdk.GetChannelName() == ChannelName::Oppo) sdk.HideFloatIcon();
    if (UIController::instance) Show(UIController::instance->CoinAdd, false);
}

// Waits a frame so that show can finish before the screen is closed again by StartRun. If the run
// can't start, the preference stays unset and a later show tries once more.
Routine UiCanvas_Home::FirstGameStart() {
    co_await NextFrame();
    ButtonStartMissionClicked();
}

// An offer that opens by itself when the player comes back from a run. True when it does.
bool UiCanvas_Home::OfferReturnToMenu() {
    DataHandler& data = Data();
    // Exactly one active and one loading panel are expected at this point; one more of either
    // keeps the offer back.
    const bool isAlone = Panels().activePanelCount() == 1 && Panels().loadingPanelsCount() == 1;
    if (!data.AreOffersStillForced() || !PanelActivatedOnce || !isAlone) return false;
    const ShopItem offer = OfferFor(IAPPlacement::ReturnToMainMenu_Autom);
    const int64_t runs = data.GetStat(StatValueKey::CountRuns);
    // Shown last on run 12 with an interval of 5, the offer is due from run 17 on. Adding in 64
    // bits keeps a large interval from overflowing.
    const int64_t due =
        int64_t{data.GetInt(IntValueKey::ForcedReturnToMainMenuOfferShowedOnRun)} + Configs().ForcedReturnToMainMenuOfferInterval;
    if (!IsOffer(offer) || runs < due) return false;
    // Noted before the offer opens, so that the next one has to wait a full interval from this
    // run.
    data.userData.SetInt(IntValueKey::ForcedReturnToMainMenuOfferShowedOnRun, runs);
    OpenOffer(offer, true);
    return true;
}

// ---------------------------------------------------------------------------------------------------- the start of the program

void UiCanvas_Home::CheckStartUpOffer() {
    Data().CheckForExtraFreeSpin();
    // Completed missions are a count and missions are indexed from 0, so 7 completed select index
    // 7, the eighth. After the last one the selection stays there.
    Data().SelectMission(std::min(Data().GetCompletedMissionsCount(), LastMission()));
    // The selection may have changed since init wrote the mission, so it is written again.
    ShowMission();
    if (const ShopItem offer = FindStartUpOffer(); IsOffer(offer))
        OpenOffer(offer, true);  // and the rewards when it has closed
    else
        CheckStartUpRewards();
}

ShopItem UiCanvas_Home::FindStartUpOffer() const {
    const DataHandler& data = Data();
    const int launches = data.GetInt(IntValueKey::DailyLaunchCount), interval = Configs().LaunchesForGameStartOfferInterval;
    // An interval of 3 makes launches 3, 6 and 9 due. Zero gets its own case because the remainder
    // by 0 is undefined.
    const bool isDue = interval == 0 ? launches == 0 : launches % interval == 0;
    // The day's first start passes even when the launch count isn't due.
    if (!data.AreOffersStillForced() || (data.GetFlag(FlagValueKey::DailyFirstBootDone) && !isDue)) return {};
    const bool isTooNew =
        data.GetCompletedMissionsCount() == 0 && !Configs().HasFlag(GeneralFlag::ShowGameStartOfferWithoutAnyMissionsCompleted);
    return isTooNew ? ShopItem() : Configs().GetSubscriptionForPlacement(IAPPlacement::GameStart_Autom, true);
}

void UiCanvas_Home::CheckStartUpRewards() {
    DataHandler& data = Data();
    // Read before LeaderboardStartUpCheck, so the leaderboard gets the score as it stood ahead of
    // the check.
    const int cupScore = data.Leaderboard_UserScore();
    std::vector<LeaderboardEntry> cupEnd;
    if (Configs().HasFlag(GeneralFlag::ShowLeaderboardOnApplicationStart) || data.GetInt(IntValueKey::Time_LeaderboardStart) < 1)
        cupEnd = data.LeaderboardStartUpCheck();
    // Zero means that no calendar cycle has begun. This stands before the return for a fast start,
    // which skips the panels but not the beginning of the cycle.
    if (data.GetInt(IntValueKey::LoginCalendarCycleStart) == 0) data.StartNewLoginCalendarCycle();
    if (LoadingBase::fastStartup) return;
    if (data.GetStat(StatValueKey::CountRuns) < 1)
        GUIPanels::LoginCalendarShowed = true;  // not before the first run
    else if (!cupEnd.empty())                   // the calendar follows
        Panels().ShowGuiPanelAsync(PanelId::UiCanvas_Leaderboards, UiCanvas_Leaderboards::GetArgs(cupScore, cupEnd, false));
    else
        ShowLoginCalendarAutomatically(false);
}

void UiCanvas_Home::ShowLoginCalendarAutomatically(bool force) {
    // force only gets past an open update popup; whether a gift is due is still decided below.
    if (!force && IsUpdatePopupOpen()) return;
    GUIPanels::LoginCalendarShowed = true;
    const int begun = Data().GetInt(IntValueKey::LoginCalendarCycleStart);
    // Whole days only: two and a half days give 2. With 2 gifts claimed the calendar opens, as 2
    // >= 2, and with 3 it doesn't.
    const int days = (Main::SecondsSinceEpochNow() - begun) / Day;
    // Whoever has missed a day has taken fewer gifts than days have passed.
    const bool isTaken = Data().userData.GetFlag(FlagValueKey::LoginRewardCollected);
    if (begun == 0 || (!isTaken && days >= Data().GetInt(IntValueKey::LoginCalendarClaimCount)))
        Panels().ShowGuiPanelAsync(PanelId::UiCanvas_LoginCalendar);
}

// ---------------------------------------------------------------------------------------------------- runs

void UiCanvas_Home::ButtonStartMissionClicked() {
    // Asked before any energy is used, so a run that can't start costs nothing.
    if (!RunHandlers::CanStartRun()) return;
    DataHandler& data = Data();
    if (CostsEnergy()) {
        // The selection is capped before paying, since missions past the last one don't exist.
        data.SelectMission(std::min(data.GetSelectedMissionIndex(), LastMission()));
        if (!data.TryUseEvergy()) return;
    }
    StartRun("GameStartBtn", "2");
}

// Where missions cost no energy the first press opens the leaderboard, and a press while that is
// open or loading starts the run. Otherwise the run starts at once, and no energy is taken for it
// here.
void UiCanvas_Home::ButtonStartFreeRunClicked() {
    if (!CostsEnergy() && !Panels().isPanelActiveOrLoading(PanelId::UiCanvas_FreeRunLeaderboard)) {
        Panels().ShowGuiPanelAsync(PanelId::UiCanvas_FreeRunLeaderboard);
        return;
    }
    if (RunHandlers::CanStartRun()) StartRun("EndlessStart", "1");
}

void UiCanvas_Home::StartRun(const char* button, const char* kind) {
    RunReports::LevelStart(button, false);  // both kinds
    AnalyticsService::Get().gameStartedFrom = "main_menu";
    Preferences::SetBool(WasLedIntoFirstRun, true);
    // The event is handed this screen's node, so the screen closes only afterwards.
    UiEventService::Get().DefaultBehaviour(Vantor::Input::ID::Button_StartGame, kind, node);
    Close(false, false);
}

void UiCanvas_Home::UpdateEnergyText() {
    const int energy = Data().GetEnergyAmount();
    Write(energyText, fmt::format("{}/{}", energy, Data().MaxEnergy()));
    if (MissionButton) MissionButton->SetEnabled(energy > 0);
}

// The timer is of use only while energy is below its maximum.
void UiCanvas_Home::UpdateEnergyTimerText() {
    Show(energyTimerText, Data().GetEnergyAmount() < Data().MaxEnergy());
}

// ---------------------------------------------------------------------------------------------------- characters

void UiCanvas_Home::SetCharacterButtonsArgs() {
    const std::vector<CharacterType> inMenu = MenuService::Get().GetCharacterTypes();
    for (size_t i = 0; i < characterButtons.size(); i++) {
        if (i < inMenu.size())
            characterButtons[i]->arg1 = std::to_string(static_cast<int>(inMenu[i]));
        else
            Show(characterButtons[i], false);
    }
    if (CharacterButton && !inMenu.empty()) CharacterButton->arg1 = std::to_string(static_cast<int>(inMenu[0]));
    if (const auto& characters = ResLoad::instance->characterInfoAsset)
        for (size_t i = 0; i < std::min(CharacterNameTexts.size(), inMenu.size()); i++)
            Write(CharacterNameTexts[i], characters->GetCharacterName(inMenu[i]));
}

void UiCanvas_Home::EnableCharacterButtons(bool on) {
    const std::vector<CharacterType> inMenu = MenuService::Get().GetCharacterTypes();
    const CharacterType forOneRun = MenuService::Get().GetSingleRunBonusCharacter();
    for (size_t i = 0; i < std::min(characterButtons.size(), inMenu.size()); i++) {
        InputListener& button = *characterButtons[i];
        button.node->SetActive(on);
        if (!on) continue;
        // The first place in the menu's list is treated as the selected character's.
        if (i == 0)
            SetCharacterButtonText(button, true, true, LocalizationTexts::GetText(TextId::txt_selected), "");
        else if (forOneRun != CharacterType::None && inMenu[i] == forOneRun)
            SetCharacterButtonText(button, true, false, LocalizationTexts::GetText(TextId::txt_run_and_get),
                                   fmt::format("+{}", Configs().singleRunBonusCoins));
        else
            SetCharacterButtonText(button, false, false, "", "");
    }
    if (!HasOffer(IAPPlacement::MenuBackgroundCharacter)) Show(BGCharacterOfferButton, false);
}

// Its first part says that this is the one who runs, the next two what another one brings.
void UiCanvas_Home::SetCharacterButtonText(InputListener& button, bool showTexts, bool isSelectedButton, const std::string& text,
                                           const std::string& subText) {
    Ref<Node> parts[3];
    Ref<Label> labels[3];
    // Parts that a button lacks stay empty, and so do their labels.
    for (int i = 0; i < std::min(3, button.node->ChildCount()); i++) {
        parts[i] = button.node->Child(i);
        labels[i] = parts[i]->GetBelow<Label>(true);
    }
    auto& [selected, upper, lower] = labels;
    // Returns before anything is shown or hidden, so a button without the labels it needs stays as
    // it was. The selected one needs the first label, any other both of the rest.
    if (isSelectedButton ? !selected : !upper || !lower) return;
    Show(parts[0], isSelectedButton);
    for (const Ref<Node>& part : {parts[1], parts[2]}) Show(part, !isSelectedButton && showTexts);
    if (!showTexts) return;
    Write(isSelectedButton ? selected : upper, text);
    if (!isSelectedButton) Write(lower, subText);
}

void UiCanvas_Home::CharacterClicked(const std::string& argument) {
    // Text that isn't a number becomes 0 and is turned away with everything below 1. A click while
    // a panel is loading is dropped too, so that a double tap doesn't open two.
    const int number = ToNumber(argument).value_or(0);
    if (number < 1 || number >= static_cast<int>(CharacterType::COUNT) || Panels().loadingPanelsCount() > 0) return;
    const auto character = static_cast<CharacterType>(number);
    const CharacterType selected = Data().GetSelectedCharacter();
    if (character == selected) {
        Panels().ShowGuiPanelAsync(PanelId::UiCanvas_CharacterUpgrade,
                                   UiCanvas_CharacterUpgrade::GetArgs(character, PanelId::UiCanvas_Home, MissionType::None));
        return;
    }
    // Only an unlocked character that is neither the single run's bonus nor has a copy source is
    // swapped in directly. For all others the unlock panel opens.
    const bool isFree = character != MenuService::Get().GetSingleRunBonusCharacter() && Data().IsCharacterUnlocked(character) &&
                        !ResLoad::instance->characterInfoAsset->HasCopySource(character);
    if (isFree)
        PerformCharacterSwap(character, selected);
    else
        Panels().ShowGuiPanelAsync(PanelId::UiCanvas_SingleRunUnlock,
                                   UiCanvas_SingleRunUnlock::GetArgs(PanelId::UiCanvas_Home, MissionType::None, character));
}

void UiCanvas_Home::PerformCharacterSwap(CharacterType newCharacter, CharacterType oldCharacter) {
    MenuService& menu = MenuService::Get();
    if (!menu.AllowInput()) return;
    const std::vector<CharacterType> inMenu = menu.GetCharacterTypes();
    const std::vector<Ref<StateMachine>> places = menu.GetTeleportSlots();
    // The index found among the characters is used for the slots, so the two lists must have the
    // same order. A place beyond the slots, or an empty slot, ends the swap before anything has
    // changed.
    const size_t place = std::ranges::find(inMenu, newCharacter) - inMenu.begin();
    if (place >= places.size() || !places[place]) return;
    // Taken before SwapPositions, while the slot found above still belongs to the new character;
    // the slot's node must have a child.
    GameConstants::PlayerTransform = places[place]->node->Child(0);
    menu.SwapPositions(newCharacter, oldCharacter, false);
    Data().SelectCharacter(newCharacter);
    // The swap changes who stands where, so the buttons need their new numbers.
    SetCharacterButtonsArgs();
}

// ---------------------------------------------------------------------------------------------------- badges and hints

void UiCanvas_Home::OnUpdate() {
    hintCheckTimer += Time::Delta();
    if (hintCheckTimer < HintCheckInterval) return;
    // Stunts are left out here: their prices are gone through only when init asks for it.
    CheckNotificationsAndHints(false);
    CheckOfferButtons();
    hintCheckTimer = 0;
}

void UiCanvas_Home::CheckNotificationsAndHints(bool withStunts) {
    DataHandler& data = Data();
    if (data.IsStuntsAvailable() && data.Leaderboard_HaveChallengeEnded()) {
        Show(LeaderboardsNotificationIcon, true);
        // The leaderboard asks first, then CheckHints asks for the wheel and the shop. The first
        // hint that is placed keeps the others away.
        if (CanHint(IntValueKey::Hint_Leaderboard_Seen_Count))
            PlaceHint(LeaderboardsHintPositioner, [home = Ref(this)](Node* hint) {
                // The hint is loaded by a job, and the screen may be gone by the time it is
                // placed.
                if (home) home->LeaderboardHintSet(hint);
            });
    }
    if (data.GetCompletedMissionsCount() > 1) {
        data.CheckFreeSpinTimer();
        Show(WheelOfFortuneNotificationImage, data.GetWheelOfFortuneSpinsLeft() > 0);
    }
    CheckHints();
    if (withStunts && StuntProgress::CanAffordAny(data.GetSelectedCharacter())) Show(CharacterNotificationImage, true);
    // Has to follow the line above: with at most one claimed mission the badge stays off even if a
    // stunt is affordable.
    if (data.GetClaimedMissionsCount() <= 1) Show(CharacterNotificationImage, false);
    // Points to the free run when there is no energy left for a mission.
    Show(FreeRunNotificationImage, CostsEnergy() && data.GetEnergyAmount() <= 0);
    Show(TasksNotificationIcon, IsChestReady());
    Show(HouseNotificationIcon, data.CanAffordNextRepairable());
}

void UiCanvas_Home::CheckHints() {
    DataHandler& data = Data();
    if (data.GetCompletedMissionsCount() > 1 && data.GetWheelOfFortuneSpinsLeft() > 0 &&
        CanHint(IntValueKey::Hint_WoF_Seen_Count))
        PlaceHint(WoF_Hint_Positioner);
    // The stored value is the time from which the free item is to be had; while it lies ahead
    // there is neither badge nor hint.
    if (data.GetInt(IntValueKey::Shop_FreeItemTimer) > Main::SecondsSinceEpochNow()) return;
    Show(ShopNotificationIcon, true);
    if (CanHint(IntValueKey::Hint_Shop_Seen_Count)) PlaceHint(ShopHintPositioner);
}

bool UiCanvas_Home::CanHint(IntValueKey seenCount) const {
    // With a ShowHintsCount of 3 a hint may come at seen counts 0, 1 and 2.
    return !hintShown && Data().GetInt(seenCount) < Configs().ShowHintsCount;
}

void UiCanvas_Home::PlaceHint(const Ref<Rectangle>& anchor, std::function<void(Node*)> onPlaced) {
    if (!anchor || !anchor->node->IsActiveInTree()) return;  // nobody would see it, and another one may follow
    // Set before the hint has loaded, or the next check, two seconds later, could ask for another
    // one.
    hintShown = true;
    auto load = ResLoadBase::LoadBundleAssetAsync("Prefabs/Menu/Tutorial/Tutorial_Hand_Click-Here", TemplateEnding, 0, 1);
    ResLoadBase::_instance->myJobQueue->AddJob(std::make_shared<AsyncInstantiateJob>(load, anchor->node, std::move(onPlaced)));
}

void UiCanvas_Home::LeaderboardHintSet(Node* hint) {
    // A hint that arrives later replaces the earlier one, so that two never lie on the button.
    if (leaderboardHint) Destroy(leaderboardHint.Get());
    leaderboardHint = hint;
}

void UiCanvas_Home::LeaderboardShown() {
    Show(LeaderboardsNotificationIcon, false);
    if (!leaderboardHint) return;
    Destroy(leaderboardHint.Get());
    // With the leaderboard's hint gone, another one may take its turn. If there was none,
    // hintShown is left alone, as it may stand for the wheel's or the shop's.
    hintShown = false;
}

// ---------------------------------------------------------------------------------------------------- offers

void UiCanvas_Home::CheckOfferButtons() {
    const bool isNew = Data().GetCompletedMissionsCount() == 0;
    // Kept in a variable because the countdown below belongs to this offer. Before the first
    // completed mission the empty items hide all three buttons.
    const ShopItem right = isNew ? ShopItem() : OfferFor(IAPPlacement::MainMenuRight);
    ShowOffer(LeftOfferButton, isNew ? ShopItem() : OfferFor(IAPPlacement::MainMenuLeft));
    ShowOffer(BottomRightOfferButton, isNew ? ShopItem() : OfferFor(IAPPlacement::MainMenuBottomRight));
    ShowOffer(RightOfferButton, right);
    if (isNew) return;
    ShowOffer(BGCharacterOfferButton, OfferFor(IAPPlacement::MenuBackgroundCharacter));

    const bool isForHours =
        right.availability == IAPAvailability::AvailableForHours && right.availabilityHoursSaveValue != IntValueKey::None;
    // The saved time plus the offer's hours: saved at 1000 with 2 hours it ends at 8200, so at
    // 8000 there are 200 seconds left. Once nothing is left the timer is hidden.
    const int64_t end = int64_t{Data().GetInt(right.availabilityHoursSaveValue)} + int64_t{right.availabilityInHours} * Hour;
    const int64_t left = isForHours ? end - Main::SecondsSinceEpoch() : 0;
    Show(RightOfferTimerRect, left > 0);
    if (left > 0) Write(RightOfferTimerText, TimeTools::returnTimeInHoursMinutesSecondsFormat(static_cast<int>(left)));
}

void UiCanvas_Home::Button_Offer_Clicked(const std::string& place) {
    using enum IAPPlacement;
    // The order is fixed by the numbers that the buttons pass: 0 is left, 1 right, 2 the
    // background character, 3 bottom right.
    constexpr IAPPlacement places[] = {MainMenuLeft, MainMenuRight, MenuBackgroundCharacter, MainMenuBottomRight};
    const int number = ToNumber(place).value_or(-1);
    if (number < 0 || number >= static_cast<int>(std::size(places))) return;
    // The offer is looked up anew, since the one on the button may be up to two seconds old and
    // have ended meanwhile.
    if (const ShopItem offer = OfferFor(places[number]); IsOffer(offer)) OpenOffer(offer, false);
}

}  // namespace game
