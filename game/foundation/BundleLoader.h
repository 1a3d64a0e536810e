// One bundle and the requests for its assets.
//
// Requests are started in the order in which they came, so many a frame and so many at once, and are done in that order
// too: one that was read early waits for those before it.
#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/assets/Assets.h"
#include "game/foundation/BundleAssetLoad.h"
#include "game/foundation/Namespace.h"

namespace game {

class BundleLoader {
public:
    explicit BundleLoader(std::string bundleName);

    // A path that was asked for with `cache` gives the same request until the cache is cleared. Weight 0 counts for no
    // limit.
    std::shared_ptr<BundleAssetLoad> Enqueue(const std::string& path, uint8_t weight, bool cache);
    // Early in each frame.
    void CompleteLoads();
    // Late in each frame.
    void StartLoads();
    void ClearCache() { loadCache.clear(); }
    void Forget(const std::string& path) { loadCache.erase(path); }  // the next request for it reads it anew

    // Call it each frame until myBundle is there. The program ends when the bundle can't be opened.
    void UpdateBundleDownload();

    static inline std::string streamingAssets = Assets::PackagedFolder();  // the folder of all bundles

    int maxSimultaneous = 15, maxPerFrame = 5;  // weights
    int countOngoing = 0;                       // weight of all that is being read
    std::vector<std::shared_ptr<BundleAssetLoad>> listLoads;

    const std::string bundleName;
    Hash128 bundleHash;
    bool cached = false;  // this version was opened before
    std::shared_ptr<AssetSource> myBundle;

    // For the debug window: a longest delay in seconds for each request, and a stop for all.
    float randomSlowLoad = 0;
    bool disableUpdate = false;

private:
    void CheckTimeout(BundleAssetLoad& load, int limitMilliseconds);
    void Start(BundleAssetLoad& load);
    void Complete(BundleAssetLoad& load, size_t position);

    std::shared_ptr<BundleOpening> bundleRequest;
    std::unordered_map<std::string, std::shared_ptr<BundleAssetLoad>> loadCache;
};

}  // namespace game
