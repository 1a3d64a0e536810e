// DebugService: the debug window and what it measures.
#pragma once

#include "engine/scene/Node.h"
#include "game/app/Service.h"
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
    // What the window allows as sites to start at, and the site that it asks for; 0 without a wish.
    virtual int GetSiteRestriction() const { return 0; }
    virtual int GetStartingSite() const { return 0; }
    // 0 while nobody measures.
    virtual float GetFramesPerSecond() const { return 0; }
};

}  // namespace game
