// ViewMatrixSetter: what has to happen once the view of the frame stands fast.
//
// It gives the shaders "_ViewMatrixNoTranslate", the view as if the camera stood at z 0, lets the level's background
// follow, and starts what was asked for of the bundles. Nothing is ever loaded without it, and two would load at double
// speed: there is exactly one, beside the main object.
#pragma once

#include "engine/graphics/Camera.h"
#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class ViewMatrixSetter final : public Component {
public:
    Ref<Camera> DummyCamera;  // stands in for the active one to get that matrix; it draws nothing
    FIELDS(DummyCamera)

    void OnLateUpdate() override;

private:
    void PublishView(const Node& eye) const;
};

}  // namespace game
