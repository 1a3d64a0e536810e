/*
 * Plays out up to fifty days of a player whose skill is the test parameter, and checks that
 * rewards, energy and prices keep him busy without stopping him. Each day has two sessions: gifts
 * are collected first, then five runs are played, and after each run the coins are spent at once.
 * The assets read in the constructor supply targets and prices. The counters filled on the way,
 * for waits, wishes, upgrades and gifts, are what the test judges.
 */
#include <random>
#include <set>

#include "tests/game/app/Content.h"
#include "tests/game/data/PlayerTest.h"

// Weeks of a player's life with the shipped configuration. All that he takes and buys, he gets as from the buttons of the
// screens. Only the runs themselves are guessed: how far he gets, and what he picks up on the way.
namespace game {
namespace {

class Economy : public PlayerTest, public testing::WithParamInterface<double> {
protected:
    Economy() {
        configs = Content::Read<GeneralConfigsAsset>("XFiles/GeneralConfigs.asset");
        characters = Content::Read<CharacterInfoAsset>("XFiles/Characters.asset");
        sites = Content::Read<ThemeInfoAsset>("XFiles/Sites.asset");
        accessories = Content::Read<AccessoriesAsset>("XFiles/Accessories.asset");
        missions = Content::Read<MissionsAsset>("XFiles/Missions.asset");
        missionsInfo = Content::Read<MissionsInfoAsset>("XFiles/MissionInfos.asset");
        daily = Content::Read<DailyMissionsAsset>("XFiles/DailyMissions.asset");
        currencies = Content::Read<CurrenciesAsset>("XFiles/Currencies.asset");
        fixes = Content::Read<MissionFixesAsset>("XFiles/MissionFixes.asset");
        limits = Content::Read<SaveValueLimitsAsset>("XFiles/SaveValueLimits.asset");
        // StuntScore and UpgradeCheapestStunt look up scores and prices through this pointer, so
        // it has to be set before the first run.
        for (CharacterInfo& character : characters->Characters)
            for (Stunt& stunt : character.Stunts) stunt.StuntLevels = configs->GetCharacterStuntLevel(stunt.StuntType);
        Play();
        player = DataHandler::instance.Get();
    }

    void PlayDay(int day) {
        for (int hour : {12, 20}) {
            GoTo(day, hour);
            PlaySession();
        }
    }

    void PlaySession() {
        player->OpenSession();
        player->checkUserData();
        // Taken before the gifts, so that the difference further down holds what the start of the
        // session brought and no coins from runs.
        const int coins = player->GetInt(IntValueKey::TotalCoinsGained);
        player->LeaderboardStartUpCheck();
        if (runs > 0) player->TakeCalendarGift();
        // The timer is checked once, then he spins until Spin answers with a negative number. With
        // fewer than two completed missions he doesn't spin at all.
        for (player->CheckFreeSpinTimer(); player->GetCompletedMissionsCount() > 1 && player->Spin() >= 0;) {
        }
        player->CheckFreeSpinTimer();
        if (player->GetInt(IntValueKey::Shop_FreeItemTimer) <= Main::SecondsSinceEpochNow()) player->TakeFreeItem();
        if (GlobalType chest = player->TryOpenSlotOneChest(); chest != GlobalType::None)
            player->OpenChest(chest, CurrencyGainReason::chest);
        gifts.push_back(player->GetInt(IntValueKey::TotalCoinsGained) - coins);
        // The set drops equal pairs and empty slots add nothing, so 3 means three filled slots
        // with different tasks.
        EXPECT_EQ(CountDifferentTasks(), 3);
        for (int i = 0; i < 5; i++) PlayRun();
        player->TryClaimDailyMissions();
    }

    size_t CountDifferentTasks() const {
        std::set<std::pair<DailyMissionKind, LaneObjectType>> tasks;
        for (int slot = 0; slot < 3; slot++)
            if (const DailyMission* task = daily->GetCurrentDailyMission(slot)) tasks.emplace(task->Kind, task->TargetLaneObject);
        return tasks.size();
    }

    // ---- a run
    void PlayRun() {
        runs++;
        player->CheckMissionTimer();
        // The first end of a run is free to go on from.
        double distance = Life() + Life();
        const int index = player->GetCompletedMissionsCount();
        const bool isMission = index < CountMissions() && player->TryUseEvergy();
        if (isMission)
            distance = PlayMission(index, distance);
        else
            player->EnergyGiven(static_cast<int>(distance / 700), EnergyRestoreReason::freerun_checkpoint, false);
        // Adds 1 when a mission was there but the energy was not; the test wants this to stay 0.
        waits += !isMission && index < CountMissions();

        constexpr double WayToAFlight = 3500, CoinsOfAFlight = 200;
        // One coin for 10 units, and 200 for each flight, counted in fractions: 3500 units give
        // 350 + 200 = 550 coins, 1750 give 275.
        const int coins = static_cast<int>(distance / 10 + distance / WayToAFlight * CoinsOfAFlight);
        player->CoinsGiven(coins, CurrencyGainReason::none, false);
        const int score = StuntScore(distance);
        player->CoinsGiven(score / 100, CurrencyGainReason::stunt_score_conversion, false);
        player->Leaderboard_AddUserScore(score);
        CountForDailyMissions(coins, distance);
        Spend();
    }

