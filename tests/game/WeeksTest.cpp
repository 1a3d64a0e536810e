#include <gtest/gtest.h>

#include <filesystem>

#include "engine/Engine.h"
#include "engine/core/Time.h"
#include "engine/platform/Application.h"
#include "engine/ui/EventSystem.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/MissionsAsset.h"
#include "game/data/DataHandler.h"
#include "game/foundation/tools/TimeTools.h"
#include "game/resources/ResLoad.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/energy/EnergyController.h"
#include "game/track/LevelController.h"
#include "game/ui/EventHandler.h"
#include "game/ui/GUIPanels.h"
#include "game/ui/UIController.h"
#include "game/ui/menu/StuntProgress.h"
#include "game/ui/menu/characters/StuntTemplate.h"
#include "tests/game/Player.h"

// What a player finds when he comes back, for three weeks: each gift is worth what its screen says, there is something to spend
// coins on, and he always gets home again. Each start is a process of its own; on some nights the game is left open.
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
bool IsOpen(PanelId panel) {
    return GUIPanels::instance && GUIPanels::instance->isPanelActive(panel);
}

void GoTo(int day, int hour) {
    constexpr int64_t FirstDay = 20'600, Hour = 3600 * Clock::TicksPerSecond;  // days since 1970
    Clock::SetOffset(0);
    Clock::SetOffset(TimeTools::TicksEpoch + ((FirstDay + day) * 24 + hour) * Hour - Clock::LocalTicks());
}

void Open(PanelId panel) {
    Player::Click(ID::Event_OpenPanel, std::to_string(static_cast<int>(panel)));
    Player::Until(NameOf(panel), [panel] { return IsOpen(panel); });
}

// On the topmost panel, if there is such a button.
bool Touch(ID event) {
    const GUIPanelBase* top = GUIPanels::instance->GetLatestPanel();
    return top && EventHandler::instance->inputPressDelay <= 0 &&
           std::ranges::any_of(top->node->GetAllBelow<InputListener>(), [event](const InputListener* button) {
               return button->arg2 == event && EventSystem::Click(button->node);
           });
}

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
    Player::Until("a gift from " + from, [] { return IsOpen(UiCanvas_Popup) || IsOpen(UiCanvas_MissionRewards); });
    Player::Wait(1);
    if (const int won = Coins() - coinsBefore; won > 0 && IsOpen(UiCanvas_Popup)) {
        const auto labels = GUIPanels::instance->GetInstance(UiCanvas_Popup)->node->GetAllBelow<Label>();
        Player::Check(std::ranges::count(labels, fmt::format("x{}", won), &Label::text) == 1,
                      fmt::format("{} coins from {}, and another number is shown", won, from));
    }
    Player::Until("the end of the gift from " + from, [] {
        if (!Touch(ID::Button_Popup_OK)) Touch(ID::Button_Chests);
        return !IsOpen(UiCanvas_Popup) && !IsOpen(UiCanvas_MissionRewards);
    });
}

// ---- a run, whose counters are set: he neither steers nor collects
void PlayRun(int stars) {
    const auto isRunning = [] {
        const LevelController* level = LevelController::instance.Get();
        return level && level->InitializeDone() && !level->RunEnding && Time::Scale() == 1 &&
               level->MainCharacterController->GetMovementSpeed() > 0;
    };
    Player::Until("he runs", isRunning);
    Data().TryAddDailyMissionProgress(DailyMissionKind::Collect_Collectable, LaneObjectType::Collectable_Coin, 2000);
    Data().TryAddDailyMissionProgress(DailyMissionKind::Collect_PowerUp, LaneObjectType::Collectable_Magnet, 20);
    Data().TryAddDailyMissionProgress(DailyMissionKind::Punch_LaneObject, LaneObjectType::Obstacle_H1, 20);
    for (int i = 0; i < stars && isRunning(); i++) LevelController::instance->MainCharacterController->IsWinConditionReached();
    Player::Until("the end of the run", [&] {
        if (isRunning()) LevelController::instance->energyController->SetPower(0);
        if (IsOpen(UiCanvas_ContinueRun)) Touch(ID::Button_ContinueRun_Close);
        return IsOpen(UiCanvas_GameOver);
    });
}

