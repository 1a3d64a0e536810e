// What the game is doing.
#pragma once

#include "engine/core/Enum.h"

namespace game {

// The last two are only asked for, when the menu is loaded: see Main::loadMenu.
ENGINE_ENUM(GameState, uint8_t, DatabaseLoad, Init, MainMenu, LoadingScreen, Game, ModelPreview, MissionArea, MenuWithoutHome,
            RestartMission)

}  // namespace game
