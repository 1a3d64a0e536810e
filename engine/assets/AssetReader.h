// AssetReader: makes assets of files, each once while anybody holds it, and with it all that it refers to.
//
// A file is first decoded, on a worker when the read may take its time, and then finished on the main thread. A worker
// goes on with the files that a decoded one refers to, so that all are there together.
#pragma once

#include <condition_variable>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "engine/assets/AssetKinds.h"
#include "engine/assets/AssetStore.h"

namespace engine {

class AssetReader {
public:
    static AssetReader& Get();

    // Main thread. None when there is no such asset, or a broken one.
    std::shared_ptr<Asset> Read(const AssetStore& store, std::string_view path);
    std::shared_ptr<AssetRead> ReadAsync(const AssetStore& store, std::string_view path);
    // The same from the store to which references lead: the bundle that the ending names, else the built-in folder.
    std::shared_ptr<Asset> ReadReference(std::string_view path);
    std::shared_ptr<AssetRead> ReadReferenceAsync(std::string_view path);
    // Whether the asset is one whose references are being read right now.
    bool IsUnfinished(const Asset& asset) const;

    // Any thread. From now on references find what lies there; of two stores with one name the newer one counts.
    void Add(std::shared_ptr<AssetStore> store);
    std::shared_ptr<AssetStore> Find(std::string_view name);

    // Once a frame: ends the reads whose files are all decoded, for as long as a frame can spare. With `all`, waits for
    // every read under way and ends them all.
    void FinishReads(bool all);
    std::shared_ptr<AssetRead> UnloadUnused();

private:
    // Where a path leads: to a file or a part of one.
    struct Target {
        const AssetStore* store;
        size_t index;
        std::string path;  // in lower case: "models/street.glb#coin"
        std::string file;  // "models/street.glb"
        std::string part;  // "Coin", with the letters as asked for
    };
    struct File;
    struct Request;

    std::shared_ptr<AssetRead> Ask(std::optional<Target> target);
    static std::optional<Target> Locate(const AssetStore& store, std::string_view path);
    std::optional<Target> LocateReference(std::string_view path);

    void Decode(File& file);
    void DecodeSoon(const Target& target);
    std::shared_ptr<File> DecodeNow(const Target& target);

    std::shared_ptr<Asset> Known(const Target& target);
    void Remember(const Target& target, const std::shared_ptr<Asset>& asset);
    std::shared_ptr<Asset> Make(const Target& target);
    std::shared_ptr<Asset> Finish(File& file, const Target& target);

    bool Plan(Request& request, const Target& target);
    bool Advance(Request& request, double until);

    std::mutex lock;  // of what stands here
    std::condition_variable allDecoded;
    int decoding = 0;  // files on workers
    std::vector<std::shared_ptr<AssetStore>> stores;
    std::unordered_map<std::string, std::weak_ptr<Asset>> assets;
    std::unordered_map<std::string, std::shared_ptr<File>> files;  // on their way, or kept for further parts
    std::unordered_set<std::string> brokenFiles;

    // Main thread only.
    std::vector<std::shared_ptr<Request>> requests;
    std::vector<std::string> making;              // the paths of the assets that are being finished, each for the one before
    std::vector<std::shared_ptr<Asset>> builtIn;  // kept until the next UnloadUnused, so that reading them again is cheap
    std::vector<std::shared_ptr<Asset>> circles;  // refer to themselves through others, and so never end
};

}  // namespace engine
