// Stand-ins: they let the game run before its parts are there, and go when these come.
#pragma once

#include <memory>

#include "engine/graphics/Sprite.h"
#include "engine/routine/Routine.h"
#include "engine/ui/Image.h"
#include "game/foundation/Namespace.h"

namespace game {

// For the level controller: a run that is over after three seconds.
class RunStandIn final : public Component {
public:
    void OnStart() override;

private:
    Routine Run();

    RoutineScheduler ownRoutines;
};

// For the home screen and the settings.
class MenuStandIn final : public Component {
public:
    Ref<Image> musicSwitch, soundSwitch;
    std::shared_ptr<Sprite> on, off;
    FIELDS(musicSwitch, soundSwitch, on, off)

    void StartRun();
    void ToggleMusic();
    void ToggleSounds();

    void OnStart() override { ShowSwitches(); }

private:
    void ShowSwitches();
};

}  // namespace game
