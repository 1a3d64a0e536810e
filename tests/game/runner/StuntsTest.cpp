/*
 * Drives the runner over a scooter ramp and checks what becomes of him on it, in the flight behind
 * it and after the landing. The fixture builds the ramp once for each test. A test then goes from
 * place to place with RunTo, presses keys there and looks at the state of the movement mode and
 * the controller. Places are z values along the street, so the order of the RunTo calls has to
 * follow his way. Most tests end by asking whether he runs on the ground as he did before the
 * ramp.
 */
#include "game/app/RunSession.h"
#include "game/track/objects/LevelTrigger.h"
#include "tests/game/runner/RunnerScene.h"

namespace game {
namespace {

// A ramp of three steps in a block of twelve, with the scooter at its beginning.
class StuntsTest : public RunnerScene {
protected:
    static constexpr float Begin = 30, RampEnd = 48, BlockEnd = 90;

    // The nodes below the ramp are told apart by name and nesting, and the vehicle by its layer,
    // so a changed name or level here is a different ramp to the game.
    StuntsTest() {
        controller->Visuals = Node::Make("Visuals", runner.Get());
        Block& block = MakeBlock(Design(12));
        // Three steps take 48 - 30 = 18, so one is 6 long and twelve are 72. The block then goes
        // from 90 - 72 = 18 to 90.
        block.MyBlockPromise->Position.z = BlockEnd - 72;
        Node* ramp = Node::Make("Ramp", block.LaneHolder.Get());
        // It stays inactive until its layer, type, box and children are in place, so that nothing
        // starts on a half-built ramp.
        ramp->SetActive(false);
        ramp->SetPosition({0, 0, Begin});
        ramp->SetLayer(GameConstants::layer_StuntTrigger);
        static_cast<LevelTrigger*>(ramp->Add("LevelTrigger"))->GlobalType = GlobalType::StuntTrigger;
        auto* box = ramp->Add<BoxCollider>();
        // With a depth of 18 around 9 the box covers the ramp from its beginning to its end, and
        // with a height of 6 around 3 it stands on the ground.
        box->SetCenter({0, 3, 9});
        box->SetSize({1.8f, 6, 18});
        Node::Make("Lane", ramp);
        Node* holder = Node::Make("Scooter", Node::Make("Holder", Node::Make("Stand", ramp)));
        Node::Make("Vehicle", Node::Make("Place", holder))->SetLayer(GameConstants::layer_MainCharacter);
        ramp->SetActive(true);
    }
    // Until he is there.
    void RunTo(float z) {
        // The limit of 1000 frames ends the loop if he is stopped or dead. The height is noted
        // after each frame, because the top of a flight lies between two places that a test asks
        // for.
        for (int frame = 0; frame < 1000 && Place().z < z; frame++) {
            RunFrames();
            highest = std::max(highest, Place().y);
        }
        // A failed ASSERT leaves this method but not the test that called it, so the checks there
        // still run and may fail as well.
        ASSERT_GE(Place().z, z);
    }
    void ExpectHeRunsAsBefore() const {
        EXPECT_FLOAT_EQ(Place().y, 0);
        EXPECT_EQ(mode->StuntState, StuntState::None);
        EXPECT_EQ(mode->GetMovementState(), MovementState::Running);
        EXPECT_FLOAT_EQ(mode->SpeedUpModifier, 1);
        EXPECT_EQ(controller->currentVehicleType, VehicleType::None);
    }
    static int Stunts() { return Main::instance->RuntimeStatisticsValues->GetStat(StatValueKey::StuntsPerformed); }

