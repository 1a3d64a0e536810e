/*
 * Places the icon by scaling the position of EndRectTransform, so that has to be set, as Init does
 * from the canvas size, before Show is called.
 */
#include "game/sdk/pelo/UiCanvas_Icon.h"

#include <stdexcept>

#include "engine/core/Log.h"

namespace game {

void UiCanvas_Icon::Init() {
    const Vector2 size = canvasRectTransform->Extent();
    engine::Log::Info("{}  {}", size.x, size.y);
    EndRectTransform->SetAnchoredPosition({size.x, -size.y});
}

void UiCanvas_Icon::Show(const JsonList& args) {
    const float* x = args.size() > 0 ? args[0].As<float>() : nullptr;
    const float* y = args.size() > 1 ? args[1].As<float>() : nullptr;
    if (!x || !y) throw std::invalid_argument("the place of a floating icon is two floats");
    // With the end at (1000, -500), shares of 0.7 and 0.3 give (700, -150). Bad arguments have
    // thrown before anything moves.
    IconRectTransform->SetAnchoredPosition(EndRectTransform->AnchoredPosition() * Vector2(*x, *y));
    AdCanvas::Show(args);
}

}  // namespace game
