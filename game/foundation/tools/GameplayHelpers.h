// Small services for the run and the menus: slow motion, delayed ends, sizes of colliders, moves.
#pragma once

#include <chrono>
#include <cmath>

#include "engine/physics/Collider.h"
#include "engine/routine/Routine.h"
#include "engine/scene/Node.h"
#include "game/foundation/CoreHooks.h"
#include "game/foundation/Namespace.h"
#include "game/foundation/PooledObject.h"

namespace engine {
class SpriteRenderer;
}

namespace game {

class LaneObject;
class Mission;

class GameplayHelpers {
public:
    // What the run is about; none in a free run.
    static const Mission* GetCurrentMission() { return CoreHooks::Get().currentMission(); }
    // None in a free run. The caller includes the class.
    template <class T = Mission>
    static auto GetCurrentMissionGoal() {
        const T* mission = GetCurrentMission();
        return mission ? mission->MissionGoal : decltype(mission->MissionGoal)::None;
    }

    // Sets the time scale, then leads it to the final value within so many real seconds. A later call takes over; the pause
    // menu ends it for good.
    static void SlowMotion(float duration, float startingTimeScale, float finalTimeScale);
    static bool IsSlowMotionOngoing() { return SlowMotionHandle.IsRunning(); }
    // The time scale stays as it is.
    static void StopSlowMotion() { SlowMotionHandle.Kill(); }

    // After so many seconds, if the object still exists. An object of a pool is given by its handle: who takes it next keeps
    // it.
    static void DeactivateAfter(Node* target, float duration);
    static void DeactivateAfter(PooledObjectHandle target, float duration);
    static void DestroyAfterUnscaled(Node* target, float duration);  // real seconds

    // The upper end in the world; depth and width as seen from above, for a box that is tilted about x. -1 for anything but
    // a box.
    static float GetBoxColliderTopY(const Collider* collider);
    static float GetBoxColliderProjectedDepth(const Collider* collider);
    static float GetBoxColliderProjectedWidth(const Collider* collider);
    // What the collider belongs to, or none. The caller includes the class.
    template <class T = LaneObject>
    static T* GetLaneObject(const Collider* collider) {
        return collider ? collider->node->GetAbove<T>(true) : nullptr;
    }

    // Moves a node in the world, along the one axis that changes if it is only one: the others are then free for others. An
    // earlier move in its way ends. A short way or time is done at once.
    static void TweenPosition(Node* node, const Vector3& target, float duration);
    // Makes the sprite fill the view of the active camera, and gives its new scale. Keeping its aspect, it may reach beyond.
    static Vector3 GetSpriteFitScale(SpriteRenderer& renderer, bool keepAspect);
    static void SwapChildren(Node* a, Node* b, bool worldPositionStays);

    static bool IsWithin(float a, float b, float tolerance) { return tolerance >= std::abs(a - b); }
    static std::chrono::duration<double> TimeSinceEpoch();

private:
    static inline RoutineHandle SlowMotionHandle;
};

}  // namespace game
