/*
 * Looks up accessories by type. The table has no entry for None, so EntryOf shifts by one, and
 * None is answered without touching the table.
 */
#include "game/config/AccessoriesAsset.h"

#include "game/app/services/ResourceService.h"
#include "game/config/GameConstants.h"

namespace game {

std::shared_ptr<Sprite> AccessoriesAsset::GetAccessoryImage(AccessoryType type) const {
    return type == AccessoryType::None ? nullptr : ResourceService::Get().GetImage(EntryOf(type).AccesoryImage);
}

bool AccessoriesAsset::HasMechanics(AccessoryType type, Flags<AccessoryMechanics> mechanics) const {
    // None gives false even when no flags are asked for.
    return type != AccessoryType::None && GameConstants::HasAllFlags(EntryOf(type).AccessoryMechanics.bits, mechanics.bits);
}

bool AccessoriesAsset::HasAppearanceFlag(AccessoryType type, Flags<AccessoryAppearanceFlags> flags) const {
    return type != AccessoryType::None && GameConstants::HasAllFlags(EntryOf(type).AppearanceFlags.bits, flags.bits);
}

const Accessory& AccessoriesAsset::EntryOf(AccessoryType type) const {
    static const Accessory nothing;
    // Type 3 is at index 2. The empty entry is static because a reference to it leaves the
    // function.
    return type == AccessoryType::None ? nothing : Accessories.at(static_cast<size_t>(type) - 1);
}

}  // namespace game
