// AccessoriesAsset: the table of what characters can wear.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/FieldTypes.h"
#include "game/config/enums/AccessoryType.h"
#include "game/config/enums/FlagValueKey.h"
#include "game/config/enums/SpriteId.h"
#include "game/config/enums/UnlockType.h"
#include "game/foundation/Namespace.h"

namespace engine {
class Sprite;
}

namespace game {

// Glide: a touch that is held in the air makes the runner sail.
ENGINE_ENUM(AccessoryMechanics, int32_t, None = 0, Glide = 2, Placeholder = 4)

ENGINE_ENUM(AccessoryAppearanceFlags, uint8_t, None = 0, HideAntenna = 2, HideHeadAccessory = 4, RemoveEyelids = 8,
            RemoveEyes = 16, FreezeEyelidMotion = 32)

struct Accessory {
    game::AccessoryType AccessoryType = game::AccessoryType::None;
    std::string AccessoryName;
    SpriteId AccesoryImage = SpriteId::None;
    FlagValueKey UnlockSaveValue = FlagValueKey::None;
    game::UnlockType UnlockType = game::UnlockType::None;
    int UnlockPrice = 0;  // seconds since the installation, completed missions or coins
    Flags<game::AccessoryMechanics> AccessoryMechanics;
    Flags<AccessoryAppearanceFlags> AppearanceFlags;
    FIELDS(AccessoryType, AccessoryName, AccesoryImage, UnlockSaveValue, UnlockType, UnlockPrice, AccessoryMechanics,
           AppearanceFlags)
};

// None has nothing of all this. Lookups throw for a type without an entry.
class AccessoriesAsset final : public Asset {
public:
    std::vector<Accessory> Accessories;  // by type, beginning with 1
    FIELDS(Accessories)

    std::string KindName() const override { return "AccessoriesAsset"; }

    std::shared_ptr<Sprite> GetAccessoryImage(AccessoryType type) const;
    const std::string& GetAccessoryName(AccessoryType type) const { return EntryOf(type).AccessoryName; }
    FlagValueKey GetUnlockSaveValue(AccessoryType type) const { return EntryOf(type).UnlockSaveValue; }
    UnlockType GetUnlockType(AccessoryType type) const { return EntryOf(type).UnlockType; }
    int GetUnlockPrice(AccessoryType type) const { return EntryOf(type).UnlockPrice; }
    // All of them.
    bool HasMechanics(AccessoryType type, Flags<AccessoryMechanics> mechanics) const;
    bool HasAppearanceFlag(AccessoryType type, Flags<AccessoryAppearanceFlags> flags) const;

private:
    const Accessory& EntryOf(AccessoryType type) const;
};

}  // namespace game
