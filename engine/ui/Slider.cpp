/*
 * Turns a pointer's place along the node's width into a value, and shows the value by anchors.
 * Presses, drags and code all pass through SetValue, which limits the value, shows it and then
 * tells the bound calls and listeners, only if it has changed.
 */
#include "engine/ui/Slider.h"

#include "engine/ui/Canvas.h"

namespace engine {

void Slider::SetValue(float wanted) {
    // std::clamp needs ordered limits; if maximum is below minimum, the result is minimum.
    wanted = std::clamp(wanted, minimum, std::max(minimum, maximum));
    if (wholeNumbers) wanted = std::round(wanted);
    if (wanted == value) return;
    value = wanted;
    Show();
    Call(calls, node, fmt::format("{}", value));
    onChange.Call(value);
}

void Slider::Follow(const PointerEvent& event) {
    const Canvas* canvas = Canvas::Of(node);
    Rect area = Get<Rectangle>()->Area();
    if (area.Size().x <= 0) return;
    float share = (canvas->FromScreen(event.position, node).x - area.min.x) / area.Size().x;
    // With limits 10 and 20, the middle of the width gives 15. A pointer beyond the edges gives a
    // share outside 0 to 1, which SetValue limits.
    SetValue(minimum + (maximum - minimum) * share);
}

void Slider::Show() const {
    float share = maximum > minimum ? (value - minimum) / (maximum - minimum) : 0;
    if (fill) fill->SetAnchors(fill->AnchorMin(), {share, fill->AnchorMax().y});
    if (handle) handle->SetAnchors({share, handle->AnchorMin().y}, {share, handle->AnchorMax().y});
}

}  // namespace engine
