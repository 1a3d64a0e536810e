/*
 * Fits the outermost canvases to the window and turns the nodes below them into pictures, one for
 * each enabled canvas that stands alone. DrawAll updates the layouts, sorts the canvases and has
 * each one walk its branch of the tree, handing masks and opacity down on the way. A nested canvas
 * without an order of its own is drawn into the picture around it. The window's size and the list
 * of enabled canvases are shared by all, so a new size reaches each enabled one through Fit.
 */
#include "engine/ui/Canvas.h"

#include <algorithm>

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Mask.h"

namespace engine {

namespace {

Vector2 screen{1080, 1920};
std::vector<Canvas*> enabledOnes, ordered;

// Stands for "no mask so far"; DrawGraphics compares with it to skip the test for what is cut off.
constexpr Rect Everywhere{Vector2(-1e9f), Vector2(1e9f)};

bool Meets(const Rect& a, const Rect& b) {
    return a.min.x < b.max.x && b.min.x < a.max.x && a.min.y < b.max.y && b.min.y < a.max.y;
}

int Depth(const Node* node) {
    int depth = 0;
    while ((node = node->Parent())) depth++;
    return depth;
}

// Whether a comes before b when the whole tree is walked, parents first.
bool ComesBefore(const Node* a, const Node* b) {
    int depthA = Depth(a), depthB = Depth(b);
    // Counts when one node lies above the other: the climb then ends on the same node, and the
    // shallower one comes first. The same node twice gives false, as a sort needs.
    bool otherwise = depthA < depthB;
    for (; depthA > depthB; depthA--) a = a->Parent();
    for (; depthB > depthA; depthB--) b = b->Parent();
    if (a == b) return otherwise;
    for (; a->Parent() != b->Parent(); b = b->Parent()) a = a->Parent();
    return a->Index() < b->Index();
}

// Where the ray through a point of the window meets the plane of a node.
Vector2 Meet(const Matrix& toLocal, const Vector3& near, const Vector3& far) {
    Vector3 a(toLocal * Vector4(near, 1)), b(toLocal * Vector4(far, 1));
    // The plane is z = 0 in the node's space. With a.z = 6 and b.z = 4 the way is 2 and the factor
    // 3, so the meeting point may lie beyond both points. A ray parallel to the plane gives a.
    float way = a.z - b.z;
    return way == 0 ? Vector2(a) : Vector2(a + (b - a) * (a.z / way));
}

}  // namespace

// ---------------------------------------------------------------------------------------------------- place

Canvas* Canvas::Of(const Node* node) {
    // The climb doesn't stop at the first canvas, so the one nearest to the root wins; a disabled
    // one counts too.
    Canvas* uppermost = nullptr;
    for (; node; node = node->Parent())
        if (auto* canvas = node->Get<Canvas>()) uppermost = canvas;
    return uppermost;
}

void Canvas::DrawOverAll() {
    camera = {};
    Fit();
}

void Canvas::DrawBy(Camera* drawing, float away) {
    camera = drawing;
    distance = away;
    Fit();
}

void Canvas::SetDesignSize(Vector2 value) {
    designSize = value;
    Fit();
}

// A window of 1080 x 2400 with a design of 1080 x 1920 gives min(1, 1.25) = 1; Fit then makes the
// canvas 2400 units high instead of stretching it.
float Canvas::Scale() const {
    return std::min(screen.x / designSize.x, screen.y / designSize.y);
}

void Canvas::SetScreenSize(Vector2 pixels) {
    // Sizes of zero or less are refused, since Fit divides by the scale.
    if (pixels == screen || pixels.x <= 0 || pixels.y <= 0) return;
    screen = pixels;
    for (size_t i = 0; i < enabledOnes.size(); i++) enabledOnes[i]->Fit();
}

Vector2 Canvas::ScreenSize() {
    return screen;
}

void Canvas::Fit() {
    auto* rectangle = Get<Rectangle>();
    if (!rectangle || node->IsTemplate()) return;
    // Once it lies below another canvas, its rectangle is given back a single time and placed like
    // an ordinary one.
    if (!IsUppermost()) {
        if (!rectangle->heldByCanvas) return;
        rectangle->heldByCanvas = false;
        return rectangle->Place();
    }

    Vector2 size = screen / Scale();
    float unit = Scale();  // in the world
    Vector3 position(screen * rectangle->Pivot(), 0);
    Quaternion rotation = NoRotation;
    if (const Camera* drawing = camera.Get()) {
        // The height that the camera sees at this distance. With 90 degrees and a distance of 10
        // it is 2 * 10 * tan(45 degrees) = 20, so for a canvas 2000 units high the unit is 0.01.
        float height =
            drawing->orthographic ? drawing->halfHeight * 2 : distance * 2 * std::tan(glm::radians(drawing->fieldOfView) / 2);
        unit = height / size.y;
        rotation = drawing->node->Rotation();
        Vector2 offset = (rectangle->Pivot() - 0.5f) * size * unit;
        position = drawing->node->Position() + rotation * Vector3(offset, distance);
    }
    rectangle->heldByCanvas = true;
    // Dividing by the parent's scale leaves the unit as the scale in the world.
    Vector3 scale = node->Parent() ? Divided(Vector3(unit), node->Parent()->Scale()) : Vector3(unit);
    if (node->LocalScale() != scale) node->SetLocalScale(scale);
    if (node->Position() != position || node->Rotation() != rotation) node->SetPlace(position, rotation);
    rectangle->SetExtent(size);
}

Vector2 Canvas::FromScreen(Vector2 point, const Node* on) const {
    const Camera* drawing = camera.Get();
    if (!drawing) return Meet(on->ToLocal(), {point, 0}, {point, 1});
    const Rect& part = drawing->viewport;
    // From the window to the camera's part of it, 0 to 1: for a part from 0.5 to 1, the window's
    // 0.75 becomes 0.5.
    Vector2 seen = (point / screen - part.min) / part.Size();
    return Meet(on->ToLocal(), drawing->ViewportToWorld({seen, distance}), drawing->ViewportToWorld({seen, distance + 1}));
}

Vector2 Canvas::ToScreen(Vector2 local, const Node* on) const {
    Vector3 place = on->PointToWorld({local, 0});
    const Camera* drawing = camera.Get();
    if (!drawing) return place;
    const Rect& part = drawing->viewport;
    return (part.min + Vector2(drawing->WorldToViewport(place)) * part.Size()) * screen;
}

void Canvas::OnFieldsSet() {
    Fit();
}

void Canvas::OnParentChanged() {
    Fit();
}

void Canvas::OnEnable() {
    enabledOnes.push_back(this);
    Fit();
}

void Canvas::OnDisable() {
    std::erase(enabledOnes, this);
    std::erase(ordered, this);
    picture = nullptr;
}

// ---------------------------------------------------------------------------------------------------- drawing

const std::vector<Canvas*>& Canvas::InOrder() {
    ordered.clear();
    for (Canvas* canvas : enabledOnes)
        if (canvas->StandsAlone()) ordered.push_back(canvas);
    std::ranges::sort(ordered, [](const Canvas* a, const Canvas* b) {
        // Camera and distance come from the outermost canvas, the order from the canvas itself.
        // Thus a nested one with order -1 lies behind an outermost one of order 0 around it.
        const Canvas *upperA = Of(a->node), *upperB = Of(b->node);
        const Camera *cameraA = upperA->camera.Get(), *cameraB = upperB->camera.Get();
        if (!cameraA != !cameraB) return cameraA != nullptr;
        if (cameraA && cameraA->order != cameraB->order) return cameraA->order < cameraB->order;
        if (cameraA && upperA->distance != upperB->distance) return upperA->distance > upperB->distance;
        if (a->order != b->order) return a->order < b->order;
        return ComesBefore(a->node, b->node);
    });
    return ordered;
}

void Canvas::DrawAll() {
    Layout::UpdateAll();
    for (Canvas* canvas : enabledOnes)
        if (!canvas->StandsAlone()) canvas->picture = nullptr;
    int order = 0;
    for (Canvas* canvas : InOrder()) {
        if (!canvas->picture) canvas->picture = std::make_unique<Canvas2D>();
        canvas->picture->order = order++;
        canvas->Draw();
    }
}

void Canvas::Draw() {
    Canvas* uppermost = Of(node);
    if (uppermost == this) Fit();  // its camera may have moved, or ended
    picture->byCamera = !uppermost->IsOverAll();
    picture->camera = uppermost->camera;
    picture->place = uppermost->node->ToWorld();
    picture->Clear();

    // What holds for this canvas because it lies below another one.
    Matrix toCanvas = uppermost->node->ToLocal();
    float opacity = 1;
    Rect seen = Everywhere;
    // A nested canvas with an order of its own starts a separate picture, so the opacity and masks
    // of its surroundings must be gathered here, up to the root.
    for (const Node* above = node->Parent(); above; above = above->Parent()) {
        if (auto* group = above->Get<CanvasGroup>(); group && group->IsEnabled()) opacity *= group->opacity;
        auto* mask = above->Get<Mask>();
        if (!mask || !mask->Cuts()) continue;
        // Cut reads this transform, so it has to be set first.
        picture->transform = toCanvas * above->ToWorld();
        seen = Cut(seen, above->Get<Rectangle>()->Area());
    }
    DrawBelow(node, toCanvas, opacity, seen);
}

// Cuts off all that is drawn next, and tells what is left to be seen.
Rect Canvas::Cut(const Rect& seen, const Rect& area) {
    picture->PushClip(area);
    return seen.Common(area.Moved(picture->transform));
}

void Canvas::DrawBelow(const Node* at, const Matrix& toCanvas, float opacity, const Rect& seen) {
    Rectangle* rectangle = nullptr;
    bool isSeen = false, cuts = false;
    for (Component* component : at->Components()) {
        if (auto* found = As<Mask>(component)) cuts = found->Cuts();
        // One with an order of its own is drawn in its turn by DrawAll, a disabled one not at all;
        // either way the whole branch is left out here.
        if (auto* canvas = As<Canvas>(component); canvas && canvas != this)
            if (canvas->ownOrder || !canvas->IsEnabled()) return;
        if (!component->IsEnabled()) continue;
        if (auto* found = As<Rectangle>(component)) rectangle = found;
        if (As<Graphic>(component)) isSeen = true;
        if (auto* found = As<CanvasGroup>(component)) opacity *= found->opacity;
    }
    if (opacity <= 0) return;

    if (rectangle && (isSeen || cuts)) picture->transform = toCanvas * at->ToWorld();
    if (rectangle && isSeen) DrawGraphics(*at, *rectangle, opacity, seen);
    cuts = cuts && rectangle;
    // The clip is pushed after the node's own graphics, so a mask cuts what lies below its node
    // but not the node itself.
    Rect seenBelow = cuts ? Cut(seen, rectangle->Area()) : seen;
    for (const Node* child : at->Children())
        if (child->IsActive()) DrawBelow(child, toCanvas, opacity, seenBelow);
    if (cuts) picture->PopClip();
}

void Canvas::DrawGraphics(const Node& at, const Rectangle& rectangle, float opacity, const Rect& seen) {
    const bool isCut = seen != Everywhere;  // what lies outside of a mask need not be drawn
    for (Component* component : at.Components()) {
        auto* graphic = As<Graphic>(component);
        if (!graphic || !graphic->IsEnabled()) continue;
        if (isCut && !Meets(seen, graphic->Reach(rectangle).Moved(picture->transform))) continue;
        picture->opacity = opacity;
        picture->material = graphic->material;
        graphic->Draw(*picture, rectangle);
    }
}

}  // namespace engine
