// ModelClip: the movement that a model's file holds, as bare keys. engine/animation makes clips of it.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Math.h"

namespace engine {

struct ModelClip {
    enum class Target : uint8_t { Position, Rotation, Scale };  // local ones of a node
    enum class Between : uint8_t { Step, Linear, Cubic };

    struct Channel {
        std::string path;  // of the node, from the model's root: "Hips/Spine/Head", empty for the root itself
        Target target = Target::Position;
        Between between = Between::Linear;
        std::vector<float> times;     // seconds
        std::vector<Vector4> values;  // x, y, z, and w of a rotation; Cubic: slope in, value, slope out for each time
    };

    std::string name;
    float length = 0;  // seconds
    std::vector<Channel> channels;

    // What "Models/runner.glb#run" reads as. Runs on the main thread, once for each clip that is asked for.
    using Maker = std::function<std::shared_ptr<Asset>(ModelClip clip)>;
    static void MakeAssetsWith(Maker maker);
};

}  // namespace engine
