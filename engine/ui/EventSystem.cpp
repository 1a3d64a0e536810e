/*
 * Follows each touch from its beginning to its end and tells components about presses, drags and
 * clicks, besides the hovering mouse and the wheel. TakeTouches leads a touch through Press, Move
 * and Finish; Press settles who takes part by a raycast and a climb from the node that was hit.
 * Takers are held as references, and Tell skips one that is gone. The pointers and the hovered
 * component are shared by all event systems; the current one switches events on and gives the
 * threshold.
 */
#include "engine/ui/EventSystem.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Gui.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Raycaster.h"

namespace engine {

namespace {

// One that is down.
struct Pointer {
    int id = 0;
    Vector2 start{0};
    Ref<Component> pressed, clicked, dragged;  // who took its down, who may get a click, who gets a drag
    bool drags = false;
};

Ref<EventSystem> current;
std::vector<Pointer> pointers;
std::vector<Ref<Graphic>> found;  // kept for its memory
Ref<Component> hovered;           // that the mouse lies over
Vector2 hoverPlace{0};            // where the pointer was last

// ---------------------------------------------------------------------------------------------------- raycast

class Search {
public:
    Search(Vector2 point, std::vector<Ref<Graphic>>& hits) : point(point), hits(hits) {}

    void In(const Canvas& canvas) {
        uppermost = Canvas::Of(canvas.node);
        self = &canvas;
        // The nearest canvas above that has a raycaster decides whether touches reach this one.
        // The climb still goes on to the root, as a mask further up may hide the point.
        bool reached = false, decided = false;
        for (const Node* above = canvas.node->Parent(); above; above = above->Parent()) {
            if (!IsSeenThrough(above)) return;
            auto* raycaster = decided ? nullptr : RaycasterOf(above);
            if (raycaster) reached = raycaster->IsEnabled(), decided = true;
        }
        Below(canvas.node, reached);
    }

private:
    static Raycaster* RaycasterOf(const Node* node) { return node->Get<Canvas>() ? node->Get<Raycaster>() : nullptr; }

    bool Hits(const Node* node) const {
        auto* rectangle = node->Get<Rectangle>();
        return rectangle && rectangle->Area().Contains(uppermost->FromScreen(point, node));
    }

    // Whether no mask on the node hides the point.
    bool IsSeenThrough(const Node* node) const {
        auto* mask = node->Get<Mask>();
        return !mask || !mask->Cuts() || Hits(node);
    }

    void Below(const Node* node, bool reached) {
        if (auto* canvas = node->Get<Canvas>()) {
            // The same rule as in Canvas::DrawBelow: what has an order of its own is searched in
            // its own turn.
            if (canvas != self && (canvas->ownOrder || !canvas->IsEnabled())) return;
            if (auto* raycaster = node->Get<Raycaster>()) reached = raycaster->IsEnabled();
        }
        if (!IsSeenThrough(node)) return;
        // A node is noted before its children, hence in the order of drawing; Raycast turns the
        // list round to put the topmost first.
        if (reached)
            if (auto* graphic = node->Get<Graphic>(); graphic && graphic->touchable && graphic->IsEnabled() && Hits(node))
                hits.push_back(graphic);
        for (const Node* child : node->Children())
            if (child->IsActive()) Below(child, reached);
    }

