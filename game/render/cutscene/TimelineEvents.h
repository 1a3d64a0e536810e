// TimelineEvents: what timelines and clips can have done by the objects of their scene.
#pragma once

#include <string>

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class TimelineEvents final : public Component {
public:
    Ref<Node> target;
    Ref<Node> childObject;  // what SetObjectToTarget moves; none: its own node
    FIELDS(target, childObject)
    OPERATIONS(SetTrigger, SetTriggerForChildren, SetTriggerForAllAnimators, SetParentToTarget, SetParentToRoot,
               SetObjectToTarget)

    // ---- triggers of state machines; all others are reset
    void SetTrigger(const std::string& name);
    void SetTriggerForChildren(const std::string& name);  // and its own
    // Of all below the root that have it. Here nothing is reset.
    void SetTriggerForAllAnimators(const std::string& name);

    // ---- other parents; what is moved stays where it is in the world
    void SetParentToTarget();
    void SetParentToRoot();
    void SetObjectToTarget();
};

}  // namespace game
