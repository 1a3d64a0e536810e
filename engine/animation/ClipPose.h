// ClipPose: a clip on its nodes. It knows where each track leads to, and writes the poses.
#pragma once

#include <memory>
#include <vector>

#include "engine/animation/AnimationClip.h"
#include "engine/animation/NumberField.h"

namespace engine {

class ClipPose {
public:
    // Looks up what the clip has tracks for, below this node. Tracks that lead nowhere are passed over; of a clip that was
    // written by hand the first one is logged.
    void Bind(const std::shared_ptr<const AnimationClip>& clip, Node& root);
    void Unbind() { clip = nullptr; }
    const std::shared_ptr<const AnimationClip>& Clip() const { return clip; }

    // Keeps the present values, to blend from.
    void Remember();
    // Writes the pose of a time within the clip: the remembered one at `share` 0, the clip's own at 1.
    void Write(double seconds, float share, AnimationCalls& calls);

private:
    struct Target {
        Ref<Node> node;
        NumberField field;
        Vector4 before{0};
    };

    std::shared_ptr<const AnimationClip> clip;
    std::vector<Target> targets;  // by channel
};

}  // namespace engine
