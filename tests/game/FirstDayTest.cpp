#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/animation/StateMachine.h"
#include "engine/input/Input.h"
#include "engine/platform/Application.h"
#include "game/app/Main.h"
#include "game/config/GameConstants.h"
#include "game/data/DataHandler.h"
#include "game/texts/LocalizationTexts.h"
#include "game/ui/panels/GUIPanels.h"
#include "tests/ProjectFolder.h"
#include "tests/engine/platform/DataFolder.h"
#include "tests/game/Player.h"

// The whole game as a new player meets it. Each start is a process of its own.
namespace game {
namespace {

void CheckChoices() {
    const LocalizationTexts& texts = *LocalizationTexts::instance;
    Player::Check(texts.GetLanguageCode(texts.loadedLang) == "German", "the language isn't German");
    Player::Check(!DataHandler::instance->isMusicEnabled(), "the music isn't off");
    Player::Check(DataHandler::instance->isEffectSoundsEnabled(), "the sounds are off");
}

// Led into the first run at once. Back home the player looks round: language, music, and out through the dialog.
[[noreturn]] void PlayFirstDay() {
    Player::Start();
    Player::Until("the first run", [] { return Main::instance && Main::instance->GetGameState() == GameState::Game; });
    Player::Until("the end of the run", [] { return GUIPanels::instance->isPanelActive(PanelId::UiCanvas_GameOver); });
    Player::GoHome();
    Input::Play(ProjectFolder + "/tests/game/FirstDay.input");
    Player::Until("the end", Application::IsQuitting);
    CheckChoices();
    std::exit(Engine::Run());
}

// All is as it was left, and nobody is led away. Whoever stands there is glad to be touched. Out again, with keys only.
[[noreturn]] void PlayNextDay() {
    Player::Start();
    Player::GoHome();
    CheckChoices();
    Player::Wait(3);
    Player::Check(Player::IsHome() && DataHandler::instance->GetStat(StatValueKey::CountRuns) == 1,
                  "another run has begun by itself");
    const Vector2 figure{45, 93};  // pixels
    Input::FeedTouch(0, TouchPhase::Began, figure);
    Player::Wait(0.1);
    Input::FeedTouch(0, TouchPhase::Ended, figure);
    Player::Wait(0.3);
    const std::string_view state = GameConstants::PlayerTransform->GetBelow<StateMachine>()->CurrentState().name;
    Player::Check(state == "Fidget", fmt::format("the figure doesn't feel a touch: {}", state));
    for (Key key : {Key::Escape, Key::Left, Key::Left, Key::Enter}) {
        Input::FeedKey(key, true);
        Player::Wait(0.1);
        Input::FeedKey(key, false);
        Player::Wait(1);
    }
    Player::Check(Application::IsQuitting(), "the dialog doesn't take keys");
    std::exit(Engine::Run());
}

TEST(FirstDayDeathTest, EndsAsThePlayerWishesAndIsRemembered) {
    const engine::DataFolder data;
    EXPECT_EXIT(PlayFirstDay(), testing::ExitedWithCode(0), "");
    EXPECT_EXIT(PlayNextDay(), testing::ExitedWithCode(0), "");
}

}  // namespace
}  // namespace game
