// ThemeInfoAsset: the table of the sites. Lookups throw for a site without an entry.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/FieldTypes.h"
#include "game/config/enums/FlagValueKey.h"
#include "game/config/enums/LaneObjectType.h"
#include "game/config/enums/SiteId.h"
#include "game/config/enums/SpriteId.h"
#include "game/config/enums/ThemeType.h"
#include "game/foundation/Namespace.h"

namespace engine {
class Sprite;
}

namespace game {

class BundleAssetLoad;
enum class TextId : int32_t;

struct SiteInfo {
    SiteId Site = SiteId::None;
    ThemeType Theme = ThemeType::None;
    FlagValueKey UnlockValue = FlagValueKey::None;
    SpriteId SiteIcon = SpriteId::None;
    TextId SiteName{};
    SpriteId SitePreviewImage = SpriteId::None;
    FIELDS(Site, Theme, UnlockValue, SiteIcon, SiteName, SitePreviewImage)
};

class ThemeInfoAsset final : public Asset {
public:
    std::vector<SiteInfo> SiteInfos;  // by site
    FIELDS(SiteInfos)

    std::string KindName() const override { return "ThemeInfoAsset"; }

    ThemeType GetTheme(SiteId site) const { return InfoOf(site).Theme; }
    FlagValueKey GetSiteUnlockValue(SiteId site) const { return InfoOf(site).UnlockValue; }
    std::shared_ptr<Sprite> GetSiteIcon(SiteId site) const;  // at once
    std::shared_ptr<BundleAssetLoad> LoadSiteIconAsync(SiteId site) const;
    std::shared_ptr<BundleAssetLoad> LoadSitePreviewImageAsync(SiteId site) const;
    // In the player's language, or always in English. Only some sites have a fixed name; for others that throws.
    std::string GetSiteName(SiteId site, bool fixedEnglish) const;

    // Where the track's templates lie, without their ending. Pieces count from 0.
    static std::string GetTerrainTemplatePath(SiteId site, int piece);
    static std::string GetLanePartTemplatePath(SiteId site, int piece);
    static std::string GetPropTemplatePath(SiteId site, LaneObjectType prop);

private:
    const SiteInfo& InfoOf(SiteId site) const { return SiteInfos.at(static_cast<size_t>(site)); }
};

}  // namespace game
