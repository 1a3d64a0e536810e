/*
 * Keeps one OpenAL context in the shared `state`, on a device or in memory, and moves all sound
 * from one to the other. MoveSoon opens a context beside the frames and hands it to MoveTo, which
 * makes the voices leave the old one first. In each frame FollowDevice looks whether a device has
 * gone or come, and Advance fades out the sources that voices gave up and renders the memory
 * output. Open(true) goes to memory at once and stays there.
 */
#include "engine/audio/AudioOutput.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <alsa/asoundlib.h>

#include <cstdlib>
#include <limits>
#include <memory>
#include <utility>
#include <vector>

#include "engine/audio/Voice.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/platform/Workers.h"
#include "engine/scene/Frame.h"

namespace engine {

namespace {

constexpr double FadeTime = 0.05, SilentTime = 0.1;  // seconds; the latter is more than the device mixes in one go
constexpr double SearchInterval = 2;                 // seconds

struct Fading {
    ALuint source;
    float volume;
    double start;
};

struct State {
    std::shared_ptr<ALCcontext> context;
    bool inMemory = false;
    bool isOpening = false;  // another context
    double nextSearch = 0;   // for a device
    double due = 0;          // frames that memory still has to get
    float volume = 1;        // may be set before any output is open
    std::vector<float> heard;
    std::vector<Fading> fading;
} state;

void SaysNothing(const char*, int, const char*, int, const char*, ...) {}

void Delete(ALuint source) {
    // Stopping marks all queued buffers as processed. Only then can they be unqueued, and only
    // unqueued ones can be deleted.
    alSourceStop(source);
    ALint count = 0;
    alGetSourcei(source, AL_BUFFERS_QUEUED, &count);
    std::vector<ALuint> pieces(static_cast<size_t>(count));
    alSourceUnqueueBuffers(source, count, pieces.data());
    alDeleteSources(1, &source);
    alDeleteBuffers(count, pieces.data());
}

// Holds its device too. None without one. This can take longer than a frame, and half a minute when a sound server hangs.
std::shared_ptr<ALCcontext> OpenContext(bool inMemory) {
    constexpr int Rate = AudioOutput::MemoryRate;
    const ALCint forDevice[] = {ALC_HRTF_SOFT, ALC_FALSE, ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, 0};
    const ALCint forMemory[] = {
        ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_FLOAT_SOFT, ALC_FREQUENCY, Rate, 0};
    ALCdevice* device = inMemory ? alcLoopbackOpenDeviceSOFT(nullptr) : alcOpenDevice(nullptr);
    auto close = [device](ALCcontext* context) {
        alcDestroyContext(context);
        alcCloseDevice(device);
    };
    // A shared_ptr calls its deleter for a null context too, so a device on which no context could
    // be made is closed as well.
    return {alcCreateContext(device, inMemory ? forMemory : forDevice), close};
}

// A sound server that hangs may never let go of it.
void CloseApart(std::shared_ptr<ALCcontext> context) {
    Workers::RunApart([old = std::move(context)] {}, [] {});
}

void MoveTo(std::shared_ptr<ALCcontext> context, bool inMemory) {
    // Voices ask the old context for their places, so they must leave before another becomes
    // current. The fading sources belong to the old context and go with it.
    Voice::LeaveOutput();
    state.fading.clear();
    alcMakeContextCurrent(context.get());
    alListenerf(AL_GAIN, state.volume);
    state.context.swap(context);
    state.inMemory = inMemory;
    if (context) CloseApart(std::move(context));
}

void MoveSoon(bool inMemory) {
    state.isOpening = true;
    auto opened = std::make_shared<std::shared_ptr<ALCcontext>>();
    auto move = [opened, inMemory] {
        if (!std::exchange(state.isOpening, false)) return;  // closed meanwhile
        // Counted from the end of the search, so a slow one isn't followed by the next at once.
        state.nextSearch = Time::UnscaledNow() + SearchInterval;
        // A search that found nothing leaves the present output as it is. Only without any context
        // does it fall through to memory.
        if (!*opened && state.context) return;
        if (!*opened) {
            Log::Info("There is no sound device: all sounds are silent.");
            return MoveTo(OpenContext(true), true);
        }
        if (state.inMemory) Log::Info("There is a sound device now.");
        MoveTo(std::move(*opened), inMemory);
    };
    Workers::RunApart([opened, inMemory] { *opened = OpenContext(inMemory); }, move);
}

void FollowDevice() {
    if (state.isOpening) return;
    if (state.inMemory) {
        if (Time::UnscaledNow() >= state.nextSearch) MoveSoon(false);
        return;
    }
    ALCint isConnected = 0;
    alcGetIntegerv(alcGetContextsDevice(state.context.get()), ALC_CONNECTED, 1, &isConnected);
    if (isConnected) return;
    Log::Info("The sound device has gone: all sounds are silent.");
    MoveSoon(true);
}

void Advance() {
    std::erase_if(state.fading, [](const Fading& fading) {
        const double time = Time::UnscaledNow() - fading.start;
        if (time >= FadeTime + SilentTime) {
            Delete(fading.source);
            return true;
        }
        // A volume of 0.8 is 0.48 after 0.02 seconds and 0 from 0.05 on. The source is deleted at
        // 0.15, when the device has mixed the silence.
        alSourcef(fading.source, AL_GAIN, fading.volume * static_cast<float>(std::max(1 - time / FadeTime, 0.0)));
        return false;
    });
    if (state.inMemory) {
        // Only whole frames can be rendered, the rest is carried over: at 144 frames a second
        // 333.3 are due, so 333 are rendered and 0.3 waits.
        state.due += double{Time::UnscaledDelta()} * AudioOutput::MemoryRate;
        auto frames = static_cast<ALCsizei>(state.due);
        state.due -= frames;
        state.heard.resize(2 * static_cast<size_t>(frames));
        alcRenderSamplesSOFT(alcGetContextsDevice(state.context.get()), state.heard.data(), frames);
    }
}

}  // namespace

void AudioOutput::Open(bool intoMemory) {
    setenv("ALSOFT_LOGLEVEL", "0", 0);
    snd_lib_error_set_handler(SaysNothing);
    if (!intoMemory) return MoveSoon(false);
    MoveTo(OpenContext(true), true);
    // FollowDevice waits for this time, so it never looks for a device.
    state.nextSearch = std::numeric_limits<double>::infinity();
}

void AudioOutput::Close() {
    alcMakeContextCurrent(nullptr);
    // A context in memory is released by the reset below instead, which also makes a pending
    // MoveSoon give up.
    if (state.context && !state.inMemory) CloseApart(std::move(state.context));
    state = {};
}

void AudioOutput::SetVolume(float volume) {
    state.volume = volume;
    if (state.context) alListenerf(AL_GAIN, volume);
}

void AudioOutput::JoinFrame() {
    Frame::Join(Phase::LateUpdate, FollowDevice);  // before sources ask how far they are: on a lost device all have ended
    Frame::Join(Phase::Draw, Advance);
}

std::span<const float> AudioOutput::Heard() {
    return state.heard;
}

bool AudioOutput::IsLost() {
    // In memory, sounds go on while a device is searched for, so that doesn't count as lost.
    return state.isOpening && !state.inMemory;
}

void AudioOutput::FadeOut(uint32_t source) {
    float volume = 0;
    alGetSourcef(source, AL_GAIN, &volume);
    state.fading.push_back({source, volume, Time::UnscaledNow()});
}

}  // namespace engine
