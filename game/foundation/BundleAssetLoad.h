// A request for one asset of a bundle. Whoever holds it asks each frame whether it is done, then takes the asset.
//
// Requests for one path are shared by all who ask. An asset that doesn't exist is none, and nobody is told.
#pragma once

#include <cstdint>
#include <limits>
#include <memory>
#include <string>

#include "engine/assets/Assets.h"
#include "engine/scene/Template.h"
#include "game/foundation/Namespace.h"

namespace game {

class BundleAssetLoad {
public:
    // One that is `Done` from the start stands for an asset that is missing.
    enum Started : uint8_t { Queued, Requested, Done };

    BundleAssetLoad(std::string path, uint8_t weight, Started started = Queued)
        : path(std::move(path)), started(started), weight(weight) {}

    // Never turns false again.
    bool IsDone() const { return started == Done; }
    // The asset as what it can be read as: a picture as texture or sprite.
    template <class T>
    std::shared_ptr<T> Get() const {
        return AssetAs<T>(asset);
    }
    std::shared_ptr<Template> GetTransform() const { return Get<Template>(); }

    const std::string path;
    std::shared_ptr<Asset> asset;  // none until it is done

    // ---- for the bundle loader
    static constexpr int Stuck = std::numeric_limits<int>::max();

    void StartRequest(const std::shared_ptr<AssetSource>& bundle);

    std::shared_ptr<AssetRead> request;
    Started started;
    uint8_t weight;          // its share of what may be read at once
    uint8_t retryCount = 0;  // after time-outs
    // While it is read, milliseconds since the last start, or Stuck; below 0 it is held back. Then the frame in which it
    // was done.
    int frameDone = 0;
    bool reportedStuck = false;
};

}  // namespace game
