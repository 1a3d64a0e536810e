// Surface: the picture that the player sees, as large as the window, and the smoother one that cameras draw into.
#pragma once

#include "engine/core/Math.h"
#include "engine/graphics/GpuObject.h"

namespace engine {

class Surface {
public:
    // Makes it anew when the size or the number of samples is another one.
    void Fit(glm::ivec2 size, int samples);

    // Cameras draw between these two.
    void BeginCameras();
    void EndCameras();  // what is drawn from then on lies over all
    void CopyToWindow() const;

    glm::ivec2 Size() const { return size; }
    uint32_t Framebuffer() const { return plain.framebuffer.Name(); }

private:
    struct Layer {
        GpuFramebuffer framebuffer;
        GpuRenderbuffer color, depth;
        void Make(glm::ivec2 size, int samples);
    };
    Layer plain, smooth;
    glm::ivec2 size{0};
    int samples = 0;
};

}  // namespace engine
