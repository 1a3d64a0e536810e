/*
 * Turns the component's fields into what each voice should sound like and hands that to the voices
 * once a frame, in OnLateUpdate. Play replaces the source's own voice; PlayOnce adds to a list
 * from which ended voices are dropped. Pausing and resuming only set flags, which the next update
 * passes on.
 */
#include "engine/audio/AudioSource.h"

namespace engine {

void AudioSource::Play() {
    PlayFrom(0);
}

void AudioSource::PlayFrom(float seconds) {
    if (!clip || !IsActiveAndEnabled()) return;
    // The voice that played before is destroyed here and fades out; a pause ends with it.
    own = Start(clip, 1, seconds);
}

float AudioSource::PlayedTo() const {
    return own.voice ? own.voice->Place() : 0;
}

void AudioSource::PlayOnce(std::shared_ptr<const AudioClip> other, float otherVolume) {
    if (!other || !IsActiveAndEnabled()) return;
    oneShots.push_back(Start(std::move(other), otherVolume));
}

void AudioSource::Stop() {
    own = {};
    oneShots.clear();
}

void AudioSource::Pause() {
    own.isPaused = true;
    for (Playing& oneShot : oneShots) oneShot.isPaused = true;
}

void AudioSource::Resume() {
    own.isPaused = false;
    for (Playing& oneShot : oneShots) oneShot.isPaused = false;
}

bool AudioSource::IsPlaying() const {
    return own.voice && !own.isPaused && !own.voice->HasEnded();
}

void AudioSource::OnCreate() {
    if (playOnCreate) Play();
}

void AudioSource::OnLateUpdate() {
    if (own.voice) own.voice->Update(SoundOf(own));
    for (Playing& oneShot : oneShots) oneShot.voice->Update(SoundOf(oneShot));
    std::erase_if(oneShots, [](const Playing& oneShot) { return oneShot.voice->HasEnded(); });
}

void AudioSource::OnDisable() {
    Stop();
}

AudioSource::Playing AudioSource::Start(std::shared_ptr<const AudioClip> played, float ownVolume, float from) const {
    Playing started{.volume = ownVolume};
    started.voice = std::make_unique<Voice>(std::move(played), SoundOf(started), from);
    return started;
}

Voice::Sound AudioSource::SoundOf(const Playing& playing) const {
    Voice::Sound sound{.volume = volume * playing.volume, .pitch = pitch, .isPaused = playing.isPaused};
    // Only `own` itself can loop. Start passes a local Playing, so a new voice hears of its loop
    // at the next OnLateUpdate.
    sound.loop = loop && &playing == &own;
    // With an unknown group it sounds as if there were no mixer.
    const AudioMixer::Group* mixed = mixer ? mixer->Find(group) : nullptr;
    if (!mixed) return sound;
    sound.volume *= mixed->volume;
    if (mixed->isFiltered) sound.highTones = mixer->HighTones();
    return sound;
}

}  // namespace engine
