/*
 * Turns a sideways drag into degrees for a stand, which is held from the drag's beginning until
 * LetGo.
 */
#include "game/ui/menu/TurnTouch.h"

#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"

namespace game {

namespace {
constexpr float DegreesAWindowHeight = 700;  // of a drag
}  // namespace

void TurnTouch::OnDragBegin(const PointerEvent& event) {
    last = event.position.x;
    held = table ? table : Ref(World::First<Turntable>());
    if (held) held->Hold(true);
}

void TurnTouch::OnDrag(const PointerEvent& event) {
    // Dragging a tenth of the window's height gives 70 degrees, whatever the window's width.
    if (held) held->Turn((last - event.position.x) / Canvas::ScreenSize().y * DegreesAWindowHeight);
    last = event.position.x;
}

// Emptying held makes a second call, from OnDisable after OnDragEnd, do nothing.
void TurnTouch::LetGo() {
    if (held) held->Hold(false);
    held = {};
}

}  // namespace game
