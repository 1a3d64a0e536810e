/*
 * Connects file endings with the functions that decode such files. This has to run before assets
 * are read, because CollectPaths passes over paths whose ending has no decoder.
 */
#include "engine/assets/Types.h"

#include "engine/assets/AssetKinds.h"
#include "engine/assets/ConfigurationFile.h"
#include "engine/assets/Manifest.h"
#include "engine/assets/TemplateFile.h"
#include "engine/assets/TextAsset.h"

namespace engine {

namespace {

// The text is moved in on construction, so Finish only hands over the finished asset.
class DecodedText final : public DecodedAsset {
public:
    explicit DecodedText(std::string text) { asset->text = std::move(text); }
    std::shared_ptr<Asset> Finish() override { return asset; }

private:
    std::shared_ptr<TextAsset> asset = std::make_shared<TextAsset>();
};

}  // namespace

void RegisterAssetTypes() {
    AssetKinds::Register(".prefab", DecodeTemplate);
    AssetKinds::Register(".scene", DecodeTemplate);
    AssetKinds::Register(".asset", DecodeConfiguration);
    AssetKinds::Register(".txt", [](AssetFile file) { return std::make_unique<DecodedText>(std::move(file.bytes)); });
    AssetKinds::Register("", DecodeManifest);
}

}  // namespace engine
