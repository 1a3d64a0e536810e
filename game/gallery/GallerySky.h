// GallerySky: tells the shaders of the world what they want to know in each frame. The sky goes along with the view, the
// coins turn, and the wind bends the street.
#pragma once

#include <memory>

#include "engine/graphics/Material.h"
#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class GallerySky final : public Component {
public:
    Ref<Node> view;                   // the camera
    std::shared_ptr<Material> coins;  // what they wear
    FIELDS(view, coins)
    OPERATIONS(SetWind)

    // From -1, to the left, to 1.
    void SetWind(float value) { wind = value; }

    void OnStart() override;
    void OnLateUpdate() override;

private:
    Vector3 offset{0};  // from the view
    float wind = -0.5f, bend = -0.5f;
};

}  // namespace game
