// PlayAssetDeliveryPaths: where the bundles of a build lie.
#pragma once

#include <string>

#include "engine/platform/Application.h"
#include "game/sdk/config/AppConfigAsset.h"

namespace game {

class PlayAssetDeliveryPaths {
public:
    // Of packs that a store delivers after the program.
    static std::string RuntimePathRoot() { return Application::PersistentFolder() + "/pad_assets"; }
    static std::string BuildPath() { return Application::PackagedFolder(); }  // where a build puts them
    static std::string RuntimePath() {
        return AppConfig().CHANNEL == AppChannel::OrbMYGoogle ? RuntimePathRoot() + "/aa" : BuildPath();
    }
};

}  // namespace game
