#include "game/ui/UIController.h"

#include <cmath>

#include "engine/animation/ClipPlayer.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "game/app/Loading.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/app/Settings.h"
#include "game/app/services/AnalyticsService.h"
#include "game/app/services/NetworkService.h"
#include "game/app/services/ResourceService.h"
#include "game/app/services/SdkService.h"
#include "game/config/GameConstants.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/tools/TimeTools.h"
#include "game/texts/LocalizationTexts.h"
#include "game/ui/SafeArea.h"
#include "game/ui/VideoReport.h"
#include "game/ui/panels/GUIPanels.h"

namespace game {

namespace {

constexpr std::string_view Name = "UIController";
constexpr float FlipBackDelay = 2;  // seconds after the points have been counted
constexpr std::string_view Peso = "₱", PesoLetters = "PHP";

bool HasEnergy() {
    return !Configs().HasFlag(GeneralFlag::MissionEnergyDisabled);
}

int StuntPoints() {
    return Main::instance ? Main::instance->RuntimeStatisticsValues->GetStat(StatValueKey::StuntScoreGained) : 0;
}

int AmountOf(ResourceFlipKind kind) {
    return kind == ResourceFlipKind::Stunts ? StuntPoints() : DataHandler::instance->CurrentCoinAmount();
}

}  // namespace

void UIController::OnCreate() {
    instance = this;
    World::Persist(node);
    if (UIResourceCanvas) FitCanvasToSafeArea(*UIResourceCanvas, true);
    if (PowerIcon) powerCounterAnimator = PowerIcon->Get<StateMachine>();
}

void UIController::FitCanvasToSafeArea(const UICanvas& canvas, bool onlyTop) {
    Rectangle* panel = canvas.CanvasPanel.Get();
    if (!panel) return;
    const Rect safe = SafeArea();
    if (onlyTop)
        panel->SetAnchors(panel->AnchorMin(), {panel->AnchorMax().x, safe.max.y});
    else
        panel->SetAnchors(safe.min, safe.max);
}

void UIController::OnStart() {
    if (!Settings::features().networking) Show(ConnectedToServerText, false);
}

void UIController::OnUpdate() {
    if (Settings::features().networking && Time::RealNow() >= TimeUpdateConnectedToServerText) UpdateServerText();
    GUIPanelBase* top = GUIPanels::instance ? GUIPanels::instance->GetLatestPanel() : nullptr;
    const bool isHome = top && top->panelType == PanelId::UiCanvas_Home;
    Show(SettingsButton, isHome && GUIPanels::instance->loadingPanelsCount() == 0);  // between two dialogs it would flash
    if (isHome && !LoadingBase::_instance) ShowNextMessage();
    // The icon would stand on its edge for as long as a pause lasts.
    if (flipOngoing && Time::Scale() == 0) {
        if (topLeftCornerIndicator->LocalScale().x > 0) FlipTopLeftResourceHalfway();
        FlipTopLeftResourceDone();
    }
    if (flipBackTimer <= 0) return;
    flipBackTimer -= Time::Delta();
    if (flipBackTimer <= 0) Tween_FlipTopLeftResource(ResourceFlipKind::Coins);
}

// ---------------------------------------------------------------------------------------------------- what is shown

void UIController::UpdateUI(UIControllerUpdateKind kind, PanelId panel, const std::string& arg) {
    if (kind == UIControllerUpdateKind::GUIPanelActivation) {
        if (ApplyPanelLayout(panel) && GUIPanels::instance) GUIPanels::instance->previousPanel = panel;
    } else if (kind == UIControllerUpdateKind::ShowDifferentResources && arg == "default") {
        ShowUsualResources();
    } else if (kind == UIControllerUpdateKind::ShowDifferentResources && arg == "characters") {
        SetEnergyVisible(false);
        ShowTokens(true, false);
    }
}

// False for a panel that leaves the bar as it is.
bool UIController::ApplyPanelLayout(PanelId panel) {
    using enum PanelId;
    switch (panel) {
        case UiCanvas_Home:
            EnableDisableResources(true);
            SetGameplayItemsVisibility(false);
            ShowUsualResources();
            Refresh();
            return true;
        case UiCanvas_GamePlay:
            EnableDisableResources(true);
            SetEnergyVisible(false);
            ShowTokens(false, false);
            SetGameplayItemsVisibility(true);
            UpdateCoinsText(true);
            return true;
        case UiCanvas_MissionCompleted:
        case UiCanvas_Leaderboards:
        case UiCanvas_FreeRunLeaderboard:
            EnableDisableResources(false);
            SetGameplayItemsVisibility(false);
            return true;
        case UiCanvas_MissionArea:
            EnableDisableResources(true);
            SetGameplayItemsVisibility(false);
            ShowUsualResources();
            return true;
        case UiCanvas_MissionRewards:
            EnableDisableResources(false);
            SetEnergyVisible(false);
            return true;
        case UiCanvas_AvailableChests:
            EnableDisableResources(true);
            SetEnergyVisible(true);
            Refresh();
            return true;
        case UiCanvas_CharacterSelect:
            EnableDisableResources(true);
            ShowUsualResources();
            return true;
        default:
            return false;
    }
}

void UIController::EnableDisableResources(bool show) {
    Show(CoinsHolder, show);
    // Its clip ends with the bar, and a tip that was half read would come back and stay for good.
    if (auto* tip = !show && GameTip ? GameTip->Get<ClipPlayer>() : nullptr) tip->SetNormalizedTime(1);
    Show(UIResourceCanvas, show);
}

void UIController::ShowTokens(bool characters, bool powerUps) {
    Show(CharacterTokensHolder, characters);
    Show(PowerUpTokensHolder, powerUps);
}

void UIController::ShowUsualResources() {
    SetEnergyVisible(true);
    ShowTokens(false, false);
}

void UIController::SetGameplayItemsVisibility(bool show) {
    bool hasPower = !Configs().HasFlag(GeneralFlag::EnableInstakill);
    Show(PowerIcon, show && hasPower);
    if (hasPower) StopPowerDecreaseAnim();
    Show(PauseButton, show);
}

void UIController::EnableDisableTopBarBackground(bool, bool closeButton) {
    Show(CloseButton, closeButton);
}

// ---------------------------------------------------------------------------------------------------- numbers

void UIController::UpdateEverything() {
    UpdateCoinsText(true);
    UpdateCharacterTokensText();
}

void UIController::Refresh() {
    UpdateEverything();
    UpdateEnergyText();
}

void UIController::UpdateCoinsText(bool animate) {
    if (currentTopLeftResource == ResourceFlipKind::Stunts || flipOngoing) return;
    int coins = DataHandler::instance->CurrentCoinAmount();
    if (coins == shownCoins) return;
    shownCoins = coins;
    Write(CoinCountText, std::to_string(coins));
    if (animate) Tween_CoinsReceived();
}

void UIController::UpdateCharacterTokensText() {
    Write(CharacterTokensCountText, std::to_string(DataHandler::instance->CurrentCharacterTokenAmount()));
}

void UIController::UpdatePowerCountText(int count) {
    Write(PowerCountText, fmt::format("x{}", std::max(count, 0)));
}

void UIController::ResetCurrencyView() {
    countUpRoutine.Kill();
    ShowTopLeftResource(ResourceFlipKind::Coins);
    if (topLeftCornerShine) topLeftCornerShine->SetLocalScale(Vector3(0));
    flipOngoing = countWaits = false;
    flipBackTimer = -1;
    shownCoins = -1;
    shownStuntPoints = 0;
    UpdateCoinsText(false);
}

// ---------------------------------------------------------------------------------------------------- energy

void UIController::SetEnergyVisible(bool show) {
    if (!HasEnergy()) return;
    Show(EnergyHolder, show);
    if (!show) return StopMissionTimer();
    UpdateEnergyText();
    StartMissionTimer();
}

void UIController::UpdateEnergyText() {
    if (!HasEnergy()) return;
    const DataHandler& data = *DataHandler::instance;
    int amount = data.GetEnergyAmount(), most = data.MaxEnergy();
    Write(EnergyCountText, fmt::format("{}/{}", amount, most));
    Show(EnergyTimerText, amount < most);
    if (amount >= most) Write(EnergyTimerText, "");
}

void UIController::UpdateEnergyTimerText(int seconds) {
    if (!HasEnergy()) return;
    const DataHandler& data = *DataHandler::instance;
    if (seconds > 0 || data.GetEnergyAmount() < data.MaxEnergy())
        return Write(EnergyTimerText, TimeTools::returnTimeInMinutesSecondsFormat(seconds));
    Show(EnergyTimerText, false);
    Write(EnergyTimerText, "");
}

void UIController::StartMissionTimer() {
    if (HasEnergy() && !energyTimerRoutine.IsRunning()) energyTimerRoutine = ownRoutines.Start(EnergyRefillTimerRoutine());
}

void UIController::StopMissionTimer() {
    if (!HasEnergy()) return;
    energyTimerRoutine.Kill();
    DebugLog::Log(Name, DebugLevel::DLevel2, "StopMissionTimer");
}

Routine UIController::EnergyRefillTimerRoutine() {
    DebugLog::Log(Name, DebugLevel::DLevel2, "StartMissionTimer");
    while (EnergyHolder && EnergyHolder->node->IsActive()) {
        UpdateEnergyTimerText(CalcEnergyRestoreTime());
        co_await GameConstants::GetWaitForSecondsRealtime(1);
    }
    DebugLog::Log(Name, DebugLevel::DLevel2, "MissionTimer ending");
}

int UIController::CalcEnergyRestoreTime() {
    energyRestoreSeconds =
        static_cast<double>(Configs().MissionEnergyRecoveryInterval) - DataHandler::instance->CheckMissionTimer();
    return GetEnergyRestoreTime();
}

// ---------------------------------------------------------------------------------------------------- power

void UIController::PlayPowerDecreaseAnim() {
    if (powerCounterAnimator && powerCounterAnimator->node->IsActiveInTree()) powerCounterAnimator->SetTrigger("Play");
}

void UIController::StopPowerDecreaseAnim() {
    if (!PowerIcon) return;
    if (powerCounterAnimator && powerCounterAnimator->node->IsActiveInTree()) {
        powerCounterAnimator->ResetTrigger("Play");
        powerCounterAnimator->SetTrigger("Reset");
    }
    Node* loss = PowerIcon->node->Child(1);
    if (auto* label = loss ? loss->Get<Label>() : nullptr) label->color = {1, 1, 1, 0};
}

// ---------------------------------------------------------------------------------------------------- the upper left place

void UIController::Tween_CoinsReceived() {
    coinTween.Cancel();
    if (!topLeftCornerIndicator) return;
    topLeftCornerIndicator->SetLocalScale(Vector3(1));
    coinTween = Tweens::Scale(topLeftCornerIndicator.Get(), {0.8f, 1.2f, 1}, 1, {.along = coinReceivedCurve});
}

void UIController::ShowTopLeftResource(ResourceFlipKind kind) {
    currentTopLeftResource = kind;
    if (topLeftCornerIndicatorImage)
        topLeftCornerIndicatorImage->sprite = kind == ResourceFlipKind::Coins ? CoinSprite : StuntSprite;
    if (!topLeftCornerIndicator) return;
    Tweens::CancelAll(topLeftCornerIndicator.Get());
    topLeftCornerIndicator->SetLocalScale(Vector3(1));
    topLeftCornerIndicator->SetLocalRotation(NoRotation);
}

void UIController::Tween_FlipTopLeftResource(ResourceFlipKind kind) {
    Tween_FlipTopLeftResource(kind, AmountOf(kind));
}

void UIController::Tween_FlipTopLeftResource(ResourceFlipKind kind, int value) {
    coinTween.Cancel();
    flipBackTimer = -1;
    pendingFlipValue = value;
    pendingFlipKind = kind;
    if (kind == currentTopLeftResource || flipOngoing || !topLeftCornerIndicator) return;
    flipOngoing = true;
    Tweens::Turn(topLeftCornerIndicator.Get(), Up, 90, 0.5f, {.onEnd = [this] { FlipTopLeftResourceHalfway(); }});
}

void UIController::FlipTopLeftResourceHalfway() {
    bool hadCoins = currentTopLeftResource == ResourceFlipKind::Coins;
    ShowTopLeftResource(hadCoins ? ResourceFlipKind::Stunts : ResourceFlipKind::Coins);
    topLeftCornerIndicator->SetLocalScale({-1, 1, 1});
    topLeftCornerIndicator->SetLocalAngles({0, 90, 0});
    // Meanwhile the other kind may have been asked for.
    const int shown = pendingFlipKind == currentTopLeftResource ? pendingFlipValue : AmountOf(currentTopLeftResource);
    Write(CoinCountText, std::to_string(shown));
    if (!hadCoins) shownCoins = shown;
    Tweens::Turn(topLeftCornerIndicator.Get(), Up, 90, 0.5f, {.onEnd = [this] { FlipTopLeftResourceDone(); }});
}

void UIController::FlipTopLeftResourceDone() {
    flipOngoing = false;
    ShowTopLeftResource(currentTopLeftResource);
    if (countWaits) UpdateStuntPointsText();
}

void UIController::UpdateStuntPointsText() {
    countWaits = flipOngoing;
    if (currentTopLeftResource != ResourceFlipKind::Stunts || flipOngoing) return;
    if (countUpRoutine.IsRunning()) {
        countUpRoutine.Kill();
        Write(CoinCountText, std::to_string(shownStuntPoints));
    }
    countUpRoutine = ownRoutines.Start(StuntPointsCountUpRoutine());
    Tween_StuntPointsReceived();
    flipBackTimer = Configs().gameplayUiSettings.stuntScoreScrollDuration + FlipBackDelay;
}

Routine UIController::StuntPointsCountUpRoutine() {
    const int previous = shownStuntPoints, total = StuntPoints(), added = total - previous;
    const GameplayUiSettings& settings = Configs().gameplayUiSettings;
    shownStuntPoints = total;
    float duration = settings.stuntScoreScrollDuration;
    if (!settings.fixedStuntScoreDuration && added > 0)
        duration *= std::min(static_cast<float>(added) / static_cast<float>(total), 1.0f);
    for (float elapsed = 0; added > 0 && elapsed < duration; elapsed += Time::Delta()) {
        float shown = std::ceil(elapsed / duration * static_cast<float>(added) + static_cast<float>(previous));
        Write(CoinCountText, std::to_string(std::max(static_cast<int>(shown), 1)));
        co_await NextFrame();
    }
    Write(CoinCountText, std::to_string(total));
    co_await Seconds(1);
    Tween_FlipTopLeftResource(ResourceFlipKind::Coins);
}

void UIController::Tween_StuntPointsReceived() {
    shineTween.Cancel();
    Node* shine = topLeftCornerShine.Get();
    if (!shine) return;
    shineTween = Tweens::Scale(shine, Vector3(1), 0.5f);
    Tweens::Turn(shine, Forward, 360, 3);
    Tweens::Scale(shine, Vector3(0), 0.5f, {.delay = 2});
}

// ---------------------------------------------------------------------------------------------------- coins for a video

void UIController::AddCoin() {
    OfferCoinVideo([] {});
}

void UIController::OfferCoinVideo(const std::function<void()>& onReward) {
    ReportVideo("Addcoin", "ClickBtn");
    if (!SdkService::Get().GetVideoFlag()) return ShowTip();
    ReportVideo("Addcoin", "Play");
    auto reward = [onReward] {
        ReportVideo("Addcoin", "Success");
        DataHandler::instance->GiveCurrency(GlobalType::Currency_Coins, Configs().CoinsFromAd, CurrencyGainReason::ad_watched,
                                            false);
        onReward();
        if (!GUIPanels::instance->CallPanel(PanelId::UiCanvas_CharacterUpgrade, "AdWatched") && instance)
            instance->UpdateCoinsText(true);
    };
    SdkService::Get().ShowVideo("OutOfCoins", reward, [] { engine::Log::Info("视频播放失败"); });
}

void UIController::ShowTip(const std::string& text) {
    Write(GameTipText, text.empty() ? LocalizationTexts::GetText(TextId::txt_no_internet_connection) : text);
    if (auto* player = GameTip ? GameTip->Get<ClipPlayer>() : nullptr) player->Play();
}

void UIController::ShowNextMessage() {
    if (messages.empty() || GUIPanels::instance->loadingPanelsCount() > 0) return;
    const auto& [text, detail] = messages.front();
    GUIPanels::instance->ShowGUIPopupAsync(PopupType::GeneralUnlockInfo, LocalizationTexts::GetText(TextId::txt_saved_game),
                                           LocalizationTexts::GetText(text, detail), "", {}, false);
    messages.pop_front();
}

// ---------------------------------------------------------------------------------------------------- texts

void UIController::UpdateServerText() {
    TimeUpdateConnectedToServerText = Time::RealNow() + 1;
    Write(ConnectedToServerText,
          fmt::format("{} {} {}", NetworkService::Get().canSendPackets() ? "Connected to server" : "No server connection",
                      Settings::features().officeServerTest ? "dev" : "live", AnalyticsService::Get().ConfigNumberString));
}

void UIController::SetExtraText(const std::string& text) {
    TimeUpdateConnectedToServerText = Time::RealNow() + 3;
    Write(ConnectedToServerText,
          (NetworkService::Get().canSendPackets() ? "Connected to server\n" : "No server connection\n") + text);
}

bool UIController::RichTextCanRender(const std::string& text) {
    return text.find(Peso) == std::string::npos;
}

std::string UIController::FilterOrReplaceBadCharacters(std::string text) {
    for (size_t found; (found = text.find(Peso)) != std::string::npos;) text.replace(found, Peso.size(), PesoLetters);
    return text;
}

}  // namespace game
