/*
 * Keeps the list of enabled cameras and turns each one's node and lens into matrices, which the
 * point conversions share. The viewport is a share of the target; it sets the pixel area, and
 * through it the aspect unless one is given. A matrix set by hand takes the place of the computed
 * one.
 */
#include "engine/graphics/Camera.h"

#include <epoxy/gl.h>

#include "engine/graphics/CameraPass.h"
#include "engine/graphics/Graphics.h"
#include "engine/scene/Node.h"

namespace engine {

namespace {
std::vector<Camera*> active;
}

const PropertyId Camera::WorldToCameraId = "_WorldToCamera", Camera::ProjectionId = "_Projection";

const std::vector<Camera*>& Camera::Active() {
    // Sorted at each call, as an order may have changed since. Equal orders go by Id, the older
    // camera first.
    std::ranges::sort(active,
                      [](Camera* a, Camera* b) { return a->order != b->order ? a->order < b->order : a->Id() < b->Id(); });
    return active;
}

void Camera::OnEnable() {
    active.push_back(this);
}

void Camera::OnDisable() {
    std::erase(active, this);
}

Vector2 Camera::TargetSize() const {
    return target ? target->Size() : Graphics::PictureSize();
}

Rect Camera::PixelArea() const {
    Vector2 size = TargetSize();
    return {viewport.min * size, viewport.max * size};
}

float Camera::Aspect() const {
    if (aspect > 0) return aspect;
    Vector2 size = PixelArea().Size();
    return size.y > 0 ? size.x / size.y : 1;
}

Matrix Camera::WorldToCamera() const {
    if (ownWorldToCamera) return *ownWorldToCamera;
    Matrix turned = glm::mat4_cast(glm::inverse(node->Rotation()));
    // Read from the right: move, turn, then flip z, because the world looks along +z and OpenGL's
    // camera along -z. A point 5 ahead gets z = -5. The node's scale plays no part.
    return glm::scale(Matrix(1), {1, 1, -1}) * turned * glm::translate(Matrix(1), -node->Position());
}

Matrix Camera::Projection() const {
    if (ownProjection) return *ownProjection;
    if (!orthographic) return glm::perspectiveRH_NO(glm::radians(fieldOfView), Aspect(), near, far);
    float halfWidth = halfHeight * Aspect();
    return glm::orthoRH_NO(-halfWidth, halfWidth, -halfHeight, halfHeight, near, far);
}

Vector3 Camera::WorldToViewport(const Vector3& point) const {
    Vector4 seen = WorldToCamera() * Vector4(point, 1), place = Projection() * seen;
    // The division leaves -1 to 1, which becomes 0 to 1 across the viewport. The third value is
    // the distance ahead, as ViewportToWorld takes it.
    return {Vector2(place) / place.w * 0.5f + 0.5f, -seen.z};
}

Vector3 Camera::ViewportToWorld(const Vector3& point) const {
    Matrix projection = Projection();
    // Where the depth of that distance lies tells how far apart things are there.
    Vector4 middle = projection * Vector4(0, 0, -point.z, 1);
    // Multiplying by w undoes in advance the division that WorldToViewport makes.
    Vector4 place = Vector4((Vector2(point) * 2.0f - 1.0f) * middle.w, middle.z, middle.w);
    Vector4 world = glm::inverse(projection * WorldToCamera()) * place;
    return Vector3(world) / world.w;
}

Vector2 Camera::ScreenToViewport(Vector2 pixel) const {
    // With a viewport from 0.5 to 1 on a target 800 wide, pixel 600 gives (0.75 - 0.5) / 0.5 =
    // 0.5.
    return (pixel / TargetSize() - viewport.min) / viewport.Size();
}

void Camera::Draw() {
    Vector2 size = TargetSize();
    // Rounds the edges and not the size, so viewports that share an edge meet without a gap.
    glm::ivec2 from = glm::round(viewport.min * size), to = glm::round(viewport.max * size);
    if (to.x <= from.x || to.y <= from.y) return;
    GLint before = 0;
    // Without a target the pass draws into whatever is bound now; with one, this is bound again
    // afterwards.
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &before);
    if (target) glBindFramebuffer(GL_FRAMEBUFFER, target->OpenGlFramebuffer());
    CameraPass::Draw(*this, {from, to - from});
    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(before));
}

}  // namespace engine
