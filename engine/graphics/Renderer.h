// Renderer: what cameras see. Its node gives the place and the layer.
#pragma once

#include <memory>
#include <vector>

#include "engine/graphics/Material.h"
#include "engine/graphics/Shapes.h"
#include "engine/scene/Component.h"

namespace engine {

class DrawList;

class Renderer : public Component {
public:
    // The material that it shows; the standard one as long as nobody gave it any. Reading makes no copy: compare by
    // identity. `part`: of a mesh with several.
    const std::shared_ptr<Material>& SharedMaterial(int part = 0) const;
    void SetSharedMaterial(std::shared_ptr<Material> material, int part = 0);
    // Its own: a copy made by the first call, which it shows from then on.
    const std::shared_ptr<Material>& OwnMaterial(int part = 0);

    // In the world, without its bend.
    virtual Bounds WorldBounds() const = 0;

    // Whether a shader of its materials bends the world.
    bool Bends() const;

    void OnEnable() override;
    void OnDisable() override;

    FIELDS(materials)

protected:
    friend class CameraPass;
    // Hands over what is to be drawn. The camera has found it in its view.
    virtual void Draw(DrawList& list) = 0;
    virtual const std::shared_ptr<Material>& StandardMaterial() const { return Material::World(); }

private:
    std::vector<std::shared_ptr<Material>> materials;
    uint32_t owned = 0;  // a bit a part
    size_t listed = 0;   // its place among all that may be seen
};

}  // namespace engine
