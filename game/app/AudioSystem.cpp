/*
 * Plays music through one source, effects through a ring of sources, and a looping sound through a
 * source that is added for it and destroyed afterwards. Music and looping sound are each started
 * by a routine that loads the clip first and then touches the sources. They share the music's
 * volume: a looping sound may lower it, and clearing that sound puts it back to musicBaseVolume.
 * OnCreate has to run before anything is played, since it collects the effect sources and records
 * that base volume.
 */
#include "game/app/AudioSystem.h"

#include <utility>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "game/app/services/ResourceService.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/ResLoadBase.h"

namespace game {

namespace {

constexpr std::string_view Name = "AudioSystem", MuffleValue = "LowPassFilterFreq";
constexpr float RepeatGuard = 0.1f;  // seconds

}  // namespace

void AudioSystem::OnCreate() {
    instance = this;
    for (Node* child : effectSourcesParent->Children()) effectSources.push_back(child->Get<AudioSource>());
    // Taken before the first fade, because ChangeMusic brings the source down to 0 and needs a
    // level to return to.
    musicBaseVolume = musicSource->volume;
    World::Persist(node);
}

void AudioSystem::OnUpdate() {
    if (repeatGuardTime > 0) repeatGuardTime -= Time::Delta();
    if (adjustPitchByTimeScale && currentPitch != Time::Scale()) AdjustPitchForAllSources(Time::Scale());
    // Written in every frame, so a volume set on the source directly does not last; change
    // loopingVolume instead. It is muted rather than paused and runs on silently at a time scale
    // of 0.
    if (loopingSource) loopingSource->volume = Time::Scale() > 0 || isHeardInPause ? loopingVolume : 0;
}

void AudioSystem::AdjustPitchForAllSources(float pitch) {
    currentPitch = pitch;
    musicSource->pitch = pitch;
    if (loopingSource) loopingSource->pitch = pitch;
    for (const Ref<AudioSource>& source : effectSources) source->pitch = pitch;
}

// The looping sound is left out here; OnUpdate mutes it by the time scale.
void AudioSystem::pauseSounds() {
    musicSource->Pause();
    for (const Ref<AudioSource>& source : effectSources) source->Pause();
}

void AudioSystem::unpauseSounds() {
    musicSource->Resume();
    for (const Ref<AudioSource>& source : effectSources) source->Resume();
}

// ---------------------------------------------------------------------------------------------------- effects

// None when the effect is not to be heard.
AudioSource* AudioSystem::TakeEffectSource(SoundEffectId effect, bool force) {
    // Only the effect played last is held back: A, B, A in quick succession gives all three, while
    // A, A gives one.
    if (repeatGuardTime > 0 && effect == lastEffect && !force) return nullptr;
    repeatGuardTime = RepeatGuard;
    if (!soundsEnabled || effectSources.empty()) return nullptr;
    lastEffect = effect;
    // The exchange stores the next index and yields the old one, so three sources are taken as 0,
    // 1, 2, 0. A source may come up again while its earlier effect still sounds.
    return effectSources[std::exchange(nextEffectSource, (nextEffectSource + 1) % effectSources.size())].Get();
}

void AudioSystem::playEffectClip(SoundEffectId effect, bool force) {
    AudioSource* source = TakeEffectSource(effect, force);
    if (!source) return;
    DebugLog::Log(Name, DebugLevel::DLevel3, "播放{}", NameOf(effect));
    // Set each time, because a randomized effect or one of a row may have left another pitch on
    // this source.
    source->pitch = currentPitch;
    source->PlayOnce(ResourceService::Get().getAudioEffectClip(effect));
}

// A volume of 0.001 or less stands for the source's own. PlayOnce gets a ratio: 0.3 wanted on a
// source of 0.6 is passed as 0.5. A source at 0 passes 0, which avoids the division.
void AudioSystem::playEffectClip(SoundEffectId effect, bool force, float volume, bool randomize) {
    AudioSource* source = TakeEffectSource(effect, force);
    if (!source) return;
    // The engine multiplies with the source's own volume.
    float own = source->volume, wanted = volume > 0.001f ? volume : own;
    source->pitch = 1;
    if (randomize) {
        // At a time scale of 0.5 the pitch falls between 0.475 and 0.525.
        source->pitch = Random::Float(0.95f, 1.05f) * Time::Scale();
        wanted += Random::Float(-0.05f, 0.05f) * Time::Scale();
    }
    source->PlayOnce(ResourceService::Get().getAudioEffectClip(effect), own > 0 ? wanted / own : 0);
}

void AudioSystem::PlayInRow(SoundEffectId effect) {
    constexpr double Pause = 0.7;  // seconds; after it another row begins
    constexpr std::array HalfTones{0, 2, 4, 7, 9, 12, 14, 16};
    constexpr int CoinsOnEach = 2;

    // A gap of 0.7 seconds or more starts again at 0. The count goes on even when no source is
    // given, as with effects switched off.
    row = Time::Now() - rowTime < Pause ? row + 1 : 0;
    rowTime = Time::Now();
    AudioSource* source = TakeEffectSource(effect, true);
    if (!source) return;
    // Two sounds share each step: rows 0 and 1 get 0 half tones, 2 and 3 get 2, and from 14 on it
    // stays at 16. Twelve half tones double the pitch, so rows 10 and 11 ring an octave higher.
    const auto step = std::min<size_t>(row / CoinsOnEach, HalfTones.size() - 1);
    source->pitch = currentPitch * std::exp2(static_cast<float>(HalfTones[step]) / 12);
    source->PlayOnce(ResourceService::Get().getAudioEffectClip(effect));
}

void AudioSystem::enabledSounds(bool on) {
    soundsEnabled = on;
    for (const Ref<AudioSource>& source : effectSources) source->SetEnabled(on);
}

bool AudioSystem::setSoundsOnOff() {
    enabledSounds(!soundsEnabled);
    return soundsEnabled;
}

void AudioSystem::ChangeEffectsVolume(float volume) {
    for (const Ref<AudioSource>& source : effectSources) source->volume = volume;
}

// ---------------------------------------------------------------------------------------------------- music

void AudioSystem::enableMusic(bool on, float fade, std::string_view extension) {
    // Comes first, since playBackgroundMusic starts nothing on a disabled source. Switching off
    // resets currentMusic, so that the menu track counts as new next time.
    musicSource->SetEnabled(on);
    if (on)
        playBackgroundMusic(MusicTrack::Menu, fade, extension, true);
    else
        currentMusic = MusicTrack::None;
}

bool AudioSystem::setMusicOnOff() {
    musicSource->SetEnabled(!musicSource->IsEnabled());
    return musicSource->IsEnabled();
}

void AudioSystem::ChangeMusicVolume(float volume) {
    musicSource->volume = volume;
}

void AudioSystem::stopMusic() {
    musicSource->Stop();
}

void AudioSystem::playBackgroundMusic(MusicTrack track, float fade, std::string_view extension, bool loop) {
    // Done ahead of the check below, so even a request for the track already chosen ends the
    // looping sound.
    ClearLoopingEffectSound();
    if (track == currentMusic || !musicSource->IsEnabled()) return;
    BGMusicHandle.Kill();
    // Set at the request and not when the clip is ready, so that asking again during the load
    // doesn't start over. The extension is copied into a string because the routine may outlive
    // the caller's view.
    currentMusic = track;
    BGMusicHandle =
        Routines().Start(ChangeMusic(track, fade > 0 ? fade : fadeTime, std::string(extension), loop), {.owner = this});
}

// Loads before it fades, so the old music plays on meanwhile, and stays if no clip is found. An
// extension other than the two below gives no clip.
Routine AudioSystem::ChangeMusic(MusicTrack track, float fade, std::string extension, bool loop) {
    const std::string path = "Audio/Music/" + NameOf(track);
    std::shared_ptr<AudioClip> clip;
    if (extension == ".wav") {
        auto load = ResLoadBase::LoadBundleAssetAsync(path, extension, 0, 1);
        while (!load->IsDone()) co_await NextFrame();
        clip = load->Get<AudioClip>();
    } else if (extension == ".mp3") {
        clip = ResLoadBase::LoadBundleAsset<AudioClip>(path, extension, 0);
    }
    if (!clip) co_return;

    while (musicSource->IsPlaying() && musicSource->volume > 0) {
        // With a fade of 2 seconds, a base of 0.8 and a frame of 0.1 seconds, each pass takes off
        // 0.04. Unscaled time lets the fade go on during a pause.
        musicSource->volume = std::max(0.0f, musicSource->volume - Time::UnscaledDelta() / fade * musicBaseVolume);
        co_await NextFrame();
    }
    musicSource->Stop();
    musicSource->volume = 0;
    musicSource->clip = clip;
    musicSource->loop = loop;
    musicSource->Play();
    while (musicSource->volume < musicBaseVolume) {
        co_await NextFrame();
        musicSource->volume = std::min(musicBaseVolume, musicSource->volume + Time::UnscaledDelta() / fade * musicBaseVolume);
    }
}

void AudioSystem::OnRoutinesEnd() {
    // Only a change that was cut short is forgotten; after a finished one the track still counts
    // as current.
    if (BGMusicHandle.IsRunning()) currentMusic = MusicTrack::None;
    ClearLoopingEffectSound();
}

// ---------------------------------------------------------------------------------------------------- the sound that goes on

bool AudioSystem::CreateLoopingEffectSound(LoopingSound sound, float volumeFactor, float musicVolumeFactor, bool muffleMusic,
                                           float frequency) {
    // The handle covers the time of loading, when loopingSource is not yet set.
    if (loopingSource || LoopingSoundLoadHandle.IsRunning() || !soundsEnabled) return false;
    LoopingSoundLoadHandle =
        Routines().Start(StartLooping(sound, volumeFactor, musicVolumeFactor, muffleMusic, frequency), {.owner = this});
    return true;
}

Routine AudioSystem::StartLooping(LoopingSound sound, float volumeFactor, float musicVolumeFactor, bool muffleMusic,
                                  float frequency) {
    auto load = ResLoadBase::LoadBundleAssetAsync("Audio/Loop/" + NameOf(sound), ".wav", 0, 1);
    while (!load->IsDone()) co_await NextFrame();
    auto clip = load->Get<AudioClip>();
    if (!clip) co_return;

    auto* source = node->Add<AudioSource>();
    loopingSource = source;
    source->clip = clip;
    source->loop = true;
    // The product is kept as well, since OnUpdate writes loopingVolume back to the source.
    loopingVolume = source->volume *= volumeFactor;
    isHeardInPause = sound == LoopingSound::Countdown;
    if (adjustPitchByTimeScale) source->pitch = currentPitch;
    if (musicSource->IsEnabled()) {
        musicSource->volume *= musicVolumeFactor;
        if (muffleMusic) SetMuffleFrequency(frequency);
    }
    source->Play();
}

void AudioSystem::SetMuffleFrequency(float frequency) {
    muffleFrequency = frequency;
    mixer->SetValue(MuffleValue, frequency);
}

void AudioSystem::SetLoopingSoundVolume(float volumeFactor, float frequency, float frequencyFactor) {
    if (!loopingSource) return;
    // Measured by the music's base volume, and heard once OnUpdate passes it on.
    loopingVolume = musicBaseVolume * volumeFactor;
    // A frequency of 1000 with a factor of 0.5 asks for 500, which is set only if muffleFrequency
    // is lower.
    if (frequency > 0 && frequency * frequencyFactor > muffleFrequency) SetMuffleFrequency(frequency * frequencyFactor);
}

void AudioSystem::ClearLoopingEffectSound() {
    DebugLog::Log(Name, DebugLevel::DLevel3, "ClearLoopingEffectSound");
    // Stopped first, so that a load under way can't add a source after the clearing.
    LoopingSoundLoadHandle.Kill();
    DebugLog::Log(Name, DebugLevel::DLevel3, "ClearLoopingEffectSound1");
    if (loopingSource) {
        loopingSource->Stop();
        Destroy(loopingSource.Get());
        loopingSource = {};
        mixer->ClearValue(MuffleValue);
        // Read back after the clearing: this is the mark that later frequencies have to exceed.
        muffleFrequency = mixer->Value(MuffleValue).value_or(0);
        musicSource->volume = musicBaseVolume;
    }
    DebugLog::Log(Name, DebugLevel::DLevel3, "ClearLoopingEffectSound2");
}

}  // namespace game
