/*
 * Plays the game in a child process and watches a video at one offer after the other, checking
 * that what was promised really comes. WatchAll sets the order; the functions it calls bring the
 * game to an offer, often by setting coins, spins or timers, and go home at their end, where the
 * next one starts. Watch follows a video from its appearance to the kept promise, and
 * WatchForCoins does so for a sum. All of them work on the one save of DataHandler, and the exit
 * code tells the test how it went.
 */
#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/platform/Application.h"
#include "engine/scene/World.h"
#include "engine/ui/EventSystem.h"
#include "game/app/GameSetting.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/energy/EnergyController.h"
#include "game/sdk/pelo/PeloSDKManager.h"
#include "game/sdk/pelo/UiCanvas_RewardVideo.h"
#include "game/track/LevelController.h"
#include "game/ui/UIController.h"
#include "game/ui/panels/GUIPanels.h"
#include "tests/engine/platform/DataFolder.h"
#include "tests/game/Player.h"

// A player who watches each video that he is offered, where placeholders stand in for them.
namespace game {
namespace {

using enum PanelId;
using Vantor::Input::ID;

DataHandler& Data() {
    return *DataHandler::instance;
}

// Takes his power away anew at each look for as long as he runs, so the run ends whenever it
// began, and stops once the panel is open.
void RunInto(PanelId panel) {
    Player::Until("the end of the run", [panel] {
        if (Player::IsRunning()) LevelController::instance->energyController->SetPower(0);
        return Player::IsOpen(panel);
    });
}

// The game stands still as long as the video lasts. The back key ends it, and nothing below it.
void Watch(const std::string& promise, const std::function<bool()>& isKept, bool endsByKey = false) {
    Player::Until("a video for " + promise, [] { return World::First<UiCanvas_RewardVideo>() != nullptr; });
    Player::Check(Time::Scale() == 0, "the game goes on below the video for " + promise);
    Player::Wait(1);
    // The key goes down and up again, so that it isn't still held in what follows.
    if (endsByKey)
        for (bool down : {true, false}) Input::FeedKey(Key::Escape, down);
    else
        EventSystem::Click(World::First<UiCanvas_RewardVideo>()->node->Find("Panel/AD/Close"));
    // The promise is looked at only when the video is gone.
    Player::Until("the end of the video for " + promise, [] { return !World::First<UiCanvas_RewardVideo>(); });
    Player::Until(promise, isKept);
}

// One that tells its screen itself.
void Press(const char* operation) {
    // Goes by the name of the operation instead of an ID. The topmost panel is asked for anew at
    // each look, as it may change meanwhile, and any_of stops at the first click that is taken.
    Player::Until(operation, [operation] {
        auto buttons = GUIPanels::instance->GetLatestPanel()->node->GetAllBelow<InputListener>();
        std::ranges::copy(UIController::instance->node->GetAllBelow<InputListener>(), std::back_inserter(buttons));
        return std::ranges::any_of(buttons, [operation](const InputListener* button) {
            return button->methodName == operation && EventSystem::Click(button->node);
        });
    });
}

// Reads the purse first, so call it before the video pays. The sum must fit exactly: with 40 coins
// and a promise of 100 only 140 will do.
void WatchForCoins(const std::string& promise, int amount) {
    const int coins = Data().CurrentCoinAmount();
    Watch(promise, [=] { return Data().CurrentCoinAmount() == coins + amount; });
}

void WatchInRun() {
    Player::Click(ID::Button_Menu_Mission);
    RunInto(UiCanvas_ContinueRun);
    Player::Click(ID::Button_ContinueRun_AdButton, "0");
    Watch("another chance", Player::IsRunning, true);

    // The next one costs coins. He has none, and pays with those of a video.
    Main::instance->RuntimeStatisticsValues->AddStat(StatValueKey::KeepRunningUsed, 1);
    RunInto(UiCanvas_ContinueRun);
    // Emptied only now that the panel is open, so that the click can't buy the chance and leads to
    // the offer of a video.
    Data().SetInt(IntValueKey::Coins, 0);
    Player::Click(ID::Button_ContinueRun_AdButton, "1");
    Player::Click(ID::Button_PopupWatchAd);
    WatchForCoins("a chance that costs coins", Configs().CoinsFromAd);
    // The video has only filled his purse; the chance itself has to be asked for again.
    Player::Click(ID::Button_ContinueRun_AdButton, "1");
    Player::Until("his next chance", Player::IsRunning);

    // Something to double: with no coins collected, the wait below would be content with no change
    // at all.
    Main::instance->RuntimeStatisticsValues->AddStat(StatValueKey::CoinsCollected, 30);
    RunInto(UiCanvas_ContinueRun);
    Player::Click(ID::Button_ContinueRun_Close);
    Player::Click(ID::Button_DoubleCoinsWithAd);
    // Read after the run, so coins picked up on the way count too: 30 and 5 found make 35 more.
    WatchForCoins("twice the coins", Main::instance->RuntimeStatisticsValues->GetStat(StatValueKey::CoinsCollected));
    Player::GoHome();
}

void WatchAtWheel() {
    Player::Open(UiCanvas_WheelOfFortune);
    // Takes away just as many as there are, 3 by adding -3, so that a turn needs a video.
    Data().AddSpins(-Data().GetWheelOfFortuneSpinsLeft(), false);
    Player::Click(ID::Button_SpinWheelOfFortune);
    Watch("a turn of the wheel", [] { return Player::IsOpen(UiCanvas_Popup); });
    const auto& wheel = Configs().WheelOfFortune;
    // The first of the new turns is used up at once: of 2 from a video, 1 is left.
    Player::Check(Data().GetWheelOfFortuneSpinsLeft() == wheel.extraSpinsFromAd - 1, "the wrong number of turns");
    Press("DoubleCoin");
    // Expects the prize at index 3 once more; at() throws if there are fewer than four.
    WatchForCoins("twice the prize", wheel.rewards.at(3).amount);
    Player::GoHome();
}

void WatchInShop() {
    Player::Open(UiCanvas_Shop);
    // The free gift is an hour away, so the button has to offer a video instead.
    Data().SetInt(IntValueKey::Shop_FreeItemTimer, Main::SecondsSinceEpochNow() + 3600);
    Player::Click(ID::Button_Shop_FreeItemClicked);
    Watch("the next gift", [] { return Player::IsOpen(UiCanvas_Popup) || Player::IsOpen(UiCanvas_MissionRewards); });
    Player::GoHome();
}

void WatchAtChest() {
    Data().AddNewChest(GlobalType::Chest_Good, ChestGainReason::shop_free);
    GUIPanels::instance->ShowGuiPanelAsync(UiCanvas_AvailableChests);
    Player::Click(ID::Button_FreeChest);
    Watch("what the chest holds", [] { return Player::IsOpen(UiCanvas_MissionRewards); });
    Player::GoHome();
}

void WatchForFriend() {
    Player::Click(ID::Button_Character, std::to_string(static_cast<int>(Data().GetSelectedCharacter())));
    Player::Until("his stunts", [] { return Player::IsOpen(UiCanvas_CharacterUpgrade); });
    // Without coins the click on the stunt can't buy it and brings the offer.
    Data().SetInt(IntValueKey::Coins, 0);
    Player::Click(ID::Button_ViewStunt);
    WatchForCoins("a stunt", Configs().CoinsFromAd);
    Player::Until("his new coins",
                  [] { return UIController::instance->CoinCountText->text == std::to_string(Data().CurrentCoinAmount()); });
    // Brova takes two videos.
    for (int i = 0; i < 2; i++) GUIPanels::instance->CallPanel(UiCanvas_CharacterUpgrade, "ChangeCharacterClicked", "1");
    // After the first video Brova must still be locked, after the second he must be there.
    for (const bool isLast : {false, true}) {
        Press("VideoUnlockCharacter");
        Watch("a new friend", [isLast] { return Data().IsCharacterUnlocked(CharacterType::Brova) == isLast; });
    }
    Player::GoHome();
}

void WatchAtHome() {
    const int coins = Configs().CoinsFromAd;
    Press("AddCoin");
    WatchForCoins("coins", coins);
    // More than he has, so nothing is spent and the offer for missing coins comes up.
    Data().TrySpendCoins(1'000'000, CurrencyUseReason::none);
    Player::Click(ID::Button_PopupWatchAd);
    WatchForCoins("coins that are missing", coins);
    Player::GoHome();
}

[[noreturn]] void WatchAll() {
    Player::Start(15);
    // GameSetting is written to next, so it has to exist; channel and interface are set before the
    // first offer.
    Player::Until("the first scene", [] { return World::First<GameSetting>() != nullptr; });
    GameSetting::Instance()->appChannelType = AppChannelType::TiKTok;
    PeloSDKManager::UseInterface(nullptr);

    Player::Until("the first run", Player::IsRunning);
    LevelController::instance->MainCharacterController->IsWinConditionReached(RunEndCause::MissionTargetReached);
    RunInto(UiCanvas_GameOver);
    Player::GoHome();
    WatchInRun();
    WatchAtWheel();
    WatchInShop();
    WatchAtChest();
    WatchForFriend();
    WatchAtHome();
    // Run takes the game through its regular end, and what it returns becomes the exit code.
    Application::Quit();
    std::exit(Engine::Run());
}

// The game runs and exits in a process of its own, so its singletons never reach other tests. The
// data folder is made outside and outlasts it.
TEST(VideosDeathTest, BringWhatTheirButtonsPromise) {
    const engine::DataFolder data;
    EXPECT_EXIT(WatchAll(), testing::ExitedWithCode(0), "");
}

}  // namespace
}  // namespace game
