#include "game/foundation/Types.h"

#include "engine/assets/AssetKinds.h"
#include "engine/scene/ComponentType.h"
#include "game/foundation/LaneObjectInfoAsset.h"
#include "game/foundation/ObjectGlobalInfoBase.h"
#include "game/foundation/SpritesLinkerAsset.h"
#include "game/foundation/TempObject.h"

namespace game {

void RegisterFoundationTypes() {
    ComponentType::Register<ObjectGlobalInfoBase>("ObjectGlobalInfoBase");
    ComponentType::Register<TempObject>("TempObject");
    AssetKinds::Register<LaneObjectInfoAsset>("LaneObjectInfoAsset");
    AssetKinds::Register<SpritesLinkerAsset>("SpritesLinkerAsset");
}

}  // namespace game
