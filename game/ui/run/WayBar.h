// WayBar: a bar that fills from the left, with something that runs along its end.
#pragma once

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/ui/Image.h"
#include "game/foundation/Namespace.h"

namespace game {

class WayBar final : public Component {
public:
    Ref<Image> Fill;        // cut off, not squeezed
    Ref<Rectangle> Runner;  // a child of the fill, anchored at its left end
    Ref<Rectangle> Arrow;   // the same; it runs along the fill, again and again
    FIELDS(Fill, Runner, Arrow)

    void SetShare(float share) {
        Fill->fillAmount = std::clamp(share, 0.0f, 1.0f);
        const float width = Fill->Get<Rectangle>()->Width(), end = Fill->fillAmount * width;
        if (Runner) Runner->SetAnchoredPosition({end, Runner->AnchoredPosition().y});
        if (Arrow) MoveArrow(width, end);
    }

private:
    // The more often the bar is told its share, the smoother.
    void MoveArrow(float width, float end) {
        constexpr float Seconds = 5;  // for all of the bar
        const float x = Arrow->AnchoredPosition().x + Time::Delta() * width / Seconds;
        Arrow->SetAnchoredPosition({x > end ? 0 : x, 0});
    }
};

}  // namespace game
