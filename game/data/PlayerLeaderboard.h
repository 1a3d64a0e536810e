// PlayerLeaderboard: a challenge of 24 hours against the game's own rivals, who gain their points over the day. Part of
// DataHandler.
#pragma once

#include <span>
#include <vector>

#include "game/data/LeaderboardEntry.h"
#include "game/data/PlayerRules.h"

namespace game {

struct LeaderboardOpponent {
    const char* name;
    SpriteId icon;
    IntValueKey scoreSaveValue;
};

class PlayerLeaderboard : protected PlayerRules {
public:
    // Begins a challenge when there is none. One that has ended gives the player the coins of his place, and its final scores
    // to whoever asks; then the next one begins. Ask for the player's own score before.
    std::vector<LeaderboardEntry> LeaderboardStartUpCheck(bool = false);
    bool Leaderboard_HaveChallengeEnded() const;

    int Leaderboard_UserScore() const { return Values().GetInt(IntValueKey::UserLeaderboard_Score); }
    // Nothing once the challenge has ended.
    void Leaderboard_AddUserScore(int points);
    // From 1. Whoever has as many points stands behind the player.
    int GetLeaderboardRank() const;

    // One less than there are places with a reward.
    std::span<const LeaderboardOpponent> opponents() const;
    // With their scores of now.
    std::vector<LeaderboardEntry> ReturnInFinalScoreFormat(std::span<const LeaderboardOpponent> rivals);

protected:
    void CheckLeaderboardTimer();

private:
    void StartChallenge();
    void UpdateRivals();
    int ScoreAfter(int rival, int seconds) const;
};

}  // namespace game
