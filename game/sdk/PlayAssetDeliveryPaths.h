// PlayAssetDeliveryPaths: where the bundles of a build lie.
#pragma once

#include <string>
#include <string_view>

#include "engine/platform/Application.h"
#include "engine/scene/ComponentType.h"
#include "game/sdk/config/AppConfigAsset.h"

namespace game {

class PlayAssetDeliveryPaths {
public:
    // Of packs that a store delivers after the program.
    static std::string RuntimePathRoot() { return Application::PersistentFolder() + "/pad_assets"; }
    static std::string BuildPath() { return Application::PackagedFolder(); }  // where a build puts them
    // A type that files can name; none when there is none of that name.
    static const ComponentType* GetTyp(std::string_view fullName) { return ComponentType::Find(fullName); }
    static std::string RuntimePath() {
        return AppConfig().CHANNEL == AppChannel::OrbMYGoogle ? RuntimePathRoot() + "/aa" : BuildPath();
    }
};

}  // namespace game
