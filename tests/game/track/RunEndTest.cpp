/*
 * Ends a run in five ways and checks what it leaves in the player's data. Each case starts a new
 * level and writes the counters afresh, so that nothing carries over from the case before it.
 */
#include "game/data/DataHandler.h"
#include "tests/game/track/RunScene.h"

namespace game {
namespace {

struct End {
    RunKind kind;
    RunEndReason reason;
    int inRow;  // missions won, or below 0 lost, before and after it
    int inRowAfter;
    // Only lost missions cost energy here, because of the flag set below.
    int energyUsed;
};

TEST_F(RunScene, CountsHowARunEnds) {
    DataHandler& player = *DataHandler::instance;
    RunSession& run = *Main::instance->RuntimeStatisticsValues;
    configs->BooleanFlags = GeneralFlag::MissionEnergyDecreaseOnLossOnly;
    using enum RunEndReason;
    // A change between winning and losing starts a new row: -2 becomes 1 after a win, 2 becomes -1
    // after a loss. A free run leaves the row alone.
    for (const End& end : {End{RunKind::mission, mission_complete, 2, 3, 0}, End{RunKind::mission, mission_complete, -2, 1, 0},
                           End{RunKind::mission, death, 2, -1, 1}, End{RunKind::mission, give_up, -1, -2, 1},
                           End{RunKind::free_run, death, 2, 2, 0}}) {
        SCOPED_TRACE(fmt::format("{} {} {}", NameOf(end.kind), NameOf(end.reason), end.inRow));
        Restart(1);
        run.PlayMode = end.kind;
        // 700 beats the best score of 600, which only a free run may replace. The stunt score of
        // 350 is worth 3 coins in either kind, hence 13.
        run.SetStat(StatValueKey::FreeRunDistanceRunned, 700);
        run.SetStat(StatValueKey::StuntScoreGained, 350);
        player.SetInt(IntValueKey::MissionWinLoseInRow, end.inRow);
        player.SetInt(IntValueKey::Mission_Energy, 5);
        player.SetInt(IntValueKey::BestScore_FreeRun, 600);
        player.SetInt(IntValueKey::Coins, 10);
        level->reasonOfDeath = "Obstacle_H1";
        // Both offsets are rounded down, -1.5 to -2 and 12.7 to 12.
        level->reasonOfDeathOffset = {-1.5f, 0, 12.7f};
        for (int again : {0, 1}) level->RunEnded(again ? give_up : end.reason);  // only the first one counts
        EXPECT_EQ(player.GetInt(IntValueKey::MissionWinLoseInRow), end.inRowAfter);
        EXPECT_EQ(player.GetInt(IntValueKey::Mission_Energy), 5 - end.energyUsed);
        EXPECT_EQ(player.GetInt(IntValueKey::BestScore_FreeRun), end.kind == RunKind::free_run ? 700 : 600);
        EXPECT_EQ(player.GetInt(IntValueKey::Coins), 13);
        EXPECT_EQ(level->reasonOfDeath, end.reason == death ? "[H1,-2,12]" : "");
    }
}

}  // namespace
}  // namespace game
