/*
 * Gives the listed views one common priority and passes over those that aren't set.
 */
#include "game/render/camera/MenuCameras.h"

namespace game {

void MenuCameras::ResetPriority(int32_t priority) {
    for (const Ref<VirtualCamera>& camera : {MainMenuCamera, MenuCharacterCamera, MetaSurface, MetaBasement, MetaGenerator})
        if (camera) camera->priority = priority;
}

}  // namespace game
