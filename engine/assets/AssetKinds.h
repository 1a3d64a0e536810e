// How files become assets. Each module of the engine registers the kinds that it reads.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Types.h"

namespace engine {

// A file's content between its decoding, on a worker, and its life on the main thread.
class DecodedAsset {
public:
    virtual ~DecodedAsset() = default;
    // Paths of the assets that this one can't be finished without.
    virtual std::vector<std::string> Needs() const { return {}; }
    // Main thread, after all needs have been read. Big work belongs into the decoding.
    virtual std::shared_ptr<Asset> Finish() = 0;
    // An asset inside this file, named behind "#" in a path: a mesh or clip of a model.
    virtual std::shared_ptr<Asset> FinishPart(std::string_view) { return nullptr; }
};

struct AssetFile {
    std::string path;
    std::string bytes;
};

class AssetKinds {
public:
    // `ending` with its dot: ".png". The decoder runs on any thread; what it throws is the log line of a broken file.
    using Decoder = std::function<std::unique_ptr<DecodedAsset>(AssetFile file)>;
    static void Register(std::string_view ending, Decoder decoder);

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
