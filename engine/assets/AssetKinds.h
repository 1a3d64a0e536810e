// How files become assets. Each module of the engine registers the kinds that it reads.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/FieldTypes.h"

namespace engine {

// A file's content between its decoding, on a worker, and its life on the main thread. Everything works without a
// window: tools read content too.
class DecodedAsset {
public:
    virtual ~DecodedAsset() = default;
    // Paths of the assets that this one refers to. What isn't there is passed over.
    virtual std::vector<std::string> Needs() const { return {}; }
    // Main thread, once, after all needs have been read. Big work belongs into the decoding.
    virtual std::shared_ptr<Asset> Finish() = 0;
    // For kinds whose files may refer to each other in a circle: the asset that the others get already while Finish
    // fills it. Called before that.
    virtual std::shared_ptr<Asset> Begin() { return nullptr; }
    // An asset inside this file, named behind "#" in a path: a mesh or clip of a model. None when there is no such part.
    // May be called for several parts, before and after Finish.
    virtual std::shared_ptr<Asset> FinishPart(std::string_view) { return nullptr; }
};

struct AssetFile {
    std::string path;
    std::string bytes;
    std::string place;  // for log lines: what a person would open
};

class AssetKinds {
public:
    // `ending` with its dot: ".png". The decoder runs on any thread; what it throws is the log line of a broken file.
    using Decoder = std::function<std::unique_ptr<DecodedAsset>(AssetFile file)>;
    static void Register(std::string_view ending, Decoder decoder);
    static const Decoder* DecoderOf(std::string_view path);  // none when nobody reads that ending

    // A class of ".asset" files: { "type": "CurrenciesAsset", ... }. It needs FIELDS and a constructor without arguments.
    template <class T>
    static void Register(std::string_view className);
};

// A class that ".asset" files can name.
struct AssetClass {
    std::string name;
    std::shared_ptr<Asset> (*make)();
    const RecordType& (*fields)();
    void* (*toFields)(Asset&);

    static void Add(const std::type_info& type, AssetClass added);
    static const AssetClass* Find(std::string_view name);
    static const AssetClass* Of(const Asset& asset);  // none for assets without stored fields
    static std::vector<const AssetClass*> All();
};

// A new asset of the same class with copies of its records and lists, the same references to other assets, and no
// path. None for assets without stored fields.
std::shared_ptr<Asset> CopyAsset(const Asset& source);

template <class T>
void AssetKinds::Register(std::string_view className) {
    AssetClass::Add(typeid(T), {std::string(className), []() -> std::shared_ptr<Asset> { return std::make_shared<T>(); },
                                []() -> const RecordType& { return RecordTypeOf<T>(); },
                                [](Asset& asset) -> void* { return static_cast<T*>(&asset); }});
}

}  // namespace engine
