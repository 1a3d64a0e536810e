// CameraPass: one camera looks at all renderers and draws what it sees.
#pragma once

#include <vector>

#include "engine/graphics/DrawList.h"

namespace engine {

class Camera;
class Renderer;

class CameraPass {
public:
    // `viewport` in pixels of the target, which is bound: left, below, width, height.
    static void Draw(Camera& camera, const glm::ivec4& viewport);

    // Everything that is active and may be seen.
    static std::vector<Renderer*>& Renderers();
    static std::vector<Canvas2D*>& Canvases();
    // Lets go of the graphics card.
    static void Close();

private:
    static DrawList& List();
};

}  // namespace engine
