/*
 * Plays PlaceSound through a change of site, a change of game mode and the muting of effects, and
 * reads the outcome from its two audio sources. The clips lie in the bundle under paths built from
 * the site names, and the volume is looked up by clip, as either source may hold it. The checks
 * wait 1.5 s or more for a fade of 1 s, except the one taken in its middle.
 */
#include "game/track/PlaceSound.h"

#include "game/data/DataHandler.h"
#include "tests/ProjectFolder.h"
#include "tests/game/track/RunScene.h"

namespace game {
namespace {

class PlaceSounds : public RunScene {
protected:
    PlaceSounds() {
        std::string file;
        ReadFile(ProjectFolder + "/content/bundleaudio/Audio/Effect/Click.wav", file);
        for (auto* clip : {&town, &museum}) *clip = std::make_shared<AudioClip>(file);
        bundle->assets["Audio/Place/" + NameOf(Town) + ".wav"] = town;
        bundle->assets["Audio/Place/" + NameOf(Museum) + ".wav"] = museum;

        Node* node = Node::Make("Place");
        // The node stays inactive until the sources and the fade time are assigned, so it is
        // activated with its fields complete.
        node->SetActive(false);
        auto* place = node->Add<PlaceSound>();
        for (int i = 0; i < 2; i++) sources.push_back(Node::Make("Source", node)->Add<AudioSource>());
        for (AudioSource* source : sources) source->volume = 0.5f;
        place->sound = sources[0];
        place->leavingSound = sources[1];
        place->fadeTime = 1;
        node->SetActive(true);
    }

    float VolumeOf(const std::shared_ptr<AudioClip>& clip) const {
        for (const AudioSource* source : sources)
            if (source->clip == clip) return source->volume;
        // A clip that no source holds counts as silent.
        return 0;
    }

    std::shared_ptr<AudioClip> town, museum;
    std::vector<AudioSource*> sources;
};

TEST_F(PlaceSounds, GoOverFromPlaceToPlace) {
    RunFrames(15, 0.1f);
    EXPECT_FLOAT_EQ(VolumeOf(town), 0.5f);

    level->ChangeFogSiteTemplate(&Site(Museum));
    // After 0.6 s of a fade of 1 s both clips are heard; ten more frames bring it to 1.6 s.
    RunFrames(6, 0.1f);
    EXPECT_GT(VolumeOf(town), 0);
    EXPECT_LT(VolumeOf(town), 0.5f);
    EXPECT_GT(VolumeOf(museum), 0);
    RunFrames(10, 0.1f);
    EXPECT_FLOAT_EQ(VolumeOf(museum), 0.5f);
    for (const AudioSource* source : sources) EXPECT_NE(source->clip, town) << "it is given back";

    level->CurrentGameMode = GameMode::SuperHero;
    RunFrames(15, 0.1f);
    EXPECT_EQ(VolumeOf(museum), 0);
    level->CurrentGameMode = GameMode::Default;
    RunFrames(15, 0.1f);
    EXPECT_FLOAT_EQ(VolumeOf(museum), 0.5f);

    DataHandler::instance->EnableEffectSounds(false);
    RunFrames(15, 0.1f);
    EXPECT_EQ(VolumeOf(museum), 0);
}

}  // namespace
}  // namespace game
