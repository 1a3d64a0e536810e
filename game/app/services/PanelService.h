// PanelService: the panel manager and its screens.
#pragma once

#include <string>

#include "game/app/PanelId.h"
#include "game/app/services/Service.h"
#include "game/config/enums/MissionType.h"

namespace game {

class PanelService : public Service<PanelService> {
public:
    virtual ~PanelService() = default;

    virtual int activePanelCount() const { return 0; }
    virtual bool isPanelActive(PanelId) const { return false; }
    // Open, being loaded, or queued.
    virtual bool isPanelActiveOrLoading(PanelId) const { return false; }
    // The run stands still below the pause menu, or is about to. Whatever opens over that menu takes its buttons, and stays.
    bool IsRunPaused() const { return isPanelActiveOrLoading(PanelId::UiCanvas_PauseMenu); }
    virtual bool IsLoadingPanels() const { return false; }
    virtual std::string ActivePanelsDebug() const { return ""; }

    // Over the next frames, or at once.
    virtual void ShowGuiPanelAsync(PanelId) {}
    virtual void ShowGUIPanel(PanelId) {}
    // The home screen, which opens another panel over itself unless that is None.
    virtual void ShowHomeAsync(PanelId /*over*/) {}
    virtual void ShowCharacterSelectAsync(MissionType) {}

    virtual void CloseGUIPanel(PanelId, bool /*immediate*/, bool /*destroyBackground*/) {}
    virtual void CloseAllGUIPanels(PanelId /*newPanel*/, bool /*immediate*/) {}
    virtual void DestroyBackground() {}
    // As the player does it: what the panel's own way out does.
    virtual void ClickClose(PanelId) {}

    // For all open panels.
    virtual void SetGraphicsRaycaster(bool /*on*/) {}
    virtual void EnableCharacterButtons(bool) {}
    // Of the top bar.
    virtual void ResetCurrencyView() {}
    virtual void SetExtraText(const std::string&) {}  // for some seconds
};

}  // namespace game
