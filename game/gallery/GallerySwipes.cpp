/*
 * Turns key presses and the way of one finger into this frame's moves. The finger, its start point
 * and its last direction are kept between calls, so Read has to be called in each frame.
 */
#include "game/gallery/GallerySwipes.h"

#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Graphic.h"

namespace game {

namespace {

// At a height of 1000 the finger has to go more than 30.
constexpr float SwipeLength = 0.03f;  // share of the window's height

constexpr std::pair<Key, GalleryMove> keys[] = {
    {Key::Left, GalleryMove::Left}, {Key::Right, GalleryMove::Right}, {Key::Up, GalleryMove::Up}, {Key::Down, GalleryMove::Down}};

bool IsOnInterface(Vector2 point) {
    static std::vector<Ref<Graphic>> hits;  // kept for its memory
    EventSystem::Raycast(point, hits);
    return !hits.empty();
}

GalleryMove DirectionOf(Vector2 way) {
    // An exact diagonal counts as vertical.
    if (std::abs(way.x) > std::abs(way.y)) return way.x < 0 ? GalleryMove::Left : GalleryMove::Right;
    return way.y < 0 ? GalleryMove::Down : GalleryMove::Up;
}

}  // namespace

const std::vector<GalleryMove>& GallerySwipes::Read() {
    moves.clear();
    for (auto [key, move] : keys)
        if (Input::WentDown(key)) moves.push_back(move);

    for (const Touch& touch : Input::Touches()) {
        if (touch.phase == TouchPhase::Began) {
            if (IsOnInterface(touch.position)) continue;
            finger = touch.id;
            start = touch.position;
            // So that a new finger may repeat the direction of the one before.
            last = GalleryMove::None;
        }
        if (touch.id != finger) continue;
        GalleryMove move = DirectionOf(touch.position - start);
        if (move == last) {  // a long swipe is still one
            // The start goes along, so a turn is measured from where the finger turns, not from
            // where it first touched.
            start = touch.position;
        } else if (glm::distance(touch.position, start) > SwipeLength * Canvas::ScreenSize().y) {
            start = touch.position;
            last = move;
            moves.push_back(move);
        }
        if (touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled) finger = -1;
    }
    return moves;
}

}  // namespace game