    float highest = 0;
};

// One case of the flight: how fast he runs and where on the ramp the player swipes up.
struct Swipe {
    int speed;  // the step of the run
    float z;
};

class StuntFlights : public StuntsTest, public testing::WithParamInterface<Swipe> {};

TEST_P(StuntFlights, EndOnHisFeetBeforeTheNextBlock) {
    // Set as if he had missed an earlier ramp; the stunt below has to clear it.
    controller->stuntLaneMissed = true;
    controller->SetSpeed(GetParam().speed);
    RunTo(GetParam().z);
    EXPECT_EQ(controller->currentVehicleType, VehicleType::Scooter);
    Press(Key::Up);
    // This is 48 + 15 = 63, where he has left the ramp but is still in the air, so the swipe to
    // the left is made in flight.
    RunTo(RampEnd + 15);
    EXPECT_TRUE(mode->StuntInProgress());
    Press(Key::Left);
    RunTo(BlockEnd - 1);
    // The top of the flight is the same at both speeds and for an early or a late swipe.
    EXPECT_NEAR(highest, 8, 0.01f);
    EXPECT_LT(Place().x, -1);
    ExpectHeRunsAsBefore();
    EXPECT_EQ(Stunts(), 1);
    EXPECT_FALSE(controller->stuntLaneMissed) << "he isn't shown how to jump any more";
}

// Both speeds are tried with a swipe 2 behind the ramp's beginning (32) and one 2 before its end
// (46).
INSTANTIATE_TEST_SUITE_P(, StuntFlights, testing::Values(Swipe{0, 32}, Swipe{0, 46}, Swipe{4, 32}, Swipe{4, 46}));

TEST_F(StuntsTest, NeedASwipe) {
    RunTo(Begin + 6);
    Press(Key::Left);  // the ramp leads him
    RunTo(RampEnd - 0.5f);
    EXPECT_FLOAT_EQ(Place().x, 0);
    EXPECT_GT(Place().y, 4);
    RunTo(BlockEnd - 20);
    ExpectHeRunsAsBefore();
    // Riding up the ramp doesn't count as a stunt without the swipe up.
    EXPECT_EQ(Stunts(), 0);
}

TEST_F(StuntsTest, EndAtOnceByASwipeDown) {
    RunTo(RampEnd - 2);
    Press(Key::Up);
    RunTo(RampEnd + 15);
    Press(Key::Down);
    RunFrames();
    EXPECT_FALSE(mode->StuntInProgress());
    // The stunt is broken off high above the ground, so he stays protected on his way down.
    EXPECT_TRUE(controller->IsInvulnerable());
    RunTo(RampEnd + 35);
    ExpectHeRunsAsBefore();
}

TEST_F(StuntsTest, DontLetHimFallIntoTheRamp) {
    RunTo(Begin + 6);
    // He leaves the ramp's surface for three frames and is then sent down again. Being higher than
    // 4 at its end shows that he came back onto the slope and not to the ground beneath it.
    Press(Key::Up);
    RunFrames(3);
    Press(Key::Down);
    RunTo(RampEnd);
    EXPECT_GT(Place().y, 4);
    RunTo(BlockEnd - 10);
    ExpectHeRunsAsBefore();
}

TEST_F(StuntsTest, LeadToTheJumpThatIsAskedForJustBeforeTheLanding) {
    RunTo(RampEnd - 2);
    Press(Key::Up);
    RunTo(RampEnd + 15);
    while (Place().y > 0.5f) RunFrames();
    // Makes sure that the key below is still pressed in flight. After the landing it would be an
    // ordinary jump and prove nothing.
    ASSERT_TRUE(mode->StuntInProgress());
    Press(Key::Up);
    RunFrames(20);
    EXPECT_FALSE(mode->StuntInProgress());
    EXPECT_EQ(mode->GetMovementState(), MovementState::Jumping);
}

TEST_F(StuntsTest, EndBeforeAMissionIsLost) {
    // The three places are on the ramp (46), in the air (63) and on the ground again (89). The
    // same call leaves him alive at the first two and kills him at the last, so the loss waits
    // until the stunt is over.
    for (float z : {RampEnd - 2, RampEnd + 15, BlockEnd - 1}) {
        RunTo(z);
        if (z < RampEnd) Press(Key::Up);
        mode->CheckMissionEnergyDeath();  // nothing is left of its time
        EXPECT_EQ(controller->State(), z < BlockEnd - 1 ? CharacterLifeState::Alive : CharacterLifeState::Dead) << z;
    }
    EXPECT_FLOAT_EQ(Place().y, 0);
}

TEST_F(StuntsTest, LetHimCelebrateBehindTheRamp) {
    RunTo(RampEnd - 10);
    controller->PlayMissionVictorySequence();
    for (int frame = 0; frame < 180; frame++) {
        const float z = Place().z;
        RunFrames();
        // Compared frame by frame, so that even one step back towards the ramp is noticed.
        ASSERT_GE(Place().z, z);
    }
    EXPECT_GT(Place().z, RampEnd);
    EXPECT_FLOAT_EQ(Place().y, 0);
    EXPECT_EQ(controller->currentVehicleType, VehicleType::None);
}

// His last steps lead him to the scooter.
TEST_F(StuntsTest, LeaveAWinnerAlone) {
    // At 28.8 he is still before the ramp, but the steps he takes after winning bring him past
    // 29.4, where he touches it. He must neither mount the scooter nor get his speed back.
    RunTo(Begin - 1.2f);
    controller->PlayMissionVictorySequence();
    RunFrames(60);
    EXPECT_GT(Place().z, Begin - 0.6f);  // where his body meets it
    EXPECT_EQ(controller->currentVehicleType, VehicleType::None);
    EXPECT_EQ(mode->SpeedUpModifier, 0);
}

// He wins on the ramp, and the player gives up before he lands.
TEST_F(StuntsTest, LetAWinnerLeave) {
    RunTo(RampEnd - 10);
    controller->PlayMissionVictorySequence();
    RunFrames();
    // There is nothing to expect here: the test passes if the frame after the runner is switched
    // off and the level destroyed goes by without a failure.
    runner->SetActive(false);
    DestroyNow(level->node);
    RunFrames();
}

// On the scooter he moves by another controller.
TEST_F(StuntsTest, LeaveHimHisSprings) {
    // Taken by reference, so the controllers made below replace those in the character's own data,
    // from which the change on the ramp picks them.
    CharacterModelAsset& look = *resources->GetCharacterInfo(controller->currentCharacter).characterModelAsset;
    for (auto* moves : {&look.runController, &look.vehicleController}) {
        *moves = std::make_shared<AnimationController>();
        (*moves)->parameters = {{.name = "HasHighJump", .kind = ParameterKind::Bool}};
        (*moves)->layers = {{.states = {{.name = "Run"}}}};
        (*moves)->OnRead();
    }
    controller->MyAnimator->SetController(look.runController);
    RunFrames();
    mode->SetHighJumpStatus(true);
    // At 36 he rides and at 70 he runs again. The flag was set once, under the running controller,
    // so it has to be carried over at both changes.
    for (float z : {Begin + 6, BlockEnd - 20}) {
        RunTo(z);
        EXPECT_EQ(controller->MyAnimator->Controller(), z < RampEnd ? look.vehicleController : look.runController);
        EXPECT_TRUE(controller->MyAnimator->GetBool("HasHighJump"));
    }
}

}  // namespace
}  // namespace game
