/*
 * Drives a headless window of 90 by 160 through its frames and checks what reaches the screen, the
 * input and the application. Events are put into SDL's own queue, so they take the same path as
 * those of a real user; a call of Frame then hands them on, and the tests look at Input or
 * Application afterwards. Window, Input and Application are shared by the whole process, which is
 * why the fixture resets or reopens them around each test.
 */
#include "engine/platform/Window.h"

#include <SDL.h>
#include <epoxy/gl.h>
#include <gtest/gtest.h>

#include <chrono>
#include <csignal>

#include "engine/input/Input.h"
#include "engine/platform/Application.h"

namespace engine {
namespace {

class WindowTest : public testing::Test {
protected:
    void SetUp() override {
        Application::Reset();
        Input::Reset();
        Window::Open({.title = "test", .width = 90, .height = 160, .headless = true, .keepsTime = false});
    }
    void TearDown() override {
        Window::Close();
        Application::Reset();
    }
    // Events are taken before input begins its frame, so what was pushed before this call can be
    // seen in Input after it.
    static void Frame() {
        Window::TakeEvents();
        Input::BeginFrame();
        Window::Present();
    }
    // SDL copies the event into its queue, so the parameter may end with this call.
    static void Push(SDL_Event event) { SDL_PushEvent(&event); }
};

TEST_F(WindowTest, DrawsWithoutADisplay) {
    EXPECT_TRUE(Window::IsOpen());
    EXPECT_EQ(Window::Size(), Vector2(90, 160));
    EXPECT_GE(epoxy_gl_version(), 33);
    glClearColor(0, 1, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    uint8_t corner[4] = {};
    // The last column and row, counted from zero. OpenGL counts rows from the bottom, so this is
    // the upper right pixel.
    glReadPixels(89, 159, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, corner);
    EXPECT_EQ(corner[0], 0);
    EXPECT_EQ(corner[1], 255);
}

TEST_F(WindowTest, LeftMouseButtonIsATouchUntilTheFocusIsLost) {
    int focusLost = 0;
    Application::On(ApplicationEvent::FocusLost, this, [&] { focusLost++; });
    Frame();
    SDL_Event press{.type = SDL_MOUSEBUTTONDOWN};
    press.button.button = SDL_BUTTON_LEFT;
    press.button.x = 10;
    press.button.y = 0;
    Push(press);
    Frame();
    ASSERT_EQ(Input::Touches().size(), 1u);
    // SDL counts y downwards from the top, touches upwards from the bottom, at the middle of a
    // pixel: 10 + 0.5 and 160 - 0 - 0.5.
    EXPECT_EQ(Input::Touches()[0].position, Vector2(10.5f, 159.5f));  // the uppermost row

    SDL_Event loss{.type = SDL_WINDOWEVENT};
    loss.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
    Push(loss);
    // Moving the mouse after the loss, in the same frame, must not turn the cancelled touch back
    // into a live one.
    SDL_Event move{.type = SDL_MOUSEMOTION};
    Push(move);
    Frame();
    EXPECT_EQ(focusLost, 1);
    ASSERT_EQ(Input::Touches().size(), 1u);
    EXPECT_EQ(Input::Touches()[0].phase, TouchPhase::Cancelled);
    // A cancelled touch is shown for one frame, then it is gone.
    Frame();
    EXPECT_TRUE(Input::Touches().empty());
}

TEST_F(WindowTest, KeysTextAndWheelReachInput) {
    SDL_Event key{.type = SDL_KEYDOWN};
    key.key.keysym.scancode = SDL_SCANCODE_9;
    Push(key);
    SDL_Event text{.type = SDL_TEXTINPUT};
    std::snprintf(text.text.text, sizeof text.text.text, "ä");
    Push(text);
    SDL_Event wheel{.type = SDL_MOUSEWHEEL};
    // The whole-number field stays 0, so the expected -1.5 can come from the precise one alone.
    wheel.wheel.preciseY = -1.5f;
    Push(wheel);
    Frame();
    EXPECT_TRUE(Input::WentDown(Key::Digit9));
    EXPECT_EQ(Input::TypedText(), "ä");
    EXPECT_EQ(Input::Wheel(), -1.5f);
}

TEST_F(WindowTest, ASignalToEndIsACallOfQuit) {
    // The handler has run when raise returns, so the check that follows shows that quitting waits
    // for the next frame. Unhandled, the signal would end the test program.
    std::raise(SIGTERM);
    EXPECT_FALSE(Application::IsQuitting());
    Frame();
    EXPECT_TRUE(Application::IsQuitting());
    EXPECT_EQ(Application::ExitCode(), 0);
}

TEST_F(WindowTest, KeepsAFrameRateOfAtLeastOne) {
    EXPECT_EQ(Window::TargetFrameRate(), 60);
    Window::SetTargetFrameRate(0);
    EXPECT_EQ(Window::TargetFrameRate(), 1);
}

TEST_F(WindowTest, DoesNotWaitForFramesThatShowNothingNew) {
    Window::Close();
    // Opened again with keepsTime left at its default, unlike in SetUp.
    Window::Open({.title = "test", .width = 90, .height = 160, .headless = true});
    Window::SetTargetFrameRate(1);
    const auto start = std::chrono::steady_clock::now();
    // At one frame a second, five frames that wait would take far longer than the two seconds
    // allowed. HurryOn is called anew before each frame.
    for (int i = 0; i < 5; i++) Window::HurryOn(), Frame();
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(2));
}

}  // namespace
}  // namespace engine
