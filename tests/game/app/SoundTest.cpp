/*
 * Plays music, single effects and a looping sound through an AudioSystem and reads the outcome
 * from its audio sources: pitch, volume, clip and whether they play. The fixture builds one music
 * source and two effect sources on an opened AudioOutput and puts clips into the bundle. The tests
 * then step the frames themselves, because fades and the gaps between effects depend on the time
 * that passes in frames. After a request for a piece or a loop, Load() has to run before its
 * result can be checked.
 */
#include <gtest/gtest.h>

#include "engine/audio/AudioOutput.h"
#include "engine/platform/Application.h"
#include "game/app/AudioHandler.h"
#include "game/app/AudioSystem.h"
#include "tests/ProjectFolder.h"
#include "tests/game/app/CoreTest.h"

namespace game {
namespace {

class Sound : public CoreTest {
protected:
    Sound() {
        AudioOutput::Open(true);
        AudioOutput::JoinFrame();
        Node* node = Node::Make("Sound");
        Node* effects = Node::Make("Effects", node);
        for (int i = 0; i < 2; i++) sources.push_back(Node::Make("Source", effects)->Add<AudioSource>());
        // The node stays inactive until its fields are filled, so that the AudioSystem finds its
        // sources and mixer when it is activated.
        node->SetActive(false);
        audio = node->Add<AudioSystem>();
        audio->musicSource = music = node->Add<AudioSource>();
        audio->effectSourcesParent = effects;
        audio->mixer = std::make_shared<AudioMixer>();
        audio->fadeTime = 0.2f;
        // Fades return to this level, and a muffled volume is a share of it.
        music->volume = 0.5f;
        node->SetActive(true);
        for (const char* name : {"Audio/Music/Menu", "Audio/Music/Game", "Audio/Loop/Wind"})
            bundle->assets[std::string(name) + ".wav"] = Clip();
    }
    // The world ends before the output closes, so no source outlives the output it plays through.
    ~Sound() override {
        World::Quit();
        AudioOutput::Close();
    }

    // Each call makes a new clip from the same file, so comparing pointers tells two pieces apart
    // although they sound alike.
    static std::shared_ptr<AudioClip> Clip() {
        std::string file;
        ReadFile(ProjectFolder + "/content/bundleaudio/Audio/Effect/Click.wav", file);
        return std::make_shared<AudioClip>(file);
    }
    // A frame lets the waiting routines go on and LastUpdate() lets the loader go on. They
    // alternate, since each may need what the other has just done.
    static void Load() {
        for (int i = 0; i < 3; i++) {
            RunFrames();
            ResLoadBase::_instance->LastUpdate();
        }
    }

