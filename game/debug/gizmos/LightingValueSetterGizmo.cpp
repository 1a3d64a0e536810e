/*
 * Finds a light when enabled and hands it over at each late update, so changes to the light keep
 * reaching the materials.
 */
#include "game/debug/gizmos/LightingValueSetterGizmo.h"

#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/SkinnedMeshRenderer.h"
#include "engine/scene/World.h"

namespace game {

void LightingValueSetterGizmo::OnEnable() {
    myLight = World::First<Light>();
}

void LightingValueSetterGizmo::OnLateUpdate() {
    if (!myLight) return;
    // Either renderer may be missing. The material is shared, so others that use it change too.
    for (Renderer* renderer : std::initializer_list<Renderer*>{node->Get<MeshRenderer>(), node->Get<SkinnedMeshRenderer>()})
        if (renderer && renderer->SharedMaterial()) myLight->GiveTo(*renderer->SharedMaterial());
}

}  // namespace game
