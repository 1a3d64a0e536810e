// CameraController: the camera rig. It decides from where the player looks, and shakes the view.
//
//     CameraController::instance->Show(CameraView::Left);
//     CameraController::instance->Shake(CameraShake::Crash);
//
// The scene gives it all poses, times and strengths. Below its node stand "Views", with a virtual camera named after each
// CameraView, and "Shakes", with an impulse source named after each CameraShake. What is missing there is left out.
#pragma once

#include <array>

#include "engine/animation/CameraBrain.h"
#include "engine/animation/ImpulseSource.h"
#include "engine/core/Enum.h"
#include "engine/graphics/Camera.h"
#include "game/foundation/Namespace.h"

namespace game {

ENGINE_ENUM(CameraView, uint8_t, Middle, Left, Right, Uphill, Downhill, Ahead, WallLeft, WallRight, FirstPerson, Landing, Menu,
            Victory, COUNT)
ENGINE_ENUM(CameraShake, uint8_t, Crash, Bump, Landing, Power, COUNT)

class CameraController final : public Component {
public:
    static inline Ref<CameraController> instance;

    Ref<Camera> mainCamera;  // the one that draws, with the brain on its node
    FIELDS(mainCamera)

    // The blend is that of the brain's table; `cut` goes there at once.
    void Show(CameraView view, bool cut = false);
    CameraView Shown() const { return shown; }
    // None when the scene has no such view.
    VirtualCamera* Get(CameraView view) const { return views[static_cast<size_t>(view)].Get(); }
    CameraBrain* Brain() const;

    void Shake(CameraShake shake) const;

    void OnCreate() override;

private:
    std::array<Ref<VirtualCamera>, static_cast<size_t>(CameraView::COUNT)> views;
    std::array<Ref<ImpulseSource>, static_cast<size_t>(CameraShake::COUNT)> shakes;
    CameraView shown = CameraView::COUNT;
};

}  // namespace game
