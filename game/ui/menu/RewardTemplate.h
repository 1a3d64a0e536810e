// RewardTemplate: one reward of several: its picture, and how much of it there is.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/foundation/Namespace.h"

namespace game {

class RewardTemplate final : public Component {
public:
    Ref<Image> RewardBGImage;  // of offers, behind the picture or in its place
    Ref<Image> RewardImage;
    Ref<Label> RewardAmountText;
    FIELDS(RewardBGImage, RewardImage, RewardAmountText)
};

}  // namespace game
