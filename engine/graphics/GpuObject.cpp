/*
 * Makes OpenGL names when first asked for and deletes them with their owner, by the function that
 * fits each kind. One switch for the whole program, set by UseGpu, tells whether there is a
 * context to delete them in.
 */
#include "engine/graphics/GpuObject.h"

#include <epoxy/gl.h>

namespace engine {

namespace {
bool inUse = false;
}

void UseGpu(bool value) {
    inUse = value;
}

template <GpuKind kind>
uint32_t GpuObject<kind>::Make() {
    if (name) return name;
    if constexpr (kind == GpuKind::Texture) glGenTextures(1, &name);
    if constexpr (kind == GpuKind::Buffer) glGenBuffers(1, &name);
    if constexpr (kind == GpuKind::VertexArray) glGenVertexArrays(1, &name);
    if constexpr (kind == GpuKind::Framebuffer) glGenFramebuffers(1, &name);
    if constexpr (kind == GpuKind::Renderbuffer) glGenRenderbuffers(1, &name);
    if constexpr (kind == GpuKind::Program) name = glCreateProgram();
    return name;
}

template <GpuKind kind>
void GpuObject<kind>::Release() {
    // Without a context the name is only forgotten, as OpenGL can't be called then. Setting it to
    // 0 lets Make start anew and a second Release do nothing.
    if (name && inUse) {
        if constexpr (kind == GpuKind::Texture) glDeleteTextures(1, &name);
        if constexpr (kind == GpuKind::Buffer) glDeleteBuffers(1, &name);
        if constexpr (kind == GpuKind::VertexArray) glDeleteVertexArrays(1, &name);
        if constexpr (kind == GpuKind::Framebuffer) glDeleteFramebuffers(1, &name);
        if constexpr (kind == GpuKind::Renderbuffer) glDeleteRenderbuffers(1, &name);
        if constexpr (kind == GpuKind::Program) glDeleteProgram(name);
    }
    name = 0;
}

// The bodies above are seen only here, so a kind must be listed to link elsewhere.
template class GpuObject<GpuKind::Texture>;
template class GpuObject<GpuKind::Buffer>;
template class GpuObject<GpuKind::VertexArray>;
template class GpuObject<GpuKind::Framebuffer>;
template class GpuObject<GpuKind::Renderbuffer>;
template class GpuObject<GpuKind::Program>;

}  // namespace engine
