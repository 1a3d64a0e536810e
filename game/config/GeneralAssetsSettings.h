// GeneralAssetsSettings: where content lies, and what lies outside the program. An empty address is never asked.
#pragma once

#include <string>
#include <vector>

#include "engine/core/FieldTypes.h"
#include "game/foundation/Namespace.h"

namespace game {

class GeneralAssetsSettings final : public Asset {
public:
    std::string ResourcesPathMenuPanels = "Prefabs/Menu/Menu_Panels/";
    std::string ResourcesLocationGlobalTypeInfos = "XFiles/GlobalTypeInfos";
    std::string ResourcesLocationLayoutConfigsAsset = "Xfiles/LevelLayoutConfigsAsset";
    std::string RootScriptableAssetsPath;
    std::vector<std::string> BundleResourcesPaths;  // what stands before the names of content, by path index
    int menuPanelsBundleIndex = 0;

    std::string androidStoreUrl, iosStoreUrl;
    std::string appsFlyerKey, appsFlyerAppIdAndroid, appsFlyerAppIdIos;
    std::string ironSourceKeyAndroid, ironSourceKeyIOS;
    float delayBetweenAds = 10;  // seconds
    std::string ToSLink, PrivacyPolicyLink;
    // Goes into the hash of every save, so that one that was changed is noticed. It is no secret, and never changes: all saves
    // that were made with another one count as damaged.
    std::string SaveSalt = "c60f8a78b807b59768a979d7e238a3fe";
    std::string officeTestServerDns, officeTestServerLanIp, officeTestServerLanIpEditor;

    FIELDS(ResourcesPathMenuPanels, ResourcesLocationGlobalTypeInfos, ResourcesLocationLayoutConfigsAsset,
           RootScriptableAssetsPath, BundleResourcesPaths, menuPanelsBundleIndex, androidStoreUrl, iosStoreUrl, appsFlyerKey,
           appsFlyerAppIdAndroid, appsFlyerAppIdIos, ironSourceKeyAndroid, ironSourceKeyIOS, delayBetweenAds, ToSLink,
           PrivacyPolicyLink, SaveSalt, officeTestServerDns, officeTestServerLanIp, officeTestServerLanIpEditor)

    std::string KindName() const override { return "GeneralAssetsSettings"; }

    const std::string& GetBundleResourcePath(int index) const { return BundleResourcesPaths.at(index); }
};

}  // namespace game
