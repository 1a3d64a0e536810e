/*
 * Runs timed effects as routines that resume once a frame, measures box colliders, and moves,
 * scales and regroups nodes. Slow motion keeps its routine's handle in a static member, so that a
 * new call or a stop can end the one before. The delayed calls keep no handle: once started they
 * run to their end, and test then whether their target is still there. Camera and pause menu are
 * reached through CoreHooks.
 */
#include "game/foundation/tools/GameplayHelpers.h"

#include <algorithm>

#include "engine/animation/Tween.h"
#include "engine/core/Time.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/World.h"
#include "game/foundation/CoreHooks.h"
#include "game/foundation/tools/TimeTools.h"
#include "game/foundation/tools/TransformExtensions.h"

namespace game {

namespace {

// Counts unscaled time, since the scale that it changes would otherwise stretch its own duration.
// From 0.2 to 1 in 2 seconds, the scale after half a second is 0.2 + 0.8 * 0.5 / 2 = 0.4.
Routine BlendTimeScale(float duration, float start, float final) {
    for (float elapsed = 0; elapsed < duration;) {
        if (CoreHooks::Get().pauseMenuIsOpen()) co_return;
        // Capped at the duration, so a long frame can't carry the scale past the final value.
        elapsed = std::min(elapsed + Time::UnscaledDelta(), duration);
        Time::SetScale(std::max(0.0f, start + (final - start) * elapsed / duration));
        co_await NextFrame();
    }
    // The menu may have opened during the last wait, after the check in the loop. With a duration
    // of 0 the loop is skipped and the final scale is set here at once.
    if (!CoreHooks::Get().pauseMenuIsOpen()) Time::SetScale(final);
}

// `frameTime` says which seconds count.
Routine After(float duration, float (*frameTime)(), std::function<void()> action) {
    // The action runs one frame after the sum reaches the duration; with 0 or less it runs without
    // waiting for a frame.
    for (float elapsed = 0; elapsed < duration;) {
        elapsed += frameTime();
        co_await NextFrame();
    }
    action();
}

// Null for a null collider as well as for another shape, so the callers' -1 covers both.
const BoxCollider* AsBox(const Collider* collider) {
    return dynamic_cast<const BoxCollider*>(collider);
}

// The share of a length that is left when a box is tilted about x: the cosine of the angle.
float ProjectedShare(const BoxCollider& box) {
    // Tilted by 60 degrees about x, forward keeps a horizontal length of 0.5. The rotation is the
    // local one: a tilt of the parent doesn't count.
    Vector3 forward = box.node->LocalRotation() * Forward;
    return std::hypot(forward.x, forward.z);
}

Vector2 ViewSizeAt(const Camera& camera, float z) {
    if (camera.orthographic) {
        Vector2 screen = Graphics::PictureSize();
        float height = 2 * camera.halfHeight;
        return {height / screen.y * screen.x, height};
    }
    // Enlarges the distance, and with it the result, by a fifth. At distance 10 and a field of
    // view of 60 degrees the height is 12 * 2 * tan(30°), about 13.9 instead of 11.5.
    constexpr float margin = 1.2f;
    float distance = std::abs(z - camera.node->Position().z) * margin;
    float height = distance * 2 * std::tan(glm::radians(camera.fieldOfView) / 2);
    return {height * camera.Aspect(), height};
}

}  // namespace

void GameplayHelpers::SlowMotion(float duration, float startingTimeScale, float finalTimeScale) {
    startingTimeScale = std::max(0.01f, startingTimeScale);
    Time::SetScale(startingTimeScale);
    // Two routines at once would both write the time scale in every frame.
    SlowMotionHandle.Kill();
    SlowMotionHandle = Routines().Start(BlendTimeScale(duration, startingTimeScale, finalTimeScale));
}

void GameplayHelpers::DeactivateAfter(Node* target, float duration) {
    Routines().Start(After(duration, Time::Delta, [target = Ref(target)] {
        if (target) target->SetActive(false);
    }));
}

void GameplayHelpers::DeactivateAfter(PooledObjectHandle target, float duration) {
    Routines().Start(After(duration, Time::Delta, [target = std::move(target)] {
        if (target.IsValid() && target.Item->ObjectTransform) target.Item->ObjectTransform->SetActive(false);
    }));
}

void GameplayHelpers::DestroyAfterUnscaled(Node* target, float duration) {
    Routines().Start(After(duration, Time::UnscaledDelta, [target = Ref(target)] {
        if (target) DestroyNow(target.Get());
    }));
}

float GameplayHelpers::GetBoxColliderTopY(const Collider* collider) {
    const BoxCollider* box = AsBox(collider);
    return box ? box->WorldBounds().max.y : -1;
}

float GameplayHelpers::GetBoxColliderProjectedDepth(const Collider* collider) {
    const BoxCollider* box = AsBox(collider);
    return box ? box->Size().z * ProjectedShare(*box) : -1;
}

float GameplayHelpers::GetBoxColliderProjectedWidth(const Collider* collider) {
    const BoxCollider* box = AsBox(collider);
    return box ? box->Size().x * ProjectedShare(*box) : -1;
}

void GameplayHelpers::TweenPosition(Node* node, const Vector3& target, float duration) {
    Vector3 now = node->Position();
    if (duration <= 0.01f || glm::distance(now, target) <= 0.1f) {
        // An earlier move left running would pull the node away from the target again.
        Tweens::CancelMoves(node);
        return node->SetPosition(target);
    }
    // An axis is the only one to change when the other two agree. From (0, 1, 5) to (3, 1, 5) that
    // is x; to (3, 2, 5) it is none of them, and the whole position is moved.
    bool sameX = AboutEqual(now.x, target.x), sameY = AboutEqual(now.y, target.y), sameZ = AboutEqual(now.z, target.z);
    bool alongX = sameY && sameZ, alongY = sameX && sameZ, alongZ = sameX && sameY;
    bool alongAll = !alongX && !alongY && !alongZ;
    // Cancels just the axes that the new move writes, so a move along another axis goes on.
    Tweens::CancelMoves(node, {alongX || alongAll, alongY || alongAll, alongZ || alongAll});
    if (alongX)
        Tweens::MoveX(node, target.x, duration);
    else if (alongY)
        Tweens::MoveY(node, target.y, duration);
    else if (alongZ)
        Tweens::MoveZ(node, target.z, duration);
    else
        Tweens::Move(node, target, duration);
}

Vector3 GameplayHelpers::GetSpriteFitScale(SpriteRenderer& renderer, bool keepAspect) {
    const Camera* camera = CoreHooks::Get().activeCamera();
    if (!camera || !renderer.sprite) return renderer.node->LocalScale();
    Vector2 scale = ViewSizeAt(*camera, renderer.node->Position().z) / renderer.Size();
    // The larger ratio covers both directions: a view of 16 by 9 and a sprite of 4 by 3 give 4 and
    // 3, so 4 is used and the height reaches beyond.
    if (keepAspect) scale = Vector2(std::max(scale.x, scale.y));
    renderer.node->SetLocalScale(Vector3(scale, 1));
    return renderer.node->LocalScale();
}

void GameplayHelpers::SwapChildren(Node* a, Node* b, bool worldPositionStays) {
    Keep keep = worldPositionStays ? Keep::WorldPlace : Keep::LocalPlace;
    // Both lists are taken before any child moves; read later, the list of b would hold the
    // children of a too and send them back.
    std::vector<Node*> ofA = TransformExtensions::GetChildren(a), ofB = TransformExtensions::GetChildren(b);
    for (Node* child : ofA) child->SetParent(b, keep);
    for (Node* child : ofB) child->SetParent(a, keep);
}

std::chrono::duration<double> GameplayHelpers::TimeSinceEpoch() {
    // There are 1e7 ticks in a second: 25,000,000 of them give 2.5.
    return std::chrono::duration<double>(static_cast<double>(TimeTools::getTicks() - TimeTools::TicksEpoch) / 1e7);
}

}  // namespace game
