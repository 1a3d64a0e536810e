#include "engine/audio/AudioOutput.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <alsa/asoundlib.h>

#include <cstdlib>
#include <vector>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/scene/Frame.h"

namespace engine {

namespace {

constexpr double FadeTime = 0.1;  // seconds; more than the device mixes in one go

struct Fading {
    ALuint source;
    double end;
};

struct State {
    ALCdevice* device = nullptr;
    ALCcontext* context = nullptr;
    bool inMemory = false;
    double due = 0;  // frames that memory still has to get
    std::vector<float> heard;
    std::vector<Fading> fading;
} state;

void SaysNothing(const char*, int, const char*, int, const char*, ...) {}

void Delete(ALuint source) {
    alSourceStop(source);
    ALint count = 0;
    alGetSourcei(source, AL_BUFFERS_QUEUED, &count);
    std::vector<ALuint> pieces(static_cast<size_t>(count));
    alSourceUnqueueBuffers(source, count, pieces.data());
    alDeleteSources(1, &source);
    alDeleteBuffers(count, pieces.data());
}

void Advance() {
    if (state.inMemory) {
        state.due += double{Time::UnscaledDelta()} * AudioOutput::MemoryRate;
        auto frames = static_cast<ALCsizei>(state.due);
        state.due -= frames;
        state.heard.resize(2 * static_cast<size_t>(frames));
        alcRenderSamplesSOFT(state.device, state.heard.data(), frames);
    }
    std::erase_if(state.fading, [](const Fading& fading) {
        if (Time::UnscaledNow() < fading.end) return false;
        Delete(fading.source);
        return true;
    });
}

}  // namespace

void AudioOutput::Open(bool intoMemory) {
    setenv("ALSOFT_LOGLEVEL", "0", 0);
    snd_lib_error_set_handler(SaysNothing);
    if (!intoMemory) {
        state.device = alcOpenDevice(nullptr);
        if (!state.device) Log::Info("There is no sound device: all sounds are silent.");
    }
    state.inMemory = !state.device;
    const ALCint forDevice[] = {ALC_HRTF_SOFT, ALC_FALSE, ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, 0};
    const ALCint forMemory[] = {
        ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_FLOAT_SOFT, ALC_FREQUENCY, MemoryRate, 0};
    if (state.inMemory) state.device = alcLoopbackOpenDeviceSOFT(nullptr);
    state.context = alcCreateContext(state.device, state.inMemory ? forMemory : forDevice);
    alcMakeContextCurrent(state.context);
}

void AudioOutput::Close() {
    for (const Fading& fading : state.fading) Delete(fading.source);
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(state.context);
    alcCloseDevice(state.device);
    state = {};
}

void AudioOutput::SetVolume(float volume) {
    if (state.context) alListenerf(AL_GAIN, volume);
}

void AudioOutput::JoinFrame() {
    Frame::Join(Phase::Draw, Advance);
}

std::span<const float> AudioOutput::Heard() {
    return state.heard;
}

void AudioOutput::FadeOut(uint32_t source) {
    alSourcef(source, AL_GAIN, 0);
    state.fading.push_back({source, Time::UnscaledNow() + FadeTime});
}

}  // namespace engine
