// PowerUpUpgradeTemplate: a power-up of a character, with the button for its next level.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/foundation/Namespace.h"
#include "game/ui/events/InputListener.h"

namespace game {

class PowerUpUpgradeTemplate final : public Component {
public:
    Ref<Image> PowerUpIcon;
    Ref<Image> PowerUpStatsIndicator;  // how long it lasts
    Ref<InputListener> PowerUpUpgradeButton;
    Ref<Label> PowerUpUpgradeButtonText;
    Ref<Image> PowerUpTokenImage;  // what it costs
    Ref<Node> LockImage;
    Ref<Node> Tip_UpgradePowerUp;  // it can be bought
    FIELDS(PowerUpIcon, PowerUpStatsIndicator, PowerUpUpgradeButton, PowerUpUpgradeButtonText, PowerUpTokenImage, LockImage,
           Tip_UpgradePowerUp)
};

}  // namespace game
