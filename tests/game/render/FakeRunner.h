// A runner's controller that answers what the test says.
#pragma once

#include "engine/scene/Node.h"
#include "game/render/MainCharacterControllerBase.h"
#include "game/render/camera/MainMenuCamera.h"

namespace game {

struct FakeRunner final : Component, MainCharacterControllerBase {
    float speed = 0;
    Vector4 light{0};  // that he stands in

    StateMachine* GetMyAnimator() const override { return node->GetBelow<StateMachine>(true); }
    float GetMovementSpeed() const override { return speed; }
    void SetLightingValuesMenu() override { light = MainMenuCamera::MainMenuLightDir; }
};

}  // namespace game
