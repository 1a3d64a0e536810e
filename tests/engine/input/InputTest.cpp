/*
 * Checks how fed touches and keys are handed out frame by frame, and how a file of timed events is
 * played. Feeding puts events in a queue; BeginFrame then moves on what the game can see, at most
 * one phase for each touch. The file tests advance the time themselves and go through the same
 * frames.
 */
#include "engine/input/Input.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdio>
#include <filesystem>
#include <fstream>

#include "engine/core/Time.h"

namespace engine {
namespace {

class InputTest : public testing::Test {
protected:
    void SetUp() override {
        // Input and time are static and outlive a test, so touches or keys left down would
        // otherwise leak into the next one.
        Input::Reset();
        Time::Reset();
    }

    // "0 Began 5,6; 1 Moved 7,8" after the next frame.
    static std::string NextTouches() {
        // The frame begins before the list is read, so a call shows what was fed since the call
        // before.
        Input::BeginFrame();
        std::string text;
        for (const Touch& touch : Input::Touches()) {
            text += fmt::format("{}{} {} {:g},{:g}", text.empty() ? "" : "; ", touch.id, NameOf(touch.phase), touch.position.x,
                                touch.position.y);
        }
        return text;
    }
};

TEST_F(InputTest, ATouchShowsOnePhaseAFrame) {
    Input::FeedTouch(0, TouchPhase::Began, {1, 1});
    Input::FeedTouch(0, TouchPhase::Moved, {1, 2});
    Input::FeedTouch(0, TouchPhase::Moved, {1, 3});
    EXPECT_TRUE(Input::Touches().empty());  // nothing changes within a frame
    EXPECT_EQ(NextTouches(), "0 Began 1,1");
    // Began has to be seen first, so the moves wait a frame, and the two of them are joined into
    // the last position.
    EXPECT_EQ(NextTouches(), "0 Moved 1,3");
    EXPECT_EQ(NextTouches(), "0 Stationary 1,3");
    Input::FeedTouch(0, TouchPhase::Ended, {1, 4});
    EXPECT_EQ(NextTouches(), "0 Ended 1,4");
    EXPECT_EQ(NextTouches(), "");
}

TEST_F(InputTest, TwoTapsBetweenTwoFramesLastFourFrames) {
    for (int tap = 1; tap <= 2; tap++) {
        Input::FeedTouch(0, TouchPhase::Began, {tap, 0});
        Input::FeedTouch(0, TouchPhase::Ended, {tap, 0});
    }
    // Fed last, but this finger has nothing waiting, so it begins in the first frame beside the
    // first tap.
    Input::FeedTouch(1, TouchPhase::Began, {9, 9});
    EXPECT_EQ(NextTouches(), "0 Began 1,0; 1 Began 9,9");
    EXPECT_EQ(NextTouches(), "0 Ended 1,0; 1 Stationary 9,9");
    // The second tap has the same id and must wait until the first has ended and gone. It then
    // joins as a new touch, behind finger 1.
    EXPECT_EQ(NextTouches(), "1 Stationary 9,9; 0 Began 2,0");
    EXPECT_EQ(NextTouches(), "1 Stationary 9,9; 0 Ended 2,0");
    EXPECT_EQ(NextTouches(), "1 Stationary 9,9");
}

TEST_F(InputTest, CancellingEndsWhatIsDownOnce) {
    Input::FeedTouch(0, TouchPhase::Began, {1, 1});
    Input::FeedTouch(1, TouchPhase::Began, {2, 2});
    Input::FeedTouch(1, TouchPhase::Ended, {2, 2});
    NextTouches();
    Input::CancelTouches();
    Input::CancelTouches();
    Input::FeedTouch(0, TouchPhase::Moved, {5, 5});  // the finger is still there
    Input::FeedTouch(0, TouchPhase::Ended, {5, 5});
    // Touch 0 is cancelled where it was last seen. Touch 1 already had its end waiting, so it ends
    // normally. The second cancel adds nothing, and what the cancelled finger does afterwards is
    // ignored.
    EXPECT_EQ(NextTouches(), "0 Cancelled 1,1; 1 Ended 2,2");
    EXPECT_EQ(NextTouches(), "");
}

TEST_F(InputTest, AKeyPressedAndReleasedBetweenTwoFramesShowsInBoth) {
    Input::FeedKey(Key::Space, true);
    // A repeat is not a new press; if it were, another WentDown would follow.
    Input::FeedKey(Key::Space, true);  // held keys repeat
    Input::FeedKey(Key::Space, false);
    Input::BeginFrame();
    // The release is held back for a frame, so a game that asks IsDown once a frame can't miss a
    // short press.
    EXPECT_TRUE(Input::WentDown(Key::Space) && Input::IsDown(Key::Space) && !Input::WentUp(Key::Space));
    Input::BeginFrame();
    EXPECT_TRUE(!Input::WentDown(Key::Space) && !Input::IsDown(Key::Space) && Input::WentUp(Key::Space));
    Input::BeginFrame();
    EXPECT_FALSE(Input::WentUp(Key::Space));
}

class InputFileTest : public InputTest {
protected:
    // The process id keeps test processes that run at the same time from sharing a file.
    std::string file = (std::filesystem::temp_directory_path() / fmt::format("input-{}.txt", getpid())).string();
    // The stream is a temporary and closes at the end of the statement, so the text is on disk
    // before Play reads it.
    void Write(std::string_view text) const { std::ofstream(file) << text; }
    void TearDown() override { std::filesystem::remove(file); }
};

TEST_F(InputFileTest, PlaysItsEventsWhenTheirTimeHasCome) {
    // Event times count from Play, not from the start of the clock; otherwise everything would be
    // due at once.
    Time::Advance(100);
    Input::SetWindowSize({200, 100});
    // The key's line comes last but is due first, so lines needn't be in order. The blank line and
    // the "\r\n" must be accepted as well.
    Write("\n2.0 down 0 0.5 0.3\n2.1 move 0 0.5 0.6\r\n2.1 up 0 0.5 0.6\n1 key Escape down\n");
    Input::Play(file);
    std::vector<std::string> shown;
    int escapeFrame = 0;
    for (int frame = 1; frame <= 130; frame++) {
        Time::Advance(1.0f / 60);
        std::string touches = NextTouches();
        if (!touches.empty() && touches.find("Stationary") == std::string::npos)
            shown.push_back(fmt::format("{} {}", frame, touches));
        if (Input::WentDown(Key::Escape)) escapeFrame = frame;
    }
    // Places are fractions of the window: 0.5 * 200 = 100 and 0.3 * 100 = 30. 2.0 s is frame 120
    // and 2.1 s frame 126. The release at 2.1 s shows in frame 127, as a touch has one phase a
    // frame.
    EXPECT_EQ(shown, (std::vector<std::string>{"120 0 Began 100,30", "126 0 Moved 100,60", "127 0 Ended 100,60"}));
    EXPECT_EQ(escapeFrame, 60);
}

TEST_F(InputFileTest, NamesTheLineThatItCantRead) {
    const std::pair<const char*, const char*> cases[] = {
        {"soon down 0 0.5 0.5", "expected a time"},
        {"1 press 0 0.5 0.5", "expected a time"},
        {"1 down 0 0.5", "expected the touch's number"},
        {"1 up 0 0.5 0.5 0.5", "too much"},
        {"1 key Any down", "no key has the name \"Any\""},
        {"1 key None down", "no key has the name"},
        {"1 key Space pressed", "a key goes"},
    };
    for (auto [line, reason] : cases) {
        Write(std::string("1 key Space down\n") + line);
        try {
            Input::Play(file);
            ADD_FAILURE() << line;
        } catch (const std::runtime_error& error) {
            EXPECT_TRUE(std::string_view(error.what()).starts_with(file + ":2: " + reason)) << error.what();
        }
    }
    // A directory may open like a file and fail on reading, so both ways of failing are tried.
    for (const char* unreadable : {"/missing", "/"}) EXPECT_THROW(Input::Play(unreadable), std::runtime_error);
}

}  // namespace
}  // namespace engine
