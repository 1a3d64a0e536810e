// AudioOutput: where all sound goes. That is the machine's sound device or, while there is none, memory, where sounds take
// their time and end as if they were heard.
#pragma once

#include <cstdint>
#include <span>

namespace engine {

// The module's components and asset kinds.
void RegisterAudioTypes();

class AudioOutput {
public:
    static constexpr int MemoryRate = 48000;  // frames a second

    // `intoMemory`: never to a device, for headless runs and tests. What is played before this is not heard. When it is open
    // already, all that sounds goes on in the new one. A device is opened beside the frames.
    static void Open(bool intoMemory);
    static void Close();

    // Of all sounds together. What becomes too loud for the device is turned down for a moment.
    static void SetVolume(float volume);

    // Joins the frame: in memory, sounds go on by the unscaled time of each frame. They leave a device that has gone, and
    // go on in the next one that is found.
    static void JoinFrame();
    // What the last frame sounded like, in memory only: left and right in turn, 1 at the loudest.
    static std::span<const float> Heard();

private:
    friend class Voice;
    static bool IsLost();                  // no output is open yet, or none any more: nobody hears how time goes on
    static void FadeOut(uint32_t source);  // takes it over
};

}  // namespace engine