    Vector2 point;
    std::vector<Ref<Graphic>>& hits;
    const Canvas *uppermost = nullptr, *self = nullptr;
};

// ---------------------------------------------------------------------------------------------------- events

// The first that takes events of this kind, on a node or above it.
template <class T>
Component* TakerOf(const Node* node) {
    // A disabled taker is passed over and the climb goes on, so a hit on a child can end at a
    // component of its parent.
    for (; node; node = node->Parent())
        for (Component* component : node->Components())
            if (component->IsEnabled() && As<T>(component)) return component;
    return nullptr;
}

const Node* NodeAt(Vector2 point) {
    EventSystem::Raycast(point, found);
    // The topmost graphic alone decides: it hides what lies behind, even if the climb from it
    // finds no taker.
    return found.empty() ? nullptr : found.front()->node;
}

// Tells a taker, if there still is one.
template <class T, class Event>
void Tell(const Ref<Component>& taker, void (T::*hear)(Event), std::type_identity_t<Event> event) {
    Component* component = taker.Get();
    if (!component) return;
    // An exception from a handler is logged and goes no further, so the remaining events are still
    // told.
    try {
        (As<T>(component)->*hear)(event);
    } catch (...) {
        Log::CurrentException(fmt::format("a pointer event for {}", component->node->Path()));
    }
}

void Press(Pointer& pointer, Vector2 position) {
    const Node* node = NodeAt(position);
    pointer.start = position;
    pointer.pressed = TakerOf<PressTaker>(node);
    pointer.clicked = TakerOf<ClickTaker>(node);
    pointer.dragged = TakerOf<DragTaker>(node);
    // A touch on something that still glides goes to the drag taker alone and brings no press or
    // click.
    if (pointer.dragged && As<DragTaker>(pointer.dragged.Get())->IsGliding()) pointer.pressed = pointer.clicked = {};
    PointerEvent event{pointer.id, position, position};
    Tell(pointer.dragged, &DragTaker::OnDragPossible, event);
    Tell(pointer.pressed, &PressTaker::OnPointerDown, event);
}

void Release(Pointer& pointer, const PointerEvent& event) {
    Tell(pointer.pressed, &PressTaker::OnPointerUp, event);
    // Emptied so that the up is told once, although Finish calls Release again after a drag.
    pointer.pressed = {};
}

void Move(Pointer& pointer, const PointerEvent& event, int threshold) {
    if (!pointer.drags) {
        const Vector2 way = event.position - pointer.start;
        // The part of the way that lies within the threshold. With 10 pixels and a way of 40 it is
        // 0.25, so the drag begins a quarter along; 1 or more means that it hasn't begun. The
        // lower bound keeps a way of zero from dividing by zero.
        const float share = static_cast<float>(threshold) / std::max(glm::length(way), 0.01f);
        if (!pointer.dragged || share >= 1) return;
        pointer.drags = true;
        // Another component that took the down gets its up now; if the dragged one took it, the up
        // waits for Finish.
        if (pointer.pressed != pointer.dragged) Release(pointer, event);
        // Where it left the threshold behind: a quick drag has gone far beyond within a frame.
        PointerEvent begin = event;
        begin.position = pointer.start + way * share;
        Tell(pointer.dragged, &DragTaker::OnDragBegin, begin);
    }
    Tell(pointer.dragged, &DragTaker::OnDrag, event);
}

// Gives true when somebody took a click.
bool Finish(Pointer& pointer, const PointerEvent& event, bool cancelled) {
    Release(pointer, event);
    if (pointer.drags) Tell(pointer.dragged, &DragTaker::OnDragEnd, event);
    if (pointer.drags || cancelled || !pointer.clicked) return false;
    // A click needs the same taker at the end as at the beginning, so sliding off a button before
    // letting go doesn't click it.
    if (pointer.clicked != TakerOf<ClickTaker>(NodeAt(event.position))) return false;
    Tell(pointer.clicked, &ClickTaker::OnPointerClick, event);
    return true;
}

// Only a mouse moves without touching.
void Hover() {
    const Vector2 place = Input::PointerPosition();
    // The place is stored even if the rest is skipped. While the pointer rests nothing is
    // searched, so what moves below it isn't noticed until the pointer moves.
    if (place == std::exchange(hoverPlace, place) || !Input::Touches().empty()) return;
    const Ref<Component> over = Gui::Covers(place) ? nullptr : TakerOf<HoverTaker>(NodeAt(place));
    if (over == hovered) return;
    // `hovered` is already the new one when the handlers run; the old is told before the new.
    Tell(std::exchange(hovered, over), &HoverTaker::OnHover, false);
    Tell(over, &HoverTaker::OnHover, true);
}

// Who took a down waits for its up.
void CancelAll() {
    for (Pointer& pointer : pointers) Finish(pointer, {pointer.id, pointer.start, pointer.start}, true);
    pointers.clear();
}

}  // namespace

EventSystem* EventSystem::Current() {
    return current.Get();
}

void EventSystem::OnEnable() {
    current = this;
}

void EventSystem::OnDisable() {
    // One that has been replaced meanwhile must not end the events of its successor.
    if (current == this) current = {};
}

void EventSystem::Raycast(Vector2 point, std::vector<Ref<Graphic>>& hits) {
    hits.clear();
    if (!current) return;
    Search search(point, hits);
    for (const Canvas* canvas : Canvas::InOrder()) search.In(*canvas);
    std::ranges::reverse(hits);
}

bool EventSystem::Click(const Node* node) {
    const Canvas* canvas = Canvas::Of(node);
    auto* rectangle = canvas ? node->Get<Rectangle>() : nullptr;
    if (!rectangle) return false;
    Vector2 position = canvas->ToScreen(rectangle->Area().Center(), node);
    Pointer pointer{.id = -1};
    Press(pointer, position);
    return Finish(pointer, {pointer.id, position, position}, false);
}

void EventSystem::TakeTouches() {
    if (!current) return CancelAll();
    Hover();
    if (float turned = Input::Wheel(); turned != 0 && !Gui::Covers(Input::PointerPosition())) {
        Ref<Component> taker = TakerOf<WheelTaker>(NodeAt(Input::PointerPosition()));
        Tell(taker, &WheelTaker::OnWheel, turned);
    }
    for (const Touch& touch : Input::Touches()) {
        if (!current) return;  // a handler has ended it
        auto pointer = std::ranges::find(pointers, touch.id, &Pointer::id);
        if (touch.phase == TouchPhase::Began) {
            if (pointer == pointers.end()) pointer = pointers.emplace(pointers.end());
            *pointer = {.id = touch.id};
            Press(*pointer, touch.position);
            continue;
        }
        // Its beginning wasn't followed here, for instance because it came while no event system
        // was enabled.
        if (pointer == pointers.end()) continue;
        PointerEvent event{touch.id, touch.position, pointer->start};
        bool cancelled = touch.phase == TouchPhase::Cancelled;
        // An ending touch is moved first, so a quick drag may begin, go on and end within one
        // frame.
        if (!cancelled && touch.phase != TouchPhase::Stationary) Move(*pointer, event, current->dragThreshold);
        if (!cancelled && touch.phase != TouchPhase::Ended) continue;
        Finish(*pointer, event, cancelled);
        pointers.erase(pointer);
    }
}

}  // namespace engine
