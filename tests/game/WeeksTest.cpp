/*
 * Moves the clock to chosen days and hours and plays there as a player would: PlaySession takes
 * the gifts, opens a chest, plays missions and spends the coins. PlayFirstDay begins the save, and
 * each later process goes on with it, so their order matters. Most steps start at home and end in
 * GoHome, which also waits until the bar shows the coins and energy of the save. Without DAYS two
 * visits stand for the weeks; with it the days are played two by two, and each session prints a
 * line.
 */
#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/core/Time.h"
#include "engine/platform/Application.h"
#include "engine/ui/EventSystem.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/app/services/InputService.h"
#include "game/app/services/MenuService.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/MissionsAsset.h"
#include "game/data/DataHandler.h"
#include "game/foundation/tools/TimeTools.h"
#include "game/resources/ResLoad.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/energy/EnergyController.h"
#include "game/track/LevelController.h"
#include "game/ui/UIController.h"
#include "game/ui/events/EventHandler.h"
#include "game/ui/menu/StuntProgress.h"
#include "game/ui/menu/characters/StuntTemplate.h"
#include "game/ui/menu/missions/MissionElementTemplate.h"
#include "game/ui/menu/missions/UiCanvas_MissionArea.h"
#include "game/ui/panels/GUIPanels.h"
#include "tests/engine/platform/DataFolder.h"
#include "tests/game/Player.h"

