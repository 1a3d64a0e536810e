// AudioBaseAsset: the short sounds that are loaded when the program starts.
#pragma once

#include <vector>

#include "engine/core/FieldTypes.h"
#include "game/foundation/Namespace.h"

namespace game {

enum class SoundEffectId : int32_t;

class AudioBaseAsset final : public Asset {
public:
    std::vector<SoundEffectId> effectClips;  // each once
    FIELDS(effectClips)

    std::string KindName() const override { return "AudioBaseAsset"; }
};

}  // namespace game
