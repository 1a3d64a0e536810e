// A camera rig with all its cameras, which stand along x in the order of the rig's fields, 10 units apart.
#pragma once

#include "engine/animation/CameraTypes.h"
#include "engine/animation/ImpulseSource.h"
#include "game/render/Types.h"
#include "game/render/camera/CameraController.h"
#include "tests/game/foundation/FakeBundle.h"

namespace game {

class RigTest : public ContentTest {
protected:
    static void SetUpTestSuite() {
        RegisterCameraTypes();
        RegisterRenderTypes();
    }
    RigTest() {
        top->SetActive(false);  // until all of it is there, as in a scene
        rig = top->Add<CameraController>();
        Node* eye = Node::Make("Camera", top);
        rig->mainCamera = eye->Add<Camera>();
        brain = eye->Add<CameraBrain>();
        brain->defaultBlend = 1;
        MakeCameras(*rig);
        rig->menuCameras = Node::Make("Menu", top)->Add<MenuCameras>();
        MakeCameras(*rig->menuCameras);
        top->SetActive(true);
    }

    void MakeCameras(auto& owner) {
        owner.VisitFields([&]<class Field>(const char* name, Field& field) {
            if constexpr (std::is_same_v<Field, Ref<VirtualCamera>>) {
                field = Node::Make(name, owner.node)->template Add<VirtualCamera>();
                field->node->SetPosition({10 * count++, 0, 0});
            }
        });
    }
    static bool IsOn(const Ref<VirtualCamera>& camera) { return camera->node->IsActive(); }

    Node* top = Node::Make("Rig");
    CameraController* rig = nullptr;
    CameraBrain* brain = nullptr;
    int count = 0;
};

}  // namespace game
