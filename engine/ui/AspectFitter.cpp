/*
 * Sets one side of the rectangle from the other: with a ratio of 2, a width of 300 gives a height
 * of 150.
 */
#include "engine/ui/AspectFitter.h"

namespace engine {

void AspectFitter::SetRule(AspectRule value) {
    rule = value;
    Fit();
}

void AspectFitter::SetRatio(float value) {
    ratio = value;
    Fit();
}

void AspectFitter::Fit() {
    auto* rectangle = Get<Rectangle>();
    // The check of the ratio also keeps the division below from dividing by zero.
    if (isFitting || !rectangle || !IsEnabled() || ratio <= 0) return;
    isFitting = true;
    if (rule == AspectRule::HeightFollowsWidth)
        rectangle->SetHeight(rectangle->Width() / ratio);
    else
        rectangle->SetWidth(rectangle->Height() * ratio);
    isFitting = false;
}

}  // namespace engine
