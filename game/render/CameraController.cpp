/*
 * Picks the shown virtual camera by priority: the current view has 1, the others 0. OnCreate
 * collects views and shakes by name, so Show and Shake depend on it having run.
 */
#include "game/render/CameraController.h"

#include "game/app/MainBase.h"
#include "game/foundation/DebugLog.h"

namespace game {

namespace {

// By the names of the enumeration, from the children of a node.
template <class Name, class T, size_t Count>
void FindByName(const Node* parent, std::array<Ref<T>, Count>& found) {
    for (size_t i = 0; parent && i < Count; i++)
        if (const Node* child = parent->Find(NameOf(static_cast<Name>(i)))) found[i] = child->Get<T>();
}

}  // namespace

void CameraController::OnCreate() {
    instance = this;
    FindByName<CameraView>(node->Find("Views"), views);
    FindByName<CameraShake>(node->Find("Shakes"), shakes);
    for (const Ref<VirtualCamera>& view : views)
        if (view) view->priority = 0;
    if (mainCamera) MainBase::SetActiveCamera(mainCamera.Get(), *this);
}

CameraBrain* CameraController::Brain() const {
    return mainCamera ? mainCamera->Component::Get<CameraBrain>() : nullptr;
}

void CameraController::Show(CameraView view, bool cut) {
    VirtualCamera* next = Get(view);
    // A missing view leaves the present one in place, with its priority.
    if (!next) {
        DebugLog::Log("CameraController", "There is no view {}", NameOf(view));
        return;
    }
    if (view != shown) {
        // COUNT means that nothing was shown yet and is no valid index. The new view then stands
        // in as the last one: it gets 0 here and 1 right after.
        if (VirtualCamera* last = Get(shown == CameraView::COUNT ? view : shown)) last->priority = 0;
        next->priority = 1;
        shown = view;
    }
    if (!cut) return;
    // A cut switches the camera off and on, even if this view is already shown.
    next->SetEnabled(false);
    next->SetEnabled(true);
}

void CameraController::Shake(CameraShake shake) const {
    if (const ImpulseSource* source = shakes[static_cast<size_t>(shake)].Get()) source->Generate();
}

}  // namespace game
