// CameraBrain: moves the rendering camera on its node to the virtual cameras.
//
// It writes the place and the field of view in each late update, with order 1000: whatever moves virtual cameras or
// their targets has a lower one. An offset therefore belongs to the virtual camera. A change of camera is a blend, and
// one during a blend starts from the picture of that moment. A camera that is switched off is left by a blend too, a
// destroyed one at once.
#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/animation/CameraBlends.h"
#include "engine/animation/VirtualCamera.h"

namespace engine {

class CameraBrain final : public Component {
public:
    std::shared_ptr<CameraBlends> blends;  // exchanging it counts for later changes
    float defaultBlend = 2;                // seconds, where the table says nothing
    bool ignoresTimeScale = false;
    // Width by height for which the fields of view are meant. A narrower picture sees as much to the sides, and more above
    // and below. 0: what is seen from top to bottom is always the same.
    float designAspect = 0;
    FIELDS(blends, defaultBlend, ignoresTimeScale, designAspect)

    bool IsBlending() const;
    // Whether it is the active one or has a part in a running blend.
    bool IsLive(const VirtualCamera* camera) const;
    float BlendSeconds(std::string_view from, std::string_view to) const { return FindBlend(from, to).seconds; }

    void OnLateUpdate() override;

private:
    CameraBlends::Blend FindBlend(std::string_view from, std::string_view to) const;

    // The picture is the first camera's, over which each later one comes in.
    struct Share {
        Ref<VirtualCamera> camera;
        float elapsed = 0, seconds = 0, rise = 0;
        float Weight() const;
    };
    std::vector<Share> shares;
    int64_t lastActivation = 0;  // the newest one that it has seen
};

}  // namespace engine
