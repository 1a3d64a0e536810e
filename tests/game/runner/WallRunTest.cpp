/*
 * Takes the runner onto the walls beside the street, along them and off again, with jumps, changes
 * of side and hits on the way. The fixture adds the wall controller next to the running mode, and
 * the level's change of game mode hands him from one to the other. Begin does this and waits until
 * he is on the wall. From then on his x tells which wall he is on, and his y whether he keeps to
 * his height.
 */
#include "game/runner/modes/WallRunController.h"

#include "tests/game/runner/RunnerScene.h"

namespace game {
namespace {

class WallRuns : public RunnerScene {
protected:
    WallRuns() {
        wall = static_cast<WallRunController*>(runner->Add("WallRunController"));
        // Both controllers use the same collider, so he keeps his body when they change. The
        // wall's one is disabled until the game mode calls for it.
        wall->StandCollider = mode->StandCollider;
        wall->SetActiveCollider(mode->StandCollider.Get());
        wall->SetReach(mode->StandCollider.Get());
        wall->SetEnabled(false);
        controller->WallRunner = wall;
    }
    void Wait(float seconds) { RunFrames(static_cast<int>(std::lround(seconds * 60))); }
    void Begin() {
        Wait(0.5f);
        level->ChangeGameMode(GameMode::WallRun, 10);
        Wait(0.6f);
    }

    // The walls are at -2 and 2, and he runs along them 1.1 above the ground.
    static constexpr float OnWall = 2, Height = 1.1f;
    WallRunController* wall = nullptr;
};

TEST_F(WallRuns, LeadOntoTheWallAlongItAndOffAgain) {
    // Pressed before the wall begins: the lane he is in decides which wall he gets. From the
    // middle, as in the next test, it is the right one.
    Press(Key::Left);
    Begin();
    EXPECT_EQ(controller->ActiveController, wall);
    EXPECT_NEAR(Place().x, -OnWall, 0.01f);
    EXPECT_NEAR(Place().y, Height, 0.01f);
    Press(Key::Down);  // does nothing
    Wait(0.5f);
    EXPECT_NEAR(Place().y, Height, 0.01f);

    level->EndGameMode(10);
    Wait(0.8f);
    EXPECT_EQ(controller->ActiveController, mode);
    EXPECT_EQ(mode->GetMovementState(), MovementState::Running);
    // He comes down in the lane beside his wall and not in the middle.
    EXPECT_NEAR(Place().x, -OnWall, 0.01f);
    EXPECT_EQ(Place().y, 0);

    level->ChangeGameMode(GameMode::WallRun, 10);
    Wait(0.1f);
    // He is already on his way to the left wall, but the key still sends him to the other one.
    Press(Key::Right);  // he may still choose
    Wait(0.8f);
    EXPECT_NEAR(Place().x, OnWall, 0.01f);
}

// What the keys do there, on a wall and in the air.
TEST_F(WallRuns, AreSteered) {
    Begin();
    ASSERT_NEAR(Place().x, OnWall, 0.01f);
    struct Case {
        Key first;
        float wait;
        Key second;
        float soon, later;  // where he is 0.3 s after that, and a second later
    };
    // The cases share one run, and each begins on the wall where the one before ended. They stay
    // on the right until the sixth, which leaves him on the left, and the last brings him back. A
    // changed order would change what the keys do.
    for (const Case& test : {Case{Key::Up, 0, Key::None, 0.2f, OnWall},
                             {Key::Right, 0, Key::None, OnWall, OnWall},
                             {Key::Up, 0.6f, Key::Up, 0.5f, OnWall},
                             {Key::Up, 0.5f, Key::Up, OnWall, OnWall},  // too early for the next one
                             {Key::Left, 0.2f, Key::Right, 1.4f, OnWall},
                             {Key::Up, 0.1f, Key::Left, -0.8f, -OnWall},
                             {Key::Right, 0.25f, Key::Up, 1.4f, OnWall}}) {
        SCOPED_TRACE(NameOf(test.first) + " " + NameOf(test.second));
        Press(test.first);
        Wait(test.wait);
        Press(test.second);
        Wait(0.3f);
        EXPECT_NEAR(Place().x, test.soon, 0.2f);
        Wait(1);
        EXPECT_NEAR(Place().x, test.later, 0.01f);
        EXPECT_NEAR(Place().y, Height, 0.01f);
    }
}

TEST_F(WallRuns, AHitCostsPowerAndTheLastOneIsDeath) {
    Begin();
    for (int hit = 0; hit < 5; hit++) {
        LaneObject& obstacle = AddObstacle(Lane::Right, Place().z + 22, {});
        // Raised to his height on the wall, since an obstacle on the ground would pass below him.
        obstacle.node->SetPosition(obstacle.node->Position() + Up * Height);
        Wait(1.6f);
        // The power goes from 3 to 2, 1, 0 and -1, so he still lives with none left and the fourth
        // hit kills him. ContinueRun fills it again, and the fifth hit leaves 3 - 1 = 2.
        EXPECT_EQ(level->energyController->GetPower(), hit < 4 ? 2 - hit : 3 - 1);
        EXPECT_EQ(controller->State(), hit == 3 ? CharacterLifeState::Dead : CharacterLifeState::Alive);
        if (hit != 3) continue;
        const float z = Place().z;
        Wait(1);
        // He falls straight down, without going on along the wall.
        EXPECT_EQ(Place().z, z);
        EXPECT_LT(Place().y, 0);  // nothing is below him
        controller->ContinueRun();
        Wait(1.2f);
        EXPECT_EQ(wall->GetMovementState(), MovementState::Running);
        EXPECT_NEAR(Place().y, Height, 0.01f);
    }
    EXPECT_NEAR(Place().x, OnWall, 0.01f);
}

}  // namespace
}  // namespace game
