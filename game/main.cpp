/*
 * Starts the game from the command line. Read turns the words into options and throws WrongOption
 * for a mistake; main then checks the built-in content, registers the types, starts the engine and
 * hands it OpenScene as a routine, which loads the first scene while Run is going. Failures that
 * are thrown end up in main, which returns 2 for a wrong option and 1 for anything else derived
 * from std::exception.
 */
#include <fmt/format.h>

#include <charconv>
#include <cstdio>
#include <filesystem>
#include <stdexcept>
#include <string_view>

#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/core/Text.h"
#include "engine/platform/Application.h"
#include "engine/platform/Window.h"
#include "engine/routine/Routine.h"
#include "engine/scene/Scenes.h"
#include "game/Types.h"
#include "game/app/Loading.h"
#include "game/data/storage/OnlyGame.h"
#include "game/data/storage/PlayerFile.h"
#include "game/foundation/ResLoadBase.h"
#include "game/texts/FirstTexts.h"

namespace {

// Read and main compare with strings of their own, so a new option has to be added here and there.
constexpr const char* Help =
    R"(Hoppla! A run through a small town of weather.

  --headless          play without a display, drawing in software
  --size WxH          size of the window in pixels, such as 720x1600
  --frames N          end after N frames
  --fixed-step        every frame lasts 1/60 s, however long it takes
  --seed N            the same chance in each run
  --input FILE        play timed key and touch events
  --scene NAME        begin with this scene, such as gallery
  --screenshot FILE   write the last frame as PNG
  --help              show this
)";

struct Options : engine::EngineOptions {
    Options() {
        title = "Hoppla!";
        icon = "builtin/Sprites/Icon.png";
    }

    std::string scene;  // opened instead of the game's own start
};

// A type of its own lets main tell a mistake on the command line from a failure of the game.
struct WrongOption : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// The type of lowest picks the type of number: 1 gives int, 0u gives unsigned, which refuses a
// minus sign. The whole text has to be used up: in \"60fps\" the reading stops after 60, so it is
// refused, as are an empty text and a number too large for the type.
template <class Number>
Number ToNumber(std::string_view option, std::string_view text, Number lowest) {
    Number number{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size() || number < lowest) {
        throw WrongOption(fmt::format("{} takes a whole number from {} up, not \"{}\"", option, lowest, text));
    }
    return number;
}

// The scenes of the game itself need what its start has made.
std::string CheckScene(std::string_view name) {
    // Case is ignored, so mainmenu is refused too. Other names pass unchecked; one that fails to
    // load ends the game in OpenScene.
    for (const char* scene : {"init", "LoadingScreen", "MainMenu", "Level"})
        if (engine::EqualIgnoringCase(name, scene))
            throw WrongOption(fmt::format("--scene can't begin with {}: the game comes to it by itself", scene));
    return std::string(name);
}

// Nothing but an older picture is replaced.
std::string CheckPicture(std::string_view path) {
    std::string before;
    const bool isFree = !std::filesystem::exists(path);
    // A folder or a file that can't be read is refused as well, while an empty file may be
    // replaced. This runs while the options are read, so a wrong path is told before the game
    // begins.
    const bool isPicture = !isFree && std::filesystem::is_regular_file(path) && engine::ReadFile(std::string(path), before) &&
                           (before.empty() || before.starts_with("\x89PNG"));
    if (!isFree && !isPicture) throw WrongOption(fmt::format("--screenshot would replace {}, which is no picture", path));
    return std::string(path);
}

Options Read(int count, char** words) {
    Options options;
    for (int i = 1; i < count; i++) {
        std::string_view option = words[i];
        auto value = [&]() -> std::string_view {
            // Moves the loop's own index on, so the value is not taken for an option next.
            // Whatever word follows is the value, even one with dashes.
            if (++i == count) throw WrongOption(fmt::format("{} needs a value", option));
            return words[i];
        };
        if (option == "--headless")
            options.headless = true;
        else if (option == "--fixed-step")
            options.fixedStep = true;
        else if (option == "--frames")
            options.frames = ToNumber(option, value(), 1);
        else if (option == "--seed")
            options.seed = ToNumber(option, value(), 0u);
        else if (option == "--input")
            options.input = value();
        else if (option == "--scene")
            options.scene = CheckScene(value());
        else if (option == "--screenshot")
            options.screenshot = CheckPicture(value());
        else if (option == "--size") {
            std::string_view size = value();
            // 720x1600 is cut at index 3 into 720 and 1600. Without the check for a missing x, a
            // plain 720 would be read as both width and height, since npos + 1 wraps round to 0.
            size_t cross = size.find('x');
            if (cross == std::string_view::npos)
                throw WrongOption(fmt::format("--size takes a size such as 720x1600, not \"{}\"", size));
            options.width = ToNumber(option, size.substr(0, cross), 1);
            options.height = ToNumber(option, size.substr(cross + 1), 1);
        } else {
            throw WrongOption(fmt::format("there is no option {}; --help lists them", option));
        }
    }
    return options;
}

// None: the game's own start.
engine::Routine OpenScene(std::string name) {
    // The name came by value, so the routine keeps its own copy over the frames in which it waits.
    // A named scene is loaded only after the built-in bundles have ended loading.
    std::shared_ptr<engine::SceneLoad> load;
    if (name.empty()) {
        load = engine::Scenes::Load(game::Loading::FirstScene);
    } else {
        co_await engine::Ended(engine::Routines().Start(game::ResLoadBase::LoadBuiltinAssetBundles()));
        load = game::ResLoadBase::LoadBundledSceneAsync(name);
    }
    while (!load->IsDone()) co_await engine::NextFrame();
    if (load->HasFailed()) engine::Application::Quit(1);  // the log names it
}

// Without them the player would see nothing, not even what is wrong.
void CheckBuiltIn(const std::string& folder) {
    const std::string damaged = engine::Assets::FindDamagedBuiltIn();
    if (damaged.empty()) return;
    throw std::runtime_error(game::FirstTexts::DamagedContent(game::PlayerFile::LanguageIn(folder), damaged));
}

}  // namespace

int main(int count, char** words) {
    // Looked for ahead of all else, so that help is shown even beside a wrong option.
    for (int i = 1; i < count; i++) {
        if (words[i] == std::string_view("--help")) {
            std::fputs(Help, stdout);
            return 0;
        }
    }
    // Stands outside the try because the last handler needs the title and headless.
    Options options;
    try {
        options = Read(count, words);
        engine::Application::SetName("hoppla", HOPPLA_VERSION);
        const std::string& folder = engine::Application::PersistentFolder();
        // Lives to the end of the try block, and so until Run has returned.
        const game::OnlyGame only(folder);
        CheckBuiltIn(folder);
        game::RegisterGameTypes();
        engine::Engine::Start(options);
        engine::Routines().Start(OpenScene(options.scene));
        return engine::Engine::Run();
    } catch (const WrongOption& wrong) {
        // This handler has to come first: WrongOption is a std::exception too, and the next one
        // would catch it.
        fmt::print(stderr, "hoppla: {}\n", wrong.what());
        return 2;
    } catch (const std::exception& failure) {
        fmt::print(stderr, "hoppla: {}\n", failure.what());
        if (!options.headless) engine::Window::ShowMessage(options.title, failure.what());
        return 1;
    }
}
