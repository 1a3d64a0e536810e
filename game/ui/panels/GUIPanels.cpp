/*
 * Adds the menu background and the popups to the panel handling of the base class. One background
 * at a time is recorded in currentBackground, with its kind and its node. A panel that wants
 * another kind gets it at once or through a routine that waits for the load, and when a panel
 * closes, the one then on top decides what is shown. Dialogs and panel interactions switch the
 * camera that draws it. Popups are ordinary panels that are also told which background they opened
 * over.
 */
#include "game/ui/panels/GUIPanels.h"

#include "engine/core/Log.h"
#include "game/foundation/BundleAssetLoad.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/FileEndings.h"
#include "game/foundation/ResLoadBase.h"
#include "game/foundation/tools/SceneTools.h"
#include "game/ui/panels/UIBackground.h"
#include "game/ui/panels/UiCanvas_Popup.h"

namespace game {

namespace {

constexpr std::string_view Name = "GUIPanels";

std::string BackgroundTemplate(MenuBackgroundType type) {
    return "Prefabs/Menu_Backgrounds/" + NameOf(type);
}

// A panel that is no GUIPanel has no wish for a background, the same as None.
MenuBackgroundType BackgroundOf(const GUIPanelBase& panel) {
    auto* screen = dynamic_cast<const GUIPanel*>(&panel);
    return screen ? screen->panelBackground : MenuBackgroundType::None;
}

// A dialog with plain SwitchToScreenSpace does not count here, but one with
// HideOthersAndSwitchToScreenSpace does.
bool IsSwitchingToScreenSpace(const GUIPanelBase& panel) {
    return panel.panelInteraction == PanelInteraction::HideOthersAndSwitchToScreenSpace ||
           (panel.panelInteraction == PanelInteraction::SwitchToScreenSpace && !panel.dialogPanel);
}

}  // namespace

void GUIPanels::OnCreate() {
    GUIPanelsBase::OnCreate();
    instance = this;
    PanelService::Use(&forCore);
    PlayerScreens::Use(&forPlayerData);
}

// ---------------------------------------------------------------------------------------------------- the background

UIBackground* GUIPanels::FindBackground() const {
    return currentBackground.instance ? currentBackground.instance->Get<UIBackground>() : nullptr;
}

// The old background goes before the new one is loaded, so a failed load leaves none. A caller
// that passes an instance skips the load.
void GUIPanels::SetupBackground(MenuBackgroundType type, Node* backgroundInstance) {
    if (currentBackground.background != MenuBackgroundType::None) DestroyBackground();
    if (!backgroundInstance) {
        auto source = ResLoadBase::LoadBundleAsset<Template>(BackgroundTemplate(type), TemplateEnding, 0);
        if (!source) return engine::Log::Error("there is no background {}", NameOf(type));
        backgroundInstance = Instantiate(source, RuntimeUI.Get());
    }
    currentBackground = {type, backgroundInstance};
}

void GUIPanels::DestroyBackground() {
    DebugLog::Log(Name, DebugLevel::DLevel3, "DestroyBackground");
    if (currentBackground.instance) SceneTools::Destroy(currentBackground.instance.Get());
    // Back to None, so that the next panel that wants this kind has it made anew.
    currentBackground = {};
}

void GUIPanels::TryChangeBackgroundToOverlayCamera() {
    if (UIBackground* background = FindBackground()) background->ChangeToOverlayCamera();
}

void GUIPanels::TryChangeBackgroundTocreenSpaceCamera() {
    if (UIBackground* background = FindBackground()) background->ChangeToScreenSpaceCamera();
}

// ---------------------------------------------------------------------------------------------------- of panels

RoutineHandle GUIPanels::CreateBackgroundForPanel(GUIPanelBase& panel) {
    MenuBackgroundType wanted = BackgroundOf(panel);
    // An empty handle: no routine was started, as the panel wants no background or already has it.
    if (wanted == MenuBackgroundType::None || wanted == currentBackground.background) return {};
    DebugLog::Log(Name, DebugLevel::DLevel3, "CreateBackgroundForPanel");
    // The cast holds because BackgroundOf answers None for whatever is no GUIPanel, and None has
    // returned above.
    return panelRoutines.Start(CreateBackgroundRoutine(static_cast<GUIPanel*>(&panel)));
}

Routine GUIPanels::CreateBackgroundRoutine(Ref<GUIPanel> panel) {
    // Copied before the first wait, since the log still needs the name when the panel is gone.
    const std::string name = panel->NodeName();
    const MenuBackgroundType type = panel->panelBackground;
    DebugLog::Log(Name, DebugLevel::DLevel4, "CreateBackgroundForPanel start {}", name);
    // From here until the load has ended this routine leaves no background standing, and
    // currentBackground says None.
    DestroyBackground();
    auto load = ResLoadBase::LoadBundleAssetAsync(BackgroundTemplate(type), TemplateEnding, 0, 1);
    DebugLog::Log(Name, DebugLevel::DLevel4, "CreateBackgroundForPanel async load {}", name);
    co_await NextFrame();
    while (!load->IsDone()) {
        DebugLog::Log(Name, DebugLevel::DLevel4, "CreateBackgroundForPanel wait async load {}", name);
        co_await NextFrame();
    }
    // The panel may have closed during the wait. Without this check a background would appear for
    // a screen that is gone or leaving.
    if (!panel || panel->isClosing()) {
        DebugLog::Log(Name, DebugLevel::DLevel4, "CreateBackgroundForPanel panel closed early {}", name);
        co_return;
    }
    if (std::shared_ptr<Template> source = load->GetTransform()) {
        SetupBackground(type, Instantiate(source, RuntimeUI.Get()));
        // ApplyPanelInteraction can only switch a background that is already there, so one that
        // arrives late is switched here.
        if (IsSwitchingToScreenSpace(*panel)) {
            DebugLog::Log(Name, DebugLevel::DLevel4, "CreateBackgroundForPanel switch to ScreenSpace camera {}", name);
            TryChangeBackgroundTocreenSpaceCamera();
        }
    }
    DebugLog::Log(Name, DebugLevel::DLevel3, "Background for panel done");
}

void GUIPanels::SetupBackgroundForPanel(GUIPanelBase& panel) {
    MenuBackgroundType wanted = BackgroundOf(panel);
    if (wanted != MenuBackgroundType::None && wanted != currentBackground.background) SetupBackground(wanted);
}

void GUIPanels::OnDialogPanelOpening(const GUIPanelBase&) {
    TryChangeBackgroundToOverlayCamera();
}

void GUIPanels::ApplyPanelInteraction(const GUIPanelBase& panel) {
    // While the panel's own background is still loading the kinds differ, and the camera is left
    // to CreateBackgroundRoutine.
    if (IsSwitchingToScreenSpace(panel) && currentBackground.background == BackgroundOf(panel))
        TryChangeBackgroundTocreenSpaceCamera();
    GUIPanelsBase::ApplyPanelInteraction(panel);
}

void GUIPanels::OnPanelClosed(GUIPanelBase& closed) {
    if (currentBackground.background == MenuBackgroundType::None) return;
    // Such a panel only hands the camera back; the kinds are not compared.
    if (closed.panelInteraction == PanelInteraction::SwitchToScreenSpace) return TryChangeBackgroundToOverlayCamera();
    GUIPanelBase* top = GetLatestPanel();
    if (!top) return;
    MenuBackgroundType wanted = BackgroundOf(*top);
    // If both want the same kind, only the camera changes. If the top panel wants another, that
    // one is loaded at once, and if it wants None, the present one stays as it is.
    if (wanted == BackgroundOf(closed))
        TryChangeBackgroundToOverlayCamera();
    else if (wanted != MenuBackgroundType::None)
        SetupBackground(wanted);
}

void GUIPanels::DestroyPanel(GUIPanelBase* panel) {
    GUIPanelsBase::DestroyPanel(panel);
    auto* screen = dynamic_cast<GUIPanel*>(panel);
    // A true destroyBackground given to Close arrives here as destroyBackgroundOnClose and
    // outweighs manualBackgroundClose.
    if (screen && (!screen->manualBackgroundClose || screen->destroyBackgroundOnClose)) DestroyBackground();
}

// ---------------------------------------------------------------------------------------------------- popups

int GUIPanels::ShowGUIPopup(PopupType type, const std::string& header, const std::string& upperText,
                            const std::string& bottomText, bool flag, const std::vector<std::shared_ptr<Sprite>>& sprites) {
    if (type == PopupType::None || type >= PopupType::COUNT) return 0;
    // Read before the panel opens, since opening it may change the background, and the popup is to
    // know the earlier one.
    MenuBackgroundType background = currentBackground.background;
    GUIPanelBase* panel = ShowGUIPanel(PanelId::UiCanvas_Popup);
    if (!panel) return 0;
    if (auto* popup = dynamic_cast<UiCanvas_Popup*>(panel))
        popup->SetupPopup(type, background, header, upperText, bottomText, flag, sprites);
    return panel->id;
}

int GUIPanels::ShowGUIPopupAsync(PopupType type, const std::string& header, const std::string& upperText,
                                 const std::string& bottomText, PanelLoads linkedLoads, bool flag) {
    if (type == PopupType::None || type >= PopupType::COUNT) return 0;
    // The arguments are made now, so the popup learns the background of the moment of the request,
    // not of the moment when its loads have ended.
    PanelArgs args = UiCanvas_Popup::GetArgs(type, currentBackground.background, header, upperText, bottomText, flag);
    return ShowGuiPanelAsync(PanelId::UiCanvas_Popup, std::move(args), nullptr, std::move(linkedLoads));
}

}  // namespace game
