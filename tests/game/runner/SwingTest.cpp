/*
 * Checks the two ways of swinging from side to side: one whose width follows the length of the
 * swipe and one with fixed swings that must end before the next begins. HangOn adds such a
 * controller to the runner and makes it the active one in place of the running mode. Reach then
 * lets frames pass and tells how far he got, with its sign, so that left and right can be
 * compared. Times are given in seconds and turned into frames at 60 a second.
 */
#include "engine/core/Random.h"
#include "game/runner/modes/SideSwingController.h"
#include "game/runner/modes/SideSwingStrictController.h"
#include "tests/game/runner/RunnerScene.h"

namespace game {
namespace {

class Swings : public RunnerScene {
protected:
    void Wait(float seconds) { RunFrames(static_cast<int>(std::lround(seconds * 60))); }

    template <class T>
    T& HangOn(const char* type) {
        // A fixed seed makes whatever is drawn at random the same in each run of the test.
        Random::SetSeed(1);
        auto* swing = static_cast<T*>(runner->Add(type));
        swing->StandCollider = mode->StandCollider;
        swing->SetActiveCollider(mode->StandCollider.Get());
        // It's disabled first, because the change of the active controller below is what puts it
        // to work.
        swing->SetEnabled(false);
        controller->ChangeActiveController(*swing, 0, false);
        return *swing;
    }
    // The farthest that he gets to that side.
    float Reach(float seconds) {
        float farthest = 0;
        for (int i = 0; i < static_cast<int>(seconds * 60); i++) {
            RunFrames();
            // Sizes are compared without the sign but kept with it, so a swing to -2.5 and back
            // gives -2.5.
            if (std::abs(Place().x) > std::abs(farthest)) farthest = Place().x;
        }
        return farthest;
    }
};

TEST_F(Swings, FreelyAsFarAsTheSwipeWasLong) {
    auto& swing = HangOn<SideSwingController>("SideSwingController");
    swing.MySettings->BalloonTargetSpeed = 0;
    const float height = Place().y;
    Wait(1);
    EXPECT_EQ(Place().x, 0);
    EXPECT_NEAR(Place().z, 20, 1);

    controller->HandleSwipeInput(100, 0);
    const float half = Reach(4);
    controller->HandleSwipeInput(200, 0);
    const float whole = Reach(4);
    // Five times as long as the swipe before and the other way, yet it reaches just as far: beyond
    // some length a swipe gains nothing.
    controller->HandleSwipeInput(-1000, 0);
    const float longest = Reach(4);
    EXPECT_GT(half, 0.5f);
    EXPECT_GT(whole, half + 0.5f);
    EXPECT_NEAR(longest, -whole, 0.1f);
    // Long enough for the swing to die down, after which he hangs in the middle at his old height.
    Wait(10);
    EXPECT_NEAR(Place().x, 0, 0.1f);
    EXPECT_NEAR(Place().y, height, 0.01f);
}

TEST_F(Swings, StrictlyOneAfterTheOther) {
    auto& swing = HangOn<SideSwingStrictController>("SideSwingStrictController");
    Press(Key::Right);
    Wait(0.1f);
    // The first swing is still under way, so this key is dropped and not kept for later: he goes
    // on to 2.5 on the right and is at rest when the swing ends.
    Press(Key::Left);  // too early
    EXPECT_NEAR(Reach(0.8f), 2.5f, 0.01f);
    Wait(0.2f);
    EXPECT_NEAR(Place().x, 0, 1e-3f);
    EXPECT_FALSE(swing.IsSwinging());
    Press(Key::Left);
    EXPECT_NEAR(Reach(0.8f), -2.5f, 0.01f);
}

TEST_F(Swings, AHitPushesHimAway) {
    HangOn<SideSwingController>("SideSwingController").MySettings->BalloonTargetSpeed = 0;
    LaneObject& obstacle = AddObstacle(Lane::Middle, 20, {.height = LaneObjectHeightType::TwoLayers});
    // Moved 0.3 to the right of his way, so that the side he is pushed to is certain: the left,
    // where x is negative.
    obstacle.node->SetPosition(obstacle.node->Position() + Vector3(0.3f, 0, 0));
    Wait(0.9f);
    EXPECT_LT(Reach(2), -1);
    EXPECT_EQ(level->energyController->GetPower(), 2);

    // Handing him back to the running mode must also take away the height and the tilt that he had
    // from the swing.
    controller->ChangeActiveController(*mode, 0, false);
    Wait(1);
    EXPECT_EQ(mode->GetMovementState(), MovementState::Running);
    EXPECT_EQ(Place().y, 0);
    EXPECT_EQ(runner->Rotation(), NoRotation);
}

}  // namespace
}  // namespace game
