/*
 * Plays through stretches of a player's life, from a first day to logins beyond 2038, and checks
 * what he owns after each step. A story sets the clock with GoTo and then mostly calls PlayAgain,
 * so that what follows rests on the values saved before. Rewards are checked as differences in the
 * coin balance, messages to the player as the words that screens has collected. The steps of a
 * story build on each other: coins, stars, timers and filled chest slots are carried on, so a
 * changed amount or an inserted step shifts the numbers further down.
 */
#include "game/app/services/AnalyticsService.h"
#include "game/config/DailyMissionsAsset.h"
#include "game/data/MissionFixes.h"
#include "tests/game/data/PlayerTest.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// What happens to a player in days and weeks.
class Stories : public PlayerTest {
protected:
    static int Coins() { return Player().CurrentCoinAmount(); }
    // How many coins something brings.
    static int Gain(const std::function<void()>& event) {
        // The balance is read before and after, so a payment within the event lowers the result,
        // and checks placed inside the event run as well. Two events in one call give only their
        // sum.
        const int before = Coins();
        event();
        return Coins() - before;
    }
    // A negative number starts a run without a main mission, as the stories about daily missions
    // need it. The old missions are cleared first, so nothing is left from the run before.
    static void StartRun(int mission) {
        Run().ClearMission();
        if (mission >= 0) Run().SetMission(mission);
        Run().ClearDailyMissions();
        // The slots only name the key under which the number of their mission is saved. A run
        // therefore has to be started again after a daily mission was replaced, or it goes on with
        // the old one.
        const std::vector<DailyMissionSlot>& slots = ResLoad::instance->dailyMissionsAsset->CurrentDailyMissions;
        for (int i = 0; i < static_cast<int>(slots.size()); i++)
            Run().AssignDailyMission(Player().GetInt(slots[i].MissionIndexSaveValue), i);
    }
};

TEST_F(Stories, TheFirstDayOfANewPlayer) {
    PlayWithoutCoins();
    EXPECT_FALSE(Player().CheckTutorial());
    EXPECT_TRUE(Player().IsSiteUnlocked(SiteId::MiniScene_MiniTown));
    EXPECT_FALSE(Player().IsSiteUnlocked(SiteId::MiniScene_SweetTown));
    EXPECT_TRUE(Player().IsSelectedCharacterPowerUpUnlocked(LaneObjectType::Collectable_Magnet));
    EXPECT_FALSE(Player().IsSelectedCharacterPowerUpUnlocked(LaneObjectType::Collectable_Pogostick));
    EXPECT_EQ(Player().GetCharacterStuntLevel(CharacterType::Dovrin, StuntType::Zuzzle_1), 1);  // it costs nothing
    // Asking uses up the answer: the first call says yes, and from then on it is no.
    EXPECT_TRUE(Player().CheckIfFirstCollision());
    EXPECT_FALSE(Player().CheckIfFirstCollision());

    // The first mission, and a second one that is lost.
    ASSERT_TRUE(Player().TryUseEvergy());
    StartRun(0);
    // The -1 asks for the mission that the run was started with. Its stars have rising targets,
    // 100 and then 200.
    EXPECT_EQ(Run().GetMissionTarget(-1, false), 100);
    Run().SetStat(StatValueKey::MissionDistanceRan, 130);
    EXPECT_EQ(Run().GetMissionProgress(-1), 130);
    EXPECT_THAT(Player().TryCompleteMission(0), ElementsAre(Value{GlobalType::Currency_Coins, 10}));
    // Completing has moved the mission on to its second star at 200. With true the target is still
    // the 100 of the star just won, against which the 130 of this run were measured.
    EXPECT_EQ(Run().GetMissionTarget(-1, false), 200);
    EXPECT_EQ(Run().GetMissionTarget(-1, true), 100);
    EXPECT_EQ(Coins(), 10);
    EXPECT_EQ(Player().GetCompletedMissionsCount(), 1);
    ASSERT_TRUE(Player().TryUseEvergy());
    // He began with three: one went on the mission he won and one on the mission he lost.
    EXPECT_EQ(Player().GetEnergyAmount(), 1);

    // The journal: what the mission brings, then the chest and the site of the next one.
    EXPECT_EQ(Gain([] { EXPECT_TRUE(Player().TryClaimMission(0, true)); }), 1 + 2000);
    // Take hands out the words collected so far and forgets them, so each check sees only what
    // came since the one before.
    EXPECT_EQ(screens.Take(), "reached ");
    EXPECT_THAT(screens.contents, ElementsAre(Value{GlobalType::Currency_Coins, 2000}));
    EXPECT_TRUE(Player().IsSiteUnlocked(SiteId::MiniScene_SweetTown));
    // Refused are a claim that was already made, a mission that isn't completed yet, and a number
    // below the first mission.
    EXPECT_FALSE(Player().TryClaimMission(0, true));
    EXPECT_FALSE(Player().TryClaimMission(1, true));
    EXPECT_FALSE(Player().TryClaimMission(-1, true));

    // He comes back in the evening, and everything is as he left it, but for the energy.
    const int coins = Coins();
    GoTo(1, 12, 25);
    PlayAgain();
    EXPECT_EQ(Coins(), coins);
    EXPECT_EQ(Player().GetEnergyAmount(), 3);  // one in ten minutes
    // He set out at noon. In 25 minutes two units came back, 1 + 2 = 3, and of the third ten
    // minutes five are left, which is 300 seconds.
    EXPECT_NEAR(Player().CheckMissionTimer(), 300, 10);
    EXPECT_EQ(missions->Missions[0].completion, 1);
    EXPECT_EQ(missions->Missions[0].claim, 1);
    EXPECT_TRUE(Player().IsSiteUnlocked(SiteId::MiniScene_SweetTown));
    GoTo(1, 21);
    EXPECT_EQ(Player().CheckMissionTimer(), 0);
    EXPECT_EQ(Player().GetEnergyAmount(), 5);  // and no more
}

