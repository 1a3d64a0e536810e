/*
 * Slants the view just before its camera culls and drops the slant again when disabled.
 */
#include "game/render/camera/CustomProjection.h"

namespace game {

void CustomProjection::OnStart() {
    Get<Camera>()->sortsByDepth = true;
}

void CustomProjection::OnDisable() {
    if (auto* camera = Get<Camera>()) camera->ownWorldToCamera.reset();
}

void CustomProjection::OnBeforeCull(Camera& camera) {
    Matrix view = glm::scale(Matrix(1), {1, 1, -1}) * node->ToLocal();
    // World z loses all but a thousandth of its depth and moves the picture by minus `up` instead:
    // at the default, z 10 lands 10 lower.
    view[2] = 0.001f * view[2] - up;
    camera.ownWorldToCamera = view;
}

Vector2 CustomProjection::ScreenToWorldPoint(Vector2 pixel) const {
    const Vector4 place = ScreenToWorldMatrix(*Get<Camera>()) * Vector4(pixel, 0, 1);
    return Vector2(place) / place.w;
}

Matrix CustomProjection::ScreenToWorldMatrix(const Camera& camera) {
    const Rect area = camera.PixelArea();
    Matrix toScreen = camera.Projection() * camera.WorldToCamera();
    // The column of world z is replaced, so z no longer shifts x and y and the matrix can be
    // inverted.
    toScreen[2] = {0, 0, 1, 0};
    return glm::inverse(toScreen) * glm::orthoRH_NO(area.min.x, area.max.x, area.min.y, area.max.y, -1.0f, 1.0f);
}

}  // namespace game
