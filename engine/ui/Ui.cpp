#include "engine/ui/Ui.h"

#include "engine/graphics/Graphics.h"
#include "engine/platform/Window.h"
#include "engine/scene/Frame.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"

namespace engine {

void Ui::JoinFrame() {
    Canvas::SetScreenSize(Window::Size());
    Frame::Join(Phase::Input, [] {
        Canvas::SetScreenSize(Window::Size());
        EventSystem::TakeTouches();
    });
    Graphics::BeforeCameras(Canvas::DrawAll);
}

}  // namespace engine
