#include "game/data/PlayerWheel.h"

#include "game/config/GeneralConfigsAsset.h"
#include "game/foundation/DebugLog.h"

namespace game {

void PlayerWheel::AddSpins(int count, bool keepTimer) {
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
    if (passed >= int64_t{wheel.freeSpinsDurationMinutes} * 60)
        AddSpins(wheel.freeSpinsAmount - GetWheelOfFortuneSpinsLeft(), false);
    return passed;
}

}  // namespace game