TEST_F(Stories, AMissionWithThreeStars) {
    Play();
    std::vector<int> coins;
    for (int star = 1; star <= 3; star++) {
        // Each call wins one more star, whatever the run has reached: 10 coins for the first, 20
        // for the second, 30 and a bonus of 1000 for the third.
        coins.push_back(Gain([] { Player().TryCompleteMission(0); }));
        EXPECT_EQ(missions->Missions[0].completion, star);
    }
    EXPECT_THAT(coins, ElementsAre(10, 20, 1000 + 30));
    // A fourth star doesn't exist, so the list of rewards is empty. The count below is of missions
    // and not of stars, and stays at 1.
    EXPECT_THAT(Player().TryCompleteMission(0), IsEmpty());
    EXPECT_EQ(Player().GetCompletedMissionsCount(), 1);
    // All three stars are claimed at once: 1 coin for the first, 3 for the third and none for the
    // second, with the 2000 of the chest on top.
    EXPECT_EQ(Gain([] { EXPECT_TRUE(Player().TryClaimMission(0, true)); }), 1 + 3 + 2000);
    EXPECT_EQ(Player().GetClaimedMissionsCount(), 1);

    // One star now, two later, when the journal has moved on: nothing of them is lost, and nothing comes twice.
    EXPECT_EQ(Gain([] { Player().TryCompleteMission(1); }), 10);
    EXPECT_EQ(Gain([] { EXPECT_TRUE(Player().TryClaimMission(1, true)); }), 1);
    EXPECT_TRUE(Player().IsCharacterUnlocked(CharacterType::Kelpa));
    // The unlocked character is also noted in Main, not only in the saved values.
    EXPECT_EQ(Main::instance->characterUnlockedInPreviousMission, CharacterType::Kelpa);
    PlayAgain();
    // This mission was claimed with one star, so later stars are claimed as they are won. The
    // second brings just its 20 coins, the third 1000 + 30 and the 3 of its claim.
    EXPECT_EQ(Gain([] { Player().TryCompleteMission(1); }), 20);
    EXPECT_EQ(Gain([] { Player().TryCompleteMission(1); }), 1000 + 30 + 3);
    // Nothing is left to collect here, because the two late stars were claimed on the way. A gain
    // would mean that they had been paid twice.
    EXPECT_EQ(Gain([] { Player().TryClaimUnclaimedMissions(); }), 0);
    EXPECT_EQ(Player().GetClaimedMissionsCount(), 2);
    EXPECT_EQ(missions->Missions[1].claim, 3);
}

// The task of a mission that counts over several runs.
TEST_F(Stories, AMissionOfManyRuns) {
    missionsInfo->infos[1].MissionType = MissionType::Grind;
    Play();
    // The 60 are saved with the player and outlive the restart. The 15 of the new run are only
    // added when progress is asked for: 60 + 15 = 75.
    Player().UpdateMissionProgress(0, 60, false);
    PlayAgain();
    StartRun(0);
    Run().SetStat(StatValueKey::CountMissionItemCollected, 15);
    EXPECT_EQ(Run().GetMissionProgress(-1), 75);
    // The saved amount grows from 60 to 100, which is enough for the first star.
    Player().UpdateMissionProgress(0, 40, true);
    EXPECT_EQ(missions->Missions[0].completion, 1);
}

TEST_F(Stories, AWeekOfLogins) {
    Play();
    // One day of play: a claim in the morning, a second one right after it, and another in the
    // evening after a restart. Only the first may pay, and its coins are returned.
    auto login = [this](int day) {
        GoTo(day, 9);
        PlayAgain();
        // Starts a cycle only if there has never been one. Without this condition each login would
        // begin anew and pay 50 again.
        if (Player().GetInt(IntValueKey::LoginCalendarCycleStart) == 0) Player().StartNewLoginCalendarCycle();
        const int coins = Gain([] { Player().ClaimLoginCalendarReward(); });
        EXPECT_EQ(Gain([] { Player().ClaimLoginCalendarReward(); }), 0) << "a second time on day " << day;
        GoTo(day, 23);
        PlayAgain();
        EXPECT_EQ(Gain([] { Player().ClaimLoginCalendarReward(); }), 0) << "again on the evening of day " << day;
        return coins;
    };
    // From a Saturday on which the clock goes forward in the night; on the third day he doesn't come.
    std::vector<int> coins;
    // Rewards go by claims and not by days: after the missed 29th the 30th brings the third reward
    // of 150, not the fourth. The 28th has only 23 hours, and still counts as a day of its own.
    for (int day : {27, 28, 30, 31}) coins.push_back(login(day));
    EXPECT_THAT(coins, ElementsAre(50, 100, 150, 200));
    EXPECT_EQ(Player().GetDaysSinceLastLoginCalendarClaim(), 0);
    // Days above 31 run on into the next month, so 32 is the day after the 31st.
    EXPECT_EQ(login(32), 3000);  // from a chest
    EXPECT_EQ(login(33), 0);     // the cycle is over
    // The claim of day 33 gave nothing and so doesn't count as one. The last real claim was on day
    // 32, one day ago.
    EXPECT_EQ(Player().GetDaysSinceLastLoginCalendarClaim(), 1);
    Player().StartNewLoginCalendarCycle();
    EXPECT_EQ(Gain([] { Player().ClaimLoginCalendarReward(); }), 50);
    // Five claims in the first cycle and one in the second. The counter goes on over the cycles.
    EXPECT_EQ(Player().GetInt(IntValueKey::LoginRewardsClaimed), 6);
}

