// Program: a shader compiled for one set of keywords.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"
#include "engine/graphics/GpuObject.h"

namespace engine {

class ShaderValues;
class Texture;

class Program {
public:
    // `source` without the version line and the prelude. Logs what is wrong with `file` and line.
    Program(std::string_view source, std::string_view defines, std::string_view file);

    bool IsValid() const { return gpu.Name() != 0; }
    // Paints from now on, with the values of a material, the global ones, else its own defaults. `mainTexture` takes
    // the place of the material's.
    void Use(const ShaderValues& material, Texture* mainTexture);

    static int Compiled() { return compiled; }

private:
    struct Uniform {
        int id;
        int location;
        uint32_t type;
        int unit;         // of a texture
        Matrix standard;  // as the source gives it
        Matrix now;
    };
    bool Compile(uint32_t stage, std::string_view head, std::string_view source, std::string_view file);
    void ListUniforms();

    GpuProgram gpu;
    std::vector<Uniform> uniforms;
    static inline int compiled = 0;
};

}  // namespace engine
