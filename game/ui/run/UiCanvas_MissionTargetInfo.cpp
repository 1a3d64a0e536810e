/*
 * Shows the mission's number, stars and target at the start of a run, or the free run title if
 * there is no mission. OnUpdate counts the reading time and closes the panel, and closing hands
 * over to the run's HUD through InitStar.
 */
#include "game/ui/run/UiCanvas_MissionTargetInfo.h"

#include "engine/core/Time.h"
#include "game/app/LoadingScreen.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/config/Mission.h"
#include "game/data/DataHandler.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/texts/LocalizationTexts.h"
#include "game/ui/panels/GUIPanels.h"
#include "game/ui/run/MissionTargetInfo.h"
#include "game/ui/run/UiCanvas_GamePlay.h"

namespace game {

namespace {

constexpr float ReadingTime = 1;  // seconds

bool IsDark() {
    return LoadingScreenBase::_instance && LoadingScreenBase::_instance->LoadingScreenVisible();
}

}  // namespace

void UiCanvas_MissionTargetInfo::init(const PanelArgs&, const PanelLoads&) {
    const Mission* mission = GameplayHelpers::GetCurrentMission();
    Write(MissionNumberText, mission ? LocalizationTexts::GetText(TextId::txt_mission_arg, Data().GetSelectedMissionIndex() + 1)
                                     : LocalizationTexts::GetText(TextId::txt_free_run));
    Show(Stars, mission != nullptr);
    if (mission) Stars->Show(mission->completion);
    // With no target to read the time counts as already over, so the first update that is not dark
    // closes the panel.
    if (!AddMissionTargetInfo(MissionInfoHolder.Get())) visibleSeconds = ReadingTime;
}

void UiCanvas_MissionTargetInfo::OnUpdate() {
    // Time behind the loading screen does not count, or the sign could be gone before it was seen.
    if (isClosing() || IsDark()) return;
    visibleSeconds += Time::Delta();
    if (visibleSeconds >= ReadingTime) Close(false, false);
}

void UiCanvas_MissionTargetInfo::OnClosing() {
    if (auto* hud = Panels().GetInstance<UiCanvas_GamePlay>()) hud->InitStar();
}

}  // namespace game