// What a player finds when he comes back, for three weeks: each gift is worth what its screen says, there is something to win and
// to save for, and he always gets home again. Each start is a process of its own; on some nights the game is left open.
//
//     DAYS=21 build/play/test-game --gtest_filter=Weeks*        so many whole days, and what they have brought
namespace game {
namespace {

using enum PanelId;
using Vantor::Input::ID;

DataHandler& Data() {
    return *DataHandler::instance;
}
int Coins() {
    return Data().CurrentCoinAmount();
}

// Day 0 of this test. GoTo adds it, and the printed line in PlaySession takes it off again.
constexpr int FirstDay = 20'600;  // since 1970

// The old offset is cleared first, since the new one is measured from the unshifted clock;
// otherwise a second call would count the first one in. GoTo(1, 8) aims at 20,601 * 24 + 8 =
// 494,432 hours after the epoch. The clock runs on from there. The day is widened to 64 bits
// before it is multiplied, as ticks don't fit into an int.
void GoTo(int day, int hour) {
    constexpr int64_t Hour = 3600 * Clock::TicksPerSecond;
    Clock::SetOffset(0);
    Clock::SetOffset(TimeTools::TicksEpoch + ((int64_t{FirstDay} + day) * 24 + hour) * Hour - Clock::LocalTicks());
}

// On the topmost panel, if there is such a button.
bool Touch(ID event) {
    // Makes one try and doesn't wait: false if no panel is open, if the press delay still runs, if
    // an input was already used or if no such button takes the click. Callers repeat it where they
    // need it.
    const GUIPanelBase* top = GUIPanels::instance->GetLatestPanel();
    return top && EventHandler::instance->inputPressDelay <= 0 && !InputService::Get().WasInputUsed() &&
           std::ranges::any_of(top->node->GetAllBelow<InputListener>(), [event](const InputListener* button) {
               // The event is in arg2; arg1 holds the argument, which PlayOldMission and Dress go
               // by.
               return button->arg2 == event && EventSystem::Click(button->node);
           });
}

// The numbers in the bar may come later than those in the save. With 150 coins and 3 of 5 energy
// it waits for "150" and "3/5", so the next step starts from a settled screen.
void GoHome(const std::string& from) {
    Player::GoHome();
    Player::Until("the true numbers after " + from, [] {
        const UIController& bar = *UIController::instance;
        return bar.CoinCountText->text == std::to_string(Coins()) &&
               bar.EnergyCountText->text == fmt::format("{}/{}", Data().GetEnergyAmount(), Data().MaxEnergy());
    });
}

// Since he had so many coins, one gift has come. It is shown until he touches it.
void TakeGift(const std::string& from, int coinsBefore) {
    // The coins have to be read before whatever brings the gift, as the difference is taken for
    // its worth.
    Player::Until("a gift from " + from,
                  [] { return Player::IsOpen(UiCanvas_Popup) || Player::IsOpen(UiCanvas_MissionRewards); });
    Player::Wait(1);
    // Only coins shown in a popup are compared. Another gift leaves the difference at zero, and
    // the screen of rewards is merely closed.
    if (const int won = Coins() - coinsBefore; won > 0 && Player::IsOpen(UiCanvas_Popup)) {
        const auto labels = GUIPanels::instance->GetInstance(UiCanvas_Popup)->node->GetAllBelow<Label>();
        // From 100 to 250 coins, exactly one label must say "x150"; none is as wrong as two.
        Player::Check(std::ranges::count(labels, fmt::format("x{}", won), &Label::text) == 1,
                      fmt::format("{} coins from {}, and another number is shown", won, from));
    }
    // Tries the button of the popup first and the other one only if that wasn't taken, until
    // neither screen is left, so several in a row are worked through.
    Player::Until("the end of the gift from " + from, [] {
        if (!Touch(ID::Button_Popup_OK)) Touch(ID::Button_Chests);
        return !Player::IsOpen(UiCanvas_Popup) && !Player::IsOpen(UiCanvas_MissionRewards);
    });
}

// ---- what waits for him
void TakeGifts() {
    // The calendar comes up by itself after a start. When the game was left open for a night it
    // doesn't have to, and the flag tells that the day's gift is still due.
    if (Player::IsOpen(UiCanvas_LoginCalendar) || !Data().GetFlag(FlagValueKey::LoginRewardCollected)) {
        const int coins = Coins();
        if (!Player::IsOpen(UiCanvas_LoginCalendar)) Player::Open(UiCanvas_LoginCalendar);
        TakeGift("the calendar", coins);
        GoHome("the calendar");
    }
    // Comes before the count, so that a free turn that is due is among them.
    Data().CheckFreeSpinTimer();
    if (Data().GetWheelOfFortuneSpinsLeft() > 0) {
        Player::Open(UiCanvas_WheelOfFortune);
        // Counted anew after each turn, so turns that are added meanwhile are played as well. Each
        // has its own sum of coins to compare with.
        while (Data().GetWheelOfFortuneSpinsLeft() > 0) {
            const int coins = Coins();
            Player::Click(ID::Button_SpinWheelOfFortune);
            TakeGift("the wheel", coins);
        }
        GoHome("the wheel");
    }
    // The timer holds the second from which the gift is free, so one that is equal to now is
    // already due.
    if (Data().GetInt(IntValueKey::Shop_FreeItemTimer) <= Main::SecondsSinceEpochNow()) {
        const int coins = Coins();
        Player::Open(UiCanvas_Shop);
        Player::Click(ID::Button_Shop_FreeItemClicked);
        TakeGift("the shop", coins);
        GoHome("the shop");
    }
    if (Data().Leaderboard_HaveChallengeEnded()) {
        // Read before the panel opens, as opening it is all that it takes to get the prize.
        const int coins = Coins();
        Player::Open(UiCanvas_Leaderboards);
        TakeGift("the cup", coins);
        GoHome("the cup");
    }
}

// The day's tasks bring one, and so does luck. Each takes its time.
void OpenChest() {
    Player::Open(UiCanvas_DailyMissions);
    Player::Wait(1);
    const GlobalType chest = Data().GetSlotChestType(0);
    if (chest != GlobalType::None) {
        // Ready from the very second in which the timer ends. The panel is opened either way, but
        // a chest that isn't ready stays for a later session.
        const bool isReady = Data().ChestTimerOpeningSeconds() <= TimeTools::getSecondsSinceEpoch();
        Player::Open(UiCanvas_AvailableChests);
        if (isReady) {
            const int coins = Coins();
            Player::Click(ID::Button_OpenNowChest);
            TakeGift("the chest", coins);
            Player::Check(Coins() > coins, "no coins in a chest");
        }
    }
    GoHome("the chests");
}

// ---- a run, whose counters are set: he neither steers nor collects
void PlayRun(int stars) {
    Player::Until("he runs", Player::IsRunning);
    // As far as one comes who has played for some days.
    constexpr int Found = 150, Points = 1500;
    // Nothing was picked up on the track, so the statistics of the run, the score of the cup and
    // the purse are each told on their own.
    Main::instance->RuntimeStatisticsValues->AddStat(StatValueKey::CoinsCollected, Found);
    Data().Leaderboard_AddUserScore(Points);
    Data().CoinsGiven(Found, CurrencyGainReason::none, false);
    // The tasks of the day are told too: 150 coins, 4 magnets and 3 punches, whichever of them are
    // asked for.
    Data().TryAddDailyMissionProgress(DailyMissionKind::Collect_Collectable, LaneObjectType::Collectable_Coin, Found);
    Data().TryAddDailyMissionProgress(DailyMissionKind::Collect_PowerUp, LaneObjectType::Collectable_Magnet, 4);
    Data().TryAddDailyMissionProgress(DailyMissionKind::Punch_LaneObject, LaneObjectType::Obstacle_H1, 3);
    // Each call reports the target once more, for one star each. The run may end in between, so it
    // is asked about before every call.
    for (int i = 0; i < stars && Player::IsRunning(); i++)
        LevelController::instance->MainCharacterController->IsWinConditionReached(RunEndCause::MissionTargetReached);
    Player::Until("the end of the run", [&] {
        if (Player::IsRunning()) LevelController::instance->energyController->SetPower(0);
        // He turns down the offer to go on. If a popup lies over it, that has to be closed first;
        // each look makes one try.
        if (Player::IsOpen(UiCanvas_ContinueRun))
            Touch(Player::IsOpen(UiCanvas_Popup) ? ID::Button_ClosePopupClicked : ID::Button_ContinueRun_Close);
        return Player::IsOpen(UiCanvas_GameOver);
    });
}

void PlayMission(int stars) {
    // Both are taken before the click, as the checks below compare with them.
    const int energy = Data().GetEnergyAmount(), next = Data().GetClaimedMissionsCount();
    Player::Click(ID::Button_Menu_Mission);
    PlayRun(stars);
    const bool isWon = Main::instance->RuntimeStatisticsValues->StarsGained;  // also while he learns a stunt
    // Only a lost run costs energy: from 5 it stays 5 after a win and goes to 4 after a defeat.
    Player::Check(Data().GetEnergyAmount() == energy - !isWon, fmt::format("{} stars cost the wrong energy", stars));
    if (isWon) {
        Player::Click(ID::Button_RunClicked);
        Player::Until("the journal", [] { return Player::IsOpen(UiCanvas_MissionJournal); });
        const int last = static_cast<int>(ResLoad::instance->missionsAsset->Missions.size());
        // The count can't pass the number of missions: of 100, 42 must become 43, while 100 stays
        // 100.
        Player::Until("the next mission", [&] { return Data().GetClaimedMissionsCount() == std::min(next + 1, last); });
    }
    GoHome("a run");
}

// Whoever has won all missions goes for the stars that are left.
void PlayOldMission() {
    const std::vector<Mission>& missions = ResLoad::instance->missionsAsset->Missions;
    // Searches from the back, so it finds the latest mission that lacks a star. If none does,
    // there is nothing to play.
    const auto old = std::ranges::find_if(missions.rbegin(), missions.rend(),
                                          [](const Mission& mission) { return mission.completion < Mission::Stars; });
    if (old == missions.rend()) return;
    const int coins = Coins();
    Player::Open(UiCanvas_MissionJournal);
    // Turns the reverse iterator into an index from the front: for the last of 100 missions, 100 -
    // 0 - 1 = 99.
    const std::string number = std::to_string(missions.rend() - old - 1);
    Player::Until("a station of the journal", [&] {
        const auto cells = GUIPanels::instance->GetInstance(UiCanvas_MissionJournal)->node->GetAllBelow<MissionElementTemplate>();
        return std::ranges::any_of(cells, [&](const MissionElementTemplate* cell) {
            return cell->MissionButton->arg1 == number && EventSystem::Click(cell->Station->node);
        });
    });
    PlayRun(Mission::Stars);
    // The iterator still points into the asset, so it shows what the run has added to the mission.
    Player::Check(old->completion == Mission::Stars && Coins() > coins, "nothing for the stars of an old mission");
    GoHome("an old mission");
}

// ---- what coins are for
constexpr CharacterType FriendsForCoins[] = {CharacterType::Brova, CharacterType::Wumbel};

// Goes by the order of the list, so Wumbel is only next once Brova is there, and null means that
// both are. The pointer leads into the constant list and stays valid after the purchase.
const CharacterType* NextFriend() {
    const auto* next =
        std::ranges::find_if_not(FriendsForCoins, [](auto character) { return Data().IsCharacterUnlocked(character); });
    return next == std::end(FriendsForCoins) ? nullptr : next;
}

// The button of a character that he owns leads to the stunts; that of a locked one leads to the
// offer in BorrowFriend.
void OpenCharacter() {
    Player::Click(ID::Button_Character, std::to_string(static_cast<int>(Data().GetSelectedCharacter())));
    Player::Until("his stunts", [] { return Player::IsOpen(UiCanvas_CharacterUpgrade); });
}

void BuyFriend() {
    const CharacterType* next = NextFriend();
    if (!next || Coins() < ResLoad::instance->characterInfoAsset->GetUnlockPrice(*next)) return;
    OpenCharacter();
    // Follows the screen by one character for each click. The numbers go round from 1 to COUNT -
    // 1: with a COUNT of 5, 3 is followed by 4 and 4 by 1.
    for (int i = static_cast<int>(Data().GetSelectedCharacter()); i != static_cast<int>(*next);
         i = i % (static_cast<int>(CharacterType::COUNT) - 1) + 1)
        Player::Click(ID::Button_ChangeCharacter, "1");
    Player::Click(ID::Button_UnlockCharacter);
    Player::Until("a new friend", [next] { return Data().IsCharacterUnlocked(*next); });
    GoHome("a new friend");
}

// The cheapest one that he can have for so much.
void BuyStunt(int purse) {
    const int coins = Coins();
    OpenCharacter();
    const auto& characters = *ResLoad::instance->characterInfoAsset;
    const InputListener* button = nullptr;
    for (const auto* row : GUIPanels::instance->GetInstance(UiCanvas_CharacterUpgrade)->node->GetAllBelow<StuntTemplate>()) {
        const StuntProgress progress =
            StuntProgress::Of(row->StuntCharacter, characters.GetStunt(row->StuntCharacter, row->StuntType));
        // Each find lowers the limit to its own price, so the last one is the cheapest: with 500
        // to spend and prices of 400, 600 and 300, it ends at 300.
        if (progress.CanAfford() && progress.price <= purse) button = row->StuntBuyButton.Get(), purse = progress.price;
    }
    // A click alone isn't enough, the coins must have gone down too. Without a button he goes home
    // and has bought nothing.
    if (button) Player::Until("a better stunt", [&] { return EventSystem::Click(button->node) && Coins() < coins; });
    GoHome("the stunts");
}

void MendHouse() {
    const int repairs = Data().GetMissionFixedDoneCount();
    Player::Open(UiCanvas_MissionArea);
    // The full name means the class; the short one would be the PanelId, which "using enum" brings
    // into the inner namespace.
    const Node& card = *GUIPanels::instance->GetInstance<game::UiCanvas_MissionArea>()->StampCard->node;
    for (bool open : {true, false}) {
        Player::Click(ID::Event_ChangeStampCardVisibility, open ? "1" : "0");
        Player::Until("the card of stamps", [&] { return card.IsActive() == open; });
    }
    // Touch doesn't wait, so a second passes before each try in which the press delay can run out.
    // The loop ends below 600 coins or at the first refusal.
    Player::Wait(1);
    while (Coins() >= 600 && Touch(ID::Button_BuyResources)) Player::Wait(1);
    // At most one repair for each session, so the count must rise by exactly one.
    if (Data().CanAffordNextRepairable()) {
        Player::Click(ID::Button_TryToDoRepairs);
        Player::Until("a better house", [repairs] { return Data().GetMissionFixedDoneCount() == repairs + 1; });
    }
    GoHome("the house");
}

// The unlocked accessory with the highest number counts as the newest. The search stops at 0 if
// there is none, and nothing happens if he already wears what it finds.
void Dress() {
    const CharacterType character = Data().GetSelectedCharacter();
    const AccessoryType worn = Data().GetCharactersEquippedAccessory(character);
    int newest = static_cast<int>(AccessoryType::COUNT) - 1;
    while (newest > 0 && !Data().IsAccessoryUnlocked(static_cast<AccessoryType>(newest))) newest--;
    if (newest == static_cast<int>(worn)) return;
    OpenCharacter();
    const Node& screen = *GUIPanels::instance->GetInstance(UiCanvas_CharacterUpgrade)->node;
    // Buttons for accessories share one operation and differ in their argument, so both must fit.
    // It waits while another input is being used.
    const auto press = [&](const std::string& operation, const std::string& argument) {
        Player::Until(operation, [&] {
            if (InputService::Get().WasInputUsed()) return false;
            return std::ranges::any_of(screen.GetAllBelow<InputListener>(), [&](const InputListener* button) {
                return button->methodName == operation && button->arg1 == argument && EventSystem::Click(button->node);
            });
        });
    };
    press("WardrobeClicked", "");
    press("SelectAccessoryClicked", std::to_string(newest));
    // To select it is to wear it; there is no further click.
    Player::Until("new clothes", [&] { return static_cast<int>(Data().GetCharactersEquippedAccessory(character)) == newest; });
    GoHome("the wardrobe");
}

// A run with somebody who isn't his yet.
void BorrowFriend() {
    const std::vector<CharacterType> inMenu = MenuService::Get().GetCharacterTypes();
    // The first locked one in the order of the menu. If all are his, there is nobody to borrow.
    const auto locked = std::ranges::find_if_not(inMenu, [](auto character) { return Data().IsCharacterUnlocked(character); });
    if (locked == inMenu.end()) return;
    const CharacterType borrowed = *locked;
    Player::Click(ID::Button_Character, std::to_string(static_cast<int>(borrowed)));
    Player::Until("somebody for one run", [] { return Player::IsOpen(UiCanvas_SingleRunUnlock); });
    Player::Click(ID::Button_GetForOneRun);
    PlayRun(0);
    // Asked while the end of the run is still shown, since at home the selection must be one of
    // his own again.
    Player::Check(Data().GetSelectedCharacter() == borrowed, "somebody else has run");
    GoHome("a borrowed friend");
    Player::Check(Data().IsCharacterUnlocked(Data().GetSelectedCharacter()), "he has stayed");
}

// Stunts count only for characters that he owns, and only below their top level. A friend who can
// still be bought is enough by himself.
bool HasWish() {
    const std::vector<CharacterInfo>& characters = ResLoad::instance->characterInfoAsset->Characters;
    return NextFriend() || std::ranges::any_of(characters, [](const CharacterInfo& character) {
               return Data().IsCharacterUnlocked(character.Character) &&
                      std::ranges::any_of(character.Stunts, [&](const Stunt& stunt) {
                          return !StuntProgress::Of(character.Character, stunt).IsAtTop();
                      });
           });
}

// While a friend waits, only what is cheap.
void Spend() {
    BuyFriend();
    // Asks again who is next, as a friend may just have been bought. With 800 coins a stunt may
    // cost 200 while one waits, and 800 when none does.
    BuyStunt(NextFriend() ? Coins() / 4 : Coins());
    MendHouse();
    Dress();
    Player::Check(HasWish(), "nothing to save for");
}

void PlaySession(const std::vector<int>& runs) {
    // The sums are taken between the steps, so gifts, runs and spending can be told apart in the
    // line below.
    const int coins = Coins(), missions = Data().GetCompletedMissionsCount();
    TakeGifts();
    OpenChest();
    const int gifts = Coins() - coins;
    for (int stars : runs) PlayMission(stars);
    const int purse = Coins();
    Spend();
    if (!std::getenv("DAYS")) return;
    // Both come from seconds: 20,601 days and 20 hours give day 1 and 20:00.
    const int now = Main::SecondsSinceEpochNow(), won = Data().GetCompletedMissionsCount();
    fmt::print("day {:2} {:2}:00  gifts {:4}  missions {:3} (+{})  spent {:5}  coins {:5}  repairs {:2}  saves for {}\n",
               now / 86400 - FirstDay, now / 3600 % 24, gifts, won, won - missions, purse - Coins(), Coins(),
               Data().GetMissionFixedDoneCount(), NextFriend() ? NameOf(*NextFriend()) : "nobody");
    std::fflush(stdout);
}

// The regular way out, as the next process starts with what this one leaves in the data folder.
[[noreturn]] void Leave() {
    Application::Quit();
    std::exit(Engine::Run());
}

// A new save starts with a run by itself, so the first PlayRun needs no click. Then he loses one
// and wins one with three stars.
[[noreturn]] void PlayFirstDay() {
    GoTo(0, 12);
    Player::Start(15);
    PlayRun(1);
    GoHome("the first run");
    PlayMission(0);
    PlayMission(3);
    Leave();
}

// The clock is set before the start, so that the game wakes up on that day. It must be one whose
// calendar gift is still due, or the wait for it has no end to find.
void Begin(int day, int hour) {
    GoTo(day, hour);
    Player::Start(15);
    Player::Until("the calendar", [] { return Player::IsOpen(UiCanvas_LoginCalendar); });
}

// He has played on days that nobody saw, and leaves the game open for a night.
[[noreturn]] void ComeBack(int day, int missions) {
    Begin(day, 12);
    while (Data().GetCompletedMissionsCount() < missions) Data().TryCompleteMission(Data().GetCompletedMissionsCount());
    // With 5 missions, those at 0 to 4 are won now. Their claims are settled before the next one,
    // at index 5, is selected.
    Data().TryClaimUnclaimedMissions();
    Data().SelectMission(missions);
    PlaySession({1});
    GoTo(day + 1, 20);
    PlaySession({2});
    // Only if both sessions have won something new: 5 at first and 7 now.
    if (Data().GetCompletedMissionsCount() > missions + 1) BorrowFriend();
    if (missions > 90) PlayOldMission();
    Leave();
}

// Two days of a usual player, with three runs each. He loses one of them.
[[noreturn]] void PlayTwoDays(int day) {
    Begin(day, 12);
    PlaySession({1});
    GoTo(day, 20);
    PlaySession({0, 3});
    GoTo(day + 1, 8);
    PlaySession({2});
    GoTo(day + 1, 20);
    PlaySession({1, 0});
    // The test passes odd days, so this holds for every other pair: 1, 5, 9.
    if (day % 4 == 1) BorrowFriend();
    Leave();
}

// One data folder serves all the processes, which makes them one story. DAYS=21 starts pairs at 1,
// 3 and so on up to 19, the last of which ends with day 20. A failure ends the loop, since later
// days would build on a broken save.
TEST(WeeksDeathTest, BringWhatTheScreensPromise) {
    const engine::DataFolder data;
    EXPECT_EXIT(PlayFirstDay(), testing::ExitedWithCode(0), "");
    if (const char* days = std::getenv("DAYS")) {
        for (int day = 1; day < std::atoi(days) && !HasFailure(); day += 2)
            EXPECT_EXIT(PlayTwoDays(day), testing::ExitedWithCode(0), "") << "day " << day;
    } else {
        EXPECT_EXIT(ComeBack(1, 5), testing::ExitedWithCode(0), "");
        EXPECT_EXIT(ComeBack(20, 99), testing::ExitedWithCode(0), "");
    }
}

}  // namespace
}  // namespace game
