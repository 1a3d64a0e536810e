// Material: a shader with values.
//
//     { "type": "Material", "shader": "Shaders/World.glsl", "keywords": ["ANIMATED_OBJECT"],
//       "colors": [{ "name": "_Color", "value": [1, 1, 1, 0.5] }] }
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Fields.h"
#include "engine/graphics/ShaderValues.h"

namespace engine {

class Shader;
class Texture;

class Material final : public Asset, public ShaderValues {
public:
    Material() = default;
    explicit Material(std::shared_ptr<Shader> shader);

    // A new one with the same shader, values, keywords and queue number.
    std::shared_ptr<Material> Copy() const;

    const std::shared_ptr<Shader>& GetShader() const { return shader; }
    void SetShader(std::shared_ptr<Shader> value);  // keeps the queue number

    // Within a camera lower numbers are drawn first.
    int Queue() const;
    void SetQueue(int value) { queue = value; }

    static const PropertyId MainTextureId, MainTextureOffsetId, ColorId;  // "_MainTexture", "_MainTextureOffset", "_Color"
    std::shared_ptr<Texture> MainTexture() const { return GetTexture(MainTextureId); }
    void SetMainTexture(std::shared_ptr<Texture> texture) { SetTexture(MainTextureId, std::move(texture)); }
    // White as long as it isn't set.
    Color MainColor() const { return Has(ColorId) ? GetColor(ColorId) : Color(); }
    Vector2 MainTextureOffset() const { return Vector2(GetVector(MainTextureOffsetId)); }
    void SetMainTextureOffset(Vector2 offset) { SetVector(MainTextureOffsetId, Vector4(offset, 0, 0)); }

    // Those that things wear to which nobody gave one. Shared by all: don't change them.
    static const std::shared_ptr<Material>& World();      // models
    static const std::shared_ptr<Material>& Sprites();    // sprites in the world
    static const std::shared_ptr<Material>& Texts();      // texts in the world
    static const std::shared_ptr<Material>& Particles();  // soft round ones
    static const std::shared_ptr<Material>& Pictures();   // on a canvas
    static const std::shared_ptr<Material>& Labels();     // texts on a canvas

    std::string KindName() const override { return "Material"; }
    void OnRead() override;

    struct FileFloat {
        std::string name;
        float value = 0;
        FIELDS(name, value)
    };
    struct FileVector {
        std::string name;
        Vector4 value{0};
        FIELDS(name, value)
    };
    struct FileColor {
        std::string name;
        Color value;
        FIELDS(name, value)
    };
    struct FileTexture {
        std::string name;
        std::shared_ptr<Texture> value;
        FIELDS(name, value)
    };

private:
    std::shared_ptr<Shader> shader;
    int queue = -1;  // -1: the shader's

    // Filled only on the way from a file.
    std::vector<std::string> keywords;
    std::vector<FileFloat> floats;
    std::vector<FileVector> vectors;
    std::vector<FileColor> colors;
    std::vector<FileTexture> textures;

public:
    FIELDS(shader, queue, keywords, floats, vectors, colors, textures)
};

}  // namespace engine
