/*
 * Moves the content's node within its parent's rectangle, by dragging, wheel, gliding or code.
 * SpanOf measures view and content along one axis in the same space, and WayBack tells how far the
 * content is off its ends; nearly all movement is corrected by these two. OnDrag places the
 * content, while OnLateUpdate measures its speed, lets it glide once released and tells listeners
 * of a new position.
 */
#include "engine/ui/ScrollView.h"

#include "engine/core/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"

namespace engine {

namespace {

constexpr float SpeedLeftAfterSecond = 0.135f;
constexpr float SlowestGlide = 5;        // units a second
constexpr float SlowestSeenGlide = 150;  // units a second; one can aim at what moves slower
constexpr float WayPerWheelStep = 120;   // units
constexpr float ReturnRate = 14;         // of an overshoot, a second
constexpr float OvershootResistance = 0.55f;
constexpr float Tolerance = 0.01f;  // units: what rounding leaves

// How far content that is pulled beyond its end by `way` really goes.
float Stretched(float way, float viewSize) {
    // Grows ever more slowly and never reaches viewSize: in a view of 500, a pull of 100 gives
    // about 50.
    float stretched = viewSize * (1 - 1 / (std::abs(way) * OvershootResistance / viewSize + 1));
    return std::copysign(stretched, way);
}

}  // namespace

const Rectangle* ScrollView::View() const {
    const Node* parent = content ? content->node->Parent() : nullptr;
    return parent ? parent->Get<Rectangle>() : nullptr;
}

ScrollView::Span ScrollView::SpanOf(int axis) const {
    const Rectangle* view = View();
    if (!view) return {0, 0, 0, 0};
    Rect outer = view->Area(), inner = content->Area();
    float place = content->node->LocalPosition()[axis], scale = content->node->LocalScale()[axis];
    // The content's edges are in its own space; scale and position bring them into that of the
    // view.
    return {outer.min[axis], outer.max[axis], place + inner.min[axis] * scale, place + inner.max[axis] * scale};
}

float ScrollView::Span::WayBack(int axis) const {
    float toMin = viewMin - min, toMax = viewMax - max, way = 0;
    // Content that is no larger than the view is held at the left, or at the top.
    if (Room() <= 0)
        way = axis == 0 ? toMin : toMax;
    else if (toMin < 0)
        way = toMin;
    else if (toMax > 0)
        way = toMax;
    return std::abs(way) < Tolerance ? 0 : way;
}

Vector2 ScrollView::Position() const {
    Span x = SpanOf(0), y = SpanOf(1);
    // The share of the room that is hidden at the lower end: a view from 0 to 100 over content
    // from -30 to 150 has room 80 and position 0.375. Without room it is the left and the top end,
    // and nothing is divided by zero.
    return {x.Room() > 0 ? (x.viewMin - x.min) / x.Room() : 0, y.Room() > 0 ? (y.viewMin - y.min) / y.Room() : 1};
}

void ScrollView::SetPosition(Vector2 value) {
    if (!View()) return;
    Stop();
    Vector3 place = content->node->LocalPosition();
    for (int axis = 0; axis < 2; axis++) {
        Span span = SpanOf(axis);
        place[axis] += span.Room() > 0 ? span.viewMin - span.min - value[axis] * span.Room() : span.WayBack(axis);
    }
    content->node->SetLocalPosition(place);
}

bool ScrollView::IsGliding() const {
    return glm::length(velocity) > SlowestSeenGlide;
}

void ScrollView::OnDragBegin(const PointerEvent& event) {
    if (!View()) return;
    dragged = true;
    grip = Vector2(content->node->LocalPosition()) - Canvas::Of(node)->FromScreen(event.position, View()->node);
    lastPlace = Vector2(content->node->LocalPosition());
}

void ScrollView::OnDrag(const PointerEvent& event) {
    const Rectangle* view = View();
    if (!view || !dragged) return;
    // Reckoned from the grip and not from the last place, so resistance does not add up: the
    // content leaves its end just when the pointer has come back that far.
    Vector2 wanted = Canvas::Of(node)->FromScreen(event.position, view->node) + grip;
    Vector3 place = content->node->LocalPosition();
    for (int axis = 0; axis < 2; axis++) {
        if (!Moves(axis)) continue;
        Span span = SpanOf(axis);
        float way = wanted[axis] - place[axis];
        // The span is moved to where the pointer wants the content, to see how far that would
        // overshoot.
        span.min += way;
        span.max += way;
        float back = span.WayBack(axis);
        place[axis] = wanted[axis] + back;
        // The line before put the content exactly at its end. Taking off the stretched way, which
        // has the sign of `back`, lets it stand out again by a part: wanted 100 beyond the end of
        // a view of 500, it goes about 50.
        if (movement == ScrollMovement::Elastic && back != 0) place[axis] -= Stretched(back, view->Extent()[axis]);
    }
    content->node->SetLocalPosition(place);
}

void ScrollView::OnWheel(float turned) {
    if (!View()) return;
    Stop();
    int axis = vertical ? 1 : 0;
    if (!Moves(axis)) return;
    // Turning up lowers the content, so that what is above comes into view.
    Move(axis, (axis == 1 ? -turned : turned) * WayPerWheelStep);
}

void ScrollView::ScrollTo(const Rectangle& part, float below) {
    const Rectangle* view = View();
    if (!view) return;
    Layout::UpdateAll();  // it may have come in this frame
    Stop();
    const Vector3 top = view->node->PointToLocal(part.node->PointToWorld({0, part.Area().max.y, 0}));
    // With the view's upper edge at 300, `below` 20 and the part's top at 100, the content goes up
    // by 180, unless its end comes first.
    Move(1, view->Area().max.y - below - top.y);
}

void ScrollView::Shift(Vector2 way) {
    if (!View()) return;
    content->node->SetLocalPosition(content->node->LocalPosition() + Vector3(way, 0));
    // Without this the next OnDrag would undo the shift, and without the next line OnLateUpdate
    // would take it for speed of the finger.
    grip += way;
    lastPlace += way;
}

// Not beyond the ends.
void ScrollView::Move(int axis, float way) {
    Vector3 place = content->node->LocalPosition();
    place[axis] += way;
    // SpanOf reads the node, so it must stand at the new place before the way back is measured.
    content->node->SetLocalPosition(place);
    place[axis] += SpanOf(axis).WayBack(axis);
    content->node->SetLocalPosition(place);
}

void ScrollView::Glide(int axis, float seconds, float& place) {
    float back = SpanOf(axis).WayBack(axis);
    float& speed = velocity[axis];
    if (back != 0) {
        bool elastic = movement == ScrollMovement::Elastic;
        speed *= elastic ? std::exp(-ReturnRate * seconds) : 0;
        // Elastic content covers the same share of the way in equal times, about a fifth per frame
        // at 60 frames a second. As that alone would never arrive, the last half unit is done in
        // one step. Clamped content is back at once.
        float share = elastic && std::abs(back) > 0.5f ? 1 - std::exp(-ReturnRate * seconds) : 1;
        place += speed * seconds + back * share;
        return;
    }
    // The power makes the loss of speed independent of the frame rate.
    speed *= std::pow(SpeedLeftAfterSecond, seconds);
    if (std::abs(speed) < SlowestGlide) speed = 0;
    place += speed * seconds;
}

void ScrollView::OnLateUpdate() {
    float seconds = Time::UnscaledDelta();
    // The speed below is divided by the seconds.
    if (!View() || seconds <= 0) return;
    Vector3 before = content->node->LocalPosition(), place = before;
    if (dragged) {
        Vector2 speed = (Vector2(place) - lastPlace) / seconds;
        // Follows the measured speed gradually, by a sixth per frame at 60 frames a second, so one
        // jerky frame does not decide the glide. A finger that rests before it lifts lets the
        // speed fade.
        velocity += (speed - velocity) * std::min(1.0f, seconds * 10);
        lastPlace = Vector2(place);
    } else {
        for (int axis = 0; axis < 2; axis++)
            if (Moves(axis)) Glide(axis, seconds, place[axis]);
        if (place != before) content->node->SetLocalPosition(place);
    }
    Vector2 position = Position();
    if (position == known) return;
    // Set before the call, so that a listener's own scrolling is noticed in the next frame.
    known = position;
    onScroll.Call(position);
}

}  // namespace engine
