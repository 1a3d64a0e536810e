/*
 * Checks how the runner moves: changing lanes, jumping, sliding, climbing and gliding, and how the
 * cameras and the count of near misses follow. Most tests feed a key, run a measured time and look
 * at place and state. The numbers rest on a speed of 18 units a second, a change of lane in 0.2
 * seconds, and a jump that is 2.1 high and 12 units long, so it lasts about 0.67 seconds. Later
 * steps of a test begin where the earlier ones left him, in lane as well as in z.
 */
#include "game/app/RunSession.h"
#include "game/skills/FirstPersonSkill.h"
#include "tests/game/runner/RunnerScene.h"

namespace game {
namespace {

class Moves : public RunnerScene {
protected:
    void Wait(float seconds) { RunFrames(static_cast<int>(std::lround(seconds * 60))); }
};

TEST_F(Moves, AreAlikeAtAnyFrameRate) {
    for (float frame : {1 / 30.0f, 1 / 60.0f, 1 / 144.0f}) {
        SCOPED_TRACE(frame);
        RunFrames(2, frame);
        float before = Place().z;
        // As many frames as make up one second, 30, 60 or 144, so he has to be 18 units further
        // each time.
        RunFrames(static_cast<int>(std::lround(1 / frame)), frame);
        EXPECT_NEAR(Place().z - before, 18, 0.05f);

        Press(Key::Right);
        RunFrames(1, frame);
        EXPECT_GT(Place().x, 0);  // in the same frame
        // Starts at one frame because the one above already belongs to the move. He can only be
        // seen to arrive at the end of a frame, hence the tolerance of one frame.
        float seconds = frame;
        for (; Place().x < 1.999f && seconds < 1; seconds += frame) RunFrames(1, frame);
        EXPECT_NEAR(seconds, 0.2f, frame);
        Press(Key::Left);
        RunFrames(static_cast<int>(0.3f / frame), frame);
        EXPECT_NEAR(Place().x, 0, 1e-3f);

        before = Place().z;
        Press(Key::Up);
        RunFrames(1, frame);
        EXPECT_GT(Place().y, 0);
        float highest = 0;
        // The 200 frames only end a jump that doesn't come down. At 144 frames a second a jump
        // needs about 96.
        for (int i = 0; Place().y > 0 && i < 200; i++) {
            highest = std::max(highest, Place().y);
            RunFrames(1, frame);
        }
        EXPECT_NEAR(highest, 2.1f, 0.03f);
        // He may land anywhere within the last frame, which at 1/30 is 0.6 units long.
        EXPECT_NEAR(Place().z - before, 12, 18 * frame + 0.01f);
        RunFrames(3, frame);
        EXPECT_EQ(mode->GetMovementState(), MovementState::Running);
    }
}

// However long a frame is, he gets on, and stands at its end where he can jump.
TEST_F(Moves, LeadUpARamp) {
    constexpr float roof = 2.2f;
    for (float frame : {1 / 60.0f, 0.08f, 0.1f}) {
        SCOPED_TRACE(frame);
        const float start = Place().z + 12, end = start + 5;
        Node* ramp = Node::Make("Ramp", street->LaneObjectsHolder.Get());
        ramp->SetLayer(GameConstants::layer_Ramp);
        // The slope is 5.6 long and tilted by 24.2 degrees, with its upper face through this
        // point. It rises by 2.3 over 5.1 units, from the ground at `start` to just above the roof
        // at `end`, so there is no step to get over.
        ramp->SetPosition({0, 1.15f, end - 2.5f});
        ramp->SetLocalAngles({-24.2f, 0, 0});
        auto* slope = ramp->Add<BoxCollider>();
        slope->SetCenter({0, -0.1f, 0});
        slope->SetSize({1.9f, 0.2f, 5.6f});
        Collider* ridge = AddObstacle(Lane::Middle, end, {.depth = 20}).MyCollider.Get();
        // The box is made as high as `roof` and stands on the ground, so its top carries on where
        // the slope ends.
        static_cast<BoxCollider*>(ridge)->SetCenter({0, roof / 2, 0});
        static_cast<BoxCollider*>(ridge)->SetSize({1.8f, roof, 20});

        // At 0.1 seconds a frame he moves 1.8 units at once, so about three frames cover the whole
        // slope. In each he must make at least 80 percent of his way, and may not be thrown above
        // the roof.
        while (Place().z < end + 4) {
            const float before = Place().z;
            RunFrames(1, frame);
            ASSERT_GT(Place().z - before, 18 * frame * 0.8f);
            ASSERT_LT(Place().y, roof + 0.11f);
        }
        EXPECT_GT(Place().y, roof - 0.01f);
        Press(Key::Up);
        RunFrames(1, frame);
        EXPECT_EQ(mode->GetMovementState(), MovementState::Jumping);
        // In 2 seconds he runs 36 units, further than the 20 of the roof, so the next round starts
        // on the ground.
        Wait(2);
        ASSERT_EQ(Place().y, 0);
    }
}

// What a second key does while he does what the first one wants.
TEST_F(Moves, FollowEachOther) {
    struct Case {
        Key first;
        float wait;
        Key second;
        float look;  // seconds after that
        MovementState state;
        Lane lane;
    };
    using enum MovementState;
    // The first key's jump would be over after 0.67 seconds. A second Up at 0.55 is kept until he
    // lands, so at 0.75 he is in the air again. One at 0.3 comes too early and is dropped, so at
    // 0.8 he runs.
    for (const Case& test : {Case{Key::Up, 0.55f, Key::Up, 0.2f, Jumping, Lane::Middle},  // a little early
                             {Key::Up, 0.3f, Key::Up, 0.5f, Running, Lane::Middle},       // not meant any more
                             {Key::Up, 0.2f, Key::Down, 0.15f, Rolling, Lane::Middle},
                             {Key::Down, 0.02f, Key::Down, 0.5f, Sliding, Lane::Middle},
                             {Key::Up, 0.2f, Key::Right, 0.25f, Jumping, Lane::Right},
                             {Key::Down, 0.2f, Key::Up, 0.02f, Jumping, Lane::Middle},
                             {Key::Down, 0.5f, Key::Down, 0.5f, Sliding, Lane::Middle},
                             {Key::Down, 0.2f, Key::Left, 0.02f, Running, Lane::Left},
                             {Key::Left, 0.05f, Key::Right, 0.15f, Running, Lane::Middle},
                             {Key::Left, 0.02f, Key::Up, 0.25f, Jumping, Lane::Left}}) {
        SCOPED_TRACE(NameOf(test.first) + " " + NameOf(test.second) + " " + std::to_string(test.wait));
        Press(test.first);
        Wait(test.wait);
        Press(test.second);
        Wait(test.look);
        EXPECT_EQ(mode->GetMovementState(), test.state);
        EXPECT_EQ(mode->CurrentLane, test.lane);
        // Long enough for any of these moves to end before he is sent back to the middle, where
        // the next case begins.
        Wait(1.5f);
        if (test.lane != Lane::Middle) Press(test.lane == Lane::Left ? Key::Right : Key::Left);
        Wait(0.5f);
        ASSERT_NEAR(Place().x, 0, 1e-3f);
        ASSERT_EQ(Place().y, 0);
    }
    // Two lanes in one go.
    Press(Key::Left);
    Wait(0.5f);
    Press(Key::Right);
    Wait(0.05f);
    // The first step to the right is only a quarter done. The second key still counts, and takes
    // him from the left lane to the right one.
    Press(Key::Right);
    Wait(0.5f);
    EXPECT_NEAR(Place().x, 2, 1e-3f);
    // Down from the air and under a gate at once.
    Press(Key::Up);
    Wait(0.3f);
    Press(Key::Down);
    Wait(0.02f);
    ASSERT_EQ(mode->GetMovementState(), QuickLanding);
    // One Down in the air ends in a roll, as in the table above. A second one during the quick
    // landing makes it a slide.
    Press(Key::Down);
    Wait(0.2f);
    EXPECT_EQ(mode->GetMovementState(), Sliding);
}

TEST_F(Moves, TheViewRisesWithHim) {
    const Node& dolly = *cameras->runningCameraDolly->node;
    Press(Key::Up);
    Wait(0.1f);
    // The dolly follows smoothly, so early in the jump it lags behind him. Just after the top, at
    // 0.37 seconds, it has caught up to about 0.7 of his height.
    EXPECT_LT(dolly.Position().y, 0.6f * Place().y);
    Wait(0.27f);
    EXPECT_NEAR(dolly.Position().y, 0.7f * Place().y, 0.15f);
    Press(Key::Right);
    Wait(0.7f);
    EXPECT_NEAR(dolly.Position().y, 0, 0.05f);
    EXPECT_EQ(cameras->ActiveCamera, cameras->Right);
}

// They are where he is, however low that is when he begins to see with them.
TEST_F(Moves, HisEyesFollowHim) {
    // The scene has no such cameras of its own, so they are made before the skill starts.
    for (Ref<VirtualCamera>* eyes : {&cameras->FirstPersonRunning, &cameras->FirstPersonSliding})
        *eyes = Node::Make("Eyes", cameras->node)->Add<VirtualCamera>();
    FirstPersonSkill skill;
    Press(Key::Down);
    Wait(0.1f);
    skill.Start();
    EXPECT_EQ(cameras->ActiveCamera, cameras->FirstPersonSliding);
    // Changing lanes ends the slide, and the view has to change from the sliding eyes to the
    // running ones with it.
    Press(Key::Right);
    Wait(0.5f);
    EXPECT_EQ(cameras->ActiveCamera, cameras->FirstPersonRunning);

    // Where something else has to be seen, so is he, until he runs on.
    controller->Visuals = Node::Make("Figure", runner.Get());
    cameras->Middle->node->SetLocalPosition({0, 3, -6});
    // However much time is added to it, this stays minus infinity, so the skill can't run out
    // during the test.
    skill.Elapsed = -INFINITY;
    for (bool fromBehind : {true, false}) {
        if (fromBehind)
            cameras->ActivateMiddleCamera();
        else
            mode->EnableController(0);
        Wait(0.5f);
        // The half second before is longer than the blend of 0.1 seconds, so the step sees the new
        // camera fully in place.
        skill.Step(0);
        EXPECT_EQ(controller->Visuals->IsActive(), fromBehind);
    }
    skill.Stop();
    EXPECT_EQ(cameras->ActiveCamera, cameras->Right);
}

// For as long as the key is held, also when that begins while he still rises.
TEST_F(Moves, ACapeCarriesHim) {
    InputHandler::instance->actions.ProcessHolds = true;
    mode->SetGlidingEnabled(true);
    // The top of a jump comes after about 0.33 seconds, so the key goes down once while he rises
    // and once while he falls.
    for (float wait : {0.05f, 0.4f}) {
        SCOPED_TRACE(wait);
        Press(Key::Up);
        Wait(wait);
        Input::FeedKey(Key::Space, true);
        Wait(1 - wait);
        // One second after the jump began. Without the cape he would have been down for a third of
        // a second.
        EXPECT_GT(Place().y, 0.2f);
        Input::FeedKey(Key::Space, false);
        Wait(0.3f);
        EXPECT_EQ(Place().y, 0);
    }

    // It doesn't weigh down the jump that he has asked for just before he lands.
    Input::FeedKey(Key::Space, true);
    Press(Key::Up);
    // The key stays held from here to the end, and the next jump must still reach the usual 2.1.
    Wait(1.1f);
    Press(Key::Up);
    float highest = 0;
    for (int i = 0; i < 30; i++) {
        RunFrames();
        highest = std::max(highest, Place().y);
    }
    EXPECT_NEAR(highest, 2.1f, 0.03f);
}

// To get out of the way at the last moment counts.
TEST_F(Moves, NearMisses) {
    const RunSession& run = *Main::instance->RuntimeStatisticsValues;
    // Puts a block in the lane he is in now, `distance` ahead, presses the key and returns how
    // many near misses that added. The lane is read before the key, so the obstacle stands in the
    // lane he leaves.
    auto meet = [&](Key key, float distance) {
        const int before = run.GetStat(StatValueKey::NearMiss);
        LaneObject& obstacle = AddObstacle(mode->CurrentLane, Place().z + distance, {});
        static_cast<BoxCollider*>(obstacle.MyCollider.Get())->SetSize({1.8f, 1, 1});
        Press(key);
        Wait(1);
        obstacle.node->SetActive(false);
        return run.GetStat(StatValueKey::NearMiss) - before;
    };
    // Left and Right take turns so that he ends in the middle for the jumps. At 6 units he has
    // 0.33 seconds left, which is no near miss. At 3.6 units it is 0.2, at 2.4 it is 0.13, and
    // both count.
    EXPECT_EQ(meet(Key::Left, 6), 0);
    EXPECT_EQ(meet(Key::Right, 2.4f), 1);
    EXPECT_EQ(meet(Key::Left, 3.6f), 1);
    EXPECT_EQ(meet(Key::Right, 6), 0);
    EXPECT_EQ(meet(Key::Up, 6), 0);
    EXPECT_EQ(meet(Key::Up, 2.8f), 1);

    // Just before the next one he is taken to the start of another track.
    Press(Key::Up);
    AddObstacle(Lane::Middle, Place().z + 3, {});
    Wait(0.05f);
    // He is in the air, about 2 units before the obstacle, and now he won't pass it. What was
    // begun with it may not spoil the count of the next one, which must add exactly one.
    runner->SetPosition(Vector3(0));
    Wait(1);
    EXPECT_EQ(meet(Key::Up, 2.8f), 1);
    EXPECT_EQ(level->energyController->GetPower(), 3);
}

TEST_F(Moves, HeStaysLowUnderALongGate) {
    AddObstacle(Lane::Middle, 20, {.height = LaneObjectHeightType::TwoLayers, .hole = HoleSizeType::OneLayer, .depth = 20});
    // He is at about 16 now, and the gate reaches from 20 to 40. After the 1.1 seconds below he is
    // at 36, still under it, so he may not stand up although the slide's time is over.
    Wait(0.9f);
    Press(Key::Down);
    Wait(1.1f);  // longer than a slide
    EXPECT_EQ(mode->GetMovementState(), MovementState::Sliding);
    // Asked for under the gate, this jump may not lift him.
    Press(Key::Up);
    Wait(0.1f);
    EXPECT_EQ(Place().y, 0);
    Wait(0.5f);
    EXPECT_GT(Place().z, 41);
    EXPECT_EQ(level->energyController->GetPower(), 3);
}

TEST_F(Moves, HeRunsOnWhatHeJumpsOnto) {
    AddObstacle(Lane::Middle, 20, {.depth = 30});
    // He jumps at about 17 and would come down at 29, but the crate lies from 20 to 50 and catches
    // him on its top.
    Wait(0.95f);
    Press(Key::Up);
    Wait(1.2f);
    EXPECT_NEAR(Place().y, 1.1f, 0.06f);
    EXPECT_EQ(mode->GetMovementState(), MovementState::Running);
    // This brings him to about 52, beyond the end of the crate, and back to the ground.
    Wait(0.75f);
    EXPECT_EQ(Place().y, 0);
}

}  // namespace
}  // namespace game
