// RenderTexture: a texture that cameras draw into.
#pragma once

#include "engine/graphics/Texture.h"

namespace engine {

class RenderTexture final : public Texture {
public:
    // With a depth buffer and 8 bits a colour. None and a log line when the graphics card refuses.
    static std::shared_ptr<RenderTexture> Make(int width, int height);

    // Waits until all is drawn.
    Picture Read() const;
    Color32 ReadPixel(int x, int y) const;

    uint32_t OpenGlFramebuffer() const { return framebuffer.Name(); }

    std::string KindName() const override { return "RenderTexture"; }

private:
    RenderTexture(int width, int height) : Texture(width, height) {}

    GpuFramebuffer framebuffer;
    GpuRenderbuffer depth;
};

}  // namespace engine
