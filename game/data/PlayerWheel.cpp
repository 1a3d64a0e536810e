/*
 * Runs the wheel of fortune on three saved numbers: spins left, spins made and the start of the
 * wait. Spin uses one and hands the prize to DataHandler, while CheckFreeSpinTimer refills them
 * when the wait is over. Both change the spins through AddSpins, which ends the wait once the free
 * amount is reached.
 */
#include "game/data/PlayerWheel.h"

#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/tools/RandomTools.h"

namespace game {

namespace {
constexpr int FirstField = 3;
}

int PlayerWheel::Spin() {
    const std::vector<WheelOfFortuneReward>& prizes = Configs().WheelOfFortune.rewards;
    if (prizes.empty() || GetWheelOfFortuneSpinsLeft() < 1) return -1;
    std::vector<float> weights;
    for (const WheelOfFortuneReward& prize : prizes) weights.push_back(prize.chanceWeight);
    int field = RandomTools::doRandomSelect(weights);
    // Has to come before the count is raised, which marks the first spin. With only 2 prizes the
    // field becomes 1, the last.
    if (GetWoFSpinCount() < 1) field = std::min(FirstField, static_cast<int>(prizes.size()) - 1);
    IncreaseWoFSpinCount();
    AddSpins(-1, false);
    Data().GiveCurrency(prizes[field].type, prizes[field].amount, CurrencyGainReason::wheel_of_fortune, false);
    return field;
}

void PlayerWheel::AddSpins(int count, bool keepTimer) {
    // Added in 64 bits and held at 0: 1 left and -3 give 0.
    Values().SetInt(IntValueKey::WheelOfFortune_Spins_Left, std::max<int64_t>(0, int64_t{GetWheelOfFortuneSpinsLeft()} + count));
    if (!keepTimer && GetWheelOfFortuneSpinsLeft() >= Configs().WheelOfFortune.freeSpinsAmount)
        Values().SetInt(IntValueKey::WheelOfFortune_Timer_Start, 0);
}

int PlayerWheel::CheckFreeSpinTimer() {
    const WheelOfFortuneSettings& wheel = Configs().WheelOfFortune;
    int start = Values().GetInt(IntValueKey::WheelOfFortune_Timer_Start);
    // Nobody waits for his first turn.
    if (start < 1 && GetWoFSpinCount() == 0 && GetWheelOfFortuneSpinsLeft() == 0) AddSpins(1, false);
    if (GetWheelOfFortuneSpinsLeft() >= wheel.freeSpinsAmount) {
        DebugLog::Log("DataHandler", DebugLevel::DLevel2, "Has max spins, return 0");
        return 0;
    }
    if (start < 1 || IsAhead(start, NowLocal())) {
        start = NowLocal();
        Values().SetInt(IntValueKey::WheelOfFortune_Timer_Start, start);
    }
    const int passed = NowLocal() - start;
    // Fills up in one go, not one by one: with 1 of 3 left and 240 minutes set, 14,400 s bring 2.
    if (passed >= int64_t{wheel.freeSpinsDurationMinutes} * 60)
        AddSpins(wheel.freeSpinsAmount - GetWheelOfFortuneSpinsLeft(), false);
    return passed;
}

}  // namespace game
