/*
 * Opens one SDL window with an OpenGL context and handles both edges of a frame: TakeEvents passes
 * on what the player did, and Present shows the picture and waits until the next one is due. The
 * functions share one state, which Open fills and Close resets. Present is also where the game
 * gets paused, after the computer has slept or while the window is minimised, so the game hears of
 * it between two frames.
 */
#include "engine/platform/Window.h"

#include <SDL.h>
#include <dlfcn.h>
#include <langinfo.h>

#include <algorithm>
#include <chrono>
#include <clocale>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <limits>
#include <regex>
#include <stdexcept>
#include <thread>
#include <utility>
#include <vector>

#include "engine/core/Log.h"
#include "engine/input/Input.h"
#include "engine/platform/Application.h"
#include "engine/platform/Preferences.h"

namespace engine {

namespace {

using Steady = std::chrono::steady_clock;

// Close puts all of this back to the defaults written here, including a frame rate that was set in
// the meantime.
struct State {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    bool headless = false, keepsTime = true;
    bool minimised = false;
    bool wasMaximised = false;  // before it filled the screen
    bool verticalSync = false;
    bool hurriesOn = false;  // in this frame
    int targetFrameRate = 60;
    Steady::time_point lastPresent;
    double slept = 0;                   // see SleptTime
    std::vector<SDL_FingerID> fingers;  // what touches the window; its index is the touch's id
};
State state;

// The mouse takes part as one more finger with an id of its own, so a pressed button becomes a
// touch. NoFinger marks a free place in the list.
constexpr SDL_FingerID Mouse = -1, NoFinger = std::numeric_limits<SDL_FingerID>::min();

[[noreturn]] void FailToOpen(const char* what) {
    // The text is fetched before Close, whose own SDL calls could replace the error.
    std::string reason = fmt::format("{}: {}", what, SDL_GetError());
    Window::Close();
    throw std::runtime_error(reason);
}

// Where the desktop enlarges all that it shows, it counts in units of several pixels.
Vector2 PixelsPerUnit() {
    int width = 0, height = 0;
    SDL_GetWindowSize(state.window, &width, &height);
    // A window of 800 units that is drawn with 1600 pixels gives 2. A size of zero gives 1 instead
    // of a division by zero.
    return width > 0 && height > 0 ? Window::Size() / Vector2(width, height) : Vector2(1);
}

// Events count units from the upper left corner; a touch lies in the middle of its unit.
Vector2 ToPosition(int x, int y) {
    // Turns the y axis over, as positions count from the lower left corner. With 2 pixels per unit
    // and a height of 1200 pixels, a click at (10, 20) lies at (21, 41) from the top and becomes
    // (21, 1159).
    const Vector2 place = (Vector2(x, y) + 0.5f) * PixelsPerUnit();
    return {place.x, Window::Height() - place.y};
}

// Gives each finger the lowest free index and keeps it until the finger lifts. If A and B hold 0
// and 1 and A lifts, the next finger gets 0 while B stays 1; this is why places are marked free
// and not erased.
void FeedFinger(SDL_FingerID finger, TouchPhase phase, Vector2 position) {
    auto place = std::ranges::find(state.fingers, finger);
    if (place == state.fingers.end()) {
        // Drops the motion of a mouse without a pressed button, and what is left of a touch that
        // was cancelled when the focus went.
        if (phase != TouchPhase::Began) return;
        place = std::ranges::find(state.fingers, NoFinger);
        if (place == state.fingers.end()) place = state.fingers.insert(place, NoFinger);
        *place = finger;
    }
    Input::FeedTouch(static_cast<int>(place - state.fingers.begin()), phase, position);
    // The place is freed only after the end has been fed, which still needs the index.
    if (phase == TouchPhase::Ended) *place = NoFinger;
}

void TakeFinger(const SDL_TouchFingerEvent& finger) {
    // A touchpad reports places on the pad, not in the window, so only direct devices such as
    // touch screens count.
    if (SDL_GetTouchDeviceType(finger.touchId) != SDL_TOUCH_DEVICE_DIRECT) return;
    TouchPhase phase = finger.type == SDL_FINGERDOWN ? TouchPhase::Began
                       : finger.type == SDL_FINGERUP ? TouchPhase::Ended
                                                     : TouchPhase::Moved;
    // SDL gives fractions of the window from the top: a y of 0.25 becomes 0.75 of the height.
    FeedFinger(finger.fingerId, phase, Vector2{finger.x, 1 - finger.y} * Window::Size());
}

// Goes by the place of a key on the keyboard, not by the letter that the player's layout puts
// there.
Key ToKey(SDL_Scancode code) {
    auto offset = [code](Key first, SDL_Scancode firstCode) {
        // Relies on Key listing letters, digits from 1 to 9 and function keys in SDL's order: C
        // comes two after A in both. Digit 0 has its own case because SDL puts it after 9.
        return static_cast<Key>(static_cast<int>(first) + code - firstCode);
    };
    if (code >= SDL_SCANCODE_A && code <= SDL_SCANCODE_Z) return offset(Key::A, SDL_SCANCODE_A);
    if (code >= SDL_SCANCODE_1 && code <= SDL_SCANCODE_9) return offset(Key::Digit1, SDL_SCANCODE_1);
    if (code >= SDL_SCANCODE_F1 && code <= SDL_SCANCODE_F12) return offset(Key::F1, SDL_SCANCODE_F1);
    switch (code) {
        case SDL_SCANCODE_0:
            return Key::Digit0;
        case SDL_SCANCODE_ESCAPE:
        case SDL_SCANCODE_AC_BACK:
            return Key::Escape;
        case SDL_SCANCODE_RETURN:
        case SDL_SCANCODE_KP_ENTER:
            return Key::Enter;
        case SDL_SCANCODE_SPACE:
            return Key::Space;
        case SDL_SCANCODE_TAB:
            return Key::Tab;
        case SDL_SCANCODE_BACKSPACE:
            return Key::Backspace;
        case SDL_SCANCODE_DELETE:
            return Key::Delete;
        case SDL_SCANCODE_LEFT:
            return Key::Left;
        case SDL_SCANCODE_RIGHT:
            return Key::Right;
        case SDL_SCANCODE_UP:
            return Key::Up;
        case SDL_SCANCODE_DOWN:
            return Key::Down;
        case SDL_SCANCODE_HOME:
            return Key::Home;
        case SDL_SCANCODE_END:
            return Key::End;
        case SDL_SCANCODE_PAGEUP:
            return Key::PageUp;
        case SDL_SCANCODE_PAGEDOWN:
            return Key::PageDown;
        case SDL_SCANCODE_LSHIFT:
        case SDL_SCANCODE_RSHIFT:
            return Key::Shift;
        case SDL_SCANCODE_LCTRL:
        case SDL_SCANCODE_RCTRL:
            return Key::Control;
        case SDL_SCANCODE_LALT:
        case SDL_SCANCODE_RALT:
            return Key::Alt;
        default:
            return Key::None;
    }
}

void TakeWindowEvent(Uint8 event) {
    switch (event) {
        case SDL_WINDOWEVENT_SIZE_CHANGED:
            Input::SetWindowSize(Window::Size());
            break;
        case SDL_WINDOWEVENT_MINIMIZED:
            // Without a screen nobody could restore the window, and PauseWhileMinimised would wait
            // for that.
            state.minimised = !state.headless;
            break;
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_MAXIMIZED:
            state.minimised = false;
            break;
        case SDL_WINDOWEVENT_FOCUS_LOST:
            // The fingers may lift while another window has the focus, unseen here. With the list
            // cleared, their later motion is ignored until they press anew, and indices start from
            // 0 again.
            Input::CancelTouches();
            state.fingers.clear();
            Application::Raise(ApplicationEvent::FocusLost);
            break;
        case SDL_WINDOWEVENT_FOCUS_GAINED:
            Application::Raise(ApplicationEvent::FocusGained);
            break;
        default:
            break;
    }
}

// Serves both TakeEvents and the wait while the window is minimised.
void Take(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT:
            Application::Quit();
            break;
        case SDL_WINDOWEVENT:
            TakeWindowEvent(event.window.event);
            break;
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            // A held key that repeats comes as further presses.
            Input::FeedKey(ToKey(event.key.keysym.scancode), event.type == SDL_KEYDOWN);
            break;
        case SDL_TEXTINPUT:
            Input::FeedText(event.text.text);
            break;
        case SDL_MOUSEMOTION:
            Input::FeedPointer(ToPosition(event.motion.x, event.motion.y));
            FeedFinger(Mouse, TouchPhase::Moved, ToPosition(event.motion.x, event.motion.y));
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            // Only the left button acts as a finger; the pointer itself follows the motion with or
            // without a button.
            if (event.button.button != SDL_BUTTON_LEFT) break;
            FeedFinger(Mouse, event.type == SDL_MOUSEBUTTONDOWN ? TouchPhase::Began : TouchPhase::Ended,
                       ToPosition(event.button.x, event.button.y));
            break;
        case SDL_MOUSEWHEEL:
            Input::FeedWheel(event.wheel.preciseY);
            break;
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP:
            TakeFinger(event.tfinger);
            break;
        default:
            break;
    }
}

bool HasDirectTouchDevice() {
    for (int i = 0; i < SDL_GetNumTouchDevices(); i++)
        if (SDL_GetTouchDeviceType(SDL_GetTouchDevice(i)) == SDL_TOUCH_DEVICE_DIRECT) return true;
    return false;
}

// Unless both sizes are positive, both are replaced by an upright window of 9 to 16. A display
// with 1040 usable units leaves 1000 for the height and gives a width of 562; without a display it
// is 720 by 1280.
void ChooseSize(int& width, int& height) {
    if (width > 0 && height > 0) return;
    height = 1280;
    SDL_Rect display;
    constexpr int titleBar = 40;
    if (!state.headless && SDL_GetDisplayUsableBounds(0, &display) == 0) height = display.h - titleBar;
    width = height * 9 / 16;
}

// The driver maps a file of compiled shaders into memory. Where the disk has no room for a page of it, writing there ends the
// program, so a disk that is nearly full goes without.
void CacheShadersOnlyWithRoom() {
    constexpr uintmax_t enough = 64 << 20;  // bytes
    // The first variable that is set and not empty wins, in the order of the loop.
    std::filesystem::path folder;
    for (const char* name : {"MESA_SHADER_CACHE_DIR", "XDG_CACHE_HOME", "HOME"})
        if (const char* value = std::getenv(name); value && folder.empty()) folder = value;
    // The cache's folder may not exist yet, so the nearest existing one above it is asked. With an
    // error code nothing throws, and a failed question yields the largest number, which leaves the
    // cache on.
    std::error_code error;
    while (folder.has_relative_path() && !std::filesystem::exists(folder, error)) folder = folder.parent_path();
    if (std::filesystem::space(folder, error).available < enough) setenv("MESA_SHADER_CACHE_DISABLE", "true", true);
}

// When the display is gone, Xlib ends the program out of whatever is being drawn. What the player has is kept all the same.
void SaveWhenDisplayIsGone() {
    using Handler = int (*)(void* display);
    // RTLD_NOLOAD finds the library only if it is loaded already, so nothing happens on a desktop
    // where SDL doesn't use X11.
    void* library = dlopen("libX11.so.6", RTLD_LAZY | RTLD_NOLOAD);  // SDL has it open, if it is in use
    if (!library) return;
    if (auto* set = reinterpret_cast<Handler (*)(Handler)>(dlsym(library, "XSetIOErrorHandler"))) {
        set([](void*) -> int {
            // Xlib would end the program as soon as this returned. _Exit leaves at once, without
            // the destructors of static objects, which could still turn to the lost display.
            Log::Error("The display is gone.");
            Application::Raise(ApplicationEvent::Quit);
            Preferences::Save();
            std::_Exit(1);
        });
    }
    // Gives back only the reference taken by dlopen above; the handler stays set.
    dlclose(library);
}

// For how many seconds the computer has been asleep since it was switched on. Only one of the two clocks went on meanwhile.
double SleptTime() {
    auto secondsOf = [](clockid_t clock) {
        timespec time{};
        clock_gettime(clock, &time);
        return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
    };
    // CLOCK_BOOTTIME counts sleep and CLOCK_MONOTONIC doesn't. After 30 seconds of sleep the
    // difference has grown by 30.
    return secondsOf(CLOCK_BOOTTIME) - secondsOf(CLOCK_MONOTONIC);
}

// Who opens a laptop again sees the picture only after a while.
void PauseAfterSleep() {
    constexpr double shortest = 1;  // seconds
    const double slept = SleptTime();
    // Compares with the total at the last call and stores the new one in any case, so tiny
    // differences between the two readings don't add up over many frames.
    if (slept - std::exchange(state.slept, slept) < shortest) return;
    Application::Raise(ApplicationEvent::Pause);
    Application::Raise(ApplicationEvent::Resume);
}

void PauseWhileMinimised() {
    if (!state.minimised) return;
    Application::Raise(ApplicationEvent::Pause);
    // Present doesn't return meanwhile, so TakeEvents can't run; events are taken here, or the one
    // that restores the window would never be seen.
    while (state.minimised && !Application::IsQuitting()) {
        SDL_Event event;
        constexpr int longestWait = 100;  // ms: another thread may ask for the end
        if (SDL_WaitEventTimeout(&event, longestWait)) Take(event);
    }
    // Sleep during the wait is already covered by this pause. Without the new total,
    // PauseAfterSleep would raise a second one in the next frame.
    state.slept = SleptTime();
    // When the game is quitting, the window may still be minimised, and no Resume follows.
    if (!state.minimised) Application::Raise(ApplicationEvent::Resume);
}

struct FrameTime {
    Steady::duration length;
    bool endsWithBeat;  // with the next one of the display, which ends the wait
};

// With vertical sync a frame lasts a whole number of beats: after any other time, some would be seen for longer than others.
FrameTime TimeOfFrame() {
    constexpr std::chrono::nanoseconds second{1'000'000'000};
    // Stays all zero without vertical sync or when SDL doesn't know the display, which leads to 0
    // beats below.
    SDL_DisplayMode display{};
    if (state.verticalSync) SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(state.window), &display);
    // Rounds down, so the rate can be higher than the target: 144 Hz with a target of 60 gives 2
    // beats, or 72 frames a second. With a target of 30, a display of 60 Hz also gives 2, or 33.3
    // ms.
    const int beats = display.refresh_rate / state.targetFrameRate;
    // The display is slower than the target, or its rate is unknown. With vertical sync, the swap
    // then still waits for the beat.
    if (beats == 0) return {second / state.targetFrameRate, state.verticalSync};
    return {second * beats / display.refresh_rate, beats == 1};
}

Steady::time_point NextPresent() {
    constexpr std::chrono::milliseconds lead{2};  // before that beat
    const auto [length, endsWithBeat] = TimeOfFrame();
    // Where the swap waits for the beat, this thread wakes a little early so as not to miss it: at
    // 60 Hz, 14.7 ms after the last frame instead of 16.7. The minimum keeps the result from
    // falling before the last frame.
    return state.lastPresent + length - (endsWithBeat ? std::min<Steady::duration>(length, lead) : Steady::duration(0));
}

void WaitForFrameTime() {
    // A frame that comes too late starts the count anew from now, so lost time isn't made up by a
    // burst of short frames. If 16.7 ms were planned and 25 have passed, the next frame is counted
    // from 25.
    Steady::time_point next = NextPresent(), now = Steady::now();
    if (now < next) {
        std::this_thread::sleep_until(next);
        // Without that beat, frames keep theirs however late the system wakes this thread.
        now = TimeOfFrame().endsWithBeat ? Steady::now() : next;
    }
    state.lastPresent = now;
}

}  // namespace

