/*
 * Switches the renderers found below the node, and leaves its active state alone.
 */
#include "game/data/MissionObject.h"

#include "engine/graphics/Renderer.h"
#include "engine/scene/Node.h"

namespace game {

void MissionObject::EnableVisuals(bool on) {
    for (Renderer* renderer : node->GetAllBelow<Renderer>(true)) renderer->SetEnabled(on);
}

}  // namespace game
