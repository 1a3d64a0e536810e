// Background: what stands behind the whole track. The level keeps it ahead of the runner.
#pragma once

#include "engine/graphics/MeshRenderer.h"
#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class Background final : public Component {
public:
    Ref<MeshRenderer> sky, leavingSky;  // the latter is see-through, and stands before the other while it fades
    Ref<Node> cityBackgroundHolder, cloudsHolder;
    float cloudsMinHeight = 20, cloudsMaxHeight = 40;
    float backgroundYPos = -10;  // below its parent
    float backgroundZPos = 120;  // ahead of the runner
    FIELDS(sky, leavingSky, cityBackgroundHolder, cloudsHolder, cloudsMinHeight, cloudsMaxHeight, backgroundYPos, backgroundZPos)

    // The one before it fades within a second.
    void ShowSky(const std::shared_ptr<Mesh>& mesh);

    static inline Ref<Background> Shown;  // none where another one stands behind the world

    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    float leaving = 0;  // how much of the other one is left
};

}  // namespace game
