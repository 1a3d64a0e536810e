// DebugService: the debug window and what it measures.
#pragma once

#include "engine/core/Enum.h"
#include "engine/scene/Node.h"
#include "game/app/services/Service.h"
#include "game/config/enums/SiteId.h"
#include "game/foundation/Namespace.h"

namespace game {

// How the jobs that build the track are paced: as in play, not at all, in one frame of five, or in turns of 15 seconds.
ENGINE_ENUM(DebugToggleMode, int32_t, Active, Pause, Slow, OnOff, MAX)

class DebugService : public Service<DebugService> {
public:
    virtual ~DebugService() = default;

    // Adds the window, opened or not.
    virtual void AddWindow(Node*, bool /*opened*/) {}
    virtual bool HasWindow() const { return false; }
    // Fills its page for the run.
    virtual void populateInGame() {}
    // What the window allows as sites to start at, and the site that it asks for; without a wish 0 and None.
    virtual int GetSiteRestriction() const { return 0; }
    virtual SiteId GetStartingSite() const { return SiteId::None; }
    virtual DebugToggleMode GetJobQueueMode() const { return DebugToggleMode::Active; }
    // Where the player starts on the track, its z; 0: where he always does.
    virtual int GetStartOffset() const { return 0; }
    // Whether saves are to be damaged, to try out what happens then.
    virtual bool IsCorruptSaveOn() const { return false; }
    // The A/B group to play in, from 1 to their number; 0: in none of them, below 0: as the player's identifier says.
    virtual int GetForcedAbTestGroup(int /*numberOfGroups*/) { return -1; }

    // ---- how long frames take
    // Measuring begins after that many seconds of game time; INFINITY while a level loads.
    virtual void MeasureFramesAfter(float /*seconds*/) {}
    // Forgets all that was measured.
    virtual void ResetMeasurements() {}
    // 0 while nobody measures.
    virtual float GetFramesPerSecond() const { return 0; }
    // One number for each two seconds of the run, with commas between them.
    virtual std::string GetFrameRatesOfRun() const { return ""; }
};

}  // namespace game
