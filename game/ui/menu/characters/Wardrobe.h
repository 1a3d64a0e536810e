// Wardrobe: what a character can wear. Who touches a thing that is still locked learns how to get it.
#pragma once

#include <vector>

#include "game/config/enums/CharacterType.h"
#include "game/ui/menu/characters/AccessoryTemplate.h"
#include "game/ui/panels/ScreenTools.h"

namespace game {

class Wardrobe final : public Component, ScreenTools {
public:
    Ref<game::AccessoryTemplate> AccessoryTemplate;  // off; its copies stand beside it. The first one is nothing at all
    Ref<Label> Hint;
    std::shared_ptr<Sprite> ChosenSprite, UsualSprite, LockedSprite;  // what a thing stands on
    FIELDS(AccessoryTemplate, Hint, ChosenSprite, UsualSprite, LockedSprite)

    void ShowCharacter(CharacterType shown);
    // Whether he wears something else now.
    bool Wear(AccessoryType accessory);

private:
    void Refresh();
    static std::string HowToGet(AccessoryType accessory);

    CharacterType character = CharacterType::None;
    std::vector<Ref<game::AccessoryTemplate>> things;
};

}  // namespace game
