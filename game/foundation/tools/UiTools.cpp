/*
 * Converts places between world, view and canvas, puts badges on rectangles and sizes scrolled
 * content. The conversions go through shares of a size, where 0.5 is the middle, so a rectangle's
 * local origin is taken to be its middle. Ray casts leave their result in one shared list.
 */
#include "game/foundation/tools/UiTools.h"

#include "engine/assets/Assets.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/GridLayout.h"
#include "engine/ui/Gui.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/ScrollView.h"
#include "game/foundation/FileEndings.h"

namespace game {

namespace {

// Both paddings of the axis count, but no spacing after the last cell: 5 cells of 100 with spacing
// 10 and paddings of 20 give 550 + 40 - 10 = 580. Without a grid the length stays, and only the
// scroll position goes to 0.
void SetLength(Rectangle& content, ScrollView& scrollView, int axis, int cells) {
    if (auto* grid = content.Get<GridLayout>()) {
        float length = (grid->cellSize[axis] + grid->spacing[axis]) * static_cast<float>(cells) + grid->padding[axis] +
                       grid->padding[axis + 2] - grid->spacing[axis];
        axis == 0 ? content.SetWidth(length) : content.SetHeight(length);
    }
    Vector2 position = scrollView.Position();
    position[axis] = 0;
    scrollView.SetPosition(position);
}

}  // namespace

void UiTools::GraphicsRaycast(Vector2 screenPosition) {
    EventSystem::Raycast(screenPosition, GraphicsRaycast_list);
}

int UiTools::GUItextWidth(std::string_view text) {
    return ToInt(Gui::TextSize(text).x);
}

Node* UiTools::addNotificationObject(const std::string& resourcePath, Rectangle* parent, TextAnchor anchor,
                                     const std::shared_ptr<Sprite>& sprite, Vector2 margin) {
    auto source = Assets::BuiltIn().Read<Template>(resourcePath + TemplateEnding);
    if (!source) return nullptr;
    Node* badge = Instantiate(source);
    auto* image = badge->Get<Image>();
    if (sprite && image) image->sprite = sprite;
    badge->SetParent(parent->node, Keep::LocalPlace);

    // Anchors count row by row from the upper left. LowerRight is 8, so column and row are both 1
    // and side is (0.5, -0.5); a parent of 100 by 60 with margin 10 gives (45, -25). Half the
    // margin thus lies at each edge.
    int column = static_cast<int>(anchor) % 3 - 1, row = static_cast<int>(anchor) / 3 - 1;
    Vector2 side(0.5f * static_cast<float>(column), -0.5f * static_cast<float>(row));
    badge->Get<Rectangle>()->SetAnchoredPosition(side * (parent->Extent() - margin));
    return badge;
}

Vector3 UiTools::CanvasWorldPosToViewportPoint(const Vector3& worldPosition, const Rectangle& rectangle) {
    Vector3 local = rectangle.node->PointToLocal(worldPosition);
    return {local.x / rectangle.Width() + 0.5f, local.y / rectangle.Height() + 0.5f, local.z};
}

Vector2 UiTools::ViewportPosToCanvasAnchoredPos(const Canvas& canvas, const Vector3& viewportPosition) {
    return (Vector2(viewportPosition) - Vector2(0.5f)) * canvas.Get<Rectangle>()->Extent();
}

// The share of the view becomes a point of the window, then one of the canvas, and at last a place
// in the world, which is what returns.
Vector2 UiTools::WorldToCanvasPosition(const Canvas& canvas, const Rectangle& rectangle, const Camera& camera,
                                       const Vector3& worldPosition) {
    Vector2 screen = Vector2(camera.WorldToViewport(worldPosition)) * Canvas::ScreenSize();
    return Vector2(canvas.node->PointToWorld(Vector3(canvas.FromScreen(screen, rectangle.node), 0)));
}

Vector3 UiTools::canvasObjectToCamera(const Rectangle& object, const Rectangle& area, const Camera& camera, float depth) {
    Vector2 share(CanvasWorldPosToViewportPoint(object.node->Position(), area));
    return camera.ViewportToWorld(Vector3(share, depth));
}

void UiTools::setScrollRectSizeHorizontal(Rectangle& content, ScrollView& scrollView, int cells) {
    SetLength(content, scrollView, 0, cells);
}

void UiTools::setScrollRectSizeVertical(Rectangle& content, ScrollView& scrollView, int cells) {
    SetLength(content, scrollView, 1, cells);
}

void UiTools::setScrollRectPositionAndSize(Rectangle& content, ScrollView& scrollView, float position, int cells) {
    // Sizing also scrolls to 0, so the position must be set afterwards. It is a share of the
    // cells: position 3 of 12 gives 0.25. The number of cells must not be 0.
    setScrollRectSizeHorizontal(content, scrollView, cells + 1);
    scrollView.SetPosition({position / static_cast<float>(cells), scrollView.Position().y});
}

}  // namespace game