    // A beginner comes about 300 units far, and learns.
    double Life() {
        // For a talent of 1 this grows from about 307 in the first run to 869 in run 120, and
        // comes near 1200.
        const double skill = GetParam() * (300 + 900 * (1 - std::exp(-runs / 120.0)));
        // The factor has its middle at 1 and is never negative: one deviation up makes 1.65 of the
        // way, one down 0.61.
        return skill * std::exp(0.5 * std::normal_distribution<>()(chance));
    }

    double PlayMission(int index, double distance) {
        // A reference, as the loop for the stars reads completion and target again each time: once
        // entered, it ends only if TryCompleteMission changes this very object.
        Mission& mission = missions->Missions[index];
        const MissionType type = missionsInfo->GetMissionType(mission.MissionGoal);
        // Must come before the ways are measured, as for Grind only the progress decides: 1600
        // units add 20.
        if (type == MissionType::Grind) player->UpdateMissionProgress(index, static_cast<int>(distance / 80), false);
        const std::vector<int>& prices = configs->ContinueRunCostsWithoutAds;
        // He pays only when more than 60% of the way is done: for a star at 1000 units he goes on
        // from 700 but gives up at 500. Index 0 is skipped, since PlayRun has already counted one
        // free continuation. An unfinished Grind is infinitely far, so nothing is paid for it.
        for (size_t i = 1; i < prices.size() && distance < WayTo(mission, type) && distance > WayTo(mission, type) * 0.6; i++) {
            if (!player->TrySpendCoins(prices[i], CurrencyUseReason::continue_run)) break;
            distance += Life();
        }
        while (mission.completion < Mission::Stars && distance >= WayTo(mission, type)) player->TryCompleteMission(index);
        if (mission.completion == 0) player->UseOneEnergy();
        player->TryClaimMission(index, true);
        return distance;
    }

    // How long a run must be for the next star.
    static double WayTo(const Mission& mission, MissionType type) {
        const int target = mission.GetCurrentTargetValue();
        switch (type) {
            case MissionType::Run:
                return target;
            case MissionType::Refill_Timed:
                return target * 21.0;
            case MissionType::Collect:
                return target * mission.GetTargetSpacing(mission.completion) * 1.3;
            case MissionType::Collect_Letters:
                return static_cast<double>(mission.GetCurrentTargetString().size()) *
                       mission.GetTargetSpacing(mission.completion) * 1.5;
            case MissionType::Grind:
                // No length of a run helps here: 0 lets the star be given at once, INFINITY keeps
                // it back.
                return mission.progress >= target ? 0 : INFINITY;
            default:
                return target * 440.0;
        }
    }

    // Usually half of what a stunt can bring.
    int StuntScore(double distance) {
        if (!player->IsStuntsAvailable()) return 0;
        int learned = 0, score = 0;
        for (const Stunt& stunt : characters->GetStunts(CharacterType::Dovrin))
            if (int level = player->GetCharacterStuntLevel(CharacterType::Dovrin, stunt.StuntType); level > 0)
                learned++, score += (*stunt.StuntLevels)[level].Score;
        // Integer steps, in this order: 2000 units are 4 stunts, and with two learned ones worth
        // 300 together they bring 4 * 300 / 2 / 2 = 300. Below 440 units there is no score. The
        // check for 0 prevents a division by zero.
        return learned == 0 ? 0 : static_cast<int>(distance / 440) * score / learned / 2;
    }

    void CountForDailyMissions(int coins, double distance) {
        RunSession& run = Run();
        run.ClearDailyMissions();
        for (int slot = 0; slot < 3; slot++)
            run.AssignDailyMission(player->GetInt(daily->CurrentDailyMissions[slot].MissionIndexSaveValue), slot);
        player->TryAddDailyMissionProgress(DailyMissionKind::Collect_Collectable, LaneObjectType::Collectable_Coin, coins);
        player->TryAddDailyMissionProgress(DailyMissionKind::Collect_PowerUp, LaneObjectType::Collectable_Magnet,
                                           static_cast<int>(distance / 500));
        player->TryAddDailyMissionProgress(DailyMissionKind::Punch_LaneObject, LaneObjectType::Obstacle_H1, 2);
    }

    // ---- what coins are for: new friends first, then whatever costs least
    void Spend() {
        for (auto character : {CharacterType::Brova, CharacterType::Wumbel})
            player->TryToUnlockCharacter(character, CharacterUnlockReason::coins);
        // While a friend waits, only what is cheap.
        const int purse = player->CurrentCoinAmount() / (UnlockedCharacters() < 5 ? 4 : 1);
        while (UpgradeCheapestStunt(purse)) {
        }
        while (RepairHouse()) {
        }
    }

