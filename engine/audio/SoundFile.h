// SoundFile: decodes a sound file that lies in memory: WAV, FLAC, Ogg Vorbis or MP3, told apart by their content.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

struct sf_private_tag;

namespace engine {

class SoundFile {
public:
    // `content` must outlive it. Throws when it is no sound file.
    explicit SoundFile(const std::string& content);
    ~SoundFile();
    SoundFile(const SoundFile&) = delete;
    SoundFile& operator=(const SoundFile&) = delete;

    int64_t Frames() const { return frames; }
    int Rate() const { return rate; }  // frames a second

    // The next frames, left and right in turn; fewer at the end. One channel is heard on both sides.
    int64_t Read(int16_t* target, int64_t count);
    void Seek(int64_t frame);

private:
    struct Access;

    const std::string& content;
    int64_t position = 0;  // in bytes
    sf_private_tag* decoder;
    int64_t frames;
    int rate, channels;
    std::vector<float> read;  // kept for its memory
};

}  // namespace engine
