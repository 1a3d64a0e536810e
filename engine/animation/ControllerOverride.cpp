/*
 * Keeps a full list of clip pairs over a base controller and exchanges single entries, so that an
 * index into the list means the same clip in both.
 */
#include "engine/animation/ControllerOverride.h"

#include <algorithm>

namespace engine {

ControllerOverride::ControllerOverride(const std::shared_ptr<AnimationController>& controller) {
    LieOver(controller);
}

void ControllerOverride::LieOver(const std::shared_ptr<AnimationController>& controller) {
    auto layer = std::dynamic_pointer_cast<ControllerOverride>(controller);
    // Layers don't stack: the base is the controller below the other layer, whose exchanges come
    // along with its clips.
    base = layer ? layer->base : controller;
    clips = controller ? controller->Clips() : std::vector<ClipPair>();
}

void ControllerOverride::OnRead() {
    std::vector<ClipPair> given = std::move(clips);
    // A copy, because LieOver assigns `base` and afterwards still asks its argument for the clips.
    LieOver(std::shared_ptr(base));
    SetClips(given);
}

void ControllerOverride::SetClips(const std::vector<ClipPair>& pairs) {
    for (const ClipPair& pair : pairs) {
        auto found = std::ranges::find(clips, pair.original, &ClipPair::original);
        // Pairs whose original the controller doesn't have are passed over.
        if (found != clips.end()) found->used = pair.used ? pair.used : pair.original;
    }
}

void ControllerOverride::SetClip(std::string_view originalName, const std::shared_ptr<AnimationClip>& used) {
    auto found = std::ranges::find_if(clips, [&](const ClipPair& pair) { return pair.original->name == originalName; });
    if (found != clips.end()) found->used = used ? used : found->original;
}

}  // namespace engine
