// AudioSource: plays sounds for its node, equally loud wherever that is.
//
// It has one clip of its own, which may loop, and plays any number of others once beside it. Its fields act on all that
// already sounds. While the component is disabled or its node inactive it is silent and can't play; becoming active
// again starts nothing.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/Voice.h"
#include "engine/scene/Component.h"

namespace engine {

class AudioSource final : public Component {
public:
    std::shared_ptr<AudioClip> clip;
    float volume = 1;  // 0 to 1
    float pitch = 1;   // at 0 the sound stands still, silently, and still counts as playing
    bool loop = false;
    bool playOnCreate = false;
    std::shared_ptr<AudioMixer> mixer;
    std::string group;  // of the mixer
    FIELDS(clip, volume, pitch, loop, playOnCreate, mixer, group)
    OPERATIONS(Play)

    // The clip, from its start. Without one nothing happens.
    void Play();
    void PlayFrom(float seconds);
    // How far the clip is, in seconds; 0 while it neither plays nor is paused.
    float PlayedTo() const;
    // Another clip beside all that sounds already, at the source's volume times its own.
    void PlayOnce(std::shared_ptr<const AudioClip> other, float otherVolume = 1);
    void Stop();
    void Pause();
    // What was paused goes on from there.
    void Resume();
    // Whether the clip is; the others don't count.
    bool IsPlaying() const;

    void OnCreate() override;
    void OnLateUpdate() override;
    void OnDisable() override;

private:
    struct Playing {
        std::unique_ptr<Voice> voice;
        float volume = 1;
        bool isPaused = false;
    };
    Playing Start(std::shared_ptr<const AudioClip> played, float ownVolume, float from = 0) const;
    Voice::Sound SoundOf(const Playing& playing) const;

    Playing own;
    std::vector<Playing> oneShots;
};

}  // namespace engine
