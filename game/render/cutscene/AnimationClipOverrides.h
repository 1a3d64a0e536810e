// AnimationClipOverrides: which clips a controller plays in the place of others, to be changed by name.
//
//     AnimationClipOverrides overrides(layer->Clips());
//     overrides.SetOverride("Super_Zuz_Hit", punch);
//     layer->SetClips(overrides.pairs);
#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/animation/AnimationController.h"
#include "game/foundation/Namespace.h"

namespace game {

class AnimationClipOverrides {
public:
    explicit AnimationClipOverrides(std::vector<AnimationController::ClipPair> pairs) : pairs(std::move(pairs)) {}

    // Of the first clip of that name, if there is one.
    void SetOverride(std::string_view clipName, const std::shared_ptr<AnimationClip>& clip) {
        for (AnimationController::ClipPair& pair : pairs) {
            if (!pair.original || pair.original->name != clipName) continue;
            pair.used = clip;
            return;
        }
    }

    std::vector<AnimationController::ClipPair> pairs;
};

}  // namespace game
