/*
 * Answers what a site looks like, what it is called and where its templates lie. Icons, previews
 * and translated names start from the site's entry in SiteInfos, found by position, whose image or
 * text number then goes to ResourceService or LocalizationTexts. The entry's own Site field is not
 * compared, so a missing or misplaced entry would give the data of another site. The template
 * paths are static: they are built from enum names, and the theme, where one is needed, comes from
 * ResourceService.
 */
#include "game/config/ThemeInfoAsset.h"

#include <stdexcept>

#include "game/app/services/ResourceService.h"
#include "game/texts/LocalizationTexts.h"

namespace game {

std::shared_ptr<Sprite> ThemeInfoAsset::GetSiteIcon(SiteId site) const {
    return ResourceService::Get().GetImage(InfoOf(site).SiteIcon);
}

// The entry is looked up before the load is asked for, so a site beyond the table throws here, at
// the call, and not later through the returned load.
std::shared_ptr<BundleAssetLoad> ThemeInfoAsset::LoadSiteIconAsync(SiteId site) const {
    return ResourceService::Get().GetImageAsync(InfoOf(site).SiteIcon);
}

std::shared_ptr<BundleAssetLoad> ThemeInfoAsset::LoadSitePreviewImageAsync(SiteId site) const {
    return ResourceService::Get().GetImageAsync(InfoOf(site).SitePreviewImage);
}

// The two ways are separate: the translated name needs an entry in SiteInfos, while the fixed one
// comes from the switch alone and never reads the table.
std::string ThemeInfoAsset::GetSiteName(SiteId site, bool fixedEnglish) const {
    if (!fixedEnglish) return LocalizationTexts::GetText(InfoOf(site).SiteName);
    switch (site) {
        case SiteId::MiniScene_SweetTown:
            return "Sweet town";
        case SiteId::MiniScene_FossilMuseum:
            return "Fossil museum";
        case SiteId::MiniScene_YouLeYuan:
            return "Amusement park";
        case SiteId::MiniScene_Plante:
            return "Plante";
        default:
            // The same exception type that the lookup in SiteInfos throws, so a caller can catch
            // one type for both ways.
            throw std::out_of_range(fmt::format("site {} has no fixed name", NameOf(site)));
    }
}

// Piece 4 of MiniScene_Plante gives "MiniScene_Plante/05" below the folder of its theme: the files
// count from 1, hence the + 1.
std::string ThemeInfoAsset::GetTerrainTemplatePath(SiteId site, int piece) {
    std::string theme = NameOf(ResourceService::Get().GetThemeFromSite(site));
    // Without a site the pieces lie directly in the theme's folder. The slash belongs to the
    // folder's name here, so that no double slash remains when it is empty.
    std::string folder = site == SiteId::None ? "" : NameOf(site) + "/";
    // Two digits are the least, not the most: piece 0 becomes 01, and piece 99 becomes 100.
    return fmt::format("Prefabs/Terrains/{}/{}{:02}", theme, folder, piece + 1);
}

// Sorted by site only, without a theme. SiteId::None has no special case here, unlike in
// GetTerrainTemplatePath.
std::string ThemeInfoAsset::GetLanePartTemplatePath(SiteId site, int piece) {
    return fmt::format("Prefabs/LaneParts/{}/{:02}", NameOf(site), piece + 1);
}

// The site only serves to find the theme, so sites of one theme share their props.
std::string ThemeInfoAsset::GetPropTemplatePath(SiteId site, LaneObjectType prop) {
    std::string theme = NameOf(ResourceService::Get().GetThemeFromSite(site));
    return fmt::format("Prefabs/LaneObjects/Props/{}/{}", theme, NameOf(prop));
}

}  // namespace game
