/*
 * Carries one collected object from the world to a target on a canvas, then gives it back to its
 * pool or destroys it. Start detaches the object and starts Fly, which places it anew in each
 * frame by shares of the screen. Without an active camera there is no way to convert places, so
 * the object is ended at once.
 */
#include "game/ui/run/HudFlight.h"

#include "engine/core/Time.h"
#include "engine/routine/Routine.h"
#include "engine/ui/Canvas.h"
#include "game/app/MainBase.h"
#include "game/foundation/tools/SceneTools.h"
#include "game/track/objects/LaneObject.h"

namespace game {

namespace {

constexpr float Seconds = 0.5f;
constexpr float SizeAtEnd = 0.3f;

// A pooled object will be used again, so it must go back with working colliders and at full size;
// Fly has shrunk it.
void End(Node* object) {
    auto* laneObject = object->Get<LaneObject>();
    if (!laneObject || !laneObject->MyPoolItem) return SceneTools::Destroy(object);
    laneObject->EnableColliders(true);
    object->SetLocalScale(Vector3(1));
    laneObject->MyPoolItem->ReturnToPool(true);
}

// Places are those on the screen, since the runner goes on.
Routine Fly(Ref<Node> object, Ref<Node> target, Vector3 aside, float asideSeconds) {
    const Vector3 size = object->LocalScale();
    const Vector3 start = MainBase::ActiveCamera->WorldToViewport(object->Position());
    // Nodes and camera can go away between two frames, so they are tested on each pass.
    for (float time = 0; object && target && MainBase::ActiveCamera && time < asideSeconds + Seconds; time += Time::Delta()) {
        const float moved = asideSeconds > 0 ? std::min(time / asideSeconds, 1.0f) : 0;
        const float share = std::max(time - asideSeconds, 0.0f) / Seconds;
        const Vector3 from = start + aside * moved;
        const Vector3 to(Vector2(target->Position()) / Canvas::ScreenSize(), start.z);
        // The squared share starts slowly: after 0.25 of the 0.5 seconds a quarter of the way is
        // done, while the size is already down to 0.65.
        object->SetPosition(MainBase::ActiveCamera->ViewportToWorld(glm::mix(from, to, share * share)));
        object->SetLocalScale(size * glm::mix(1.0f, SizeAtEnd, share));
        co_await NextFrame();
    }
    if (object) End(object.Get());
}

}  // namespace

void HudFlight::Start(Node* object, Node* target, const Vector3& aside, float asideSeconds) {
    if (!MainBase::ActiveCamera) return End(object);
    object->SetParent(nullptr);
    Routines().Start(Fly(object, target, aside, asideSeconds));
}

}  // namespace game