TEST_F(Stories, AWeekWithFewLogins) {
    Play();
    // Unlike ClaimLoginCalendarReward in the story above, TakeCalendarGift needs no cycle to be
    // started by the caller, neither for the first gift nor when a week is over.
    auto gift = [this](int day) {
        GoTo(day, 9);
        PlayAgain();
        return Player().TakeCalendarGift().reward.Amount;
    };
    EXPECT_EQ(gift(10), 50);
    // Day 16 is still within the seven days that began on day 10, so the second gift follows. With
    // day 17 = 10 + 7 the week is over and the gifts start from 50, though only two were taken.
    EXPECT_EQ(gift(16), 100);
    EXPECT_EQ(gift(17), 50);  // a new week
}

TEST_F(Stories, AChestOverMidnightAndOverChangesOfTheClock) {
    Play();
    // Three hours, from 23:30 before the night in which 2:00 is 3:00 at once.
    GoTo(27, 23, 30);
    // The first chest goes into the empty slot and its three hours begin at once. Those added
    // after it have to wait their turn.
    Player().AddNewChest(GlobalType::Chest_Good, ChestGainReason::mission_reward);
    for (GlobalType type : {GlobalType::Chest_Good, GlobalType::Chest_Best, GlobalType::Chest_Better})
        Player().AddNewChest(type, ChestGainReason::mission_reward);
    EXPECT_EQ(Player().GetSlotChestType(0), GlobalType::Chest_Good);
    // Two good chests were given, but the one in the slot isn't counted among those in store.
    EXPECT_EQ(Player().GetChestCount(GlobalType::Chest_Good), 1);
    GoTo(28, 0, 1);
    PlayAgain();
    EXPECT_EQ(Player().TryOpenSlotOneChest(), GlobalType::None);
    // Half an hour before midnight and two and a half after it make three hours, and the skipped
    // hour moves the end from 2:30 to 3:30. Hence the checks one minute before and one after.
    GoTo(28, 3, 29);
    EXPECT_EQ(Player().TryOpenSlotOneChest(), GlobalType::None);
    GoTo(28, 3, 31);
    EXPECT_EQ(Player().TryOpenSlotOneChest(), GlobalType::Chest_Good);
    // The next chest is chosen by its worth and not by its age: the best one passes the good one,
    // which was added earlier. It leaves the store when it enters the slot, so its count falls to
    // 0.
    EXPECT_EQ(Player().GetSlotChestType(0), GlobalType::Chest_Best);  // the best one comes next
    EXPECT_EQ(Player().GetChestCount(GlobalType::Chest_Best), 0);

    // The clock was two weeks ahead all the time: the chest doesn't wait for them.
    GoTo(14, 12);
    PlayAgain();
    // The opening time is a moment in seconds and not a duration. It had been set from the 28th,
    // so on the 14th it is too far away and is replaced by three hours from now.
    EXPECT_NEAR(Player().ChestTimerOpeningSeconds(), TimeTools::getSecondsSinceEpoch() + 3 * 3600, 5);
    Player().SkipChestTimer();
    EXPECT_EQ(Player().TryOpenSlotOneChest(), GlobalType::Chest_Best);
    // Taking a chest out of the slot only tells its type. What is in it is given by OpenChest.
    EXPECT_THAT(Player().OpenChest(GlobalType::Chest_Best, CurrencyGainReason::chest),
                ElementsAre(Value{GlobalType::Currency_Coins, 3000}));
    EXPECT_EQ(Player().GetSlotChestType(0), GlobalType::Chest_Better);
}

