// TimerUpdater: a label that counts down to a moment in the player's saved values, or what somebody else tells it.
#pragma once

#include <functional>

#include "engine/core/FieldTypes.h"
#include "engine/ui/Label.h"
#include "game/config/enums/IntValueKey.h"
#include "game/foundation/Namespace.h"

namespace game {

// The clock by which the moment was saved: UTC or local.
ENGINE_ENUM(TimerDateTimeSource, int32_t, DateTime_UtcNow, DateTime_Now)

// "12m 5s", "2h 30m", "3d 4h". The first one leaves out whole days.
ENGINE_ENUM(TimerDisplayFormat, int32_t, MinutesSecondsFormat, HoursMinutesSecondsFormat, DaysHoursMinutesFormat)

class TimerUpdater final : public Component {
public:
    using ExternalTimerPasser = std::function<int()>;  // gives the seconds that are left

    Ref<Label> textToUpdate;
    IntValueKey timerSaveValue = IntValueKey::None;  // seconds since the epoch
    float updateInterval = 1;                        // seconds of game time; the text changes after the first ones
    TimerDateTimeSource dateTimeType = TimerDateTimeSource::DateTime_UtcNow;
    TimerDisplayFormat timeDisplayFormat = TimerDisplayFormat::MinutesSecondsFormat;
    FIELDS(textToUpdate, timerSaveValue, updateInterval, dateTimeType, timeDisplayFormat)

    // Instead of the saved value from now on. The text changes at once.
    void SetExternalTimerPasser(ExternalTimerPasser source);

    void OnUpdate() override;

private:
    void RefreshText() const;

    ExternalTimerPasser externalTimer;
    float elapsed = 0;
};

}  // namespace game
