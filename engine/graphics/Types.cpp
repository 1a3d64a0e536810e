/*
 * Ties names to component and asset classes, and file endings to the functions that decode them. A
 * decoder takes the file with its bytes and returns a DecodedAsset, whose Finish gives the asset.
 * Pictures, shaders and font faces are already built by then, so they go through Complete, while
 * models have a decoder of their own.
 */
#include "engine/graphics/Types.h"

#include "engine/assets/AssetKinds.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Font.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/ModelFile.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/graphics/Shader.h"
#include "engine/graphics/SkinnedMeshRenderer.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Text3D.h"
#include "engine/scene/ComponentType.h"
#include "engine/scene/Node.h"

namespace engine {

namespace {

// For assets that are complete once they are decoded.
class Complete final : public DecodedAsset {
public:
    explicit Complete(std::shared_ptr<Asset> asset) : asset(std::move(asset)) {}
    std::shared_ptr<Asset> Finish() override { return asset; }

private:
    std::shared_ptr<Asset> asset;
};

// The notes in the picture set what its pixels can't tell. "repeats" counts by being there,
// whatever its value. "border" must begin with four numbers: "4 4 8" throws, since only three are
// read.
std::unique_ptr<DecodedAsset> DecodePicture(AssetFile file) {
    Picture::Notes notes;
    auto texture = std::make_shared<Texture>(Picture::FromPng(file.bytes, &notes));
    texture->repeats = notes.contains("repeats");
    if (notes.contains("border")) {
        Vector4& border = texture->border;
        if (std::sscanf(notes["border"].c_str(), "%f %f %f %f", &border.x, &border.y, &border.z, &border.w) != 4)
            throw std::runtime_error("its border is not four numbers");
    }
    return std::make_unique<Complete>(std::move(texture));
}

}  // namespace

void RegisterGraphicsTypes() {
    ComponentType::Register<Camera>("Camera");
    ComponentType::Register<Light>("Light");
    ComponentType::Register<MeshRenderer>("MeshRenderer");
    ComponentType::Register<ParticleSystem>("ParticleSystem");
    ComponentType::Register<SkinnedMeshRenderer>("SkinnedMeshRenderer");
    ComponentType::Register<SpriteRenderer>("SpriteRenderer");
    ComponentType::Register<Text3D>("Text3D");

    AssetKinds::Register<Font>("Font");
    AssetKinds::Register<Material>("Material");
    AssetKinds::Register<Sprite>("Sprite");

    AssetKinds::Register(".png", DecodePicture);
    AssetKinds::Register(".glb", DecodeModel);
    // The shader takes over the bytes and also gets the path of its file.
    AssetKinds::Register(".glsl", [](AssetFile file) -> std::unique_ptr<DecodedAsset> {
        return std::make_unique<Complete>(std::make_shared<Shader>(std::move(file.bytes), file.path));
    });
    // Both endings share this decoder, so a change here holds for .ttf and .otf alike.
    AssetKinds::Decoder decodeFont = [](AssetFile file) -> std::unique_ptr<DecodedAsset> {
        return std::make_unique<Complete>(std::make_shared<FontFace>(std::move(file.bytes)));
    };
    AssetKinds::Register(".ttf", decodeFont);
    AssetKinds::Register(".otf", decodeFont);
}

}  // namespace engine
