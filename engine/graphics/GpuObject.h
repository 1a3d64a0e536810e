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

    // 0 until it is made.
    uint32_t Name() const { return name; }
    uint32_t Make();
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

}  // namespace engine
