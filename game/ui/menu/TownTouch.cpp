#include "game/ui/menu/TownTouch.h"

#include "engine/graphics/Camera.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "game/app/MainBase.h"
#include "game/ui/menu/Toy.h"

namespace game {

namespace {
constexpr float DegreesAWindowHeight = 700;  // of a drag
}  // namespace

void TownTouch::OnPointerUp(const PointerEvent& event) {
    const Camera* camera = MainBase::ActiveCamera.Get();
    if (dragged || !camera) return;
    const Vector3 eye = camera->node->Position();
    const Vector3 direction = camera->ViewportToWorld({camera->ScreenToViewport(event.position), 1}) - eye;
    Toy* touched = nullptr;
    float nearest = INFINITY;
    for (Toy* toy : World::All<Toy>())
        if (float distance = toy->DistanceTo(eye, direction); distance < nearest) touched = toy, nearest = distance;
    if (touched) touched->Touch();
}

void TownTouch::OnDragBegin(const PointerEvent& event) {
    dragged = true;
    last = event.position.x;
    table = World::First<Turntable>();
    if (table) table->Hold(true);
}

void TownTouch::OnDrag(const PointerEvent& event) {
    if (table) table->Turn((last - event.position.x) / Canvas::ScreenSize().y * DegreesAWindowHeight);
    last = event.position.x;
}

void TownTouch::LetGo() {
    if (table) table->Hold(false);
    table = {};
}

}  // namespace game
