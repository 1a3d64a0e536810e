// RuntimeStaticBatchGroup: names what a RuntimeStaticBatchingForChildren draws of the node that it stands on.
#pragma once

#include <vector>

#include "engine/core/FieldTypes.h"
#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class RuntimeStaticBatchGroup final : public Component {
public:
    struct StaticBatchGroup {
        std::vector<Ref<Node>> objects;
        FIELDS(objects)
    };
    std::vector<StaticBatchGroup> groups;
    FIELDS(groups)
};

}  // namespace game
