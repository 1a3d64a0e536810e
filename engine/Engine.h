// Engine: all modules together, from the command line to the last frame.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace engine {

struct EngineOptions {
    std::string title;  // of the window
    std::string icon;   // of the window: a PNG among the packaged content
    bool headless = false;
    int width = 0, height = 0;  // 0: as the display suggests
    int frames = 0;             // ends after so many, 0: plays on
    bool fixedStep = false;     // every frame lasts 1/60 s
    std::optional<uint32_t> seed;
    std::string input;       // a file of timed key and touch events
    std::string screenshot;  // where the last frame goes
};

class Engine {
public:
    // Opens the window and joins every module to the frame. Types are registered before. Throws a std::runtime_error that says
    // what is missing.
    static void Start(const EngineOptions& options);
    // Runs frames until the program is to quit, then ends everything in order. Gives the exit code.
    static int Run();
};

// All component types, asset classes and file kinds of the engine's modules.
void RegisterEngineTypes();

}  // namespace engine
