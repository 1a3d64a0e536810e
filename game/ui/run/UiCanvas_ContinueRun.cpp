/*
 * Offers to continue a run while a timer runs, and ends in one of two ways: ContinueRunClicked or
 * EndRun. Coins or a watched video lead through BeginCountdown to ContinueRunClicked; the close
 * button and the timer both go through CloseClicked, which may ask about a bonus first. A handful
 * of flags carry the state between these steps, and IsHeld reads them to decide whether the timer
 * may run. Coins are taken only when the run really goes on.
 */
#include "game/ui/run/UiCanvas_ContinueRun.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/platform/Application.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/app/services/AnalyticsService.h"
#include "game/app/services/ResourceService.h"
#include "game/app/services/SdkService.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/GameConstants.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"
#include "game/resources/ResLoad.h"
#include "game/runner/MainCharacterController.h"
#include "game/texts/LocalizationTexts.h"
#include "game/track/LevelController.h"
#include "game/ui/UIController.h"
#include "game/ui/VideoReport.h"
#include "game/ui/events/EventHandler.h"
#include "game/ui/panels/GUIPanels.h"
#include "game/ui/run/RunnerPictures.h"

namespace game {

namespace {

constexpr float HisMiddle = 0.75f;                                   // units above the ground, as he sits there
constexpr Vector2 LowestRing{0.3f, 0.28f}, HighestRing{0.7f, 0.5f};  // between the button and the question

// Needs a run whose statistics exist; there is no check here.
RunSession& Run() {
    return *Main::instance->RuntimeStatisticsValues;
}

// init hides these items and ContinueRunClicked brings them back; EndRun leaves them hidden.
void ShowRunItems(bool visible) {
    if (UIController::instance) UIController::instance->SetGameplayItemsVisibility(visible);
}

}  // namespace

// ---------------------------------------------------------------------------------------------------- the offer

void UiCanvas_ContinueRun::init(const PanelArgs&, const PanelLoads&) {
    TimerFillImage->fillAmount = 1;
    ShowRunItems(false);
    ShowFallenRunner();
    ShowPrice();
    ShowButtons();
}

void UiCanvas_ContinueRun::ShowFallenRunner() {
    const Node* runner = GameConstants::PlayerTransform.Get();
    // With the ground at 0 he counts as visible at -0.5, and the picture stays off; at -1.5 it
    // replaces him.
    if (!FallenRunner || !runner || runner->Position().y > LevelController::GetGroundYPos() - 1) return;
    FallenRunner->sprite = RunnerPictures::Dazed();
    Show(FallenRunner, true);
}

// How high he is seen depends on the window's shape.
void UiCanvas_ContinueRun::PlaceRing() {
    const Node* runner = GameConstants::PlayerTransform.Get();
    const Camera* eye = MainBase::ActiveCamera.Get();
    // When the picture is shown the ring keeps the place it was laid out with, for the runner
    // himself is out of sight.
    if (!Ring || !runner || !eye || (FallenRunner && FallenRunner->node->IsActive())) return;
    const Vector2 seen(eye->WorldToViewport(runner->Position() + Up * HisMiddle));
    // Seen at (0.8, 0.1), he gets the ring at (0.7, 0.28), so it never covers the button or the
    // question.
    const Vector2 place = glm::clamp(seen, LowestRing, HighestRing);
    Ring->SetAnchors(place, place);
}

void UiCanvas_ContinueRun::ShowPrice() {
    const std::vector<int>& costs = Configs().ContinueRunCostsWithoutAds;
    const auto used = static_cast<size_t>(std::max(Run().GetStat(StatValueKey::KeepRunningUsed), 0));
    // The price climbs with each paid continuation and then stays at the last entry: with costs of
    // 100, 200 and 400 and five uses it is 400. An empty list or a negative entry makes it free.
    continueCost = costs.empty() ? 0 : std::max(costs[std::min(used, costs.size() - 1)], 0);
    Show(ContinueRunWithCoinsButtonImage, continueCost > 0);
    Write(ContinueWithCoinsButtonText,
          continueCost > 0 ? std::to_string(continueCost) : LocalizationTexts::GetText(TextId::txt_free));
}

// Two shops want one button at most.
void UiCanvas_ContinueRun::ShowButtons() {
    const ChannelName channel = SdkService::Get().GetChannelName();
    const bool hasVideo = SdkService::Get().GetVideoFlag();
    Show(ContinueRun_AdButton, hasVideo);
    // One button at least is always there: without a video this one is shown whatever the channel.
    Show(ContinueWithCoinsButton, !hasVideo || (channel != ChannelName::Vivo && channel != ChannelName::XiaoMi));
}

void UiCanvas_ContinueRun::show() {
    GUIPanel::show();
    SdkService& sdk = SdkService::Get();
    if (sdk.GetVideoFlag()) sdk.ShowInters("ContinueRun");
    if (sdk.GetBigNativeFlag()) sdk.ShowBigNative();
    AnalyticsService::Get().KeepRunningPopupShow(Run().PlayMode);
}

void UiCanvas_ContinueRun::OnUpdate() {
    // Before the check, so that the ring keeps following the runner while the timer is held.
    PlaceRing();
    if (isClosing() || IsHeld()) return;
    offerElapsed += Time::Delta();
    // After 1.5 of 6 seconds the ring is three quarters full.
    TimerFillImage->fillAmount = std::max(1 - offerElapsed / TimerDuration, 0.0f);
    if (offerElapsed < TimerDuration) return;
    // Set before the call: it makes IsHeld true, so the timer fires once, and EndRun reads it to
    // report that the time ran out.
    timedOut = true;
    CloseClicked();
}

// His time doesn't run while he can't answer, such as below an advertisement or at another window.
bool UiCanvas_ContinueRun::IsHeld() const {
    const bool canAnswer = !EventHandler::instance || EventHandler::instance->inputPressDelay <= 0;
    return !canAnswer || !Application::HasFocus() || timedOut || videoPending || bonusWarningShown || coinsMissing ||
           Countdown->IsRunning();
}

// ---------------------------------------------------------------------------------------------------- what the player does

void UiCanvas_ContinueRun::SaveMeClicked(const std::string& argument) {
    if (isClosing() || IsWarningLoading() || videoPending || Countdown->IsRunning()) return;
    if (Panels().isPanelActiveOrLoading(PanelId::UiCanvas_OfferView)) return;
    if (argument == "0") return AskForVideo();
    // While this is set the timer is held; PopupClosed clears it again.
    coinsMissing = Data().CurrentCoinAmount() < continueCost;
    if (coinsMissing) return PayWithCoins();  // which offers him some
    paidWithCoins = true;
    Main::instance->IsResurrection = true;
    BeginCountdown();
}

void UiCanvas_ContinueRun::AskForVideo() {
    SdkService& sdk = SdkService::Get();
    // The press is reported even if there is no video to show; "Play" follows only when there is
    // one.
    ReportVideo("Resurrection", "ClickBtn");
    if (!sdk.GetVideoFlag()) {
        if (UIController::instance) UIController::instance->ShowTip();
        return;
    }
    paidWithCoins = false;
    // Holds the timer and turns away further presses until one of the two answers clears it.
    videoPending = true;
    ReportVideo("Resurrection", "Play");
    // The answer may come when this panel has long been closed.
    sdk.ShowVideo(
        "ContinueRun",
        [self = Ref(this)] {
            if (!self || self->isClosing()) return;
            ReportVideo("Resurrection", "Success");
            self->AdWatched();
            Main::instance->IsResurrection = true;
        },
        [self = Ref(this)] {
            engine::Log::Info("视频播放失败");
            if (self) self->AdClosedButNotWatched();
        });
}

// The flag tells the callers apart. A video asked for on this panel has set videoPending and gets
// a countdown; the popup about the bonus has not, and the run goes on at once.
void UiCanvas_ContinueRun::AdWatched() {
    // For the bonus there was time enough already.
    if (!std::exchange(videoPending, false)) return ContinueRunClicked();
    BeginCountdown();
}

void UiCanvas_ContinueRun::BeginCountdown() {
    Show(ContinueLayout, false);
    Countdown->Begin([this] { ContinueRunClicked(); });
}

void UiCanvas_ContinueRun::ContinueRunClicked() {
    // A touch during the countdown and the countdown's own end both arrive here; only the first
    // may pay and continue.
    if (isClosing()) return;
    if (paidWithCoins) PayWithCoins();
    AnalyticsService::Get().KeepRunningPopupPress(Run().PlayMode,
                                                  paidWithCoins ? KeepRunningChoice::coins_used : KeepRunningChoice::revive_ads);
    if (LevelController::instance) LevelController::instance->MainCharacterController->ContinueRun();
    ShowRunItems(true);
    Close(false, false);
}

// Not before he runs on: who leaves the game during the countdown keeps his coins.
void UiCanvas_ContinueRun::PayWithCoins() {
    // Only a payment that succeeds raises the counter, which ShowPrice uses as its place in the
    // cost list.
    if (Data().TrySpendCoins(continueCost, CurrencyUseReason::continue_run)) Run().AddStat(StatValueKey::KeepRunningUsed, 1);
}

void UiCanvas_ContinueRun::CloseClicked() {
    if (isClosing() || IsWarningLoading()) return;
    // The order matters: during a countdown the choice is already made, so closing means skipping
    // the wait, not ending the run.
    if (Countdown->IsRunning()) return ContinueRunClicked();
    // With a bonus at stake the first close only opens the warning, also when the timer has caused
    // it; the next one ends the run.
    if (bonusWarningShown || Run().CurrentRunBonus.RunBounusType == RunBonusType::None) return EndRun();
    bonusWarningShown = true;
    const CharacterType character = Data().GetSelectedCharacter();
    Panels().ShowGUIPopupAsync(PopupType::SaveBonus, "", "", Main::instance->GetBonusText(Run().MissionType, character),
                               {ResLoad::instance->characterInfoAsset->LoadCharacterIconAsync(character)}, false);
}

// A second press before he has seen it is no answer.
bool UiCanvas_ContinueRun::IsWarningLoading() const {
    constexpr PanelId Warning = PanelId::UiCanvas_Popup;
    // True only between the request for the popup and its appearance.
    return bonusWarningShown && Panels().isPanelActiveOrLoading(Warning) && !Panels().isPanelActive(Warning);
}

void UiCanvas_ContinueRun::EndRun() {
    // timedOut outlives the warning, so a run that ends after it is still reported as timer_waited
    // if the time had run out before.
    AnalyticsService::Get().KeepRunningPopupPress(Run().PlayMode,
                                                  timedOut ? KeepRunningChoice::timer_waited : KeepRunningChoice::close);
    if (LevelController::instance) LevelController::instance->MainCharacterController->EndRun();
    Close(false, false);
}

void UiCanvas_ContinueRun::PopupClosed(PanelId closedPanel, PopupType, bool taken) {
    coinsMissing = false;
    // Other popups only release the hold set for missing coins; what follows answers the offer.
    if (closedPanel != PanelId::UiCanvas_OfferView) return;
    if (taken) return BeginCountdown();
    paidWithCoins = false;
    ShowButtons();
}

void UiCanvas_ContinueRun::OnClosing() {
    // The countdown's function holds a bare pointer to this panel, so it must not fire after
    // closing.
    Countdown->Stop();
    SdkService::Get().HideBigNative();
}

}  // namespace game
