/*
 * Fills the configuration objects that PlayerTest holds with a few small, round values, so that a
 * test can work out amounts by hand. The fixture's constructor runs MakeConfiguration before the
 * test body, and Launch passes the same objects on to the game, so a test may still alter them in
 * between. Save keys are made by counting up from the first key of a group, and characters are
 * looked up by position, so the order of the entries matters.
 */
#include "tests/game/data/PlayerTest.h"

namespace game {

// The outer list has one entry per star, the inner one what that star brings. An empty inner list
// still takes its place, so later stars do not move up.
static std::vector<MissionReward> Rewards(std::vector<std::vector<TargetReward>> byStar) {
    std::vector<MissionReward> rewards;
    for (std::vector<TargetReward>& star : byStar) rewards.push_back({std::move(star)});
    return rewards;
}

// Ten missions to run 100, 200 and 300 metres, one chest of each kind, one daily mission of each kind, three sites.
void PlayerTest::MakeConfiguration() {
    features->showTutorial = true;
    // A new player begins with this much energy; the test that cleans the database expects the 3
    // again.
    configs->MissionEnergyStartValue = 3;
    configs->LoginRewards = {{GlobalType::Currency_Coins, 50},
                             {GlobalType::Currency_Coins, 100},
                             {GlobalType::Currency_Coins, 150},
                             {GlobalType::Currency_Coins, 200},
                             {GlobalType::Chest_Best, 1}};
    configs->leaderboardSettings = {
        .base24HScore = 2400, .varMin = 1, .varMax = 1, .rewards = {500, 300, 100, 0}, .character24hBaseValues = {0, 240, 480}};
    configs->shop.PossibleFreeItems = {{.itemValues = {{GlobalType::Currency_Coins, 70}}, .availabilityInHours = 4}};
    configs->shop.daysOffersAreForced = 2;

    missionsInfo->infos.resize(2);
    missionsInfo->infos[1].MissionType = MissionType::Run;
    for (int i = 0; i < 10; i++) {
        Mission& mission = missions->Missions.emplace_back();
        // Mission i counts in the key i places after Mission_01, which needs ten keys with
        // successive numbers.
        mission.SaveValueInt = static_cast<IntValueKey>(static_cast<int>(IntValueKey::Mission_01) + i);
        mission.MissionGoal = MissionGoal::Run_Distance;
        mission.TargetString1 = "100", mission.TargetString2 = "200", mission.TargetString3 = "300";
        mission.MissionRewards = Rewards({{{GlobalType::Currency_Coins, 10}},
                                          {{GlobalType::Currency_Coins, 20}},
                                          {{GlobalType::Chest_Good, 1}, {GlobalType::Currency_Coins, 30}}});
        // The second star has nothing to claim, but its empty list keeps the 3 coins at the third.
        mission.MissionClaimRewards = Rewards({{{GlobalType::Currency_Coins, 1}}, {}, {{GlobalType::Currency_Coins, 3}}});
    }
    // Each call appends a further reward entry, so mission 0 ends up with two. The generic
    // parameter takes different enums as well as a plain count.
    auto reach = [&](int mission, GlobalType type, auto what) {
        missions->Missions[mission].MissionReachedRewards.push_back({{{type, static_cast<int>(what)}}});
    };
    reach(0, GlobalType::Reward_UnlockSite, SiteId::MiniScene_MiniTown);
    reach(0, GlobalType::Reward_UnlockPowerUp, GlobalType::Skill_Magnet);
    reach(1, GlobalType::Chest_Better, 1);
    reach(1, GlobalType::Reward_UnlockSite, SiteId::MiniScene_SweetTown);
    reach(2, GlobalType::Reward_UnlockCharacter, CharacterType::Kelpa);
    reach(2, GlobalType::Reward_UnlockAccessory, AccessoryType::Cape);

    auto chest = [&](GlobalType type, int coins) {
        currencies->Chests.push_back({.ChestType = type, .ChestPredefinedRewards = {{GlobalType::Currency_Coins, coins}}});
    };
    chest(GlobalType::Chest_Good, 1000);
    chest(GlobalType::Chest_Better, 2000);
    chest(GlobalType::Chest_Best, 3000);

    // Steps from one enum value to a later one, and holds only where the numbers have no gap:
    // key(IntValueKey::DailyMission_01, 8) is the ninth key.
    auto key = [](auto first, int number) { return static_cast<decltype(first)>(static_cast<int>(first) + number); };
    for (int i = 0; i < 3; i++)
        daily->CurrentDailyMissions.push_back({key(IntValueKey::DailyMission_Easy, i),
                                               key(FlagValueKey::DailyMission_Easy_Active, i),
                                               key(IntValueKey::DailyMission_Easy_SkipTime, i)});
    daily->SkipCooldownInMinutes = 30;
    // i / 3 runs 0, 0, 0, 1, 1, 1, 2, 2, 2, so three missions share a kind and a difficulty:
    // mission 4 is one step past the first kind and has difficulty 1. The save key goes by i and
    // stays distinct.
    for (int i = 0; i < 9; i++)
        daily->Missions.push_back({.Kind = key(DailyMissionKind::Collect_Collectable, i / 3),
                                   .Target = 5,
                                   .Difficulty = static_cast<DailyMissionDifficulty>(i / 3),
                                   .SaveValueInt = key(IntValueKey::DailyMission_01, i),
                                   .MissionRewards = Rewards({{{GlobalType::Currency_Coins, 5}}})});

    // The five characters share these two level tables; a test that changes one changes it for
    // them all.
    auto flip = std::make_shared<CharacterStuntLevel>();
    flip->StuntType = StuntType::Zuzzle_1;
    flip->stuntLevels = {{0, 0}, {100, 10}, {0, 20}};
    auto spin = std::make_shared<CharacterStuntLevel>();
    spin->StuntType = StuntType::Zuzzle_2;
    spin->stuntLevels = {{150, 0}, {0, 30}};
    // Flags are one apart, the integer keys ten apart, since a character has several integers: the
    // third character's magnet is at Dovrin_Magnet + 20.
    for (int i = 0; i < 5; i++) {
        characters->Characters.push_back(
            {.Character = key(CharacterType::Dovrin, i),
             .UnlockSaveValue = key(FlagValueKey::Dovrin_Unlocked, i),
             .AccessoryEquippedSaveValue = key(IntValueKey::Dovrin_Accessory, 10 * i),
             .PowerUps = {{.PowerUp = GlobalType::Skill_Magnet,
                           .CollectableType = LaneObjectType::Collectable_Magnet,
                           .PowerUpSaveValue = key(IntValueKey::Dovrin_Magnet, 10 * i)}},
             .Stunts = {
                 {.StuntType = flip->StuntType, .StuntSaveValue = key(IntValueKey::Dovrin_Stunt_1, 10 * i), .StuntLevels = flip},
                 {.StuntType = spin->StuntType,
                  .StuntSaveValue = key(IntValueKey::Dovrin_Stunt_2, 10 * i),
                  .StuntLevels = spin}}});
        configs->characterUnlocks.unlockValues.push_back({.characterType = key(CharacterType::Dovrin, i)});
    }
    auto unlock = [&](CharacterType character, UnlockType type, int price) {
        // The list was filled in the order of the enum, so subtracting 1 finds the entry as long
        // as Dovrin is number 1.
        CharacterUnlockValues& values = configs->characterUnlocks.unlockValues[static_cast<int>(character) - 1];
        values.UnlockType = type, values.UnlockPrice = price;
    };
    unlock(CharacterType::Kelpa, UnlockType::CompleteMissions, 0);
    unlock(CharacterType::Brova, UnlockType::Coins, 400);
    unlock(CharacterType::Tamsk, UnlockType::TimeInSeconds, 2 * 86400);
    unlock(CharacterType::Wumbel, UnlockType::Only_IAP, 0);

    for (int i = 0; i < 11; i++)
        accessories->Accessories.push_back(
            {.AccessoryType = key(AccessoryType::Cape, i), .UnlockSaveValue = key(FlagValueKey::Cape_Unlocked, i)});
    // Entry 0 is SiteId::None and has no flag, so the flags lag by one: site 1 takes the first
    // flag, site 13 the thirteenth.
    for (int i = 0; i < 14; i++)
        sites->SiteInfos.push_back(
            {.Site = key(SiteId::None, i),
             .UnlockValue = i == 0 ? FlagValueKey::None : key(FlagValueKey::MiniScene_MiniTown_Unlocked, i - 1)});

    fixes->RepairableLevels = {{.missionsRequired = 1,
                                .Costs = {{GlobalType::Resource_Planks, 5}, {GlobalType::Currency_Coins, 100}},
                                .LevelActions = {{RepairableType::Stage_1_House_Clean_Up, RepairAction::AnimateAppear}}}};
}

}  // namespace game
