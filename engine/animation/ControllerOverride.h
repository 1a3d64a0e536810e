// ControllerOverride: a layer over a controller that plays other clips in the place of some. A machine that changes from
// the controller to a layer over it, or back, keeps its state.
//
//     { "type": "ControllerOverride", "base": "Animations/Runner.asset",
//       "clips": [ { "original": "Models/runner.glb#Hit", "used": "Models/brova.glb#Punch" } ] }
#pragma once

#include "engine/animation/AnimationController.h"

namespace engine {

class ControllerOverride final : public AnimationController {
public:
    ControllerOverride() = default;
    // Over another layer it takes over that one's clips, and lies over the same controller.
    explicit ControllerOverride(const std::shared_ptr<AnimationController>& base);

    FIELDS(base, clips)

    std::string KindName() const override { return "ControllerOverride"; }
    void OnRead() override;
    const AnimationController& Base() const override { return base ? *base : AnimationController::Base(); }

    // Takes over the pairs of clips that the controller has; "used" none brings back the original. It counts at once for
    // all machines with this layer.
    void SetClips(const std::vector<ClipPair>& pairs);
    // The same for the first clip of that name, if there is one.
    void SetClip(std::string_view originalName, const std::shared_ptr<AnimationClip>& used);

private:
    void LieOver(const std::shared_ptr<AnimationController>& controller);

    std::shared_ptr<AnimationController> base;
};

}  // namespace engine
