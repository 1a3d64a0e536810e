#include "game/app/StandIns.h"

#include "game/app/AudioSystem.h"
#include "game/app/LoadingScreen.h"
#include "game/app/Main.h"
#include "game/app/PlayerDataService.h"
#include "game/app/UiEventService.h"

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

void MenuStandIn::StartRun() {
    Main::instance->GameStartType = "EndlessStart";
    Main::instance->RuntimeStatisticsValues->PlayMode = RunKind::free_run;
    Main::instance->loadLevel();
}

void MenuStandIn::ToggleMusic() {
    UiEventService::Get().DefaultBehaviour(Vantor::Input::ID::Button_ToggleMusic, "", node);
    AudioSystem::instance->enableMusic(PlayerDataService::Get().isMusicEnabled(), -1, ".wav");
    ShowSwitches();
}

void MenuStandIn::ToggleSounds() {
    UiEventService::Get().DefaultBehaviour(Vantor::Input::ID::Button_ToggleEffects, "", node);
    AudioSystem::instance->enabledSounds(PlayerDataService::Get().isEffectSoundsEnabled());
    ShowSwitches();
}

void MenuStandIn::ShowSwitches() {
    musicSwitch->sprite = PlayerDataService::Get().isMusicEnabled() ? on : off;
    soundSwitch->sprite = PlayerDataService::Get().isEffectSoundsEnabled() ? on : off;
}

}  // namespace game
