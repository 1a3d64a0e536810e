// AccessoryTemplate: a thing to wear in the wardrobe, which makes copies of it.
#pragma once

#include "engine/ui/Image.h"
#include "game/config/enums/AccessoryType.h"
#include "game/ui/events/InputListener.h"

namespace game {

class AccessoryTemplate final : public Component {
public:
    Ref<game::InputListener> InputListener;
    Ref<Image> AccessoryBGImage, AccessoryImage;
    Ref<Node> LockedImage;
    FIELDS(InputListener, AccessoryBGImage, AccessoryImage, LockedImage)

    game::AccessoryType AccessoryType = game::AccessoryType::None;
};

}  // namespace game
