/*
 * Switches a component on or off, telling World only of real changes, and answers for its node,
 * which must be set.
 */
#include "engine/scene/Component.h"

#include "engine/scene/World.h"

namespace engine {

void Component::SetEnabled(bool value) {
    if (enabled == value) return;
    enabled = value;
    if (value)
        World::Hook(this);
    else
        World::Unhook(this);
}

bool Component::IsActiveAndEnabled() const {
    return enabled && node->IsActiveInTree();
}

const std::string& Component::NodeName() const {
    return node->Name();
}

}  // namespace engine
