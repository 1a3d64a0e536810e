/*
 * Feeds touches frame by frame and checks which swipes the run makes of them. Swipe puts a finger
 * down in the middle of the screen, moves it through stretches of given speed and duration and
 * returns the last swipe that was recognised. The finger stays down after that, so a test can go
 * on moving it or call Lift before the next one. Other checks read the run's counters, which also
 * show swipes that a later one has replaced.
 */
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Image.h"
#include "engine/ui/Raycaster.h"
#include "tests/game/runner/RunnerScene.h"

namespace game {
namespace {

class Swipes : public RunnerScene {
protected:
    // The speeds in the tests are in pixels, so the screen's size has to be fixed. The touches
    // begin at its centre.
    Swipes() { Canvas::SetScreenSize({540, 960}); }

    // With so many pixels a second in each stretch, and without lifting the finger between them. What he was asked for last.
    SwipeType Swipe(std::initializer_list<std::pair<Vector2, float>> stretches) {
        // Cleared first, so that None in the end means that this touch brought no swipe.
        controller->lastSwipeType = SwipeType::None;
        place = {270, 480};
        Input::FeedTouch(1, TouchPhase::Began, place);
        RunFrames();
        for (auto [speed, seconds] : stretches)
            for (float t = 0; t < seconds; t += 1 / 60.0f) {
                // A frame lasts 1/60 s, so a speed of 800 moves the finger by 800 / 60 = 13.3
                // pixels each time.
                Input::FeedTouch(1, TouchPhase::Moved, place += speed / 60.0f);
                RunFrames();
            }
        return controller->lastSwipeType;
    }
    void Lift() {
        Input::FeedTouch(1, TouchPhase::Ended, place);
        // A second to finish a jump, a roll or a change of lane before the next touch.
        RunFrames(60);
    }
    Vector2 place{0};
};

TEST_F(Swipes, AreKnownByTheirWay) {
    // The larger part of the way decides, and up is positive: (-800, 300) is left although it also
    // rises. The last case covers about 6 pixels in its tenth of a second.
    for (auto [way, expected] : {std::pair{Vector2(800, 100), SwipeType::Right},
                                 {Vector2(-800, 300), SwipeType::Left},
                                 {Vector2(-100, 800), SwipeType::Up},
                                 {Vector2(200, -800), SwipeType::Down},
                                 {Vector2(60, 0), SwipeType::None}}) {  // too slow
        EXPECT_EQ(Swipe({{way, 0.1f}}), expected) << way.x << " " << way.y;
        Lift();
    }
}

TEST_F(Swipes, ALongOneIsOneAndAnotherWayIsAnother) {
    using enum StatValueKey;
    const RunSession& run = *Main::instance->RuntimeStatisticsValues;
    // 500 pixels in one go still count as one.
    Swipe({{{1000, 0}, 0.5f}});
    EXPECT_EQ(run.GetStat(CountSwipeRight), 1);
    Lift();
    EXPECT_EQ(Swipe({{{-1000, 0}, 0.1f}, {{0, 1000}, 0.05f}}), SwipeType::Up);
    EXPECT_EQ(run.GetStat(CountSwipeLeft), 1);
    Lift();
    // He rests, and goes on.
    Swipe({{{-1000, 0}, 0.1f}, {{0, 0}, 0.4f}, {{1000, 0}, 0.1f}, {{0, 0}, 0.4f}, {{1000, 0}, 0.1f}});
    EXPECT_EQ(run.GetStat(CountSwipeLeft), 2);
    // One from the beginning of the test and two from the last touch: the same direction counts
    // again after a rest of 0.4 s, without lifting the finger.
    EXPECT_EQ(run.GetStat(CountSwipeRight), 3);
}

TEST_F(Swipes, CountOnlyWhileTheRunIsPlayed) {
    // The mark that input was used lasts until the next frame and is gone after it.
    InputHandler::instance->UseInput();
    EXPECT_TRUE(InputHandler::instance->WasInputUsed());
    RunFrames();
    EXPECT_FALSE(InputHandler::instance->WasInputUsed());

    Input::FeedTouch(1, TouchPhase::Began, {270, 480});
    RunFrames();
    Main::instance->SetGameState(GameState::LoadingScreen);  // what is down then doesn't count any more
    Main::instance->SetGameState(GameState::Game);
    // A move of 130 pixels would do for a swipe, but the touch began before the state was changed.
    Input::FeedTouch(1, TouchPhase::Moved, {400, 480});
    RunFrames(2);
    EXPECT_EQ(controller->lastSwipeType, SwipeType::None);
}

TEST_F(Swipes, ASlantedOrBentOneIsOne) {
    const RunSession& run = *Main::instance->RuntimeStatisticsValues;
    // The stretches lie on both sides of the diagonal. The first leans to the right, and the later
    // ones that lean upwards must not add a jump.
    Swipe({{{1000, 900}, 0.05f}, {{900, 1000}, 0.05f}, {{1000, 900}, 0.05f}, {{700, 1100}, 0.05f}});
    EXPECT_EQ(run.GetStat(StatValueKey::CountSwipeRight), 1);
    EXPECT_EQ(run.GetStat(StatValueKey::CountJump), 0);
}

TEST_F(Swipes, AtTheEndOfATurnCountBehindIt) {
    // Without control a swipe is remembered for a while: after 5 frames, 0.08 s, it still takes
    // effect when he may continue, but after 30 frames, half a second, it doesn't. The case that
    // changes the lane comes last, because both expect him to begin in the middle.
    for (auto [framesLeft, lane] : {std::pair{30, Lane::Middle}, {5, Lane::Left}}) {
        mode->ControlState = ControlStateFlags::NoControl;
        Swipe({{{-1000, 0}, 0.05f}});
        RunFrames(framesLeft);
        EXPECT_EQ(mode->CurrentLane, Lane::Middle);
        controller->Continue();
        Lift();
        EXPECT_EQ(mode->CurrentLane, lane);
    }
}

// Such as the countdown after a pause, or the mist of a gateway.
TEST_F(Swipes, CountOnceWhatTheyBeganOnIsGone) {
    Node::Make("Events")->Add<EventSystem>();
    Node* cover = Node::Make("Cover");
    cover->Add<Rectangle>();
    cover->Add<Canvas>();
    cover->Add<Raycaster>();
    Node* picture = Node::Make("Picture", cover);
    // Much larger than the screen, so the touch lands on it wherever it begins.
    picture->Add<Rectangle>()->SetSize({5000, 5000});
    picture->Add<Image>();
    EXPECT_EQ(Swipe({{{800, 0}, 0.1f}}), SwipeType::None);
    cover->SetActive(false);
    for (int i = 0; i < 6; i++) {
        // The same finger now goes 6 * 15 = 90 pixels to the left. The way to the right that it
        // made on the cover isn't set against that.
        Input::FeedTouch(1, TouchPhase::Moved, place += Vector2(-15, 0));
        RunFrames();
    }
    EXPECT_EQ(controller->lastSwipeType, SwipeType::Left);
}

// Its end has skipped the countdown.
TEST_F(Swipes, CountWhenTheyEndAPause) {
    panels.ShowGUIPanel(PanelId::UiCanvas_PauseMenu);
    EXPECT_EQ(Swipe({{{-800, 0}, 0.1f}}), SwipeType::None);
    Input::FeedTouch(1, TouchPhase::Ended, place);
    RunFrames();
    // The panel is gone only now, when the finger has already been lifted, and the swipe still
    // counts.
    panels.opened.clear();
    RunFrames(2);
    EXPECT_EQ(controller->lastSwipeType, SwipeType::Left);
}

}  // namespace
}  // namespace game
