/*
 * Ties the classes of configuration files to the text names that stand for them. Eighteen asset
 * classes go to the registry of AssetKinds and one component class to that of ComponentType, all
 * in a single function that takes nothing and returns nothing.
 */
#include "game/config/ConfigurationTypes.h"

#include "engine/assets/AssetKinds.h"
#include "game/config/AccessoriesAsset.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/CharacterModelAsset.h"
#include "game/config/CurrenciesAsset.h"
#include "game/config/DailyMissionsAsset.h"
#include "game/config/FeatureOnOff.h"
#include "game/config/GeneralAssetsSettings.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/config/GlobalTypeInfoAsset.h"
#include "game/config/LaneObjectInfoAsset.h"
#include "game/config/MissionFixesAsset.h"
#include "game/config/MissionsAsset.h"
#include "game/config/MissionsInfoAsset.h"
#include "game/config/ObjectGlobalInfoBase.h"
#include "game/config/SaveValueLimitsAsset.h"
#include "game/config/SpritesLinkerAsset.h"
#include "game/config/ThemeInfoAsset.h"
#include "game/config/enums/BlockId.h"
#include "game/config/enums/SoundEffectId.h"
#include "game/config/enums/TextId.h"

namespace game {

// The names are plain text, so the compiler can't notice when one differs from its class.
// CharacterInfoAsset, for example, returns the same text from KindName(); keep the two alike when
// renaming.
void RegisterConfigurationTypes() {
    AssetKinds::Register<AccessoriesAsset>("AccessoriesAsset");
    AssetKinds::Register<CharacterInfoAsset>("CharacterInfoAsset");
    AssetKinds::Register<CharacterInfoAssetBase>("CharacterInfoAssetBase");
    AssetKinds::Register<CharacterModelAsset>("CharacterModelAsset");
    AssetKinds::Register<CurrenciesAsset>("CurrenciesAsset");
    AssetKinds::Register<DailyMissionsAsset>("DailyMissionsAsset");
    // FeatureOnOffAssetBase has no line of its own: it is only the base, and FeatureOnOff names it
    // in FIELDS_OF.
    AssetKinds::Register<FeatureOnOff>("FeatureOnOff");
    AssetKinds::Register<GeneralAssetsSettings>("GeneralAssetsSettings");
    AssetKinds::Register<GeneralConfigsAsset>("GeneralConfigsAsset");
    AssetKinds::Register<GlobalTypeInfoAsset>("GlobalTypeInfoAsset");
    AssetKinds::Register<LaneObjectInfoAsset>("LaneObjectInfoAsset");
    AssetKinds::Register<MissionFixesAsset>("MissionFixesAsset");
    AssetKinds::Register<MissionsAsset>("MissionsAsset");
    AssetKinds::Register<MissionsInfoAsset>("MissionsInfoAsset");
    AssetKinds::Register<ObjectModelInfoAsset>("ObjectModelInfoAsset");
    AssetKinds::Register<SaveValueLimitsAsset>("SaveValueLimitsAsset");
    AssetKinds::Register<SpritesLinkerAsset>("SpritesLinkerAsset");
    AssetKinds::Register<ThemeInfoAsset>("ThemeInfoAsset");

    // A component and not an asset, hence the other registry.
    ComponentType::Register<ObjectGlobalInfoBase>("ObjectGlobalInfoBase");
}

}  // namespace game
