#include "game/ui/menu/TownTouch.h"

#include "engine/graphics/Camera.h"
#include "engine/physics/Physics.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "game/app/MainBase.h"
#include "game/ui/menu/Toy.h"

namespace game {

namespace {
constexpr float Reach = 100;                // units
constexpr float DegreesAcrossScreen = 400;  // a drag from edge to edge
}  // namespace

void TownTouch::OnPointerUp(const PointerEvent& event) {
    const Camera* camera = MainBase::ActiveCamera.Get();
    if (dragged || !camera) return;
    const Vector3 eye = camera->node->Position();
    const Vector3 place = camera->ViewportToWorld({camera->ScreenToViewport(event.position), 1});
    Hit hit;
    if (Physics::Ray(eye, place - eye, Reach, -1, {&hit, 1}) == 0) return;
    if (auto* toy = hit.collider->node->GetAbove<Toy>()) toy->Touch();
}

void TownTouch::OnDragBegin(const PointerEvent& event) {
    dragged = true;
    last = event.position.x;
    table = World::First<Turntable>();
    if (table) table->Hold(true);
}

void TownTouch::OnDrag(const PointerEvent& event) {
    if (table) table->Turn((last - event.position.x) / Canvas::ScreenSize().x * DegreesAcrossScreen);
    last = event.position.x;
}

void TownTouch::OnDragEnd(const PointerEvent&) {
    if (table) table->Hold(false);
}

}  // namespace game
