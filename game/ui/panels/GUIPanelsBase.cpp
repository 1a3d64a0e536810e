/*
 * Opens, stacks and closes panels. A panel opens in one of two ways: a request that loads its
 * template over several frames, one at a time with the rest queued, or a call that does everything
 * before it returns. Both make room among the open panels, instantiate the template, let virtual
 * hooks set up a background and end in RegisterPanel, which puts the panel on top of openPanels
 * and runs its init and show. Closing takes the panel off that list first, then gives input or
 * visibility back to those beneath it. One counter numbers the panels of both ways.
 */
#include "game/ui/panels/GUIPanelsBase.h"

#include <fmt/ranges.h>

#include "engine/core/Log.h"
#include "engine/scene/Calls.h"
#include "engine/scene/World.h"
#include "engine/ui/AspectFitter.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Raycaster.h"
#include "game/app/Settings.h"
#include "game/app/services/AnalyticsService.h"
#include "game/app/services/ResourceService.h"
#include "game/app/services/UiEventService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/foundation/BundleAssetLoad.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/FileEndings.h"
#include "game/foundation/ResLoadBase.h"
#include "game/foundation/tools/SceneTools.h"
#include "game/ui/SafeArea.h"
#include "game/ui/UIController.h"

namespace game {

namespace {

constexpr std::string_view Name = "GUIPanelsBase";
constexpr float WidestByWidth = 0.563f;  // width / height up to which the width decides about the content's size

bool IsHidingOthers(PanelInteraction interaction) {
    return interaction == PanelInteraction::HideOthersWhileVisible ||
           interaction == PanelInteraction::HideOthersAndSwitchToScreenSpace;
}

// The raycaster is left alone on a panel with rayCastAlwaysEnabled, but such a panel is still
// hidden or shown when setActive is given.
void SetInput(GUIPanelBase& panel, bool on, bool setActive) {
    if (setActive) panel.node->SetActive(on);
    if (auto* raycaster = panel.Get<Raycaster>(); raycaster && !panel.rayCastAlwaysEnabled) raycaster->SetEnabled(on);
}

}  // namespace

// ---------------------------------------------------------------------------------------------------- opening

std::string GUIPanelsBase::TemplateName(PanelId panel) {
    SettingsBase* settings = SettingsBase::_instance.Get();
    // Without settings, the path comes from a default-constructed GeneralAssetsSettings. Path and
    // name are joined with nothing between them, so the path has to bring its own separator.
    bool isSet = settings && settings->generalAssetsSettings;
    return (isSet ? settings->generalAssetsSettings->ResourcesPathMenuPanels : GeneralAssetsSettings().ResourcesPathMenuPanels) +
           NameOf(panel);
}

// A template whose root has no GUIPanelBase counts as not found, so callers may dereference that
// component once they hold a result.
std::shared_ptr<Template> GUIPanelsBase::LoadTemplate(PanelId panel) {
    auto found = ResLoadBase::LoadBundleAsset<Template>(TemplateName(panel), TemplateEnding, 0);
    return found && found->root->Get<GUIPanelBase>() ? found : nullptr;
}

// The number is given out before anything is loaded, so the caller can ask about the request while
// it waits. An invalid panel uses up no number, though the events of the frame are dropped even
// then.
int GUIPanelsBase::ShowGuiPanelAsync(PanelId panel, PanelArgs args, Node* linkedItem, PanelLoads linkedLoads) {
    DebugLog::Log(Name, "ShowGuiPanelAsync {}", NameOf(panel));
    UiEventService::Get().BlockFrameEvents();
    if (panel == PanelId::None || panel >= PanelId::COUNT) return 0;
    int id = ++panelRequestCounter;
    QueuedPanelRequest request{panel, std::move(args), linkedItem, std::move(linkedLoads), id};
    if (ongoingPanelLoad != PanelId::None)
        queuedPanelRequests.push_back(std::move(request));
    else
        panelRoutines.Start(LoadAndShowPanelRoutine(std::move(request)));
    return id;
}

// The request is taken by value because the routine lives on over many frames, long after the
// caller's arguments are gone.
Routine GUIPanelsBase::LoadAndShowPanelRoutine(QueuedPanelRequest request) {
    const std::string name = NameOf(request.panel);
    ongoingPanelLoad = request.panel;
    ongoingPanelLoadId = request.id;
    auto load = ResLoadBase::LoadBundleAssetAsync(TemplateName(request.panel), TemplateEnding, 0, 1);
    co_await NextFrame();
    while (!load->IsDone()) {
        DebugLog::Log(Name, DebugLevel::DLevel4, "LoadAndShowPanelAsync wait panel load done {}", name);
        co_await NextFrame();
    }
    // Waiting for the loads one after the other costs no extra time, since those that finish
    // meanwhile are passed without a further frame.
    for (size_t i = 0; i < request.linkedLoads.size(); i++) {
        while (request.linkedLoads[i] && !request.linkedLoads[i]->IsDone()) {
            DebugLog::Log(Name, DebugLevel::DLevel4, "LoadAndShowPanelAsync wait linked load done {}/{} {}", i + 1,
                          request.linkedLoads.size(), name);
            co_await NextFrame();
        }
    }

    std::shared_ptr<Template> source = load->GetTransform();
    if (source && source->root->Get<GUIPanelBase>()) {
        // Room is made only now that the template is there. Until then the old panels stay as they
        // are, and a failed load leaves them untouched.
        MakeRoomFor(*source->root->Get<GUIPanelBase>());
        Ref<GUIPanelBase> instance = InstantiatePanelTemplate(*source, request.linkedItem.Get());
        if (RoutineHandle background = CreateBackgroundForPanel(*instance); background.IsRunning()) {
            DebugLog::Log(Name, DebugLevel::DLevel4, "LoadAndShowPanelAsync start waiting for external coroutine {}", name);
            // It has its texts and pictures only when it is registered.
            if (auto* canvas = instance->Get<Canvas>()) canvas->SetEnabled(false);
            // The panel may be destroyed during this wait; the Ref is then empty and the
            // registration below is skipped. Otherwise RegisterPanel switches the canvas on again.
            co_await Ended(background);
        }
        if (instance) RegisterPanel(request.panel, *instance, request.args, request.linkedLoads, request.id);
    } else {
        engine::Log::Error("there is no panel {}", name);
    }
    // This is reached after a missing template too, so one failed request doesn't hold up the
    // queue. The marks are cleared before the next routine starts, as that one sets its own.
    ongoingPanelLoad = PanelId::None;
    ongoingPanelLoadId = 0;
    StartNextQueuedRequest();
}

void GUIPanelsBase::StartNextQueuedRequest() {
    if (queuedPanelRequests.empty()) return;
    QueuedPanelRequest next = std::move(queuedPanelRequests.front());
    queuedPanelRequests.erase(queuedPanelRequests.begin());
    panelRoutines.Start(LoadAndShowPanelRoutine(std::move(next)));
}

// Used by the loading routine. A panel that is no dialog replaces all others, either directly or
// through ApplyPanelInteraction, which a derived class can override. A dialog leaves the others
// open and only takes their input, hiding them as well if its interaction says so.
void GUIPanelsBase::MakeRoomFor(const GUIPanelBase& panel) {
    if (!panel.dialogPanel) {
        if (panel.panelInteraction == PanelInteraction::SwitchToScreenSpace)
            ApplyPanelInteraction(panel);
        else
            CloseAllGUIPanels(PanelId::None, false);
        return;
    }
    SetGraphicsRaycaster(false, PanelId::None, IsHidingOthers(panel.panelInteraction));
    if (panel.panelInteraction == PanelInteraction::HideOthersAndSwitchToScreenSpace) ApplyPanelInteraction(panel);
}

// Here only a non-dialog with SwitchToScreenSpace has an effect; for a dialog this does nothing
// unless overridden.
void GUIPanelsBase::ApplyPanelInteraction(const GUIPanelBase& panel) {
    if (panel.panelInteraction == PanelInteraction::SwitchToScreenSpace && !panel.dialogPanel)
        CloseAllGUIPanels(PanelId::None, false);
}

// Doesn't look at the queue, so the panel opens ahead of requests that are still loading. The
// template is loaded before anything closes, which is why a missing one changes nothing on the
// screen.
GUIPanelBase* GUIPanelsBase::ShowNow(PanelId panel, const PanelArgs& args, Node* linkedItem) {
    DebugLog::Log(Name, "showGUIPanel {}", NameOf(panel));
    UiEventService::Get().BlockFrameEvents();
    std::shared_ptr<Template> source = LoadTemplate(panel);
    if (!source) {
        engine::Log::Error("there is no panel {}", NameOf(panel));
        return nullptr;
    }
    // Passing the panel instead of None lets a dialog keep the others open beneath it.
    CloseAllGUIPanels(panel, false);
    GUIPanelBase* instance = InstantiatePanelTemplate(*source, linkedItem);
    SetupBackgroundForPanel(*instance);
    RegisterPanel(panel, *instance, args, {}, ++panelRequestCounter);
    return instance;
}

// Source must have a GUIPanelBase at its root, which both callers have checked. The linked item is
// set here so that it is in place before init runs.
GUIPanelBase* GUIPanelsBase::InstantiatePanelTemplate(const Template& source, Node* linkedItem) {
    DebugLog::Log(Name, DebugLevel::DLevel3, "instantiateElementPrefab {}", source.name);
    auto* instance = Instantiate(source.root, RuntimeUI.Get())->Get<GUIPanelBase>();
    instance->linkedItem = linkedItem;
    return instance;
}

// Number, kind and place in the stack are set before init and show, so code that runs in them can
// already find the panel through GetInstance.
void GUIPanelsBase::RegisterPanel(PanelId panel, GUIPanelBase& instance, const PanelArgs& args, const PanelLoads& linkedLoads,
                                  int id) {
    engine::Log::Info("PanelInstantiated {}", NameOf(panel));
    Ref<GUIPanelBase> kept = &instance;
    openPanels.push_back(kept);
    instance.id = id;
    instance.panelType = panel;
    // Both values are copied now because init or show may end the panel, and they are needed after
    // that.
    const bool waits = instance.disableInputsWhenOpened;
    const float ownDelay = instance.overrideInputDisableDelay;
    try {
        if (instance.addPanelCloser) AddPanelCloser(instance.node, panel);
        ResizeToSafeArea(instance, true);
        instance.init(args, linkedLoads);
        instance.show();
        OnPanelShown(instance);
        AnalyticsService::Get().ScreenShown(panel, previousPanel, instance);
    } catch (...) {
        // An exception stays here: the panel remains registered and its canvas is still switched
        // on, and the routine that called can go on with its queue.
        engine::Log::CurrentException(fmt::format("the opening of {}", NameOf(panel)));
    }
    if (kept)
        if (auto* canvas = kept->Get<Canvas>()) canvas->SetEnabled(true);

    if (UIController::instance) UIController::instance->UpdateUI(UIControllerUpdateKind::GUIPanelActivation, panel, "");
    if (!waits) return;
    float usual = Configs().uiSettings.MinimumPanelDisplayTime;
    // A negative delay of the panel means the configured one; 0 counts as its own value. So -1
    // gives MinimumPanelDisplayTime and 0.5 gives 0.5.
    UiEventService::Get().SetInputPressDelay(ownDelay >= 0 ? ownDelay : usual);
}

// Adds a child as large as the panel, which sends Button_Back with the panel's number as text. It
// is put at index 0, ahead of the panel's other children.
void GUIPanelsBase::AddPanelCloser(Node* root, PanelId panel) {
    DebugLog::Log(Name, DebugLevel::DLevel3, "addPanelCloser");
    Node* closer = Node::Make(NameOf(panel) + "Destroyer", root);
    closer->SetIndex(0);
    auto* rectangle = closer->Add<Rectangle>();
    rectangle->SetAnchors({0, 0}, {1, 1});
    rectangle->SetSize({0, 0});
    closer->Add<Graphic>();
    auto* listener = closer->Add<InputListener>();
    listener->SetArgs(std::to_string(static_cast<int>(panel)), Vantor::Input::ID::Button_Back);
    listener->silent = true;
}

void GUIPanelsBase::ResizeToSafeArea(GUIPanelBase& panel, bool keepHorizontalAnchors) {
    Rectangle* content = panel.ResizableContent.Get();
    if (!content) return;
    auto* root = panel.Get<Rectangle>();
    auto* fitter = content->Get<AspectFitter>();
    if (root && fitter) {
        Vector2 min = content->OffsetMin(), max = content->OffsetMax();
        // 1080 by 1920 gives 0.5625, just below the limit, so the height follows the width. 1536
        // by 2048 gives 0.75, so the width follows the height and the vertical offsets become 0.
        bool isWide = root->Width() / root->Height() > WidestByWidth;
        int free = isWide ? 1 : 0;  // the axis along which the content fills the screen
        min[free] = max[free] = 0;
        fitter->SetRule(isWide ? AspectRule::WidthFollowsHeight : AspectRule::HeightFollowsWidth);
        content->SetOffsets(min, max);
    }
    float oldHeight = content->Height();

    Rect safe = SafeArea();
    // Only the upper edge moves to the safe area here; the lower and side anchors stay as they
    // are.
    if (keepHorizontalAnchors)
        content->SetAnchors(content->AnchorMin(), {content->AnchorMax().x, safe.max.y});
    else
        content->SetAnchors(safe.min, safe.max);
    // Without an earlier height there is no ratio to scale by. Otherwise a content that shrinks
    // from 1000 to 900 multiplies the present scales by 0.9, so repeated calls build on one
    // another.
    if (oldHeight <= 0) return;
    for (const Ref<Node>& scaled : panel.ScaleWithScreenSizeChange)
        if (scaled) scaled->SetLocalScale(scaled->LocalScale() * (content->Height() / oldHeight));
}

// The size starts at zero, so the first update fits the open panels once; after that only a change
// of the screen does.
void GUIPanelsBase::OnUpdate() {
    if (screenSize == Canvas::ScreenSize()) return;
    screenSize = Canvas::ScreenSize();
    for (const Ref<GUIPanelBase>& panel : openPanels) ResizeToSafeArea(*panel, true);
}

// ---------------------------------------------------------------------------------------------------- closing

std::shared_ptr<Template> GUIPanelsBase::CloseAllGUIPanels(PanelId newPanel, bool immediate) {
    DebugLog::Log(Name, DebugLevel::DLevel2, "Close all panels {} immediate {}", NameOf(newPanel), immediate ? "True" : "False");
    UiEventService::Get().BlockFrameEvents();
    std::shared_ptr<Template> source = newPanel != PanelId::None ? LoadTemplate(newPanel) : nullptr;
    // A dialog closes nothing, so `immediate` has no effect for it.
    if (source && source->root->Get<GUIPanelBase>()->dialogPanel) {
        MakeRoomAtOnceFor(*source->root->Get<GUIPanelBase>());
        return source;
    }
    while (!openPanels.empty()) CloseGUIPanel(openPanels.back()->id, immediate, false);
    // The loop above goes from the top down and ends because each close removes its panel from the
    // list first.
    return nullptr;
}

// The counterpart of MakeRoomFor for dialogs that open at once. With SwitchToScreenSpace the
// others keep their input, and only the hook is called.
void GUIPanelsBase::MakeRoomAtOnceFor(const GUIPanelBase& dialog) {
    PanelInteraction interaction = dialog.panelInteraction;
    if (interaction != PanelInteraction::SwitchToScreenSpace)
        SetGraphicsRaycaster(false, PanelId::None, IsHidingOthers(interaction));
    if (interaction == PanelInteraction::SwitchToScreenSpace || interaction == PanelInteraction::HideOthersAndSwitchToScreenSpace)
        OnDialogPanelOpening(dialog);
}

void GUIPanelsBase::CloseGUIPanel(PanelId id, bool immediate, bool destroyBackground) {
    engine::Log::Info("SDK：  CloseGUIPanel  {}", NameOf(id));
    DebugLog::Log(Name, DebugLevel::DLevel2, "Close panel {}", NameOf(id));
    UiEventService::Get().BlockFrameEvents();
    GUIPanelBase* panel = GetInstance(id);
    if (panel) engine::Log::Info("SDK：  ClosePanelImpl  {}", NameOf(id));
    TakeAndClose(panel, immediate, destroyBackground);
}

// Searches the registered panels only; a request that is still loading or queued isn't found and
// goes on.
void GUIPanelsBase::CloseGUIPanel(int id, bool immediate, bool destroyBackground) {
    DebugLog::Log(Name, DebugLevel::DLevel2, "Close panel with id {}", id);
    UiEventService::Get().BlockFrameEvents();
    TakeAndClose(GetInstance(id), immediate, destroyBackground);
}

void GUIPanelsBase::TakeAndClose(GUIPanelBase* panel, bool immediate, bool destroyBackground) {
    if (!panel) return;
    // This has to come first: the top panel is now the one beneath, and that is the one that gets
    // its input back below.
    Forget(*panel);
    panel->CloseInternal(immediate, destroyBackground);
    switch (panel->panelInteraction) {
        case PanelInteraction::None:
            // Only the new top panel gets its raycaster back, so panels further down stay without
            // input. The hiding interactions instead show all remaining panels and enable their
            // input.
            return SetRaycastEnabledForTopPanel(true, false);
        case PanelInteraction::HideOthersWhileVisible:
            return SetGraphicsRaycaster(true, PanelId::None, true);
        case PanelInteraction::HideOthersAndSwitchToScreenSpace:
            SetGraphicsRaycaster(true, PanelId::None, true);
            return OnPanelClosed(*panel);
        case PanelInteraction::SwitchToScreenSpace:
            return OnPanelClosed(*panel);
    }
}

void GUIPanelsBase::DestroyPanel(GUIPanelBase* panel) {
    SceneTools::Destroy(panel->node);
}

// Compares by address and does nothing for a panel that is no longer in the list, so a second call
// does no harm.
void GUIPanelsBase::Forget(const GUIPanelBase& panel) {
    std::erase_if(openPanels, [&](const Ref<GUIPanelBase>& open) { return open == &panel; });
}

// ---------------------------------------------------------------------------------------------------- who is open

GUIPanelBase* GUIPanelsBase::GetInstance(PanelId panel) const {
    // Goes from the last to the first, so the topmost match wins. The index is lowered in the
    // condition: with two panels it takes 1, then 0.
    for (size_t i = openPanels.size(); i-- > 0;)
        if (openPanels[i]->panelType == panel) return openPanels[i].Get();
    return nullptr;
}

GUIPanelBase* GUIPanelsBase::GetInstance(int id) const {
    for (size_t i = openPanels.size(); i-- > 0;)
        if (openPanels[i]->id == id) return openPanels[i].Get();
    return nullptr;
}

// Covers the three places where a panel can be: loading, open or queued.
bool GUIPanelsBase::isPanelActiveOrLoading(PanelId panel) const {
    return ongoingPanelLoad == panel || isPanelActive(panel) ||
           std::ranges::any_of(queuedPanelRequests, [&](const QueuedPanelRequest& queued) { return queued.panel == panel; });
}

bool GUIPanelsBase::isPanelActiveOrLoading(int id) const {
    return ongoingPanelLoadId == id || isPanelActive(id) ||
           std::ranges::any_of(queuedPanelRequests, [&](const QueuedPanelRequest& queued) { return queued.id == id; });
}

// One request that loads and two that wait give 3.
int GUIPanelsBase::loadingPanelsCount() const {
    return static_cast<int>(queuedPanelRequests.size()) + (ongoingPanelLoad != PanelId::None ? 1 : 0);
}

// Open panels come first, then the loading one, then the queue, as in "UiCanvas_Home,
// UiCanvas_Shop(loading), UiCanvas_Popup(queued)".
std::string GUIPanelsBase::ActivePanelsDebug() const {
    std::vector<std::string> names;
    for (const Ref<GUIPanelBase>& panel : openPanels) names.push_back(NameOf(panel->panelType));
    if (ongoingPanelLoad != PanelId::None) names.push_back(NameOf(ongoingPanelLoad) + "(loading)");
    for (const QueuedPanelRequest& queued : queuedPanelRequests) names.push_back(NameOf(queued.panel) + "(queued)");
    return fmt::format("{}", fmt::join(names, ", "));
}

// ---------------------------------------------------------------------------------------------------- telling them

void GUIPanelsBase::UpdateAllGUIPanelsData(UiUpdateKind kind) {
    // Runs over a copy, since updateUI may open or close panels and so change the list. A panel
    // that is destroyed on the way leaves an empty Ref and is skipped.
    for (const Ref<GUIPanelBase>& panel : std::vector(openPanels))
        if (panel) panel->updateUI(kind);
}

void GUIPanelsBase::UpdatelGUIPanelData(PanelId id, UiUpdateKind kind) {
    for (const Ref<GUIPanelBase>& panel : std::vector(openPanels))
        if (panel && panel->panelType == id) panel->updateUI(kind);
}

// True says only that a panel was open; what CallByName did with the operation isn't reported.
bool GUIPanelsBase::CallPanel(PanelId id, std::string_view operation, const std::string& argument) {
    GUIPanelBase* panel = GetInstance(id);
    if (panel) CallByName(panel, operation, {.text = argument});
    return panel != nullptr;
}

// PanelId::None as the exception spares no panel. Only switching off drops the events of the
// frame.
void GUIPanelsBase::SetGraphicsRaycaster(bool on, PanelId except, bool setActive) {
    if (!on) UiEventService::Get().BlockFrameEvents();
    for (const Ref<GUIPanelBase>& panel : std::vector(openPanels))
        if (panel && panel->panelType != except) SetInput(*panel, on, setActive);
}

void GUIPanelsBase::SetRaycastEnabledForTopPanel(bool on, bool setActive) {
    if (GUIPanelBase* panel = GetLatestPanel()) SetInput(*panel, on, setActive);
}

}  // namespace game
