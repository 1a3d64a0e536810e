// OfferButton: an offer on the home screen. It wears the picture of what it offers.
#pragma once

#include "engine/ui/Image.h"
#include "game/config/Shop.h"

namespace game {

class OfferButton final : public Component {
public:
    Ref<Image> Picture;
    FIELDS(Picture)

    void ShowPictureOf(const ShopItem& offer);

private:
    SpriteId shown = SpriteId::None;
};

}  // namespace game
