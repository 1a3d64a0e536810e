/*
 * Keeps a plain picture and, when samples are wanted, a multisampled one beside it. Fit must come
 * first, as it makes both. Each frame then goes through BeginCameras, the cameras, EndCameras,
 * which brings the result into the plain picture, and CopyToWindow.
 */
#include "engine/graphics/Surface.h"

#include <epoxy/gl.h>

#include "engine/core/Log.h"

namespace engine {

void Surface::Layer::Make(glm::ivec2 size, int samples) {
    glBindRenderbuffer(GL_RENDERBUFFER, color.Make());
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_RGBA8, size.x, size.y);
    glBindRenderbuffer(GL_RENDERBUFFER, depth.Make());
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_DEPTH_COMPONENT24, size.x, size.y);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer.Make());
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, color.Name());
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, depth.Name());
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
        Log::Error("the graphics card refuses a picture of {} x {} with {} samples", size.x, size.y, samples);
}

void Surface::Fit(glm::ivec2 wanted, int wantedSamples) {
    GLint most = 0;
    glGetIntegerv(GL_MAX_SAMPLES, &most);
    // Limited before the comparison below; otherwise a wish for 16 samples on a card that has 8
    // would make everything anew at each call.
    wantedSamples = std::min(wantedSamples, most);
    if (wanted == size && wantedSamples == samples) return;
    size = wanted, samples = wantedSamples;
    plain = {}, smooth = {};
    plain.Make(size, 0);
    // Without samples the smooth layer stays empty and cameras draw straight into the plain one.
    if (samples) smooth.Make(size, samples);
}

void Surface::BeginCameras() {
    glBindFramebuffer(GL_FRAMEBUFFER, samples ? smooth.framebuffer.Name() : plain.framebuffer.Name());
    glClearColor(0, 0, 0, 1);
    // glClear leaves depth alone while writing it is off, and a material may have left it off.
    glDepthMask(GL_TRUE);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
}

void Surface::EndCameras() {
    if (samples) {
        glBindFramebuffer(GL_READ_FRAMEBUFFER, smooth.framebuffer.Name());
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, plain.framebuffer.Name());
        // Copying from a multisampled framebuffer to a plain one merges the samples of each pixel.
        // OpenGL wants both areas of the same size for that.
        glBlitFramebuffer(0, 0, size.x, size.y, 0, 0, size.x, size.y, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, plain.framebuffer.Name());
    glViewport(0, 0, size.x, size.y);
    // What comes now lies over everything.
    glDepthMask(GL_TRUE);
    glClear(GL_DEPTH_BUFFER_BIT);
}

void Surface::CopyToWindow() const {
    glBindFramebuffer(GL_READ_FRAMEBUFFER, plain.framebuffer.Name());
    // Framebuffer 0 is the window's own.
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glBlitFramebuffer(0, 0, size.x, size.y, 0, 0, size.x, size.y, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

}  // namespace engine
