// DatabaseService: where values are stored. The start-up adds the component "Database" to an object of its own.
#pragma once

#include <string>

#include "engine/routine/Routine.h"
#include "game/app/services/Service.h"
#include "game/config/enums/DeviceKey.h"
#include "game/foundation/Namespace.h"

namespace game {

class DatabaseService : public Service<DatabaseService> {
public:
    virtual ~DatabaseService() = default;

    // The two stages of its start: tables and configurations, then settings of the device and accounts.
    virtual RoutineHandle StartLoad1() { return {}; }
    virtual RoutineHandle StartLoad2() { return {}; }

    // Reads what the current account has saved, and puts it into the player's data.
    virtual void StartReadingSave() {}
    virtual bool IsSaveRead() const { return true; }

    virtual std::string GetDeviceSetting(DeviceKey) const { return ""; }
    // With `saveNow` also to the disk, in the background.
    virtual void SetDeviceSetting(DeviceKey, const std::string& /*value*/, bool /*saveNow*/) {}

    virtual bool allJobsDone() const { return true; }
};

}  // namespace game
