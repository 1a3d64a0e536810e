/*
 * Decodes a clip of up to ten seconds whole into stereo samples; of a longer one it only takes
 * length and rate here.
 */
#include "engine/audio/AudioClip.h"

#include <stdexcept>

#include "engine/audio/SoundFile.h"

namespace engine {

namespace {
constexpr int LongestDecoded = 10;  // seconds
}

AudioClip::AudioClip(std::string packed) : file(std::move(packed)) {
    SoundFile source(file);
    frames = source.Frames();
    rate = source.Rate();
    if (frames <= 0 || rate <= 0) throw std::runtime_error("it holds no sound");
    if (frames > int64_t{LongestDecoded} * rate) return;

    samples.resize(static_cast<size_t>(2 * frames));
    // A file may state more frames than can be decoded, so the count really read is kept.
    frames = source.Read(samples.data(), frames);
    samples.resize(static_cast<size_t>(2 * frames));
    if (frames == 0) throw std::runtime_error("it holds no sound");
}

}  // namespace engine
