// UiCanvas_PauseMenu: the run stands still until the player goes on, after a countdown, or gives up.
#pragma once

#include "game/ui/panels/GUIPanel.h"
#include "game/ui/run/RunCountdown.h"

namespace game {

class UiCanvas_PauseMenu final : public GUIPanel {
public:
    Ref<Node> PauseLayout;
    Ref<RunCountdown> Countdown;  // a touch on it is one on the close button
    FIELDS_OF(GUIPanel, PauseLayout, Countdown)
    OPERATIONS(GiveUp_Clicked, ResetPanel)

    void GiveUp_Clicked();
    // The program was left: the player finds the menu as it was.
    void ResetPanel();
    // Begins the countdown, or ends it.
    void closeButton_Clicked() override;

    void init(const PanelArgs& args, const PanelLoads& linkedLoads) override;
    void show() override;
    void OnClosing() override;
    void OnPanelDestroyed() override;
    void OnUpdate() override;

private:
    // Another panel may have it for the countdown, and leaves the run alone.
    bool IsPause() const { return panelType == PanelId::UiCanvas_PauseMenu; }
};

}  // namespace game
