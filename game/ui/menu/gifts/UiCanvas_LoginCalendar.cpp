/*
 * Takes the day's gift when the panel opens, draws a cell for each configured reward, and then
 * stamps and presents the new one. init takes the gift first, because the claim count that it
 * leaves behind decides how ShowDay draws each cell and when NextStart lets the calendar begin
 * again. BuildRoutine makes the cells and, if there is a gift, goes on to ShowReward after a
 * pause. If the panel closes during that pause, OnClosing shows the reward instead. The countdown
 * runs beside this and is refreshed once a second.
 */
#include "game/ui/menu/gifts/UiCanvas_LoginCalendar.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/Template.h"
#include "game/app/AudioSystem.h"
#include "game/app/Main.h"
#include "game/app/services/ResourceService.h"
#include "game/app/services/SdkService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"
#include "game/foundation/tools/TimeTools.h"
#include "game/resources/ResLoad.h"
#include "game/texts/LocalizationTexts.h"
#include "game/ui/UIController.h"
#include "game/ui/menu/missions/RewardPicture.h"
#include "game/ui/menu/missions/UiCanvas_MissionRewards.h"
#include "game/ui/panels/GUIPanels.h"

namespace game {

namespace {

constexpr int Day = 86400, Week = 7 * Day;             // seconds
constexpr double StampDelay = 0.7, RewardDelay = 1.5;  // seconds

int DayCount() {
    return static_cast<int>(Configs().LoginRewards.size());
}

int ClaimCount() {
    return ScreenTools::Data().GetInt(IntValueKey::LoginCalendarClaimCount);
}

// After a week, but for whoever has all gifts on the day after the last one.
int64_t NextStart() {
    const DataHandler& data = ScreenTools::Data();
    // With seven rewards, three claims and a cycle begun at 1000, the next one starts at 605800.
    // With all seven claimed and the last claim at 500000, it starts at 586400. The number of days
    // comes from the settings, not from the week.
    if (ClaimCount() < DayCount()) return int64_t{data.GetInt(IntValueKey::LoginCalendarCycleStart)} + Week;
    return int64_t{data.GetInt(IntValueKey::LoginCalendarLastClaimDate)} + Day;
}

// Each heap of coins is larger than the one of the day before.
std::shared_ptr<BundleAssetLoad> LoadPicture(const Value& reward, int day) {
    constexpr SpriteId heaps[] = {SpriteId::Icon_Coin, SpriteId::Icon_Coins, SpriteId::Icon_Coins_02, SpriteId::Icon_Coins_03};
    if (reward.Type != GlobalType::Currency_Coins) return ResLoad::instance->GetImageWithGlobalTypeAsync(reward.Type);
    // The day counts from 0, and from the fourth on the last heap stays: day 5 also takes
    // heaps[3].
    return ResLoad::instance->GetImageAsync(heaps[std::min<size_t>(day, std::size(heaps) - 1)]);
}

}  // namespace

// ---------------------------------------------------------------------------------------------------- today's gift

void UiCanvas_LoginCalendar::init(const PanelArgs&, const PanelLoads&) {
    if (UIController::instance) UIController::instance->EnableDisableResources(false);
    // This has to come before the lines below: the time left and the cells both read the claim
    // count, which should already include today's gift.
    gift = Data().TakeCalendarGift();
    ShowTimeLeft();
    buildRoutine = ownRoutines.Start(BuildRoutine());
}

void UiCanvas_LoginCalendar::ShowTimeLeft() {
    refreshTimer = 0;
    // The difference is made in 64 bits and held between nothing and a week, so a shifted clock
    // can't show a negative time or more than seven days.
    const int left = static_cast<int>(std::clamp<int64_t>(NextStart() - Main::SecondsSinceEpochNow(), 0, Week));
    Write(ResetsInTimerText,
          LocalizationTexts::GetText(TextId::txt_resets_in_arg, TimeTools::returnTimeInDaysHoursMinutesSecondsFormat(left)));
}

void UiCanvas_LoginCalendar::OnUpdate() {
    refreshTimer += Time::Delta();
    if (refreshTimer >= 1) ShowTimeLeft();
}

// ---------------------------------------------------------------------------------------------------- the days

void UiCanvas_LoginCalendar::ShowDay(game::LoginRewardTemplate& cell, int day) {
    const Value& reward = Configs().LoginRewards[day];
    // The newest claimed day is new only if this visit brought a gift. With a claim count of 3,
    // days 0 and 1 are claimed before, day 2 is new, and the later ones are still to come. Without
    // a gift, day 2 is drawn like days 0 and 1.
    const bool isClaimed = day < ClaimCount(), isNew = day == ClaimCount() - 1 && gift.reward.Type != GlobalType::None;
    Write(cell.DayNumberText, LocalizationTexts::GetText(TextId::txt_day, day + 1));
    Write(cell.RewardSumText, std::to_string(reward.Amount));
    RewardPicture::Assign(LoadPicture(reward, day), cell.RewardIcon);
    if (cell.WeatherImage && !Weather.empty()) cell.WeatherImage->sprite = Weather[std::min<size_t>(day, Weather.size() - 1)];
    Show(cell.CollectedImage, isClaimed);
    if (!isNew) {
        // Gifts of earlier visits fade; today's keeps its full colour.
        if (isClaimed) cell.RewardIcon->color.a = 0.4f;
        return;
    }
    if (cell.BGImage && TodayBG) cell.BGImage->sprite = TodayBG;
    // The mark is switched on above but starts at size zero, so that it stays unseen until its
    // clip lets it land.
    cell.CollectedImage->node->SetLocalScale(Vector3(0));
    cell.CollectAnim->SetEnabled(true);
}

Routine UiCanvas_LoginCalendar::BuildRoutine() {
    // The last day has a cell of its own in the panel, so the loop stops one short. An empty
    // reward list makes no cells and hides that one too.
    for (int day = 0; day < DayCount() - 1; day++) {
        auto& cell = *Instantiate(LoginRewardTemplate->node, RewardsLayout.Get())->Get<game::LoginRewardTemplate>();
        ShowDay(cell, day);
        // The copies come from a template that is off, so each is switched on once it is filled.
        cell.node->SetActive(true);
    }
    Show(LastReward, DayCount() > 0);
    if (DayCount() > 0) ShowDay(*LastReward, DayCount() - 1);
    if (gift.reward.Type == GlobalType::None) co_return;
    co_await Seconds(StampDelay);
    AudioSystem::Play(SoundEffectId::Press);
    // Waits only for the rest, 0.8 seconds, so that the reward comes 1.5 seconds after the cells.
    co_await Seconds(RewardDelay - StampDelay);
    ShowReward();
}

void UiCanvas_LoginCalendar::ShowReward() {
    // A chest goes to the panel for its contents, and plain coins to the claim popup. For other
    // kinds the mark in the calendar is all there is to see.
    if (!gift.fromChest.empty()) {
        Panels().ShowGuiPanelAsync(
            PanelId::UiCanvas_MissionRewards,
            UiCanvas_MissionRewards::GetArgs(MissionRewardsSource::ExtraChest, gift.reward.Type, gift.fromChest));
    } else if (gift.reward.Type == GlobalType::Currency_Coins) {
        SdkService::Get().HideBigNative();
        Panels().RewardType = "Logindouble";
        Panels().ShowGUIPopupAsync(PopupType::ClaimReward, LocalizationTexts::GetText(TextId::txt_collect_reward), "",
                                   fmt::format("x{}", gift.reward.Amount),
                                   {ResLoad::instance->GetImageAsync(SpriteId::Icon_Coins)}, false);
    }
}

void UiCanvas_LoginCalendar::RewardPopupClosed() {
    // Set before Close, because OnPanelDestroyed reads it to decide whether the coins text still
    // needs an update.
    rewardPopupClosed = true;
    Close(false, false);
}

// ---------------------------------------------------------------------------------------------------- its life

void UiCanvas_LoginCalendar::show() {
    GUIPanel::show();
    SdkService& sdk = SdkService::Get();
    if (std::exchange(UIController::BtnClick_OpenPanel, false) && sdk.GetIntersFlag()) sdk.ShowInters("LoginCalendar");
    if (sdk.GetBigNativeFlag()) sdk.ShowBigNative();
    ownRoutines.Start(StarRoutine());
}

Routine UiCanvas_LoginCalendar::StarRoutine() {
    // One pass over the children in their order. A child without a ClipPlayer still takes its
    // pause of at least half a second.
    for (int i = 0; i < StarParent->ChildCount(); i++) {
        if (auto* star = StarParent->Child(i)->Get<ClipPlayer>()) star->Play();
        co_await Seconds(0.5 + Random::Int(0, 2));
    }
}

void UiCanvas_LoginCalendar::OnClosing() {
    // Has to be read before KillAll, after which the routine no longer runs. Without a gift
    // BuildRoutine ends as soon as the cells stand, so one that still waits has something to show.
    const bool isUntold = buildRoutine.IsRunning();  // he hasn't waited for his gift
    ownRoutines.KillAll();
    // init switched the resources off; they come back only when the main menu is the state to
    // return to.
    if (UIController::instance && Main::instance->OverrideGameStateOnMenuLoaded == GameState::MainMenu)
        UIController::instance->EnableDisableResources(true);
    if (isUntold && Panels().isPanelActive(PanelId::UiCanvas_Home)) ShowReward();
}

void UiCanvas_LoginCalendar::OnPanelDestroyed() {
    if (!rewardPopupClosed && UIController::instance) UIController::instance->UpdateCoinsText(false);
}

}  // namespace game
