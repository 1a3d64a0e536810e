/*
 * Shows the rewards of a run one after the other. New items are added at the back, and one routine
 * presents the front item, waits for its time, takes it away and only then removes it from the
 * queue. Stars open a panel, points use copies of a stunt view that fly to the counter, and all
 * else shares one template. The copy now in use is held in copyInstance, which PresentPoints sets
 * and CountUp writes to, so no points may be counted before they are presented.
 */
#include "game/ui/run/RewardQueue.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/core/Time.h"
#include "game/app/services/PanelService.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GameConstants.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/runner/GameplayCanvas.h"
#include "game/track/LevelController.h"
#include "game/ui/UIController.h"
#include "game/ui/panels/GUIPanels.h"

namespace game {

namespace {

// Limits the times from the settings, and also serves as a moment at which counting is over. For
// that, the delay and duration of the stunt score must not add up to more.
constexpr float LongestTime = 10;  // seconds

const GameplayUiSettings& Times() {
    return Configs().gameplayUiSettings;
}

GameplayUiQueue TimesOf(RewardQueueItemType type) {
    const auto index = static_cast<size_t>(type);
    // A type beyond the end of the settings gets default times. The clamps keep a wrong setting
    // from holding up the queue.
    GameplayUiQueue times = index < Times().queueSettings.size() ? Times().queueSettings[index] : GameplayUiQueue();
    times.displayTime = std::clamp(times.displayTime, 0.0f, LongestTime);
    times.minDisplayTime = std::clamp(times.minDisplayTime, 0.0f, LongestTime);
    return times;
}

bool IsFailed(const RewardQueueItem& item) {
    return item.itemType == RewardQueueItemType::StuntFailed;
}

bool IsScore(const RewardQueueItem& item) {
    return item.itemType == RewardQueueItemType::NearMissPoints || item.itemType == RewardQueueItemType::StuntPoints ||
           IsFailed(item);
}

// It takes its room, so that nothing jumps when it is seen.
std::string Unseen(const std::string& text) {
    return text.empty() ? "" : "<color=#FFFFFF00>" + text + "</color>";
}

// Where the player's points are counted.
Node* FindCounter() {
    // Null while there is no bar or no counter on it; FlyToTopBar then only fades the points.
    const UICanvas* bar = UIController::instance ? UIController::instance->UIResourceCanvas.Get() : nullptr;
    return bar && bar->FlyTarget_Currency ? bar->FlyTarget_Currency->node : nullptr;
}

}  // namespace

// Nothing is made while he runs.
void RewardQueue::OnStart() {
    while (stuntView && copies.size() < 2) CopyStuntView();
}

void RewardQueue::ShowRewardQueueItem(RewardQueueItem item) {
    // The item being shown is still in the queue, so a second failed stunt is dropped both while
    // one waits and while one is seen.
    if (IsFailed(item) && std::ranges::any_of(rewardQueue, IsFailed)) return;
    rewardQueue.push_back(std::move(item));
    // A routine that is still running finds the new item by itself; a second one would present the
    // same front item.
    if (!rewardQueueRoutine.IsRunning()) rewardQueueRoutine = ownRoutines.Start(RewardQueueRoutine(), {.segment = Segment::Late});
}

Routine RewardQueue::RewardQueueRoutine() {
    constexpr PanelId StarPanel = PanelId::UiCanvas_MissionTargetReched;
    while (!rewardQueue.empty()) {
        // An open hint stops the time, too.
        while (PanelService::Get().IsRunPaused() || ScreenTools::Panels().isPanelActiveOrLoading(PanelId::UiCanvas_Tutorial))
            co_await NextFrame();
        // A copy, so that changes to the queue during the waits don't touch it.
        const RewardQueueItem item = rewardQueue.front();
        const GameplayUiQueue times = TimesOf(item.itemType);
        Present(item);
        // The panel loads in the background, and the time must not run before it can be seen.
        while (ScreenTools::Panels().isPanelActiveOrLoading(StarPanel) && !ScreenTools::Panels().isPanelActive(StarPanel))
            co_await NextFrame();
        // Done after the wait, so that stars that came while the panel was loading are dropped,
        // too.
        if (item.itemType == RewardQueueItemType::Stars) ForgetWaitingStars();

        float seconds = 0;
        // The full time holds only while nobody waits. With 2 seconds and a minimum of 0.5, an
        // item alone stays for 2, one with another behind it for 0.5, and one that is joined at
        // 1.2 goes in that frame.
        while (seconds < times.displayTime && (rewardQueue.size() == 1 || seconds < times.minDisplayTime)) {
            CountUp(item, seconds);
            co_await NextFrame();
            seconds += Time::Delta();
        }
        const bool isEarly = seconds < times.displayTime;

        if (item.itemType == RewardQueueItemType::Stars) {
            // The last stars stay until the run's result is there.
            const bool isLast = std::ranges::count(rewardQueue, RewardQueueItemType::Stars, &RewardQueueItem::itemType) == 1;
            // Leaving the loop skips the closing of the panel, and the clear below drops whatever
            // is still waiting.
            if (isLast && LevelController::instance && LevelController::instance->RunEnding) break;
            ScreenTools::Panels().CloseGUIPanel(StarPanel, false, false);
        } else if (IsScore(item)) {
            // The display may have been cut short in the middle of the count, so the full score is
            // written before it flies.
            CountUp(item, LongestTime);
            // Not waited for: the next points can appear on another copy while these are on their
            // way.
            ownRoutines.Start(FlyToTopBar(copyInstance, times.fadeDurationOutSeconds));
        } else {
            // Waited for, since there is just one template, and the next item would be written
            // into it while it fades.
            co_await Ended(ownRoutines.Start(FadeOut(RewardQueueTemplate, times.fadeDurationOutSeconds)));
        }
        if (isEarly && Times().delayAfterQuickItemChange > 0) co_await Seconds(Times().delayAfterQuickItemChange);
        // Removed only after the fade and the pause, so until then the item still counts as
        // present for ShowRewardQueueItem.
        rewardQueue.pop_front();
    }
    rewardQueue.clear();
}

void RewardQueue::ForgetWaitingStars() {
    if (rewardQueue.empty()) return;
    const auto isStar = [](const RewardQueueItem& item) { return item.itemType == RewardQueueItemType::Stars; };
    // The front item is spared even if it is a star: it is the one being shown, and the routine
    // still has to remove it.
    rewardQueue.erase(std::remove_if(std::next(rewardQueue.begin()), rewardQueue.end(), isStar), rewardQueue.end());
}

void RewardQueue::Present(const RewardQueueItem& item) {
    if (item.itemType == RewardQueueItemType::Stars) {
        ScreenTools::Panels().ShowGuiPanelAsync(PanelId::UiCanvas_MissionTargetReched, item.args, nullptr, item.linkedLoads);
    } else if (IsScore(item)) {
        PresentPoints(item);
    } else {
        RewardQueueIcon->sprite = item.image;
        // Without a picture the icon is switched off, so that it draws nothing in its place.
        RewardQueueIcon->SetEnabled(item.image != nullptr);
        RewardQueueText->text = item.text;
        ScreenTools::Show(RewardQueueCheckmark, item.showOkMark);
        ScreenTools::Show(RewardQueueGlow, item.showGlow);
        ScreenTools::Show(RewardQueueTemplate, true);
    }
}

void RewardQueue::PresentPoints(const RewardQueueItem& item) {
    // An active node marks a copy in use. If none is free, one more is made and kept for later.
    const auto free = std::ranges::find_if(copies, [](const Ref<StuntView>& copy) { return !copy->node->IsActive(); });
    copyInstance = free != copies.end() ? *free : Ref(&CopyStuntView());
    copyInstance->stuntNameText->text = item.name;
    copyInstance->stuntNameText->color = item.color;
    copyInstance->All->opacity = 1;
    Node* points = copyInstance->node;
    // The copy may have flown away and changed its size before, so it starts again from the place
    // of the original, which itself stays where it is.
    points->SetLocalPosition(stuntView->node->LocalPosition());
    points->SetLocalScale(Vector3(1));
    points->SetActive(true);
    GameplayCanvas::Get().FlyObjectToPosition(points, FindCounter(),
                                              {.allowChangingParent = false,
                                               .viewportPosition = false,
                                               .curve = FlightCurveType::NearMissAppearAndFloat,
                                               .useDummyObject = false,
                                               .destroyAtEnd = false});

    Node* runner = GameConstants::PlayerTransform.Get();
    // A score of 0 plays no effect, nor does an item that names none.
    if (item.effect != EffectId::None && item.score > 0 && runner)
        LevelController::instance->PlayEffect(item.effect, runner->Position(), runner);
    // These points come to the others when they have flown there.
    if (UIController* bar = UIController::instance.Get())
        bar->Tween_FlipTopLeftResource(ResourceFlipKind::Stunts, bar->CountedStuntPoints());
}

StuntView& RewardQueue::CopyStuntView() {
    Node* made = Instantiate(stuntView->node, stuntView->node->Parent());
    made->SetActive(false);
    // The reference is to the view itself, not to its entry in the list, so it holds when the list
    // grows.
    return *copies.emplace_back(made->Get<StuntView>());
}

void RewardQueue::CountUp(const RewardQueueItem& item, float seconds) {
    if (!IsScore(item)) return;
    const std::string all = std::to_string(item.score);
    // A duration of 0 shows the whole score at once, as near misses do; only stunt points are
    // counted up.
    float duration = 0;
    if (item.itemType == RewardQueueItemType::StuntPoints) {
        duration = Times().stuntScoreScrollDuration;
        // Smaller scores count for a shorter time: 50 of at most 200 takes a quarter of the
        // duration. A maximum of 0 leaves it whole and avoids the division.
        if (!Times().fixedStuntScoreDuration && item.maxScore > 0)
            duration *= std::min(static_cast<float>(item.score) / static_cast<float>(item.maxScore), 1.0f);
        // Negative during the delay, when the whole number is written unseen to keep its room.
        seconds -= Times().delayBeforeStuntScoreAppear;
    }
    std::string& text = copyInstance->stuntScoreText->text;
    if (seconds < 0) {
        text = Unseen(all);
        return;
    }
    const float share = duration > 0 ? std::min(seconds / duration, 1.0f) : 1;
    // Rounded up and starting from 1, so that a score above 0 never shows as 0. A score of 120 at
    // half the time gives 60.
    const int counted = std::max(static_cast<int>(std::ceil(share * static_cast<float>(item.score))), std::min(item.score, 1));
    const std::string shown = std::to_string(counted);
    // Unseen zeros fill up the missing digits, here one before the 60, so that the number grows
    // towards the left and its last digit stays in place.
    text = Unseen(std::string(all.size() - shown.size(), '0')) + shown;
}

// Which counts them when they are there.
Routine RewardQueue::FlyToTopBar(Ref<StuntView> points, float seconds) {
    // A clip that still plays would move the copy against its new flight.
    if (auto* appearing = points->Get<ClipPlayer>()) appearing->Stop();
    if (Node* counter = FindCounter())
        GameplayCanvas::Get().FlyObjectToPosition(
            points->node, counter, {.allowChangingParent = false, .viewportPosition = false, .destroyAtEnd = false});
    // The fade is the clock here: the counter is updated when it ends, and the flight itself isn't
    // waited for.
    co_await Ended(ownRoutines.Start(FadeOut(points->All, seconds)));
    if (UIController::instance) UIController::instance->UpdateStuntPointsText();
}

Routine RewardQueue::FadeOut(Ref<CanvasGroup> view, float seconds) {
    for (float time = 0; time < seconds; time += Time::Delta()) {
        const float share = time / seconds;
        // Fades slowly at first: half the time leaves an opacity of 0.75. With 0 seconds the loop
        // is skipped, so nothing is divided by zero.
        view->opacity = 1 - share * share;
        co_await NextFrame();
    }
    // Switched off before the opacity returns to 1, so that the next use starts opaque without a
    // flash now.
    view->node->SetActive(false);
    view->opacity = 1;
}

}  // namespace game
