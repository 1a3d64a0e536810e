/*
 * Registers the component classes of the mission screens with ComponentType, each under a name
 * equal to that of its class. The name is a text of its own, so renaming a class does not change
 * it.
 */
#include "game/ui/menu/missions/Types.h"

#include "engine/scene/ComponentType.h"
#include "game/ui/menu/missions/BowLayout.h"
#include "game/ui/menu/missions/ChapterTemplate.h"
#include "game/ui/menu/missions/DailyMissionTemplate.h"
#include "game/ui/menu/missions/MapController.h"
#include "game/ui/menu/missions/MissionButton.h"
#include "game/ui/menu/missions/MissionElementTemplate.h"
#include "game/ui/menu/missions/MissionRoad.h"
#include "game/ui/menu/missions/StampCard.h"
#include "game/ui/menu/missions/StampTemplate.h"
#include "game/ui/menu/missions/UiCanvas_AvailableChests.h"
#include "game/ui/menu/missions/UiCanvas_DailyMissions.h"
#include "game/ui/menu/missions/UiCanvas_MissionArea.h"
#include "game/ui/menu/missions/UiCanvas_MissionAreaOld.h"
#include "game/ui/menu/missions/UiCanvas_MissionJournal.h"
#include "game/ui/menu/missions/UiCanvas_MissionRewards.h"

namespace game {

// A new component type here needs its include above and a line below. RewardPicture has none,
// since it is no component and has only static functions.
void RegisterMissionScreenTypes() {
    ComponentType::Register<UiCanvas_MissionJournal>("UiCanvas_MissionJournal");
    ComponentType::Register<ChapterTemplate>("ChapterTemplate");
    ComponentType::Register<MissionElementTemplate>("MissionElementTemplate");
    ComponentType::Register<MissionRoad>("MissionRoad");
    ComponentType::Register<MissionButton>("MissionButton");

    // The chest panel opens the rewards panel when a chest is opened, so it relies on both.
    ComponentType::Register<UiCanvas_MissionRewards>("UiCanvas_MissionRewards");
    ComponentType::Register<BowLayout>("BowLayout");
    ComponentType::Register<UiCanvas_AvailableChests>("UiCanvas_AvailableChests");

    // The daily panel, and the component for a single task with its progress.
    ComponentType::Register<UiCanvas_DailyMissions>("UiCanvas_DailyMissions");
    ComponentType::Register<DailyMissionTemplate>("DailyMissionTemplate");

    // MapController handles presses on a map. StampCard makes its fields from a StampTemplate, so
    // these two belong together.
    ComponentType::Register<UiCanvas_MissionArea>("UiCanvas_MissionArea");
    ComponentType::Register<UiCanvas_MissionAreaOld>("UiCanvas_MissionAreaOld");
    ComponentType::Register<MapController>("MapController");
    ComponentType::Register<StampCard>("StampCard");
    ComponentType::Register<StampTemplate>("StampTemplate");
}

}  // namespace game