void Window::Open(const WindowOptions& options) {
    state.keepsTime = options.keepsTime;
    if (options.headless) {
        // The highest priority wins even over a driver that the environment names.
        SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
        setenv("LIBGL_ALWAYS_SOFTWARE", "1", true);
        // Its threads write into fences that it has freed; see PendingDrawings, which holds them back. Nobody waits for the
        // picture here, so there is no need to rely on that.
        setenv("LP_NUM_THREADS", "0", false);
    }
    // This and the settings above go into the environment before SDL and the OpenGL driver are
    // loaded, as they look there when they start.
    CacheShadersOnlyWithRoom();
    // Otherwise SDL would report each touch as a mouse click too, and FeedFinger would count it
    // twice.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");  // some desktops would end their effects for all windows
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) FailToOpen("no display");
    // SDL may have settled for this driver on its own, when no other worked. A player who didn't
    // ask for that would wait for a window that never shows.
    state.headless = std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen";
    if (state.headless && !options.headless) {
        Window::Close();
        throw std::runtime_error("There is no display that can be reached; --headless plays without one.");
    }

    // SDL needs these before it creates the window, whose pixel format depends on them.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    int width = options.width, height = options.height;
    ChooseSize(width, height);
    state.window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                                    SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!state.window) FailToOpen("no window");
    state.context = SDL_GL_CreateContext(state.window);
    if (!state.context) FailToOpen("no OpenGL 3.3");
    SaveWhenDisplayIsGone();
    // The swap interval belongs to the current context, so this can't come before the context is
    // made.
    SetVerticalSync(!state.headless);
    // Time counts from here, so neither the opening nor any sleep before it affects the first
    // frame.
    state.lastPresent = Steady::now();
    state.slept = SleptTime();
    Input::SetWindowSize(Size());
}

