// WheelPrize: a prize on the wheel of fortune, or in the list that tells how likely each is.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/config/ProgressSettings.h"

namespace game {

class WheelPrize final : public Component {
public:
    Ref<Label> Amount;
    Ref<Image> Icon;
    Ref<Image> ChanceBar;  // only in the list
    Ref<Label> ChanceText;
    FIELDS(Amount, Icon, ChanceBar, ChanceText)

    void Show(const WheelOfFortuneReward& prize);
    // Both from 0 to 1; the bar is full for the likeliest one.
    void ShowChance(float chance, float best);
};

}  // namespace game
