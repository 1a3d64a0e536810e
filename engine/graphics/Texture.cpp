/*
 * Prepares a picture for drawing and sends it to OpenGL when its name is first asked for. The
 * constructor multiplies the colours and makes all smaller copies without OpenGL; OpenGlName
 * uploads them and drops them from memory. View offers the whole picture as a sprite.
 */
#include "engine/graphics/Texture.h"

#include <epoxy/gl.h>

#include "engine/graphics/Sprite.h"

namespace engine {

namespace {

void MultiplyByAlpha(Picture& picture) {
    for (Color32& pixel : picture.pixels) {
        if (pixel.a == 255) continue;
        // Adding 127 rounds to the nearest: 200 at alpha 128 becomes 25727 / 255 = 100.
        pixel.r = static_cast<uint8_t>((pixel.r * pixel.a + 127) / 255);
        pixel.g = static_cast<uint8_t>((pixel.g * pixel.a + 127) / 255);
        pixel.b = static_cast<uint8_t>((pixel.b * pixel.a + 127) / 255);
    }
}

Picture Halved(const Picture& source) {
    // A side never falls below 1, so 8 x 2 goes on to 4 x 1, 2 x 1 and 1 x 1.
    Picture half(std::max(source.width / 2, 1), std::max(source.height / 2, 1));
    auto mean = [](int a, int b, int c, int d) { return static_cast<uint8_t>((a + b + c + d + 2) / 4); };
    Color32* to = half.pixels.data();
    for (int y = 0; y < half.height; y++) {
        const Color32* lower = &source.At(0, 2 * y);
        // A picture one row high has no second row, so its only row counts twice; columns are
        // treated likewise below.
        const Color32* upper = &source.At(0, std::min(2 * y + 1, source.height - 1));
        for (int x = 0; x < half.width; x++) {
            int left = 2 * x, right = std::min(left + 1, source.width - 1);
            const Color32 &a = lower[left], &b = lower[right], &c = upper[left], &d = upper[right];
            *to++ = {mean(a.r, b.r, c.r, d.r), mean(a.g, b.g, c.g, d.g), mean(a.b, b.b, c.b, d.b), mean(a.a, b.a, c.a, d.a)};
        }
    }
    return half;
}

}  // namespace

Texture::Texture(Picture picture) : width(picture.width), height(picture.height) {
    // Must come before halving: otherwise the colour of transparent pixels would bleed into the
    // smaller copies.
    MultiplyByAlpha(picture);
    waiting.push_back(std::move(picture));
    while (waiting.back().width > 1 || waiting.back().height > 1) waiting.push_back(Halved(waiting.back()));
}

uint32_t Texture::OpenGlName() {
    // Nothing waiting means that the upload is done. `repeats` is read only below, so a later
    // change has no effect.
    if (waiting.empty()) return gpu.Name();
    glBindTexture(GL_TEXTURE_2D, gpu.Make());
    int level = 0;
    for (const Picture& picture : waiting)
        glTexImage2D(GL_TEXTURE_2D, level++, GL_RGBA8, picture.width, picture.height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                     picture.pixels.data());
    // Tells OpenGL where the copies end: 8 x 2 has four levels, so the last is 3.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, level - 1);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
    GLint wrap = repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
    waiting = {};
    return gpu.Name();
}

std::shared_ptr<Asset> Texture::View(const std::type_info& wanted) {
    if (wanted != typeid(Sprite)) return nullptr;
    // Held weakly because the sprite owns this texture; two owning pointers would keep each other
    // alive for ever. While someone holds the sprite, all callers get the same one.
    std::shared_ptr<Sprite> view = sprite.lock();
    if (!view) {
        view = std::make_shared<Sprite>();
        view->name = name;
        // Works only for a texture that a shared_ptr owns already.
        view->texture = shared_from_this();
        view->border = border;
        sprite = view;
    }
    return view;
}

}  // namespace engine
