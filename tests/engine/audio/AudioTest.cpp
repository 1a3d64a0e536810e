/*
 * Plays generated tones and measures what comes out, so no one has to listen. Sine and Packed make
 * the bytes of a sound file, the Audio fixture opens an output and a source, and Hear runs frames
 * and collects what the output mixed in them. Loudness, LargestStep and IsSilent then judge those
 * samples. Hear is what moves the sound on, so each call uses up a stretch of the clip, and the
 * expected places and loudnesses follow from the calls before it.
 */
#include <gtest/gtest.h>
#include <sndfile.h>

#include <complex>
#include <cstdlib>
#include <fstream>
#include <numbers>

#include "engine/audio/AudioOutput.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Log.h"
#include "engine/platform/Workers.h"
#include "tests/engine/scene/SceneTest.h"

namespace engine {
namespace {

constexpr int Rate = AudioOutput::MemoryRate;
constexpr float FrameTime = 1 / 60.0f;

// The phase starts at zero, so a short sine equals the beginning of a longer one. Several tests
// rely on this to compare sample by sample.
std::vector<float> Sine(float hertz, float seconds, float loudness = 0.5f) {
    std::vector<float> samples(static_cast<size_t>(std::lround(seconds * Rate)));
    for (size_t i = 0; i < samples.size(); i++)
        samples[i] = loudness * std::sin(2 * std::numbers::pi_v<float> * hertz * static_cast<float>(i) / Rate);
    return samples;
}

// Each sample goes to all channels alike, so the left side alone tells what a stereo file holds.
// Every call overwrites the same temporary file.
std::string Packed(const std::vector<float>& samples, int format = SF_FORMAT_WAV | SF_FORMAT_PCM_16, int channels = 1) {
    std::string path = testing::TempDir() + "sound";
    SF_INFO info{.samplerate = Rate, .channels = channels, .format = format};
    SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
    std::vector<float> frame(static_cast<size_t>(channels));
    for (float sample : samples) {
        std::ranges::fill(frame, sample);
        sf_writef_float(file, frame.data(), 1);
    }
    // Closing completes the header and writes what the encoder still holds, so the file can only
    // be read back after it.
    sf_close(file);
    std::ifstream written(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(written), {}};
}

std::shared_ptr<AudioClip> Tone(float hertz, float seconds = 1) {
    return std::make_shared<AudioClip>(Packed(Sine(hertz, seconds)));
}

// How loud one tone is in what was heard from `from` to `to` seconds.
float Loudness(const std::vector<float>& heard, float hertz, float from, float to) {
    // Multiplies the samples by a pointer turning at the wanted frequency, so that this tone adds
    // up while others nearly cancel out. A sine of loudness 0.5 over n samples sums to about 0.5 *
    // n / 2, and the factor 2 / n below makes that 0.5 again.
    std::complex<double> sum;
    // Only the end is clipped to what was heard, so `from` must lie before it.
    auto first = static_cast<size_t>(from * Rate), last = std::min(heard.size(), static_cast<size_t>(to * Rate));
    for (size_t i = first; i < last; i++)
        sum += double{heard[i]} * std::polar(1.0, -2 * std::numbers::pi * hertz * static_cast<double>(i) / Rate);
    return static_cast<float>(2 * std::abs(sum) / static_cast<double>(last - first));
}

// A click is a jump between neighbouring samples that is larger than the wave itself makes. Fewer
// than two samples give 0.
float LargestStep(const std::vector<float>& heard) {
    float largest = 0;
    for (size_t i = 1; i < heard.size(); i++) largest = std::max(largest, std::abs(heard[i] - heard[i - 1]));
    return largest;
}

bool IsSilent(const std::vector<float>& heard) {
    return std::ranges::all_of(heard, [](float sample) { return sample == 0; });
}

class Audio : public SceneTest {
protected:
    Audio() {
        AudioOutput::Open(true);
        AudioOutput::JoinFrame();
        source = Node::Make("Radio")->Add<AudioSource>();
    }
    // The world goes while the output is still open, and the output is closed last.
    ~Audio() override {
        World::Quit();
        Workers::Finish(true);  // they may still open or close an output
        AudioOutput::Close();
    }

