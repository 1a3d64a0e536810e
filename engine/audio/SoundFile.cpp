/*
 * Lets libsndfile decode from a string in memory and gives out 16-bit stereo. The constructor
 * opens the decoder with the callbacks in Access, which work on the object's `content` and
 * `position`; later reads and seeks go through the same callbacks.
 */
#include "engine/audio/SoundFile.h"

#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <stdexcept>

namespace engine {

// How the decoder reads the content.
struct SoundFile::Access {
    static sf_count_t Length(void* file) { return static_cast<sf_count_t>(static_cast<SoundFile*>(file)->content.size()); }
    static sf_count_t Tell(void* file) { return static_cast<SoundFile*>(file)->position; }
    static sf_count_t Seek(sf_count_t offset, int from, void* file) {
        auto* self = static_cast<SoundFile*>(file);
        sf_count_t start = from == SEEK_SET ? 0 : from == SEEK_CUR ? self->position : Length(file);
        // Held within the content, so that Read never starts beyond its end.
        return self->position = std::clamp<sf_count_t>(start + offset, 0, Length(file));
    }
    static sf_count_t Read(void* target, sf_count_t count, void* file) {
        auto* self = static_cast<SoundFile*>(file);
        count = std::clamp<sf_count_t>(count, 0, Length(file) - self->position);
        std::memcpy(target, self->content.data() + self->position, static_cast<size_t>(count));
        self->position += count;
        return count;
    }
    static sf_count_t Write(const void*, sf_count_t, void*) { return 0; }
};

SoundFile::SoundFile(const std::string& content) : content(content) {
    SF_VIRTUAL_IO access{Access::Length, Access::Seek, Access::Read, Access::Write, Access::Tell};
    SF_INFO info{};
    // The decoder keeps `this` for its callbacks, so the object must stay where it is until
    // sf_close.
    decoder = sf_open_virtual(&access, SFM_READ, &info, this);
    if (!decoder) throw std::runtime_error(sf_strerror(nullptr));
    frames = info.frames;
    rate = info.samplerate;
    channels = info.channels;
}

SoundFile::~SoundFile() {
    sf_close(decoder);
}

int64_t SoundFile::Read(int16_t* target, int64_t count) {
    read.resize(std::max(read.size(), static_cast<size_t>(count * channels)));
    count = sf_readf_float(decoder, read.data(), count);
    for (int64_t frame = 0; frame < count; frame++) {
        const float* from = &read[static_cast<size_t>(frame * channels)];
        for (int side = 0; side < 2; side++) {
            // One channel gives index 0 for both sides; of more than two, only the first two are
            // heard.
            float sample = from[std::min(side, channels - 1)];
            // 1.0 becomes 32768, one too many for 16 bits, and is clamped to 32767; 0.5 becomes
            // 16384.
            target[2 * frame + side] = static_cast<int16_t>(std::lrint(std::clamp(sample * 32768, -32768.0f, 32767.0f)));
        }
    }
    return count;
}

void SoundFile::Seek(int64_t frame) {
    sf_seek(decoder, frame, SEEK_SET);
}

}  // namespace engine
