// The content as it lies in the repository, packed or not.
#pragma once

#include <filesystem>
#include <memory>
#include <string>

#include "engine/animation/Types.h"
#include "engine/assets/AssetReader.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ContentFolder.h"
#include "engine/assets/Types.h"
#include "engine/graphics/Types.h"
#include "game/config/AudioBaseAsset.h"
#include "game/config/ConfigurationTypes.h"
#include "game/config/enums/SoundEffectId.h"
#include "game/foundation/Types.h"
#include "tests/ProjectFolder.h"

namespace game {

// Lets tests read assets of the game by their path, without starting it. Read opens both bundles
// when it is first needed and makes sure that they are the ones found under their names.
class Content {
public:
    static std::filesystem::path Folder() { return ProjectFolder + "/content"; }

    template <class T>
    static std::shared_ptr<T> Read(std::string_view path) {
        // A static in a template belongs to one T, so each type that is read opens its own pair of
        // folders once, and the check below puts that pair back in front when another was added
        // since.
        static const std::vector<std::shared_ptr<ContentFolder>> folders = Open();
        // Other tests may have put bundles of these names in front.
        for (const auto& folder : folders)
            if (AssetReader::Get().Find(folder->Name()) != folder) AssetReader::Get().Add(folder);
        return AssetAs<T>(AssetReader::Get().ReadReference(path));
    }

private:
    static std::vector<std::shared_ptr<ContentFolder>> Open() {
        // The kinds of assets have to be known before the first one is read.
        RegisterAssetTypes();
        RegisterGraphicsTypes();
        RegisterAnimationTypes();
        RegisterFoundationTypes();
        RegisterConfigurationTypes();
        AssetKinds::Register<AudioBaseAsset>("AudioBaseAsset");
        std::vector<std::shared_ptr<ContentFolder>> folders;
        for (const char* bundle : {"bundleconfig", "bundleresources"})
            folders.push_back(std::make_shared<ContentFolder>(bundle, (Folder() / bundle).string()));
        return folders;
    }
};

}  // namespace game
