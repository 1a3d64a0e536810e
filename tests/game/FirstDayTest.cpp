#include <fmt/format.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <functional>

#include "engine/Engine.h"
#include "engine/animation/StateMachine.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/platform/Application.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scenes.h"
#include "game/Types.h"
#include "game/app/Loading.h"
#include "game/app/Main.h"
#include "game/app/services/PanelService.h"
#include "game/config/GameConstants.h"
#include "game/data/DataHandler.h"
#include "game/texts/LocalizationTexts.h"
#include "game/ui/GUIPanels.h"

// The whole game as a new player meets it. Each start is a process of its own.
namespace game {
namespace {

constexpr double Patience = 120;  // seconds of the game

void Check(bool isSo, const std::string& what) {
    if (isSo) return;
    fmt::print(stderr, "{}\n", what);
    std::_Exit(3);
}

void PlayUntil(const std::string& what, const std::function<bool()>& isSo) {
    for (double end = Time::UnscaledNow() + Patience; !isSo();) {
        Check(Time::UnscaledNow() < end, "waited in vain: " + what);
        Time::Advance(1 / 60.0f);
        Frame::Run();
    }
}

void PlayOn(double seconds) {
    PlayUntil("time goes on", [end = Time::UnscaledNow() + seconds] { return Time::UnscaledNow() >= end; });
}

void StartProgram() {
    Application::SetName("hoppla", "test");
    RegisterGameTypes();
    Engine::Start({.headless = true, .width = 90, .height = 160, .fixedStep = true, .seed = 1});
    Scenes::Load(Loading::FirstScene);
}

bool IsHome() {
    return Main::instance && !Main::instance->menuIsLoading && !LoadingBase::_instance && GUIPanels::instance &&
           GUIPanels::instance->ActivePanelsDebug() == "UiCanvas_Home";
}

void CheckChoices() {
    const LocalizationTexts& texts = *LocalizationTexts::instance;
    Check(texts.GetLanguageCode(texts.loadedLang) == "German", "the language isn't German");
    Check(!DataHandler::instance->isMusicEnabled(), "the music isn't off");
    Check(DataHandler::instance->isEffectSoundsEnabled(), "the sounds are off");
}

// Led into the first run at once. Back home the player looks round: language, music, and out through the dialog.
[[noreturn]] void PlayFirstDay() {
    StartProgram();
    PlayUntil("the first run", [] { return Main::instance && Main::instance->GetGameState() == GameState::Game; });
    PlayUntil("the end of the run", [] { return GUIPanels::instance->isPanelActive(PanelId::UiCanvas_GameOver); });
    PlayOn(3);
    PanelService::Get().ClickClose(PanelId::UiCanvas_GameOver);
    PlayUntil("home after the run", IsHome);
    Input::Play(PROJECT_FOLDER "/tests/game/FirstDay.input");
    PlayUntil("the end", Application::IsQuitting);
    CheckChoices();
    std::exit(Engine::Run());
}

// All is as it was left, and nobody is led away. Whoever stands there is glad to be touched. Out again, with keys only.
[[noreturn]] void PlayNextDay() {
    StartProgram();
    PlayUntil("home", IsHome);
    CheckChoices();
    PlayOn(3);
    Check(IsHome() && DataHandler::instance->GetStat(StatValueKey::CountRuns) == 1, "another run has begun by itself");
    const Vector2 figure{45, 93};  // pixels
    Input::FeedTouch(0, TouchPhase::Began, figure);
    PlayOn(0.1);
    Input::FeedTouch(0, TouchPhase::Ended, figure);
    PlayOn(0.3);
    Check(GameConstants::PlayerTransform->GetBelow<StateMachine>()->CurrentState().name == "Fidget",
          "the figure doesn't feel a touch");
    for (Key key : {Key::Escape, Key::Left, Key::Left, Key::Enter}) {
        Input::FeedKey(key, true);
        PlayOn(0.1);
        Input::FeedKey(key, false);
        PlayOn(1);
    }
    Check(Application::IsQuitting(), "the dialog doesn't take keys");
    std::exit(Engine::Run());
}

TEST(FirstDayDeathTest, EndsAsThePlayerWishesAndIsRemembered) {
    std::string folder = (std::filesystem::temp_directory_path() / "first-day.XXXXXX").string();
    setenv("XDG_DATA_HOME", mkdtemp(folder.data()), true);
    EXPECT_EXIT(PlayFirstDay(), testing::ExitedWithCode(0), "");
    EXPECT_EXIT(PlayNextDay(), testing::ExitedWithCode(0), "");
    std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace game
