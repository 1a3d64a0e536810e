#include "game/app/StandIns.h"

#include "game/app/LoadingScreen.h"
#include "game/app/Main.h"

namespace game {

void RunStandIn::OnStart() {
    ownRoutines.Start(Run());
}

Routine RunStandIn::Run() {
    // The level is only ready when the main object has ended its loading.
    while (!Main::instance->GameStartTiming) co_await NextFrame();
    Main::instance->SetGameState(GameState::Game);
    LoadingScreenBase::_instance->LerpScreenDarkenBlackToTransparent(0.3f, true);
    co_await Seconds(3);
    Main::instance->GameStartTiming = false;
    Main::instance->loadMenu("", GameState::MainMenu);
}

}  // namespace game
