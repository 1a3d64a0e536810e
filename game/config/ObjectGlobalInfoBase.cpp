/*
 * Switches a marked point on and off, and at its end switches it off if that hasn't been done.
 */
#include "game/config/ObjectGlobalInfoBase.h"

#include "game/foundation/DebugLog.h"

namespace game {

void ObjectGlobalInfoBase::OnCreate() {
    DebugLog::Log("ObjectGlobalInfoBase", DebugLevel::DLevel3, " Awake ");
}

void ObjectGlobalInfoBase::OnDestroy() {
    DebugLog::Log("ObjectGlobalInfoBase", DebugLevel::DLevel3, " OnDestroy ");
    // Also runs for an object that was never activated, since killed starts as false.
    if (!killed) SetDeactive();
}

void ObjectGlobalInfoBase::SetActive() {
    killed = false;
    Activate();
}

void ObjectGlobalInfoBase::SetDeactive() {
    killed = true;
    Deactivate();
}

}  // namespace game