    AudioSystem* audio;
    AudioSource* music;
    std::vector<AudioSource*> sources;
};

// Only a quick repetition of the last effect is held back. Jump repeated at once takes no source
// (“00”) unless forced, Click plays at once, and so does a Jump right after it. Once 0.11 seconds
// have passed, Jump may also follow itself.
TEST_F(Sound, EffectsTakeTurnsAndDontStutter) {
    // Each source's pitch tells whether it was taken.
    auto taken = [&] {
        std::string text;
        for (AudioSource* source : sources) {
            text += source->pitch == 1 ? "1" : "0";
            // Playing sets the pitch to 1, so a source that still has 2 at the next call wasn't
            // used in between.
            source->pitch = 2;
        }
        return text;
    };
    taken();
    auto play = [&](SoundEffectId effect, bool force = false) { audio->playEffectClip(effect, force, 0, false); };
    play(SoundEffectId::Jump);
    EXPECT_EQ(taken(), "10");
    play(SoundEffectId::Jump);
    EXPECT_EQ(taken(), "00");
    play(SoundEffectId::Jump, true);
    EXPECT_EQ(taken(), "01");
    play(SoundEffectId::Click);
    EXPECT_EQ(taken(), "10");
    play(SoundEffectId::Jump);
    EXPECT_EQ(taken(), "01");
    RunFrames(1, 0.11f);
    play(SoundEffectId::Jump);
    EXPECT_EQ(taken(), "10");
    audio->enabledSounds(false);
    play(SoundEffectId::Click);
    EXPECT_EQ(taken(), "00");
}

// Six sounds 0.05 seconds apart form one row and use the two sources in turn, hence i % 2.
TEST_F(Sound, RisesInARow) {
    std::vector<float> row;
    for (int i = 0; i < 6; i++) {
        audio->PlayInRow(SoundEffectId::ShouJiJinBi);
        row.push_back(sources[i % 2]->pitch);
        RunFrames(1, 0.05f);
    }
    EXPECT_EQ(row[0], 1);
    EXPECT_TRUE(std::is_sorted(row.begin(), row.end()));
    // Equal pitches would count as sorted too, so this asks for a real rise.
    EXPECT_GT(row[5], row[2]);
    audio->playEffectClip(SoundEffectId::Jump, false);
    EXPECT_EQ(sources[0]->pitch, 1) << "another sound is as it always is";
    // The pause of 0.9 seconds ends the row. Jump was the seventh sound and took sources[0], so
    // the next one is on sources[1].
    for (int i = 0; i < 3; i++) RunFrames(1, 0.3f);
    audio->PlayInRow(SoundEffectId::ShouJiJinBi);
    EXPECT_EQ(sources[1]->pitch, 1) << "another row";
}

TEST_F(Sound, MusicFadesFromPieceToPiece) {
    audio->playBackgroundMusic(MusicTrack::Menu, -1, ".wav", true);
    Load();
    EXPECT_TRUE(music->IsPlaying());
    EXPECT_LT(music->volume, 0.5f);
    RunFrames(20);
    EXPECT_EQ(music->volume, 0.5f);

    auto menu = music->clip;
    audio->playBackgroundMusic(MusicTrack::Game, -1, ".wav", true);
    audio->ClearLoopingEffectSound();  // there is none: the fade goes on
    Load();
    // The old piece fades out before the new one takes its place, so its clip is still set here at
    // a lowered volume.
    EXPECT_EQ(music->clip, menu);
    EXPECT_LT(music->volume, 0.5f);
    RunFrames(30);
    EXPECT_NE(music->clip, menu);
    EXPECT_EQ(music->volume, 0.5f);

    audio->playBackgroundMusic(MusicTrack::Win, -1, ".wav", false);  // there is no such piece
    Load();
    // A request that finds no clip leaves the current piece playing.
    EXPECT_TRUE(music->IsPlaying());
}

// Leaving a run ends all of its routines, also one that changes the music.
TEST_F(Sound, MusicCanBeAskedForAgainWhenItsChangeWasCutOff) {
    audio->playBackgroundMusic(MusicTrack::Menu, -1, ".wav", true);
    audio->OnRoutinesEnd();
    Routines().KillAll();
    // This asks for the same track as before, so it only plays if the change that was cut off is
    // no longer taken for one under way.
    audio->playBackgroundMusic(MusicTrack::Menu, -1, ".wav", true);
    Load();
    EXPECT_TRUE(music->IsPlaying());
}

TEST_F(Sound, CanBeSwitchedOffAndOn) {
    audio->enableMusic(false, -1, ".wav");
    audio->playBackgroundMusic(MusicTrack::Game, -1, ".wav", true);
    Load();
    EXPECT_FALSE(music->IsPlaying());
    // The piece asked for while music was off is remembered and starts now, without another
    // request.
    audio->enableMusic(true, -1, ".wav");
    Load();
    EXPECT_TRUE(music->IsPlaying());

    audio->pauseSounds();
    EXPECT_FALSE(music->IsPlaying());
    audio->unpauseSounds();
    EXPECT_TRUE(music->IsPlaying());
    // These calls flip a setting and return its new state: music goes off, sounds go off and then
    // on again.
    EXPECT_FALSE(audio->setMusicOnOff());
    EXPECT_FALSE(audio->setSoundsOnOff());
    EXPECT_TRUE(audio->setSoundsOnOff());
    EXPECT_TRUE(sources[0]->IsEnabled());
}

TEST_F(Sound, OneGoesOnAndMufflesTheMusic) {
    auto frequency = [&] { return audio->mixer->Value("LowPassFilterFreq"); };
    float usual = *frequency();
    EXPECT_TRUE(audio->CreateLoopingEffectSound(LoopingSound::Wind, 0.5f, 0.2f, true, 300));
    EXPECT_FALSE(audio->CreateLoopingEffectSound(LoopingSound::Wind, 0.5f, 0.2f, true, 300));
    Load();
    // The loop lowers the music to 0.2 of its volume: 0.5 * 0.2 = 0.1.
    EXPECT_FLOAT_EQ(music->volume, 0.1f);
    EXPECT_EQ(frequency(), 300);
    audio->SetLoopingSoundVolume(0.5f, 0.5f, 7000);
    // Half of 7000.
    EXPECT_EQ(frequency(), 3500);
    audio->SetLoopingSoundVolume(0.5f, 0.1f, 7000);  // only rises
    EXPECT_EQ(frequency(), 3500);
    audio->ClearLoopingEffectSound();
    EXPECT_EQ(frequency(), usual);
    EXPECT_EQ(music->volume, 0.5f);
    EXPECT_TRUE(audio->CreateLoopingEffectSound(LoopingSound::Wind, 1, 1, false, 0));
    Load();
    audio->OnRoutinesEnd();  // with the run, whether other music follows or not
    // A second loop is refused while one exists, as above, so true shows that the first one is
    // gone.
    EXPECT_TRUE(audio->CreateLoopingEffectSound(LoopingSound::Wind, 1, 1, false, 0));
}

TEST_F(Sound, FollowsTheTimeAndThePlayer) {
    audio->adjustPitchByTimeScale = true;
    Time::SetScale(0.5f);
    RunFrames(2);
    EXPECT_EQ(music->pitch, 0.5f);
    EXPECT_EQ(sources[1]->pitch, 0.5f);

    auto* listener = Node::Make("Listener")->Add<AudioHandler>();
    listener->FollowTarget = Node::Make("Player");
    listener->FollowTarget->SetPosition({1, 2, 3});
    listener->FollowOffset = {0, 1, 0};
    RunFrames();
    // The target's position plus the offset: (1, 2, 3) + (0, 1, 0).
    EXPECT_EQ(listener->node->Position(), Vector3(1, 3, 3));
}

}  // namespace
}  // namespace game
