/*
 * Plays missions to their end and checks stars, meters and the way the runner comes to rest after
 * winning. Begin installs a single mission and starts its meter, and the Hud takes the place of
 * the game's display and keeps what it is told. The tests then let time pass and compare the stars
 * with the distance run or the seconds survived. The last test leaves missions aside and tries the
 * limits of the power meter.
 */
#include "game/config/MissionsAsset.h"
#include "game/runner/GameplayCanvas.h"
#include "game/track/objects/LevelTrigger.h"
#include "tests/game/runner/RunnerScene.h"

namespace game {
namespace {

// What the run shows of its meters.
struct Hud final : GameplayCanvas {
    // Makes this the display that the game reports to. It has to exist before the mission begins,
    // and as a member of the fixture it does.
    Hud() { Use(this); }
    std::map<EnergyType, float> bars;
    int stars = 0, secondsLeft = 0;
    void UpdateBarFill(EnergyType type, float value, float) override { bars[type] = value; }
    void UpdateRefillTimeLeftText(int seconds) override { secondsLeft = seconds; }
    void ShowStar(bool, const PanelLoads&) override { stars++; }
};

class Victory : public RunnerScene {
protected:
    void Wait(float seconds) { RunFrames(static_cast<int>(std::lround(seconds * 60))); }
    void Begin(MissionType type, const Mission& mission) {
        missions->Missions = {mission};
        run->PlayMode = RunKind::mission;
        run->MissionIndex = 0;
        run->MissionType = type;
        // Comes last, when the mission, its index and its type are in place.
        level->energyController->InitMission(type);
    }

    Hud hud;
    RunSession* run = Main::instance->RuntimeStatisticsValues;
};

TEST_F(Victory, ComesWithTheThirdStar) {
    Begin(MissionType::Run, {.TargetString1 = "20", .TargetString2 = "40", .TargetString3 = "60"});
    Wait(0.6f);
    // The bar is measured against the next star and not the last one: after 0.6 s he has run about
    // 11, which is half of 20 but less than a fifth of 60.
    EXPECT_NEAR(hud.bars[EnergyType::Mission_Run], 0.5f, 0.06f);
    EXPECT_EQ(hud.stars, 0);
    Wait(1);
    EXPECT_EQ(hud.stars, 1);
    EXPECT_EQ(controller->State(), CharacterLifeState::Alive);

    // Something still lies ahead of him, in both lanes.
    Press(Key::Left);
    // Both obstacles stand just behind the 60 of the third star, in the lane he is in and the one
    // he returns to. He must stop in the middle without losing power to them.
    AddObstacle(Lane::Left, 62, {});
    AddObstacle(Lane::Middle, 62, {});
    Wait(2.5f);
    EXPECT_EQ(hud.stars, 3);
    EXPECT_EQ(controller->State(), CharacterLifeState::Paused);
    EXPECT_TRUE(controller->IsInvulnerable());
    Wait(3);
    EXPECT_NEAR(Place().x, 0, 1e-3f);
    EXPECT_NEAR(Place().z, 61, 1.5f);
    EXPECT_EQ(level->energyController->GetPower(), 3);
    EXPECT_EQ(panels.opened, "UiCanvas_GameOver ");
}

TEST_F(Victory, IsCelebratedBehindAHole) {
    Begin(MissionType::Run, {.TargetString1 = "5", .TargetString2 = "10", .TargetString3 = "24"});
    Node* hole = Node::Make("Hole", street->LevelTriggersHolder.Get());
    hole->SetLayer(GameConstants::layer_Trigger);
    // The hole goes from 24 - 4 = 20 to 24 + 4 = 28, so the third star at 24 comes while he is
    // above it. He has to land behind it before he may stop.
    hole->SetPosition({0, -0.3f, 24});
    hole->Add<BoxCollider>()->SetSize({6, 1.4f, 8});
    static_cast<LevelTrigger*>(hole->Add("LevelTrigger"))->GlobalType = GlobalType::Hole;
    Wait(1);
    Press(Key::Up);
    Wait(0.4f);
    EXPECT_EQ(hud.stars, 3);
    EXPECT_LT(Place().z, 28);
    Wait(3);
    EXPECT_GT(Place().z, 28);
    EXPECT_LT(Place().z, 32);
    EXPECT_NEAR(Place().x, 0, 1e-3f);
}

TEST_F(Victory, AMeterThatDrainsIsFilledOrLost) {
    Begin(MissionType::Refill_Timed,
          {.TargetString1 = "5", .TargetString2 = "60", .TargetString3 = "90", .MissionDifficultyModifier = -0.25f});
    EnergyController& energy = *level->energyController;
    Wait(2.1f);
    // The modifier drains a quarter of the meter each second: 1 - 2.1 * 0.25 = 0.475. The clock of
    // 5 s has 2.9 left, which is shown as 3.
    EXPECT_NEAR(energy.GetRuntimeEnergy(EnergyType::Mission_Refill_Timed).curValueFloat, 0.475f, 0.02f);
    EXPECT_EQ(hud.secondsLeft, 3);
    // Far more than fits. If it were kept whole, 5.475 would last for another 21.9 s; filled just
    // to the brim, the meter is empty before the 7.4 s below are over, and he dies.
    energy.AddToEnergyValue(EnergyType::Mission_Refill_Timed, 5, true);
    Wait(3.2f);
    EXPECT_EQ(hud.stars, 1);  // full again, it doesn't win: the clock does
    Wait(4.2f);
    EXPECT_EQ(controller->State(), CharacterLifeState::Dead);
}

TEST_F(Victory, PowerIsFilledOnceAndPausesKeepIt) {
    EnergyController& energy = *level->energyController;
    energy.paused = true;
    // A loss during a pause doesn't count, so the power is still 3 below.
    energy.AddPower(-2);
    energy.InitMission(MissionType::None);
    EXPECT_EQ(energy.GetPower(), 3);
    energy.paused = false;
    energy.SetPower(std::numeric_limits<int>::min());
    // The plain sum of two such numbers doesn't fit an int and could wrap round to 0. The power
    // has to stay below zero instead.
    energy.AddPower(std::numeric_limits<int>::min());
    EXPECT_LT(energy.GetPower(), 0);
    EXPECT_FALSE(energy.HasEnergyLeft(EnergyType::Power));
}

}  // namespace
}  // namespace game
