// AudioListener: marks the node at which the scene is heard. All sources sound the same from everywhere.
#pragma once

#include "engine/audio/AudioOutput.h"
#include "engine/scene/Component.h"

namespace engine {

class AudioListener final : public Component {
public:
    float volume = 1;  // of all that is heard, may be above 1
    FIELDS(volume)

    void OnEnable() override { AudioOutput::SetVolume(volume); }
};

}  // namespace engine
