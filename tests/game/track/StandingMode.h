// A way to move for a runner who only stands, and notes how he is hit.
#pragma once

#include "engine/core/Time.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/runner/modes/MovementController.h"

namespace game {

class StandingMode final : public MovementController {
public:
    std::string hits;
    float speed = 0;

    void InitSettings(const GeneralConfigsAsset& configs) override { ModeSettings = configs.BasicRunnerSettings; }
    std::shared_ptr<CurveSettings> GetCurveSettings() const override { return ModeSettings->CurveSettings; }
    void MoveRight(float) override {}
    void MoveLeft(float) override {}
    void Jump() override {}
    void Slide() override {}
    bool Hold() override { return false; }
    void Release() override {}
    void SetMovementState(MovementState next) override { state = next; }
    void ForceStopAllMovement() override {}
    void HeadOnCollision(LaneObject&) override { hits += "head "; }
    void SideCollision(LaneObject&) override { hits += "side "; }
    // He is moved by the tests alone.
    void OnStart() override {}
    void OnUpdate() override { Movement = Forward * speed * Time::Delta(); }
    void OnLateUpdate() override {}
};

}  // namespace game
