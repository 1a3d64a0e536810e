// ShopItemTemplate: a thing in the shop, with its name, how much of it there is, and the button that brings it.
#pragma once

#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/config/enums/CharacterType.h"
#include "game/config/enums/SpriteId.h"
#include "game/ui/events/InputListener.h"

namespace game {

struct ShopItem;

class ShopItemTemplate final : public Component {
public:
    Ref<Label> ItemNameText, OfferDescriptionText;
    Ref<Label> AmountText;  // hidden for a single thing
    Ref<engine::Image> Image, SecondImage;
    Ref<Node> ValueStamp;
    Ref<Label> ValueStampText;

    Ref<InputListener> BuyButton;
    Ref<Label> BuyButtonText;
    Ref<engine::Image> BuyButtonItemImage;  // what it costs: coins, or a video
    Ref<Node> ItemTimerLayout;              // a note on the button: how long it takes, or how much the player has
    Ref<Label> TimerLayoutText;
    Ref<ClipPlayer> BuyButtonAnim;            // around the button; plays while it can be pressed
    std::shared_ptr<Sprite> GrayButtonImage;  // worn while it can't
    FIELDS(ItemNameText, OfferDescriptionText, AmountText, Image, SecondImage, ValueStamp, ValueStampText, BuyButton,
           BuyButtonText, BuyButtonItemImage, ItemTimerLayout, TimerLayoutText, BuyButtonAnim, GrayButtonImage)

    // A picture appears when it is loaded. None hides it.
    static void Load(const Ref<engine::Image>& image, SpriteId id);
    static std::string StampOf(const ShopItem& item);

    // Name, picture, amount and stamp.
    void Show(const ShopItem& item);
    // An offer that brings a character, and maybe one thing more: with its description and price.
    void ShowCharacterOffer(const ShopItem& offer);
    // The one that such an offer brings. None for another kind of offer, and when the player has him.
    static CharacterType NewCharacterIn(const ShopItem& offer);
    void ShowPrice(const ShopItem& item);
    void ShowNote(const std::string& text);  // empty: none
    void EnableButton(bool on);

private:
    std::optional<bool> isEnabled;
    std::shared_ptr<Sprite> ownButtonImage;
};

}  // namespace game
