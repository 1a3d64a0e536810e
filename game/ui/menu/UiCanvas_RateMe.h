// UiCanvas_RateMe: asks whoever likes the game to say so in the shop.
#pragma once

#include "game/ui/panels/GUIPanel.h"

namespace game {

class UiCanvas_RateMe final : public GUIPanel {
public:
    OPERATIONS(RateMeYesClicked, RateMeNoClicked)

    void RateMeYesClicked();
    void RateMeNoClicked();

    void show() override;
};

}  // namespace game
