/*
 * Hands AssetKinds a list of configuration classes, each with a text name. The template argument
 * picks the class and the string is written by hand, so the compiler does not notice when the two
 * disagree or when a class is renamed and its string is not. The calls sit in one function and run
 * only when that function is called.
 */
#include "game/app/ConfigurationTypes.h"

#include "engine/assets/AssetKinds.h"
#include "game/app/AccessoriesAsset.h"
#include "game/app/CharacterInfoAsset.h"
#include "game/app/CharacterModelAsset.h"
#include "game/app/CurrenciesAsset.h"
#include "game/app/DailyMissionsAsset.h"
#include "game/app/FeatureOnOff.h"
#include "game/app/GeneralAssetsSettings.h"
#include "game/app/GeneralConfigsAsset.h"
#include "game/app/GlobalTypeInfoAsset.h"
#include "game/app/MissionFixesAsset.h"
#include "game/app/MissionsAsset.h"
#include "game/app/MissionsInfoAsset.h"
#include "game/app/SaveValueLimitsAsset.h"
#include "game/app/ThemeInfoAsset.h"

namespace game {

void RegisterConfigurationTypes() {
    // The entries are in alphabetical order, which makes a double or a forgotten one easy to spot.
    AssetKinds::Register<AccessoriesAsset>("AccessoriesAsset");
    AssetKinds::Register<CharacterInfoAsset>("CharacterInfoAsset");
    AssetKinds::Register<CharacterInfoAssetBase>("CharacterInfoAssetBase");
    AssetKinds::Register<CharacterModelAsset>("CharacterModelAsset");
    AssetKinds::Register<CurrenciesAsset>("CurrenciesAsset");
    AssetKinds::Register<DailyMissionsAsset>("DailyMissionsAsset");
    AssetKinds::Register<FeatureOnOff>("FeatureOnOff");
    AssetKinds::Register<GeneralAssetsSettings>("GeneralAssetsSettings");
    AssetKinds::Register<GeneralConfigsAsset>("GeneralConfigsAsset");
    AssetKinds::Register<GlobalTypeInfoAsset>("GlobalTypeInfoAsset");
    AssetKinds::Register<MissionFixesAsset>("MissionFixesAsset");
    AssetKinds::Register<MissionsAsset>("MissionsAsset");
    AssetKinds::Register<MissionsInfoAsset>("MissionsInfoAsset");
    // No include above bears this name: the class comes in through one of the other headers, so
    // dropping an include that seems unused can break this line.
    AssetKinds::Register<ObjectModelInfoAsset>("ObjectModelInfoAsset");
    AssetKinds::Register<SaveValueLimitsAsset>("SaveValueLimitsAsset");
    AssetKinds::Register<ThemeInfoAsset>("ThemeInfoAsset");
}

}  // namespace game
