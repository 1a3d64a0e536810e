/*
 * Builds a colour texture with a depth buffer behind one framebuffer, and reads its pixels back to
 * memory. Make checks the size, creates the three OpenGL objects, joins them and clears them;
 * callers get either a complete target or null. Both reading methods bind the framebuffer for
 * reading only, so the target of drawing stays as it was, and they leave that binding in place.
 */
#include "engine/graphics/RenderTexture.h"

#include <epoxy/gl.h>

#include "engine/core/Log.h"

namespace engine {

std::shared_ptr<RenderTexture> RenderTexture::Make(int width, int height) {
    GLint largest = 0;
    glGetIntegerv(GL_MAX_RENDERBUFFER_SIZE, &largest);
    // The depth buffer is a renderbuffer, so its limit decides. Sizes below 1 are refused here
    // too, before anything is created.
    if (width < 1 || height < 1 || width > largest || height > largest) {
        Log::Error("no render texture of {} x {}: the graphics card takes 1 to {}", width, height, largest);
        return nullptr;
    }
    std::shared_ptr<RenderTexture> made(new RenderTexture(width, height));
    glBindTexture(GL_TEXTURE_2D, made->gpu.Make());
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    // The texture has a single level. OpenGL's default filter expects smaller levels as well and
    // would leave the texture incomplete.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glBindRenderbuffer(GL_RENDERBUFFER, made->depth.Make());
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, width, height);

    // Make may be called while a camera draws elsewhere, so the draw target is remembered and
    // bound again below. GL_FRAMEBUFFER sets both bindings: the read one ends up at the same
    // target.
    GLint before = 0;
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &before);
    glBindFramebuffer(GL_FRAMEBUFFER, made->framebuffer.Make());
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, made->gpu.Name(), 0);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, made->depth.Name());
    bool complete = glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE;
    if (complete) {
        // glClear leaves the depth alone while depth writing is off. The clear is needed because
        // storage made without data has undefined content.
        glDepthMask(GL_TRUE);
        glClearColor(0, 0, 0, 0);
        glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(before));
    if (complete) return made;
    Log::Error("the graphics card refuses a render texture of {} x {}", width, height);
    return nullptr;
}

Picture RenderTexture::Read() const {
    Picture picture(width, height);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer.Name());
    // OpenGL delivers the lowest row first, the order that Picture keeps, so nothing is flipped.
    // Four bytes a pixel go straight into the vector, which must already hold width x height of
    // them.
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
    return picture;
}

// `x` counts from the left and `y` from the lowest row, both from 0; the place must lie inside the
// texture.
Color32 RenderTexture::ReadPixel(int x, int y) const {
    Color32 pixel;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer.Name());
    glReadPixels(x, y, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, &pixel);
    return pixel;
}

}  // namespace engine
