/*
 * Makes the audio components and asset kinds known to the engine by their names and file endings.
 */
#include "engine/assets/AssetKinds.h"
#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioOutput.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/ComponentType.h"

namespace engine {

namespace {

class DecodedClip final : public DecodedAsset {
public:
    // All decoding happens here, so a broken file throws before there is anything to finish;
    // Finish only hands the clip over.
    explicit DecodedClip(std::string file) : clip(std::make_shared<AudioClip>(std::move(file))) {}
    std::shared_ptr<Asset> Finish() override { return clip; }

private:
    std::shared_ptr<AudioClip> clip;
};

std::unique_ptr<DecodedAsset> DecodeClip(AssetFile file) {
    return std::make_unique<DecodedClip>(std::move(file.bytes));
}

}  // namespace

void RegisterAudioTypes() {
    ComponentType::Register<AudioSource>("AudioSource").Order(1000);  // takes what the others say in the same frame
    ComponentType::Register<AudioListener>("AudioListener");
    AssetKinds::Register<AudioMixer>("AudioMixer");
    // Both endings share one decoder because SoundFile tells the formats apart by content.
    AssetKinds::Register(".wav", DecodeClip);
    AssetKinds::Register(".mp3", DecodeClip);
}

}  // namespace engine
