// AudioClip: a sound that sources can play.
//
// Short ones are decoded as soon as they are read. Of long ones, music, only the packed file is kept: each voice decodes
// it piece by piece while it plays.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Asset.h"

namespace engine {

class AudioClip final : public Asset {
public:
    // From the content of a sound file. Any thread. Throws when that can't be decoded or holds no sound.
    explicit AudioClip(std::string file);

    float Length() const { return static_cast<float>(frames) / static_cast<float>(rate); }  // seconds
    int Rate() const { return rate; }                                                       // frames a second
    // Left and right in turn; empty for a long clip.
    const std::vector<int16_t>& Samples() const { return samples; }
    // The packed file; empty for a short clip.
    const std::string& File() const { return file; }

    std::string KindName() const override { return "AudioClip"; }

private:
    std::string file;
    std::vector<int16_t> samples;
    int64_t frames;
    int rate;
};

}  // namespace engine
