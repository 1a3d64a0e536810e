#include "engine/Engine.h"

#include <fcntl.h>
#include <unistd.h>

#include <csignal>
#include <stdexcept>

#include "engine/animation/Animated.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Types.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Types.h"
#include "engine/audio/AudioOutput.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Types.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Types.h"
#include "engine/platform/Application.h"
#include "engine/platform/CrashReport.h"
#include "engine/platform/MemoryWatch.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Window.h"
#include "engine/platform/Workers.h"
#include "engine/routine/Routine.h"
#include "engine/scene/Frame.h"
#include "engine/scene/World.h"
#include "engine/ui/Ui.h"

namespace engine {

namespace {

EngineOptions options;

// The order within a phase is the order in which its modules join.
void JoinFrame() {
    Frame::Join(Phase::Input, [] {
        Window::TakeEvents();
        Input::BeginFrame();
        Workers::Finish(options.fixedStep);
    });
    Assets::JoinFrame(options.fixedStep);
    RoutineScheduler::JoinFrame();
    Animated::JoinFrame();
    Tweens::JoinFrame();
    Physics::JoinFrame();
    Graphics::JoinFrame();
    Ui::JoinFrame();
    AudioOutput::JoinFrame();
    Frame::Join(Phase::End, Preferences::SaveSoon);
    if (!options.fixedStep) Frame::Join(Phase::End, MemoryWatch::Check);
}

// The terminal that the program was started in may close before it, and whoever reads its output may stop. With nohup it goes on.
void OutliveTerminal() {
    // Where one of the three is missing, the next file that is opened would get the log.
    for (int stream : {STDIN_FILENO, STDOUT_FILENO, STDERR_FILENO})
        if (fcntl(stream, F_GETFD) < 0) open("/dev/null", O_RDWR);
    if (std::signal(SIGHUP, [](int) { Application::Quit(); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
    std::signal(SIGPIPE, SIG_IGN);
}

void ShowIcon(const std::string& path) {
    std::string file;
    if (path.empty() || !ReadFile(Application::PackagedFolder() + "/" + path, file)) return;
    try {
        const Picture icon = Picture::FromPng(file);
        Window::SetIcon(icon.width, icon.height, icon.pixels);
    } catch (const std::exception& error) {
        Log::Error("{} can't be the window's icon: {}", path, error.what());
    }
}

// The quit handlers still find everything alive.
void End() {
    Application::Raise(ApplicationEvent::Quit);
    World::Quit();
    Preferences::Save();
    AudioOutput::Close();
    Workers::Stop();
    Graphics::Close();
    Window::Close();
}

}  // namespace

void RegisterEngineTypes() {
    RegisterAssetTypes();
    RegisterGraphicsTypes();
    RegisterPhysicsTypes();
    RegisterAnimationTypes();
    RegisterUiTypes();
    RegisterAudioTypes();
}

void Engine::Start(const EngineOptions& asked) {
    options = asked;
    if (options.seed) Random::SetSeed(*options.seed);
    if (options.fixedStep) Time::FollowFrames();
    CrashReport::Install();
    OutliveTerminal();
    Window::Open({.title = options.title,
                  .width = options.width,
                  .height = options.height,
                  .headless = options.headless,
                  .keepsTime = !options.fixedStep});
    ShowIcon(options.icon);
    AudioOutput::Open(Window::IsHeadless());
    JoinFrame();
    if (!options.input.empty()) Input::Play(options.input);
}

int Engine::Run() {
    for (int frame = 0; !Application::IsQuitting(); frame++) {
        if (options.fixedStep)
            Time::Advance(1 / 60.0f);
        else
            Time::Advance();
        Frame::Run();
        Window::Present();
        if (frame + 1 == options.frames) Application::Quit();
    }
    int exitCode = Application::ExitCode();
    if (!options.screenshot.empty() && !WriteFile(options.screenshot, Graphics::Screenshot().ToPng())) exitCode = 1;
    bool hasPlayer = !Window::IsHeadless();
    End();
    // Who starts the game from the desktop sees no log. By now everything is saved.
    if (std::string failure = Application::Failure(); hasPlayer && !failure.empty()) Window::ShowMessage(options.title, failure);
    return exitCode;
}

}  // namespace engine