// Whatever was to come back in some hours does so, and nobody waits for days that had already been.
TEST_F(Stories, AClockThatWasSetBack) {
    GoTo(20, 12);
    Play();
    // Energy, spins, challenge, daily mission and calendar are all set going on the 20th. After
    // the clock goes back, what they remember lies ten days ahead.
    ASSERT_TRUE(Player().TryUseEvergy());
    Player().AddSpins(3, false);
    Player().AddSpins(-3, false);
    Player().CheckFreeSpinTimer();
    Player().LeaderboardStartUpCheck();
    Player().SkipDailyMission(0);
    Player().StartNewLoginCalendarCycle();
    Player().ClaimLoginCalendarReward();

    GoTo(10, 8);
    PlayAgain();
    // The first launch was on the 20th, later than now. The difference must not become negative.
    EXPECT_GE(Player().getSecondsSinceFirstLaunch(), 0);
    // A step back of ten days counts as a change of day, and the cycle goes on with its second
    // gift of 100 instead of starting over.
    EXPECT_EQ(Gain([] { Player().TakeCalendarGift(); }), 100);  // it is another day
    // The start of the cycle was moved with the clock and must still be a full day, a multiple of
    // 86400 seconds, or the days counted from it would change at some other hour.
    EXPECT_EQ(Player().GetInt(IntValueKey::LoginCalendarCycleStart) % 86400, 0);
    // Four hours and five minutes after the return at 8:00, which is enough for the energy, the
    // spins, the skipped mission and the free item of the shop.
    GoTo(10, 12, 5);
    EXPECT_TRUE(daily->RefreshDailyMission(0));
    Player().CheckMissionTimer();
    EXPECT_EQ(Player().GetEnergyAmount(), 5);
    Player().CheckFreeSpinTimer();
    EXPECT_EQ(Player().GetWheelOfFortuneSpinsLeft(), 3);
    // The moment for the free item may be now or in the past, but not ahead.
    EXPECT_LT(Player().GetInt(IntValueKey::Shop_FreeItemTimer) - Main::SecondsSinceEpochNow(), 1);
    // One day and one minute after the return. The challenge begun on the 20th must be over by now
    // and not wait for the 21st.
    GoTo(11, 8, 1);
    EXPECT_TRUE(Player().Leaderboard_HaveChallengeEnded());
}

TEST_F(Stories, AJourneyBackOverMidnightAndAClockThatForgotTheTime) {
    GoTo(20, 12);
    Play();
    Player().StartNewLoginCalendarCycle();
    GoTo(21, 0, 30);
    PlayAgain();
    EXPECT_EQ(Gain([] { Player().ClaimLoginCalendarReward(); }), 50);
    // A new day would set this counter to 0, so the 2 serves as a mark by which the story sees
    // whether one has begun.
    Values().SetInt(IntValueKey::DailyMissionsClaimed, 2);

    // Two signs have to agree: the calendar gives nothing more, and the mark is untouched. The
    // question is itself an attempt to claim, so on a new day it would take the reward.
    const auto isSameDay = [] {
        return Gain([] { Player().ClaimLoginCalendarReward(); }) == 0 && Values().GetInt(IntValueKey::DailyMissionsClaimed) == 2;
    };
    // From 0:30 on the 21st back to 23:40 on the 20th are only 50 minutes. Such a step is no new
    // day, and crossing midnight a second time isn't one either, or he would be paid twice.
    GoTo(20, 23, 40);
    PlayAgain();
    EXPECT_TRUE(isSameDay());
    GoTo(21, 0, 10);
    PlayAgain();
    EXPECT_TRUE(isSameDay());

    // Kept for comparison: a clock that stands in 1970 must not overwrite either date, or the
    // cycle and the age of the installation would be lost when the right time returns.
    const int cycle = Values().GetInt(IntValueKey::LoginCalendarCycleStart),
              installed = Values().GetInt(IntValueKey::InstallDate);
    Clock::SetOffset(TimeTools::TicksEpoch + Clock::TicksPerSecond * 3600 - Clock::UtcTicks());  // 1970
    PlayAgain();
    EXPECT_TRUE(isSameDay());
    GoTo(22, 12);
    PlayAgain();
    // On the 22nd he gets the second reward of the same cycle, as if the hours in 1970 had not
    // been.
    EXPECT_EQ(Gain([] { Player().ClaimLoginCalendarReward(); }), 100);
    EXPECT_EQ(Values().GetInt(IntValueKey::LoginCalendarCycleStart), cycle);
    EXPECT_EQ(Values().GetInt(IntValueKey::InstallDate), installed);
}

// Seconds in 32 bits end in January 2038.
TEST_F(Stories, DaysGoOnAfter2038) {
    auto goTo = [](int day) {
        // The year counts from 1900 and the month from 0, so this is noon of a day in January
        // 2038. With -1 mktime finds out by itself whether summer time applies.
        tm wanted{.tm_hour = 12, .tm_mday = day, .tm_mon = 0, .tm_year = 138, .tm_isdst = -1};
        // The new offset is the distance from the unshifted time, so the last one has to be
        // cleared before the clock is read.
        Clock::SetOffset(0);
        int64_t now = (Clock::UtcTicks() - TimeTools::TicksEpoch) / Clock::TicksPerSecond;
        Clock::SetOffset((mktime(&wanted) - now) * Clock::TicksPerSecond);
    };
    goTo(17);
    Play();
    Player().StartNewLoginCalendarCycle();
    // A signed 32-bit number of seconds runs out early on the 19th, so the days lie on both sides
    // of it. Each must bring exactly one more claim, from 17 - 16 = 1 to 21 - 16 = 5.
    for (int day : {17, 18, 19, 20, 21}) {
        SCOPED_TRACE(day);
        goTo(day);
        PlayAgain();
        Player().ClaimLoginCalendarReward();
        EXPECT_EQ(Values().GetInt(IntValueKey::LoginRewardsClaimed), day - 16);
    }
}

