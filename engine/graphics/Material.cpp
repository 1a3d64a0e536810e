/*
 * Holds a shader with its values and makes the shared standard materials on first use. A material
 * read from a file first receives plain lists; OnRead turns these into shader values and empties
 * them. The queue number comes from the material itself or, while that is negative, from its
 * shader.
 */
#include "engine/graphics/Material.h"

#include "engine/assets/Assets.h"
#include "engine/core/Log.h"
#include "engine/graphics/Shader.h"
#include "engine/graphics/Texture.h"

namespace engine {

namespace {

// Those of the built-in folder, each read once.
const std::shared_ptr<Material>& Standard(const char* shader) {
    static auto* all = new std::map<std::string_view, std::shared_ptr<Material>>;  // never freed, like the global values
    std::shared_ptr<Material>& material = (*all)[shader];
    if (!material) {
        auto read = Assets::BuiltIn().Read<Shader>(shader);
        if (!read) Log::Error("missing: {}", shader);
        // Made even without a shader and kept, so a missing file is logged once and callers still
        // get a material.
        material = std::make_shared<Material>(std::move(read));
        material->name = shader;
    }
    return material;
}

std::shared_ptr<Texture> SoftSpot() {
    constexpr int size = 64;
    Picture spot(size, size);
    for (int y = 0; y < size; y++)
        for (int x = 0; x < size; x++) {
            // Distance of the pixel's centre from the middle, in half widths: x = 0 lies at 0.5 /
            // 32 - 1 = -0.98, x = 63 at 0.98.
            float out = glm::length(Vector2(x + 0.5f, y + 0.5f) * (2.0f / size) - 1.0f);
            // The edges run backwards, so alpha falls outwards: full up to 0.6, about 127 at 0.8,
            // none from 1 on.
            spot.At(x, y) = {255, 255, 255, static_cast<uint8_t>(255 * glm::smoothstep(1.0f, 0.6f, out))};
        }
    return std::make_shared<Texture>(std::move(spot));
}

}  // namespace

const PropertyId Material::MainTextureId = "_MainTexture", Material::MainTextureOffsetId = "_MainTextureOffset",
                 Material::ColorId = "_Color";

Material::Material(std::shared_ptr<Shader> shader) : shader(std::move(shader)) {}

std::shared_ptr<Material> Material::Copy() const {
    auto copy = std::make_shared<Material>(shader);
    copy->name = name;
    copy->queue = queue;
    // Copies just the part with the values; name and queue are set above.
    static_cast<ShaderValues&>(*copy) = *this;
    return copy;
}

void Material::SetShader(std::shared_ptr<Shader> value) {
    // Must come before the shader changes: a queue of -1 becomes the old shader's number here and
    // no longer follows the shader.
    queue = Queue();
    shader = std::move(value);
}

int Material::Queue() const {
    constexpr int solid = 2000;
    if (queue >= 0) return queue;
    return shader ? shader->Queue() : solid;
}

const std::shared_ptr<Material>& Material::World() {
    return Standard("Shaders/World.glsl");
}
const std::shared_ptr<Material>& Material::Sprites() {
    return Standard("Shaders/Sprite.glsl");
}
const std::shared_ptr<Material>& Material::Texts() {
    return Standard("Shaders/Text.glsl");
}
const std::shared_ptr<Material>& Material::Particles() {
    const std::shared_ptr<Material>& material = Standard("Shaders/Particle.glsl");
    if (!material->MainTexture()) material->SetMainTexture(SoftSpot());
    return material;
}
const std::shared_ptr<Material>& Material::Pictures() {
    return Standard("Shaders/Picture.glsl");
}
const std::shared_ptr<Material>& Material::Labels() {
    return Standard("Shaders/Label.glsl");
}

void Material::OnRead() {
    for (const std::string& keyword : keywords) SetKeyword(keyword, true);
    for (const FileFloat& value : floats) SetFloat(value.name, value.value);
    for (const FileVector& value : vectors) SetVector(value.name, value.value);
    for (const FileColor& value : colors) SetColor(value.name, value.value);
    for (const FileTexture& value : textures) SetTexture(value.name, value.value);
    // Left full, the lists would hold on to textures that SetTexture replaces later.
    keywords.clear(), floats.clear(), vectors.clear(), colors.clear(), textures.clear();
}

}  // namespace engine
