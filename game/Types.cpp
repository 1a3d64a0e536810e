/*
 * Gathers the registrations of the engine and of the game's parts into a single call. It holds no
 * state; the work is done by the functions it calls, one after the other.
 */
#include "game/Types.h"

#include "engine/Engine.h"
#include "game/app/Types.h"
#include "game/config/GameConstants.h"
#include "game/data/Types.h"
#include "game/debug/Types.h"
#include "game/foundation/Types.h"
#include "game/gallery/Types.h"
#include "game/layout/Types.h"
#include "game/net/Types.h"
#include "game/render/Types.h"
#include "game/resources/Types.h"
#include "game/runner/Types.h"
#include "game/sdk/Types.h"
#include "game/sdk/analytics/Types.h"
#include "game/sdk/pelo/Types.h"
#include "game/skills/Types.h"
#include "game/track/Types.h"
#include "game/ui/Types.h"
#include "game/ui/menu/Types.h"
#include "game/ui/run/Types.h"
#include "game/ui/tutorial/Types.h"

namespace game {

void RegisterGameTypes() {
    // The layers get their names ahead of all registrations, and the engine's types are entered
    // ahead of the game's. A new part of the game adds its own function to the list below,
    // together with its header above.
    GameConstants::NameLayers();
    engine::RegisterEngineTypes();
    RegisterFoundationTypes();
    RegisterAppTypes();
    RegisterResourceTypes();
    RegisterSdkTypes();
    RegisterPeloTypes();
    RegisterAnalyticsTypes();
    RegisterRenderTypes();
    RegisterDataTypes();
    RegisterNetTypes();
    RegisterTrackTypes();
    RegisterRunnerTypes();
    RegisterSkillTypes();
    RegisterGameUiTypes();
    RegisterMenuTypes();
    RegisterRunScreenTypes();
    RegisterTutorialTypes();
    RegisterDebugTypes();
    RegisterLayoutTypes();
    RegisterGalleryTypes();
}

}  // namespace game
