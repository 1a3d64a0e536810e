/*
 * Follows fingers from their first contact to their end in dragList, and hands those that count to
 * actions. A touch that began on the interface waits until the run is played and its starting
 * place is free. A swipe that ends under the pause menu is kept in earlySwipe and replayed if the
 * run goes on soon enough. Touches are handled before keys, and OnLateUpdate lets
 * inputUsedForFrame run out.
 */
#include "game/runner/input/InputHandler.h"

#include "engine/core/Time.h"
#include "engine/platform/Window.h"
#include "engine/ui/EventSystem.h"
#include "game/app/Main.h"
#include "game/app/services/PanelService.h"
#include "game/runner/MainCharacterController.h"
#include "game/track/LevelController.h"

namespace game {

namespace {

constexpr double LongestUse = 5;           // seconds
constexpr double LatestEarlySwipe = 0.25;  // seconds from its end until the run goes on

bool IsOnInterface(Vector2 point) {
    static std::vector<Ref<Graphic>> hits;  // kept for its memory
    EventSystem::Raycast(point, hits);
    return !hits.empty();
}

// Tests the level and its runner first, so callers may use both without a check of their own once
// this is true.
bool IsRunPlayed() {
    const LevelController* level = LevelController::instance.Get();
    return level && level->MainCharacterController && level->InitializeDone() &&
           Main::instance->GetGameState() == GameState::Game && !PanelService::Get().isPanelActive(PanelId::UiCanvas_PauseMenu);
}

// One that is closed by its button takes all touches, and the arrows lead there. A swipe that is taught passes through.
bool IsHintOverAll() {
    // The middle of the window stands for all of it: a hint that takes touches there covers the
    // rest.
    return PanelService::Get().isPanelActive(PanelId::UiCanvas_Tutorial) && IsOnInterface(Window::Size() / 2.0f);
}

}  // namespace

void InputHandler::OnCreate() {
    instance = this;
    InputService::Use(this);
}

void InputHandler::IgnoreAllCurrentTouches() {
    // Concerns the fingers that are down now; one that lands later counts again.
    for (TouchInfo& touch : dragList) touch.IsIgnored = true;
}

void InputHandler::Warmup() {
    // The answer is dropped; what a first raycast has to set up is done before a touch needs it.
    IsOnInterface({0, 0});
}

void InputHandler::OnUpdate() {
    // Runs also when no run is played, so that lifted fingers still leave dragList.
    FollowTouches();
    if (!IsRunPlayed()) return;
    MainCharacterController& runner = *LevelController::instance->MainCharacterController;
    if (!IsHintOverAll()) return runner.CheckKeyboardInput();
    // Under such a hint the other keys are not read, but letting go of Space still ends a hold.
    if (Input::WentUp(Key::Space)) runner.HandleTapEnd();
}

// It ends the countdown, and is meant for the run.
void InputHandler::FollowEarlySwipe() {
    // It stays stored until the run is played, however often this is called before.
    if (!earlySwipe || !IsRunPlayed()) return;
    earlySwipe->startTime = Time::UnscaledNow();  // nobody holds it any more
    // Lifted 0.1 seconds ago it still counts, 0.3 seconds ago it doesn't. Either way it is used
    // up.
    if (Time::UnscaledNow() - earlySwipeEnd < LatestEarlySwipe) actions.FollowTouch(*earlySwipe);
    earlySwipe.reset();
}

void InputHandler::FollowTouches() {
    const double now = Time::UnscaledNow();
    FollowEarlySwipe();
    for (const Touch& touch : Input::Touches()) {
        auto known = std::ranges::find(dragList, touch.id, &TouchInfo::id);
        if (touch.phase == TouchPhase::Began) {
            // An id may come back without its end having been seen, and there must be one entry
            // for it.
            if (known != dragList.end()) dragList.erase(known);
            dragList.push_back({.id = touch.id,
                                .position = touch.position,
                                .startTime = now,
                                .PressingGraphicsComponentBegan = IsOnInterface(touch.position),
                                .from = touch.position,
                                .fromTime = now});
            continue;
        }
        // A finger whose beginning wasn't seen has no starting point to measure from.
        if (known == dragList.end()) continue;
        known->position = touch.position;
        // Who gets ready while the game counts down swipes as soon as it goes on.
        if (known->PressingGraphicsComponentBegan && IsRunPlayed() && !IsOnInterface(known->from)) {
            known->PressingGraphicsComponentBegan = false;
            // What he did on the interface before doesn't count as a way or as time held.
            known->from = touch.position;
            known->startTime = known->fromTime = now;
        }
        // Decided once, so a touch whose last step is followed also gets its EndTouch, even if
        // that step changes the game.
        bool counts = !known->IsIgnored && !known->PressingGraphicsComponentBegan && IsRunPlayed();
        if (counts) actions.FollowTouch(*known);
        if (touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Cancelled) continue;
        if (counts) actions.EndTouch();
        if (!known->IsIgnored && PanelService::Get().isPanelActive(PanelId::UiCanvas_PauseMenu)) {
            // A copy, because the entry is erased below.
            earlySwipe = *known;
            earlySwipeEnd = now;
        }
        dragList.erase(known);
    }
}

void InputHandler::OnLateUpdate() {
    if (inputUsedForFrame <= 0) {
        // Moves along while nothing is used, and so holds the time at which the present use began.
        usedSince = Time::UnscaledNow();
        return;
    }
    const Main& main = *Main::instance;
    bool waits = PanelService::Get().IsLoadingPanels() || main.menuIsLoading || main.GetGameState() == GameState::LoadingScreen;
    // Frames spent loading don't count down, but after LongestUse the input is set free in any
    // case.
    if (!waits) inputUsedForFrame--;
    if (Time::UnscaledNow() - usedSince > LongestUse) inputUsedForFrame = 0;
}

}  // namespace game
