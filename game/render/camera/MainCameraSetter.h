// MainCameraSetter: from its creation on the player looks through the camera on its node.
#pragma once

#include "game/app/MainBase.h"

namespace game {

class MainCameraSetter final : public Component {
public:
    void OnCreate() override { MainBase::SetActiveCamera(Get<Camera>(), *this); }
};

}  // namespace game
