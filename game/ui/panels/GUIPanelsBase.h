// GUIPanelsBase: the panel manager. It opens panels, over the next frames or at once, keeps those that are open in a stack, and
// closes them.
//
//     GUIPanels::instance->ShowGuiPanelAsync(PanelId::UiCanvas_Shop);
//     GUIPanels::instance->CloseGUIPanel(PanelId::UiCanvas_Shop, false, false);
//
// Panels are templates of their names. One is loaded at a time, the others wait for it in their order. Every opening and
// closing drops the events that wait in this frame.
#pragma once

#include <string>
#include <vector>

#include "engine/routine/Routine.h"
#include "engine/scene/Template.h"
#include "game/ui/panels/GUIPanelBase.h"

namespace game {

class GUIPanelsBase : public Component {
public:
    static inline Ref<GUIPanelsBase> _instance;

    Ref<Node> RuntimeUI;  // whose children all panels and backgrounds are
    FIELDS(RuntimeUI)

    // ---- opening
    // Gives the number of the request, or 0 for a panel that doesn't exist. The panel opens when its template and the linked
    // loads are there.
    int ShowGuiPanelAsync(PanelId panel, PanelArgs args = {}, Node* linkedItem = nullptr, PanelLoads linkedLoads = {});
    // None and an error in the log when there is no such template; then nothing has changed.
    GUIPanelBase* ShowGUIPanel(PanelId panel, const PanelArgs& args = {}) { return ShowNow(panel, args, nullptr); }
    GUIPanelBase* ShowGUIPanel(PanelId panel, Node* linkedItem) { return ShowNow(panel, PanelArgs(linkedItem), linkedItem); }

    // ---- closing. Immediately: without the closing animation. The topmost of that kind, or the one of that request.
    void CloseGUIPanel(PanelId panel, bool immediate, bool destroyBackground);
    void CloseGUIPanel(int id, bool immediate, bool destroyBackground);
    // Makes room for a panel that is about to open at once: a dialog takes the input of the others or hides them, and its
    // template is given back. For any other panel, or None, all others close.
    std::shared_ptr<Template> CloseAllGUIPanels(PanelId newPanel, bool immediate);

    // ---- who is open. The topmost one where there are several.
    GUIPanelBase* GetInstance(PanelId panel) const;
    GUIPanelBase* GetInstance(int id) const;
    template <class T>
    T* GetInstance() const;  // of just this class
    template <class T>
    T* GetInstance(int id) const {
        GUIPanelBase* panel = GetInstance(id);
        return panel && typeid(*panel) == typeid(T) ? static_cast<T*>(panel) : nullptr;
    }
    GUIPanelBase* GetLatestPanel() const { return openPanels.empty() ? nullptr : openPanels.back().Get(); }
    bool isPanelActive(PanelId panel) const { return GetInstance(panel) != nullptr; }
    bool isPanelActive(int id) const { return GetInstance(id) != nullptr; }
    // Also while it waits to be loaded.
    bool isPanelActiveOrLoading(PanelId panel) const;
    bool isPanelActiveOrLoading(int id) const;
    int activePanelCount() const { return static_cast<int>(openPanels.size()); }
    int loadingPanelsCount() const;
    std::string ActivePanelsDebug() const;  // their names, the lowest first
    PanelId ongoingPanelLoad = PanelId::None;
    PanelId previousPanel = PanelId::None;  // for which the top bar has changed last

    // ---- telling them
    void UpdateAllGUIPanelsData(UiUpdateKind kind);
    void UpdatelGUIPanelData(PanelId panel, UiUpdateKind kind);
    // Calls a registered operation of the topmost panel of that kind. False when none is open.
    bool CallPanel(PanelId panel, std::string_view operation, const std::string& argument = "");

    // ---- their input; with `setActive` they are also shown or hidden
    void SetGraphicsRaycaster(bool on, PanelId except, bool setActive);
    void SetRaycastEnabledForTopPanel(bool on, bool setActive);

    virtual void DestroyPanel(GUIPanelBase* panel);
    // It ends, closed or not.
    void Forget(const GUIPanelBase& panel);

    void OnCreate() override { _instance = this; }
    void OnUpdate() override;

protected:
    // ---- the background, which the game adds
    virtual void OnPanelClosed(GUIPanelBase&) {}
    // The panel is registered when the routine has ended.
    virtual RoutineHandle CreateBackgroundForPanel(GUIPanelBase&) { return {}; }
    virtual void SetupBackgroundForPanel(GUIPanelBase&) {}
    virtual void OnPanelShown(GUIPanelBase&) {}
    // These get the panel in its template.
    virtual void OnDialogPanelOpening(const GUIPanelBase&) {}
    virtual void ApplyPanelInteraction(const GUIPanelBase& panel);

    // Goes on while the menu is loaded.
    RoutineScheduler panelRoutines;

private:
    struct QueuedPanelRequest {
        PanelId panel = PanelId::None;
        PanelArgs args;
        Ref<Node> linkedItem;
        PanelLoads linkedLoads;
        int id = 0;
    };
    static std::string TemplateName(PanelId panel);
    static std::shared_ptr<Template> LoadTemplate(PanelId panel);

    Routine LoadAndShowPanelRoutine(QueuedPanelRequest request);
    void StartNextQueuedRequest();
    void MakeRoomFor(const GUIPanelBase& panel);
    void MakeRoomAtOnceFor(const GUIPanelBase& dialog);
    GUIPanelBase* ShowNow(PanelId panel, const PanelArgs& args, Node* linkedItem);
    GUIPanelBase* InstantiatePanelTemplate(const Template& source, Node* linkedItem);
    void RegisterPanel(PanelId panel, GUIPanelBase& instance, const PanelArgs& args, const PanelLoads& linkedLoads, int id);
    void AddPanelCloser(Node* root, PanelId panel);
    void ResizeToSafeArea(GUIPanelBase& panel, bool keepHorizontalAnchors);
    void TakeAndClose(GUIPanelBase* panel, bool immediate, bool destroyBackground);

    std::vector<Ref<GUIPanelBase>> openPanels;  // the topmost one is the last
    int panelRequestCounter = 0;                // the number of the last request
    int ongoingPanelLoadId = 0;
    std::vector<QueuedPanelRequest> queuedPanelRequests;
    Vector2 screenSize{0};  // that the panels are fitted to
};

template <class T>
T* GUIPanelsBase::GetInstance() const {
    for (size_t i = openPanels.size(); i-- > 0;)
        if (GUIPanelBase* panel = openPanels[i].Get(); panel && typeid(*panel) == typeid(T)) return static_cast<T*>(panel);
    return nullptr;
}

}  // namespace game
