/*
 * Registers the layout assets and components with the engine under names that need not be those of
 * the C++ classes: LevelObjectsCreatorBase gets a prefix, NavigationSurface does not.
 */
#include "game/layout/Types.h"

#include "engine/assets/AssetKinds.h"
#include "engine/scene/ComponentType.h"
#include "game/layout/LevelObjectsCreatorBase.h"

namespace game {

void RegisterLayoutTypes() {
    AssetKinds::Register<LevelLayoutAssetBase>("LevelLayoutAssetBase");
    AssetKinds::Register<LevelLayoutConfigsAssetBase>("LevelLayoutConfigsAssetBase");
    AssetKinds::Register<LevelLayoutConfigsAsset>("LevelLayoutConfigsAsset");

    ComponentType::Register<LevelObjectsCreatorBase>("Vantor.Base.LevelObjectsCreatorBase");
    ComponentType::Register<NavigationSurface>("NavigationSurface");
}

}  // namespace game
