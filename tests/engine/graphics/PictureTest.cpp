/*
 * Checks that pictures keep their pixels through PNG and that a decoded PNG serves both as texture
 * and as sprite, with borders read from a text chunk in the file.
 */
#include "engine/graphics/Picture.h"

#include "engine/assets/AssetKinds.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "tests/engine/graphics/GraphicsTest.h"

namespace engine {

namespace {

using PictureTest = GraphicsTest;

TEST_F(PictureTest, SurvivesItsFile) {
    Picture picture(3, 2, Blue);
    picture.At(0, 0) = Red;
    // Nearly transparent, so a loss of colour through multiplying by alpha would show.
    picture.At(2, 1) = {1, 2, 3, 4};
    std::string bytes = picture.ToPng();
    EXPECT_EQ(Picture::FromPng(bytes).pixels, picture.pixels);
    // 40 bytes hold the whole PNG head but break off in the next chunk.
    EXPECT_THROW(Picture::FromPng(bytes.substr(0, 40)), std::runtime_error);
    EXPECT_THROW(Picture::FromPng("no picture"), std::runtime_error);
}

TEST_F(PictureTest, IsTextureAndSpriteWithTheBordersOfItsFile) {
    std::string bytes = Picture(100, 50, Red).ToPng();
    // The length counts the data alone: "border", a zero and "1 2 3 4" make 7 + 7 = 14, or 0x0e.
    // It is built with an explicit size because a plain literal would end at its first zero.
    const std::string note = std::string("border") + '\0' + "1 2 3 4", length("\0\0\0\x0e", 4), checksum(4, '\0');
    bytes.insert(33, length + "tEXt" + note + checksum);  // behind the head and the first chunk
    const AssetKinds::Decoder* decoder = AssetKinds::DecoderOf("Sprites/A.png");
    ASSERT_TRUE(decoder);
    std::shared_ptr<Asset> asset = (*decoder)({"Sprites/A.png", bytes})->Finish();
    auto sprite = AssetAs<Sprite>(asset);
    ASSERT_TRUE(sprite);
    EXPECT_EQ(sprite->texture, AssetAs<Texture>(asset));
    EXPECT_EQ(sprite, AssetAs<Sprite>(asset));
    EXPECT_EQ(sprite->border, Vector4(1, 2, 3, 4));

    MakeCamera();
    auto* shown = Node::Make("Sprite")->Add<SpriteRenderer>();
    EXPECT_EQ(shown->Size(), Vector2(0));
    shown->sprite = sprite;
    // 100 by 50 pixels become 1 by 0.5 units around the node, so the sprite ends at y = 0.25,
    // between the two probes.
    EXPECT_EQ(shown->Size(), Vector2(1, 0.5f));
    Picture picture = Look();
    EXPECT_EQ(At(picture, 0.45f, 0.2f), Red);
    EXPECT_EQ(At(picture, 0.45f, 0.3f), Black);
}

}  // namespace

}  // namespace engine
