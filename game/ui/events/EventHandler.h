// EventHandler: what each event of the user interface does in this game.
//
// Most events ask something of the screen whose button was pressed: they call a registered operation of the panel, by name,
// and do nothing while it isn't open. It stands on the main object.
#pragma once

#include "game/ui/events/EventHandlerBase.h"
#include "game/ui/panels/ScreenTools.h"

namespace game {

class EventHandler final : public EventHandlerBase, ScreenTools {
public:
    static inline Ref<EventHandler> instance;

    void OnCreate() override;

private:
    void RegisterHandlers() override;
    void RegisterScreenCalls();
    void RegisterPanelHandlers();
    void RegisterSettingsHandlers();
    void RegisterMissionAreaHandlers();
    void RegisterPopupHandlers();
    void RegisterRunHandlers();
    void RegisterIdleHandlers();
};

}  // namespace game
