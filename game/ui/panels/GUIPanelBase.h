// GUIPanelBase: a screen of the user interface: a canvas made from a template, open until the panel manager closes it.
//
// It opens with init, then show. It closes with OnClosing, then its closing animation if it has one, and OnPanelDestroyed at
// the end. Game screens derive from GUIPanel.
#pragma once

#include <string>
#include <vector>

#include "engine/core/FieldTypes.h"
#include "engine/ui/Rectangle.h"
#include "game/app/PanelId.h"
#include "game/ui/events/InputListener.h"
#include "game/ui/panels/PanelArgs.h"

namespace game {

// What a panel does to the others that are open, and to the menu's background.
ENGINE_ENUM(PanelInteraction, int32_t,
            None,                              // a dialog takes their input; anything else closes them
            HideOthersWhileVisible,            // a dialog hides them until it closes
            HideOthersAndSwitchToScreenSpace,  // the same, and the background is drawn by its own camera
            SwitchToScreenSpace)               // the background is drawn by its own camera

ENGINE_ENUM(GUIPanelFlags, int32_t, None = 0, HealthCheck_IgnoreBadPanelType = 1, HealthCheck_IgnoreBadPath = 2,
            Dummy = 1073741824)

// What has changed for the open panels.
ENGINE_ENUM(UiUpdateKind, uint8_t, None, Everything, Currency, OnlineStatus, AdAvailibity, Notification)

class GUIPanelBase : public Component {
public:
    // ---- from the template
    PanelId panelType = PanelId::None;
    bool dialogPanel = false;                          // opens over the others instead of closing them
    Ref<Rectangle> ResizableContent;                   // what is fitted to the screen's shape
    std::vector<Ref<Node>> ScaleWithScreenSizeChange;  // grow with its height; it needs an aspect fitter then
    Vector3 startPos{0};                               // of a root that is no canvas of its own
    bool addPanelCloser = false;                       // a touch beside the content is a press of the back key
    bool rayCastAlwaysEnabled = false;                 // keeps its input whatever opens above it, and needs no raycaster
    Ref<InputListener> closeButton;                    // gets the panel's number as its argument
    PanelInteraction panelInteraction = PanelInteraction::None;
    bool disableInputsWhenOpened = false;  // events wait for a moment, so that nobody clicks by accident
    float overrideInputDisableDelay = -1;  // that moment in seconds; below 0: as the configuration says
    Flags<GUIPanelFlags> guiPanelFlags;
    FIELDS(panelType, dialogPanel, ResizableContent, ScaleWithScreenSizeChange, startPos, addPanelCloser, rayCastAlwaysEnabled,
           closeButton, panelInteraction, disableInputsWhenOpened, overrideInputDisableDelay, guiPanelFlags)

    // ---- what a screen does
    // The loads have ended, with or without success.
    virtual void init(const PanelArgs& /*args*/, const PanelLoads& /*linkedLoads*/) {}
    virtual void show() {}
    virtual void updateUI(UiUpdateKind) {}
    virtual void OnClosing() {}
    virtual void OnPanelDestroyed() {}
    virtual void OnCloseAnimationDone() {}
    // The player wants to leave by the close button or the back key.
    virtual void closeButton_Clicked() {}
    virtual void PrepareClose(bool /*destroyBackground*/) {}

    // Asks the panel manager. Immediately: without the closing animation.
    void Close(bool immediate, bool destroyBackground);
    bool isClosing() const { return closing; }
    bool CheckFlag(Flags<GUIPanelFlags> mask) const { return (guiPanelFlags.bits & mask.bits) == mask.bits; }

    // ---- for the panel manager
    int id = 0;            // of the request that opened it
    Ref<Node> linkedItem;  // that came with the request
    void CloseInternal(bool immediate, bool destroyBackground);
    // The closing animation is over.
    void AnimatorEventCall();

    // Whoever overrides these calls them too.
    void OnCreate() override;
    void OnDestroy() override;

private:
    bool PlayCloseAnimation();

    bool closing = false;
};

}  // namespace game
