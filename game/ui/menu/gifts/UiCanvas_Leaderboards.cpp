/*
 * Sets up a ladder of rivals with the player's row in it, lets that row count up and climb, and
 * settles a cup that has ended before it turns to the running one. init picks the mode: rivals in
 * hand mean an ended cup, none the present one. Both ways lead through PopulateLeaderboards, which
 * builds the rows and starts RankRoutine. After the climb, ClaimFinalReward leaves the finished
 * mode, and the present cup follows at once or when ClaimRewardClosed is called. SeenScore and the
 * stored rank keep what was shown last, as the start of the next climb.
 */
#include "game/ui/menu/gifts/UiCanvas_Leaderboards.h"

#include "engine/core/Time.h"
#include "game/app/AudioSystem.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/app/services/ResourceService.h"
#include "game/app/services/SdkService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"
#include "game/foundation/tools/TimeTools.h"
#include "game/resources/ResLoad.h"
#include "game/texts/LocalizationTexts.h"
#include "game/ui/UIController.h"
#include "game/ui/panels/GUIPanels.h"

namespace game {

namespace {

constexpr int Day = 86400;                      // seconds
constexpr double RankDelay = 1, CountTime = 1;  // seconds

// What the player has seen of his points.
int& SeenScore() {
    return Main::instance->RuntimeStatisticsValues->PlayerLeaderboardScoreBeforeRun;
}

}  // namespace

PanelArgs UiCanvas_Leaderboards::GetArgs(int score, std::vector<LeaderboardEntry> rivals, bool flag) {
    return PanelArgs(score, std::move(rivals), flag);
}

// ---------------------------------------------------------------------------------------------------- which cup

void UiCanvas_Leaderboards::init(const PanelArgs& args, const PanelLoads&) {
    entries = args.Get<std::vector<LeaderboardEntry>>(1);
    finalScore = args.Get<int>(0);
    // Without arguments the check itself may hand over the rivals of an ended cup, so the score
    // has to be read before it.
    if (args.IsEmpty()) {
        finalScore = Data().Leaderboard_UserScore();  // the next cup begins without points
        entries = Data().LeaderboardStartUpCheck();
    }
    finishedMode = !entries.empty();
    if (!finishedMode) return ShowPresentCup();
    PopulateLeaderboards();
}

void UiCanvas_Leaderboards::ShowPresentCup() {
    entries = Data().ReturnInFinalScoreFormat(Data().opponents());
    PopulateLeaderboards();
}

int UiCanvas_Leaderboards::SecondsLeft() const {
    const int now = Main::SecondsSinceEpochNow(), start = Data().GetInt(IntValueKey::Time_LeaderboardStart);
    // A start below 1 means that none is stored, and gives a full day. Otherwise a cup begun 3600
    // seconds ago has 82800 left. The clamp also holds when the clock stands before the start, and
    // the sum is made in 64 bits so that it can't overflow.
    return start < 1 ? Day : static_cast<int>(std::clamp<int64_t>(int64_t{start} - now + Day, 0, Day));
}

void UiCanvas_Leaderboards::ShowTimeLeft() {
    int left = finishedMode ? 0 : SecondsLeft();
    // 3725 becomes 3720, so the text changes once a minute; from 60 down it changes with each
    // second.
    if (left > 60) left -= left % 60;  // the text leaves them out
    // OnUpdate comes here all the time, so the label is written only when the value differs.
    // shownSeconds begins at -1, which no real value equals, so the first call writes.
    if (std::exchange(shownSeconds, left) != left) Write(TimeLeftText, TimeTools::returnTimeInHoursMinutesSecondsFormat(left));
}

// ---------------------------------------------------------------------------------------------------- the ladder

void UiCanvas_Leaderboards::PopulateLeaderboards() {
    // A RankRoutine still under way holds a label of the old rows, so it has to end before they
    // are cleared.
    ownRoutines.KillAll();
    ShowTimeLeft();
    ClearRows();
    for (const LeaderboardEntry& rival : entries) AddRival(rival);
    const int seen = Data().GetInt(IntValueKey::Leaderboard_Previous_Seen_Rank);
    // The stored rank counts from 1 and places count from 0: rank 4 is place 3. With no rank
    // stored he starts below all rivals, which is why they are added first: after nine of them,
    // rows.size() gives place 9.
    AddPlayer(SeenScore(), seen > 0 ? seen - 1 : static_cast<int>(rows.size()));
    ShowPlaces();
    ScrollToPlayer();
    ownRoutines.Start(RankRoutine());
}

void UiCanvas_Leaderboards::ShowPlace(LeaderboardRowTemplate& row, int place) {
    LadderPanel::ShowPlace(row, place);
    const std::vector<int>& rewards = Configs().leaderboardSettings.rewards;
    // Places beyond the list and rewards of 0 show no coins. With three rewards, place 2 is the
    // last that can have any.
    const bool hasReward = place < static_cast<int>(rewards.size()) && rewards[place] > 0;
    Show(row.RewardImage, hasReward);
    if (hasReward) Write(row.RewardAmountText, std::to_string(rewards[place]));
}

// Only rivals with strictly more points stand above him, so he wins a tie: against 50, 30, 30 and
// 10, a score of 30 gives place 1. Counting needs no sorted entries.
int UiCanvas_Leaderboards::PlaceOf(int score) const {
    return static_cast<int>(
        std::ranges::count_if(entries, [score](const LeaderboardEntry& rival) { return rival.score > score; }));
}

void UiCanvas_Leaderboards::OnPlayerMoved(bool up) {
    if (up) AudioSystem::Play(SoundEffectId::RankUp);
}

// His points grow, and he goes to where they belong.
Routine UiCanvas_Leaderboards::RankRoutine() {
    co_await Seconds(RankDelay);
    const int from = SeenScore(), to = finishedMode ? finalScore : Data().Leaderboard_UserScore();
    // Noted before the counting starts, so that a panel closed halfway doesn't count the same
    // points again next time.
    SeenScore() = to;
    // The label is taken now and kept, so the counting doesn't depend on playerRowIndex
    // afterwards.
    const Ref<Label> shown = rows[playerRowIndex]->UserScoreText;
    for (double time = 0; to > from && time < CountTime; time += Time::Delta()) {
        // From 100 to 150, half the time gives 125. Rounding up and the floor of 1 keep a count
        // that starts at 0 from showing 0; the exact score is written after the loop, also when
        // there was nothing to count.
        const double score = std::ceil(std::lerp(double(from), double(to), time / CountTime));
        Write(shown, std::to_string(std::max(static_cast<int>(score), 1)));
        co_await NextFrame();
    }
    Write(shown, std::to_string(to));
    co_await Ended(ownRoutines.Start(MovePlayer(PlaceOf(to))));
    // With a reward the ended ladder stays until ClaimRewardClosed; without one nothing else would
    // lead on to the present cup.
    if (finishedMode && !ClaimFinalReward()) ShowPresentCup();
}

// ---------------------------------------------------------------------------------------------------- the end of a cup

// The coins are his since the next cup has begun. False when there are none.
bool UiCanvas_Leaderboards::ClaimFinalReward() {
    const std::vector<int>& rewards = Configs().leaderboardSettings.rewards;
    const size_t place = PlaceOf(finalScore);
    const int reward = place < rewards.size() ? rewards[place] : 0;
    if (reward > 0) {
        Panels().RewardType = "LeaderBoardsdouble";
        Panels().ShowGUIPopupAsync(PopupType::ClaimReward, LocalizationTexts::GetText(TextId::txt_collect_reward), "",
                                   fmt::format("x{}", reward), {ResLoad::instance->GetImageAsync(SpriteId::Icon_Coins)}, false);
    }
    Data().userData.SetInt(IntValueKey::Leaderboard_Previous_Seen_Rank, Data().GetLeaderboardRank());
    // Both RankRoutine and the close button can claim, and both ask this flag first, so the reward
    // is shown once. From here on the score and the time left are those of the present cup.
    finishedMode = false;
    SeenScore() = Data().Leaderboard_UserScore();
    return reward > 0;
}

void UiCanvas_Leaderboards::ClaimRewardClosed() {
    ShowPresentCup();
}

// ---------------------------------------------------------------------------------------------------- its life

void UiCanvas_Leaderboards::show() {
    GUIPanel::show();
    Panels().CallPanel(PanelId::UiCanvas_Home, "LeaderboardShown");
    Data().userData.AddInt(IntValueKey::Hint_Leaderboard_Seen_Count, 1);
    SdkService& sdk = SdkService::Get();
    // The flag is taken down even when no ad may run, so it can't cause one on a later visit.
    if (std::exchange(UIController::BtnClick_OpenPanel, false) && sdk.GetIntersFlag()) sdk.ShowInters("Leaderboards");
    sdk.ShowBanner(BannerType::Bottom);
}

void UiCanvas_Leaderboards::closeButton_Clicked() {
    // OnClosing kills the RankRoutine that would have claimed, so it has to happen before Close.
    if (finishedMode) ClaimFinalReward();  // he hasn't waited for it
    const bool isAfterRun = Panels().isPanelActive(PanelId::UiCanvas_GameOver);
    Close(false, !isAfterRun);
    if (UIController::instance)
        UIController::instance->UpdateUI(UIControllerUpdateKind::GUIPanelActivation,
                                         isAfterRun ? PanelId::UiCanvas_GameOver : PanelId::UiCanvas_Home, "");
}

void UiCanvas_Leaderboards::OnClosing() {
    SdkService::Get().HideBanner();
    ownRoutines.KillAll();
    // The next visit puts his row at this rank and lets it climb from there.
    Data().userData.SetInt(IntValueKey::Leaderboard_Previous_Seen_Rank, Data().GetLeaderboardRank());
}

void UiCanvas_Leaderboards::OnPanelDestroyed() {
    // While the program quits, no other panel is called. The login calendar comes up only if the
    // home panel took the first call and the calendar hasn't been shown yet.
    if (MainBase::quitting || !Panels().CallPanel(PanelId::UiCanvas_Home, "CheckHints")) return;
    if (!GUIPanels::LoginCalendarShowed) Panels().CallPanel(PanelId::UiCanvas_Home, "ShowLoginCalendarAutomatically", "0");
}

}  // namespace game
