// ImmediateDrawing: draws at once, beside all cameras. Its end restores what was the target before.
//
//     ImmediateDrawing drawing(smallTexture);
//     drawing.Discard();
//     drawing.DrawTriangle(*material, {0, 0, 0}, {0, 1, 0}, {1, 0, 0});  // compiles its shader with its keywords
//     drawing.Flush();
//
// At first x and y from 0 to 1 fill the target.
#pragma once

#include <memory>

#include "engine/core/Math.h"
#include "engine/graphics/CameraPass.h"

namespace engine {

class Material;
class RenderTexture;

class ImmediateDrawing {
public:
    explicit ImmediateDrawing(std::shared_ptr<RenderTexture> target);
    ~ImmediateDrawing();
    ImmediateDrawing(const ImmediateDrawing&) = delete;
    ImmediateDrawing& operator=(const ImmediateDrawing&) = delete;

    // What the target shows is no longer needed.
    void Discard();
    void DrawTriangle(Material& material, const Vector3& a, const Vector3& b, const Vector3& c);
    // Hands all to the graphics card.
    void Flush();

private:
    std::shared_ptr<RenderTexture> target;
    uint32_t targetBefore = 0;
    glm::ivec4 viewportBefore{0};
    CameraPass::View viewBefore;
};

}  // namespace engine
