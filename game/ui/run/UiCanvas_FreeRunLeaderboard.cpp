/*
 * Shows the player among fixed rivals, lets his row climb past those he has newly beaten, and pays
 * for them. init builds the rows at the place saved last time, CountPassedRivals compares the
 * score with the rivals above, and a routine then plays the movement, saves the new count and
 * gives the reward. The panel serves both the menu and the end of a run, and closing it stops the
 * routine.
 */
#include "game/ui/run/UiCanvas_FreeRunLeaderboard.h"

#include "engine/animation/Tween.h"
#include "game/app/Main.h"
#include "game/app/services/ResourceService.h"
#include "game/app/services/SdkService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"
#include "game/resources/ResLoad.h"
#include "game/texts/LocalizationTexts.h"
#include "game/ui/UIController.h"
#include "game/ui/panels/GUIPanels.h"

namespace game {

namespace {

bool IsAfterRun() {
    return Main::instance->GetGameState() == GameState::Game;
}

}  // namespace

void UiCanvas_FreeRunLeaderboard::init(const PanelArgs&, const PanelLoads&) {
    Show(StartFreeRunButton, !IsAfterRun());
    Show(BottomArea, !IsAfterRun());
    PopulateLeaderboards();
}

void UiCanvas_FreeRunLeaderboard::PopulateLeaderboards() {
    ClearRows();
    const std::vector<FreeRunOpponent>& rivals = Configs().FreeRunOpponents;
    for (const FreeRunOpponent& rival : rivals) {
        LeaderboardRowTemplate& row = AddRival({rival.OpponentName, rival.OpponentIcon, rival.OpponentScore});
        Write(row.RewardAmountText, rival.RewardWhenPassed > 0 ? std::to_string(rival.RewardWhenPassed) : "");
        Show(row.RewardImage, rival.RewardWhenPassed > 0);
    }
    const int score = Data().GetInt(IntValueKey::FreeRunLeaderboardScore);
    const int passed = Data().GetInt(IntValueKey::FreeRunLeaderboardOpponentsPassed);
    // He enters at his old place, counted from the bottom: with 10 rivals and 3 passed earlier his
    // index is 7.
    LeaderboardRowTemplate& player = AddPlayer(score, static_cast<int>(rivals.size()) - passed);
    Show(player.RewardImage, false);
    ShowPlaces();
    ScrollToPlayer();
    CountPassedRivals(score);
    ownRoutines.Start(FreeRunLeaderboardPassRoutine());
}

// Looks only at rivals above his old place, so those passed earlier aren't paid for again. Rivals
// at 900, 500 and 300 and a score of 550 from index 3 give two passed; an equal score counts as
// passed too.
void UiCanvas_FreeRunLeaderboard::CountPassedRivals(int score) {
    opponentsPassed = passReward = 0;
    for (int i = playerRowIndex - 1; i >= 0; i--) {
        // A row's index serves as the rival's index, which holds because the rivals were added in
        // list order and the player stands below these.
        const FreeRunOpponent& rival = Configs().FreeRunOpponents[i];
        if (score < rival.OpponentScore) continue;
        opponentsPassed++;
        passReward += std::max(0, rival.RewardWhenPassed);
    }
}

Routine UiCanvas_FreeRunLeaderboard::FreeRunLeaderboardPassRoutine() {
    co_await Seconds(1);
    if (opponentsPassed > 0)
        co_await Ended(ownRoutines.Start(MovePlayer(playerRowIndex - opponentsPassed)));
    else if (IsAfterRun())
        co_await Bounce();
    // Added, not set, since only the new ones were counted. It is saved after the movement: if the
    // panel closes earlier, the next opening counts the same rivals again, and nothing is lost.
    Data().userData.AddInt(IntValueKey::FreeRunLeaderboardOpponentsPassed, opponentsPassed);
    if (passReward > 0) GiveRewards();
}

// He is still where he was.
Wait UiCanvas_FreeRunLeaderboard::Bounce() {
    constexpr float Time = 1, Height = 10;  // seconds, units
    // Fast at first, then slower: a quarter of the time covers 0.44 of the way.
    static const Curve slowing({{0, 0}, {0.25f, 0.44f}, {0.5f, 0.75f}, {0.75f, 0.94f}, {1, 1}});

    Node* row = rows[playerRowIndex]->node;
    const Vector3 low = row->LocalPosition(), high = low + Vector3(0, Height, 0);
    // Two hops within the second; the last point is the start, so the row ends where it belongs.
    Tweens::MoveLocal(row, {high, low, high, low}, Time, {.along = slowing});
    return Seconds(Time);
}

void UiCanvas_FreeRunLeaderboard::GiveRewards() {
    // The coins are on his account before the popup appears.
    Data().GiveCurrency(GlobalType::Currency_Coins, passReward, CurrencyGainReason::free_run_leaderboard, false);
    Panels().RewardType = "FreeRunLeaderBoardsdouble";
    Panels().ShowGUIPopupAsync(PopupType::ClaimReward, LocalizationTexts::GetText(TextId::txt_collect_reward), "",
                               fmt::format("x{}", passReward), {ResLoad::instance->GetImageAsync(SpriteId::Icon_Coins)}, false);
}

void UiCanvas_FreeRunLeaderboard::show() {
    GUIPanel::show();
    SdkService& sdk = SdkService::Get();
    // The exchange comes first, so the flag is used up even when no advertisement may be shown.
    if (std::exchange(UIController::BtnClick_OpenPanel, false) && sdk.GetIntersFlag()) sdk.ShowInters("FreeRunLeaderboard");
    sdk.HideBanner();
}

void UiCanvas_FreeRunLeaderboard::closeButton_Clicked() {
    // Asked before Close, and by the open panel rather than by the game state that IsAfterRun
    // reads.
    const bool isAfterRun = Panels().isPanelActive(PanelId::UiCanvas_GameOver);
    Close(false, !isAfterRun);
    if (isAfterRun) Panels().SetupBackground(MenuBackgroundType::UIBackground_Default);
    if (UIController::instance)
        UIController::instance->UpdateUI(UIControllerUpdateKind::GUIPanelActivation,
                                         isAfterRun ? PanelId::UiCanvas_GameOver : PanelId::UiCanvas_Home, "");
}

void UiCanvas_FreeRunLeaderboard::OnClosing() {
    ownRoutines.KillAll();
    // Today's rank becomes the one last seen, whichever way the panel closes.
    Data().userData.SetInt(IntValueKey::Leaderboard_Previous_Seen_Rank, Data().GetLeaderboardRank());
}

}  // namespace game
