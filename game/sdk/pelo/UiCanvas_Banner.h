// UiCanvas_Banner: stands in for a strip at the edge of the screen.
#pragma once

#include "game/sdk/pelo/AdCanvas.h"

namespace game {

class UiCanvas_Banner final : public AdCanvas {
public:
    UiCanvas_Banner() : AdCanvas({ClientEventId::OpenBanner, ClientEventId::HiddenBanner}) {}
};

}  // namespace game
