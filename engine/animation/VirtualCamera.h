// VirtualCamera: a view that the rendering camera can take. The brain on that camera goes to the one with the highest
// priority; of equals to the one that was activated last.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/Node.h"

namespace engine {

class VirtualCamera;

// A component on a virtual camera's node that derives from this too has the last word on where the view is taken from.
class CameraPlacer {
public:
    virtual ~CameraPlacer() = default;
    virtual Vector3 Place(const VirtualCamera& camera, const Vector3& position) const = 0;
};

class VirtualCamera final : public Component {
public:
    int32_t priority = 0;
    float fieldOfView = 60;  // degrees from top to bottom
    FIELDS(priority, fieldOfView)

    // A component that is switched off and on again within a frame is gone to without a blend.
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class CameraBrain;
    static std::vector<VirtualCamera*> active;
    static int64_t lastActivation;

    int64_t activation = 0;
    int64_t offFrame = -1;
    bool wantsCut = false;
};

}  // namespace engine
