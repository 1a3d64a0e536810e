// GlobalTypeInfoAsset: name, picture and group of each global type.
#pragma once

#include <vector>

#include "engine/core/FieldTypes.h"
#include "game/config/enums/GlobalType.h"
#include "game/config/enums/SpriteId.h"
#include "game/foundation/Namespace.h"

namespace game {

enum class TextId : int32_t;

ENGINE_ENUM(GlobalTypeFlag, uint64_t, None = 0, HasItemAsset = 2)

struct GlobalTypeInfo {
    GlobalType myGlobalType = GlobalType::None;
    TextId myLocalizationID{};
    SpriteId image = SpriteId::None;
    Flags<GlobalTypeFlag> flags;
    GlobalTypeGroup globalTypeGroup = GlobalTypeGroup::None;
    FIELDS(myGlobalType, myLocalizationID, image, flags, globalTypeGroup)
};

class GlobalTypeInfoAsset final : public Asset {
public:
    std::vector<GlobalTypeInfo> infos;  // by type; a file names only those that have something to say, in any order
    FIELDS(infos)

    std::string KindName() const override { return "GlobalTypeInfoAsset"; }
    void OnRead() override;

    // Throws for a type without an entry.
    GlobalTypeGroup GetGlobalTypeGroup(GlobalType type) const { return infos.at(static_cast<size_t>(type)).globalTypeGroup; }
};

}  // namespace game