TEST_F(Stories, TheSmallTasksOfADay) {
    Play();
    auto collect = [](DailyMissionKind kind, int times) {
        for (int i = 0; i < times; i++) Player().TryAddDailyMissionProgress(kind, LaneObjectType::Collectable_Coin, 1);
    };
    StartRun(-1);
    EXPECT_TRUE(Player().NeedToTrackDailyMissions());
    collect(DailyMissionKind::Collect_Collectable, 3);
    PlayAgain();
    // The progress of a daily mission outlives the restart, though the run in which it was made
    // does not.
    EXPECT_EQ(Player().GetCurrentDailyMissionProgress(0), 3);
    EXPECT_EQ(Player().GetCurrentDailyMissionTarget(0), 5);
    // There are three slots, 0 to 2. For a number beyond them the progress is -1, which can't be
    // mistaken for a mission without progress.
    EXPECT_EQ(Player().GetCurrentDailyMissionProgress(3), -1);
    StartRun(-1);
    // Two of the nine complete the mission, 3 + 2 = 5, and bring its reward of 5 coins. The other
    // seven must bring nothing.
    EXPECT_EQ(Gain([&] { collect(DailyMissionKind::Collect_Collectable, 9); }), 5);  // once
    EXPECT_EQ(screens.Take(), fmt::format("daily {} ", Player().GetInt(IntValueKey::DailyMission_Easy)));
    EXPECT_TRUE(Player().IsCurrentDailyMissionCompleted(0));

    // He doesn't like the second one, and gets another in half an hour.
    const int disliked = Player().GetInt(IntValueKey::DailyMission_Medium);
    Player().SkipDailyMission(1);
    Player().SkipDailyMission(0);   // done is done
    Player().SkipDailyMission(99);  // there is none
    StartRun(-1);
    // Collected while the second slot waits for its new mission. None of it may count for that
    // one, which is seen to start at 0 below.
    collect(DailyMissionKind::Collect_PowerUp, 9);
    EXPECT_FALSE(daily->RefreshDailyMission(1));
    // The first slot was completed and not skipped, so it has no waiting time, and the attempt to
    // skip it didn't start one.
    EXPECT_TRUE(daily->RefreshDailyMission(0));
    EXPECT_NEAR(daily->GetSkipCooldownSecondsLeft(1), 1800, 5);
    GoTo(1, 12, 31);
    EXPECT_TRUE(daily->RefreshDailyMission(1));
    EXPECT_NE(Player().GetInt(IntValueKey::DailyMission_Medium), disliked);
    EXPECT_EQ(Player().GetCurrentDailyMissionProgress(1), 0);

    StartRun(-1);
    collect(DailyMissionKind::Collect_PowerUp, 5);
    // Two of three are done, which isn't enough for the chest. The slot stays empty.
    Player().TryClaimDailyMissions();
    EXPECT_EQ(Player().GetSlotChestType(0), GlobalType::None);
    collect(DailyMissionKind::Punch_LaneObject, 5);
    EXPECT_FALSE(Player().NeedToTrackDailyMissions());
    // Claimed three times, but given once: the chest is in the slot and none is in store.
    for (int i = 0; i < 3; i++) Player().TryClaimDailyMissions();
    EXPECT_EQ(Player().GetSlotChestType(0), GlobalType::Chest_Best);
    EXPECT_EQ(Player().GetChestCount(GlobalType::Chest_Best), 0);

    GoTo(2, 0, 5);
    PlayAgain();
    for (int slot = 0; slot < 3; slot++) EXPECT_EQ(Player().GetCurrentDailyMissionProgress(slot), 0);
    EXPECT_EQ(Player().GetInt(IntValueKey::DailyMissionsClaimed), 0);
    EXPECT_EQ(Player().GetChestCount(GlobalType::Chest_Best), 0);

    // He does them all, and goes to bed without a look at his chest.
    StartRun(-1);
    for (DailyMissionKind kind :
         {DailyMissionKind::Collect_Collectable, DailyMissionKind::Collect_PowerUp, DailyMissionKind::Punch_LaneObject})
        collect(kind, 9);
    // The unclaimed chest is handed over when the next day begins. It goes into the store, since
    // the one from the first day still fills the slot, so the count is 1.
    GoTo(3, 0, 5);
    PlayAgain();
    EXPECT_EQ(Player().GetChestCount(GlobalType::Chest_Best), 1);
}

