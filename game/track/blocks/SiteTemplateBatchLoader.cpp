/*
 * Loads numbered templates of one site and kind asynchronously and shares them through the ResLoad
 * cache. Request starts a load, IsLoading can be polled, and Get returns the template once it is
 * there and puts it into the cache. PathOf, FindCached and AddCached switch over the same kinds,
 * so a new kind needs a case in all three, or it is treated as a prop.
 */
#include "game/track/blocks/SiteTemplateBatchLoader.h"

#include "game/config/ThemeInfoAsset.h"
#include "game/foundation/FileEndings.h"
#include "game/resources/ResLoad.h"

namespace game {

void SiteTemplateBatchLoader::Request(int number) {
    // Negative numbers stand for no template. A number whose load is under way or finished, or one
    // already cached, isn't loaded again.
    if (number < 0 || ongoingLoads.contains(number) || FindCached(number)) return;
    ongoingLoads[number] = ResLoadBase::LoadBundleAssetAsync(PathOf(number), TemplateEnding, 0, 1);
}

bool SiteTemplateBatchLoader::IsLoading(int number) const {
    auto load = ongoingLoads.find(number);
    // False also for a number that was never requested, so it doesn't promise that Get finds
    // something.
    return load != ongoingLoads.end() && !load->second->IsDone();
}

std::shared_ptr<Template> SiteTemplateBatchLoader::Get(int number) const {
    if (auto known = number < 0 ? nullptr : FindCached(number)) return known;
    auto load = ongoingLoads.find(number);
    auto loaded = load == ongoingLoads.end() ? nullptr : load->second->GetTransform();
    // Done at the first successful Get, so later calls can be answered by FindCached.
    if (loaded) AddCached(number, loaded);
    return loaded;
}

std::string SiteTemplateBatchLoader::PathOf(int number) const {
    switch (kind) {
        case SiteTemplateKind::Terrain:
            return ThemeInfoAsset::GetTerrainTemplatePath(site, number);
        case SiteTemplateKind::LanePart:
            return ThemeInfoAsset::GetLanePartTemplatePath(site, number);
        default:
            return ThemeInfoAsset::GetPropTemplatePath(site, static_cast<LaneObjectType>(number));
    }
}

std::shared_ptr<Template> SiteTemplateBatchLoader::FindCached(int number) const {
    const ResLoad& resources = *ResLoad::instance;
    switch (kind) {
        case SiteTemplateKind::Terrain:
            return resources.GetSiteTerrainCached(site, number);
        case SiteTemplateKind::LanePart:
            return resources.GetLanePartCached(site, number);
        default:
            return resources.GetPropCached(site, static_cast<LaneObjectType>(number));
    }
}

void SiteTemplateBatchLoader::AddCached(int number, const std::shared_ptr<Template>& loaded) const {
    ResLoad& resources = *ResLoad::instance;
    switch (kind) {
        case SiteTemplateKind::Terrain:
            return resources.AddSiteTerrainCached(site, number, loaded);
        case SiteTemplateKind::LanePart:
            return resources.AddLanePartCached(site, number, loaded);
        default:
            return resources.AddPropCached(site, static_cast<LaneObjectType>(number), loaded);
    }
}

}  // namespace game
