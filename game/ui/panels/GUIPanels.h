// GUIPanels: the panel manager of the game. It adds the background of the menu, of which there is one at a time, and popups.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/graphics/Sprite.h"
#include "game/ui/panels/GUIPanel.h"
#include "game/ui/panels/GUIPanelsBase.h"
#include "game/ui/panels/PanelsForCore.h"
#include "game/ui/panels/PopupType.h"
#include "game/ui/panels/ScreensForPlayerData.h"

namespace game {

class UIBackground;

class GUIPanels final : public GUIPanelsBase {
public:
    static inline Ref<GUIPanels> instance;

    // What the reward that is offered belongs to, for reports on videos. Screens set it before they show the popup.
    std::string RewardType;
    // Whether the home screen has offered the login calendar by itself since the start.
    static inline bool LoginCalendarShowed = false;

    // ---- the background. Panels ask for one in their templates; screens that manage it by hand call these.
    // Takes the place of the present one, at once. Without an instance it is made from its template.
    void SetupBackground(MenuBackgroundType type, Node* backgroundInstance = nullptr);
    void DestroyBackground();
    MenuBackgroundType GetCurrentBackground() const { return currentBackground.background; }
    void TryChangeBackgroundToOverlayCamera();
    void TryChangeBackgroundTocreenSpaceCamera();

    // ---- popups. They give the number of the request, 0 for a type that has none. The flag hides the popup's extra object.
    int ShowGUIPopup(PopupType type, const std::string& header, const std::string& upperText, const std::string& bottomText,
                     bool flag, const std::vector<std::shared_ptr<Sprite>>& sprites = {});
    // The linked loads are the pictures.
    int ShowGUIPopupAsync(PopupType type, const std::string& header, const std::string& upperText, const std::string& bottomText,
                          PanelLoads linkedLoads, bool flag);

    void DestroyPanel(GUIPanelBase* panel) override;
    void OnCreate() override;

private:
    RoutineHandle CreateBackgroundForPanel(GUIPanelBase& panel) override;
    void SetupBackgroundForPanel(GUIPanelBase& panel) override;
    void OnDialogPanelOpening(const GUIPanelBase& panel) override;
    void ApplyPanelInteraction(const GUIPanelBase& panel) override;
    void OnPanelClosed(GUIPanelBase& panel) override;
    Routine CreateBackgroundRoutine(Ref<GUIPanel> panel);
    UIBackground* FindBackground() const;

    struct MenuBackgroundState {
        MenuBackgroundType background = MenuBackgroundType::None;
        Ref<Node> instance;
    };
    MenuBackgroundState currentBackground;
    PanelsForCore forCore{*this};
    ScreensForPlayerData forPlayerData;
};

}  // namespace game
