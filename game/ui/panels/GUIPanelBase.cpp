/*
 * Runs a panel's own part of opening and closing. Close only asks the manager; CloseInternal shuts
 * the input, tells the screen and destroys the panel, unless a closing animation has started. In
 * that case AnimatorEventCall destroys it later.
 */
#include "game/ui/panels/GUIPanelBase.h"

#include "engine/core/Log.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Raycaster.h"
#include "game/ui/panels/GUIPanelsBase.h"
#include "game/ui/panels/UIPanelAnimatorHelper.h"

namespace game {

namespace {

// A screen that fails in it closes all the same.
void Tell(GUIPanelBase& panel, void (GUIPanelBase::*hook)()) {
    try {
        (panel.*hook)();
    } catch (...) {
        engine::Log::CurrentException(fmt::format("the closing of {}", NameOf(panel.panelType)));
    }
}

}  // namespace

void GUIPanelBase::OnCreate() {
    // A canvas that is its own root is left where it is. Other rectangles get startPos as a local
    // position, plain nodes as a position in the world.
    bool placesItself = Get<Canvas>() && Canvas::Of(node) == Get<Canvas>();
    if (Get<Rectangle>() && !placesItself)
        node->SetLocalPosition(startPos);
    else if (!Get<Rectangle>())
        node->SetPosition(startPos);
    if (closeButton) closeButton->arg1 = std::to_string(static_cast<int>(panelType));
}

void GUIPanelBase::OnDestroy() {
    if (GUIPanelsBase::_instance) GUIPanelsBase::_instance->Forget(*this);
    OnPanelDestroyed();
}

void GUIPanelBase::Close(bool immediate, bool destroyBackground) {
    if (GUIPanelsBase::_instance) GUIPanelsBase::_instance->CloseGUIPanel(id, immediate, destroyBackground);
}

void GUIPanelBase::CloseInternal(bool immediate, bool destroyBackground) {
    // A second call ends here, even an immediate one, so OnClosing runs once.
    if (closing) return;
    // Comes first because GUIPanel notes destroyBackground here, and GUIPanels::DestroyPanel reads
    // it, perhaps within this same call.
    PrepareClose(destroyBackground);
    closing = true;
    if (auto* raycaster = Get<Raycaster>(); raycaster && !rayCastAlwaysEnabled) raycaster->SetEnabled(false);
    Tell(*this, &GUIPanelBase::OnClosing);
    if (immediate || !PlayCloseAnimation()) GUIPanelsBase::_instance->DestroyPanel(this);
}

// False when there is none to wait for.
bool GUIPanelBase::PlayCloseAnimation() {
    auto* animator = Get<UIPanelAnimatorHelper>();
    // Only direct children are searched, and the first helper found counts.
    for (int i = 0; !animator && i < node->ChildCount(); i++) animator = node->Child(i)->Get<UIPanelAnimatorHelper>();
    return animator && animator->PlayCloseAnimation();
}

void GUIPanelBase::AnimatorEventCall() {
    Tell(*this, &GUIPanelBase::OnCloseAnimationDone);
    GUIPanelsBase::_instance->DestroyPanel(this);
}

}  // namespace game
