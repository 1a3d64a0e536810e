/*
 * Reads assets out of one bundle in the order of their requests, with the load on the disk kept
 * within weights. A request enters listLoads as Queued; StartLoads turns it to Requested and adds
 * its weight to countOngoing, and CompleteLoads takes the result and gives the weight back. Since
 * both walk the list from the front, the started ones stand before the queued ones.
 * UpdateBundleDownload must have brought myBundle before StartLoads runs, or the requests end
 * without an asset.
 */
#include "game/foundation/BundleLoader.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/platform/Application.h"
#include "game/foundation/CoreHooks.h"
#include "game/foundation/DebugLog.h"

namespace game {

BundleLoader::BundleLoader(std::string bundleName) : bundleName(std::move(bundleName)) {}

std::shared_ptr<BundleAssetLoad> BundleLoader::Enqueue(const std::string& path, uint8_t weight, bool cache) {
    // A cached request is shared even when it is already done, and the new weight is then ignored.
    // Requests made without the cache aren't found here, so two of them for one path are two
    // reads.
    if (auto known = loadCache.find(path); known != loadCache.end()) return known->second;
    auto load = std::make_shared<BundleAssetLoad>(path, weight);
    listLoads.push_back(load);
    if (cache) loadCache.emplace(path, load);
    return load;
}

// ------------------------------------------------------------------------------------------ starting

void BundleLoader::StartLoads() {
    if (listLoads.empty()) return;
    DebugLog::Log("BundleLoader", DebugLevel::DLevel4, "listLoads {} countOngoing {}", listLoads.size(), countOngoing);
    // Being full doesn't end the function, because the reads under way must still be checked for
    // time-outs below.
    bool full = countOngoing >= static_cast<int>(listLoads.size()) || countOngoing >= maxSimultaneous;
    if (full) engine::Log::Info("countOngoing: {}  listLoads Length{}", countOngoing, listLoads.size());

    int startedThisFrame = 0;
    for (auto& load : listLoads) {
        if (load->started == BundleAssetLoad::Requested) CheckTimeout(*load, 5000);
        if (load->started != BundleAssetLoad::Queued || full) continue;
        Start(*load);
        countOngoing += load->weight;
        startedThisFrame += load->weight;
        // The limits are tested after a start, so the last one may pass them: with maxPerFrame 5
        // and weights of 3, two start and make 6. Leaving early skips no time-out, as all behind
        // this one are still queued.
        if (countOngoing >= maxSimultaneous || startedThisFrame >= maxPerFrame) return;
    }
}

void BundleLoader::Start(BundleAssetLoad& load) {
    // A delay of 1.5 seconds is stored as -1500. CheckTimeout counts it up to 0, so it isn't taken
    // off the time allowed for the read.
    if (randomSlowLoad > 0) load.frameDone = -ToInt(Random::Float(0, randomSlowLoad) * 1000);
    load.started = BundleAssetLoad::Requested;
    if (myBundle)
        load.StartRequest(myBundle);
    else
        engine::Log::Error("There is no bundle {} for {}", bundleName, load.path);
}

void BundleLoader::CheckTimeout(BundleAssetLoad& load, int limitMilliseconds) {
    if (load.frameDone == BundleAssetLoad::Stuck || !load.request) return;
    // Below 0 the count must go on even when the read is done, or the simulated delay would not
    // run out.
    if (load.frameDone >= 0 && load.request->IsDone()) return;  // it only waits for its turn
    load.frameDone += CoreHooks::Get().unscaledDeltaTimeMillis();
    if (load.frameDone < limitMilliseconds) return;

    if (!load.reportedStuck) CoreHooks::Get().asyncLoadStuck(load);
    load.reportedStuck = true;
    // The first start and two retries get the limit each, so with 5000 a read is given up as Stuck
    // after about 15 seconds. A retry replaces the request, and the result of the older one is no
    // longer used. A Stuck one is still polled by CompleteLoads and may finish late.
    if (load.retryCount < 2) {
        load.StartRequest(myBundle);
        load.frameDone = 0;
        load.retryCount++;
    } else {
        load.frameDone = BundleAssetLoad::Stuck;
    }
}

// ------------------------------------------------------------------------------------------ completing

void BundleLoader::CompleteLoads() {
    if (listLoads.empty()) return;
    DebugLog::Log("BundleLoader", DebugLevel::DLevel4, "Update {}", listLoads.size());
    if (disableUpdate) return;

    for (size_t i = 0; i < listLoads.size(); i++) {
        BundleAssetLoad& load = *listLoads[i];
        if (load.IsDone()) continue;
        // Returns instead of going on to the next, which keeps the order: a finished read behind
        // this one has to wait.
        if (load.started == BundleAssetLoad::Queued || (load.request && !load.request->IsDone())) return;
        if (randomSlowLoad > 0 && load.frameDone < 0) {
            DebugLog::Log("BundleLoader", DebugLevel::DLevel4, "slow disk simulation {} path {} countOngoing {}", i, load.path,
                          countOngoing);
            return;
        }
        Complete(load, i);
    }
    DebugLog::Log("BundleLoader", DebugLevel::DLevel4, "Update all done");
    // Done requests stay in the list until the last one is done; only then is it emptied at once.
    listLoads.clear();
    countOngoing = 0;
}

void BundleLoader::Complete(BundleAssetLoad& load, size_t position) {
    if (load.reportedStuck) CoreHooks::Get().stuckAsyncLoadFinished(load);
    // Without a bundle there was no request, and the asset stays none.
    if (load.request) load.asset = load.request->Result();
    load.request = nullptr;
    load.started = BundleAssetLoad::Done;
    // From here on the field holds a frame number and no longer milliseconds.
    load.frameDone = DebugLog::FrameCount;
    countOngoing -= load.weight;
    DebugLog::Log("BundleLoader", DebugLevel::DLevel3, "asset load done {} path {} countOngoing {}", position, load.path,
                  countOngoing);
}

// ------------------------------------------------------------------------------------------ the bundle

void BundleLoader::UpdateBundleDownload() {
    // The first call opens the bundle, later ones poll it, and once myBundle is set calls do
    // nothing.
    if (myBundle) return;
    std::string address = streamingAssets + "/" + bundleName;
    if (!bundleRequest) {
        bundleRequest = Assets::OpenBundle(address, bundleHash);
        return;
    }
    if (!bundleRequest->IsDone()) return;
    myBundle = bundleRequest->Bundle();
    if (!myBundle) return Application::Fail(CoreHooks::Get().damagedContent(address));
    if (!cached) engine::Log::Info("TestBundle: {} cached {}", bundleName, "False");
    cached = true;
    bundleRequest = nullptr;
}

}  // namespace game