void PlayMission(int stars) {
    const int energy = Data().GetEnergyAmount(), next = Data().GetClaimedMissionsCount();
    Player::Click(ID::Button_Menu_Mission);
    PlayRun(stars);
    Player::Check(Data().GetEnergyAmount() == energy - (stars == 0), fmt::format("{} stars cost the wrong energy", stars));
    if (stars > 0) {
        Player::Click(ID::Button_RunClicked);
        Player::Until("the journal", [] { return IsOpen(UiCanvas_MissionJournal); });
        const int last = static_cast<int>(ResLoad::instance->missionsAsset->Missions.size());
        Player::Until("the next mission", [&] { return Data().GetClaimedMissionsCount() == std::min(next + 1, last); });
    }
    GoHome("a run");
}

// ---- what coins are for. The cheapest thing that he can have; false when there is none
bool BuyStunt() {
    const int coins = Coins();
    Player::Click(ID::Button_Character, std::to_string(static_cast<int>(Data().GetSelectedCharacter())));
    Player::Until("his stunts", [] { return IsOpen(UiCanvas_CharacterUpgrade); });
    const auto& characters = *ResLoad::instance->characterInfoAsset;
    const InputListener* button = nullptr;
    for (const auto* row : GUIPanels::instance->GetInstance(UiCanvas_CharacterUpgrade)->node->GetAllBelow<StuntTemplate>())
        if (StuntProgress::Of(row->StuntCharacter, characters.GetStunt(row->StuntCharacter, row->StuntType)).CanAfford())
            button = row->StuntBuyButton.Get();
    if (button) Player::Until("a better stunt", [&] { return EventSystem::Click(button->node) && Coins() < coins; });
    GoHome("the stunts");
    return button;
}

bool MendHouse() {
    const int repairs = Data().GetMissionFixedDoneCount();
    Open(UiCanvas_MissionArea);
    Player::Wait(1);
    while (Coins() >= 600 && Touch(ID::Button_BuyResources)) Player::Wait(1);
    const bool canMend = Data().CanAffordNextRepairable();
    if (canMend) {
        Player::Click(ID::Button_TryToDoRepairs);
        Player::Until("a better house", [repairs] { return Data().GetMissionFixedDoneCount() == repairs + 1; });
    }
    GoHome("the house");
    return canMend;
}

void PlayDay(int stars) {
    int coins = Coins();
    Open(UiCanvas_WheelOfFortune);
    Player::Click(ID::Button_SpinWheelOfFortune);
    TakeGift("the wheel", coins);
    GoHome("the wheel");

    coins = Coins();
    Open(UiCanvas_Shop);
    Player::Click(ID::Button_Shop_FreeItemClicked);
    TakeGift("the shop", coins);
    GoHome("the shop");

    coins = Coins();
    Open(UiCanvas_Leaderboards);
    TakeGift("the cup", coins);
    GoHome("the cup");

    PlayMission(stars);
    const bool hasStunt = BuyStunt(), hasRepair = MendHouse();
    Player::Check(hasStunt || hasRepair, "nothing to buy");
}

[[noreturn]] void Leave() {
    Application::Quit();
    std::exit(Engine::Run());
}

[[noreturn]] void PlayFirstDay() {
    GoTo(0, 12);
    Player::Start(15);
    PlayRun(1);
    GoHome("the first run");
    PlayMission(0);
    PlayMission(3);
    Leave();
}

// He has played on days that nobody saw, and leaves the game open for a night.
[[noreturn]] void ComeBack(int day, int missions) {
    GoTo(day, 12);
    Player::Start(15);
    Player::Until("the calendar", [] { return IsOpen(UiCanvas_LoginCalendar); });
    TakeGift("the calendar", Coins());
    GoHome("the calendar");
    while (Data().GetCompletedMissionsCount() < missions) Data().TryCompleteMission(Data().GetCompletedMissionsCount());
    Data().TryClaimUnclaimedMissions();
    Data().SelectMission(missions);
    PlayDay(1);
    GoTo(day + 1, 20);
    PlayDay(2);
    Leave();
}

TEST(WeeksDeathTest, BringWhatTheScreensPromise) {
    std::string folder = (std::filesystem::temp_directory_path() / "weeks.XXXXXX").string();
    setenv("XDG_DATA_HOME", mkdtemp(folder.data()), true);
    EXPECT_EXIT(PlayFirstDay(), testing::ExitedWithCode(0), "");
    EXPECT_EXIT(ComeBack(1, 5), testing::ExitedWithCode(0), "");
    EXPECT_EXIT(ComeBack(20, 99), testing::ExitedWithCode(0), "");
    std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace game
