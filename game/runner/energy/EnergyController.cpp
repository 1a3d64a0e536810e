/*
 * Holds a meter for each EnergyType: power is an integer that hits take away, the others are
 * floats that belong to missions. InitMission fills in the start values, and later changes pass
 * through SetPower or SetEnergyValue, which update the bars and do nothing while paused.
 * SetEnergyValue also leads to CheckMissionWinLose, where a mission is won or a possible death is
 * reported. Meters listed in recoveringEnergies change by themselves in OnLateUpdate.
 */
#include "game/runner/energy/EnergyController.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/config/Mission.h"
#include "game/data/DataHandler.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/runner/GameplayCanvas.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/modes/MovementController.h"
#include "game/track/LevelController.h"
#include "game/ui/UIController.h"

namespace game {

namespace {

// Infinity passes the comparison with whatever winGameAmount a meter has.
constexpr float Won = std::numeric_limits<float>::infinity();
// So low that the runner is dead, and no further hit can make it wrap around.
constexpr int NoPower = std::numeric_limits<int>::min() / 2;

const RunSession& Run() {
    return *Main::instance->RuntimeStatisticsValues;
}

int MaxPower() {
    return Configs().MaxPower;
}

}  // namespace

void EnergyController::OnCreate() {
    // COUNT gives the size, so it is no meter itself; MissionTypeToEnergyType uses it to say that
    // a mission has none.
    runtimeEnergies.assign(static_cast<size_t>(EnergyType::COUNT), {});
}

// Replaces the whole meter, its win mark included. It recovers only if rate and multiplier both
// differ from 0, since OnLateUpdate multiplies them.
void EnergyController::InitRuntimeEnergy(EnergyType type, const RuntimeEnergy& start) {
    MeterOf(type) = start;
    if (start.energyRecoveryRate != 0 && start.valueMultiplier != 0) SetEnergyRecover(type);
}

void EnergyController::SetEnergyRecover(EnergyType type) {
    // An earlier entry goes first, because a type listed twice would recover twice in a frame.
    DisableEnergyRecover(type);
    recoveringEnergies.push_back(type);
}

void EnergyController::InitMission(MissionType mission) {
    // Power is set up once, so a later mission in the same run goes on with what is left. With a
    // MaxPower of 3 and an Attack bonus of 2.9 he starts with 5, as the cast cuts off the
    // fraction.
    if (!powerInitialized) {
        const CurrentRunBonus& bonus = Run().CurrentRunBonus;
        int extra = bonus.RunBounusType == RunBonusType::Attack ? static_cast<int>(bonus.RunBonusValue) : 0;
        InitRuntimeEnergy(EnergyType::Power, {.curValueInt = MaxPower() + extra, .valueMultiplier = 1});
        powerInitialized = true;
    }
    EnergyType meter = MissionTypeToEnergyType(mission);
    if (meter == EnergyType::COUNT) return;
    const Mission* task = GameplayHelpers::GetCurrentMission();
    if (!task) return engine::Log::Error("A run for {} has no mission", NameOf(mission));
    // A clamped change ends at 0 at the lowest, so it can't bring such a meter down to the -1 at
    // which it would lose.
    const RuntimeEnergy filling{.valueMultiplier = 1, .loseGameAmount = -1, .winGameAmount = 1};
    if (mission == MissionType::Refill_Timed) {
        InitRuntimeEnergy(EnergyType::Mission_Refill_Timed_Radial, filling);
        // The second meter of a timed mission starts at 1 and changes with time by the difficulty
        // modifier. It stands at its winGameAmount from the beginning, which is why
        // CheckMissionWinLose doesn't let it win.
        InitRuntimeEnergy(meter, {.curValueFloat = 1,
                                  .valueMultiplier = 1,
                                  .energyRecoveryRate = DataHandler::instance->GetMissionDifficultyModifier(Run().MissionIndex),
                                  .winGameAmount = 1});
    } else {
        InitRuntimeEnergy(meter, filling);
    }
    if (mission != MissionType::Collect_Letters) return;
    lettersLeft = task->GetCurrentTargetString();
    // A blank marks a place whose letter is still to be found, so both strings must keep the order
    // and length of the word.
    lettersCollected.assign(lettersLeft.size(), ' ');
    GameplayCanvas::Get().SetupLetters();
}

EnergyType EnergyController::MissionTypeToEnergyType(MissionType mission) {
    switch (mission) {
        case MissionType::Run:
            return EnergyType::Mission_Run;
        case MissionType::Refill_Timed:
            return EnergyType::Mission_Refill_Timed;
        case MissionType::Collect:
        case MissionType::Grind:
            return EnergyType::Mission_Collect;
        case MissionType::Collect_Letters:
            return EnergyType::Mission_Collect_Letters;
        case MissionType::Get_StuntPoints:
            return EnergyType::Mission_Get_StuntPoints;
        default:
            return EnergyType::COUNT;
    }
}

// ---------------------------------------------------------------------------------------------------- power

void EnergyController::SetPower(int value) {
    if (paused) return;
    // Only the lower end is bounded, so a bonus may lift power above MaxPower().
    MeterOf(EnergyType::Power).curValueInt = std::max(value, NoPower);
    GameplayCanvas::Get().UpdateBarFill(EnergyType::Power, static_cast<float>(GetPower()), 0);
}

void EnergyController::AddPower(int amount) {
    // The sum is made in double, as two large ints could overflow before SetPower applies its
    // bound.
    SetPower(ToInt(static_cast<double>(GetPower()) + amount));
}

bool EnergyController::IsPowerMaxed() const {
    return GetPower() >= MaxPower();
}

void EnergyController::ProcessFallingOffTrackEnergyLoss() {
    SetPower(NoPower);
}

void EnergyController::ProcessHeadOnCollisionEnergyLoss() {
    if (Configs().HasFlag(GeneralFlag::EnableInstakill)) {
        SetPower(NoPower);
    } else {
        // Only a hit that finds power to spend is shown and counted as a used glove. At 1 it
        // leaves 0, and he runs on; at 0 it leaves -1, and HasEnergyLeft turns false.
        if (GetPower() > 0) {
            if (UIController::instance) UIController::instance->PlayPowerDecreaseAnim();
            Main::instance->RuntimeStatisticsValues->AddStat(StatValueKey::GlovesUsed, 1);
        }
        AddPower(-1);
    }
    LevelController::instance->CheckHidableCollectablesVisibility();
}

bool EnergyController::HasEnergyLeft(EnergyType type) const {
    const RuntimeEnergy& meter = GetRuntimeEnergy(type);
    // Power lasts down to and including 0, while a float meter is already empty when it equals its
    // loseGameAmount.
    return type == EnergyType::Power ? meter.curValueInt >= 0 : meter.curValueFloat > meter.loseGameAmount;
}

// ---------------------------------------------------------------------------------------------------- meters of missions

void EnergyController::SetEnergyValue(EnergyType type, float value) {
    if (paused) return;
    RuntimeEnergy& meter = MeterOf(type);
    meter.curValueFloat = value;
    // What is counted stands there as a number, not as a share.
    if (type != EnergyType::Mission_Get_StuntPoints && type != EnergyType::Mission_Collect)
        GameplayCanvas::Get().UpdateBarFill(type, value, meter.winGameAmount);
    // Comes after the bar, because it may replace the value by Won, and the bar can't show
    // infinity as a share.
    CheckMissionWinLose(type);
}

void EnergyController::AddToEnergyValue(EnergyType type, float amount, bool clamp) {
    float value = GetRuntimeEnergy(type).curValueFloat + amount;
    SetEnergyValue(type, clamp ? std::clamp(value, 0.0f, 1.0f) : value);
}

void EnergyController::AdjustEnergy(EnergyType type, float value) {
    // Sets the meter to the scaled value; it doesn't add to what was there.
    SetEnergyValue(type, GetRuntimeEnergy(type).valueMultiplier * value);
}

void EnergyController::UpdateEnergyFill(EnergyType type) {
    // Redraws without a check for win or loss, and measures against energyFillAmountMax instead of
    // winGameAmount.
    GameplayCanvas::Get().UpdateBarFill(type, GetRuntimeEnergy(type).curValueFloat, GetEnergy(type).energyFillAmountMax);
}

void EnergyController::OnLateUpdate() {
    // What one of them leads to may begin or end others.
    for (size_t i = 0; i < recoveringEnergies.size() && !paused; i++) {
        const EnergyType type = recoveringEnergies[i];
        const RuntimeEnergy& meter = GetRuntimeEnergy(type);
        // With a rate of -0.05 and a multiplier of 1, a frame of 0.02 seconds takes 0.001 away.
        // The clamp stops it at 0 and 1.
        AddToEnergyValue(type, meter.energyRecoveryRate * Time::Delta() * meter.valueMultiplier, true);
    }
}

void EnergyController::CheckMissionWinLose(EnergyType type) {
    RuntimeEnergy& meter = MeterOf(type);
    auto skip = [](const char* why) { DebugLog::Log("EnergyController", DebugLevel::DLevel2, "CheckMissionWinLose {}", why); };
    if (Run().MissionType == MissionType::None) return skip("no mission");
    if (type == EnergyType::Power) return skip("Power");
    // A won mission stays won, whatever its meter does afterwards.
    if (meter.win) return skip("mission already won");
    bool counts = type == EnergyType::Mission_Collect || type == EnergyType::Mission_Get_StuntPoints;
    // What is counted lives in the run's statistics, so the meter is just lifted to Won once
    // progress reaches the target.
    if (counts && Run().GetMissionProgress(-1) >= Run().GetMissionTarget(-1, false)) meter.curValueFloat = Won;
    if (type == EnergyType::Mission_Collect_Letters && lettersCollected.find(' ') == std::string::npos) meter.curValueFloat = Won;

    MainCharacterController& runner = *LevelController::instance->MainCharacterController;
    if (meter.curValueFloat >= meter.winGameAmount) {
        // The runner has the last word: if he refuses, win stays false and the next change of the
        // meter asks again.
        if (type != EnergyType::Mission_Refill_Timed && runner.IsWinConditionReached(RunEndCause::MissionTargetReached))
            meter.win = true;
    } else if (meter.curValueFloat <= meter.loseGameAmount) {
        runner.ActiveController->CheckMissionEnergyDeath();
    }
}

// Takes one letter and returns false if the word needs no more of it. For "ABA" the first A leaves
// "BA" and fills the first place, the second leaves "B" and fills the third. The win is noticed at
// the next change of the letters' meter.
bool EnergyController::CollectLetter(char letter) {
    size_t left = lettersLeft.find(letter);
    if (left == std::string::npos) return false;
    lettersLeft.erase(left, 1);
    // Must still be the word that InitMission read, since its indices are used for
    // lettersCollected.
    const std::string& word = GameplayHelpers::GetCurrentMission()->GetCurrentTargetString();
    for (size_t i = 0; i < word.size(); i++) {
        if (word[i] != letter || lettersCollected[i] != ' ') continue;
        lettersCollected[i] = letter;
        break;
    }
    return true;
}

}  // namespace game
