/*
 * Hooks the user interface into the frame: screen size and touches in the Input phase, canvases
 * before the cameras, Gui after them.
 */
#include "engine/ui/Ui.h"

#include "engine/graphics/Graphics.h"
#include "engine/platform/Window.h"
#include "engine/scene/Frame.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Gui.h"

namespace engine {

void Ui::JoinFrame() {
    // Set at once as well, so that the size is there before the first Input phase.
    Canvas::SetScreenSize(Window::Size());
    Frame::Join(Phase::Input, [] {
        Canvas::SetScreenSize(Window::Size());
        Gui::TakeTouches();
        EventSystem::TakeTouches();
    });
    Graphics::BeforeCameras(Canvas::DrawAll);
    Graphics::AfterCameras(Gui::Draw);
}

}  // namespace engine
