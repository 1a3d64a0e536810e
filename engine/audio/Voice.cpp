/*
 * Streams a clip into an OpenAL source as a queue of short buffers. Update enters the output if
 * the voice has no source yet, sets volume and filter, removes played buffers, adds at most one
 * more, then pauses or plays. `queuedFrom` plus the source's offset gives the place, which lets a
 * voice leave one output and go on in another. While the output is lost, GoOnUnheard moves the
 * place on by time alone.
 */
#include "engine/audio/Voice.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alext.h>
#include <AL/efx.h>

#include <algorithm>

#include "engine/audio/AudioOutput.h"
#include "engine/audio/SoundFile.h"
#include "engine/core/Math.h"
#include "engine/core/Time.h"

namespace engine {

namespace {
constexpr int PiecesAhead = 8;  // of a quarter of a second: a frame may take that long without a gap in the music

int Get(ALuint source, ALenum what) {
    // Stays 0 when the query fails, as for a voice that has no source yet; Place relies on that.
    ALint value = 0;
    alGetSourcei(source, what, &value);
    return value;
}
int FramesOf(ALuint piece) {
    ALint bytes = 0;
    alGetBufferi(piece, AL_SIZE, &bytes);
    return bytes / static_cast<int>(2 * sizeof(int16_t));
}
}  // namespace

Voice::Voice(std::shared_ptr<const AudioClip> played, const Sound& sound, float from)
    : clip(std::move(played)), queuedFrom(static_cast<int64_t>(std::min(std::max(0.0f, from), clip->Length()) * clip->Rate())) {
    // It reads from the clip's own string, which `clip` keeps alive: declared later, `file` is
    // destroyed first.
    if (clip->Samples().empty()) file = std::make_unique<SoundFile>(clip->File());
    all.push_back(this);
    Update(sound);
}

Voice::~Voice() {
    std::erase(all, this);
    if (source) AudioOutput::FadeOut(source);
}

void Voice::LeaveOutput() {
    for (Voice* voice : all) {
        voice->queuedFrom = static_cast<int64_t>(voice->Place() * static_cast<float>(voice->clip->Rate()));
        voice->source = 0;
    }
}

void Voice::EnterOutput() {
    alGetError();
    alGenSources(1, &source);
    if (alGetError() != AL_NO_ERROR || source == 0) {  // no output is open, or too much sounds already
        source = 0;
        // Without a source the voice ends at once and doesn't try again in each frame.
        hasEnded = true;
        return;
    }
    alSourcei(source, AL_DIRECT_CHANNELS_SOFT, AL_TRUE);
    highTones = 1;
    GoTo(queuedFrom);
    Queue(Read(clip->Rate() / 2, false));  // whether it loops may be said after it was started
}

void Voice::GoOnUnheard(const Sound& sound) {
    if (sound.isPaused || !(sound.pitch > 0)) return;
    // At least one frame, so that fmod never divides by 0.
    const double rate = clip->Rate(), length = std::max(clip->Length() * rate, 1.0);
    const double place = static_cast<double>(queuedFrom) + Time::UnscaledDelta() * sound.pitch * rate;
    hasEnded = place >= length && !sound.loop;
    queuedFrom = static_cast<int64_t>(std::fmod(place, length));
}

void Voice::Update(const Sound& sound) {
    if (hasEnded) return;
    if (AudioOutput::IsLost()) return GoOnUnheard(sound);
    if (!source) EnterOutput();
    if (hasEnded) return;
    alSourcef(source, AL_GAIN, std::clamp(sound.volume, 0.0f, 1.0f));
    if (sound.highTones != highTones) {
        highTones = MoveTowards(highTones, sound.highTones, 0.1f);  // a jump would click
        ALuint filter = 0;                                          // the source copies its values
        alGenFilters(1, &filter);
        alFilteri(filter, AL_FILTER_TYPE, AL_FILTER_LOWPASS);
        alFilterf(filter, AL_LOWPASS_GAINHF, highTones);
        alSourcei(source, AL_DIRECT_FILTER, static_cast<ALint>(filter));
        alDeleteFilters(1, &filter);
    }

    if (int done = std::min(Get(source, AL_BUFFERS_PROCESSED), PiecesAhead)) {
        std::array<ALuint, PiecesAhead> pieces{};
        alSourceUnqueueBuffers(source, done, pieces.data());
        // The source's offset counts from the first queued piece, so what is removed there is
        // added here and Place doesn't jump.
        for (int i = 0; i < done; i++) queuedFrom += FramesOf(pieces[i]);
        alDeleteBuffers(done, pieces.data());
    }
    // Comes before the test for an empty queue, so that a short looping clip that has run dry goes
    // on.
    if (Get(source, AL_BUFFERS_QUEUED) < PiecesAhead) Queue(Read(clip->Rate() / 4, sound.loop));
    hasEnded = Get(source, AL_BUFFERS_QUEUED) == 0;

    bool isPlaying = Get(source, AL_SOURCE_STATE) == AL_PLAYING;
    // Pitch 0 is never given to OpenAL; the source is paused instead.
    if (sound.isPaused || !(sound.pitch > 0)) {
        if (isPlaying) alSourcePause(source);
        return;
    }
    alSourcef(source, AL_PITCH, sound.pitch);
    // This also restarts a source that stopped because its queue ran dry in a slow frame.
    if (!isPlaying && !hasEnded) alSourcePlay(source);
}

float Voice::Place() const {
    if (hasEnded) return 0;
    const double seconds = static_cast<double>(queuedFrom + Get(source, AL_SAMPLE_OFFSET)) / clip->Rate();
    // `queuedFrom` counts on over the loops: in a clip of 3 seconds, 7.5 is heard at 1.5.
    return static_cast<float>(std::fmod(seconds, clip->Length()));
}

void Voice::GoTo(int64_t frame) {
    if (file)
        file->Seek(frame);
    else
        position = std::min(frame, static_cast<int64_t>(clip->Samples().size()) / 2);
}

std::span<const int16_t> Voice::Read(int64_t frames, bool loop) {
    static std::vector<int16_t> samples;  // kept for its memory
    samples.resize(std::max(samples.size(), static_cast<size_t>(2 * frames)));
    int64_t done = ReadOn(samples.data(), frames);
    // A clip shorter than the piece is repeated: 0.1 seconds fill 0.25 in three reads. If nothing
    // comes even from the start, it must stop, or it would go round forever.
    while (loop && done < frames) {
        GoTo(0);
        int64_t more = ReadOn(samples.data() + 2 * done, frames - done);
        if (more == 0) break;
        done += more;
    }
    return std::span(samples).first(static_cast<size_t>(2 * done));
}

int64_t Voice::ReadOn(int16_t* target, int64_t frames) {
    if (file) return file->Read(target, frames);
    const std::vector<int16_t>& samples = clip->Samples();
    frames = std::min(frames, static_cast<int64_t>(samples.size()) / 2 - position);
    std::copy_n(samples.begin() + 2 * position, 2 * frames, target);
    position += frames;
    return frames;
}

void Voice::Queue(std::span<const int16_t> samples) {
    // Past the end of a clip nothing is added, so the queue empties and Update sees the end.
    if (samples.empty()) return;
    ALuint piece = 0;
    alGenBuffers(1, &piece);
    alBufferData(piece, AL_FORMAT_STEREO16, samples.data(), static_cast<ALsizei>(samples.size_bytes()), clip->Rate());
    alSourceQueueBuffers(source, 1, &piece);
}

}  // namespace engine
