// The screens of the user interface. Each is a template of that name.
#pragma once

#include "engine/core/Enum.h"

namespace game {

// Names the screens of the user interface in one byte each, from None for no screen to COUNT,
// which has to stay last, and since the templates go by these names, a spelling such as
// UiCanvas_MissionTargetReched can change here only together with its template.
ENGINE_ENUM(PanelId, uint8_t, None, UiCanvas_Home, UiCanvas_GamePlay, UiCanvas_Settings, UiCanvas_GameOver,
            UiCanvas_MissionTargetReched, UiCanvas_MissionCompleted, UiCanvas_ContinueRun, UiCanvas_MissionArea,
            UiCanvas_PauseMenu, UiCanvas_QuitMenu, UiCanvas_MissionJournal, UiCanvas_MissionRewards, UiCanvas_AvailableChests,
            UiCanvas_Tutorial, UiCanvas_RateMe, UiCanvas_Popup, UiCanvas_SingleRunUnlock, UiCanvas_IntroComic,
            UiCanvas_DailyMissions, UiCanvas_LoginCalendar, UiCanvas_CharacterSelect, UiCanvas_MissionTargetInfo,
            UiCanvas_CharacterUpgrade, UiCanvas_StuntUpgrade, UiCanvas_WheelOfFortune, UiCanvas_Leaderboards, UiCanvas_Shop,
            UICanvas_SpecialOffer, UiCanvas_FreeRunLeaderboard, UiCanvas_AgeGate, UiCanvas_OfferView, COUNT)

}  // namespace game