// Also cleans up after an Open that failed halfway, hence the checks. The context goes before the
// window it was made for.
void Window::Close() {
    if (state.context) SDL_GL_DeleteContext(state.context);
    if (state.window) SDL_DestroyWindow(state.window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    state = {};
}

bool Window::IsOpen() {
    return state.window != nullptr;
}

void Window::SetIcon(int width, int height, std::vector<Color32> pixels) {
    // Expects the bottom row first, whereas SDL wants the top one first. The rows are swapped from
    // the outside in, and the middle one of an odd height stays. The pixels came by value, so the
    // caller's are untouched.
    for (int low = 0, high = height - 1; low < high; low++, high--)
        std::swap_ranges(&pixels[low * width], &pixels[low * width] + width, &pixels[high * width]);
    // The surface uses the pixels in place, 4 bytes each, so the vector must live until it is
    // freed. SDL makes its own copy for the icon.
    SDL_Surface* surface =
        SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), width, height, 32, 4 * width, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(state.window, surface);
    SDL_FreeSurface(surface);
}

void Window::ShowMessage(const std::string& title, const std::string& text) {
    // In a locale that the system lacks, only English letters would show.
    if (!std::setlocale(LC_CTYPE, "") || std::string_view(nl_langinfo(CODESET)) != "UTF-8") setenv("LC_ALL", "C.UTF-8", true);
    // The box breaks no lines itself, and could grow wider than the screen.
    const std::string lines = std::regex_replace(text, std::regex("([.?]) |(。)(?=[^\n])"), "$1$2\n");
    // "Not found. Try again? Yes" is shown on three lines, while "3.3" stays whole, since a stop
    // must be followed by a space. After the Chinese stop no space is needed. Having no parent,
    // the box works without a window too.
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), lines.c_str(), nullptr);
}

