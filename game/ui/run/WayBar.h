// WayBar: a bar that fills from the left, with something that runs along its end.
#pragma once

#include <algorithm>

#include "engine/ui/Image.h"
#include "game/foundation/Namespace.h"

namespace game {

class WayBar final : public Component {
public:
    Ref<Image> Fill;        // cut off, not squeezed
    Ref<Rectangle> Runner;  // a child of the fill, anchored at its left end
    FIELDS(Fill, Runner)

    void SetShare(float share) {
        Fill->fillAmount = std::clamp(share, 0.0f, 1.0f);
        if (Runner)
            Runner->SetAnchoredPosition({Fill->fillAmount * Fill->Get<Rectangle>()->Width(), Runner->AnchoredPosition().y});
    }
};

}  // namespace game
