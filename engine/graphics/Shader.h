// Shader: how things are painted, the content of a ".glsl" file.
//
// One file holds both stages. The engine puts declarations in front of it, which ShaderPrelude.cpp lists: the
// vertex's channels, the object's place, the camera, the bend of the world. A small one:
//
//     #pragma blend alpha
//     uniform vec4 _Color = vec4(1.0);
//     #ifdef VERTEX
//     void main() { gl_Position = ToScreen(Bend(ToWorld(position))); }
//     #else
//     out vec4 result;
//     void main() { result = _Color; }
//     #endif
//
// Lines for the engine:
//     #pragma blend off | alpha | premultiplied | add      off if nothing is said; all others are see-through
//     #pragma cull back | front | off                      back
//     #pragma depth on | test | off                        on, for see-through ones test: it hides nothing behind it
//     #pragma queue 3000                                   2000, for see-through ones 3000
//     #pragma keywords NAME OTHER                          each is defined when the keyword is on
//     #pragma detail 200                                   0; above the limit of all shaders it only paints plainly
//
// A program is compiled by its first draw, once for each set of keywords.
#pragma once

#include <limits>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/graphics/ShaderValues.h"

namespace engine {

class Program;

class Shader final : public Asset {
public:
    enum class Blend : uint8_t { Off, Alpha, Premultiplied, Add };
    enum class Cull : uint8_t { Back, Front, Off };
    enum class Depth : uint8_t { On, Test, Off };

    // Any thread. `file` is for log lines. Throws a std::runtime_error when a line for the engine can't be understood.
    explicit Shader(std::string source, std::string_view file = "");
    ~Shader() override;

    // Paints "_Color" and the corners' colours, for materials without a shader.
    static Shader& Plain();
    // To see what shaders cost: those with more detail paint like the plain one.
    static void SetDetailLimit(int limit) { detailLimit = limit; }

    // Whether it blends with what lies behind.
    bool IsSeeThrough() const { return blend != Blend::Off; }
    // Whether it bends the world: what it draws may be seen outside the straight view.
    bool Bends() const { return bends; }
    int Queue() const { return queue; }
    Blend GetBlend() const { return blend; }
    Cull GetCull() const { return cull; }
    Depth GetDepth() const { return depth; }

    // For the keywords that are on in the material or globally. Compiles it at the first call; one that fails is
    // logged with file and line, and a plain one takes its place.
    Program& ProgramFor(const ShaderValues& material);

    std::string KindName() const override { return "Shader"; }

private:
    void ReadPragma(std::string_view line);

    std::string source, file;
    Blend blend = Blend::Off;
    Cull cull = Cull::Back;
    Depth depth = Depth::On;
    int queue = 0, detail = 0;
    static inline int detailLimit = std::numeric_limits<int>::max();
    bool bends;
    std::vector<PropertyId> keywords;
    std::vector<std::pair<uint32_t, std::unique_ptr<Program>>> programs;  // by the keywords that are on, a bit each
};

}  // namespace engine
