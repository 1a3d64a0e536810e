/*
 * Turns a tap into a ray from the camera and touches the nearest toy that it meets. A drag sets a
 * flag that the next press clears, so lifting the finger after a drag touches nothing.
 */
#include "game/ui/menu/TownTouch.h"

#include "engine/graphics/Camera.h"
#include "engine/scene/World.h"
#include "game/app/MainBase.h"
#include "game/ui/menu/Toy.h"

namespace game {

void TownTouch::OnPointerUp(const PointerEvent& event) {
    const Camera* camera = MainBase::ActiveCamera.Get();
    if (dragged || !camera) return;
    const Vector3 eye = camera->node->Position();
    const Vector3 direction = camera->ViewportToWorld({camera->ScreenToViewport(event.position), 1}) - eye;
    Toy* touched = nullptr;
    float nearest = INFINITY;
    // All toys are measured along the same ray, so their distances compare directly. A missed toy
    // is infinitely far and never passes the strict comparison.
    for (Toy* toy : World::All<Toy>())
        if (float distance = toy->DistanceTo(eye, direction); distance < nearest) touched = toy, nearest = distance;
    if (touched) touched->Touch();
}

void TownTouch::OnDragBegin(const PointerEvent& event) {
    dragged = true;
    TurnTouch::OnDragBegin(event);
}

}  // namespace game
