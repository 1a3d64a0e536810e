// PanelsForCore: answers what the application core asks of the panels, the top bar and the tutorials.
#pragma once

#include "game/app/services/PanelService.h"

namespace game {

class GUIPanels;

// Every method overrides one of PanelService, so a caller needs only that interface. A forward
// declaration of GUIPanels is enough here, because the class holds no more than a reference to it.
class PanelsForCore final : public PanelService {
public:
    explicit PanelsForCore(GUIPanels& panels) : panels(panels) {}

    int activePanelCount() const override;
    bool isPanelActive(PanelId panel) const override;
    bool isPanelActiveOrLoading(PanelId panel) const override;
    bool IsLoadingPanels() const override;
    std::string ActivePanelsDebug() const override;

    void ShowGuiPanelAsync(PanelId panel) override;
    void ShowGUIPanel(PanelId panel) override;
    void ShowHomeAsync(PanelId over) override;
    void ShowCharacterSelectAsync(MissionType mission) override;

    void CloseGUIPanel(PanelId panel, bool immediate, bool destroyBackground) override;
    void CloseAllGUIPanels(PanelId newPanel, bool immediate) override;
    void DestroyBackground() override;
    void ClickClose(PanelId panel) override;

    void SetGraphicsRaycaster(bool on) override;
    void EnableCharacterButtons(bool on) override;
    void ResetCurrencyView() override;
    void SetExtraText(const std::string& text) override;

private:
    // Not owned: the GUIPanels object must outlive this one, and as a reference it can't be bound
    // to another later.
    GUIPanels& panels;
};

}  // namespace game
