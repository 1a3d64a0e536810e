// Fetches the templates of a block's lane objects, each one once however many objects share it.
//
//     loader.StartLoad(slot, site, type, shared, variant);       // for all slots
//     if (loader.templates[slot]) ...                            // it was there
//     if (loader.resourceRequests[slot]->IsDone())
//         loader.FinishLoad(slot, site, type, shared, variant);  // the same arguments
#pragma once

#include <memory>
#include <vector>

#include "engine/scene/Template.h"
#include "game/config/enums/LaneObjectType.h"
#include "game/config/enums/SiteId.h"
#include "game/foundation/Namespace.h"
#include "game/foundation/tools/KeyTable.h"

namespace game {

class BundleAssetLoad;

class LaneObjectTemplateLoader {
public:
    explicit LaneObjectTemplateLoader(int capacity);

    void StartLoad(int slot, SiteId site, LaneObjectType type, bool shared, int variant);
    // Once the slot's request is done. None when there is no such template.
    std::shared_ptr<Template> FinishLoad(int slot, SiteId site, LaneObjectType type, bool shared, int variant);

    std::vector<std::shared_ptr<Template>> templates;                // by slot
    std::vector<std::shared_ptr<BundleAssetLoad>> resourceRequests;  // none for a template that was there

private:
    IntKeyTable<std::shared_ptr<BundleAssetLoad>> ongoingLoads;
};

}  // namespace game
