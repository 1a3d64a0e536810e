/*
 * Describes the selected mission and starts it, from the main menu or from the mission area. init
 * stores the selection in the run session and fills the texts from it; StartMissionClicked checks
 * that a run may start, pays for it and takes the way that fits the game state.
 */
#include "game/ui/run/UiCanvas_Missions.h"

#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/app/services/UiEventService.h"
#include "game/config/Mission.h"
#include "game/config/MissionsInfoAsset.h"
#include "game/data/DataHandler.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/resources/ResLoad.h"
#include "game/texts/LocalizationTexts.h"
#include "game/ui/events/RunHandlers.h"
#include "game/ui/panels/GUIPanels.h"
#include "game/ui/run/MissionTargetInfo.h"

namespace game {

namespace {

bool IsInMissionArea() {
    return Main::instance->GetGameState() == GameState::MissionArea;
}

}  // namespace

void UiCanvas_Missions::init(const PanelArgs&, const PanelLoads&) {
    // In any other state the session keeps the mission it has.
    if (Main::instance->GetGameState() != GameState::MainMenu && !IsInMissionArea()) return;
    const int index = Data().GetSelectedMissionIndex();
    // Set before GetCurrentMission is asked, so that session and texts speak of the same mission.
    // The index starts at 0, the title at 1.
    Main::instance->RuntimeStatisticsValues->SetMission(index);
    const Mission* mission = GameplayHelpers::GetCurrentMission();
    if (!mission) return;
    Write(TitleText, LocalizationTexts::GetText(TextId::txt_mission_arg, index + 1));
    const bool isDescribed = mission->MissionDesc != TextId::loc_none;
    Write(DescriptionText, isDescribed ? LocalizationTexts::GetText(mission->MissionDesc) : "Missing description");
    Write(MissionTypeText, ResLoad::instance->missionsInfoAsset->GetMissionTypeText(mission->MissionGoal));
    Write(ObjectiveText, LocalizationTexts::GetText(mission->ObjectiveDesc));
    AddMissionTargetInfo(MissionInfoHolder.Get());
}

void UiCanvas_Missions::StartMissionClicked() {
    // The order matters: TryUseEvergy comes last, so a click that is refused for another reason
    // never gets to it. In the mission area CanStartRun is not asked.
    if (isClosing() || !(IsInMissionArea() || RunHandlers::CanStartRun()) || !Data().TryUseEvergy()) return;
    if (!IsInMissionArea()) return UiEventService::Get().DefaultBehaviour(Vantor::Input::ID::Button_StartGame, "2", node);
    Panels().CloseGUIPanel(PanelId::UiCanvas_MissionArea, false, false);
    Main::instance->loadMenu("2", GameState::Game);
}

}  // namespace game
