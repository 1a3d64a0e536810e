// LeaderboardRowTemplate: one place on a ladder of rivals, and who stands there.
#pragma once

#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/foundation/Namespace.h"

namespace game {

class LeaderboardRowTemplate final : public Component {
public:
    Ref<Image> Bg, UserAvatarImage;
    Ref<Image> CoinImg;  // the medal of the first two places
    Ref<Label> RowNumberText, UserNameText, UserScoreText;
    Ref<Label> RewardAmountText;
    Ref<Image> RewardImage;       // with the amount on it
    Ref<ClipPlayer> PlayerStyle;  // how the player's own row stands out
    FIELDS(Bg, UserAvatarImage, CoinImg, RowNumberText, UserNameText, UserScoreText, RewardAmountText, RewardImage, PlayerStyle)

    int UserScore = 0;
    bool player = false;  // his own row
};

}  // namespace game
