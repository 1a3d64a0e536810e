// UiCanvas_Popup: the frame of all popups. What is in it comes from a template for each kind; the buttons there raise events that
// come back here. GUIPanels opens it.
#pragma once

#include <string>
#include <vector>

#include "engine/graphics/Material.h"
#include "engine/routine/Routine.h"
#include "engine/ui/Image.h"
#include "game/ui/panels/GUIPanel.h"
#include "game/ui/panels/PopupType.h"

namespace game {

class PopupAddon;

class UiCanvas_Popup final : public GUIPanel {
public:
    std::shared_ptr<Material> Grayscale;  // worn by an OK button that can't be pressed
    Ref<Rectangle> AddonHolder;           // the content's parent
    Ref<Image> BGDarken;
    FIELDS_OF(GUIPanel, Grayscale, AddonHolder, BGDarken)
    OPERATIONS(ClosePopupClicked, WatchAdClicked)

    // The linked loads of the request are the pictures.
    static PanelArgs GetArgs(PopupType type, MenuBackgroundType background, const std::string& header,
                             const std::string& upperText, const std::string& bottomText, bool flag);
    void SetupPopup(PopupType type, MenuBackgroundType background, const std::string& header, const std::string& upperText,
                    const std::string& bottomText, bool flag, const std::vector<std::shared_ptr<Sprite>>& sprites);
    PopupType PopupTypeSet = PopupType::None;

    // ---- its buttons
    void PopupOkClicked(bool closePanel);
    void ClosePopupClicked();
    void WatchAdClicked();
    // The video that the popup offers was watched.
    void AdWatched();

    void init(const PanelArgs& args, const PanelLoads& linkedLoads) override;
    void show() override;
    void OnClosing() override;
    void OnPanelDestroyed() override;
    void OnUpdate() override;

private:
    struct Content {
        std::string header, upperText, bottomText;
        bool flag;
        std::vector<std::shared_ptr<Sprite>> sprites;
    };
    Routine PopupAddonLoadRoutine(Content content);
    void SetUpButtons(PopupAddon& addon);
    void DisableOkButton(PopupAddon& addon);
    void ClosePopup();
    void Report(const char* pressed) const;
    void StartFreeRun();
    void TellRewardClaimed();

    RoutineHandle addonLoadRoutine;
    RoutineScheduler ownRoutines;
    bool okClicked = false;
};

}  // namespace game
