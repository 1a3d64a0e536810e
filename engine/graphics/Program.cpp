/*
 * Compiles and links a shader's source for both stages, then feeds the resulting OpenGL program
 * with values. Construction goes once through compiling, linking and listing the uniforms; when a
 * step fails, the driver's lines go to the log and the program is given up, which IsValid reports.
 * Use makes the program current and looks each listed uniform up in the material, then in the
 * global values, then in the defaults read from the source. It remembers the numbers it last
 * uploaded and skips equal ones, so nothing else may set this program's uniforms. All of it needs
 * a current OpenGL context.
 */
#include "engine/graphics/Program.h"

#include <epoxy/gl.h>

#include <cstring>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/ShaderPrelude.h"
#include "engine/graphics/ShaderValues.h"
#include "engine/graphics/Texture.h"

namespace engine {

namespace {

// The compiler's lines look like "0:12(5): error: ...", or "0(12) : error ..." with other drivers.
void LogFaults(std::string_view faults, std::string_view file) {
    // In "0:12(5): error", `line` is 1, the place of the first colon, and `end` is 4, so the log
    // gets the file, ":12" and "(5): error". A line with no digits at that spot, or with nothing
    // behind them, is logged whole.
    for (std::string_view fault : Split(faults, '\n')) {
        if (Trim(fault).empty()) continue;
        size_t line = fault.find_first_of(":(");
        size_t end = line == fault.npos ? fault.npos : fault.find_first_not_of("0123456789", line + 1);
        if (end == fault.npos || end == line + 1)
            Log::Error("{}: {}", file, fault);
        else
            Log::Error("{}:{}{}", file, fault.substr(line + 1, end - line - 1), fault.substr(end));
    }
}

// How many bytes of a Matrix a uniform of this type fills, counted from its first number. 0 makes
// ListUniforms leave the type out, samplers aside.
size_t SizeOf(uint32_t type) {
    switch (type) {
        case GL_FLOAT:
            return sizeof(float);
        case GL_FLOAT_VEC2:
            return sizeof(Vector2);
        case GL_FLOAT_VEC3:
            return sizeof(Vector3);
        case GL_FLOAT_VEC4:
            return sizeof(Vector4);
        case GL_FLOAT_MAT4:
            return sizeof(Matrix);
        default:
            return 0;
    }
}

// Made by the first call and shared by all programs. Use binds it where a sampler has no texture,
// so that multiplying by the sample changes nothing.
uint32_t WhiteTexture() {
    static Texture white(Picture(1, 1, {255, 255, 255, 255}));
    return white.OpenGlName();
}

}  // namespace

Program::Program(std::string_view source, std::string_view defines, std::string_view file) {
    compiled++;
    gpu.Make();
    std::string vertexHead = fmt::format("#version 330 core\n#define VERTEX\n{}{}#line 1\n", defines, ShaderPrelude);
    std::string head = fmt::format("#version 330 core\n{}{}#line 1\n", defines, ShaderPrelude);
    // A vertex stage that fails ends it here: the other stage is not compiled and logs nothing.
    bool good = Compile(GL_VERTEX_SHADER, vertexHead, source, file) && Compile(GL_FRAGMENT_SHADER, head, source, file);
    if (good) {
        GLint linked = 0;
        glLinkProgram(gpu.Name());
        glGetProgramiv(gpu.Name(), GL_LINK_STATUS, &linked);
        if (!linked) {
            std::string faults(4096, '\0');
            glGetProgramInfoLog(gpu.Name(), static_cast<GLsizei>(faults.size()), nullptr, faults.data());
            // c_str() ends the text at the driver's terminating zero; the string itself would
            // bring all 4096 characters.
            LogFaults(faults.c_str(), file);
        }
        good = linked;
    }
    if (good)
        ListUniforms();
    else
        gpu.Release();
}

bool Program::Compile(uint32_t stage, std::string_view head, std::string_view source, std::string_view file) {
    GLuint shader = glCreateShader(stage);
    std::array<const char*, 2> texts{head.data(), source.data()};
    // The lengths are passed because a string_view need not end with a zero.
    std::array<GLint, 2> lengths{static_cast<GLint>(head.size()), static_cast<GLint>(source.size())};
    glShaderSource(shader, 2, texts.data(), lengths.data());
    glCompileShader(shader);
    GLint good = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
    if (good) {
        glAttachShader(gpu.Name(), shader);
    } else {
        std::string faults(4096, '\0');
        glGetShaderInfoLog(shader, static_cast<GLsizei>(faults.size()), nullptr, faults.data());
        LogFaults(faults.c_str(), file);
    }
    glDeleteShader(shader);  // lives on with the program
    return good;
}

void Program::ListUniforms() {
    GLint count = 0;
    int units = 0;
    glGetProgramiv(gpu.Name(), GL_ACTIVE_UNIFORMS, &count);
    // glUniform1i below writes to the program in use, so this one has to be current before the
    // loop.
    glUseProgram(gpu.Name());
    for (GLint i = 0; i < count; i++) {
        std::array<char, 128> name{};
        GLint length = 0;
        Uniform uniform{};
        glGetActiveUniform(gpu.Name(), static_cast<GLuint>(i), name.size(), nullptr, &length, &uniform.type, name.data());
        uniform.location = glGetUniformLocation(gpu.Name(), name.data());
        uniform.id = PropertyId(name.data()).Number();
        // Samplers get the units 0, 1, 2 and so on in the order they are listed. This is set once;
        // Use then only changes which texture is bound to the unit.
        if (uniform.type == GL_SAMPLER_2D)
            glUniform1i(uniform.location, uniform.unit = units++);
        else if (SizeOf(uniform.type) && length == 1)
            glGetUniformfv(gpu.Name(), uniform.location, &uniform.standard[0].x);
        else
            continue;  // arrays and other types keep the source's values
        // A linked program already holds the source's defaults, so the first Use uploads only what
        // differs from them.
        uniform.now = uniform.standard;
        uniforms.push_back(uniform);
    }
}

void Program::Use(const ShaderValues& material, Texture* mainTexture) {
    glUseProgram(gpu.Name());
    const ShaderValues& global = ShaderValues::Global();
    for (Uniform& uniform : uniforms) {
        PropertyId id(uniform.id);
        const ShaderValues::Value* value = material.Find(id);
        if (!value) value = global.Find(id);
        if (uniform.type == GL_SAMPLER_2D) {
            Texture* texture = value ? value->texture.get() : nullptr;
            // The caller's texture wins over the material's and the global one.
            if (mainTexture && id == Material::MainTextureId) texture = mainTexture;
            // Texture bindings belong to the context, not to the program. Others may have changed
            // them since, so they are set at each Use without a comparison.
            glActiveTexture(GL_TEXTURE0 + static_cast<GLuint>(uniform.unit));
            glBindTexture(GL_TEXTURE_2D, texture ? texture->OpenGlName() : WhiteTexture());
            continue;
        }
        const Matrix& number = value ? value->number : uniform.standard;
        // Compares only the bytes that the type uses, three floats for a vec3; what else the
        // matrix holds causes no upload. The comparison is by bits: 0.0 and -0.0 differ, which
        // costs one upload and no more.
        if (std::memcmp(&number, &uniform.now, SizeOf(uniform.type)) == 0) continue;
        uniform.now = number;
        const float* values = &number[0].x;
        switch (uniform.type) {
            case GL_FLOAT:
                glUniform1fv(uniform.location, 1, values);
                break;
            case GL_FLOAT_VEC2:
                glUniform2fv(uniform.location, 1, values);
                break;
            case GL_FLOAT_VEC3:
                glUniform3fv(uniform.location, 1, values);
                break;
            case GL_FLOAT_VEC4:
                glUniform4fv(uniform.location, 1, values);
                break;
            default:
                // Only GL_FLOAT_MAT4 is left here, as ListUniforms let no other type in. GL_FALSE:
                // the numbers lie column by column.
                glUniformMatrix4fv(uniform.location, 1, GL_FALSE, values);
        }
    }
}

}  // namespace engine