bool Window::IsHeadless() {
    return state.headless;
}

int Window::Width() {
    int width = 0;
    // Counts pixels, not the desktop's units; without a window it is 0.
    if (state.window) SDL_GL_GetDrawableSize(state.window, &width, nullptr);
    return width;
}
int Window::Height() {
    int height = 0;
    if (state.window) SDL_GL_GetDrawableSize(state.window, nullptr, &height);
    return height;
}

Window::Area Window::SafeArea() {
    return {Vector2{0}, Size()};
}

float Window::PixelsPerCentimetre() {
    constexpr float otherwise = 40, lowest = 20, highest = 400, centimetresPerInch = 2.54f;
    if (!state.window) return otherwise;
    const float perUnit = PixelsPerUnit().x;
    float unitsPerInch = 0;
    // Leaves 0 when SDL doesn't know, which falls below the lowest value and leads to the
    // fallback.
    SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(state.window), &unitsPerInch, nullptr, nullptr);
    const float perCentimetre = unitsPerInch * perUnit / centimetresPerInch;
    // 96 units per inch at 2 pixels per unit give 75.6 pixels per centimetre. Displays can report
    // nonsense, so a value out of range is replaced by 40 per unit's pixel, here 80.
    return perCentimetre >= lowest && perCentimetre <= highest ? perCentimetre : otherwise * perUnit;
}

