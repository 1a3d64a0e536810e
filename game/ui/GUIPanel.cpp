/*
 * Plays the opening sound for a dialog, if there is an AudioSystem.
 */
#include "game/ui/GUIPanel.h"

#include "game/app/AudioSystem.h"

namespace game {

void GUIPanel::show() {
    if (dialogPanel && AudioSystem::instance) AudioSystem::instance->playEffectClip(SoundEffectId::Open, false);
}

}  // namespace game
