// Touches and keys of this frame. The left mouse button held is a touch too.
//
// Positions are pixels from the lower left corner, y up. Within a frame nothing changes.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Enum.h"
#include "engine/core/Math.h"

namespace engine {

ENGINE_ENUM(TouchPhase, int32_t, Began, Moved, Stationary, Ended, Cancelled)

struct Touch {
    int id = 0;
    TouchPhase phase = TouchPhase::Began;
    Vector2 position{0};
};

// Names as an input file spells them.
ENGINE_ENUM(Key, int16_t, None, Escape, Enter, Space, Tab, Backspace, Delete, Left, Right, Up, Down, Home, End, PageUp, PageDown,
            Shift, Control, Alt, A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z, Digit0, Digit1,
            Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9, F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
            Count)

class Input {
public:
    // A touch has one phase a frame, and each lasts for one: what is pressed and released between two frames shows as
    // `Began`, then as `Ended` in the next. Keys likewise.
    static const std::vector<Touch>& Touches();
    // From now to its end a touch is listed only here: what lies above the game has taken it.
    static void Take(int id);
    static const std::vector<Touch>& TakenTouches();
    static bool HasTouchScreen();   // a real one
    static bool IsKeyboardInUse();  // a key was pressed since the last touch began

    static bool WentDown(Key key);  // in this frame
    static bool IsDown(Key key);
    static bool WentUp(Key key);

    static Vector2 PointerPosition();       // of the mouse or the latest touch
    static float Wheel();                   // turned in this frame, up is positive
    static const std::string& TypedText();  // in this frame
    static bool IsTextRead();               // somebody has asked for it in this frame

    // ---- what the window, tests and input files feed; it shows in the next frame
    static void FeedTouch(int id, TouchPhase phase, Vector2 position);
    static void FeedKey(Key key, bool down);
    static void FeedPointer(Vector2 position);
    static void FeedWheel(float turned);
    static void FeedText(std::string_view text);
    static void CancelTouches();  // the window lost its focus

    static void SetWindowSize(Vector2 pixels);
    static void SetTouchScreen(bool present);

    // Plays a file of timed events from now on. Throws a std::runtime_error that names file and line. Each line has a
    // time in seconds, then a touch with its place in the window (0 to 1), or a key:
    //     2.0 down 0 0.5 0.3
    //     2.1 move 0 0.5 0.6
    //     2.1 up 0 0.5 0.6
    //     3 key Escape down
    static void Play(const std::string& file);

    // Called by the frame: takes over what was fed.
    static void BeginFrame();
    // Nothing is down, nothing waits. For tests.
    static void Reset();
};

}  // namespace engine
