/*
 * Decodes a template in steps: the constructor parses the text, Needs lists the paths in it, Begin
 * makes a template that has only its name, and Finish lets a TemplateReader build the tree into
 * it. Finish needs the template from Begin.
 */
#include "engine/assets/TemplateFile.h"

#include <nlohmann/json.hpp>

#include "engine/assets/TemplateReader.h"

namespace engine {

namespace {

class DecodedTemplate final : public DecodedAsset {
public:
    explicit DecodedTemplate(AssetFile source) : file(std::move(source)), json(ParseJson(file.bytes)) {}

    std::vector<std::string> Needs() const override {
        std::vector<std::string> paths;
        CollectPaths(json, paths);
        return paths;
    }

    std::shared_ptr<Asset> Begin() override {
        // Without a slash, rfind gives npos, and adding 1 wraps to 0, so the whole path is kept.
        // "Prefabs/Lid.prefab" becomes "Lid".
        std::string_view name = std::string_view(file.path).substr(file.path.rfind('/') + 1);
        return made = std::make_shared<Template>(name.substr(0, name.rfind('.')));
    }

    std::shared_ptr<Asset> Finish() override {
        TemplateReader(file, *made).Read(json);
        return made;
    }

private:
    AssetFile file;
    Json json;
    std::shared_ptr<Template> made;
};

}  // namespace

std::unique_ptr<DecodedAsset> DecodeTemplate(AssetFile file) {
    return std::make_unique<DecodedTemplate>(std::move(file));
}

}  // namespace engine
