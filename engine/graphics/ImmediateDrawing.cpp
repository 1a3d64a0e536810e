/*
 * Draws into a texture apart from the cameras. The constructor saves the bound framebuffer, the
 * viewport and the camera view and sets its own, and the destructor puts them back. Drawing
 * belongs between the two, and nested objects must end in reverse order or the wrong target
 * returns.
 */
#include "engine/graphics/ImmediateDrawing.h"

#include <epoxy/gl.h>

#include "engine/graphics/DrawList.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/PendingDrawings.h"
#include "engine/graphics/RenderTexture.h"
#include "engine/graphics/WorldBend.h"

namespace engine {

ImmediateDrawing::ImmediateDrawing(std::shared_ptr<RenderTexture> wanted) : target(std::move(wanted)) {
    GLint name = 0;
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &name);
    // OpenGL writes four numbers from x on: left, bottom, width and height.
    glGetIntegerv(GL_VIEWPORT, &viewportBefore.x);
    targetBefore = static_cast<uint32_t>(name);
    glBindFramebuffer(GL_FRAMEBUFFER, target->OpenGlFramebuffer());
    glViewport(0, 0, target->Width(), target->Height());
    viewBefore = CameraPass::GetView();
    CameraPass::SetView({.projection = glm::ortho(0.0f, 1.0f, 0.0f, 1.0f)});
    WorldBend::Update();
}

ImmediateDrawing::~ImmediateDrawing() {
    glBindFramebuffer(GL_FRAMEBUFFER, targetBefore);
    glViewport(viewportBefore.x, viewportBefore.y, viewportBefore.z, viewportBefore.w);
    CameraPass::SetView(viewBefore);
}

void ImmediateDrawing::Discard() {
    const GLenum part = GL_COLOR_ATTACHMENT0;
    if (epoxy_has_gl_extension("GL_ARB_invalidate_subdata")) glInvalidateFramebuffer(GL_FRAMEBUFFER, 1, &part);
    // Clearing obeys the depth mask: if the last material left writing off, the old depth would
    // stay and hide new triangles.
    glDepthMask(GL_TRUE);
    glClear(GL_DEPTH_BUFFER_BIT);
}

void ImmediateDrawing::DrawTriangle(Material& material, const Vector3& a, const Vector3& b, const Vector3& c) {
    MeshData data;
    data.positions = {a, b, c};
    data.triangles = {0, 1, 2};
    Mesh triangle(std::move(data));
    DrawList::DrawMesh(triangle, material, Matrix(1));
}

void ImmediateDrawing::Flush() {
    PendingDrawings::Add();
    glFlush();
}

}  // namespace engine
