#include "engine/graphics/CameraPass.h"

#include <epoxy/gl.h>

#include "engine/core/Log.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/DebugLines.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Shader.h"
#include "engine/graphics/WorldBend.h"
#include "engine/scene/Node.h"

namespace engine {

namespace {

// The six planes around what a matrix from the world to the screen shows: left, right, below, above, near, far.
class View {
public:
    explicit View(const Matrix& toScreen) {
        Matrix rows = glm::transpose(toScreen);
        for (int axis = 0; axis < 3; axis++) {
            planes[2 * axis] = rows[3] + rows[axis];
            planes[2 * axis + 1] = rows[3] - rows[axis];
        }
    }

    // What the world bends may come into view from the sides.
    bool Sees(const Bounds& bounds, bool bent) const {
        Vector3 center = bounds.Center(), half = bounds.Size() * 0.5f;
        for (int i = bent ? 4 : 0; i < 6; i++) {
            Vector3 normal(planes[i]);
            if (glm::dot(normal, center) + planes[i].w + glm::dot(glm::abs(normal), half) < 0) return false;
        }
        return true;
    }

private:
    std::array<Vector4, 6> planes;
};

void Tell(Camera& camera, void (CameraListener::*what)(Camera&)) {
    const std::vector<Component*>& components = camera.node->Components();
    for (size_t i = 0; i < components.size(); i++) {
        auto* listener = As<CameraListener>(components[i]);
        if (!listener || !components[i]->IsActiveAndEnabled()) continue;
        try {
            (listener->*what)(camera);
        } catch (...) {
            Log::CurrentException(components[i]->Type().Name());
        }
    }
}

void Clear(const Camera& camera) {
    glDepthMask(GL_TRUE);
    if (camera.clearMode == ClearMode::Depth) return glClear(GL_DEPTH_BUFFER_BIT);
    glClearColor(camera.background.r, camera.background.g, camera.background.b, camera.background.a);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
}

}  // namespace

std::vector<Renderer*>& CameraPass::Renderers() {
    static auto* all = new std::vector<Renderer*>;  // renderers may end after all statics
    return *all;
}

std::vector<Canvas2D*>& CameraPass::Canvases() {
    static auto* all = new std::vector<Canvas2D*>;
    return *all;
}

namespace {
std::unique_ptr<DrawList> list;
}

DrawList& CameraPass::List() {
    if (!list) list = std::make_unique<DrawList>();
    return *list;
}

void CameraPass::Close() {
    list = nullptr;
}

void CameraPass::Draw(Camera& camera, const glm::ivec4& viewport) {
    Ref<Camera> alive = &camera;  // its listeners may destroy it
    Tell(camera, &CameraListener::OnBeforeCull);
    if (!alive) return;

    Matrix toCamera = camera.WorldToCamera(), toScreen = camera.Projection();
    WorldBend::Update();
    ShaderValues& global = ShaderValues::Global();
    global.SetMatrix(Camera::WorldToCameraId, toCamera);
    global.SetMatrix(Camera::ProjectionId, toScreen);

    View view(camera.cullingView ? *camera.cullingView : toScreen * toCamera);
    DrawList& things = List();
    things.Begin(toCamera, camera.sortsByDepth || camera.orthographic, camera.turnsFronts);
    static std::vector<Ref<Renderer>> seen;
    seen.clear();
    for (Renderer* renderer : Renderers()) {
        if (!(camera.layers >> renderer->node->Layer() & 1)) continue;
        if (view.Sees(renderer->WorldBounds(), WorldBend::IsOn() && renderer->Bends())) seen.emplace_back(renderer);
    }

    Tell(camera, &CameraListener::OnBeforeDraw);
    if (!alive) return;
    for (const Ref<Renderer>& renderer : seen)
        if (renderer) renderer->Draw(things);
    DebugLines::AddTo(things);
    for (Canvas2D* canvas : Canvases())
        if (canvas->visible && canvas->byCamera && canvas->camera == &camera) things.AddCanvas(*canvas);
    glViewport(viewport.x, viewport.y, viewport.z, viewport.w);
    glScissor(viewport.x, viewport.y, viewport.z, viewport.w);
    glEnable(GL_SCISSOR_TEST);
    Clear(camera);
    glDisable(GL_SCISSOR_TEST);
    things.Draw();
    Tell(camera, &CameraListener::OnAfterDraw);
}

}  // namespace engine
