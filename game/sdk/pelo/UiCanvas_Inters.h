// UiCanvas_Inters: stands in for an advertisement between two screens. Nobody hears of its end.
#pragma once

#include "game/sdk/pelo/AdCanvas.h"

namespace game {

class UiCanvas_Inters final : public CoveringAdCanvas {
public:
    UiCanvas_Inters() : CoveringAdCanvas({ClientEventId::OpenInters}) {}
};

}  // namespace game