TEST_F(Stories, AChallengeOfADay) {
    Play();
    // An empty list means that no challenge has ended. The call is still needed, because it sets
    // the first one going at noon.
    EXPECT_THAT(Player().LeaderboardStartUpCheck(), IsEmpty());
    EXPECT_EQ(Player().GetLeaderboardRank(), 1);
    GoTo(1, 18, 1);
    Player().Leaderboard_AddUserScore(100);
    EXPECT_EQ(Player().GetLeaderboardRank(), 4) << "he hasn't looked at the cup since";
    std::vector<int> scores;
    // The rivals gain points evenly over the day. After 6 of 24 hours they have a quarter of their
    // final 2400, 2640 and 2880: 600, 660 and 720. The extra minute may add a little, hence at
    // least.
    for (const LeaderboardEntry& rival : Player().ReturnInFinalScoreFormat(Player().opponents())) scores.push_back(rival.score);
    EXPECT_THAT(scores, ElementsAre(testing::Ge(600), testing::Ge(660), testing::Ge(720)));
    Player().Leaderboard_AddUserScore(600);
    // With 100 + 600 = 700 points he has passed 600 and 660, but not 720.
    EXPECT_EQ(Player().GetLeaderboardRank(), 2);
    PlayAgain();
    // This brings him to 100 + 600 + 1940 = 2640, exactly the final score of the second rival.
    Player().Leaderboard_AddUserScore(1940);
    EXPECT_THAT(Player().LeaderboardStartUpCheck(), IsEmpty());

    // At the end 2400, 2640 and 2880 points stand against his 2640: a tie is his.
    GoTo(3, 9);
    Player().Leaderboard_AddUserScore(10'000);  // too late
    EXPECT_TRUE(Player().Leaderboard_HaveChallengeEnded());
    std::vector<LeaderboardEntry> standings;
    // The check after the end pays the prize and begins the next challenge with 0 points. It must
    // not pay again, so the standings have to be kept from this one call.
    EXPECT_EQ(Gain([&] { standings = Player().LeaderboardStartUpCheck(); }), 300);
    EXPECT_EQ(standings.size(), 3u);
    EXPECT_EQ(standings[1].score, 2640);
    EXPECT_EQ(Gain([&] { EXPECT_THAT(Player().LeaderboardStartUpCheck(), IsEmpty()); }), 0);
    EXPECT_EQ(Player().Leaderboard_UserScore(), 0);
}

TEST_F(Stories, TheWheelAndTheFreeItemOfTheShop) {
    Play();
    Player().CheckForExtraFreeSpin();
    EXPECT_EQ(Player().GetWheelOfFortuneSpinsLeft(), 1) << "nobody waits for his first turn";
    GoTo(1, 15, 1);
    PlayAgain();
    Player().CheckForExtraFreeSpin();
    EXPECT_EQ(Player().GetWheelOfFortuneSpinsLeft(), 3);
    EXPECT_EQ(Player().CheckFreeSpinTimer(), 0);
    Player().AddSpins(-1, false);
    EXPECT_EQ(Player().CheckFreeSpinTimer(), 0);
    GoTo(1, 16, 1);
    Player().AddSpins(3, true);
    Player().AddSpins(-4, false);
    // Only one spin is left by now, and the wait for the next starts from this moment with a full
    // hour. With two left the timer had still been at 0.
    EXPECT_NEAR(Player().CheckFreeSpinTimer(), 3600, 5);

    EXPECT_NEAR(Player().GetInt(IntValueKey::Shop_FreeItemTimer), Main::SecondsSinceEpochNow(), 100);  // four hours from noon
    EXPECT_EQ(Gain([] { Player().HandlePurchase(0, true, false, CurrencyGainReason::shop_free, false); }), 70);
    EXPECT_EQ(screens.Take(), "bought Currency_Coins ");
    // Neither the same item without the first flag nor the number 5 may bring any coins.
    EXPECT_EQ(Gain([] {
                  Player().HandlePurchase(0, false, false, CurrencyGainReason::shop_free, false);
                  Player().HandlePurchase(5, true, false, CurrencyGainReason::shop_free, false);
              }),
              0);
    Player().SetInt(IntValueKey::Shop_FreeItemIndex, -1);
    // A saved number that fits no item is put right by the check itself. The first call says no
    // and repairs it, the second finds an item, and the next wait of four hours has begun.
    EXPECT_FALSE(Player().checkFreeItemAvailability());
    EXPECT_TRUE(Player().checkFreeItemAvailability());
    EXPECT_NEAR(Player().GetInt(IntValueKey::Shop_FreeItemTimer), Main::SecondsSinceEpochNow() + 4 * 3600, 5);

    EXPECT_TRUE(Player().AreOffersStillForced());
    // He has to come back on each of these days. The offers stop being forced on the third day of
    // play.
    for (int day : {2, 3}) {
        GoTo(day, 12);
        PlayAgain();
    }
    EXPECT_FALSE(Player().AreOffersStillForced());
}

TEST_F(Stories, WhatCoinsAndPatienceBuy) {
    PlayWithoutCoins();
    Player().GiveCurrency(GlobalType::Currency_Coins, 600, CurrencyGainReason::none, true);
    // Each of the three refusals leaves one word: coins for the run, video for the first stunt and
    // coins for the second. The video is offered only once.
    EXPECT_FALSE(Player().TrySpendCoins(601, CurrencyUseReason::continue_run));
    screens.stuntUp = true;
    EXPECT_FALSE(Player().TrySpendCoins(601, CurrencyUseReason::upgrade_stunt));
    EXPECT_FALSE(Player().TrySpendCoins(601, CurrencyUseReason::upgrade_stunt));
    EXPECT_EQ(screens.Take(), "coins video coins ");
    // The purchase goes through, but a negative price counts as nothing. Otherwise paying -50
    // would make him richer.
    EXPECT_TRUE(Player().TrySpendCoins(-50, CurrencyUseReason::continue_run));  // a price that the server got wrong
    EXPECT_EQ(Coins(), 600);

    // Brova costs 400 of the 600 coins. The second attempt fails because he is already there, and
    // like the other refusals it costs nothing.
    EXPECT_TRUE(Player().TryToUnlockCharacter(CharacterType::Brova, CharacterUnlockReason::coins));
    EXPECT_FALSE(Player().TryToUnlockCharacter(CharacterType::Brova, CharacterUnlockReason::coins));
    EXPECT_FALSE(Player().TryToUnlockCharacter(CharacterType::Tamsk, CharacterUnlockReason::timer));
    EXPECT_FALSE(Player().TryToUnlockCharacter(CharacterType::Wumbel, CharacterUnlockReason::coins));
    EXPECT_EQ(Coins(), 200);
    EXPECT_EQ(configs->characterUnlocks.unlockValues[1].UnlockPriceRuntime, 2);
    EXPECT_FALSE(Player().TryToUnlockCharacter(CharacterType::Kelpa, CharacterUnlockReason::coins));

    EXPECT_TRUE(Player().TryUpgradeStunt(CharacterType::Brova, StuntType::Zuzzle_1));
    EXPECT_FALSE(Player().TryUpgradeStunt(CharacterType::Brova, StuntType::Zuzzle_1));  // as good as it gets
    EXPECT_FALSE(Player().TryUpgradeStunt(CharacterType::Brova, StuntType::Zuzzle_2));
    EXPECT_EQ(Player().GetCharacterStuntLevel(CharacterType::Brova, StuntType::Zuzzle_1), 2);
    EXPECT_EQ(Coins(), 100);

    EXPECT_FALSE(Player().TrySetCharacterEquippedAccessory(CharacterType::Brova, AccessoryType::Crown));
    // For rewards of this kind the number isn't an amount but says which accessory it is.
    Player().GiveCurrency(GlobalType::Reward_UnlockAccessory, static_cast<int>(AccessoryType::Crown), CurrencyGainReason::chest,
                          false);
    EXPECT_TRUE(Player().TrySetCharacterEquippedAccessory(CharacterType::Brova, AccessoryType::Crown));
    EXPECT_EQ(Player().GetCharactersEquippedAccessory(CharacterType::Brova), AccessoryType::Crown);
    EXPECT_EQ(Player().GetCharactersEquippedAccessory(CharacterType::Dovrin), AccessoryType::None);

    // Rewards and saved values that no configuration of today knows.
    for (GlobalType type : {GlobalType::Reward_UnlockAccessory, GlobalType::Reward_UnlockCharacter, GlobalType::Reward_UnlockSite,
                            GlobalType::Reward_UnlockPowerUp, GlobalType::Hole})
        for (int number : {-7, 0, 99, 1 << 30}) Player().GiveCurrency(type, number, CurrencyGainReason::chest, false);
    Player().SetInt(IntValueKey::CurrentCharacter, 77);
    EXPECT_EQ(Player().GetSelectedCharacter(), CharacterType::Dovrin);

    // Two days and a minute after the start the timer lets him have Tamsk, who was refused on the
    // first day.
    GoTo(3, 12, 1);
    EXPECT_TRUE(Player().TryToUnlockCharacter(CharacterType::Tamsk, CharacterUnlockReason::timer));
    PlayAgain();
    EXPECT_TRUE(Player().IsCharacterUnlocked(CharacterType::Tamsk));
    EXPECT_TRUE(Player().IsCharacterUnlocked(CharacterType::Brova));
    EXPECT_FALSE(Player().IsCharacterUnlocked(CharacterType::Wumbel));
}

TEST_F(Stories, WhatTheShopSells) {
    PlayWithoutCoins();
    // One below the limit, so there is room for exactly one unit. The second purchase is refused
    // before anything is paid, and 100 - 40 = 60 coins remain.
    Values().SetInt(IntValueKey::Mission_Energy, Player().MaxEnergy() - 1);
    Player().GiveCurrency(GlobalType::Currency_Coins, 100, CurrencyGainReason::none, true);
    const ShopItem energy{.itemValues = {{GlobalType::Currency_Energy, 1}}, .priceInCoins = 40};
    EXPECT_TRUE(Player().BuyForCoins(energy));
    EXPECT_FALSE(Player().BuyForCoins(energy));  // there is no room for more
    EXPECT_EQ(Coins(), 60);
    EXPECT_EQ(screens.Take(), "bought Currency_Energy ");
    EXPECT_FALSE(Player().BuyForCoins({.itemValues = {{GlobalType::Chest_Good, 1}}, .priceInCoins = 61}));
    EXPECT_EQ(screens.Take(), "coins ");
    // An item without a price in coins isn't free: it can't be had this way at all.
    EXPECT_FALSE(Player().BuyForCoins({.itemValues = {{GlobalType::Chest_Good, 1}}}));  // real money
    EXPECT_FALSE(Player().BuyForCoins({.itemValues = {{GlobalType::Reward_UnlockCharacter, 1}}, .priceInCoins = 1}));  // Dovrin
    EXPECT_EQ(Coins(), 60);

    // What can be had once is given once, and on a new device without the coins that were in it.
    const ShopItem bundle{.nonConsumableSaveValue = FlagValueKey::Offer_RizoZazBundle_Bought,
                          .itemValues = {{GlobalType::Reward_UnlockCharacter, static_cast<int>(CharacterType::Brova)},
                                         {GlobalType::Currency_Coins, 500}}};
    EXPECT_EQ(Gain([&] { Player().GivePurchase(bundle); }), 500);
    EXPECT_EQ(Gain([&] { Player().GivePurchase(bundle); }), 0);
    EXPECT_TRUE(Player().IsCharacterUnlocked(CharacterType::Brova));
    // Empties the saved values as on a new device, the flag of the bundle among them. Restoring
    // then brings back the character, but not the 500 coins.
    Values().Clear();
    EXPECT_FALSE(Player().IsCharacterUnlocked(CharacterType::Brova));
    EXPECT_EQ(Gain([&] { Player().RestorePurchase(bundle); }), 0);
    EXPECT_TRUE(Player().IsCharacterUnlocked(CharacterType::Brova));
}

TEST_F(Stories, GiftsAreReportedWithTheirReason) {
    struct Reports final : AnalyticsService {
        // Reports puts itself in place as the service when it is made, so it has to be made before
        // the gifts are given.
        Reports() { Use(this); }
        std::string reasons;
        void CharacterUnlocked(CharacterType, CharacterUnlockReason reason) override { reasons += NameOf(reason) + " "; }
        void ChestGained(GlobalType, ChestGainReason reason) override { reasons += NameOf(reason) + " "; }
    } reports;
    Play();
    // Drops what the start of the game may have reported, so only the three gifts below are left.
    reports.reasons.clear();
    const Value friendForFree{GlobalType::Reward_UnlockCharacter, static_cast<int>(CharacterType::Wumbel)};
    configs->shop.PossibleFreeItems = {{.itemValues = {friendForFree}}};
    Player().HandlePurchase(0, true, false, CurrencyGainReason::shop_free, false);
    // The reason for coins is turned into one for chests. The login calendar keeps its name, while
    // the wheel is reported as mission_reward.
    for (auto reason : {CurrencyGainReason::login_calendar, CurrencyGainReason::wheel_of_fortune})
        Player().GiveCurrency(GlobalType::Chest_Good, 1, reason, false);
    EXPECT_EQ(reports.reasons, "shop_free login_calendar mission_reward ");
}

TEST_F(Stories, EnergyRunsOut) {
    Play();
    for (int i = 0; i < 3; i++) EXPECT_TRUE(Player().TryUseEvergy());
    EXPECT_FALSE(Player().TryUseEvergy());
    configs->BooleanFlags = GeneralFlag::TightEnergy;
    EXPECT_FALSE(Player().TryUseEvergy());
    EXPECT_EQ(screens.Take(), "energy energy! ");
    configs->BooleanFlags = GeneralFlag::MissionEnergyDisabled;
    // He has no energy left, but with this flag none is asked for.
    EXPECT_TRUE(Player().TryUseEvergy());

    configs->BooleanFlags = GeneralFlag::MissionEnergyDecreaseOnLossOnly;
    Player().GiveCurrency(GlobalType::Reward_IncreaseMaxEnergy, 2, CurrencyGainReason::shop_free, false);
    // The limit is now 5 + 2 = 7. Of the 100 only what fits is taken, since the last argument
    // keeps to the limit.
    Player().EnergyGiven(100, EnergyRestoreReason::ad_watched, true);
    EXPECT_EQ(Player().CheckMissionTimer(), 0);
    EXPECT_EQ(Player().GetEnergyAmount(), 7);
    // Under this flag setting out costs nothing yet. The unit is taken by UseOneEnergy when the
    // run is lost.
    EXPECT_TRUE(Player().TryUseEvergy());
    EXPECT_EQ(Player().GetEnergyAmount(), 7);
    Main::instance->SetGameState(GameState::Game);
    GoTo(1, 12, 9);
    EXPECT_EQ(Player().CheckMissionTimer(), 0);  // he still has it all
    Player().UseOneEnergy();
    Main::instance->SetGameState(GameState::MainMenu);
    EXPECT_EQ(Player().GetEnergyAmount(), 6);
    // The unit was lost at 12:09, but the ten minutes count from when he set out at 12:00. Counted
    // from the loss, it would not be back before 12:19.
    GoTo(1, 12, 11);  // ten minutes after he set out
    Player().CheckMissionTimer();
    EXPECT_EQ(Player().GetEnergyAmount(), 7);

    // A prize comes on top, and stays.
    Player().GiveCurrency(GlobalType::Currency_Energy, 2, CurrencyGainReason::wheel_of_fortune, false);
    GoTo(1, 14);
    EXPECT_EQ(Player().CheckMissionTimer(), 0);
    EXPECT_EQ(Player().GetEnergyAmount(), 9);
}

TEST_F(Stories, AHouseIsRepaired) {
    PlayWithoutCoins();
    auto* house = Node::Make("house")->Add<MissionFixes>();
    Player().CoinsGiven(150, CurrencyGainReason::none, false);
    Player().TryCompleteMission(0);
    // He has 150 + 10 = 160 coins but no planks, and the repair needs both. The refusal takes
    // nothing from him.
    EXPECT_FALSE(house->TryToDoRepairs());
    Player().PurchaseCurrency({GlobalType::Currency_Coins, 60}, {GlobalType::Resource_Planks, 5});
    EXPECT_EQ(Player().GetResourceAmount(GlobalType::Resource_Planks), 5);
    EXPECT_TRUE(Player().CanAffordNextRepairable());
    // After the planks 160 - 60 = 100 coins are left. The repair uses up these and the five
    // planks, so another one can't be paid.
    EXPECT_TRUE(house->TryToDoRepairs());
    EXPECT_EQ(Player().GetMissionFixedDoneCount(), 1);
    EXPECT_EQ(Coins(), 0);
    EXPECT_EQ(Player().GetResourceAmount(GlobalType::Resource_Planks), 0);
    EXPECT_FALSE(house->TryToDoRepairs());
}

}  // namespace
}  // namespace game
