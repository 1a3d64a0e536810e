/*
 * Shows what a finished run has brought and sends the player on from there. init works out the
 * kind of run and whether it was won, gives the gains and fills one of three results; Gains picks
 * that result from runKind and isWon, so both must be set before it is asked. Two routines then
 * run side by side: one reports the end and brings up the result and the advertisements, the other
 * swaps the screens behind a flash. Restarting and closing pass through Leave to ForcedAdClosed,
 * where the placement decides what is loaded next.
 */
#include "game/ui/run/UiCanvas_GameOver.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "game/app/LoadingScreen.h"
#include "game/app/Main.h"
#include "game/app/Settings.h"
#include "game/app/services/ResourceService.h"
#include "game/app/services/SdkService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/config/MissionsAsset.h"
#include "game/data/DataHandler.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/resources/ResLoad.h"
#include "game/texts/LocalizationTexts.h"
#include "game/track/level/LevelRunEnd.h"
#include "game/ui/RunReports.h"
#include "game/ui/UIController.h"
#include "game/ui/VideoReport.h"
#include "game/ui/panels/GUIPanels.h"
#include "game/ui/run/RunnerPictures.h"

namespace game {

namespace {

// Both count from the start of ReportLevelEnd: the result comes after 1 second, the advertisements
// half a second later.
constexpr double ResultDelay = 1, AdDelay = 1.5;  // seconds

RunSession& Run() {
    return *Main::instance->RuntimeStatisticsValues;
}

// He wants to watch one, and there is none.
bool AreAdsMissing() {
    return Settings::features().showAdsEnabled && !Main::instance->IsAdAvailable() && !ScreenTools::Data().HasNoAds();
}

int MissionCount() {
    return static_cast<int>(ResLoad::instance->GetMissions().Missions.size());
}

// At least 1, so a setting of 0 leaves the coins as they are and ExtraCoins comes to 0, not to a
// negative sum.
int CoinMultiplier() {
    return std::max(Configs().gameEndAdMultiplier, 1);
}

std::string MissionName(int number) {
    return LocalizationTexts::GetText(TextId::txt_mission_arg, number);
}

}  // namespace

// ---------------------------------------------------------------------------------------------------- the result

void UiCanvas_GameOver::init(const PanelArgs&, const PanelLoads&) {
    runKind = Run().PlayMode;
    // A free run is neither won nor lost: isWon stays false for it, so code that means a lost
    // mission has to look at runKind too.
    isWon = runKind == RunKind::mission && Run().StarsGained;
    const bool isLost = runKind == RunKind::mission && !isWon;
    Gains().Friend->sprite = isLost ? RunnerPictures::Dazed() : RunnerPictures::Glad();
    // Sets runBonusCoins, which ExtraCoins needs later for the doubling.
    GiveRunBonus();
    if (runKind == RunKind::free_run)
        ShowFreeRun();
    else if (isWon)
        ShowMissionWon();
    else
        ShowMissionLost();
    Show(Gains().DoubleCoinsButton, SdkService::Get().GetVideoFlag());
    Write(Gains().DoubleCoinsButtonMultiplyText, fmt::format("x{}", CoinMultiplier()));
    if (AreAdsMissing()) {
        // Each result has a coins button of its own, but the energy button belongs to the free run
        // alone.
        DisableButton(*Gains().DoubleCoinsButton);
        if (runKind == RunKind::free_run) DisableButton(*FreeRunRect_DoubleEnergyButton);
    }
    Data().QueueSave();  // all that is shown here
    ownRoutines.Start(ReportLevelEnd());
}

RunGains& UiCanvas_GameOver::Gains() const {
    return *(runKind == RunKind::free_run ? FreeRunRect : isWon ? MissionCompletedRect : TryAgainRect);
}

void UiCanvas_GameOver::GiveRunBonus() {
    // Comes first, so that the stats, the bonus and the rank read below are those after the gains.
    LevelRunEnd::GiveGains();
    const int points = Run().GetStat(StatValueKey::StuntScoreGained), coins = Run().GetStat(StatValueKey::CoinsCollected);
    runBonusCoins = Run().GetBonus(RunBonusType::Coins);
    Gains().ShowCoins(coins, runBonusCoins);
    // A run without stunt points still shows the row if the player's own data count a stunt.
    Show(Gains().Stunts, points > 0 || Data().GetStat(StatValueKey::StuntsPerformed) > 0);
    Gains().ShowStunts(points, Run().GetBonus(RunBonusType::StuntScore), Data().GetLeaderboardRank());
}

void UiCanvas_GameOver::ShowMissionWon() {
    // The index counts from 0, the titles from 1. With 7 of 20 missions completed the next button
    // names mission 8; with all 20 completed it names none and the journal icon shows.
    const int index = Data().GetSelectedMissionIndex(), completed = Data().GetCompletedMissionsCount();
    Write(MissionCompleted_TitleText, LocalizationTexts::GetText(TextId::txt_mission_done_arg, index + 1));
    Write(MissionCompleted_RestartissionButtonText, MissionName(index + 1));
    Write(MissionCompleted_NextMissionButtonText, completed < MissionCount() ? MissionName(completed + 1) : "");
    Show(MissionCompleted_JournalIcon, completed >= MissionCount());
    const Mission* mission = GameplayHelpers::GetCurrentMission();
    // With one-star missions a win shows the full row whatever completion says, and so it does
    // when no current mission is found.
    const bool hasOneStar = Configs().HasFlag(GeneralFlag::UseOneStarMissions);
    MissionCompleted_Stars->Show(hasOneStar || !mission ? Mission::Stars : mission->completion);
}

void UiCanvas_GameOver::ShowMissionLost() {
    Write(TryAgainRect_TitleText, MissionName(Data().GetSelectedMissionIndex() + 1));
    TryAgainRect_Way->ShowMission();
}

void UiCanvas_GameOver::ShowFreeRun() {
    const bool isForDistance = Configs().HasFlag(GeneralFlag::MissionEnergyDisabled);
    Show(FreeRunLeaderboardLayout, isForDistance);
    const int energy = Run().GetStat(StatValueKey::CountEnergyCollected);
    Show(FreeRunEnergyLayout, !isForDistance && energy > 0);
    Show(FreeRunRect_Way, !isForDistance);
    Show(FreeRunRect_Buttons, !isForDistance);
    Show(FreeRunRect_RestartButton, isForDistance);
    const std::string way = std::to_string(Run().GetStat(StatValueKey::FreeRunDistanceRunned));
    Write(FreeRunRect_DistanceTravelledText, way);
    Write(FreeRunRect_WayText, way);
    ShowFreeRunRank();
    Write(FreeRunRect_EnergyGainedText, fmt::format("+{}", energy));
    Show(FreeRunRect_DoubleEnergyButton, energy > 0 && Data().GetEnergyAmount() < Data().MaxEnergy());
    Show(FreeRunRect_DoubleEnergyButtonAdImage, !Data().HasNoAds());
    // Stops at the last mission: with 20 of 20 completed it names mission 20, not 21.
    Write(FreeRunRect_NextMissionButtonText, MissionName(std::min(Data().GetCompletedMissionsCount() + 1, MissionCount())));
}

void UiCanvas_GameOver::ShowFreeRunRank() {
    const int rivals = static_cast<int>(Configs().FreeRunOpponents.size());
    // With 10 rivals and 3 passed the rank is 8, with all 10 passed it is 1. It stays at 1 if more
    // were passed than the list now holds.
    const int rank = std::max(rivals - Data().GetInt(IntValueKey::FreeRunLeaderboardOpponentsPassed), 0) + 1;
    Write(FreeRunRect_FreeRunRankText, fmt::format("{} {}", LocalizationTexts::GetText(TextId::txt_your_rank), rank));
}

// ---------------------------------------------------------------------------------------------------- how it appears

void UiCanvas_GameOver::show() {
    GUIPanel::show();
    ownRoutines.Start(RunEndFlashRoutine());
}

// Does not wait for the flash, and a free run is reported as a success however short it was.
Routine UiCanvas_GameOver::ReportLevelEnd() {
    co_await Seconds(ResultDelay);
    RunReports::LevelEnd(runKind == RunKind::free_run || isWon ? "SuccessEnd" : "DeathEnd");
    if (MissionCompleteDirector) MissionCompleteDirector->SetEnabled(Data().isEffectSoundsEnabled());
    Show(Gains().node, true);
    co_await Seconds(AdDelay - ResultDelay);
    SdkService& sdk = SdkService::Get();
    if (sdk.GetIntersFlag()) sdk.ShowInters("GameOver");
    sdk.ShowBanner(BannerType::Bottom);
}

void UiCanvas_GameOver::OnClosing() {
    // A routine left alive could still show an advertisement or touch the flash after the panel
    // has closed.
    ownRoutines.KillAll();
    SdkService::Get().HideBanner();
}

Routine UiCanvas_GameOver::RunEndFlashRoutine() {
    using enum PanelId;
    const UiSettings times = Configs().uiSettings;
    Show(FlashPanel, true);
    for (float alpha = 0; alpha < 1;) {
        // With a duration of 0.5 seconds, a frame of 0.1 adds 0.2. A duration of 0 goes straight
        // to 1, without dividing by it.
        alpha = times.MissionWinFlashOnDuration > 0 ? alpha + Time::Delta() / times.MissionWinFlashOnDuration : 1;
        FlashPanel->color = Color(1, 1, 1, std::min(alpha, 1.0f));
        co_await NextFrame();
    }
    // Not before the flash is full, or he would see them go.
    Panels().CloseGUIPanel(UiCanvas_MissionTargetReched, true, false);
    Panels().CloseGUIPanel(UiCanvas_GamePlay, true, false);

    // A lower number is a better rank: last seen at 12 and now at 9, he has risen.
    const bool hasRisen = Data().GetInt(IntValueKey::Leaderboard_Previous_Seen_Rank) > Data().GetLeaderboardRank();
    if (runKind == RunKind::mission && hasRisen && Configs().HasFlag(GeneralFlag::ShowLeaderboardAfterMission) &&
        Data().IsStuntsAvailable())
        Panels().ShowGuiPanelAsync(UiCanvas_Leaderboards);
    const bool hasLadder = runKind == RunKind::free_run && Configs().HasFlag(GeneralFlag::MissionEnergyDisabled);
    if (hasLadder) Panels().ShowGuiPanelAsync(UiCanvas_FreeRunLeaderboard);
    Panels().SetupBackground(hasLadder ? MenuBackgroundType::UIBackground_GreenTint : MenuBackgroundType::UIBackground_Default);
    Show(PanelActivatedRect, true);
    // The flash stays full while either board is loading or open, and fades only once both are
    // closed.
    for (PanelId board : {UiCanvas_Leaderboards, UiCanvas_FreeRunLeaderboard})
        while (Panels().isPanelActiveOrLoading(board)) co_await NextFrame();
    // init wrote the rank before the ladder was shown; more rivals may have been passed since, so
    // it is written again.
    ShowFreeRunRank();

    for (float alpha = 1; alpha > 0;) {
        alpha = times.MissionWinFlashOffDuration > 0 ? alpha - Time::Delta() / times.MissionWinFlashOffDuration : 0;
        FlashPanel->color = Color(1, 1, 1, std::max(alpha, 0.0f));
        co_await NextFrame();
    }
    Show(FlashPanel, false);
    if (!isWon) co_return;
    // Waits the director's full length even where ReportLevelEnd has disabled it because the
    // sounds are off.
    if (MissionCompleteDirector) co_await Seconds(MissionCompleteDirector->Duration());
    Show(ClickToContinueRect, true);
}

// ---------------------------------------------------------------------------------------------------- where to go

void UiCanvas_GameOver::RunClicked() {
    if (isClosing() || runKind == RunKind::None) return;
    // As indices count from 0, the number of completed missions is the index of the next one; the
    // min keeps to the last mission when all are done.
    const int next = std::min(Data().GetCompletedMissionsCount(), MissionCount() - 1);
    if (runKind == RunKind::free_run) {
        // The energy is taken before the mission is selected, so without it his selection stays as
        // it was.
        if (!TryRestartMission()) return;
        Data().SelectMission(next);
        RunReports::LevelStart("DeathRestart", true);
        return Main::instance->loadMenu("2", GameState::Game);
    }
    RunReports::LevelStart("DeathRestart", false);
    isWon ? Leave(AdPlacement::forcedAd_missionComplete_interstitial) : RestartRunClicked();
}

void UiCanvas_GameOver::RestartRunClicked() {
    if (isClosing()) return;
    // Another free run takes no energy here, while a mission has to get past TryRestartMission in
    // ForcedAdClosed.
    if (runKind == RunKind::free_run) return Leave(AdPlacement::forcedAd_restartFreeRun_interstitial);
    // After a win the mission starts over without a forced advertisement; after a loss one may
    // come first.
    isWon ? ForcedAdClosed(AdPlacement::forcedAd_restartMission_interstitial)
          : Leave(AdPlacement::forcedAd_restartMission_interstitial);
}

void UiCanvas_GameOver::CloseClicked() {
    if (isClosing() || Panels().isPanelActiveOrLoading(PanelId::UiCanvas_Leaderboards)) return;
    isWon ? RunClicked() : Leave(AdPlacement::forcedAd_closeGameOver);
}

void UiCanvas_GameOver::Leave(AdPlacement placement) {
    if (ForcedAds::IsDue()) {
        // The darkness lasts into the loading that follows. ForcedAdClosed lifts it again where he
        // has to stay.
        if (LoadingScreenBase::_instance) LoadingScreenBase::_instance->ShowScreenDarkenImmediate(true);
        ForcedAds::Show(placement);
    }
    ForcedAdClosed(placement);
}

void UiCanvas_GameOver::ForcedAdClosed(AdPlacement placement) {
    switch (placement) {
        case AdPlacement::forcedAd_restartFreeRun_interstitial:
            return Main::instance->loadMenu("0", GameState::Game);
        case AdPlacement::forcedAd_restartMission_interstitial:
            if (TryRestartMission()) return Main::instance->loadMenu("2", GameState::Game);
            // Leave may have darkened the screen, and without energy nothing is loaded that would
            // replace it.
            if (LoadingScreenBase::_instance) LoadingScreenBase::_instance->ShowScreenDarkenImmediate(false);
            return;
        case AdPlacement::forcedAd_missionComplete_interstitial:
            return ContinueAfterMissionWon();
        // closeGameOver ends up here, in the main menu.
        default:
            return Main::instance->loadMenu("", GameState::MainMenu);
    }
}

bool UiCanvas_GameOver::TryRestartMission() {
    return Data().TryUseEvergy();
}

void UiCanvas_GameOver::ContinueAfterMissionWon() {
    if (Configs().HasFlag(GeneralFlag::SimplifiedUIFlow)) return Main::instance->MainBase::loadMenu();
    // The journal gives what the mission has brought.
    Main::instance->loadMenuMissionCompleted();
}

void UiCanvas_GameOver::RewardClaimedPopupClosed() {
    if (isWon) CloseClicked();
}

// ---------------------------------------------------------------------------------------------------- twice as much

void UiCanvas_GameOver::DisableButton(InputListener& button) {
    button.SetEnabled(false);
    if (auto* image = button.Get<Image>()) image->material = Grayscale;
}

// Only what comes on top: 100 coins and a bonus of 20 at a multiplier of 3 give 120 * 2 = 240.
int UiCanvas_GameOver::ExtraCoins() const {
    return (Run().GetStat(StatValueKey::CoinsCollected) + runBonusCoins) * (CoinMultiplier() - 1);
}

void UiCanvas_GameOver::GiveExtraCoins(int coins) {
    Data().CoinsGiven(coins, CurrencyGainReason::coins_doubled_with_ad, true);
}

void UiCanvas_GameOver::DoubleCoinsWithAd_Clicked() {
    // isVideoPending holds off a second click until the video fails or pays; areCoinsDoubled does
    // so for good.
    if (isClosing() || isVideoPending || areCoinsDoubled) return;
    SdkService& sdk = SdkService::Get();
    ReportVideo("Complete", "ClickBtn");
    if (!sdk.GetVideoFlag()) {
        if (UIController::instance) UIController::instance->ShowTip();
        return;
    }
    isVideoPending = true;
    ReportVideo("Complete", "Play");
    // The sum is worked out now and kept by the callback, because the panel that knows it may be
    // gone when the video ends.
    sdk.ShowVideo(
        "GameOver",
        [self = Ref(this), extra = ExtraCoins()] {
            ReportVideo("Complete", "Success");
            // They are his, also when he has left the screen.
            if (!self || self->isClosing()) return GiveExtraCoins(extra);
            self->AdWatched(AdPlacement::double_coins);
            self->CloseClicked();
        },
        [self = Ref(this)] {
            engine::Log::Info("视频播放失败");
            if (self) self->isVideoPending = false;
        });
}

void UiCanvas_GameOver::DoubleEnergyWithAd_Clicked() {
    // The button's own state marks that the energy has been doubled, as DoubleEnergy disables it.
    if (isClosing() || !FreeRunRect_DoubleEnergyButton->IsEnabled()) return;
    if (Data().HasNoAds())
        NoAdsUsed(EnergyRestoreReason::no_ads_double_energy);
    else if (!Settings::features().showAdsEnabled)
        AdWatched(AdPlacement::double_energy);
}

void UiCanvas_GameOver::AdWatched(AdPlacement placement) {
    if (placement == AdPlacement::double_energy) DoubleEnergy(EnergyRestoreReason::double_energy_ad);
    if (placement != AdPlacement::double_coins || areCoinsDoubled) return;
    isVideoPending = false;
    areCoinsDoubled = true;
    GiveExtraCoins(ExtraCoins());
    const int times = CoinMultiplier();
    // Both numbers grow by just what ExtraCoins gave: 100 and 20 at x2 become 200 and 40, which is
    // 120 more.
    Gains().ShowCoins(Run().GetStat(StatValueKey::CoinsCollected) * times, runBonusCoins * times);
    DisableButton(*Gains().DoubleCoinsButton);
}

void UiCanvas_GameOver::NoAdsUsed(EnergyRestoreReason reason) {
    if (reason == EnergyRestoreReason::no_ads_double_energy) DoubleEnergy(reason);
}

void UiCanvas_GameOver::DoubleEnergy(EnergyRestoreReason reason) {
    // Kept because less may be added than was asked for: with 3 collected and room for 2, the text
    // says +5, not +6.
    const int energy = Run().GetStat(StatValueKey::CountEnergyCollected), before = Data().GetEnergyAmount();
    Data().EnergyGiven(energy, reason, true);  // as far as there is room
    Write(FreeRunRect_EnergyGainedText, fmt::format("+{}", energy + Data().GetEnergyAmount() - before));
    DisableButton(*FreeRunRect_DoubleEnergyButton);
}

}  // namespace game
