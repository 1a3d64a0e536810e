/*
 * Lays boxes with a trigger across the street and checks what happens when the runner comes to
 * them: he falls into holes or jumps over them, and starting blocks raise his speed. The tests add
 * triggers ahead of him while he runs and reckon with the time he needs to get there, so their
 * waits depend on his speed.
 */
#include "game/track/objects/LevelTrigger.h"

#include "tests/game/runner/RunnerScene.h"

namespace game {
namespace {

class Triggers : public RunnerScene {
protected:
    void Wait(float seconds) { RunFrames(static_cast<int>(std::lround(seconds * 60))); }
    // Across all lanes.
    LevelTrigger& AddTrigger(GlobalType type, float z, float depth) {
        Node* place = Node::Make("Trigger", street->LevelTriggersHolder.Get());
        place->SetLayer(GameConstants::layer_Trigger);
        // The box is placed by its centre, so half the depth is added to let it begin at z. Its
        // height of 1.4 around -0.3 reaches from -1 to 0.4, and a jump passes above it.
        place->SetPosition({0, -0.3f, z + depth / 2});
        place->Add<BoxCollider>()->SetSize({6, 1.4f, depth});
        auto* trigger = static_cast<LevelTrigger*>(place->Add("LevelTrigger"));
        trigger->GlobalType = type;
        return *trigger;
    }
};

TEST_F(Triggers, AHoleIsJumpedOverOrFallenInto) {
    AddTrigger(GlobalType::Hole, 20, 5);
    Wait(1);
    Press(Key::Up);
    Wait(1.5f);
    EXPECT_EQ(controller->State(), CharacterLifeState::Alive);

    // The last bit only makes him stumble.
    AddTrigger(GlobalType::Hole, 60, 5);
    // Waits until he is at 64.6 - 12 = 52.6, with 18 as his speed. From 43.6 that would be 9 / 18
    // = 0.5 s. The jump of about 12 then ends just before the hole does, at 65.
    Wait((64.6f - 12 - Place().z) / 18);
    Press(Key::Up);
    Wait(0.8f);
    EXPECT_GT(Place().z, 65);
    EXPECT_EQ(controller->State(), CharacterLifeState::Alive);
    EXPECT_EQ(level->energyController->GetPower(), 3);

    AddTrigger(GlobalType::Hole, 100, 12);
    Wait(3);
    EXPECT_EQ(controller->State(), CharacterLifeState::Dead);
    EXPECT_EQ(level->reasonOfDeath, "Hole");
    EXPECT_LT(Place().y, -5);
    // He falls where the hole begins and isn't carried on through its 12.
    EXPECT_NEAR(Place().z, 101, 3);
    controller->ContinueRun();
    Wait(0.5f);
    EXPECT_GE(Place().y, 0);  // one sees him where he will run on
    Wait(2);
    EXPECT_EQ(controller->State(), CharacterLifeState::Alive);
    EXPECT_EQ(mode->GetMovementState(), MovementState::Running);
    EXPECT_EQ(Place().y, 0);
    // The hole ends at 100 + 12 = 112, so he goes on behind it and doesn't fall again.
    EXPECT_GT(Place().z, 112);
}

TEST_F(Triggers, AStartingBlockMakesHimFaster) {
    // Two blocks may raise his speed, and three are laid out. Each adds 24.4 - 21.2 = 3.2. After
    // the first wait he has passed the one at 10, and in the end all three; a third rise would
    // give 27.6.
    level->nextStartBlockIncreasesSpeedPlayer = 2;
    for (float z : {10, 30, 50}) AddTrigger(GlobalType::StartingBlockTrigger, z, 1);
    Wait(1);
    EXPECT_NEAR(mode->TargetMovementSpeed(), 21.2f, 1e-3f);
    Wait(2.5f);
    EXPECT_NEAR(mode->TargetMovementSpeed(), 24.4f, 1e-3f);
}

}  // namespace
}  // namespace game
