#include "game/track/blocks/SiteTemplateBatchLoader.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

SiteTemplateBatchLoader::SiteTemplateBatchLoader(int slotCount) : ongoingLoads(slotCount) {}

void SiteTemplateBatchLoader::RequestTerrain(int, int, SiteId) {}

void SiteTemplateBatchLoader::RequestLanePart(int, int, SiteId) {}

void SiteTemplateBatchLoader::RequestProp(int, LaneObjectType, SiteId) {}

bool SiteTemplateBatchLoader::IsLoading(int) const {
    return {};
}

std::shared_ptr<Template> SiteTemplateBatchLoader::Finish(int) {
    return {};
}

void SiteTemplateBatchLoader::Request(int, Kind, int, SiteId) {}

}  // namespace game
