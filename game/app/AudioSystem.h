// AudioSystem: all that the player hears: one piece of music, short effects, and at most one sound that goes on and on.
//
// It stands in the first scene and lives as long as the program.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/audio/AudioSource.h"
#include "engine/routine/Routine.h"
#include "engine/scene/Node.h"
#include "game/config/enums/MusicTrack.h"
#include "game/config/enums/SoundEffectId.h"
#include "game/foundation/Namespace.h"

namespace game {

// Each is a ".wav" of that name.
ENGINE_ENUM(LoopingSound, int32_t, None, Wind, Spin, JumpJ, Countdown)

class AudioSystem final : public Component {
public:
    static inline Ref<AudioSystem> instance;
    static void overrideInstance(AudioSystem* system) { instance = system; }

    Ref<AudioSource> musicSource;   // its volume is that of the music from the start on
    Ref<Node> effectSourcesParent;  // each child has a source; effects take them in turn
    std::shared_ptr<AudioMixer> mixer;
    float fadeTime = 1;  // seconds of a change of the music, out and in
    bool adjustPitchByTimeScale = false;
    FIELDS(musicSource, effectSourcesParent, mixer, fadeTime, adjustPitchByTimeScale)

    // ---- effects. The same one again within 0.1 seconds is not played, unless it is forced.
    // Nothing in a scene without sound.
    static void Play(SoundEffectId effect, bool force = false) {
        if (instance) instance->playEffectClip(effect, force);
    }
    void playEffectClip(SoundEffectId effect, bool force);
    // No volume: that of the source. Randomized, it sounds a little different each time.
    void playEffectClip(SoundEffectId effect, bool force, float volume, bool randomize);
    // One of a row, such as coins: each is heard, and the faster they come, the higher they ring.
    void PlayInRow(SoundEffectId effect);
    void enabledSounds(bool on);
    bool setSoundsOnOff();  // to the other; gives the new state
    void ChangeEffectsVolume(float volume);

    // ---- music. A time of 0 or less stands for fadeTime.
    void playBackgroundMusic(MusicTrack track, float fade, std::string_view extension, bool loop);
    void enableMusic(bool on, float fade, std::string_view extension);
    bool setMusicOnOff();
    void ChangeMusicVolume(float volume);
    void stopMusic();
    // The run is over, and with it all routines: what was asked for last may be asked for again, and nothing goes on sounding.
    void OnRoutinesEnd();

    // ---- the sound that goes on. It can lower the music, and muffle it above a frequency. While time stands still only a
    // countdown is heard.
    // False while there is one, and while effects are off.
    bool CreateLoopingEffectSound(LoopingSound sound, float volumeFactor, float musicVolumeFactor, bool muffleMusic,
                                  float muffleFrequency);
    // The frequency only ever rises.
    void SetLoopingSoundVolume(float volumeFactor, float frequency, float frequencyFactor);
    void ClearLoopingEffectSound();

    // ---- music and effects
    void AdjustPitchForAllSources(float pitch);
    void pauseSounds();
    void unpauseSounds();

    void OnCreate() override;
    void OnUpdate() override;

private:
    AudioSource* TakeEffectSource(SoundEffectId effect, bool force);
    Routine ChangeMusic(MusicTrack track, float fade, std::string extension, bool loop);
    Routine StartLooping(LoopingSound sound, float volumeFactor, float musicVolumeFactor, bool muffleMusic, float frequency);
    void SetMuffleFrequency(float frequency);

    std::vector<Ref<AudioSource>> effectSources;
    size_t nextEffectSource = 0;
    bool soundsEnabled = true;
    SoundEffectId lastEffect = SoundEffectId::None;
    float repeatGuardTime = 0;  // seconds
    int row = 0;                // how many have followed the first one
    double rowTime = 0;         // when the last one came

    MusicTrack currentMusic = MusicTrack::None;
    float musicBaseVolume = 1;
    RoutineHandle BGMusicHandle, LoopingSoundLoadHandle;
    Ref<AudioSource> loopingSource;
    float loopingVolume = 1;
    bool isHeardInPause = false;
    float muffleFrequency = 0;
    float currentPitch = 1;
};

}  // namespace game
