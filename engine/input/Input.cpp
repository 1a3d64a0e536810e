/*
 * Gathers touches, keys, pointer, wheel and text as they are fed, and shows them frame by frame.
 * The Feed methods only add to what waits; BeginFrame moves it into the part of `state` that the
 * getters read. A touch gets one new phase a frame and a key one change, and what doesn't fit
 * waits for the next frame in its order. Play loads timed events, which BeginFrame feeds through
 * the same methods once they are due.
 */
#include "engine/input/Input.h"

#include <algorithm>
#include <array>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <stdexcept>
#include <utility>

#include "engine/core/Time.h"

namespace engine {

namespace {

struct KeyEvent {
    Key key;
    bool down;
};

struct TimedEvent {
    double time;
    std::optional<KeyEvent> key;
    Touch touch;  // its position as a share of the window
};

struct State {
    // ---- what this frame shows
    std::vector<Touch> touches, taken;
    // Both are indexed by Key. `changed` together with `down` tells WentDown from WentUp.
    std::array<bool, static_cast<size_t>(Key::Count)> down{}, changed{};
    Vector2 pointer{0};
    float wheel = 0;
    std::string text;
    bool isTextRead = false;
    bool isKeyboardInUse = false;

    // ---- what waits for the next one
    std::vector<Touch> waitingTouches;
    std::vector<KeyEvent> waitingKeys;
    Vector2 nextPointer{0};
    float nextWheel = 0;
    std::string nextText;
    std::vector<Touch> held;  // what has begun and not ended, once all that waits is shown

