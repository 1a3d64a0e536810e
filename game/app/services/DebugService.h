// DebugService: the debug window and what it measures.
#pragma once

#include "engine/scene/Node.h"
#include "game/app/services/Service.h"
#include "game/config/SiteId.h"
#include "game/foundation/Namespace.h"

namespace game {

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
    // Whether saves are to be damaged, to try out what happens then.
    virtual bool IsCorruptSaveOn() const { return false; }
    // The A/B group to play in, from 1 to their number; 0: in none of them, below 0: as the player's identifier says.
    virtual int GetForcedAbTestGroup(int /*numberOfGroups*/) { return -1; }
    // 0 while nobody measures.
    virtual float GetFramesPerSecond() const { return 0; }
};

}  // namespace game
