/*
 * Registers the run's screens and the parts they are built from as component types, each under a
 * text name. It is one function without state, and it creates no component itself.
 */
#include "game/ui/run/Types.h"

#include "engine/scene/ComponentType.h"
#include "game/config/enums/TextId.h"
#include "game/ui/run/HudFlights.h"
#include "game/ui/run/MissionTargetInfo.h"
#include "game/ui/run/PowerUpIndicator.h"
#include "game/ui/run/UiCanvas_ContinueRun.h"
#include "game/ui/run/UiCanvas_FreeRunLeaderboard.h"
#include "game/ui/run/UiCanvas_GameOver.h"
#include "game/ui/run/UiCanvas_GamePlay.h"
#include "game/ui/run/UiCanvas_MissionCompleted.h"
#include "game/ui/run/UiCanvas_MissionTargetInfo.h"
#include "game/ui/run/UiCanvas_MissionTargetReched.h"
#include "game/ui/run/UiCanvas_Missions.h"
#include "game/ui/run/UiCanvas_PauseMenu.h"

namespace game {

void RegisterRunScreenTypes() {
    ComponentType::Register<UiCanvas_GamePlay>("UiCanvas_GamePlay");
    ComponentType::Register<UiCanvas_MissionTargetInfo>("UiCanvas_MissionTargetInfo");
    // The text repeats the class name letter for letter, here too. The compiler doesn't compare
    // the two, so whoever renames a class has to decide about its text separately.
    ComponentType::Register<UiCanvas_MissionTargetReched>("UiCanvas_MissionTargetReched");
    ComponentType::Register<UiCanvas_PauseMenu>("UiCanvas_PauseMenu");
    ComponentType::Register<UiCanvas_ContinueRun>("UiCanvas_ContinueRun");
    ComponentType::Register<UiCanvas_GameOver>("UiCanvas_GameOver");
    ComponentType::Register<UiCanvas_FreeRunLeaderboard>("UiCanvas_FreeRunLeaderboard");
    ComponentType::Register<UiCanvas_MissionCompleted>("UiCanvas_MissionCompleted");
    ComponentType::Register<UiCanvas_Missions>("UiCanvas_Missions");

    // From here on come parts, not panels: UiCanvas_ContinueRun refers to a RunCountdown, for one,
    // and RewardQueue to a StuntView.
    ComponentType::Register<MissionTargetInfo>("MissionTargetInfo");
    ComponentType::Register<MissionStars>("MissionStars");
    ComponentType::Register<MissionWay>("MissionWay");
    ComponentType::Register<HudFlights>("HudFlights");
    ComponentType::Register<LetterBoxes>("LetterBoxes");
    ComponentType::Register<PowerUpIndicator>("PowerUpIndicator");
    ComponentType::Register<RewardQueue>("RewardQueue");
    // This class has no include of its own above; it is reached through UiCanvas_ContinueRun.h,
    // which needs it for its countdown.
    ComponentType::Register<RunCountdown>("RunCountdown");
    ComponentType::Register<RunGains>("RunGains");
    ComponentType::Register<StuntMeter>("StuntMeter");
    ComponentType::Register<StuntView>("StuntView");
    ComponentType::Register<WayBar>("WayBar");
}

}  // namespace game
