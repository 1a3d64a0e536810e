#include "engine/animation/CameraBlends.h"

namespace engine {

std::optional<float> CameraBlends::Seconds(std::string_view from, std::string_view to) const {
    for (const Blend& blend : blends)
        if ((blend.from.empty() || blend.from == from) && (blend.to.empty() || blend.to == to)) return blend.seconds;
    return std::nullopt;
}

}  // namespace engine
