/*
 * Runs the headless engine from start to quit and checks what ends it, in which order things go
 * and which exit code comes back. Farewell writes to a static string, which outlives the
 * component. The second test ends its whole process, so it runs as a death test.
 */
#include "engine/Engine.h"

#include <gtest/gtest.h>

#include <csignal>

#include "engine/core/Time.h"
#include "engine/platform/ManualEvent.h"
#include "engine/platform/Window.h"
#include "engine/platform/Workers.h"
#include "engine/scene/World.h"
#include "tests/engine/platform/DataFolder.h"

namespace engine {
namespace {

struct Farewell : Component {
    inline static std::string trace;

    void OnDestroy() override {
        trace += World::IsQuitting() ? "destroyed at quit" : "destroyed";
        Preferences::SetText("last", "words");
        // Run still returns 3: the first request sets the code, a later one doesn't change it.
        Application::Quit(7);
    }
};

TEST(EngineTest, EndsOnceAndInOrderWhoeverAsksForIt) {
    DataFolder data;
    RegisterEngineTypes();
    Engine::Start({.headless = true, .width = 90, .height = 160});
    Window::SetTargetFrameRate(20);
    Node::Make("Farewell")->Add<Farewell>();
    Application::On(ApplicationEvent::Quit, &data, [] { Farewell::trace += "quit, "; });
    Workers::Run([] {
        ManualEvent().WaitFor(0.2);
        Application::Quit(3);
    });
    EXPECT_EQ(Engine::Run(), 3);
    // 0.2 s at 20 frames a second make about 4 frames.
    EXPECT_LT(Time::FrameCount(), 20) << "each frame is shown for as long as it lasts";
    EXPECT_EQ(Farewell::trace, "quit, destroyed at quit");
    Preferences::Reload();
    EXPECT_EQ(Preferences::GetText("last"), "words");
}

[[noreturn]] void CloseTerminal() {
    Engine::Start({.headless = true, .width = 90, .height = 160, .fixedStep = true});
    std::raise(SIGHUP);
    // Leaves with Run's own result, so the expected 0 also shows that the signal didn't kill the
    // process.
    std::exit(Engine::Run());
}

TEST(EngineDeathTest, EndsInOrderWithItsTerminal) {
    EXPECT_EXIT(CloseTerminal(), testing::ExitedWithCode(0), "");
}

}  // namespace
}  // namespace engine
