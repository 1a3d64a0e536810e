// GUIPanel: a screen of the game, with the menu background that it stands before. A dialog that only asks needs no class of its
// own.
#pragma once

#include "game/ui/panels/GUIPanelBase.h"
#include "game/ui/panels/MenuBackgroundType.h"
#include "game/ui/panels/PopupType.h"
#include "game/ui/panels/ScreenTools.h"

namespace game {

class GUIPanel : public GUIPanelBase, public ScreenTools {
public:
    MenuBackgroundType panelBackground = MenuBackgroundType::None;  // None: whatever is there
    // The background stays when the panel is gone. For panels with a closing animation, since another panel may have set up
    // its own meanwhile.
    bool manualBackgroundClose = false;
    FIELDS_OF(GUIPanelBase, panelBackground, manualBackgroundClose)

    bool destroyBackgroundOnClose = false;  // in any case

    // A popup or an offer over this panel was closed. `taken`: the player has taken what it offered.
    virtual void PopupClosed(PanelId /*closedPanel*/, PopupType, bool /*taken*/) {}

    // A dialog is heard.
    void show() override;
    void PrepareClose(bool destroyBackground) override { destroyBackgroundOnClose = destroyBackground; }
};

}  // namespace game