int Window::TargetFrameRate() {
    return state.targetFrameRate;
}
void Window::SetTargetFrameRate(int framesPerSecond) {
    // TimeOfFrame divides by this, so it must not be 0.
    state.targetFrameRate = std::max(framesPerSecond, 1);
}
bool Window::HasVerticalSync() {
    return state.verticalSync;
}
void Window::SetVerticalSync(bool on) {
    // Remembers what the driver agreed to, not what was asked: if it refuses, frames are timed by
    // the clock alone.
    state.verticalSync = SDL_GL_SetSwapInterval(on ? 1 : 0) == 0 && on;
}

void Window::SetSize(int width, int height) {
    if (state.headless) return;
    // The caller counts pixels, SDL units: at 2 pixels per unit, a width of 1600 asks for 800.
    const glm::ivec2 units = glm::round(Vector2(width, height) / PixelsPerUnit());
    SDL_SetWindowSize(state.window, units.x, units.y);
}
bool Window::IsFullScreen() {
    // This flag includes the bit of ordinary full screen, so either kind counts.
    return state.window && (SDL_GetWindowFlags(state.window) & SDL_WINDOW_FULLSCREEN_DESKTOP) != 0;
}
void Window::SetFullScreen(bool on) {
    if (state.headless || on == IsFullScreen()) return;
    // Has to be read before the window fills the screen, as the flag may change with it.
    if (on) state.wasMaximised = (SDL_GetWindowFlags(state.window) & SDL_WINDOW_MAXIMIZED) != 0;
    SDL_SetWindowFullscreen(state.window, on ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
    if (!on && state.wasMaximised) SDL_MaximizeWindow(state.window);
}

void Window::TakeEvents() {
    SDL_Event event;
    while (SDL_PollEvent(&event)) Take(event);
    // Asked anew each time, since a touch screen can be plugged in or removed while the game runs.
    Input::SetTouchScreen(HasDirectTouchDevice());
    // While nobody types, an input method would only take keys from the game, and a screen keyboard cover it.
    const bool isTyping = SDL_IsTextInputActive();
    // Switches only when the wish differs from the present state, not in every frame.
    if (Input::IsTextRead() != isTyping) isTyping ? SDL_StopTextInput() : SDL_StartTextInput();
}

void Window::HurryOn() {
    // Holds for the next Present only. A game that doesn't keep time shows all its frames, so the
    // wish has no effect there.
    state.hurriesOn = state.keepsTime;
}

void Window::Present() {
    // Leaves out the picture and the wait while the next frame isn't due yet, so the game can go
    // straight on with its next step. Once it is due, the picture is shown as usual. The wish is
    // used up either way.
    if (std::exchange(state.hurriesOn, false) && Steady::now() < NextPresent()) return;
    SDL_GL_SwapWindow(state.window);
    PauseAfterSleep();
    PauseWhileMinimised();
    // Comes after the pauses: however long they took, WaitForFrameTime then finds the frame
    // overdue and counts from now.
    if (state.keepsTime) WaitForFrameTime();
}

}  // namespace engine
