/*
 * Ties three analytics component classes to the text names they are registered under, in a single
 * call.
 */
#include "game/sdk/analytics/Types.h"

#include "engine/scene/ComponentType.h"
#include "game/sdk/analytics/Analytics.h"

namespace game {

void RegisterAnalyticsTypes() {
    ComponentType::Register<Analytics>("Analytics");
    ComponentType::Register<AnalyticsModuleQuenby>("AnalyticsModuleQuenby");
    ComponentType::Register<FlurryHandler>("FlurryHandler");
}

}  // namespace game
