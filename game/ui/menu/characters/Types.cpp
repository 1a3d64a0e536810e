/*
 * Puts the panels and row templates of the character screens into the engine's component registry,
 * each class under a string that equals its name.
 */
#include "game/ui/menu/characters/Types.h"

#include "engine/scene/ComponentType.h"
#include "game/ui/menu/characters/CharacterSelectTemplate.h"
#include "game/ui/menu/characters/PowerUpUpgradeTemplate.h"
#include "game/ui/menu/characters/UiCanvas_CharacterSelect.h"
#include "game/ui/menu/characters/UiCanvas_CharacterUpgrade.h"
#include "game/ui/menu/characters/UiCanvas_SingleRunUnlock.h"
#include "game/ui/menu/characters/UiCanvas_StuntUpgrade.h"

namespace game {

void RegisterCharacterScreenTypes() {
    ComponentType::Register<UiCanvas_CharacterSelect>("UiCanvas_CharacterSelect");
    ComponentType::Register<UiCanvas_CharacterUpgrade>("UiCanvas_CharacterUpgrade");
    ComponentType::Register<UiCanvas_SingleRunUnlock>("UiCanvas_SingleRunUnlock");
    ComponentType::Register<UiCanvas_StuntUpgrade>("UiCanvas_StuntUpgrade");

    // The parts that the panels are made of go in by the same call as the panels. StuntTemplate,
    // AccessoryTemplate and Wardrobe have no include of their own here, so they depend on the
    // headers above bringing them in.
    ComponentType::Register<CharacterTemplate>("CharacterTemplate");
    ComponentType::Register<CharacterSelectTemplate>("CharacterSelectTemplate");
    ComponentType::Register<StuntTemplate>("StuntTemplate");
    ComponentType::Register<PowerUpUpgradeTemplate>("PowerUpUpgradeTemplate");
    ComponentType::Register<AccessoryTemplate>("AccessoryTemplate");
    ComponentType::Register<Wardrobe>("Wardrobe");
}

}  // namespace game
