// LoginRewardTemplate: a day of the login calendar, and its gift.
#pragma once

#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/foundation/Namespace.h"

namespace game {

class LoginRewardTemplate final : public Component {
public:
    Ref<Label> DayNumberText, RewardSumText;
    Ref<Image> BGImage, RewardIcon, WeatherImage;
    Ref<Image> CollectedImage;    // it is the player's; off
    Ref<ClipPlayer> CollectAnim;  // how that mark lands; off
    FIELDS(DayNumberText, RewardSumText, BGImage, RewardIcon, WeatherImage, CollectedImage, CollectAnim)
};

}  // namespace game
