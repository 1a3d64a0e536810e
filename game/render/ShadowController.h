// ShadowController: the round shadow under the runner. It shrinks and fades as he leaves the ground.
//
// It keeps the height of the ground; a SimpleTargetFollower on its node takes it along.
#pragma once

#include <memory>

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace engine {
class Material;
}

namespace game {

class ShadowController final : public Component {
public:
    Ref<Node> Target;            // who throws it
    float ZeroScaleHeight = 20;  // above the ground; from there on nothing is left
    FIELDS(Target, ZeroScaleHeight)

    // Unless it is zero, the size whatever the height.
    Vector3 customScale{0};

    void OnCreate() override;
    void OnEnable() override;
    void OnLateUpdate() override;

private:
    std::shared_ptr<Material> shadowMaterial;
    Vector3 baseScale{1};
    float baseAlpha = 1;
};

}  // namespace game