    // What the chests didn't bring he buys, once his friends are there.
    bool RepairHouse() {
        const int done = player->GetMissionFixedDoneCount();
        if (UnlockedCharacters() == 5 && done < static_cast<int>(fixes->RepairableLevels.size()))
            for (const Value& cost : fixes->RepairableLevels[done].Costs) player->BuyMissingResource(cost.Type);
        return player->TryToBuyNextRepairablesLevel();
    }

    bool UpgradeCheapestStunt(int purse) {
        std::pair<CharacterType, StuntType> cheapest;
        int lowest = std::numeric_limits<int>::max();
        // Counted anew by each call. The loop in Spend ends with a call that upgrades nothing, so
        // afterwards this is what remains open.
        wishes = 0;
        for (const CharacterInfo& character : characters->Characters) {
            if (!player->IsCharacterUnlocked(character.Character)) continue;
            for (const Stunt& stunt : character.Stunts) {
                const int level = player->GetCharacterStuntLevel(character.Character, stunt.StuntType);
                // At its last level a stunt is no wish any more: with a length of 5, level 4 is
                // skipped.
                if (level + 1 >= stunt.StuntLevels->Length()) continue;
                wishes++;
                const int price = (*stunt.StuntLevels)[level].UpgradePrice;
                if (price < lowest) lowest = price, cheapest = {character.Character, stunt.StuntType};
            }
        }
        // Without a wish, cheapest names no real stunt and must not be used. The upgrade is
        // counted only after it has succeeded; ++upgrades is above 0 and so leaves the result
        // true.
        return wishes > 0 && lowest <= std::min(purse, player->CurrentCoinAmount()) &&
               player->TryUpgradeStunt(cheapest.first, cheapest.second) && ++upgrades;
    }

    int CountMissions() const { return static_cast<int>(missions->Missions.size()); }
    // All that the player has won, learned or repaired so far.
    int News() const {
        return player->GetCompletedMissionsCount() + UnlockedCharacters() + upgrades + player->GetMissionFixedDoneCount();
    }
    int UnlockedCharacters() const {
        int count = 0;
        for (const CharacterInfo& character : characters->Characters) count += player->IsCharacterUnlocked(character.Character);
        return count;
    }

    static constexpr int StartCoins = 3000;  // of a new player

    DataHandler* player;
    std::mt19937 chance{7};
    int runs = 0, upgrades = 0;
    int waits = 0;           // missions that had to wait for energy
    int wishes = 0;          // stunts that can still be better
    std::vector<int> gifts;  // coins at the beginning of each session
};

// One who is half as good as most, most, and one who is much better.
INSTANTIATE_TEST_SUITE_P(Talents, Economy, testing::Values(0.5, 1, 1.7));

TEST_P(Economy, HasSomethingForEachDayAndStopsNobody) {
    PlaySession();
    EXPECT_GE(player->GetCompletedMissionsCount(), 3);
    EXPECT_GE(player->GetInt(IntValueKey::TotalCoinsGained), StartCoins + 300) << "too little for a first wish";
    EXPECT_FALSE(player->IsCharacterUnlocked(CharacterType::Brova)) << "nothing to save for";

    int missionsDone = 0, allDone = 0, quietDays = 0;
    // Goes one day past the latest that is allowed for allDone, so coming too late shows up as 50
    // or as 0.
    for (int day = 1; day <= 50 && allDone == 0; day++) {
        const int before = News();
        PlayDay(day);
        quietDays = News() > before ? 0 : quietDays + 1;
        if (day <= 21) EXPECT_LT(quietDays, 3) << "nothing new up to day " << day;
        if (day == 1) EXPECT_TRUE(player->IsCharacterUnlocked(CharacterType::Kelpa));
        if (day == 5) EXPECT_TRUE(player->IsCharacterUnlocked(CharacterType::Brova)) << "too far away";
        if (missionsDone == 0 && player->GetCompletedMissionsCount() == CountMissions()) missionsDone = day;
        // wishes counts only the stunts of unlocked characters, so it says little before all five
        // are there.
        if (UnlockedCharacters() == 5 && wishes == 0) allDone = day;
    }
    EXPECT_EQ(waits, 0) << "no energy for a mission";
    EXPECT_LE(std::ranges::count(gifts, 0), 3) << "sessions that begin without a gift";
    // A goal that was never reached leaves 0, which the lower bound turns down too.
    EXPECT_THAT(missionsDone, testing::AllOf(testing::Ge(7), testing::Le(35)));
    EXPECT_THAT(allDone, testing::AllOf(testing::Ge(14), testing::Le(49)));
}

}  // namespace
}  // namespace game
