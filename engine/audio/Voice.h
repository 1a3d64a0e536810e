// Voice: one clip while it sounds.
#pragma once

#include <cstdint>
#include <memory>
#include <span>

#include "engine/audio/AudioClip.h"

namespace engine {

class SoundFile;

class Voice {
public:
    struct Sound {
        float volume = 1;
        float pitch = 1;
        float highTones = 1;  // what a low-pass filter leaves of them, measured at 5000 Hz
        bool loop = false;
        bool isPaused = false;
    };

    // From a place in the clip on, in seconds.
    Voice(std::shared_ptr<const AudioClip> clip, const Sound& sound, float from = 0);
    ~Voice();  // what sounds fades out within a moment, without a click
    Voice(const Voice&) = delete;
    Voice& operator=(const Voice&) = delete;

    // Called in each frame: long sounds are decoded here as they go on.
    void Update(const Sound& sound);
    bool HasEnded() const { return hasEnded; }
    // What is heard at the moment: seconds from the start of the clip.
    float Place() const;

    // Before the output changes: at its next update each voice goes on there, from its place.
    static void LeaveOutput();

private:
    void EnterOutput();
    void GoOnUnheard(const Sound& sound);
    void GoTo(int64_t frame);
    // Until the next call of any voice.
    std::span<const int16_t> Read(int64_t frames, bool loop);
    int64_t ReadOn(int16_t* target, int64_t frames);
    void Queue(std::span<const int16_t> samples);

    inline static std::vector<Voice*> all;

    std::shared_ptr<const AudioClip> clip;
    std::unique_ptr<SoundFile> file;  // for a long clip
    int64_t position = 0;             // in a short one, in frames
    int64_t queuedFrom;               // the frame with which the queued pieces begin, counted on over each loop
    uint32_t source = 0;              // none before it enters the output
    float highTones = 1;
    bool hasEnded = false;
};

}  // namespace engine
