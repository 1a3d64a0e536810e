// GpuObject: a thing on the graphics card that ends with its owner.
#pragma once

#include <cstdint>
#include <utility>

namespace engine {

enum class GpuKind : uint8_t { Texture, Buffer, VertexArray, Framebuffer, Renderbuffer, Program };

template <GpuKind kind>
class GpuObject {
public:
    GpuObject() = default;
    GpuObject(GpuObject&& other) noexcept : name(std::exchange(other.name, 0)) {}
    GpuObject& operator=(GpuObject&& other) noexcept {
        std::swap(name, other.name);
        return *this;
    }
    ~GpuObject() { Release(); }

    // Makes it at the first call.
    uint32_t Make();
    // 0 until it is made.
    uint32_t Name() const { return name; }
    void Release();

private:
    uint32_t name = 0;
};

using GpuTexture = GpuObject<GpuKind::Texture>;
using GpuBuffer = GpuObject<GpuKind::Buffer>;
using GpuVertexArray = GpuObject<GpuKind::VertexArray>;
using GpuFramebuffer = GpuObject<GpuKind::Framebuffer>;
using GpuRenderbuffer = GpuObject<GpuKind::Renderbuffer>;
using GpuProgram = GpuObject<GpuKind::Program>;

// Whether there is an OpenGL context. Objects that outlive it end without it.
void UseGpu(bool value);

}  // namespace engine
