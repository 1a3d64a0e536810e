// MenuCameras: the views of the menu and of the mission area. Its node is on while one of them is open.
#pragma once

#include "engine/animation/VirtualCamera.h"
#include "game/foundation/Namespace.h"

namespace game {

class MenuCameras final : public Component {
public:
    Ref<Node> menuCameraDolly;
    Ref<VirtualCamera> MainMenuCamera, MenuCharacterCamera, MenuMissionCompleteCamera;
    Ref<VirtualCamera> MetaSurface, MetaBasement, MetaGenerator;  // of the mission area
    FIELDS(menuCameraDolly, MainMenuCamera, MenuCharacterCamera, MenuMissionCompleteCamera, MetaSurface, MetaBasement,
           MetaGenerator)

    // All but that of the completed mission, which may go on.
    void ResetPriority(int32_t priority);
};

}  // namespace game
