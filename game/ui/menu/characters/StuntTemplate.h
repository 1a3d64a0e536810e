// StuntTemplate: a stunt on the character's own screen, which makes copies of it: how well he does it, and the button for the
// next level.
#pragma once

#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/config/enums/CharacterType.h"
#include "game/config/enums/StuntType.h"
#include "game/ui/events/InputListener.h"

namespace game {

class StuntTemplate final : public Component {
public:
    Ref<Node> Card;                         // all that follows
    Ref<InputListener> UpgradeStuntButton;  // leads to the stunt's own screen
    Ref<Image> StuntImage;
    Ref<Label> StuntLevelText;
    Ref<Node> LockedIcon;                          // not learned yet
    std::vector<Ref<Image>> StuntLevelIndicators;  // one a level

    // ---- the next level
    Ref<InputListener> StuntBuyButton;
    Ref<Image> StuntBuyButtonImg;
    Ref<Label> StuntBuyButtonText;
    Ref<Node> StuntNoEnoughBuyButtonImg;  // instead of the text: a video brings the coins that are missing
    Ref<Node> StuntPriceLayout;
    Ref<Label> StuntPriceText;
    Ref<Node> NotificationIcon;  // it can be bought

    Ref<Node> Promise;  // instead of the card while the character is locked
    Ref<Image> PromiseImage;

    FIELDS(Card, UpgradeStuntButton, StuntImage, StuntLevelText, LockedIcon, StuntLevelIndicators, StuntBuyButton,
           StuntBuyButtonImg, StuntBuyButtonText, StuntNoEnoughBuyButtonImg, StuntPriceLayout, StuntPriceText, NotificationIcon,
           Promise, PromiseImage)

    game::CharacterType StuntCharacter = game::CharacterType::None;
    game::StuntType StuntType = game::StuntType::None;
};

}  // namespace game