    std::vector<TimedEvent> played;  // by time, the next one last
    double playedSince = 0;
};
State state;
Vector2 windowSize{1};
bool hasTouchScreen = false;

bool IsOver(const Touch& touch) {
    return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled;
}

// False when the touch already has its phase for this frame.
bool Show(const Touch& next) {
    // Taken touches are looked up first, so the later phases of a touch follow it into that list
    // instead of starting it anew among the others.
    bool isTaken = std::ranges::find(state.taken, next.id, &Touch::id) != state.taken.end();
    std::vector<Touch>& touches = isTaken ? state.taken : state.touches;
    auto shown = std::ranges::find(touches, next.id, &Touch::id);
    if (shown == touches.end()) {
        touches.push_back(next);
        state.isKeyboardInUse = false;
        return true;
    }
    // Stationary means that BeginFrame has reset the phase and nothing new has been shown since.
    if (shown->phase != TouchPhase::Stationary) return false;
    *shown = next;
    return true;
}

// False when the key has already changed in this frame. Down and up between two frames thus show
// in two frames. A repeated down for a held key is used up without counting as a change, so
// WentDown isn't true again.
bool Show(KeyEvent next) {
    auto index = static_cast<size_t>(next.key);
    if (state.changed[index]) return false;
    // Compares with the old state, so it must come before the next line.
    state.changed[index] = state.down[index] != next.down;
    state.down[index] = next.down;
    if (next.down) state.isKeyboardInUse = true;
    return true;
}

// What is refused stays in its order. Once one event of a touch or key is refused, its later ones
// are refused too, so none overtakes another.
template <class Event>
void ShowWaiting(std::vector<Event>& waiting) {
    std::vector<Event> later;
    for (const Event& event : waiting)
        if (!Show(event)) later.push_back(event);
    waiting = std::move(later);
}

// Its errors lack file and line, which Play puts in front.
TimedEvent ParseLine(const std::string& line) {
    std::istringstream words(line);
    TimedEvent event{};
    std::string action, name, direction, more;
    // If the time can't be read, `action` stays empty and ends in the error about what was
    // expected.
    words >> event.time >> action;
    if (action == "key") {
        words >> name >> direction;
        auto key = Parse<Key>(name);
        if (!key || *key == Key::None || *key == Key::Count) throw std::runtime_error("no key has the name \"" + name + "\"");
        if (direction != "down" && direction != "up") throw std::runtime_error("a key goes \"down\" or \"up\"");
        event.key = KeyEvent{*key, direction == "down"};
    } else {
        if (action == "down")
            event.touch.phase = TouchPhase::Began;
        else if (action == "move")
            event.touch.phase = TouchPhase::Moved;
        else if (action == "up")
            event.touch.phase = TouchPhase::Ended;
        else
            throw std::runtime_error("expected a time, then \"down\", \"move\", \"up\" or \"key\"");
        words >> event.touch.id >> event.touch.position.x >> event.touch.position.y;
        if (!words) throw std::runtime_error("expected the touch's number and its place as two shares of the window");
    }
    if (words >> more) throw std::runtime_error("too much: \"" + more + "\"");
    return event;
}

// The list is sorted with the next event last, so each is taken cheaply from the end. Places are
// scaled by the window's size at this moment: 0.5 0.3 in a window of 800 by 600 is 400, 180.
void FeedPlayed() {
    while (!state.played.empty() && state.played.back().time <= Time::UnscaledNow() - state.playedSince) {
        // A copy, since pop_back destroys the element.
        const TimedEvent event = state.played.back();
        state.played.pop_back();
        if (event.key)
            Input::FeedKey(event.key->key, event.key->down);
        else
            Input::FeedTouch(event.touch.id, event.touch.phase, event.touch.position * windowSize);
    }
}

}  // namespace

const std::vector<Touch>& Input::Touches() {
    return state.touches;
}
const std::vector<Touch>& Input::TakenTouches() {
    return state.taken;
}
// The touch keeps its phase of this frame. A number that isn't listed, or is already taken,
// changes nothing.
void Input::Take(int id) {
    auto touch = std::ranges::find(state.touches, id, &Touch::id);
    if (touch == state.touches.end()) return;
    state.taken.push_back(*touch);
    state.touches.erase(touch);
}
bool Input::HasTouchScreen() {
    return hasTouchScreen;
}
bool Input::IsKeyboardInUse() {
    return state.isKeyboardInUse;
}
bool Input::WentDown(Key key) {
    auto index = static_cast<size_t>(key);
    return state.changed[index] && state.down[index];
}
bool Input::IsDown(Key key) {
    return state.down[static_cast<size_t>(key)];
}
bool Input::WentUp(Key key) {
    auto index = static_cast<size_t>(key);
    return state.changed[index] && !state.down[index];
}
Vector2 Input::PointerPosition() {
    return state.pointer;
}
float Input::Wheel() {
    return state.wheel;
}
// Reading leaves a mark for IsTextRead, which therefore depends on who has asked earlier in the
// frame.
const std::string& Input::TypedText() {
    state.isTextRead = true;
    return state.text;
}
bool Input::IsTextRead() {
    return state.isTextRead;
}

// Follows in `held` which touches will be down once all that waits is shown, and drops what
// doesn't fit: a second start of a held touch, or a move or end of one that isn't held.
void Input::FeedTouch(int id, TouchPhase phase, Vector2 position) {
    const Touch next{id, phase, position};
    auto held = std::ranges::find(state.held, id, &Touch::id);
    bool isHeld = held != state.held.end();
    if (phase == TouchPhase::Stationary || isHeld == (phase == TouchPhase::Began)) return;
    if (phase == TouchPhase::Moved && held->position == position) return;

    if (phase == TouchPhase::Began)
        state.held.push_back(next);
    else if (IsOver(next))
        state.held.erase(held);
    else
        held->position = position;
    state.nextPointer = position;

    // Several moves between two frames are one.
    auto last = std::find_if(state.waitingTouches.rbegin(), state.waitingTouches.rend(),
                             [id](const Touch& touch) { return touch.id == id; });
    // Only the latest waiting event of this touch is looked at: down, move, move becomes down,
    // move, but a move is never merged across an end or a new start.
    if (phase == TouchPhase::Moved && last != state.waitingTouches.rend() && last->phase == TouchPhase::Moved)
        last->position = position;
    else
        state.waitingTouches.push_back(next);
}

void Input::FeedKey(Key key, bool down) {
    if (key != Key::None) state.waitingKeys.push_back({key, down});
}
void Input::FeedPointer(Vector2 position) {
    state.nextPointer = position;
}
void Input::FeedWheel(float turned) {
    state.nextWheel += turned;
}
void Input::FeedText(std::string_view text) {
    state.nextText += text;
}

void Input::CancelTouches() {
    // Goes through a copy, because FeedTouch removes each cancelled touch from state.held.
    for (const Touch& touch : std::vector(state.held)) FeedTouch(touch.id, TouchPhase::Cancelled, touch.position);
}

void Input::SetWindowSize(Vector2 pixels) {
    windowSize = pixels;
}
void Input::SetTouchScreen(bool present) {
    hasTouchScreen = present;
}

// Reads and checks the whole file before it changes `state`, so after an error an earlier file
// plays on. On success the new events replace those still to come.
void Input::Play(const std::string& file) {
    std::ifstream lines;
    // On some systems a directory can be opened as a stream, hence the test for a regular file.
    if (std::filesystem::is_regular_file(file)) lines.open(file);
    if (!lines.is_open()) throw std::runtime_error(file + ": can't be read");
    std::vector<TimedEvent> events;
    std::string line;
    for (int number = 1; std::getline(lines, line); number++) {
        if (line.find_first_not_of(" \t\r") == std::string::npos) continue;
        try {
            events.push_back(ParseLine(line));
        } catch (const std::runtime_error& error) {
            throw std::runtime_error(fmt::format("{}:{}: {}", file, number, error.what()));
        }
    }
    if (lines.bad()) throw std::runtime_error(file + ": can't be read");
    // Stable, so lines with the same time keep the file's order: a move and an up both at 2.1
    // arrive in that order. Reversing then puts the earliest at the end, where FeedPlayed takes
    // it.
    std::ranges::stable_sort(events, {}, &TimedEvent::time);
    std::ranges::reverse(events);
    state.played = std::move(events);
    state.playedSince = Time::UnscaledNow();
}

// Played events come first so that those now due can still show in this frame. A tap that fits
// between two frames is Began in this one, Ended in the next and gone in the third.
void Input::BeginFrame() {
    FeedPlayed();

    // Must come before ShowWaiting: Show accepts a new phase only for a touch that is new or
    // stationary.
    for (std::vector<Touch>* touches : {&state.touches, &state.taken}) {
        std::erase_if(*touches, IsOver);
        for (Touch& touch : *touches) touch.phase = TouchPhase::Stationary;
    }
    ShowWaiting(state.waitingTouches);
    // Show refuses keys marked as changed, so the marks are cleared before the waiting ones are
    // shown.
    state.changed.fill(false);
    ShowWaiting(state.waitingKeys);

    state.pointer = state.nextPointer;
    state.wheel = std::exchange(state.nextWheel, 0);
    state.text = std::exchange(state.nextText, "");
    state.isTextRead = false;
}

// The window's size and the touch screen flag lie outside `state` and stay.
void Input::Reset() {
    state = {};
}

}  // namespace engine
