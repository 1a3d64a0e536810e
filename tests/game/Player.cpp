/*
 * Plays the game by running its frames from within the test. Until is the core: before each frame
 * it looks at a condition, answers hints and closes advertisements, and the other waiting methods
 * go through it. Time is the game's own, advanced by frameTime, which Start sets and WinStars
 * changes for a while. Start has to come first, and Click needs the game's panels and event
 * handler to exist already. Whatever fails ends the whole process, so tests call this in a child
 * process.
 */
#include "tests/game/Player.h"

#include "engine/Engine.h"
#include "engine/core/Time.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/platform/Application.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "engine/ui/EventSystem.h"
#include "game/Types.h"
#include "game/app/Loading.h"
#include "game/app/Main.h"
#include "game/app/services/InputService.h"
#include "game/config/Mission.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/runner/MainCharacterController.h"
#include "game/sdk/pelo/UiCanvas_Inters.h"
#include "game/track/LevelController.h"
#include "game/ui/UIController.h"
#include "game/ui/events/EventHandler.h"
#include "game/ui/panels/GUIPanels.h"
#include "game/ui/run/UiCanvas_PauseMenu.h"
#include "game/ui/tutorial/TutorialSystem.h"
#include "tests/game/Bot.h"

namespace game {

namespace {

// The first is how long a hint stays before it is answered, the second how long GoHome wants to
// see the same state before it acts.
constexpr double ReadingTime = 3, LookingTime = 1;  // seconds
// In seconds of the game, which is 36,000 frames at 60 a second.
constexpr double LongestRun = 600;

float frameTime = 1 / 60.0f;  // seconds

}  // namespace

void Player::Start(int framesPerSecond, uint32_t seed) {
    // Fewer frames per second mean longer steps: with 10 each frame takes 0.1 s, and a minute of
    // the game needs 600 frames instead of 3600.
    frameTime = 1 / static_cast<float>(framesPerSecond);
    Application::SetName("hoppla", "test");
    RegisterGameTypes();
    Engine::Start({.headless = true, .width = 90, .height = 160, .fixedStep = true, .seed = seed});
    Scenes::Load(Loading::FirstScene);
}

void Player::Check(bool isSo, const std::string& what) {
    if (isSo) return;
    fmt::print(stderr, "{}\n", what);
    // Ends at once, without destructors or exit handlers. The 3 differs from the 0 that the death
    // tests expect.
    std::_Exit(3);
}

void Player::Until(const std::string& what, const std::function<bool()>& isSo, double patience) {
    // The condition is asked before each frame, so no frame runs if it holds already. The end is
    // counted in game time: a patience of 120 is 7200 frames at 60 a second, however long they
    // really take.
    for (double end = Time::UnscaledNow() + patience; !isSo();) {
        Check(Time::UnscaledNow() < end, "waited in vain: " + what);
        AnswerHint();
        for (const auto* advertisement : World::All<UiCanvas_Inters>())
            EventSystem::Click(advertisement->node->Find("Panel/AD/Close"));
        // Nobody looks at the runs.
        if (LevelController::instance)
            for (Camera* camera : World::All<Camera>()) camera->SetEnabled(false);
        Time::Advance(frameTime);
        Frame::Run();
    }
}

void Player::Wait(double seconds) {
    // The end is fixed when the lambda is made. More than 120 seconds would outlast the usual
    // patience of Until and end the process.
    Until("time goes on", [end = Time::UnscaledNow() + seconds] { return Time::UnscaledNow() >= end; });
}

bool Player::IsHome() {
    return Main::instance && !Main::instance->menuIsLoading && !LoadingBase::_instance && GUIPanels::instance &&
           GUIPanels::instance->ActivePanelsDebug() == "UiCanvas_Home";
}

void Player::Click(Vantor::Input::ID event, const std::string& argument) {
    auto click = [&](const std::vector<InputListener*>& buttons) {
        return std::ranges::any_of(buttons, [&](const InputListener* button) {
            // An empty argument fits any button. When a click isn't taken, the next button with
            // the same event gets its turn.
            return button->arg2 == event && (argument.empty() || button->arg1 == argument) && EventSystem::Click(button->node);
        });
    };
    Until(NameOf(event), [&] {
        const GUIPanelBase* panel = GUIPanels::instance->GetLatestPanel();
        // While a press delay runs or input has been used, nothing is clicked, and Until asks
        // again before the next frame.
        const bool canClick = EventHandler::instance->inputPressDelay <= 0 && !InputService::Get().WasInputUsed();
        if (!panel || !canClick) return false;
        return click(panel->node->GetAllBelow<InputListener>()) ||
               click(UIController::instance->node->GetAllBelow<InputListener>());
    });
}

void Player::Open(PanelId panel) {
    Click(Vantor::Input::ID::Event_OpenPanel, NameOf(panel));
    Until(NameOf(panel), [panel] { return IsOpen(panel); });
}

bool Player::IsOpen(PanelId panel) {
    return GUIPanels::instance && GUIPanels::instance->isPanelActive(panel);
}

bool Player::IsRunning() {
    const LevelController* level = LevelController::instance.Get();
    // A pause or slow motion shows in the time scale, and a runner who hasn't set off yet in his
    // speed.
    return level && level->InitializeDone() && !level->RunEnding && Time::Scale() == 1 &&
           !IsOpen(PanelId::UiCanvas_ContinueRun) && !IsOpen(PanelId::UiCanvas_GameOver) &&
           level->MainCharacterController->GetMovementSpeed() > 0;
}

void Player::WinStars(int count) {
    // The bot needs short steps whatever Start was given. The former length comes back below,
    // after the last star.
    const float usual = std::exchange(frameTime, 1 / 60.0f);  // he steers
    Bot bot;
    Until(
        fmt::format("{} stars", count),
        [&] {
            const LevelController* level = LevelController::instance.Get();
            if (!level || !level->InitializeDone()) return false;
            // A death is told at once, with place and reason, rather than after the 600 seconds of
            // patience.
            Check(level->MainCharacterController->State() != CharacterLifeState::Dead,
                  fmt::format("died at {:.0f} in {}: {}", level->MainCharacterController->node->Position().z,
                              LevelController::GetCurrentBlockString(), level->reasonOfDeath));
            // Until asks this once before each frame, so the bot plays exactly once per frame.
            bot.Play();
            return GameplayHelpers::GetCurrentMission()->completion >= count;
        },
        LongestRun);
    frameTime = usual;
}

void Player::GoHome() {
    double since = Time::UnscaledNow();
    bool wasHome = false;
    Until("home", [&] {
        // Each change between home and elsewhere starts the clock anew. If home appears at 10.0
        // and stays, the wait ends at 11.0, so a menu that shows only for a moment doesn't count.
        if (IsHome() != wasHome) wasHome = !wasHome, since = Time::UnscaledNow();
        if (Time::UnscaledNow() < since + LookingTime) return false;
        const auto* pause = GUIPanels::instance ? GUIPanels::instance->GetInstance<UiCanvas_PauseMenu>() : nullptr;
        if (pause && pause->PauseLayout->IsActive())  // else it counts down
            Click(Vantor::Input::ID::Button_GiveUp);
        else if (!wasHome)
            for (bool down : {true, false}) Input::FeedKey(Key::Escape, down);
        // Taken again because Click runs frames of its own in here, and so that the next key waits
        // another second.
        since = Time::UnscaledNow();
        return wasHome;
    });
}

void Player::AnswerHint() {
    // When there was last no hint, or when one was last answered; it is kept between calls.
    static double seen = 0;
    const GUIPanelBase* hint = GUIPanels::instance ? GUIPanels::instance->GetInstance(PanelId::UiCanvas_Tutorial) : nullptr;
    const TutorialSystem* teacher = TutorialSystem::instance.Get();
    if (!hint || !teacher) seen = Time::UnscaledNow();
    // Without a hint seen has just been set to now, so this returns and both pointers can be used
    // below. A hint that opens at 20.0 is answered at 23.0, and again at 26.0 if it is still
    // there.
    if (Time::UnscaledNow() < seen + ReadingTime) return;
    seen = Time::UnscaledNow();
    if (teacher->waitForSwipe == SwipeType::None) {
        for (const InputListener* button : hint->node->GetAllBelow<InputListener>()) EventSystem::Click(button->node);
        return;
    }
    // The number of the swipe is the index, so the order has to be that of SwipeType.
    constexpr Key keys[] = {Key::None, Key::Left, Key::Right, Key::Up, Key::Down, Key::Space};  // by swipe
    for (bool down : {true, false}) Input::FeedKey(keys[static_cast<int>(teacher->waitForSwipe)], down);
}

}  // namespace game
