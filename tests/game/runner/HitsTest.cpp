/*
 * Checks what running into things does to the runner: the power it costs, the moment of safety
 * after it, the death when none is left, and where it leaves him. Each test puts obstacles on the
 * street, lets time pass with Wait, feeds keys in between and then reads power, place and state.
 * He runs 18 units a second, so distances and waits belong together: what stands 10 units ahead is
 * reached after about 0.56 seconds. Whoever changes one number has to work out the others again.
 */
#include "engine/core/Random.h"
#include "game/data/DataHandler.h"
#include "tests/game/runner/RunnerScene.h"

namespace game {
namespace {

using enum LaneObjectHeightType;

class Hits : public RunnerScene {
protected:
    // Rounds to whole frames of a sixtieth of a second, so Wait(0.55f) runs 33 of them.
    void Wait(float seconds) { RunFrames(static_cast<int>(std::lround(seconds * 60))); }
    int Power() const { return level->energyController->GetPower(); }
};

// 10 units ahead something stands in his lane.
TEST_F(Hits, CostWhatTheyCost) {
    struct Case {
        const char* name;
        Shape shape;
        Key answer;
        float wait;  // seconds before it
        int lost;
    };
    constexpr HoleSizeType gate = HoleSizeType::OneLayer;
    for (const Case& test : {Case{"crate", {}, Key::None, 0, 1},
                             {"crate, jumped over", {}, Key::Up, 0.2f, 0},
                             {"crate, jumped over late", {}, Key::Up, 0.4f, 0},
                             {"crate, jumped over too late", {}, Key::Up, 0.5f, 1},
                             {"crate, dodged in the last moment", {}, Key::Right, 0.4f, 0},
                             {"gate", {.height = TwoLayers, .hole = gate}, Key::None, 0, 1},
                             {"gate, slid under", {.height = TwoLayers, .hole = gate}, Key::Down, 0.5f, 0},
                             {"cart", {.height = TwoLayers}, Key::Down, 0.2f, 1},
                             {"wall", {.height = TwoLayers, .destroys = DestroyType::Indestructible}, Key::None, 0, 1}}) {
        SCOPED_TRACE(test.name);
        // Lets the safety after the last hit run out. From one hit to the next obstacle 3 seconds
        // pass here (0.95 + 0.5 + 1 + 0.55), and a hit counts again after 2.8, as
        // MakeHimSafeForAMoment shows.
        Wait(1);
        level->energyController->SetPower(3);
        LaneObject& obstacle = AddObstacle(Lane::Middle, Place().z + 10, test.shape);
        Wait(test.wait);
        Press(test.answer);
        // Each case lasts 1.5 seconds or 27 units, whenever its key came, so he is past the
        // obstacle when the power is read.
        Wait(1.5f - test.wait);
        EXPECT_EQ(Power(), 3 - test.lost);
        EXPECT_EQ(mode->GetMovementState(), MovementState::Running);
        EXPECT_EQ(Place().y, 0);
        // The next case expects him in the middle again. Key::None stands for no key when he is
        // there already.
        Press(Place().x > 1 ? Key::Left : Place().x < -1 ? Key::Right : Key::None);
        Wait(0.5f);
        DestroyNow(obstacle.node);
    }
}

TEST_F(Hits, TheCornerOfALongWallDoesntHoldHim) {
    for (float ahead = 0.5f; ahead < 2; ahead += 0.1f) {
        SCOPED_TRACE(ahead);
        Wait(1);
        level->energyController->SetPower(3);
        // A change of lane takes 0.2 seconds or 3.6 units, and the wall begins at most 2 units
        // ahead, so he meets its corner while he is between the lanes. Either lane will do
        // afterwards, as long as he stands exactly in the one that CurrentLane names.
        LaneObject& wall = AddObstacle(Lane::Right, Place().z + ahead, {.height = TwoLayers, .depth = 40});
        Press(Key::Right);
        Wait(0.6f);
        EXPECT_FLOAT_EQ(Place().x, LevelController::GetLaneXPos(mode->CurrentLane));
        EXPECT_EQ(Place().y, 0);
        DestroyNow(wall.node);
        Press(Place().x > 1 ? Key::Left : Key::None);
    }
}

// Beside a long wall he bounces off, and loses nothing.
TEST_F(Hits, FromTheSideHeIsSentBack) {
    AddObstacle(Lane::Right, 10, {.height = TwoLayers, .depth = 40, .destroys = DestroyType::Indestructible});
    // The wall reaches from 10 to 50. He is at 18 now, and the two rounds of 0.85 seconds take him
    // to about 48.6, so he has it beside him all the time.
    Wait(1);
    for (Key jump : {Key::None, Key::Up}) {
        Press(jump);
        Wait(0.1f);
        Press(Key::Right);
        float farthest = 0;
        for (int i = 0; i < 45; i++) RunFrames(), farthest = std::max(farthest, Place().x);
        EXPECT_NEAR(farthest, 0.5f, 0.1f);  // as far as his body lets him
        EXPECT_NEAR(Place().x, 0, 1e-3f);
        EXPECT_EQ(Power(), 3);
    }
}

TEST_F(Hits, MakeHimSafeForAMoment) {
    AddObstacle(Lane::Middle, 10, {});
    AddObstacle(Lane::Middle, 20, {});
    AddObstacle(Lane::Middle, 60, {});
    // Now he is at about 23, past two obstacles that stand only 0.56 seconds apart, and just the
    // first has cost something. The third comes 2.8 seconds after the first and counts again.
    Wait(1.3f);
    EXPECT_GT(Place().z, 21);
    EXPECT_EQ(Power(), 2);
    Wait(2.2f);
    EXPECT_GT(Place().z, 61);
    EXPECT_EQ(Power(), 1);
}

TEST_F(Hits, CountForThePlayersTaskWhenTheyKnockSomethingAway) {
    constexpr IntValueKey progress = IntValueKey::DailyMission_03;
    resources->dailyMissionsAsset = std::make_shared<DailyMissionsAsset>();
    resources->dailyMissionsAsset->Missions = {
        {.Kind = DailyMissionKind::Punch_LaneObject, .Target = 3, .SaveValueInt = progress}};
    // Index points into the Missions above, so slot 1 of the day holds the only mission there is.
    Main::instance->RuntimeStatisticsValues->DailyMissions[1] = {.Kind = DailyMissionKind::Punch_LaneObject, .Index = 0};
    AddObstacle(Lane::Middle, 10, {});
    AddObstacle(Lane::Middle, 50, {.destroys = DestroyType::Indestructible});
    Wait(3.5f);
    // Both obstacles cost power, for they are 2.2 seconds apart, but only the one that can be
    // knocked away counts for the mission.
    EXPECT_EQ(Power(), 1);
    EXPECT_EQ(DataHandler::instance->GetInt(progress), 1);
}

TEST_F(Hits, TheFourthKillsUnlessThePlayerGoesOn) {
    Main::instance->RuntimeStatisticsValues->PlayMode = RunKind::free_run;
    // They stand at 20, 50, 80, 110 and 140. The first three take the power from 3 to 0, and the
    // one at 110 kills him after about 6 seconds. The panel is not yet open at 8 seconds, but is
    // at 11.
    for (int i = 0; i < 5; i++) AddObstacle(Lane::Middle, 20 + 30 * static_cast<float>(i), {});
    Wait(8);
    EXPECT_EQ(controller->State(), CharacterLifeState::Dead);
    EXPECT_LT(Place().z, 110);
    EXPECT_EQ(level->reasonOfDeath, "Obstacle_H1");
    EXPECT_EQ(panels.opened, "");
    Wait(3);
    EXPECT_EQ(panels.opened, "UiCanvas_ContinueRun ");

    controller->ContinueRun();
    Wait(1.1f);
    EXPECT_EQ(mode->GetMovementState(), MovementState::Running);
    EXPECT_TRUE(controller->IsInvulnerable());
    EXPECT_EQ(Power(), 3);
    Wait(2);
    // He has got past the obstacle that killed him at 110, so going on doesn't make him die of it
    // again.
    EXPECT_GT(Place().z, 111);
    EXPECT_EQ(controller->State(), CharacterLifeState::Alive);

    // He doesn't want to any more.
    panels.opened = "";
    level->energyController->SetPower(0);
    // With power 0 the next hit is deadly. With this count at 5 he isn't offered to go on again,
    // the game over panel comes at once.
    Main::instance->RuntimeStatisticsValues->SetStat(StatValueKey::KeepRunningUsed, 5);
    AddObstacle(Lane::Middle, Place().z + 30, {});
    Wait(7);
    EXPECT_EQ(panels.opened, "UiCanvas_GameOver ");
}

// Also when he has just been put above it.
TEST_F(Hits, LeaveADeadRunnerOnTheGround) {
    Wait(1);
    controller->MoveToSafeLane(false, false);
    EXPECT_GT(Place().y, 1);
    // The fourth hit would bring the power below zero. Here that is set by hand, and the check is
    // called directly, so that he dies while he is still in the air.
    level->energyController->SetPower(-1);
    mode->CheckCollisionEnergyDeath();
    Wait(1);
    EXPECT_EQ(Place().y, 0);
}

// Whoever plays without looking gets hit a lot, and is still never caught in something or beside the track.
TEST_F(Hits, LeaveHimWhereHeCanGoOn) {
    engine::Random::SetSeed(1);
    // Draws one of its arguments, which must all have the same type because they go into one
    // std::array. Int leaves out its upper bound, so the index fits.
    auto pick = [](auto... choices) { return std::array{choices...}[engine::Random::Int(0, sizeof...(choices))]; };
    for (float z = 30; z < 2000; z += 24) {
        const Lane free = pick(Lane::Left, Lane::Middle, Lane::Right);
        for (Lane lane : {Lane::Left, Lane::Middle, Lane::Right})
            if (lane != free)
                AddObstacle(lane, z,
                            {.height = pick(OneLayer, TwoLayers),
                             .depth = pick(1.0f, 10.0f),
                             .destroys = pick(DestroyType::Default, DestroyType::Indestructible)});
    }
    int framesInside = 0, longest = 0;
    for (int frame = 0; Place().z < 1990; frame++) {
        ASSERT_LT(frame, 60 * 180) << "he stands at " << Place().z;
        if (frame % 15 == 0) Press(pick(Key::Left, Key::Right, Key::Up, Key::Down));
        // Filled up in each frame, so that no number of hits ends the run.
        level->energyController->SetPower(3);
        level->zPosFarActivated = Place().z + 180;
        RunFrames();
        ASSERT_LT(std::abs(Place().x), 2.001f);
        ASSERT_GE(Place().y, 0);
        std::array<Hit, 1> around;
        // A cast over no distance finds what the small box at his body touches right now. Passing
        // through something he knocks away may take a few frames, so only 10 or more in a row
        // count as being caught.
        const bool isInside =
            Physics::BoxCast(Place() + Up * 0.5f, {0.3f, 0.2f, 0.1f}, Forward, 0, GameConstants::LayerMask_Obstacle, around) > 0;
        framesInside = isInside ? framesInside + 1 : 0;
        longest = std::max(longest, framesInside);
    }
    EXPECT_LT(longest, 10);
}

}  // namespace
}  // namespace game
