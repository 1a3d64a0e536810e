// UiCanvas_BigNative: stands in for a card among the game's own.
#pragma once

#include "game/sdk/pelo/AdCanvas.h"

namespace game {

class UiCanvas_BigNative final : public AdCanvas {
public:
    UiCanvas_BigNative() : AdCanvas({ClientEventId::OpenBigNative, ClientEventId::HidenBigNative}) {}
};

}  // namespace game
