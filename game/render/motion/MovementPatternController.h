// MovementPatternController: moves its node along a pattern, evenly or in hops. Whoever else moves the node may do so too.
#pragma once

#include <memory>

#include "engine/routine/Routine.h"
#include "engine/scene/Node.h"
#include "game/render/motion/MovementPattern.h"

namespace game {

ENGINE_ENUM(MovementStyle, int32_t, None, ConstantSpeed, ConstantSpeedJumping, FreeJumping)

class MovementPatternController final : public Component {
public:
    struct MovementSettings {
        std::shared_ptr<game::MovementPattern> MovementPattern;
        game::MovementStyle MovementStyle = game::MovementStyle::None;
        float MovementSpeed = 1;  // units a second; of jumps at constant speed, rests included
        // ---- of jumps
        float JumpSpeed = 2;     // units a second
        float JumpHeight = 10;   // times that of the curve
        float JumpDistance = 1;  // of free ones
        float JumpInterval = 1;  // seconds of rest between them
        FIELDS(MovementPattern, MovementStyle, MovementSpeed, JumpSpeed, JumpHeight, JumpDistance, JumpInterval)
    };

    Ref<Node> JumpObject;  // goes up and down below this node
    MovementSettings settings;
    Vector3 ForwadDirection = Forward, RightDirection = Right, UpDirection = Up;
    Curve jumpCurve;        // the height over a hop
    bool automatic = true;  // else somebody asks for the next position
    FIELDS(JumpObject, settings, ForwadDirection, RightDirection, UpDirection, jumpCurve, automatic)
    OPERATIONS(ChangeDirection, ReactToCollision)

    // In the world, after a step of so many seconds.
    Vector3 GetNextPosition(double time, float seconds);

    // Goes on as in a mirror: to the left what was to the right.
    void ChangeDirection();
    void ReactToCollision() { ChangeDirection(); }

    void OnStart() override;

private:
    Routine FollowPatternRoutine();
    Vector3 OffsetAt(float way) const;
    bool IsJumping() const { return JumpTime > LandingTime; }
    void StartJump(double time);
    Vector3 JumpStep(double time, float seconds);

    double JumpTime = -3, LandingTime = -2;  // seconds, of the last ones
    float PatternTime = 0;                   // the way along the pattern
    Vector3 CurrentOffset{0}, JumpStartOffset{0}, JumpTargetOffset{0};
    RoutineScheduler ownRoutines;
};

}  // namespace game
