/*
 * Finds an obstacle just ahead of the runner and follows him past it. Watch sweeps forward and
 * starts a routine for the point of contact; frame by frame that keeps the least distance, and
 * counts a near miss once he is past. Forget ends it before that. One watch runs at a time.
 */
#include "game/runner/modes/NearMisses.h"

#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GameConstants.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/foundation/DebugLog.h"
#include "game/runner/GameplayCanvas.h"
#include "game/runner/modes/MovementController.h"

namespace game {

namespace {

constexpr const char* Name = "NearMisses";
constexpr float LastMoment = 0.2f;  // seconds before a hit

}  // namespace

void NearMisses::Watch() {
    if (watching.IsRunning()) return DebugLog::Log(Name, DebugLevel::DLevel2, "Already tracking near miss");
    DebugLog::Log(Name, DebugLevel::DLevel2, "StartNearMissTracking");
    // At 20 units a second this looks 4 units ahead, with StandCollider whatever collider is
    // active.
    const Vector3 way = Forward * (LastMoment * runner.TargetMovementSpeed());
    std::array<Hit, 1> avoided;
    if (Physics::Sweep(*runner.StandCollider, way, GameConstants::LayerMask_Obstacle, avoided))
        watching = routines.Start(WatchRoutine(avoided[0].point));
}

void NearMisses::Forget() {
    DebugLog::Log(Name, DebugLevel::DLevel2, "StopNearMissTracking");
    watching.Kill();
}

// It ends when he has passed the point, or was taken to another track.
Routine NearMisses::WatchRoutine(Vector3 point) {
    const SphereCollider& body = *runner.StandCollider;
    const float start = runner.node->Position().z;
    float nearest = std::numeric_limits<float>::max();
    while (runner.node->Position().z < point.z) {
        // A wormhole sets him back to z 0; the watch would otherwise go on along the new track.
        if (runner.node->Position().z < start) co_return;
        nearest = std::min(nearest, glm::distance(body.node->PointToWorld(body.Center()), point));
        co_await NextFrame();
    }
    const NearMissSettings& settings = Configs().nearMiss;
    // If he was past the point from the start, nearest is still the largest float and nothing
    // counts.
    if (nearest > settings.maxRange) co_return;
    Main::instance->RuntimeStatisticsValues->AddStat(StatValueKey::NearMiss, 1);
    GameplayCanvas::Get().ShowNearMissScore(settings.points);
}

}  // namespace game
