/*
 * Runs one camera over all renderers: it finds those the camera may see, has them add their things
 * to one shared draw list, and lets the list draw. SetView keeps the view twice, in `current` for
 * code and in the global shader values, from which canvases take their matrices when they are cut.
 * `seenSpace` is set only while the seen renderers add their things, so Sees answers for that
 * camera then and says yes at other times. Rehearse takes the same way through the list, with a
 * view that shows nothing.
 */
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

// The six planes around what a matrix from the world to the screen shows: left, right, below, above, near, far. Large things
// beyond one of its far edges lie outside of none of them, but beside the box around it all.
class SeenSpace {
public:
    // Takes the corners of the cube from -1 to 1 back into the world, so the matrix has to be
    // invertible. The bits of i choose the sides: 5 gives x 1, y -1, z 1.
    explicit SeenSpace(const Matrix& toScreen) {
        const Matrix toWorld = glm::inverse(toScreen);
        std::array<Vector3, 8> corners;
        for (int i = 0; i < 8; i++) {
            const Vector4 corner = toWorld * Vector4(i & 1 ? 1 : -1, i & 2 ? 1 : -1, i & 4 ? 1 : -1, 1);
            corners[i] = Vector3(corner) / corner.w;
        }
        around = BoundsOf(corners);
        Matrix rows = glm::transpose(toScreen);
        // A point shows while -w <= x <= w, and so on each axis: the row of w plus that of x is a
        // plane that gives 0 or more on the inner side, the row of w minus that of x is the
        // opposite one. Their normals needn't have length 1, since only the sign counts.
        for (int axis = 0; axis < 3; axis++) {
            planes[2 * axis] = rows[3] + rows[axis];
            planes[2 * axis + 1] = rows[3] - rows[axis];
        }
    }

    bool Touches(Bounds bounds, bool bends) const {
        if (bends) {
            // Each place ahead is moved by as much: what lies further away than anybody sees doesn't count.
            bounds.min.z = std::max(bounds.min.z, around.min.z), bounds.max.z = std::min(bounds.max.z, around.max.z);
            if (bounds.min.z > bounds.max.z) return false;
            bounds = WorldBend::Bent(bounds);
        }
        for (int axis = 0; axis < 3; axis++)
            if (bounds.min[axis] > around.max[axis] || bounds.max[axis] < around.min[axis]) return false;
        Vector3 center = bounds.Center(), half = bounds.Size() * 0.5f;
        // A box is out when even its corner furthest along the normal lies behind a plane. With
        // normal (1, 0, 0), w 0 and half size 2, a center at x -3 gives -1 and is out; at x -1 it
        // gives 1 and touches.
        for (const Vector4& plane : planes) {
            Vector3 normal(plane);
            if (glm::dot(normal, center) + plane.w + glm::dot(glm::abs(normal), half) < 0) return false;
        }
        return true;
    }

private:
    std::array<Vector4, 6> planes;
    Bounds around;
};

CameraPass::View current;
const SeenSpace* seenSpace = nullptr;  // of the camera that draws

CameraPass::View ViewOf(const Camera& camera) {
    CameraPass::View view{camera.WorldToCamera(), camera.Projection(), camera.node->Position()};
    // Its usual matrix leads the camera's own place to 0, but for what it lost in rounding.
    if (camera.ownWorldToCamera) view.eyeSeen = glm::dmat4(view.worldToCamera) * glm::dvec4(view.eye, 1);
    return view;
}

// `layers` of -1 has all bits set. An empty `only` lets nothing through, while none at all lets
// everything on the layers through.
bool Looks(const Camera& camera, const Node* node) {
    if (!(camera.layers >> node->Layer() & 1)) return false;
    return !camera.only ||
           std::ranges::any_of(*camera.only, [node](const Ref<Node>& root) { return root && node->IsBelow(root.Get()); });
}

// An exception ends just the call that threw it: it is logged, and the other listeners and the
// drawing go on.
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
    // glClear heeds the depth mask, which a material that doesn't write depth may have left off.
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

const CameraPass::View& CameraPass::GetView() {
    return current;
}

bool CameraPass::Sees(const Bounds& bounds, bool bends) {
    return !seenSpace || seenSpace->Touches(bounds, bends && WorldBend::IsOn());
}

void CameraPass::SetView(const View& view) {
    static const PropertyId eye = "_Eye", eyeSeen = "_EyeSeen";
    current = view;
    ShaderValues& global = ShaderValues::Global();
    global.SetMatrix(Camera::WorldToCameraId, view.worldToCamera);
    global.SetMatrix(Camera::ProjectionId, view.projection);
    global.SetVector(eye, Vector4(view.eye, 0));
    global.SetVector(eyeSeen, Vector4(view.eyeSeen, 0));
}

void CameraPass::Rehearse(const Node& tree) {
    // Leads any point (x, y, z, 1) to (2, 2, 2, 1), outside of -1 to 1: all is clipped, though the
    // draws themselves take place.
    Matrix beyondTheEdge(0);
    beyondTheEdge[3] = {2, 2, 2, 1};
    WorldBend::Update();
    SetView({.projection = beyondTheEdge});
    DrawList& things = List();
    things.Begin(Matrix(1), false, false);
    for (Renderer* renderer : tree.GetAllBelow<Renderer>(true)) {
        size_t before = things.Count();
        renderer->Draw(things);
        // No particle flies yet.
        if (things.Count() == before) things.AddQuads(1, *renderer->SharedMaterial(), nullptr, Vector3(0));
    }
    things.Draw();
}

void CameraPass::Draw(Camera& camera, const glm::ivec4& viewport) {
    Ref<Camera> alive = &camera;  // its listeners may destroy it
    Tell(camera, &CameraListener::OnBeforeCull);
    if (!alive) return;

    // Read after OnBeforeCull, so that listeners can still move the camera. What they change in
    // OnBeforeDraw comes too late for this view.
    View view = ViewOf(camera);
    WorldBend::Update();
    SetView(view);

    SeenSpace space(camera.cullingView ? *camera.cullingView : view.projection * view.worldToCamera);
    DrawList& things = List();
    things.Begin(view.worldToCamera, camera.sortsByDepth || camera.orthographic, camera.turnsFronts);
    static std::vector<Ref<Renderer>> seen;
    seen.clear();
    for (Renderer* renderer : Renderers()) {
        if (!Looks(camera, renderer->node)) continue;
        if (space.Touches(renderer->WorldBounds(), WorldBend::IsOn() && renderer->Bends())) seen.emplace_back(renderer);
    }

    Tell(camera, &CameraListener::OnBeforeDraw);
    if (!alive) return;
    seenSpace = &space;
    // OnBeforeDraw or the Draw of another renderer may have destroyed one since it was found.
    for (const Ref<Renderer>& renderer : seen) {
        if (!renderer) continue;
        things.SetOwner(*renderer);
        renderer->Draw(things);
    }
    seenSpace = nullptr;
    DebugLines::AddTo(things);
    for (Canvas2D* canvas : Canvases())
        if (canvas->visible && canvas->byCamera && canvas->camera == &camera) things.AddCanvas(*canvas);
    glViewport(viewport.x, viewport.y, viewport.z, viewport.w);
    glScissor(viewport.x, viewport.y, viewport.z, viewport.w);
    // glClear ignores the viewport but heeds the scissor: without it, a camera with a small part
    // of the picture would wipe all of it.
    glEnable(GL_SCISSOR_TEST);
    Clear(camera);
    glDisable(GL_SCISSOR_TEST);
    things.Draw();
    Tell(camera, &CameraListener::OnAfterDraw);
}

}  // namespace engine
