/*
 * Looks up a blend row by row; empty names fit any camera, so narrower rows must come first.
 */
#include "engine/animation/CameraBlends.h"

namespace engine {

const CameraBlends::Blend* CameraBlends::Find(std::string_view from, std::string_view to) const {
    for (const Blend& blend : blends)
        if ((blend.from.empty() || blend.from == from) && (blend.to.empty() || blend.to == to)) return &blend;
    return nullptr;
}

}  // namespace engine
