/*
 * A slot gets its template from the shared cache, or waits for a request that it may share with
 * other slots of the same key. FinishLoad then takes the template out of the request, and the
 * first slot to do so puts it into the cache. StartLoad has to come before it for the same slot.
 */
#include "game/resources/LaneObjectTemplateLoader.h"

#include "game/foundation/FileEndings.h"
#include "game/resources/ResLoad.h"

namespace game {

LaneObjectTemplateLoader::LaneObjectTemplateLoader(int capacity)
    : templates(capacity), resourceRequests(capacity), ongoingLoads(capacity) {}

void LaneObjectTemplateLoader::StartLoad(int slot, SiteId site, LaneObjectType type, bool shared, int variant) {
    // A slot out of range throws here, before the unchecked accesses below; both vectors are made
    // with the same length.
    templates.at(slot) = ResLoad::instance->GetLaneObjectCached(site, type, shared, variant);
    if (templates[slot]) return;
    auto key = static_cast<int32_t>(ResLoad::GetLaneObjectKey(type, shared, variant));
    resourceRequests[slot] = ongoingLoads.Get(key);
    if (resourceRequests[slot]) return;
    resourceRequests[slot] = ResLoadBase::LoadBundleAssetAsync(ResLoad::instance->GetLaneObjectPath(site, type, shared, variant),
                                                               TemplateEnding, 0, 1);
    ongoingLoads.Add(key, resourceRequests[slot]);
}

std::shared_ptr<Template> LaneObjectTemplateLoader::FinishLoad(int slot, SiteId site, LaneObjectType type, bool shared,
                                                               int variant) {
    templates.at(slot) = resourceRequests.at(slot)->GetTransform();
    auto key = static_cast<int32_t>(ResLoad::GetLaneObjectKey(type, shared, variant));
    // The first slot to finish stores it for all blocks to come.
    if (ongoingLoads.Remove(key, 0) >= 0) ResLoad::instance->AddLaneObjectCached(site, type, shared, variant, templates[slot]);
    return templates[slot];
}

}  // namespace game
