// CameraPass: one camera looks at all renderers and draws what it sees.
#pragma once

#include <vector>

#include "engine/graphics/DrawList.h"

namespace engine {

class Camera;
class Node;
class Renderer;

class CameraPass {
public:
    // What the shaders read of a view.
    struct View {
        Matrix worldToCamera{1}, projection{1};
        Vector3 eye{0}, eyeSeen{0};  // any point near what is seen, and where the matrix leads it
    };
    static const View& GetView();
    static void SetView(const View& view);
    // Whether the camera that draws at present sees anything of a box in the world.
    static bool Sees(const Bounds& bounds, bool bends);

    // `viewport` in pixels of the target, which is bound: left, below, width, height.
    static void Draw(Camera& camera, const glm::ivec4& viewport);

    // All things of a tree, awake or not, where nobody sees them.
    static void Rehearse(const Node& tree);

    // Everything that is active and may be seen.
    static std::vector<Renderer*>& Renderers();
    static std::vector<Canvas2D*>& Canvases();
    // Lets go of the graphics card.
    static void Close();

private:
    static DrawList& List();
};

}  // namespace engine
