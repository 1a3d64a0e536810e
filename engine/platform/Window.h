// The one window of the program, or a surface without a display.
//
// Positions are pixels from the lower left corner, y up.
#pragma once

#include <string>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

struct WindowOptions {
    std::string title;
    int width = 0, height = 0;  // 0: portrait 9:16, as high as the display allows; headless 720 x 1280
    bool headless = false;      // draws in software, into memory, and keeps its size
    bool keepsTime = true;      // Present waits for the next frame's time; runs at fixed steps don't
};

class Window {
public:
    // Opens the window with its OpenGL 3.3 context. Without a display it is headless in any case. Throws a
    // std::runtime_error when that can't be done either.
    static void Open(const WindowOptions& options);
    static void Close();
    // What the desktop shows for the window: pixels row by row, the lowest first.
    static void SetIcon(int width, int height, std::vector<Color32> pixels);
    // A message of the desktop with a button, for when there is nothing else left to show it. Works without the window.
    static void ShowMessage(const std::string& title, const std::string& text);
    static bool IsOpen();
    static bool IsHeadless();

    static int Width();
    static int Height();
    static Vector2 Size() { return {Width(), Height()}; }
    struct Area {
        Vector2 position, size;
    };
    static Area SafeArea();
    static float PixelsPerCentimetre();

    // 60 at start; 0 counts as 1.
    static int TargetFrameRate();
    static void SetTargetFrameRate(int framesPerSecond);
    static bool HasVerticalSync();
    static void SetVerticalSync(bool on);
    static void SetSize(int width, int height);
    static bool IsFullScreen();
    static void SetFullScreen(bool on);

    // Takes the system's events: feeds Input and Application. Called by the frame, before Input.
    static void TakeEvents();
    // Shows what was drawn, then waits for the next frame's time. While the window is minimised the program is paused
    // in here, so no frames run. After a sleep of the computer it is paused and resumed.
    static void Present();
    // Nothing new is to be seen in this frame: the next one follows at once, unless it is time to show one.
    static void HurryOn();
};

}  // namespace engine
