// CharacterSelectTemplate: a character in a plain list: his picture, and whether he is chosen or locked.
#pragma once

#include "engine/ui/Image.h"
#include "game/foundation/Namespace.h"

namespace game {

class CharacterSelectTemplate final : public Component {
public:
    Ref<Image> CharacterImage;
    Ref<Node> SelectedImage, LockedImage;
    FIELDS(CharacterImage, SelectedImage, LockedImage)
};

}  // namespace game
