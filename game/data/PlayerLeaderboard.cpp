/*
 * Runs a day-long contest in which the rivals' points are worked out from the clock.
 * Time_LeaderboardStart seeds their luck, tells how much of the day has passed and, below 1, means
 * that no challenge has begun. UpdateRivals writes the scores to the saved values and the rank is
 * counted from those, so it has to run before a rank is read. LeaderboardStartUpCheck closes a
 * challenge in a fixed order: final scores, reward, reset.
 */
#include "game/data/PlayerLeaderboard.h"

#include <cmath>
#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"

#include "game/data/DataHandler.h"
#include "game/foundation/MTRandom.h"

namespace game {

namespace {

constexpr LeaderboardOpponent Rivals[] = {
    {"Pippa", SpriteId::Mini_Rival_01, IntValueKey::Leaderboard_Rival_01},
    {"Odo", SpriteId::Mini_Rival_02, IntValueKey::Leaderboard_Rival_02},
    {"Quill", SpriteId::Mini_Rival_03, IntValueKey::Leaderboard_Rival_03},
    {"Lumi", SpriteId::Mini_Rival_04, IntValueKey::Leaderboard_Rival_04},
    {"Tonka", SpriteId::Mini_Rival_05, IntValueKey::Leaderboard_Rival_05},
    {"Fenn", SpriteId::Mini_Rival_06, IntValueKey::Leaderboard_Rival_06},
    {"Yara", SpriteId::Mini_Rival_07, IntValueKey::Leaderboard_Rival_07},
    {"Bim", SpriteId::Mini_Rival_08, IntValueKey::Leaderboard_Rival_08},
    {"Momo", SpriteId::Mini_Rival_09, IntValueKey::Leaderboard_Rival_09},
    {"Zaza", SpriteId::Mini_Rival_10, IntValueKey::Leaderboard_Rival_10},
};

}  // namespace

std::span<const LeaderboardOpponent> PlayerLeaderboard::opponents() const {
    const size_t places = Configs().leaderboardSettings.rewards.size();
    // The player takes one place himself: 5 rewards make 4 rivals and ranks 1 to 5. Without
    // rewards, places - 1 would wrap around, hence the 0.
    return std::span(Rivals).first(std::min(std::size(Rivals), places == 0 ? 0 : places - 1));
}

// Each has his own day: a share of the common score that is drawn with the challenge, and what his character adds.
int PlayerLeaderboard::ScoreAfter(int rival, int seconds) const {
    const LeaderboardSettings& settings = Configs().leaderboardSettings;
    // Seeded with the start time and the rival's number, so each call during a challenge repeats
    // the same draw and it needn't be saved.
    MTRandom luck(static_cast<uint32_t>(Values().GetInt(IntValueKey::Time_LeaderboardStart) + rival));
    double score = settings.base24HScore * std::lerp(double{settings.varMin}, double{settings.varMax}, luck.NextDoubleClosed());
    if (rival < static_cast<int>(settings.character24hBaseValues.size())) score += settings.character24hBaseValues[rival];
    // Points grow evenly: 1200 for the whole day are 300 after six hours, 1200 * 21600 / 86400.
    // The upper bound keeps the result within an int.
    return static_cast<int>(std::clamp(score * std::clamp(seconds, 0, Day) / Day, 0.0, 1e9));
}

void PlayerLeaderboard::UpdateRivals() {
    const int start = Values().GetInt(IntValueKey::Time_LeaderboardStart);
    if (start < 1) return;
    std::span<const LeaderboardOpponent> rivals = opponents();
    for (size_t i = 0; i < rivals.size(); i++) {
        const int score = ScoreAfter(static_cast<int>(i), NowLocal() - start);
        // A stored score isn't lowered here, so a clock that is set back takes no points from a
        // rival.
        if (score > Values().GetInt(rivals[i].scoreSaveValue)) Values().SetInt(rivals[i].scoreSaveValue, score);
    }
}

void PlayerLeaderboard::StartChallenge() {
    Values().SetInt(IntValueKey::Time_LeaderboardStart, NowLocal());
    Values().SetInt(IntValueKey::UserLeaderboard_Score, 0);
    Values().SetFlag(FlagValueKey::Leaderboard_ChallengeEnded, false);
    // The whole table, not just opponents(), so that no old score waits for a rival who joins when
    // the reward list grows.
    for (const LeaderboardOpponent& rival : Rivals) Values().SetInt(rival.scoreSaveValue, 0);
}

bool PlayerLeaderboard::Leaderboard_HaveChallengeEnded() const {
    const int start = Values().GetInt(IntValueKey::Time_LeaderboardStart);
    // Kept as a flag, so setting the clock back afterwards doesn't reopen the challenge.
    if (start >= 1 && NowLocal() - start >= Day) Values().SetFlag(FlagValueKey::Leaderboard_ChallengeEnded, true);
    return Values().GetFlag(FlagValueKey::Leaderboard_ChallengeEnded);
}

std::vector<LeaderboardEntry> PlayerLeaderboard::LeaderboardStartUpCheck(bool) {
    if (Values().GetInt(IntValueKey::Time_LeaderboardStart) < 1) {
        StartChallenge();
        return {};
    }
    if (!Leaderboard_HaveChallengeEnded()) return {};
    // Brings the rivals to their final scores, which the rank below is counted from.
    // StartChallenge wipes them, so it comes last.
    std::vector<LeaderboardEntry> standings = ReturnInFinalScoreFormat(opponents());
    const std::vector<int>& rewards = Configs().leaderboardSettings.rewards;
    if (size_t place = GetLeaderboardRank() - 1; place < rewards.size())
        Data().CoinsGiven(rewards[place], CurrencyGainReason::leaderboard, false);
    StartChallenge();
    return standings;
}

void PlayerLeaderboard::Leaderboard_AddUserScore(int points) {
    if (!Leaderboard_HaveChallengeEnded()) Values().AddInt(IntValueKey::UserLeaderboard_Score, points);
    UpdateRivals();  // his rank is told next
}

int PlayerLeaderboard::GetLeaderboardRank() const {
    return 1 + static_cast<int>(std::ranges::count_if(opponents(), [this](const LeaderboardOpponent& rival) {
               return Values().GetInt(rival.scoreSaveValue) > Leaderboard_UserScore();
           }));
}

std::vector<LeaderboardEntry> PlayerLeaderboard::ReturnInFinalScoreFormat(std::span<const LeaderboardOpponent> rivals) {
    UpdateRivals();
    std::vector<LeaderboardEntry> entries;
    for (const LeaderboardOpponent& rival : rivals)
        entries.push_back({rival.name, rival.icon, Values().GetInt(rival.scoreSaveValue)});
    return entries;
}

void PlayerLeaderboard::CheckLeaderboardTimer() {
    // A start in the future would hold the rivals at 0 and draw the challenge out, so it is moved
    // to now.
    if (IsAhead(Values().GetInt(IntValueKey::Time_LeaderboardStart), NowLocal()))
        Values().SetInt(IntValueKey::Time_LeaderboardStart, NowLocal());
}

}  // namespace game
