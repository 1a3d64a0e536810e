// DebugAdapter: makes the debug window for those below it, and tells them what is set there.
#pragma once

#include "game/app/services/DebugService.h"

namespace game {

class DebugAdapter final : public DebugService {
public:
    void AddWindow(Node* node, bool opened) override;
    bool HasWindow() const override;
    void populateInGame() override;
};

}  // namespace game
