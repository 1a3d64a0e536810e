/*
 * Makes the component class ResLoad known to the component system under the name "ResLoad".
 * ResLoad.h declares many of its asset classes by name only, so the config headers are included
 * here to have their full definitions where the type is registered.
 */
#include "game/resources/Types.h"

#include "game/config/AccessoriesAsset.h"
#include "game/config/AudioBaseAsset.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/CurrenciesAsset.h"
#include "game/config/DailyMissionsAsset.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/config/GlobalTypeInfoAsset.h"
#include "game/config/ItemAssetBase.h"
#include "game/config/LaneObjectInfoAsset.h"
#include "game/config/MissionFixesAsset.h"
#include "game/config/MissionsAsset.h"
#include "game/config/MissionsInfoAsset.h"
#include "game/config/SaveValueLimitsAsset.h"
#include "game/config/SiteTemplateBase.h"
#include "game/config/SpritesLinkerAsset.h"
#include "game/config/ThemeInfoAsset.h"
#include "game/resources/ResLoad.h"

namespace game {

void RegisterResourceTypes() {
    ComponentType::Register<ResLoad>("ResLoad");
}

}  // namespace game
