/*
 * Plays the opening sound for dialogs; an override that skips it stays silent.
 */
#include "game/ui/panels/GUIPanel.h"

#include "game/app/AudioSystem.h"

namespace game {

void GUIPanel::show() {
    if (dialogPanel) AudioSystem::Play(SoundEffectId::Open);
}

}  // namespace game