    // The left side of so many seconds of frames.
    static std::vector<float> Hear(float seconds) {
        std::vector<float> left;
        // Only whole frames run: 0.1 seconds are 6 frames, and 0.01 seconds are rounded from 0.6
        // to 1.
        for (int frames = static_cast<int>(std::lround(seconds / FrameTime)); frames > 0; frames--) {
            RunFrames(1, FrameTime);
            std::span<const float> heard = AudioOutput::Heard();
            // Left and right samples alternate, so the even places are the left side.
            for (size_t i = 0; i < heard.size(); i += 2) left.push_back(heard[i]);
        }
        return left;
    }

    Ref<AudioSource> source;
};

// A clip gets nothing but bytes, so the format has to be found in the content.
TEST_F(Audio, ReadsEveryKindOfFileByItsContent) {
    struct Case {
        const char* name;
        int format, channels;
    };
    for (auto [name, format, channels] : {Case{"wav", SF_FORMAT_WAV | SF_FORMAT_PCM_16, 1},
                                          {"wav in stereo", SF_FORMAT_WAV | SF_FORMAT_FLOAT, 2},
                                          {"flac", SF_FORMAT_FLAC | SF_FORMAT_PCM_16, 2},
                                          {"vorbis", SF_FORMAT_OGG | SF_FORMAT_VORBIS, 2},
                                          {"mp3", SF_FORMAT_MPEG | SF_FORMAT_MPEG_LAYER_III, 1}}) {
        SCOPED_TRACE(name);
        source->clip = std::make_shared<AudioClip>(Packed(Sine(440, 0.5f), format, channels));
        EXPECT_NEAR(source->clip->Length(), 0.5f, 0.001f);
        source->Play();
        // Longer than the clip's 0.5 seconds, so that it has ended by the last check. The loudness
        // is measured well inside the tone, away from both its ends.
        std::vector<float> heard = Hear(0.6f);
        EXPECT_NEAR(Loudness(heard, 440, 0.1f, 0.4f), 0.5f, 0.02f);
        EXPECT_FALSE(source->IsPlaying());
    }

    std::string whole = Packed(Sine(440, 0.1f));
    for (const std::string& broken : {std::string(), std::string("no sound at all"), whole.substr(0, 20), whole.substr(0, 44)})
        EXPECT_THROW(AudioClip{broken}, std::runtime_error) << broken.size();
}

TEST_F(Audio, LoopsWithoutAGap) {
    // A short clip lies decoded in memory, a long one is decoded while it plays.
    for (float length : {0.1f, 11.0f}) {
        SCOPED_TRACE(length);
        // FLAC loses nothing but the rounding to 16 bits, about 0.00003, which is far below the
        // 0.001 allowed further down.
        source->clip = std::make_shared<AudioClip>(Packed(Sine(100, length), SF_FORMAT_FLAC | SF_FORMAT_PCM_16));
        source->Play();
        source->loop = true;  // it may be said afterwards
        // Both lengths hold whole periods of 100 Hz, 10 and 1100, so a perfect loop equals one
        // longer sine. A single sample missing or added would shift the rest.
        std::vector<float> heard = Hear(length + 1), expected = Sine(100, length + 1);
        float largest = 0;
        for (size_t i = 0; i < heard.size(); i++) largest = std::max(largest, std::abs(heard[i] - expected[i]));
        EXPECT_LT(largest, 0.001f);

        // Without the loop the current round is still played to its end, which takes at most
        // `length` seconds.
        source->loop = false;
        Hear(length + 2);
        EXPECT_FALSE(source->IsPlaying());
    }
}

TEST_F(Audio, OneShotsSoundBesideEachOther) {
    source->volume = 0.5f;
    source->PlayOnce(Tone(400, 0.5f));
    std::vector<float> heard = Hear(0.1f);
    source->PlayOnce(Tone(1000, 0.5f), 0.5f);
    std::vector<float> later = Hear(0.7f);
    heard.insert(heard.end(), later.begin(), later.end());

    // The clip's 0.5 times the source's 0.5 gives 0.25, and the second shot's own 0.5 halves that
    // to 0.125. It starts at 0.1 seconds and ends at 0.6, so all is silent from 0.61.
    EXPECT_NEAR(Loudness(heard, 400, 0, 0.5f), 0.25f, 0.01f);
    EXPECT_NEAR(Loudness(heard, 1000, 0.1f, 0.6f), 0.125f, 0.01f);
    EXPECT_TRUE(IsSilent({heard.begin() + Rate * 61 / 100, heard.end()}));
}

TEST_F(Audio, PitchBendsWhatSoundsAndStopsItAtZero) {
    source->clip = Tone(400, 1);
    source->Play();
    Time::SetScale(0);  // no matter to sounds
    std::vector<float> before = Hear(0.25f);
    // A pitch of zero holds the sound in its place: nothing is heard, but it still counts as
    // playing.
    source->pitch = 0;
    Hear(FrameTime);  // newer versions of the library fade out, and in again
    EXPECT_TRUE(IsSilent(Hear(1)));
    EXPECT_TRUE(source->IsPlaying());
    source->pitch = 1;
    std::vector<float> after = Hear(0.25f);
    std::vector<float> unbroken = Sine(400, 0.5f);
    for (size_t i = 0; i < before.size(); i++) ASSERT_NEAR(before[i], unbroken[i], 0.001f) << i;
    // The tone must go on exactly where `before` ended. The first 2 ms are left out because the
    // sound may fade in there.
    for (size_t i = Rate / 500; i < after.size(); i++) ASSERT_NEAR(after[i], unbroken[before.size() + i], 0.001f) << i;

    // Half the pitch turns 400 Hz into 200 and makes the remaining 0.5 seconds last a whole one,
    // so the clip still plays after 0.9 seconds and has ended after 1.1.
    source->pitch = 0.5f;
    std::vector<float> slow = Hear(0.9f);
    EXPECT_NEAR(Loudness(slow, 200, 0.1f, 0.9f), 0.5f, 0.01f);
    EXPECT_TRUE(source->IsPlaying());
    Hear(0.2f);
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(Audio, TheFilterMufflesItsGroupAlone) {
    auto mixer = std::make_shared<AudioMixer>();
    mixer->groups = {{"Music", 0.5f, true}, {"Effects", 0.5f, false}};
    AudioSource* effect = Node::Make("Effect")->Add<AudioSource>();
    source->mixer = effect->mixer = mixer;
    source->group = "Music";
    effect->group = "Effects";
    // The two tones differ so that each group can be measured by itself in the common mix.
    source->clip = Tone(5000, 3);
    effect->clip = Tone(4000, 3);
    source->Play();
    effect->Play();

    struct Case {
        float frequency, music;
    };
    // Unfiltered, the tone's 0.5 times the group's 0.5 gives 0.25. At the cut-off frequency itself
    // a low-pass lets through 1 / sqrt(2) of that, about 0.177. The negative frequency stands for
    // clearing the value, which brings back 22000.
    for (auto [frequency, music] : {Case{22000, 0.25f}, {500, 0}, {5000, 0.177f}, {0, 0}, {-1, 0.25f}}) {
        SCOPED_TRACE(frequency);
        EXPECT_TRUE(frequency < 0 ? mixer->ClearValue("LowPassFilterFreq") : mixer->SetValue("LowPassFilterFreq", frequency));
        std::vector<float> heard = Hear(0.4f);
        EXPECT_NEAR(Loudness(heard, 5000, 0.2f, 0.4f), music, 0.015f);
        EXPECT_NEAR(Loudness(heard, 4000, 0.1f, 0.4f), 0.25f, 0.01f);
    }
    EXPECT_EQ(mixer->Value("LowPassFilterFreq"), 22000);
    EXPECT_FALSE(mixer->SetValue("Echo", 1));
    EXPECT_EQ(mixer->Value("Echo"), std::nullopt);
}

TEST_F(Audio, PausesStopsAndGoesOn) {
    // A tone that rises from silence tells its place by its loudness.
    std::vector<float> samples = Sine(1000, 1);
    // The loudness at t seconds is now 0.5 * t.
    for (size_t i = 0; i < samples.size(); i++) samples[i] *= static_cast<float>(i) / Rate;
    source->clip = std::make_shared<AudioClip>(Packed(samples));
    // The measured loudness is that of the middle of the 0.1 seconds, 0.5 * (t + 0.05), which is
    // solved for t here. From 0.5 seconds on it is 0.275, and 0.55 - 0.05 gives 0.5. The measuring
    // itself plays 0.1 seconds.
    auto placeAfter = [&] { return 2 * Loudness(Hear(0.1f), 1000, 0, 0.1f) - 0.05f; };

    // Nothing has been paused yet, so there is nothing to resume.
    source->Resume();
    EXPECT_TRUE(IsSilent(Hear(0.1f)));
    source->Play();
    Hear(0.5f);
    source->Pause();
    EXPECT_FALSE(source->IsPlaying());
    Hear(FrameTime);
    EXPECT_TRUE(IsSilent(Hear(0.2f)));
    source->Resume();
    EXPECT_TRUE(source->IsPlaying());
    EXPECT_NEAR(placeAfter(), 0.5f, 0.02f);

    source->Stop();
    EXPECT_FALSE(source->IsPlaying());
    Hear(0.1f);
    // Stopping, unlike pausing, forgets the place, so this starts nothing and the next Play begins
    // at 0.
    source->Resume();
    EXPECT_TRUE(IsSilent(Hear(0.1f)));
    source->Play();
    EXPECT_NEAR(placeAfter(), 0, 0.02f);
}

TEST_F(Audio, StartsAtAnyPlaceAndKnowsIt) {
    for (float length : {1.0f, 12.0f}) {  // a short clip lies decoded in memory, a long one is decoded while it plays
        SCOPED_TRACE(length);
        // The halves have different tones, so the tone heard tells which half is playing.
        std::vector<float> samples = Sine(400, length / 2), second = Sine(1000, length / 2);
        samples.insert(samples.end(), second.begin(), second.end());
        source->clip = std::make_shared<AudioClip>(Packed(samples));
        source->loop = true;
        source->PlayFrom(length / 2);
        EXPECT_NEAR(Loudness(Hear(0.2f), 1000, 0, 0.2f), 0.5f, 0.02f);
        EXPECT_NEAR(source->PlayedTo(), length / 2 + 0.2f, 0.03f);
        source->Pause();
        Hear(0.2f);
        EXPECT_NEAR(source->PlayedTo(), length / 2 + 0.2f, 0.03f);
        // The last 0.1 seconds are played, then the loop goes on from the start for the other 0.3.
        source->PlayFrom(length - 0.1f);
        Hear(0.4f);
        EXPECT_NEAR(source->PlayedTo(), 0.3f, 0.03f);
        source->loop = false;
        // A start behind the end, without a loop, finishes at once and leaves the place at 0.
        source->PlayFrom(length + 1);
        Hear(0.1f);
        EXPECT_EQ(source->PlayedTo(), 0);
        EXPECT_FALSE(source->IsPlaying());
        source->Stop();
        EXPECT_EQ(source->PlayedTo(), 0);
    }
}

TEST_F(Audio, GoesOnFromItsPlaceInAnotherOutput) {
    AudioOutput::SetVolume(0.5f);
    for (float length : {1.0f, 12.0f}) {  // as above
        SCOPED_TRACE(length);
        std::vector<float> samples = Sine(400, length / 2), second = Sine(1000, length / 2);
        samples.insert(samples.end(), second.begin(), second.end());
        source->clip = std::make_shared<AudioClip>(Packed(samples));
        source->loop = true;
        // From 0.5 seconds before the end, 0.2 are heard in the first output and 0.2 in the
        // second, all in the 1000 Hz half. The 0.2 after resuming pass the end and reach 0.1 of
        // the next round, in the 400 Hz half. The volume of 0.5 must hold in each output, hence
        // 0.25.
        source->PlayFrom(length - 0.5f);
        Hear(0.2f);
        AudioOutput::Open(true);
        EXPECT_NEAR(Loudness(Hear(0.2f), 1000, 0, 0.2f), 0.25f, 0.02f);
        source->Pause();
        Hear(0.2f);
        // This change comes while the source is paused, and must not set it going.
        AudioOutput::Open(true);
        EXPECT_TRUE(IsSilent(Hear(0.2f)));
        source->Resume();
        Hear(0.2f);
        EXPECT_NEAR(source->PlayedTo(), 0.1f, 0.03f);
        EXPECT_NEAR(Loudness(Hear(0.2f), 400, 0, 0.2f), 0.25f, 0.02f);
    }
}

TEST_F(Audio, IsSilentUnlessActiveAndEnabled) {
    source->clip = Tone(400);
    // Once the component is switched off, once its node.
    for (bool byNode : {false, true}) {
        auto set = [&](bool on) { byNode ? source->node->SetActive(on) : source->SetEnabled(on); };
        source->Play();
        source->PlayOnce(source->clip);
        Hear(0.1f);
        set(false);
        Hear(0.1f);
        // What is started while switched off is dropped, not kept for later: it stays silent after
        // switching on again too.
        source->Play();
        source->PlayOnce(source->clip);
        EXPECT_FALSE(source->IsPlaying());
        EXPECT_TRUE(IsSilent(Hear(0.1f)));
        set(true);
        EXPECT_TRUE(IsSilent(Hear(0.1f)));
    }
    source->Play();
    Hear(0.1f);
    DestroyNow(source->node);
    Hear(0.1f);
    EXPECT_TRUE(IsSilent(Hear(0.1f)));
}

TEST_F(Audio, FadesAndStopsWithoutAClick) {
    source->clip = Tone(100, 2);
    // The largest step of the undisturbed tone with a tenth to spare. Anything above it is a
    // click.
    float smooth = LargestStep(Sine(100, 1)) * 1.1f;
    source->Play();
    Hear(0.1f);
    for (float volume = 1; volume > -0.1f; volume -= 0.1f) {
        source->volume = volume;
        EXPECT_LT(LargestStep(Hear(FrameTime)), smooth) << volume;
    }
    source->volume = 1;
    std::vector<float> heard = Hear(0.1f + FrameTime / 4);
    source->Stop();
    std::vector<float> after = Hear(0.1f);
    // Joined, so that the step across the moment of stopping is measured too.
    heard.insert(heard.end(), after.begin(), after.end());
    EXPECT_LT(LargestStep(heard), smooth);
    EXPECT_EQ(after.back(), 0);
}

TEST_F(Audio, WithoutADeviceSoundsEndInTime) {
    // The fixture has already opened an output and made a source, so both are taken down before
    // opening the other kind.
    World::Quit();
    AudioOutput::Close();
    LogCapture log;
    AudioOutput::Open(false);
    AudioOutput::SetVolume(0.5f);  // before it is open
    Workers::Finish(true);
    EXPECT_EQ(log.Count("\n"), 1) << log.Text();

    source = Node::Make("Radio")->Add<AudioSource>();
    source->clip = Tone(400, 1);
    source->Play();
    // The mix can be heard even without a device: 0.5 of the tone times the volume of 0.5. The
    // clip of one second still plays after 0.9 seconds and has ended after 1.05.
    EXPECT_NEAR(Loudness(Hear(0.9f), 400, 0, 0.9f), 0.25f, 0.01f);
    EXPECT_TRUE(source->IsPlaying());
    Hear(0.15f);
    EXPECT_FALSE(source->IsPlaying());
}

// The sound library looks for devices once, when it is first used: let it find none on any machine.
const int noDevices = setenv("ALSOFT_DRIVERS", "none", 1);

}  // namespace
}  // namespace engine
