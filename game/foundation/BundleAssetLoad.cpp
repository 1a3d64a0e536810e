/*
 * Starts the read of one asset from an opened bundle and keeps its handle.
 */
#include "game/foundation/BundleAssetLoad.h"

#include "engine/core/Log.h"

namespace game {

void BundleAssetLoad::StartRequest(const std::shared_ptr<AssetSource>& bundle) {
    engine::Log::Info("BundlePath:{}", path);
    request = bundle->ReadAsync(path);
}

}  // namespace game
