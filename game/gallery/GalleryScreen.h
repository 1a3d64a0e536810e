// GalleryScreen: the pieces of the home screen over the run. They make room as soon as the player steers, and come back when
// he asks for them.
#pragma once

#include <memory>

#include "engine/animation/VirtualCamera.h"
#include "engine/audio/AudioMixer.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/gallery/GalleryRunner.h"

namespace game {

class GalleryScreen final : public Component {
public:
    Ref<GalleryRunner> runner;
    Ref<StateMachine> pieces;
    Ref<VirtualCamera> homeView;  // is looked through while the pieces are there
    Ref<TextGraphic> distance;
    Ref<Label> hint;  // with links to stunts: their ids are numbers
    Ref<Image> soundButton;
    std::shared_ptr<AudioMixer> mixer;
    FIELDS(runner, pieces, homeView, distance, hint, soundButton, mixer)
    OPERATIONS(Run, GoHome, ToggleSound, TouchHint)

    // ---- for the buttons
    void Run();
    void GoHome();
    void ToggleSound();
    void TouchHint();

    void OnUpdate() override;

private:
    int shownDistance = -1;
    bool isSilent = false;
};

}  // namespace game
