#include "game/ui/TimerUpdater.h"

#include "engine/core/Time.h"
#include "game/app/Main.h"
#include "game/app/services/PlayerDataService.h"
#include "game/foundation/tools/TimeTools.h"

namespace game {

void TimerUpdater::SetExternalTimerPasser(ExternalTimerPasser source) {
    if (!source) return;
    externalTimer = std::move(source);
    RefreshText();
}

void TimerUpdater::OnUpdate() {
    elapsed += Time::Delta();
    if (elapsed < updateInterval) return;
    elapsed = 0;
    RefreshText();
}

void TimerUpdater::RefreshText() const {
    if (!textToUpdate) return;
    int now = dateTimeType == TimerDateTimeSource::DateTime_Now ? Main::SecondsSinceEpochNow() : Main::SecondsSinceEpoch();
    int seconds = externalTimer ? externalTimer() : PlayerDataService::Get().GetInt(timerSaveValue) - now;
    seconds = std::max(seconds, 0);
    switch (timeDisplayFormat) {
        case TimerDisplayFormat::MinutesSecondsFormat:
            textToUpdate->text = TimeTools::returnTimeInMinutesSecondsFormat(seconds);
            break;
        case TimerDisplayFormat::HoursMinutesSecondsFormat:
            textToUpdate->text = TimeTools::returnTimeInHoursMinutesSecondsFormat(seconds);
            break;
        case TimerDisplayFormat::DaysHoursMinutesFormat:
            textToUpdate->text = TimeTools::returnTimeInDaysHoursMinutesSecondsFormat(seconds);
            break;
    }
}

}  // namespace game
