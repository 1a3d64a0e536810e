/*
 * Keeps the materials of something visible, one a part, and its entry in the list that CameraPass
 * goes by. Parts without a material fall back to part 0, then to the standard one, so callers need
 * no null check for an empty place. OnEnable and OnDisable must come in pairs, since `listed` is
 * only right in between.
 */
#include "engine/graphics/Renderer.h"

#include "engine/graphics/CameraPass.h"
#include "engine/graphics/Shader.h"

namespace engine {

// With the materials {A, none}, the parts 0, 1 and 5 all give A; with an empty list each gives the
// standard one. The reference may point into the vector, so it must not be kept across a
// SetSharedMaterial that makes the vector grow.
const std::shared_ptr<Material>& Renderer::SharedMaterial(int part) const {
    auto place = static_cast<size_t>(part);
    if (place < materials.size() && materials[place]) return materials[place];
    return part > 0 ? SharedMaterial(0) : StandardMaterial();
}

void Renderer::SetSharedMaterial(std::shared_ptr<Material> material, int part) {
    auto place = static_cast<size_t>(part);
    if (place >= materials.size()) materials.resize(place + 1);
    materials[place] = std::move(material);
    // The new material may be shared with others, so the next OwnMaterial has to copy again.
    owned &= ~(1u << part);
}

const std::shared_ptr<Material>& Renderer::OwnMaterial(int part) {
    if (!(owned >> part & 1)) {
        // The copy is made from whatever the part shows, a fallback included, and lands in the
        // part's own place. The bit is set afterwards, because SetSharedMaterial clears it.
        SetSharedMaterial(SharedMaterial(part)->Copy(), part);
        owned |= 1u << part;
    }
    return SharedMaterial(part);
}

bool Renderer::Bends() const {
    // Without a shader the plain one paints, and its source bends too.
    auto bends = [](const Material& material) { return !material.GetShader() || material.GetShader()->Bends(); };
    if (bends(*SharedMaterial())) return true;
    for (const auto& material : materials)
        if (material && bends(*material)) return true;
    return false;
}

void Renderer::OnEnable() {
    std::vector<Renderer*>& all = CameraPass::Renderers();
    listed = all.size();
    all.push_back(this);
}

void Renderer::OnDisable() {
    std::vector<Renderer*>& all = CameraPass::Renderers();
    // The last one moves into the gap, so leaving takes the same time however long the list is,
    // but the order changes: from A, B, C without A comes C, B, and C's `listed` becomes 0. When
    // this is the last one itself, it is moved onto itself and then dropped.
    all[listed] = all.back();
    all[listed]->listed = listed;
    all.pop_back();
}

}  // namespace engine
