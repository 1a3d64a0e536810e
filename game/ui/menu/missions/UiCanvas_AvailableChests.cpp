/*
 * Shows the chest in slot 0 with its countdown, and the number of chests of three kinds. updateUI
 * draws everything; OnUpdate then refreshes the time about once a second and changes the buttons
 * only when the time runs out or a video comes or goes. Paying with coins or a video skips the
 * timer in the data first, then goes through OpenSlotChest, which checks the time again before it
 * shows the rewards panel.
 */
#include "game/ui/menu/missions/UiCanvas_AvailableChests.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/core/Time.h"
#include "game/app/Settings.h"
#include "game/app/services/ResourceService.h"
#include "game/app/services/SdkService.h"
#include "game/config/CurrenciesAsset.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"
#include "game/foundation/tools/TimeTools.h"
#include "game/resources/ResLoad.h"
#include "game/texts/LocalizationTexts.h"
#include "game/ui/menu/missions/RewardPicture.h"
#include "game/ui/menu/missions/UiCanvas_MissionRewards.h"
#include "game/ui/panels/GUIPanels.h"

namespace game {

namespace {

constexpr float RefreshInterval = 1;  // seconds
constexpr Color Waiting{1, 1, 1, 1}, Missing{1, 1, 1, 0.32f};

// A kind without chests stays in view but faded, and a negative count reads 0x.
void ShowCount(const Ref<Image>& image, const Ref<Label>& text, int count) {
    image->color = count < 1 ? Missing : Waiting;
    ScreenTools::Write(text, fmt::format("{}x", std::max(count, 0)));
    ScreenTools::Show(text, true);
}

void OpenRewards() {
    GUIPanelBase* panel = ScreenTools::Panels().ShowGUIPanel(PanelId::UiCanvas_MissionRewards);
    // If the panel did not open as the expected type, Setup is left out.
    if (auto* opened = dynamic_cast<UiCanvas_MissionRewards*>(panel))
        opened->Setup(MissionRewardsSource::SlotChest, GlobalType::None, {});
}

}  // namespace

void UiCanvas_AvailableChests::init(const PanelArgs&, const PanelLoads&) {
    updateUI(UiUpdateKind::Everything);
}

// The data holds the moment of opening, not a duration, so this goes below zero once that has
// passed. The subtraction is done in 64 bits.
int64_t UiCanvas_AvailableChests::SecondsLeft() const {
    return int64_t{Data().ChestTimerOpeningSeconds()} - TimeTools::getSecondsSinceEpoch();
}

// ---------------------------------------------------------------------------------------------------- what is shown

void UiCanvas_AvailableChests::updateUI(UiUpdateKind) {
    // Has to come before ShowSlotChest, whose free button depends on it.
    adAvailable = SdkService::Get().GetVideoFlag();
    ShowSlotChest(std::max<int64_t>(SecondsLeft(), 0));
    ShowCount(GoodChestImage, GoodChestCountText, Data().GetChestCount(GlobalType::Chest_Good));
    ShowCount(BetterChestImage, BetterChestCountText, Data().GetChestCount(GlobalType::Chest_Better));
    ShowCount(BestChestImage, BestChestCountText, Data().GetChestCount(GlobalType::Chest_Best));
}

// An empty slot hides the chest and its buttons; otherwise either OpenNowButton or BuyOpenButton
// is shown, never both.
void UiCanvas_AvailableChests::ShowSlotChest(int64_t secondsLeft) {
    const GlobalType chest = Data().GetSlotChestType(0);
    const bool isThere = chest != GlobalType::None, isReady = isThere && secondsLeft < 1;
    Show(ChestToOpenImage, isThere);
    Show(OpenNowButton, isReady);
    Show(BuyOpenButton, isThere && !isReady);
    ShowFreeButton();
    Write(OpenChestInstanlyCostText, std::to_string(Configs().OpenChestInstantlyCost));
    ShowTime(secondsLeft);
    if (!isThere) return;

    if (auto* pulse = ChestToOpenImage->Get<ClipPlayer>()) {
        if (isReady) {
            pulse->Play("loop_UI_pulsing_01");
        } else {
            // The clip may stop in the middle of a pulse, so turn and size are put back by hand.
            pulse->Stop();
            ChestToOpenImage->node->SetLocalRotation(NoRotation);
            ChestToOpenImage->node->SetLocalScale(Vector3(1));
        }
    }
    const SpriteId image = ResLoad::instance->currenciesAsset->GetChestClosedImage(chest);
    // The picture is asked for only when it differs from the last one, not at every update.
    if (image != std::exchange(shownChestImage, image))
        RewardPicture::Assign(ResLoad::instance->GetImageAsync(image), ChestToOpenImage);
}

void UiCanvas_AvailableChests::ShowTime(int64_t secondsLeft) {
    const bool isThere = Data().GetSlotChestType(0) != GlobalType::None;
    Write(ChestOpeningTimerText,
          !isThere          ? "--:--:--"
          : secondsLeft < 1 ? LocalizationTexts::GetText(TextId::txt_open_now)
                            : TimeTools::returnTimeInHoursMinutesSecondsFormat_SeparatedByColons(static_cast<int>(secondsLeft)));
    // With a timer of 3 hours the whole is 10800 seconds, so 2700 left fill a quarter of the ring.
    // More time than the whole still gives a full ring, and a timer of 0 hours an empty one.
    const float whole = static_cast<float>(Configs().ChestTimerInHours) * 3600;
    TimeRing->fillAmount = isThere && whole > 0 ? std::min(static_cast<float>(secondsLeft) / whole, 1.0f) : 0;
}

// Without a video there is nothing to offer. Where there is no advertising at all, it opens for nothing.
void UiCanvas_AvailableChests::ShowFreeButton() {
    const bool isAhead = Data().GetSlotChestType(0) != GlobalType::None && SecondsLeft() >= 1;
    Show(FreeOpenButton, isAhead && (adAvailable || !Settings::features().showAdsEnabled));
}

void UiCanvas_AvailableChests::OnUpdate() {
    // Unscaled time keeps the countdown going when the game's time is slowed or stopped.
    refreshCountdown -= Time::UnscaledDelta();
    if (refreshCountdown > 0) return;
    refreshCountdown = RefreshInterval;
    const int64_t left = SecondsLeft();
    if (left > 0)
        ShowTime(left);
    else if (!std::exchange(timerElapsedShown, true))
        ShowSlotChest(0);
    // The flag can change while the panel is open. It is a bool, so when it differs, turning it
    // over brings it up to date.
    if (adAvailable == SdkService::Get().GetVideoFlag()) return;
    adAvailable = !adAvailable;
    ShowFreeButton();
}

// ---------------------------------------------------------------------------------------------------- its buttons

void UiCanvas_AvailableChests::OpenSlotChest() {
    if (SecondsLeft() <= 0) OpenRewards();
}

void UiCanvas_AvailableChests::OpenNowButtonClicked() {
    OpenRewards();
}

void UiCanvas_AvailableChests::BuyOpenButtonClicked() {
    if (isClosing() || Data().GetSlotChestType(0) == GlobalType::None) return;
    // Its time may have come a moment ago.
    if (SecondsLeft() > 0) {
        // The coins go first: if they cannot be spent, the timer stays as it was.
        if (!Data().TrySpendCoins(Configs().OpenChestInstantlyCost, CurrencyUseReason::skip_chest_timer)) return;
        Data().SkipChestTimer();
    }
    OpenSlotChest();
}

void UiCanvas_AvailableChests::FreeOpenButtonClicked() {
    if (isClosing() || Data().GetSlotChestType(0) == GlobalType::None) return;
    // The video may outlast the panel, hence the Ref. The timer is skipped in any case, so the
    // player keeps what the video was for even if the panel has closed; only the opening is left
    // out then.
    auto open = [panel = Ref(this)] {
        Data().SkipChestTimer();
        if (panel && !panel->isClosing()) panel->OpenSlotChest();
    };
    // The video is asked for anew here, since adAvailable may be up to a refresh old.
    if (!Settings::features().showAdsEnabled)
        open();
    else if (SdkService::Get().GetVideoFlag())
        SdkService::Get().ShowVideo("chest_timer", open, [] {});
}

}  // namespace game
