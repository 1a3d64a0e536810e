/*
 * Turns the JSON text of one record into an object of a registered class, in steps. The
 * constructor parses the text and insists on a "type", Needs lists the paths found in it, Begin
 * makes the object with its fields still unread, and Finish fills it. Because Begin hands the
 * object out that early, others can point to it before it is complete. Finish relies on the class
 * and the object that Begin stored, so Begin must have succeeded first.
 */
#include "engine/assets/ConfigurationFile.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/assets/ContentReader.h"

namespace engine {

namespace {

class ConfigurationReader final : public ContentReader {
public:
    using ContentReader::ContentReader;

    void Read(Asset& asset, const AssetClass& known, const Json& json) {
        void* record = known.toFields(asset);
        for (const auto& [name, value] : json.items())
            if (name != "type") ReadField(record, known.fields(), name, value);
    }
};

class DecodedConfiguration final : public DecodedAsset {
public:
    explicit DecodedConfiguration(AssetFile source) : file(std::move(source)), json(ParseJson(file.bytes)) {
        // For anything but an object, end() stands for "not found", so one test covers both cases.
        auto type = json.is_object() ? json.find("type") : json.end();
        if (type == json.end() || !type->is_string()) throw std::runtime_error("expected an object with a \"type\"");
    }

    std::vector<std::string> Needs() const override {
        std::vector<std::string> paths;
        CollectPaths(json, paths);
        return paths;
    }

    std::shared_ptr<Asset> Begin() override {
        const auto& type = json["type"].get_ref<const std::string&>();
        known = AssetClass::Find(type);
        if (!known) throw std::runtime_error(fmt::format("there is no class \"{}\" for such files", type));
        return asset = known->make();
    }

    std::shared_ptr<Asset> Finish() override {
        ConfigurationReader(file).Read(*asset, *known, json);
        // Comes last, when all the fields have been read.
        asset->OnRead();
        return asset;
    }

private:
    AssetFile file;
    Json json;
    const AssetClass* known = nullptr;
    std::shared_ptr<Asset> asset;
};

}  // namespace

std::unique_ptr<DecodedAsset> DecodeConfiguration(AssetFile file) {
    return std::make_unique<DecodedConfiguration>(std::move(file));
}

}  // namespace engine
