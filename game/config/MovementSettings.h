// How the runner moves in each of its modes, and how the world bends meanwhile. Each mode has one settings object, which it
// shares with the general configuration.
#pragma once

#include <limits>
#include <memory>

#include "engine/core/FieldTypes.h"
#include "game/foundation/Namespace.h"
#include "game/foundation/tools/RangedFloat.h"
#include "game/foundation/tools/RangedInt.h"

namespace game {

// Bends that come and go as the runner passes them. Gaps and lengths in track units.
struct CurveSettings {
    RangedInt CurveGap{0, 2000};
    RangedInt CurveLength{500, 2000};
    float ConstantVCurveStrength = -0.001f;
    float ConstantHCurveStrength = 0;
    bool RandomizeVerticalCurve = false;
    RangedInt VerticalCurveGap{0, 200};
    RangedInt VerticalCurveLength{100, 200};
    RangedFloat VerticalCurveStrengthRange{10, 20};
    float HCurve1Strength = 0.001f;
    float HCurve2Strength = 0.001f;
    FIELDS(CurveGap, CurveLength, ConstantVCurveStrength, ConstantHCurveStrength, RandomizeVerticalCurve, VerticalCurveGap,
           VerticalCurveLength, VerticalCurveStrengthRange, HCurve1Strength, HCurve2Strength)
};

// Speeds in track units a second.
struct BaseMovementSettings {
    std::shared_ptr<game::CurveSettings> CurveSettings = std::make_shared<game::CurveSettings>();
    float MovementSpeed = 20;
    float MaxMovementSpeed = 40;
    float HitInterruptDuration = 0.1f;  // seconds
    // What the speeds were before they were first changed; not a number until then.
    float OrigMovementSpeed = std::numeric_limits<float>::quiet_NaN();
    float OrigMaxMovementSpeed = std::numeric_limits<float>::quiet_NaN();
    FIELDS(CurveSettings, MovementSpeed, MaxMovementSpeed, HitInterruptDuration, OrigMovementSpeed, OrigMaxMovementSpeed)

    // Always by the original speed, so that factors don't add up.
    void ScaleMovementSpeed(float factor);
    void ScaleMaxMovementSpeed(float factor);
    void SetMovementSpeed(float speed);
    void SetMaxMovementSpeed(float speed);
};

struct MovementSettings : BaseMovementSettings {
    // The hop to a new starting point: height over the way from 0 to 1.
    Curve TransitionJumpCurve;
    float TransitionJumpCurveHeight = 0;
    float CharacterForwardRotation = 0;  // degrees about x
    FIELDS_OF(BaseMovementSettings, TransitionJumpCurve, TransitionJumpCurveHeight, CharacterForwardRotation)
};

// Curves run over the move's progress from 0 to 1. Distances are travelled along the track while the move lasts.
struct BasicRunnerSettings : MovementSettings {
    float LaneChangeDuration = 1;  // seconds
    float LaneChangeJumpHeight = 1;
    Curve LaneChangeMovementCurve, LaneChangeJumpCurve;
    float SlideDistance = 5, SlideChangeDistance = 1;
    float JumpDistance = 5;
    Curve JumpCurve;
    float JumpHeight = 1.5f;
    float DropSpeed = 10, QuickLandingSpeed = 30, QuickLandingRollDistance = 5;
    float SafeEdgeThreshold = 1;  // a hole whose far edge is nearer than this is survived
    float PogostickJumpDistance = 5;
    Curve PogostickJumpCurve;
    float PogostickJumpHeight = 1.5f;
    float GlideSpeed = 2;  // downwards
    FIELDS_OF(MovementSettings, LaneChangeDuration, LaneChangeJumpHeight, LaneChangeMovementCurve, LaneChangeJumpCurve,
              SlideDistance, SlideChangeDistance, JumpDistance, JumpCurve, JumpHeight, DropSpeed, QuickLandingSpeed,
              QuickLandingRollDistance, SafeEdgeThreshold, PogostickJumpDistance, PogostickJumpCurve, PogostickJumpHeight,
              GlideSpeed)
};

struct WallRunSettings : MovementSettings {};

struct SuperHeroSettings : MovementSettings {
    float LaneChangeDuration = 1;  // seconds
    Curve LaneChangeMovementCurve = Curve::Linear(0, 0, 1, 1);
    // The line of coins through the flight, in track units.
    float CoinsDistanceFromStart = 100, CoinsGap = 5, CoinsDistanceFromEnd = 20;
    int NumberOfCoins = 300, CoinsPerLaneChange = 4;
    RangedInt CoinLaneChangeRange{0, 40};
    int x10CoinInterval = 10;
    float CannonShootSpeed = 1;
    float FlashDuration = 0.5f;  // seconds, in and out
    float Acceleration = 0.1f;
    float InitialFlyLoopSpeed = 1, FlyLoopSpeedMultiplier = 1, CameraShakeMultiplier = 1;
    int SkipStartAnimationsAfterLaunches = 1;
    FIELDS_OF(MovementSettings, LaneChangeDuration, LaneChangeMovementCurve, CoinsDistanceFromStart, CoinsGap,
              CoinsDistanceFromEnd, NumberOfCoins, CoinsPerLaneChange, CoinLaneChangeRange, x10CoinInterval, CannonShootSpeed,
              FlashDuration, Acceleration, InitialFlyLoopSpeed, FlyLoopSpeedMultiplier, CameraShakeMultiplier,
              SkipStartAnimationsAfterLaunches)
};

}  // namespace game
